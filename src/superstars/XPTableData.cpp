#include "superstars/XPTableData.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Value.h"

BATCH_TABLE(16, XPTableDataManager, "db_XPTables.json", TableFormat::OldJson)

void XPTableDataManager::ReadRecord(const Record& record)
{
    if (!record.Map()) return;
    for (const auto& [key, value] : record.Map()->Map()) {
        if (key == "Level" || key == "gate") continue;
        Ptr<XPTableData> curve = GetData(key);
        if (!curve) {
            XPTableData& made = MakeRow();
            made.ID = key;
            AddRow(made);
            curve = GetData(key);
        }
        std::string text = value.To<std::string>();
        if (text.empty()) continue;
        int64_t total;
        if (TryParseNumber(text, total)) curve->levels.push_back(total);
        else LogError("Unreadable experience in curve " + curve->ID + ": " + text); // the other curves go on
    }
}

int64_t XPTableData::GetXpToReachLevel(int level) const { return level < 1 || level > levels.Count() ? -1 : levels[size_t(level - 1)]; }

int64_t XPTableData::GetXpForCurrentLevel(int level) const
{
    if (level < 1 || levels.empty()) return 0;
    return levels[size_t(std::min(level, levels.Count()) - 1)];
}

int XPTableData::GetCurrentLevel(int64_t xp, int levelCap) const
{
    if (xp < 0) return 1;
    if (levelCap < 0) levelCap = levels.Count();
    if (levelCap < 1) return levelCap;
    int level = 0;
    while (level < levelCap && level < levels.Count() && levels[size_t(level)] <= xp) ++level;
    return level;
}

int XPTableData::GetMaxLevelWithCurrentInventory(int64_t xp, int64_t softCurrency, int maxLevel) const
{
    int level = GetCurrentLevel(xp, maxLevel);
    if (level >= maxLevel) return maxLevel;
    while (level < maxLevel && GetXpToReachLevel(level + 1) - xp <= softCurrency) ++level;
    return level;
}

Ptr<XPLevelData> XPTableData::GetLevelData(int64_t xp, int levelCap) const
{
    if (levelCap < 0 || levelCap > levels.Count()) levelCap = levels.Count();
    auto data = New<XPLevelData>();
    data->mCurrentXP = xp;
    data->mMaxLevel = levelCap;
    int level = data->mCurrentLevel = GetCurrentLevel(xp, levelCap);
    int64_t reach = data->mXPToReachCurrentLevel = GetXpToReachLevel(level);
    data->mIsAtMaxLevel = level >= levelCap;
    if (data->mIsAtMaxLevel) {
        data->mTotalXPInCurrentLevel = data->mXPEarnedWithinCurrentLevel = reach - GetXpToReachLevel(level - 1);
        return data;
    }
    int64_t next = data->mXPToPassCurrentLevel = GetXpToReachLevel(level + 1);
    data->mTotalXPInCurrentLevel = next - reach;
    data->mRemainingXPToLevelUp = next - xp;
    data->mXPEarnedWithinCurrentLevel = xp - reach;
    data->mPercentThroughCurrentLevel = std::clamp(float(xp - reach) / float(next - reach), 0.0f, 1.0f);
    data->mXPToReachMaxLevel = GetXpToReachLevel(levelCap) - xp;
    return data;
}
