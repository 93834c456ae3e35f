#pragma once
#include "engine/core/Value.h"
#include "engine/scene/SceneObject.h"

// Object trees that are kept for copying. A template is a JSON file:
//
//     {
//       "name": "UI_Popup", "layer": 5, "rect": {"size": [600, 400]},
//       "components": [{"class": "SimplePopupController", "title": "Title:Text", "buttons": ["Ok"]}],
//       "children": [
//         {"name": "Title", "rect": {"anchors": [0, 1, 1, 1], "pivot": [0.5, 1], "size": [0, 80]},
//          "components": [{"class": "Text", "text": "Hello", "fontSize": 40, "color": "#FFD060"}]},
//         {"name": "Ok", "template": "Prefabs/Button", "rect": {"position": [0, -150]}}
//       ]
//     }
//
// An object that begins as a copy of another template may change it: "class" names a class that replaces the main component,
// from which it must be derived. Components are matched by class and children by name; what doesn't match is added.
//
// "rect" holds anchors, pivot, position and size, or margins (left, bottom, right, top). Without it an object fills its
// parent. "place" holds position, rotation and scale of what stands outside canvases. Fields have the names under which they
// are registered; the "m_" of private ones may be left out. FieldReader.h says how a field refers to an object or an asset.
class Template {
public:
    // Shared by all until the next reload; code may write to it before copying it. Where there is no file, the class of
    // that template gets a default one; without such a class there is none. `mainClass` stands in for the first component
    // of a base class.
    static Ref<SceneObject> Load(std::string_view path, const ClassInfo* mainClass = nullptr);
    static bool IsLoaded(std::string_view path);
    static bool Exists(std::string_view path);
    // Destroys those whose file is gone, since its bundle has closed, unless somebody still refers to a part of them.
    static void FreeUnused();

    // Problems are logged with the file and the place in it, and the rest is read.
    static Ref<SceneObject> Read(const Value& from, std::string_view file);
};
