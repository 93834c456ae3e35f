#include "factions/headquarters/FactionLockBoxInfoData.h"

#include "core/TFUtils.h"
#include "data/Cells.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

TABLE(FactionLockBoxInfoDataManager, "db_Lockbox.json", TableFormat::NewJson)
TABLE(FactionLockBoxRuleSetDataManager, "db_LockboxRuleSets.json", TableFormat::NewJson)

// "10,20"; what is no number counts as 0.
static List<int> ReadNumbers(std::string_view text)
{
    List<int> numbers;
    for (const std::string& piece : Split(text, ',')) numbers.Add(TFUtils::GetIntValue(piece));
    return numbers;
}

static DateTime ReadDate(const std::string& text)
{
    if (text.empty()) return TFUtils::ServerTimeUtc();
    if (const std::optional<DateTime> date = ReadUtcDate(text)) return *date;
    throw FormatError(text + " is no date");
}

// Further runs follow the first one at once, each as long as it.
COLUMNS(FactionLockBoxInfoData)
{
    constexpr int kMostRuns = 1000;
    COLUMN("ID", ID, "-1")
    COLUMN("ActiveStateDurationSeconds", ActiveStateDurationSeconds)
    COLUMN("Image", Image)
    COLUMN("Description", Description)
    COLUMN("Type", Type)
    COLUMN("Repeat", Repeat, 1)
    RuleId = ReadNumbers(record.Text("RuleIds"));
    TierPointReq = ReadNumbers(record.Text("TierPointReq"));
    maxTier = TierPointReq.Count();
    TierRewardGrabBagId = Split(record.Text("TierRewardGrabBagID"), ',');

    const DateTime start = ReadDate(record.Text("StartDate")), end = ReadDate(record.Text("EndDate"));
    const double length = double(end.ToUnix() - start.ToUnix());
    for (int run = 0; run < std::clamp(Repeat, 1, kMostRuns); ++run) {
        const DateTime from = start.AddSeconds(run * length);
        LockBoxSchedule.Add({from, from.AddSeconds(ActiveStateDurationSeconds), from.AddSeconds(length)});
    }
}

int FactionLockBoxInfoData::GetCurrentTier(int points) const
{
    const int next = TierPointReq.FindIndex([points](int needed) { return needed > points; });
    return next < 0 ? maxTier : next;
}

const LockBoxInfoSchedule& FactionLockBoxInfoData::GetCurrentSchedule(const DateTime& now) const
{
    const int run = LockBoxSchedule.FindIndex([&](const LockBoxInfoSchedule& one) { return one.EndTime > now; });
    return run < 0 ? LockBoxSchedule.back() : LockBoxSchedule[size_t(run)];
}

LockBoxState FactionLockBoxInfoData::GetCurrentState(const DateTime& now) const
{
    const LockBoxInfoSchedule& run = LockBoxSchedule.front();
    const int64_t time = now.ToUnix();
    if (time < run.StartTime.ToUnix() || time > run.EndTime.ToUnix()) return LockBoxState::INACTIVE;
    return time <= run.CollectionTime.ToUnix() ? LockBoxState::ACTIVE : LockBoxState::COLLECTION;
}

void FactionLockBoxInfoData::Cheat_StartTime(const DateTime& start)
{
    LockBoxSchedule.front() = {start, start.AddSeconds(ActiveStateDurationSeconds), LockBoxSchedule.front().EndTime};
}

List<FactionLockBoxInfoDataManager::LockboxTimeLine> FactionLockBoxInfoDataManager::GetLockboxTimeline() const
{
    List<LockboxTimeLine> line;
    for (int i = 0; i < GetDataCount(); ++i)
        for (const LockBoxInfoSchedule& run : GetData(i)->LockBoxSchedule) line.Add({GetData(i), run});
    std::ranges::stable_sort(line, {}, [](const LockboxTimeLine& one) { return one.lockboxSchedule.StartTime; });
    return line;
}

// Without one that runs, the one that comes, or came, first.
Ptr<FactionLockBoxInfoData> FactionLockBoxInfoDataManager::GetCurrentLockBox(const DateTime& now) const
{
    const auto runs = [&](const FactionLockBoxInfoData& box) {
        return box.LockBoxSchedule.front().StartTime <= now && now < box.LockBoxSchedule.back().EndTime;
    };
    if (const Ptr<FactionLockBoxInfoData> current = Find(runs)) return current;
    const List<LockboxTimeLine> line = GetLockboxTimeline();
    return line.empty() ? nullptr : line[0].lockboxInfo;
}

COLUMNS(FactionLockBoxRuleSetData)
{
    COLUMN("ID", ID, "0")
    COLUMN("ActionCount", ActionCount)
    COLUMN("LockboxPoint", LockboxPoint)
    COLUMN("Description", Description)
}
