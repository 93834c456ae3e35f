/*
 * Turns left clicks and submits into calls of the bound listeners, then of those added to clicked.
 */
#include "engine/ui/Button.h"

DESCRIBE(Button) { FIELDS(onClick) }

void Button::Click()
{
    RunAll(onClick);
    clicked();
}

void Button::OnPointerClick(PointerEvent& event)
{
    if (event.button == PointerButton::Left && CanBePressed()) Click();
}

void Button::OnSubmit(InputEvent& event)
{
    if (!CanBePressed()) return;
    event.used = true;
    Click();
}
