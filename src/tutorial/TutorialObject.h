#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

// Makes the object on which it sits the target of a tutorial's state: the runner hears when it is tapped.
class TutorialObject : public Component, public PointerClickHandler {
    COMPONENT(TutorialObject, Component)
public:
    static void Attach(const Ref<SceneObject>& target, const std::string& state); // once for each state
    bool IsInit() const { return mInitialized; }                                  // the runner knows it

    void OnPointerClick(PointerEvent& event) override;

    std::string TutorialState; // the id of the state

private:
    bool mInitialized = false;
};
