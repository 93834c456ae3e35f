#include "ui/HoldButton.h"

DESCRIBE(HoldButton) { FIELDS(onDown, onUp) }

void HoldButton::OnPointerDown(PointerEvent&)
{
    if (!std::exchange(m_isHeld, true)) RunAll(onDown);
}

void HoldButton::OnPointerUp(PointerEvent&) { LetGo(); }

void HoldButton::LetGo()
{
    if (std::exchange(m_isHeld, false)) RunAll(onUp);
}
