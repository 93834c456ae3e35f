#include "events/hubs/FlexibleSubSection.h"

#include "core/OptionalFields.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"

DESCRIBE(FlexibleSubSection) { OPTIONAL_FIELDS(defaultSize, spacing) }

void FlexibleSubSection::SetUp(int numColumns)
{
    GridLayoutGroup& grid = GetObject().GetOrAddComponent<GridLayoutGroup>();
    const float gaps = spacing.x * float(numColumns - 1);
    grid.SetCellSize({(defaultSize.x - gaps) / float(numColumns), defaultSize.y});
    grid.SetSpacing(spacing);
    grid.SetAlignment(numColumns < 2 ? TextAnchor::UpperCenter : TextAnchor::UpperLeft);
    grid.SetConstraint(GridLayoutGroup::Constraint::FixedColumns);
    grid.SetConstraintCount(numColumns);
}
