#include "store/vip/VIPLevelsData.h"

#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "data/Cells.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/RewardEntry.h"
#include "store/vip/PlayerSubscriptions.h"

static constexpr const char* kUptime = "Uptime";

BATCH_TABLE(71, VIPLevelsDataManager, "db_VIPLevels.json", TableFormat::OldJson)
COLUMNS(VIPLevelsData)
{
    COLUMN("LevelID", ID, "0")
    COLUMN("Point", Point)
    COLUMN("VipTier", VipTier)
    COLUMN("HealthBoost", HealthBoost)
    COLUMN("LootBoxBonus", LootBoxBonus)
    for (const std::string& name : SplitAndTrim(record.Text("LootBoxMatchType"), ','))
        if (const std::optional<QuestLineEnum> kind = Parse<QuestLineEnum>(name)) LootBoxMatchType.Add(*kind);
    COLUMN("VipPointBoost", VipPointBoost)
    COLUMN("Locked", Locked, "0")

    // "UI/VIP/Room:!!VIP_ROOM_TITLE:!!VIP_ROOM_WORDS:0:UP:10%"
    for (const std::string& entry : SplitAndTrim(record.Text("PromotionFunction"), ',')) {
        List<std::string> parts = Split(entry, ':');
        parts.resize(6);
        PromotionFunction.Add({parts[0], parts[1], parts[2], parts[3] == "0" ? "" : parts[3], parts[5],
            Parse<PromotionFunctionType>(parts[4]).value_or(PromotionFunctionType::NONE)});
    }
    for (const std::string& entry : SplitAndTrim(record.Text("PromotionItem"), ',')) { // "VipPoint:50"
        const List<std::string> parts = Split(entry, ':');
        PromotionItemData item = {parts[0]};
        if (parts.size() > 1) TryParseNumber(parts[1], item.Count);
        if (!item.ID.empty()) PromotionItem.Add(item);
    }
    const List<std::string> tickets = Split(record.Text("AutoClearTicketAmount", "0,0,0"), ',');
    int* const kinds[] = {&AutoClearTicket1, &AutoClearTicket2, &AutoClearTicket3};
    for (size_t i = 0; i < std::min(tickets.size(), std::size(kinds)); ++i) TryParseNumber(tickets[i], *kinds[i]);
}

int VIPLevelsData::Level() const
{
    int level = 0;
    TryParseNumber(ID, level);
    return level;
}

std::array<int, 3> VIPLevelsData::TicketsADay() const
{
    const std::array<int, 3> added = PlayerInfoScript::Subscriptions().GetSubsPrivilegesAutoClearTicket();
    return {AutoClearTicket1 + added[0], AutoClearTicket2 + added[1], AutoClearTicket3 + added[2]};
}

// ---- Levels by points. The rows stand in ascending order.

Ptr<VIPLevelsData> VIPLevelsDataManager::GetVipLevelByLevelID(int level)
{
    const List<Ptr<VIPLevelsData>>& rows = GetDatabase();
    return level > 0 && level <= rows.Count() ? rows[size_t(level - 1)] : nullptr;
}

int VIPLevelsDataManager::GetVipPointToReachLevel(int level)
{
    const Ptr<VIPLevelsData> row = level >= 1 && level <= GetMaxVipLevelID() ? GetData(std::to_string(level)) : nullptr;
    return row ? row->Point : -1;
}

int VIPLevelsDataManager::GetCurrentVipLevel(int points)
{
    int level = 0;
    for (const Ptr<VIPLevelsData>& row : GetDatabase()) {
        if (points < row->Point) break;
        level = row->Level();
    }
    return level;
}

int VIPLevelsDataManager::GetVipPointToPassLevelID(int level)
{
    if (level > GetMaxVipLevelID()) return GetDatabase().empty() ? 0 : GetDatabase().back()->Point;
    return level < 2 ? 0 : GetVipPointToReachLevel(level) - GetVipPointToReachLevel(level - 1);
}

VipProgress VIPLevelsDataManager::GetVipLevelByVipPoint(int points)
{
    VipProgress progress;
    const int level = progress.mCurrentVipLevel = GetCurrentVipLevel(points);
    progress.mVipPointToReachCurrentVipLevel = GetVipPointToReachLevel(level);
    const int reached = std::max(progress.mVipPointToReachCurrentVipLevel, 0);
    progress.mCurrentVipPoint = points;
    progress.mMaxVipLevel = GetMaxVipLevelID();
    progress.mIsAtMaxVipLevel = level >= progress.mMaxVipLevel;
    if (progress.mIsAtMaxVipLevel) {
        progress.mTotalVipPointInCurrentVipLevel = progress.mVipPointEarnedWithinCurrentVipLevel =
            reached - GetVipPointToReachLevel(level - 1);
        return progress;
    }
    const int next = progress.mVipPointToPassCurrentVipLevel = GetVipPointToReachLevel(level + 1);
    progress.mTotalVipPointInCurrentVipLevel = next - reached;
    progress.mRemainingVipPointToVipLevelUp = next - points;
    progress.mVipPointEarnedWithinCurrentVipLevel = points - reached;
    progress.mPercentThroughCurrentVipLevel = next > reached ? std::clamp(float(points - reached) / float(next - reached), 0.0f, 1.0f) : 0;
    progress.mVipPointToReachMaxVipLevel = GetVipPointToReachLevel(progress.mMaxVipLevel) - points;
    return progress;
}

List<ActiveVIPLevelsData> VIPLevelsDataManager::GetActiveLevelWithHealthBoost(int limit, int playerLevel, bool vipActive, bool subscriber)
{
    const int count = GetMaxVipLevelID();
    int first = std::max(playerLevel, 1);
    if (count - limit < first) first = count - limit + 1;
    List<ActiveVIPLevelsData> window;
    for (int level = std::max(first, 1); level <= count && window.Count() < limit; ++level)
        window.Add({playerLevel >= level && (vipActive || subscriber), level == count, GetVipLevelByLevelID(level)});
    return window;
}

List<Ptr<RewardEntry>> VIPLevelsDataManager::PrizesOfLevels(int from, int to, bool withUptime)
{
    List<Ptr<RewardEntry>> prizes;
    for (int level = from + 1; level <= to; ++level) {
        const Ptr<VIPLevelsData> row = GetVipLevelByLevelID(level);
        if (!row) continue;
        for (const PromotionItemData& item : row->PromotionItem) {
            if (item.ID == kUptime && !withUptime) continue;
            if (const Ptr<RewardEntry> known = prizes.Find([&](const Ptr<RewardEntry>& prize) { return prize->itemID == item.ID; }))
                known->Amount += item.Count;
            else if (Ptr<RewardEntry> prize = New<RewardEntry>(item.ID, item.Count); prize->ItemRewarded) prizes.Add(std::move(prize));
        }
    }
    return prizes;
}
