#include "events/CSSManager_R44.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(UICSSBonusIconStore_R44) {}

List<Ptr<RBEEventData>> CSSManager_R44::GetRBEEventsForCSS(const Ptr<InventoryItem>&)
{
    NOT_BUILT();
    return {};
}

void UICSSBonusIconStore_R44::Populate(const List<Ptr<RBEEventData>>&, bool, UICSSIconLocation) { NOT_BUILT(); }
