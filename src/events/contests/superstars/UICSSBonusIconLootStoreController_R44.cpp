#include "events/contests/superstars/UICSSBonusIconLootStoreController_R44.h"

#include "core/OptionalFields.h"
#include "events/contests/superstars/CSSManager_R44.h"

DESCRIBE(UICSSBonusIconLootStoreController_R44) { OPTIONAL_FIELDS(mSize, mMax, mShowIconC) }

void UICSSBonusIconLootStoreController_R44::Populate(const List<Ptr<RBEEventData>>& contests, bool sort)
{
    List<Ptr<RBEEventData>> sorted = contests;
    if (sort) CSSManager_R44::SortInLootStore(sorted);
    mCSSRBELst.Show(&GetObject(), sorted, UICSSIconLocation::LootStore, mSize, mMax, mShowIconC);
}
