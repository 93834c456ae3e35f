#include "gacha/boxes/SBGSegmentData.h"

#include "engine/core/Text.h"
#include "gacha/boxes/SBGLevelUpBonusesData.h"

TABLE(SBGSegmentDataManager, "db_SBGSegments.json", TableFormat::NewJson)
COLUMNS(SBGSegmentData)
{
    COLUMN("SegmentID", ID)
    COLUMN("HCInitCost", HCInitCost)
    COLUMN("HCMinCost", HCMinCost)
    COLUMN("HCMaxCost", HCMaxCost)
    COLUMN("HCDiffLimit", HCDiffLimit)
    COLUMN("HCCoeff", HCCoeff)
    COLUMN("LTCInitCost", LTCInitCost)
    COLUMN("LTCMinCost", LTCMinCost)
    COLUMN("LTCMaxCost", LTCMaxCost)
    COLUMN("LTCDiffLimit", LTCDiffLimit)
    COLUMN("LTCCoeff", LTCCoeff)
    COLUMN("MaxPlayer", MaxPlayer)
    COLUMN("TeamCount", TeamCount)
    COLUMN("LevelPointReq", LevelPointReq)
    COLUMN("CostAdjustIntervalSec", CostAdjustIntervalSec)
    List<std::string> boosts;
    COLUMN("LevelUpBoostReward", boosts)
    for (const std::string& ids : boosts) LevelUpBoostReward.Add(Split(ids, ','));
    COLUMN("LevelUpBonusRewardIDs", LevelUpBonusRewardIDs)
    COLUMN("PointMethods", PointMethods)
    COLUMN("GachaWeightTable", GachaWeightTable)
    COLUMN("PTBWeightTable", PTBWeightTable)
    COLUMN("BoxRefreshType", BoxRefreshType)
    COLUMN("BoxRefreshParam", BoxRefreshParam)
    COLUMN("HighPrizeTier", HighPrizeTier)
    COLUMN("ChasePrizeTier", ChasePrizeTier)
}

SBGSegmentData::LevelData SBGSegmentData::GetLevelData(int points) const
{
    const int levels = LevelPointReq.Count();
    if (levels < 2) return {};
    for (int level = 1; level < levels; level++)
        if (points == 0 || points < LevelPointReq[size_t(level)])
            return {level, LevelPointReq[size_t(level) - 1], LevelPointReq[size_t(level)]};
    return {levels, LevelPointReq[size_t(levels) - 2], LevelPointReq[size_t(levels) - 1]};
}

List<std::string> SBGSegmentData::GetBoostsOfLevel(int level) const
{
    if (level < 1 || level > LevelUpBoostReward.Count()) return {};
    List<std::string> boosts = LevelUpBoostReward[size_t(level) - 1];
    boosts.RemoveIf([](const std::string& id) { return id.empty(); });
    return boosts;
}

List<std::string> SBGSegmentData::GetBonusOfLevel(int level) const
{
    if (level < 1 || level > LevelUpBonusRewardIDs.Count()) return {};
    const Ptr<SBGLevelUpBonusesData> row = SBGLevelUpBonusesDataManager::Instance().GetData(LevelUpBonusRewardIDs[size_t(level) - 1]);
    List<std::string> items = row ? row->LevelUpBonusItems : List<std::string>();
    items.RemoveIf([](const std::string& item) { return item.empty(); });
    return items;
}
