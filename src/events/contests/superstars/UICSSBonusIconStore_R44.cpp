#include "events/contests/superstars/UICSSBonusIconStore_R44.h"

#include "core/OptionalFields.h"
#include "events/contests/superstars/CSSManager_R44.h"

DESCRIBE(UICSSBonusIconStore_R44) { OPTIONAL_FIELDS(mMax, mIconSize, GroupLocation) }

void UICSSBonusIconStore_R44::Populate(const List<Ptr<RBEEventData>>& contests, bool, UICSSIconLocation location)
{
    List<Ptr<RBEEventData>> sorted = contests;
    CSSManager_R44::SortInLootStore(sorted);
    m_icons.Show(&GetObject(), sorted, location, mIconSize, mMax, /*showIconC*/ false, GroupLocation == CSSGroupLocation::Store);
}
