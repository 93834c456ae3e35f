#include "ui/lists/TileDropTargetSlot.h"

#include "ui/lists/TileDragHandler.h"

DESCRIBE(TileDropTargetSlot) { FIELDS(ID, Type) }

void TileDropTargetSlot::OnDrop(PointerEvent&)
{
    if (TileDragHandler::ItemBeingDragged) OnDroppedToTargetCallback(&GetObject(), &TileDragHandler::ItemBeingDragged->GetObject());
}
