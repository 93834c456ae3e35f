#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

#include <string>
#include <string_view>

class GachaEventStatus;
class Image;
class RBELeaderboardData;

ENUM(RBE_STATUS, RUNING = 0, UPCOMING, ENDED, NONE)

// A contest.
class RBEEventData {
public:
    static constexpr int kFaction = 1; // EventType

    void LoadRBECurrencyID(const Ref<Image>& image);
    bool IsActive() const;
    RBE_STATUS EventStatus() const;
    List<Ptr<GachaEventStatus>> GetListLinkedGacha();

    std::string ID, EventName, Description, SidebarIcon, EventCarouselID, VipPromotionID, CurrencyID;
    DateTime StartTime, EndTime;
    int VipReq = 0;      // the VIP level that it asks for
    bool Joined = false; // the player takes part
    bool IsUnderMaintenance = false;
    int EventType = 0;
    Ptr<RBELeaderboardData> LeaderboardReward; // may be none
};

class RBEEventDataManager {
public:
    static RBEEventDataManager& Instance();
    static std::string WithoutPlayer(std::string_view id); // an id of the server may end in "_" and the player's
    Ptr<RBEEventData> GetDataR42(std::string_view id);     // also for such ids; may be none
    void UpdateDataToDB(const Ptr<RBEEventData>& event);   // takes the place of the one with its id

private:
    Map<std::string, Ptr<RBEEventData>> m_events;
};
