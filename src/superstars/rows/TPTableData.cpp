/*
 * Reads a row of level costs for each rarity, then walks that list to turn places and points into
 * costs, sums and previews; the longest row sets MAX_LEVEL after loading.
 */
#include "superstars/rows/TPTableData.h"

BATCH_TABLE(38, TPTableDataManager, "db_TPTable.json", TableFormat::OldJson)
COLUMNS(TPTableData)
{
    COLUMN("WrestlerRarity", ID, "0")
    for (int level = 1;; ++level) {
        int cost;
        // Columns L1, L2 and so on are read until one is missing or negative, so a gap drops
        // everything behind it.
        record.Read("L" + std::to_string(level), cost, -1);
        if (cost < 0) break;
        costs.push_back(cost);
    }
}

// Without any cost nothing can be upgraded.
int TPTableData::GetCost(int place) const { return costs.empty() ? INT32_MAX : costs[size_t(std::clamp(place, 0, costs.Count() - 1))]; }

int TPTableData::GetSpentTP(int level) const
{
    int spent = 0;
    for (int i = 0; i < std::min(level - 1, costs.Count()); ++i) spent += costs[size_t(i)];
    return spent;
}

bool TPTableData::GetPreviewLevel(int place, int points, int& previewLevel, int& previewPoints) const
{
    // With costs 10, 20, 30, place 0 and 35 points, 10 and 20 are paid, which leaves place 2 with
    // 5 points.
    for (; place < costs.Count() && points >= costs[size_t(place)]; ++place) points -= costs[size_t(place)];
    bool highest = place >= costs.Count();
    previewLevel = highest ? costs.Count() : place;
    previewPoints = highest ? GetCost(place) : points;
    return highest;
}

int TPTableData::GetXPToMaxLevel(int place, int points) const
{
    return place < costs.Count() ? costs[size_t(place)] * (costs.Count() - place) - points : 0;
}

void TPTableDataManager::Clear()
{
    DataManager::Clear();
    MAX_LEVEL = 0;
}
void TPTableDataManager::PostLoad()
{
    for (const Ptr<TPTableData>& row : GetDatabase()) MAX_LEVEL = std::max(MAX_LEVEL, row->GetLevelCount());
}
