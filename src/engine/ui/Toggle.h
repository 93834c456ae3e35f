#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Control.h"

class Toggle;

// Of its toggles one at most is on.
class ToggleGroup : public Component {
    COMPONENT(ToggleGroup, Component)
public:
    bool allowsNone = false;

    void ChooseNone();

private:
    friend class Toggle;
    bool MayTurnOff(const Toggle& toggle) const;
    void TurnOthersOff(const Toggle& chosen);
    List<Ref<Toggle>> m_toggles;
};

// A switch that a tap turns on and off.
class Toggle : public Control, public PointerClickHandler, public SubmitHandler {
    COMPONENT(Toggle, Control)
public:
    bool IsOn() const { return m_isOn; }
    // Listeners hear of changes made by code as well.
    void SetOn(bool on);
    void SetOnSilently(bool on);
    void SetGroup(const Ref<ToggleGroup>& group);

    Ref<Graphic> mark; // seen while it is on
    List<BoundCall> onValueChanged;
    Event<bool> changed;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit(InputEvent& event) override;

private:
    void Flip();

    bool m_isOn = false;
    Ref<ToggleGroup> m_group;
};
