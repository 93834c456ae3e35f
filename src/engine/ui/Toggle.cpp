#include "engine/ui/Toggle.h"

#include "engine/ui/Graphic.h"

DESCRIBE(ToggleGroup)
{
    LOOK("Helper");
    FIELDS(allowsNone)
}
DESCRIBE(Toggle)
{
    FIELDS(m_isOn, mark, onValueChanged)
    FIELD(m_group).Optional();
}

void ToggleGroup::ChooseNone()
{
    bool allowed = std::exchange(allowsNone, true);
    for (const Ref<Toggle>& toggle : List<Ref<Toggle>>(m_toggles)) {
        if (toggle) toggle->SetOn(false);
    }
    allowsNone = allowed;
}

// The last one goes off only when another one comes on.
bool ToggleGroup::MayTurnOff(const Toggle& toggle) const
{
    return allowsNone || m_toggles.Any([&](const Ref<Toggle>& other) { return other && other.get() != &toggle && other->IsOn(); });
}

void ToggleGroup::TurnOthersOff(const Toggle& chosen)
{
    for (const Ref<Toggle>& toggle : List<Ref<Toggle>>(m_toggles)) {
        if (toggle && toggle.get() != &chosen) toggle->SetOn(false);
    }
}

void Toggle::OnEnabled()
{
    Control::OnEnabled();
    SetGroup(m_group);
    SetOnSilently(m_isOn);
}

void Toggle::OnDisabled()
{
    Control::OnDisabled();
    if (m_group) m_group->m_toggles.Remove(Ref<Toggle>(this));
}

void Toggle::SetGroup(const Ref<ToggleGroup>& group)
{
    if (m_group) m_group->m_toggles.Remove(Ref<Toggle>(this));
    m_group = group;
    if (!m_group || !IsComponentRunning()) return;
    m_group->m_toggles.Add(this);
    if (m_isOn) m_group->TurnOthersOff(*this);
}

void Toggle::SetOnSilently(bool on)
{
    m_isOn = on;
    if (mark) mark->SetComponentEnabled(on);
}

void Toggle::SetOn(bool on)
{
    if (m_isOn == on) return;
    bool grouped = m_group && IsComponentRunning();
    if (!on && grouped && !m_group->MayTurnOff(*this)) return;
    SetOnSilently(on);
    if (on && grouped) m_group->TurnOthersOff(*this);
    RunAll(onValueChanged, on);
    changed(on);
}

void Toggle::Flip()
{
    if (CanBePressed()) SetOn(!m_isOn);
}

void Toggle::OnPointerClick(PointerEvent& event)
{
    if (event.button == PointerButton::Left) Flip();
}

void Toggle::OnSubmit(InputEvent& event)
{
    event.used = true;
    Flip();
}
