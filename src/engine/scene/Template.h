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
// "rect" holds anchors, pivot, position and size, or margins (left, bottom, right, top). Without it an object fills its
// parent. "place" holds position, rotation and scale of what stands outside canvases. Fields have the names under which they
// are registered; the "m_" of private ones may be left out. FieldReader.h says how a field refers to an object or an asset.
class Template {
public:
    // Shared by all until the next reload; code may write to it before copying it. None when there is no such template.
    static Ref<SceneObject> Load(std::string_view path);
    static bool Exists(std::string_view path);

    // Problems are logged with the file and the place in it, and the rest is read.
    static Ref<SceneObject> Read(const Value& from, std::string_view file);
};
