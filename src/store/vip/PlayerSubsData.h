#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class StoreData;
class SubscriptionGroupData;
enum class BILLING_PERIOD : int;

ENUM(SUBS_STATUS, Unknown = 0, Active, Cancelled, Renewal, Hold, Refund)

// Rewards that come at fixed times while a subscription runs, and wait to be claimed.
struct PlayerScheduleRewards {
    List<int> NextOccurrences; // Unix seconds
    int UnclaimCount = 0;
    uint32_t mLastUpdateUnclaimCount = 0; // up to then they have been counted
};

// The player's subscription to one group, also while there is none.
class PlayerSubsData : public Shared {
public:
    PlayerSubsData(const std::string& group, uint32_t end, const std::string& pack, const std::string& store, const Value& rewards,
        int status, const std::string& background);
    void UpdatePlayerSubsData(
        const std::string& group, uint32_t end, const std::string& pack, const std::string& store, const Value& rewards, int status);
    void UpdateScheduleRewards(const Value& rewards);

    bool IsSubscriber() const;
    bool IsFirstTimeSubscriber() const { return SubscriptionEndTime == 0; }
    bool IsPermanentGroup() const { return StorePlatform == "permanent"; }
    uint32_t SubscriptionEndTimeInStore() const; // the server grants some time more
    Ptr<SubscriptionGroupData> SubsGroup() const;
    std::string GroupName() const;
    bool IsNew() const; // the player has neither had it nor looked at it
    void SetIsNewStatus(bool state);

    // The package that the player has, or may have. By default first-time subscribers get introductory offers, and others none.
    Ptr<StoreData> CurrentSubsStoreData(bool ignoresFirstTime = false) const;
    Ptr<StoreData> PackOnOffer() const; // the same, or the usual one when there is nothing special for newcomers
    Ptr<StoreData> SubsStoreDataWithLowestPrice() const;
    bool HideDuration(BILLING_PERIOD period, const Ptr<StoreData>& currentPack) const;
    // By billing period, one each: what a screen offers.
    List<Ptr<StoreData>> PacksToShow(const Ptr<StoreData>& currentPack) const;
    const List<std::string>& ListAccessibleTours(); // books

    // Rewards that come while the game runs are counted here; the server is then asked for the truth.
    bool IsRewardAvaiable() { return GetUnclaimCount() > 0; }
    int GetUnclaimCount();
    int GetUnclaimCount(std::string_view scheduleID);
    int RemainTime(std::string_view scheduleID); // when its next reward comes or the subscription ends, in Unix seconds; 0: never
    int GetMinTimeForNextClaimReward();          // of all
    static int RemainTimeDelta(int time);        // seconds until then

    // Whether the player was a subscriber when that was last noted.
    bool isPlayerUsedSubscriber() const;
    void SetPlayerUsedSubscriber(bool subscriber);

    std::string SubscriptionGroupId, StorePlatform, SideBarBG, CurrentSubscriberPackId;
    uint32_t SubscriptionEndTime = 0, LastSubscriptionEndTime = 0; // Unix seconds; 0: never subscribed
    SUBS_STATUS SubsStatus = SUBS_STATUS::Unknown;
    Map<std::string, PlayerScheduleRewards> ScheduleRewards;
    Event<> onUpdateSubsScheduleRewards;
    Event<PlayerSubsData&, const std::string&> onUpdateSubsScheduleRewardsByScheduleID;

private:
    void Recount(PlayerScheduleRewards& rewards);
    void GetSubsInfo();

    uint32_t mTimestampClientGetSubsInfo = 0; // of the request that is under way
    List<std::string> m_tours;
    bool m_toursKnown = false;
};
