#include "events/contests/CSSManager_R44.h"

#include "engine/core/NotBuilt.h"

List<Ptr<RBEEventData>> CSSManager_R44::GetRBEEventsForCSS(const Ptr<GrabBagData>&)
{
    NOT_BUILT();
    return {};
}
List<Ptr<RBEEventData>> CSSManager_R44::GetRBEEventsForCSS(const Ptr<InventoryItem>&)
{
    NOT_BUILT();
    return {};
}

void CSSManager_R44::SortInLootStore(List<Ptr<RBEEventData>>&) { NOT_BUILT(); }

void CSSManager_R44::AddTour(std::string_view eventID, const Ptr<ICSSTour_R44>& tour) { rbeDictTourData.Make(eventID).Add(tour); }

void CSSManager_R44::RemoveTour(std::string_view eventID, const ICSSTour_R44& tour)
{
    List<Ptr<ICSSTour_R44>>* tours = rbeDictTourData.Find(std::string(eventID));
    if (!tours) return;
    if (const int index = tours->FindIndex([&](const Ptr<ICSSTour_R44>& one) { return one.get() == &tour; }); index >= 0)
        tours->RemoveAt(size_t(index));
    if (tours->empty()) rbeDictTourData.Remove(std::string(eventID));
}
