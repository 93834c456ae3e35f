#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"

ENUM(RBECarouselType, task = 0, rbe, pve, gb, ff, versus, offer, loot, none)

// A card on the screen of a contest, which leads to something that belongs to it: a task, a tour, a sale.
class RBECarouselData {
public:
    void Populate(const Record& record);
    bool IsCurrent() const;

    std::string ID, Name, Desc; // the texts are in the player's language already
    List<std::string> RBEIDs;   // of the contests that show it
    RBECarouselType Type = RBECarouselType::none;
    std::string CardID; // of what it shows
    std::string Deeplink;
    DateTime StartTime, EndTime;
    int Priority = 0;
    std::string CarouselBannerODL;
};

class RBECarouselDataManager_R44 : public DataManager<RBECarouselData> {
    TABLE_MANAGER(RBECarouselDataManager_R44)
};
