#pragma once
#include "engine/core/Enum.h"
#include "engine/input/PointerEvent.h"

class Button;
class Image;
class Sprite;

// Shows a sprite of its own for each state of a button.
class UIButtonSpriteSwap : public Component,
                           public PointerDownHandler,
                           public PointerUpHandler,
                           public PointerEnterHandler,
                           public PointerExitHandler,
                           public SelectHandler,
                           public DeselectHandler {
    COMPONENT(UIButtonSpriteSwap, Component)
public:
    ENUM_IN_CLASS(SelectionState, Normal = 0, Highlighted, Pressed, Disabled)

    Ref<Image> targetGraphic;
    Ptr<Sprite> highlightedSprite, pressedSprite, disabledSprite;
    bool isPointerInside = false, isPointerDown = false, hasSelection = false, wasInteractable = false;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnSelect(InputEvent& event) override;
    void OnDeselect(InputEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    virtual void InstantClearState();
    virtual void DoStateTransition(SelectionState state);

    void OnCreated() override;
    void OnFrame() override;

private:
    void Evaluate(const InputEvent& event);
    bool IsHighlighted(const InputEvent& event) const;
    void Show();

    SelectionState m_CurrentSelectionState = SelectionState::Normal;
    Ref<Button> button;
};
