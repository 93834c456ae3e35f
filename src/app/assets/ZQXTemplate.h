#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// Puts a copy of a template below its object when that starts, in place of the children that stood for it.
class ZQXTemplate : public Component {
    COMPONENT(ZQXTemplate, Component)
public:
    void InstantiateTemplate();
    void DestroyInstance();
    const Ref<SceneObject>& GetTemplateInstance() const { return instance; }

    void OnFirstFrame() override;

    Ref<SceneObject> template_;
    Vector3 templateOffset, templateScale{1, 1, 1};
    bool useEulerAngles = false;
    Vector3 templateEulerAngles;

private:
    Ref<SceneObject> instance;
};
