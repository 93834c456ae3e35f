#pragma once
#include "core/Singleton.h"

class Camera;

// The steps of UILoader that are the same for every loader. Those that take an object do nothing without one.
namespace UILoading {
Ref<SceneObject> MakeBelow(SceneObject& loader, const std::string& prefabPath); // none when the template is missing
void SetCanvasCamera(const Ref<SceneObject>& object, const Ref<Camera>& camera);
void AddToBottomMenu(const Ref<SceneObject>& object); // if it holds a panel of that menu
}

// A loader stands in a scene and owns one large object, which it makes when somebody first asks for a component of it.
// What it hands out is none when the template is missing.
//
//     Ref<SimplePopupController> popup = SimplePopupLoader::Instance()->SimplePopupController();
template <class Self>
class UILoader : public Singleton<Self> {
public:
    // The owned object, made again when it is gone.
    Ref<SceneObject> LoadTemplateObject()
    {
        if (!templateObject) templateObject = UILoading::MakeBelow(this->GetObject(), prefabPath);
        return templateObject;
    }

    std::string prefabPath;
    Ref<Camera> targetCamera; // shows the object's canvas
    Ref<SceneObject> templateObject;

protected:
    explicit UILoader(std::string_view path) : prefabPath(path) {}

    // Fills an empty `part` from the owned object. True when that has happened just now, so the part has to be started.
    template <class T>
    bool Load(Ref<T>& part)
    {
        if (part || !LoadTemplateObject()) return false;
        part = templateObject->GetComponentBelow<T>(Inactive::Include);
        if (part) UILoading::SetCanvasCamera(templateObject, targetCamera);
        return bool(part);
    }

    // For parts that are used before their first frame. The flag keeps its work from being done twice.
    template <class T>
    static void RunFirstFrameEarly(T& part)
    {
        if (part.isStartFuncCalled) return;
        part.OnFirstFrame();
        part.isStartFuncCalled = true;
    }
};
