#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Control.h"

// Calls its listeners when it is tapped, or with the return key while it is selected.
class Button : public Control, public PointerClickHandler, public SubmitHandler {
    COMPONENT(Button, Control)
public:
    List<BoundCall> onClick; // bound by the template; each can be switched off
    Event<> clicked;         // Clear() takes the listeners of everybody

    // Calls the listeners, whether or not the button is active or can be pressed.
    void Click();

    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit(InputEvent& event) override;
};
