#include "engine/ui/LayoutElement.h"

DESCRIBE(LayoutElement)
{
    LOOK("Helper");
    FIELDS(m_minWidth, m_minHeight, m_preferredWidth, m_preferredHeight, m_flexibleWidth, m_flexibleHeight, m_ignored)
}

LayoutSize LayoutElement::GetLayoutSize(LayoutAxis axis)
{
    if (axis == LayoutAxis::Horizontal) return {m_minWidth, m_preferredWidth, m_flexibleWidth};
    return {m_minHeight, m_preferredHeight, m_flexibleHeight};
}
