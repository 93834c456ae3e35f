#pragma once
#include "engine/ui/Slider.h"

// Shows which part of something long is seen: the handle is as long as that part.
class ScrollBar : public SlidingControl {
    COMPONENT(ScrollBar, SlidingControl)
public:
    float GetValue() const { return m_value; } // from 0 to 1
    void SetValue(float value);
    void SetValueSilently(float value);
    float GetSize() const { return m_size; } // of the handle, from 0 to 1
    void SetSize(float size);

    float GetNormalizedValue() const override { return m_value; }
    void SetNormalizedValue(float value) override { SetValue(value); }

protected:
    float GetHandleLength() const override { return m_size; }

private:
    float m_value = 0, m_size = 0.2f;
};
