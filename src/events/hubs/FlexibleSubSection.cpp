#include "events/hubs/FlexibleSubSection.h"

#include "core/OptionalFields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/SetCanvasBounds.h"

DESCRIBE(FlexibleSubSection) { OPTIONAL_FIELDS(defaultSize, spacing) }

// What a tablet's canvas is wider than a phone's.
static float WidthToSpare(const Component& component)
{
    const Ref<Canvas> canvas = component.GetComponentAbove<Canvas>();
    return canvas ? std::max(canvas->GetObject().GetRectTransform().GetSize().x - SetCanvasBounds::defaultWidth, 0.0f) : 0;
}

void FlexibleSubSection::SetUp(int numColumns)
{
    m_columns = numColumns;
    GridLayoutGroup& grid = GetObject().GetOrAddComponent<GridLayoutGroup>();
    const float gaps = spacing.x * float(numColumns - 1);
    grid.SetCellSize({(defaultSize.x + WidthToSpare(*this) - gaps) / float(numColumns), defaultSize.y});
    grid.SetSpacing(spacing);
    grid.SetAlignment(numColumns < 2 ? TextAnchor::UpperCenter : TextAnchor::UpperLeft);
    grid.SetConstraint(GridLayoutGroup::Constraint::FixedColumns);
    grid.SetConstraintCount(numColumns);
}

void FlexibleSubSection::OnSizeChanged()
{
    if (m_columns > 0) SetUp(m_columns);
}
