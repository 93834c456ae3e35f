#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class SubscriptionGroupData;

ENUM(SUBS_STATUS, Unknown = 0, Active, Cancelled, Renewal, Hold, Refund)

// Rewards that come at fixed times while a subscription runs, and wait to be claimed.
struct PlayerScheduleRewards {
    List<int> NextOccurrences; // Unix seconds
    int UnclaimCount = 0;
};

// The player's subscription to one group, also while there is none.
class PlayerSubsData {
public:
    PlayerSubsData(const std::string& group, uint32_t end, const std::string& pack, const std::string& store, const Value& rewards,
        int status, const std::string& background);
    void UpdatePlayerSubsData(
        const std::string& group, uint32_t end, const std::string& pack, const std::string& store, const Value& rewards, int status);
    void UpdateScheduleRewards(const Value& rewards);

    bool IsSubscriber() const;
    bool IsFirstTimeSubscriber() const { return SubscriptionEndTime == 0; }
    bool IsPermanentGroup() const { return StorePlatform == "permanent"; }
    Ptr<SubscriptionGroupData> SubsGroup() const;
    const List<std::string>& ListAccessibleTours(); // books
    bool IsRewardAvaiable() const { return GetUnclaimCount() > 0; }
    int GetUnclaimCount() const;
    int GetUnclaimCount(std::string_view scheduleID) const { return ScheduleRewards.Get(scheduleID).UnclaimCount; }
    int RemainTime(std::string_view scheduleID) const; // when its next reward comes, in Unix seconds; 0: never
    static int RemainTimeDelta(int time);              // seconds until then
    // Whether the player was a subscriber when that was last noted.
    bool isPlayerUsedSubscriber() const;
    void SetPlayerUsedSubscriber(bool subscriber);

    std::string SubscriptionGroupId, StorePlatform, SideBarBG, CurrentSubscriberPackId;
    uint32_t SubscriptionEndTime = 0, LastSubscriptionEndTime = 0; // Unix seconds; 0: never subscribed
    SUBS_STATUS SubsStatus = SUBS_STATUS::Unknown;
    Map<std::string, PlayerScheduleRewards> ScheduleRewards;
    bool isNew = true;
    Event<> onUpdateSubsScheduleRewards;
    Event<PlayerSubsData&, const std::string&> onUpdateSubsScheduleRewardsByScheduleID;

private:
    List<std::string> m_tours;
    bool m_toursKnown = false;
};
