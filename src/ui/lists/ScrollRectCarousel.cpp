#include "ui/lists/ScrollRectCarousel.h"

#include "engine/ui/RectTransform.h"

DESCRIBE(ScrollRectCarousel)
{
    FIELDS(direction, gridCellTemplate, gridCellCount, snapVelocityThreshold, snapSpeed, snapCurve, autoMoveSpeed)
}

void ScrollRectCarousel::OnCreated()
{
    if (gridCellTemplate) mGridCellSize = gridCellTemplate->GetSize();
}
