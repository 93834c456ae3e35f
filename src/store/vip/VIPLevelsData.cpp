#include "store/vip/VIPLevelsData.h"

#include "campaign/ChapterData.h"
#include "data/Cells.h"

BATCH_TABLE(71, VIPLevelsDataManager, "db_VIPLevels.json", TableFormat::OldJson)
COLUMNS(VIPLevelsData)
{
    COLUMN("LevelID", ID, "0")
    COLUMN("Point", Point)
    COLUMN("VipTier", VipTier)
    COLUMN("HealthBoost", HealthBoost)
    COLUMN("VipPointBoost", VipPointBoost)
    COLUMN("LootBoxBonus", LootBoxBonus)
    COLUMN("LootBoxMatchType", LootBoxMatchType)
}

Ptr<VIPLevelsData> VIPLevelsDataManager::GetVipLevelByVipPoint(int points)
{
    Ptr<VIPLevelsData> reached;
    for (const Ptr<VIPLevelsData>& level : GetDatabase()) {
        if (level->Point > points) break;
        reached = level;
    }
    return reached;
}

float VIPLevelsData::PercentThrough(int points) const
{
    const Ptr<VIPLevelsData> next = VIPLevelsDataManager::Instance().Find([&](const VIPLevelsData& row) { return row.Point > Point; });
    return next ? float(points - Point) / float(next->Point - Point) : 1;
}

bool VIPLevelsData::IsContainsLootBoxMatchType(QuestLineEnum kind) const
{
    return SplitAndTrim(LootBoxMatchType, ',').Contains(NameOf(kind));
}
