#include "tutorial/guide/HandController_r33.h"

#include "core/OptionalFields.h"
#include "engine/input/PointerEvent.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tutorial/guide/GuideScreen.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(HandController_r33)
{
    FIELDS(hand, text, sparkEffect, showHandTween)
    OPTIONAL_FIELDS(ACCELERATION, MAX_VELOCITY, FADEIN_SPEED, FADEOUT_SPEED)
}

void HandController_r33::Populate(const List<Ref<SceneObject>>& newCells)
{
    if (newCells.size() < 2) return;
    cells = newCells;
    HideHandAnimation();
}

void HandController_r33::ShowHandAnimation()
{
    if (cells.size() < 2 || !cells[0] || !cells[1]) return;
    GetObject().SetActive(true);
    Switch(text, true);
    PlayTween(showHandTween);
    m_place = PlaceOf(1);
    m_velocity = 0;
    m_phase = Phase::FadingIn;
    SetAlpha(0);
}

void HandController_r33::HideHandAnimation()
{
    m_phase = Phase::Hidden;
    SetAlpha(0);
    Switch(text, false);
    GetObject().SetActive(false);
}

// The board moves and turns, so the place is asked for in each frame.
Vector2 HandController_r33::PlaceOf(size_t cell) const { return ToLocalPoint(GetObject(), MiddleOnScreen(*cells[cell])); }

void HandController_r33::SetAlpha(float alpha)
{
    m_alpha = alpha;
    hand->SetAlpha(alpha);
    Switch(sparkEffect, m_phase == Phase::Sliding);
}

// On real time: the battle may be paused meanwhile.
void HandController_r33::OnFrame()
{
    if (m_phase == Phase::Hidden || !cells[0] || !cells[1]) return;
    const float passed = Clock::UnscaledDelta();
    if (m_phase == Phase::FadingIn) {
        m_place = PlaceOf(1);
        SetAlpha(std::min(1.0f, m_alpha + FADEIN_SPEED * passed));
        if (m_alpha >= 1) m_phase = Phase::Sliding;
    } else if (m_phase == Phase::Sliding) {
        m_velocity = std::min(MAX_VELOCITY, m_velocity + ACCELERATION * passed);
        const Vector2 way = PlaceOf(0) - m_place;
        const float length = way.Length(), step = m_velocity * passed;
        m_place = step >= length ? PlaceOf(0) : m_place + way * (step / length);
        if (step >= length) m_phase = Phase::FadingOut;
        SetAlpha(1);
    } else {
        m_place = PlaceOf(0);
        SetAlpha(std::max(0.0f, m_alpha - FADEOUT_SPEED * passed));
        if (m_alpha <= 0) m_phase = Phase::Hidden;
    }
    hand->GetRectTransform().SetLocalPosition(m_place);
}
