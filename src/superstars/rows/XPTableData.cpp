#include "superstars/rows/XPTableData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Value.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"

BATCH_TABLE(16, XPTableDataManager, "db_XPTables.json", TableFormat::OldJson)

void XPTableDataManager::Clear()
{
    DataManager::Clear();
    m_brokenCurves.clear();
}

// The first record names the curves. A curve ends at a cell that cannot be read, since all later levels would slip down by one.
void XPTableDataManager::ReadRecord(const Record& record)
{
    if (!record.Map()) return;
    const bool namesCurves = GetDataCount() == 0;
    for (const auto& [id, cell] : record.Map()->Map()) {
        if (id == "Level" || id == "gate") continue;
        if (namesCurves) {
            XPTableData& made = MakeRow();
            made.ID = id;
            AddRow(made);
        }
        const Ptr<XPTableData> curve = GetData(id);
        if (m_brokenCurves.Contains(curve) || cell == Value("")) continue;
        if (int64_t total; curve && TryParseNumber(record.Text(id), total)) {
            curve->AddLevel(total);
            continue;
        }
        LogError("Unreadable experience in the curve " + id + ": " + record.Text(id));
        m_brokenCurves.Add(curve);
    }
}

int64_t XPTableData::GetXpToReachLevel(int level) const { return level < 1 || level > m_levels.Count() ? -1 : m_levels[size_t(level - 1)]; }

int64_t XPTableData::GetXpForCurrentLevel(int level) const
{
    if (level < 1 || m_levels.empty()) return 0;
    return m_levels[size_t(std::min(level, m_levels.Count()) - 1)];
}

int XPTableData::GetCurrentLevel(int64_t xp, int levelCap) const
{
    if (xp < 0) return 1;
    if (levelCap < 0) levelCap = m_levels.Count();
    if (levelCap < 1) return levelCap;
    int level = 0;
    while (level < levelCap && level < m_levels.Count() && m_levels[size_t(level)] <= xp) ++level;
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
    if (levelCap < 0 || levelCap > m_levels.Count()) levelCap = m_levels.Count();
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

void XPLevelData::PopulateUI(
    bool verbose, const Ref<Text>& level, const Ref<Text>& count, const Ref<Text>& percent, const Ref<Image>& bar) const
{
    if (level) level->SetText((verbose ? ZQXLocalization::Get("!!SORT_LEVEL") + " " : "") + NumberText(mCurrentLevel));
    if (count) count->SetText(mIsAtMaxLevel ? "" : Grouped(mXPEarnedWithinCurrentLevel) + "/" + Grouped(mTotalXPInCurrentLevel));
    if (percent)
        percent->SetText(
            mIsAtMaxLevel ? ZQXLocalization::Get("!!MAX") : NumberText(ToInt(mPercentThroughCurrentLevel * 100)) + PercentSign());
    if (bar) bar->SetFillAmount(mPercentThroughCurrentLevel);
}
