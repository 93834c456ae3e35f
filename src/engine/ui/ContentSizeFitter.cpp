#include "engine/ui/ContentSizeFitter.h"

#include "engine/ui/RectTransform.h"

DESCRIBE(ContentSizeFitter) { FIELDS(m_horizontalFit, m_verticalFit) }

void ContentSizeFitter::ApplyLayout(Axis axis)
{
    Fit fit = axis == Axis::Horizontal ? m_horizontalFit : m_verticalFit;
    if (fit == Fit::Unconstrained) return;
    float size = fit == Fit::MinSize ? Layout::GetMinSize(GetObject(), axis) : Layout::GetPreferredSize(GetObject(), axis);
    RectTransform& rect = GetObject().GetRectTransform();
    axis == Axis::Horizontal ? rect.SetWidth(size) : rect.SetHeight(size);
}
