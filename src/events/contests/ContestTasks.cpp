// RBEManager: when tasks count, and which contests the player may join.
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEPointMethodData.h"
#include "events/contests/RBEPointMethodEntry.h"
#include "events/contests/RBEPointMethodGroupData.h"
#include "events/contests/RBESegmentData.h"
#include "events/contests/RBEUser.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "superstars/model/WrestlerItem.h"

// ---- Time

static int64_t Now() { return TFUtils::ServerTimeUtc().ToUnix(); }

// 0 when there is none. That of a contest without an end lies after all others.
static int64_t EndOf(const RBEPointMethodData& task, const Ptr<RBEEventData>& event)
{
    if (task.EndTime.ToUnix() != 0) return task.EndTime.ToUnix();
    return event ? RBEEventData::SecondsOf(event->EndTime) : 0;
}

int64_t RBEManager::SecondsUntilPMEnd(const Ptr<RBEPointMethodData>& task, const Ptr<RBEEventData>& event)
{
    const int64_t end = task ? EndOf(*task, event) : 0;
    return end == 0 ? -1 : std::max<int64_t>(0, end - Now());
}
bool RBEManager::PMIsRunning(const Ptr<RBEPointMethodData>& task, const Ptr<RBEEventData>& event)
{
    return task && task->StartTime.ToUnix() <= Now() && Now() < EndOf(*task, event);
}
bool RBEManager::TaskInSchedule(const RBEPointMethodData& task)
{
    return task.StartTime.ToUnix() <= Now() && Now() <= task.EndTime.ToUnix();
}
int RBEManager::GetScoreBySchedule(const RBEPointMethodData& task)
{
    const List<DateTime>& times = task.RewardSchedules;
    if (task.ScheduleScores.empty() || task.ScheduleScores.size() * 2 != times.size()) return -1;
    int score = -1;
    for (size_t i = 0; i < task.ScheduleScores.size(); ++i)
        if (times[2 * i].ToUnix() <= Now() && Now() <= times[2 * i + 1].ToUnix()) score = task.ScheduleScores[i];
    return score;
}

// ---- Lists of tasks

List<Ptr<RBEPointMethodEntry>> RBEManager::GetRBEPointMethodList(const Ptr<RBEEventData>& event)
{
    List<Ptr<RBEPointMethodEntry>> tasks;
    const Ptr<RBEPointMethodGroupData> group = event ? event->PointMethodGroup() : nullptr;
    if (!group) return tasks;
    for (const Ptr<RBEPointMethodData>& row : group->GetPointMethodEntriesByLeague(PlayerInfoScript::League().CurrentLeagueLevel()))
        if (row && !row->IsHidden && SecondsUntilPMEnd(row, event) >= 0)
            tasks.Add(New<RBEPointMethodEntry>(row->ID, RBEPointMethodType::Primary, /*completed*/ false));
    StableSort(tasks, [](const Ptr<RBEPointMethodEntry>& a, const Ptr<RBEPointMethodEntry>& b) {
        return a->Data()->PriorityOrder < b->Data()->PriorityOrder;
    });
    return tasks;
}

Ptr<RBEPointMethodEntry> RBEManager::GetTaskData(const RBEEventData& event, std::string_view taskId) const
{
    const Ptr<RBEUser> progress = GetRBEUser(event.ID);
    if (!progress) return nullptr;
    return progress->GetAllMethodWithProgressList().Find(
        [&](const Ptr<RBEPointMethodEntry>& task) { return !task->Completed && task->PointMethodID == taskId; });
}

// ---- Who may join: by rank, talent, or the faction's level

static int64_t ValueOf(SegmentationType type, const RBEManager::Standing& player)
{
    return type == SegmentationType::Level ? player.level : type == SegmentationType::Talent ? player.talent : player.factionTier;
}

static List<int> TalentsOfRoster()
{
    List<int> talents;
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers) talents.Add(superstar->Talent());
    return talents;
}

// So many superstars must have a talent in the range; without a count, nobody may be better.
static bool FitsRoster(const RBESegmentRange& talent)
{
    const List<int> talents = TalentsOfRoster();
    if (talent.FromSS == 0 && talent.ToSS == 0) return std::ranges::none_of(talents, [&](int one) { return one >= talent.Min; });
    const auto count = std::ranges::count_if(talents, [&](int one) { return talent.Min <= one && one <= talent.Max; });
    return talent.FromSS <= count && count <= talent.ToSS;
}

bool RBEManager::CheckSegmentRequirement(const RBESegmentRange& range, const Standing& player)
{
    const std::optional<SegmentationType> type = range.CategoryType();
    if (!type) return false;
    if (*type == SegmentationType::RosterStrength) return FitsRoster(range);
    return range.Min <= ValueOf(*type, player) && ValueOf(*type, player) <= range.Max;
}

// Only rules about the roster also count superstars.
std::optional<List<RBEManager::JoinableRange>> RBEManager::getJoinableRangeIndex(
    const RBESegmentRuleData_r34& rules, const Standing& player)
{
    List<JoinableRange> joined;
    for (const RBESegmentRangeRule& rule : rules.SegmentRangeRules) {
        const bool isOfRoster = rule.CategoryType() == SegmentationType::RosterStrength;
        const List<RangeRule> counts = isOfRoster ? rule.RangeRuleSSs : List<RangeRule>{RangeRule()};
        const int index = rule.RangeRules.FindIndex([&](const RangeRule& range) {
            return counts.Any([&](const RangeRule& count) {
                return CheckSegmentRequirement({rule.Category, range.Min, range.Max, count.Min, count.Max}, player);
            });
        });
        if (index < 0) return std::nullopt;
        const RangeRule& range = rule.RangeRules[size_t(index)];
        const bool hasSegments = range.Jump != 0 && !isOfRoster;
        joined.Add({index, hasSegments ? int((ValueOf(*rule.CategoryType(), player) - range.Min + 1) / range.Jump) : 0});
    }
    return joined;
}

static RBEManager::Standing StandingFor(const RBEEventData& event)
{
    const Ptr<AllianceData> faction = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    RBEManager::Standing player{
        .level = Saturate<int>(double(PlayerInfoScript::Player().RankXP())), .factionTier = faction ? faction->Level : 0};
    if (faction && event.EventType == RBEEventType::Faction) player.talent = ToInt(faction->Power);
    else
        for (const int talent : TalentsOfRoster()) player.talent += talent;
    return player;
}

List<std::string> RBEManager::CheckIfAnyRBEJoinable()
{
    List<std::string> joinable;
    const int league = PlayerInfoScript::League().CurrentLeagueLevel();
    for (const Ptr<RBEEventData>& event : RBEEventDataManager::Instance().GetDatabase()) {
        if (event->SegmentationTypes.empty()) continue;
        const Ptr<RBEPointMethodGroupData> tasks = event->PointMethodGroup();
        const Ptr<RBESegmentRuleData_r34> rules = event->SegmentRuleData_r34();
        if (!tasks || !rules || tasks->GetPointMethodEntriesByLeague(league).empty()) continue;
        if (getJoinableRangeIndex(*rules, StandingFor(*event))) joinable.Add(event->ID);
    }
    return joinable;
}
