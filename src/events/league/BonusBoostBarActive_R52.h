#pragma once
#include "engine/scene/Component.h"

// The bonus of a full streak. First it runs, until the luck of the day is known; then it stands.
class BonusBoostBarActive_R52 : public Component {
    COMPONENT(BonusBoostBarActive_R52, Component)
public:
    void DiactiveObject() { Show(nullptr); }
    void EnableActiveObject() { Show(activeObject); }
    void EnableBoostObject() { Show(boostObject); }

private:
    void Show(const Ref<SceneObject>& object); // and not the other

    Ref<SceneObject> activeObject, boostObject;
};
