#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class ICSSTour_R44;
class InventoryItem;
class RBEEventData;

ENUM(UICSSIconLocation, LootStore = 2)

// Which superstars bring a bonus in the running contests.
class CSSManager_R44 {
public:
    static List<Ptr<RBEEventData>> GetRBEEventsForCSS(const Ptr<InventoryItem>& item);
    void AddTour(std::string_view eventID, const Ptr<ICSSTour_R44>& tour);
    void RemoveTour(std::string_view eventID, const ICSSTour_R44& tour);
};

// Marks an item of such a superstar.
class UICSSBonusIconStore_R44 : public Component {
    COMPONENT(UICSSBonusIconStore_R44, Component)
public:
    void Populate(const List<Ptr<RBEEventData>>& contests, bool isLocked, UICSSIconLocation location);
};
