#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

// A superstar's model that stands beside a screen and does what its animator is told.
struct TutorialActor {
    TutorialActor() = default;
    TutorialActor(const Ref<SceneObject>& model, std::string modelName)
        : obj(model), name(std::move(modelName)), animator(model ? model->GetComponent<Animator>() : nullptr)
    {
    }

    Ref<SceneObject> obj;
    std::string name; // by which it is found
    Ref<Animator> animator;
};
