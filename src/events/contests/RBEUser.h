#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "net/TFServerOp.h"

#include <string>

class RBEEventData;
class RBELeaderboardData;
class RBEMilestoneData;
class RBEMilestoneEntry;
class RBEPointMethodEntry;
class RewardEntry;

// A place in the ranking of a contest: a player, or a whole faction. The player's own progress is one, too.
class RBEEntry : public Shared {
public:
    std::string UserName, UserID;
    int Rank = 0; // below 1: none yet
    int64_t Score = 0;

    std::string AllianceName, AllianceID, AllianceSymbol;
    int AllianceMembers = 0, AllianceLevel = 0, AllianceMaxCount = 0;
    uint32_t ContextualCoolDown = 0; // Unix seconds: from then on the member can be nudged again
    bool hasLeftFaction = false;
};

// How far the player is in a contest. Each reply of the server brings new records in place of the old ones, so keep the contest's id
// and ask RBEManager::GetRBEUser again.
class RBEUser : public RBEEntry {
public:
    using Step = Ptr<RBEMilestoneEntry>;
    using Method = Ptr<RBEPointMethodEntry>;

    RBEUser() = default;
    explicit RBEUser(const Value& progress);

    Ptr<RBEEventData> Event() const; // none while no table knows it

    // ---- Milestones: of the league with which the player has joined
    List<Step> GetMileStoneEntries() const;
    int MilestoneCount() const { return GetMileStoneEntries().Count(); }
    int CurrentMilestoneIndex() const;           // of the next one; their number when all are reached
    float currentProgress() const;               // 0 to 1, along the whole ladder
    Step GetMilestoneEntry(int64_t score) const; // the highest one reached
    Step GetNextClaimable() const;               // the lowest one
    Step GetNextNextClaimable() const;
    Step GetLastClaimed() const;
    void AddClaimableMilestone(const Step& step);
    int GetNumUncollectedMilestones() const;
    Ptr<RewardEntry> GetChaseReward() const;
    int GetTotalCurrencyFeeder(std::string_view currencyId) const; // that all milestones pay
    int GetEarnedPoint(std::string_view currencyId) const;         // that the claimed ones have paid

    // ---- Tasks
    List<Method> GenerateCurrentBonuses() const;
    List<Method> GenerateCompletedBonuses() const;
    List<Method> GetAllMethodWithProgressList() const; // the most important first, and those that pay no more last
    int GetProgressScore(const Method& task) const;    // the points that it has brought
    int GetProgressPoint(const Method& task) const { return GetProgressScore(task); }
    int GetCompletedCount(std::string_view pointMethodID) const { return CompletedBonusList.Get(pointMethodID); }
    int GetPMAttemptCount(std::string_view pointMethodID) const; // how often that task has paid
    void UpdatePointMethodAttemptCount(const Value& attempts);

    // ---- Claims
    // One milestone, or all that can be claimed. `done` runs once the new progress is there; `failed` in its place when the server
    // has refused or can't be reached: nothing is claimed then, or the same claim brings it again.
    void R44ClaimMilestoneReward(MessageCallback done = nullptr, const std::string& milestoneId = {}, Callback<> failed = nullptr);

    std::string EventID; // may end in "_" and the player's id
    std::string Segment;
    bool IsEventActive = false;
    int RBEUserStatus = -1;     // the server's word on the event: 1 it runs, 2 it has ended
    int joinedLeagueLevel = -1; // -1: any
    Map<std::string, int> EventProgression, BonusProgression, CompletedBonusList; // by task
    Ptr<RBEMilestoneData> MilestoneReward;                                        // the ladder; may be none
    Ptr<RBELeaderboardData> LeaderboardReward;                                    // what the ranks pay; may be none
    List<Step> ClaimableMilestones, ClaimedMilestones;
    List<std::string> ClaimableMilestonesList;
    List<Step> MilestoneWillClaim; // of the claim under way
    bool ClaimedSS = true;         // nothing is left of the free superstar
    bool HasClaimableLB = false;
    int ClaimedBoostBonusCss = 0;
    int localPointFromToast = 0; // what the last toast has said

private:
    void ReadMilestones(const Value& progress);
    int SumOfRewards(const List<Step>& steps, std::string_view itemId) const;

    Map<std::string, Value> m_attempts; // by task
};
