#include "engine/ui/ContentSizeFitter.h"

#include "engine/ui/RectTransform.h"

DESCRIBE(ContentSizeFitter) { FIELDS(m_horizontalFit, m_verticalFit) }

void ContentSizeFitter::ApplyLayout(LayoutAxis axis)
{
    Fit fit = axis == LayoutAxis::Horizontal ? m_horizontalFit : m_verticalFit;
    if (fit == Fit::Unconstrained) return;
    float size = fit == Fit::MinSize ? Layout::GetMinSize(GetObject(), axis) : Layout::GetPreferredSize(GetObject(), axis);
    RectTransform& rect = GetObject().GetRectTransform();
    if (axis == LayoutAxis::Horizontal) rect.SetWidth(size);
    else rect.SetHeight(size);
}
