#pragma once
#include "engine/input/PointerEvent.h"
#include "ui/KeyFocus.h"

class Button;

// Makes the object on which it sits the target of a step of a lesson: the runner hears when it is tapped.
class TutorialObject : public DefaultButton, public PointerClickHandler, public SubmitHandler {
    COMPONENT(TutorialObject, DefaultButton)
public:
    static TutorialObject& Attach(const Ref<SceneObject>& target, const std::string& state); // once for each step
    bool IsInit() const { return mInitialized; }                                             // the runner knows it

    void PressInstead(const std::string& button); // a press then does that button's work, and not that of its own object

    void OnPointerClick(PointerEvent&) override { OnPress(); }
    void OnSubmit(InputEvent&) override { OnPress(); }
    void OnFrame() override { CheckInit(); }
    void OnDestroyed() override;

    std::string TutorialState; // the id of the step

private:
    void OnPress();
    void CheckInit(); // once tables and profile are there

    bool mInitialized = false;
    Ref<Button> m_resting, m_instead;
};

// The same for what is dropped there.
class TutorialDragObject : public TutorialObject {
    COMPONENT(TutorialDragObject, TutorialObject)
};
