#pragma once
#include "data/DataManager.h"

// The rules of one kind of social box. The server tells each player which of them holds for him.
class SBGSegmentData {
public:
    // A level of a box, the points at which it begins, and those at which the next one does.
    struct LevelData {
        int level = 1, start = 0, end = 0;
        float PartOf(int points) const { return end > start ? float(points - start) / float(end - start) : 1; } // 0 to 1
    };

    void Populate(const Record& record);
    LevelData GetLevelData(int points) const;
    bool IsMaxLevel(int points) const { return LevelPointReq.empty() || points >= LevelPointReq.back(); }
    // The boosts for everybody that a level brings.
    List<std::string> GetBoostsOfLevel(int level) const;
    // What waits for each player at a level, as "item:amount".
    List<std::string> GetBonusOfLevel(int level) const;

    std::string ID;
    // The server's own, like all that stands on these lines: the price that counts comes with the box.
    int HCInitCost = 0, HCMinCost = 0, HCMaxCost = 0, HCDiffLimit = 0, HCCoeff = 0;
    int LTCInitCost = 0, LTCMinCost = 0, LTCMaxCost = 0, LTCDiffLimit = 0, LTCCoeff = 0;
    int MaxPlayer = 0, TeamCount = 0, CostAdjustIntervalSec = 0, BoxRefreshType = 0, BoxRefreshParam = 0, ChasePrizeTier = 0;
    std::string PTBWeightTable;

    List<int> LevelPointReq;                    // the points at which each level begins, from the first
    List<List<std::string>> LevelUpBoostReward; // boosts, by level
    List<std::string> LevelUpBonusRewardIDs;    // rows of level-up bonuses, by level; some are empty
    List<std::string> PointMethods;             // the rules that the player can read
    std::string GachaWeightTable;               // what is in the box
    int HighPrizeTier = 0;                      // the tiers up to this one hold the great prizes
};

class SBGSegmentDataManager : public DataManager<SBGSegmentData> {
    TABLE_MANAGER(SBGSegmentDataManager)
};
