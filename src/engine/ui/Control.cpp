#include "engine/ui/Control.h"

#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

DESCRIBE(ControlColors) { FIELDS(normal, highlighted, pressed, disabled, fadeTime) }
DESCRIBE(ControlSprites) { FIELDS(highlighted, pressed, disabled) }
DESCRIBE(Control)
{
    FIELDS(m_interactable, look, colors, sprites)
    FIELD(targetGraphic).Optional();
}

static std::vector<Ref<Control>> s_advancing; // those that fade or are held down
const bool Control::s_hooked = OnStep(FrameStep::Tweens, AdvanceAll);

const Color& ControlColors::Of(ControlState state) const
{
    switch (state) {
    case ControlState::Highlighted: return highlighted;
    case ControlState::Pressed: return pressed;
    case ControlState::Disabled: return disabled;
    default: return normal;
    }
}

const Ptr<Sprite>& ControlSprites::Of(ControlState state) const
{
    static const Ptr<Sprite> none;
    switch (state) {
    case ControlState::Highlighted: return highlighted;
    case ControlState::Pressed: return pressed;
    case ControlState::Disabled: return disabled;
    default: return none;
    }
}

void Control::OnCreated()
{
    if (!targetGraphic) targetGraphic = GetComponent<Graphic>();
}

void Control::OnEnabled() { ShowAtOnce(); }

void Control::OnDisabled()
{
    m_pointersOver = 0;
    m_heldBy.reset();
    ShowAtOnce();
}

void Control::SetInteractable(bool interactable)
{
    if (m_interactable == interactable) return;
    m_interactable = interactable;
    ShowState();
}

bool Control::CanBePressed() const { return m_interactable && IsComponentRunning() && CanvasGroup::AllowsInteraction(GetObject()); }

ControlState Control::GetState() const
{
    if (!m_interactable || !CanvasGroup::AllowsInteraction(GetObject())) return ControlState::Disabled;
    if (m_pointersOver == 0) return ControlState::Normal;
    return m_heldBy ? ControlState::Pressed : ControlState::Highlighted;
}

void Control::ShowState()
{
    if (!IsComponentRunning()) return; // it is shown when it comes on
    ControlState state = GetState();
    if (state != m_shown) {
        m_shown = state;
        if (look == ControlLook::Colors && targetGraphic) m_fadeFrom = targetGraphic->GetTint();
        m_fade = 0;
    }
    if (Advance() && !std::exchange(m_advances, true)) s_advancing.emplace_back(this);
}

void Control::ShowAtOnce()
{
    m_shown = GetState();
    m_fade = colors.fadeTime;
    Advance();
}

bool Control::Advance()
{
    // No release arrives when the input was locked meanwhile.
    if (m_heldBy && *m_heldBy >= 0 && !Input::FindTouch(*m_heldBy)) {
        m_heldBy.reset();
        m_shown = GetState();
    }
    if (look == ControlLook::Sprites) {
        if (Ref<Image> image = As<Image>(targetGraphic)) image->SetOverrideSprite(sprites.Of(m_shown));
    }
    if (look != ControlLook::Colors || !targetGraphic) return m_heldBy.has_value();
    float part = colors.fadeTime > 0 ? m_fade / colors.fadeTime : 1;
    targetGraphic->SetTint(Lerp(m_fadeFrom, colors.Of(m_shown), part));
    return part < 1 || m_heldBy;
}

void Control::AdvanceAll()
{
    std::erase_if(s_advancing, [](const Ref<Control>& control) {
        if (!control) return true;
        control->m_fade += Clock::UnscaledDelta();
        control->m_advances = control->IsComponentRunning() && control->Advance();
        return !control->m_advances;
    });
}

void Control::OnPointerDown(PointerEvent& event)
{
    if (event.button != PointerButton::Left || !CanBePressed()) return;
    EventSystem::Current().Select(&GetObject());
    m_heldBy = event.pointerId;
    ShowState();
}

void Control::OnPointerUp(PointerEvent& event)
{
    if (m_heldBy == event.pointerId) m_heldBy.reset();
    ShowState();
}

void Control::OnPointerEnter(PointerEvent&)
{
    ++m_pointersOver;
    ShowState();
}

void Control::OnPointerExit(PointerEvent&)
{
    m_pointersOver = std::max(m_pointersOver - 1, 0);
    ShowState();
}
