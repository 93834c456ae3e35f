#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

#include <string>

class ICSSTour_R44;
class GrabBagData;
class InventoryItem;
class RBEEventData;

// Which superstars bring a bonus in the running contests.
class CSSManager_R44 {
public:
    static List<Ptr<RBEEventData>> GetRBEEventsForCSS(const Ptr<InventoryItem>& item);
    static List<Ptr<RBEEventData>> GetRBEEventsForCSS(const Ptr<GrabBagData>& bag); // of all that could be in it
    static void SortInLootStore(List<Ptr<RBEEventData>>& events);
    void AddTour(std::string_view eventID, const Ptr<ICSSTour_R44>& tour);
    void RemoveTour(std::string_view eventID, const ICSSTour_R44& tour);
    const List<Ptr<ICSSTour_R44>>* GetTours(std::string_view eventID) const { return rbeDictTourData.Find(std::string(eventID)); }

private:
    Map<std::string, List<Ptr<ICSSTour_R44>>> rbeDictTourData; // by event
};
