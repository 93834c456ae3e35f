#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

#include <string>

class ChapterData;
class EventCarouselData;
class FactionFeudData;
class FightCard;
class GachaEventStatus;
class GrabBagData;
class OffersData;
class RBEEventData;
class SBGDataResponse;
class SceneObject;
class SubscriptionGroupData;
class VersusTourneyItemData;
class VIPPromotionData;

// Something that runs for a while and is worth a tile: a gacha, a tour, an offer, a feud. Its row in the table of the strip says how
// it is advertised; without one the source speaks for itself.
class LimitedTimeEventItem : public Shared {
public:
    int GetPriority() const; // low ones first
    std::string GetName() const;
    std::string GetDescription() const;
    std::string GetPicture() const;
    std::string GetCountDownTime() const; // empty without an end
    bool IsRunning() const;
    void JumpToEvent() const;
    Ref<SceneObject> SpawnAdvertisementTile(const Ref<SceneObject>& parent); // none for a video that is not ready

    // One of these at most.
    Ptr<GachaEventStatus> gachaStatus;
    Ptr<ChapterData> chapter;
    Ptr<VersusTourneyItemData> PvPTournament;
    Ptr<OffersData> offer;
    Ptr<GrabBagData> grabBag;
    Ptr<FightCard> fightCard;
    Ptr<FactionFeudData> factionFeud;
    Ptr<RBEEventData> liveEvent;
    Ptr<SBGDataResponse> sbgDataRes;
    Ptr<SubscriptionGroupData> subscriptionGroup;

    Ptr<EventCarouselData> EventCarousel; // may be none
    Ptr<VIPPromotionData> VipPromotion;   // in its place, among what is advertised to VIPs
    int64_t EndTime = 0;                  // Unix seconds; 0: no end
    bool isAdvert = false;                // a rewarded video
    bool isFactionFeudPrepState = false;

private:
    struct Source {
        int priority = 9999;
        std::string link = {}, name = {}, picture = {};
    };
    Source DescribeSource() const;
};
