#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <array>

class CurrencyData;
class GachaEventData;
class LaurelRewardEventData;
class PlayerLeagueManager;
struct LaurelRewardEntry;

// Each milestone of the track gives something to everybody, and more to subscribers.
enum class LaurelSide { Normal, Premium };

// The month's track: the manager's points on it, what they have unlocked, and what is claimed. The server owns all of it.
class PlayerLaurelRewardEventManager {
public:
    static constexpr std::array<std::string_view, 2> ClaimedRewardKeys = {"normal", "premium"}; // by side
    // Keys of the copy on the device.
    static constexpr std::string_view EVENT_ID = "id", LAUREL_POINT_KEY = "lp", END_DATE_KEY = "ed", CLAIMED_REWARD_KEY = "cr",
                                      UNLOCKED_REWARD_KEY = "ur";

    explicit PlayerLaurelRewardEventManager(PlayerLeagueManager& manager) : playerLeagueManager(manager) {}

    void SetupDefault();
    void UpdateDataFromServer(const Value& record);
    void UpdateDataFromLocal(const Value& record);
    Value SerializeDataToDict() const;

    // ---- Milestones, from 0. A side that gives nothing there is never claimed nor unlocked.
    bool isRewardClaimed(int milestone, LaurelSide side) const { return IsListed(claimedReward, milestone, side); }
    bool isRewardUnlocked(int milestone, LaurelSide side) const { return IsListed(unlockedReward, milestone, side); }
    bool isRewardClaimable(int milestone, LaurelSide side) const
    {
        return isRewardUnlocked(milestone, side) && !isRewardClaimed(milestone, side);
    }
    bool isRewardClaimable(int milestone) const
    {
        return isRewardClaimable(milestone, LaurelSide::Normal) || isRewardClaimable(milestone, LaurelSide::Premium);
    }
    bool isAnyRewardClaimable(LaurelSide side) const;
    bool isAnyRewardClaimable() const { return isAnyRewardClaimable(LaurelSide::Normal) || isAnyRewardClaimable(LaurelSide::Premium); }
    // Also what the server unlocks as soon as it hears of these points.
    bool IsForDailyClaim(int milestone, LaurelSide side, int points) const;
    bool HasRewardForDailyClaim() const;
    int MilestoneCount() const;
    int ThresholdOf(int milestone) const;
    const List<LaurelRewardEntry>& RewardsOf(int milestone, LaurelSide side) const;
    int GetLastMilestoneByPoint(int points) const; // how many are reached with so many points
    static void CheckAndSetMonthlyResetBadgeState(uint32_t end, uint32_t cachedEnd);

    // ---- Of subscribers, and the loot that the track's tokens pay for
    bool isSubscribed() const;
    Ptr<GachaEventData> LeagueGachaNormalEvent() const; // of the present league; may be none
    Ptr<GachaEventData> LeagueGachaPremiumEvent() const;
    static int64_t OwnedFor(const Ptr<GachaEventData>& event); // of the currency that it costs
    int64_t TotalLeagueGachaNormalAmount() const { return OwnedFor(LeagueGachaNormalEvent()); }
    int64_t TotalLeagueGachaPremiumAmount() const { return OwnedFor(LeagueGachaPremiumEvent()); }
    bool CanPayLeagueGacha() const; // the normal one, or the premium one where the player may use it

    const Ptr<CurrencyData>& LaurelPointCurrency();
    std::string LaurelRewardEventDataID() const;

    Ptr<LaurelRewardEventData> Track; // none for an id that the table lacks
    int laurelPoint = 0;
    uint32_t endDate = 0;                                        // Unix seconds
    int LastLaurelUpdateCalled = 0, TotalLaurelUpdateCalled = 0; // how the track's page has asked for a new month

private:
    using Milestones = std::array<List<int>, 2>; // by side

    bool IsListed(const Milestones& milestones, int milestone, LaurelSide side) const;
    bool ReportProgress(const Value& before) const; // whether there was any

    PlayerLeagueManager& playerLeagueManager; // which holds this
    Ptr<CurrencyData> laurelPointCurrency;
    mutable Ptr<GachaEventData> leagueGachaNormalEvent, leagueGachaPremiumEvent; // stay those first found
    Milestones claimedReward, unlockedReward;
};
