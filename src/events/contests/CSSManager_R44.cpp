#include "events/contests/CSSManager_R44.h"

#include "engine/core/NotBuilt.h"

List<Ptr<RBEEventData>> CSSManager_R44::GetRBEEventsForCSS(const Ptr<InventoryItem>&)
{
    NOT_BUILT();
    return {};
}

void CSSManager_R44::SortInLootStore(List<Ptr<RBEEventData>>&) { NOT_BUILT(); }
void CSSManager_R44::AddTour(std::string_view, const Ptr<ICSSTour_R44>&) { NOT_BUILT(); }
void CSSManager_R44::RemoveTour(std::string_view, const ICSSTour_R44&) { NOT_BUILT(); }
