#pragma once
#include "engine/core/Map.h"
#include "engine/core/Value.h"
#include "gacha/RewardItem.h"

class SBGWeightTableData;
enum class PosterUsageType : int;

// What a draw from a social box has brought, as the server tells it. A card for each reward, in the order in which they are shown.
class SBGPullResult {
public:
    SBGPullResult() = default;
    SBGPullResult(const Value& reply, const SBGWeightTableData& table); // leaves out what it cannot read

    int Count() const { return rewardsEntries.Count(); }
    bool HasPoints() const { return pointEarned != -1 && lastestPoint != -1; }
    // For the summary: equal things are one, the dearest come first.
    static List<Ptr<RewardEntry>> SortSummaryRewarded(const List<Ptr<RewardEntry>>& entries);

    List<int> rewardsIndexes; // places in the table; parallel to the next two
    List<Ptr<RewardEntry>> rewardsEntries;
    List<RewardItem> rewardsItems;
    List<Ptr<RewardEntry>> bonusRewards;
    int _rewardLeftInBoxAfterThisBulkPull = 1;
    int pointEarned = -1, lastestPoint = -1; // of the box, in all

    List<std::string> previousActivePersonalBoosts, sharedBoosts; // ids
    Map<int, std::string> newPersonalBoostsOnPulling;             // by the place of the reward that brought it

private:
    void ReadReward(const Value& record, const SBGWeightTableData& table);
    void ReadBoosts(const Value& reply);
};
