#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/BoundCall.h"

class Graphic;
class Sprite;

ENUM(ControlState, Normal, Highlighted, Pressed, Disabled)
ENUM(ControlLook, None, Colors, Sprites) // how a control shows its state

// The tint of a control's graphic in each state.
struct ControlColors {
    RECORD(ControlColors)
    Color normal, highlighted{0.96f, 0.96f, 0.96f, 1}, pressed{0.78f, 0.78f, 0.78f, 1}, disabled{0.78f, 0.78f, 0.78f, 0.5f};
    float fadeTime = 0.1f;

    const Color& Of(ControlState state) const;
};

// The sprite of a control's image in each state; the normal one shows the image's own.
struct ControlSprites {
    RECORD(ControlSprites)
    Ptr<Sprite> highlighted, pressed, disabled;

    const Ptr<Sprite>& Of(ControlState state) const;
};

// What players press: buttons, toggles, sliders, fields. It knows whether it can be pressed and shows its state on a graphic.
class Control : public Component,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerEnterHandler,
                public PointerExitHandler,
                public SelectHandler,
                public DeselectHandler {
    COMPONENT(Control, Component)
public:
    // Its own switch.
    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable);
    // Also asks the canvas groups above.
    bool CanBePressed() const;
    ControlState GetState() const;
    void ShowState(); // after a change of these fields or of a canvas group

    ControlLook look = ControlLook::Colors;
    ControlColors colors;
    ControlSprites sprites;
    Ref<Graphic> targetGraphic; // the one on the same object unless it is set

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnSelect(InputEvent& event) override {}
    void OnDeselect(InputEvent& event) override {}

private:
    static void AdvanceAll();
    static const bool s_hooked;
    bool Advance(); // false when there is nothing to wait for
    void ShowAtOnce();

    bool m_interactable = true;
    bool m_advances = false; // listed among those that fade or are held down
    int m_pointersOver = 0;
    std::optional<int> m_heldBy; // the pointer that presses it
    ControlState m_shown = ControlState::Normal;
    Color m_fadeFrom;
    float m_fade = 0; // seconds since it began
};
