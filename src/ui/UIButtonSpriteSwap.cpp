#include "ui/UIButtonSpriteSwap.h"

#include "core/OptionalFields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

DESCRIBE(UIButtonSpriteSwap)
{
    FIELDS(targetGraphic)
    OPTIONAL_FIELDS(highlightedSprite, pressedSprite, disabledSprite)
}

void UIButtonSpriteSwap::OnCreated()
{
    button = GetComponent<Button>();
    wasInteractable = button && button->IsInteractable();
}

void UIButtonSpriteSwap::OnPointerDown(PointerEvent& event)
{
    if (event.button != PointerButton::Left) return;
    isPointerDown = true;
    Evaluate(event);
}

void UIButtonSpriteSwap::OnPointerUp(PointerEvent& event)
{
    if (event.button != PointerButton::Left) return;
    isPointerDown = false;
    Evaluate(event);
}

void UIButtonSpriteSwap::OnSelect(InputEvent& event)
{
    hasSelection = true;
    Evaluate(event);
}

void UIButtonSpriteSwap::OnDeselect(InputEvent& event)
{
    hasSelection = false;
    Evaluate(event);
}

void UIButtonSpriteSwap::OnPointerEnter(PointerEvent& event)
{
    isPointerInside = true;
    Evaluate(event);
}

void UIButtonSpriteSwap::OnPointerExit(PointerEvent& event)
{
    isPointerInside = false;
    Evaluate(event);
}

bool UIButtonSpriteSwap::IsHighlighted(const InputEvent& event) const
{
    auto* pointer = dynamic_cast<const PointerEvent*>(&event);
    if (!pointer) return hasSelection || isPointerInside;
    bool isPressed = pointer->pressed == Ref<SceneObject>(&GetObject());
    return hasSelection || (isPointerDown != isPointerInside && isPressed) || (!isPointerDown && isPointerInside && !pointer->pressed);
}

void UIButtonSpriteSwap::Evaluate(const InputEvent& event)
{
    if (!GetObject().IsActive()) return;
    if (isPointerInside && isPointerDown) m_CurrentSelectionState = SelectionState::Pressed;
    else m_CurrentSelectionState = IsHighlighted(event) ? SelectionState::Highlighted : SelectionState::Normal;
    Show();
}

void UIButtonSpriteSwap::Show()
{
    bool isDisabled = button && GetObject().IsActive() && !button->IsInteractable();
    DoStateTransition(isDisabled ? SelectionState::Disabled : m_CurrentSelectionState);
}

void UIButtonSpriteSwap::OnFrame()
{
    if (!button || button->IsInteractable() == wasInteractable) return;
    wasInteractable = button->IsInteractable();
    if (wasInteractable) m_CurrentSelectionState = hasSelection ? SelectionState::Highlighted : SelectionState::Normal;
    else InstantClearState();
    Show();
}

void UIButtonSpriteSwap::InstantClearState()
{
    isPointerInside = isPointerDown = hasSelection = false;
    if (targetGraphic) targetGraphic->SetOverrideSprite(nullptr);
}

void UIButtonSpriteSwap::DoStateTransition(SelectionState state)
{
    if (!targetGraphic || !GetObject().IsActive()) return;
    switch (state) {
    case SelectionState::Disabled: targetGraphic->SetOverrideSprite(disabledSprite); break;
    case SelectionState::Pressed: targetGraphic->SetOverrideSprite(pressedSprite); break;
    case SelectionState::Highlighted: targetGraphic->SetOverrideSprite(highlightedSprite); break;
    default: targetGraphic->SetOverrideSprite(nullptr); break;
    }
}
