/*
 * Turns pointer positions into a place from 0 to 1, and that place into anchors for a handle that
 * runs along its parent. A press or drag goes through Follow to the subclass's SetNormalizedValue;
 * Slider then fits the value to its limits, stores it, calls Show to place handle and filling, and
 * calls Report if the value differs from before.
 */
#include "engine/ui/Slider.h"

#include "engine/ui/RectTransform.h"

DESCRIBE(SlidingControl)
{
    FIELDS(m_direction, onValueChanged)
    FIELD(m_handle).Optional();
}
DESCRIBE(Slider)
{
    FIELDS(m_minValue, m_maxValue, m_wholeNumbers, m_value)
    FIELD(m_fill).Optional();
}

void SlidingControl::OnEnabled()
{
    Control::OnEnabled();
    Show();
}

void SlidingControl::Show()
{
    // The handle's own length is taken off the way: length 0.25 and value 0.5 give 0.375 to 0.625,
    // and value 1 ends exactly at the track's end.
    float length = GetHandleLength(), start = std::clamp(GetNormalizedValue(), 0.0f, 1.0f) * (1 - length);
    Span(m_handle, start, start + length);
}

// Anchors the rectangle to this part of the way.
void SlidingControl::Span(const Ref<RectTransform>& rect, float from, float to) const
{
    if (!rect) return;
    if (m_direction == SlideDirection::RightToLeft || m_direction == SlideDirection::TopToBottom) {
        from = 1 - from;
        to = 1 - to;
        // Mirrored, 0.2 to 0.5 has become 0.8 to 0.5, and the smaller anchor has to come first.
        std::swap(from, to);
    }
    Vector2 min = rect->GetAnchorMin(), max = rect->GetAnchorMax();
    (IsHorizontal() ? min.x : min.y) = from;
    (IsHorizontal() ? max.x : max.y) = to;
    if (min != rect->GetAnchorMin() || max != rect->GetAnchorMax()) rect->SetAnchors(min, max);
}

void SlidingControl::Report(float value)
{
    RunAll(onValueChanged, value);
    changed(value);
}

// Where on the way of the handle the pointer is.
float SlidingControl::PlaceOf(const PointerEvent& event) const
{
    Ref<SceneObject> track = m_handle ? m_handle->GetObject().GetParent() : &GetObject();
    Rect rect = track->GetRectTransform().GetRect();
    Vector2 point = ToLocalPoint(*track, event.position);
    float length = IsHorizontal() ? rect.width : rect.height;
    if (length <= 0) return 0;
    float place = (IsHorizontal() ? point.x - rect.x : point.y - rect.y) / length;
    return m_direction == SlideDirection::RightToLeft || m_direction == SlideDirection::TopToBottom ? 1 - place : place;
}

void SlidingControl::Follow(const PointerEvent& event)
{
    float length = GetHandleLength();
    // Undoes the sum in Show: place 0.5 less half of length 0.25 is 0.375, and divided by 0.75
    // that is 0.5 again. A handle of full length has nowhere to go, and the division would be by
    // 0.
    if (length < 1) SetNormalizedValue(std::clamp((PlaceOf(event) - m_grip - length / 2) / (1 - length), 0.0f, 1.0f));
}

void SlidingControl::OnPointerDown(PointerEvent& event)
{
    Control::OnPointerDown(event);
    if (event.button != PointerButton::Left || !CanBePressed()) return;
    float length = GetHandleLength();
    bool onHandle = m_handle && m_handle->GetRect().Contains(ToLocalPoint(m_handle->GetObject(), event.position));
    // Taken off its middle, the handle keeps that distance and doesn't jump; a press beside it
    // brings its middle to the pointer.
    m_grip = onHandle ? PlaceOf(event) - GetNormalizedValue() * (1 - length) - length / 2 : 0;
    if (!onHandle) Follow(event);
}

void SlidingControl::OnPotentialDrag(PointerEvent& event) { event.usesDragThreshold = false; }

void SlidingControl::OnDrag(PointerEvent& event)
{
    if (event.button == PointerButton::Left && CanBePressed()) Follow(event);
}

float Slider::Allowed(float value) const
{
    if (std::isnan(value)) value = m_minValue; // a progress of 0 of 0
    // The limits may stand in reverse, but std::clamp needs the lower one first.
    value = std::clamp(value, std::min(m_minValue, m_maxValue), std::max(m_minValue, m_maxValue));
    return m_wholeNumbers ? std::round(value) : value;
}

void Slider::SetValue(float value)
{
    float before = m_value;
    SetValueSilently(value);
    if (m_value != before) Report(m_value);
}

void Slider::SetValueSilently(float value)
{
    m_value = Allowed(value);
    Show();
}

float Slider::GetNormalizedValue() const { return m_maxValue == m_minValue ? 0 : (m_value - m_minValue) / (m_maxValue - m_minValue); }
void Slider::SetNormalizedValue(float value) { SetValue(Lerp(m_minValue, m_maxValue, value)); }

void Slider::SetLimits(float min, float max)
{
    m_minValue = min;
    m_maxValue = max;
    // Fits the old value to the new limits. It is reported only if that changes it, but the handle
    // is placed anew in either case.
    SetValue(m_value);
}

void Slider::SetWholeNumbers(bool whole)
{
    m_wholeNumbers = whole;
    SetValue(m_value);
}

void Slider::SetFill(const Ref<RectTransform>& fill)
{
    m_fill = fill;
    Show();
}

void Slider::Show()
{
    SlidingControl::Show();
    Span(m_fill, 0, std::clamp(GetNormalizedValue(), 0.0f, 1.0f));
}
