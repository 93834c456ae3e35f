#include "ui/TileDropTargetSlot.h"

#include "ui/TileDragHandler.h"

DESCRIBE(TileDropTargetSlot) { FIELDS(ID, Type) }

void TileDropTargetSlot::OnDrop(PointerEvent&)
{
    if (TileDragHandler::ItemBeingDragged) OnDroppedToTargetCallback(&GetObject(), &TileDragHandler::ItemBeingDragged->GetObject());
}
