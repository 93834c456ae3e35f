#include "store/VIPLevelsData.h"

BATCH_TABLE(71, VIPLevelsDataManager, "db_VIPLevels.json", TableFormat::OldJson)
COLUMNS(VIPLevelsData)
{
    COLUMN("LevelID", ID, "0")
    COLUMN("Point", Point)
    COLUMN("VipTier", VipTier)
    COLUMN("HealthBoost", HealthBoost)
    COLUMN("VipPointBoost", VipPointBoost)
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
