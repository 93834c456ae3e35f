/*
 * Holds value and handle size between 0 and 1, places the handle anew on each set, and reports
 * only changed values.
 */
#include "engine/ui/ScrollBar.h"

DESCRIBE(ScrollBar) { FIELDS(m_value, m_size) }

void ScrollBar::SetValue(float value)
{
    float before = m_value;
    SetValueSilently(value);
    if (m_value != before) Report(m_value);
}

void ScrollBar::SetValueSilently(float value)
{
    m_value = std::clamp(value, 0.0f, 1.0f);
    Show();
}

void ScrollBar::SetSize(float size)
{
    m_size = std::clamp(size, 0.0f, 1.0f);
    Show();
}
