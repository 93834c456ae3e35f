#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Control.h"

class RectTransform;

ENUM(SlideDirection, LeftToRight = 0, RightToLeft, BottomToTop, TopToBottom)

// Has a handle that the player slides along its parent. The place counts from 0 to 1.
class SlidingControl : public Control, public PotentialDragHandler, public DragHandler {
    COMPONENT(SlidingControl, Control)
public:
    virtual float GetNormalizedValue() const = 0;
    virtual void SetNormalizedValue(float value) = 0;

    SlideDirection GetDirection() const { return m_direction; }

    List<BoundCall> onValueChanged;
    Event<float> changed; // also by code

    void OnEnabled() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPotentialDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

protected:
    virtual float GetHandleLength() const { return 0; } // the part of the way that the handle itself takes
    virtual void Show();
    void Span(const Ref<RectTransform>& rect, float from, float to) const;
    void Report(float value);

private:
    bool IsHorizontal() const { return m_direction <= SlideDirection::RightToLeft; }
    float PlaceOf(const PointerEvent& event) const;
    void Follow(const PointerEvent& event);

    SlideDirection m_direction = SlideDirection::LeftToRight;
    Ref<RectTransform> m_handle;
    float m_grip = 0; // how far from the handle's middle it was taken
};

// A value between two limits, shown by the length of its filling and the place of its handle.
class Slider : public SlidingControl {
    COMPONENT(Slider, SlidingControl)
public:
    float GetValue() const { return m_value; }
    void SetValue(float value); // kept between the limits
    void SetValueSilently(float value);
    float GetNormalizedValue() const override;
    void SetNormalizedValue(float value) override;

    float GetMinValue() const { return m_minValue; }
    float GetMaxValue() const { return m_maxValue; }
    void SetLimits(float min, float max);
    void SetWholeNumbers(bool whole);
    const Ref<RectTransform>& GetFill() const { return m_fill; }
    void SetFill(const Ref<RectTransform>& fill);

protected:
    void Show() override;

private:
    float Allowed(float value) const;

    float m_value = 0, m_minValue = 0, m_maxValue = 1;
    bool m_wholeNumbers = false;
    Ref<RectTransform> m_fill;
};
