#include "events/contests/RBEUser.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "events/contests/EventRequests.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboardData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEPointMethodData.h"
#include "events/contests/RBEPointMethodEntry.h"
#include "events/contests/RBEPointMethodGroupData.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"

using Step = RBEUser::Step;
using Method = RBEUser::Method;

// Counts by task. Those that are no numbers count as 0.
static Map<std::string, int> ReadCounts(const Value& progress, const char* key)
{
    Map<std::string, int> counts;
    const Value* map = progress.Find(key);
    if (!map || !map->IsMap()) return counts;
    for (const auto& [id, count] : map->Map()) counts.Set(id, TFUtils::GetIntValue(count.IsNull() ? "" : count.To<std::string>()));
    return counts;
}

RBEUser::RBEUser(const Value& progress)
{
    EventID = TFUtils::LoadString(progress, "eventID", "");
    Segment = TFUtils::LoadString(progress, "segment", "");
    Score = TFUtils::LoadLong(progress, "score", 0);
    Rank = TFUtils::LoadInt(progress, "rank", 0);
    const Ptr<RBEEventData> event = Event();
    IsEventActive = TFUtils::LoadBool(progress, "event_active", event && event->IsActive);
    UserName = TFUtils::LoadString(progress, "name", PlayerInfoScript::HasInstance() ? PlayerInfoScript::Player().Name : "");
    joinedLeagueLevel = TFUtils::LoadInt(progress, "rbe_league", -1);
    BonusProgression = ReadCounts(progress, "bonus_points");
    CompletedBonusList = ReadCounts(progress, "bonus_completions");
    EventProgression = ReadCounts(progress, "event_points");
    ClaimedSS = TFUtils::LoadInt(progress, "has_claimable_css", 0) == 0;
    HasClaimableLB = TFUtils::LoadInt(progress, "has_claimable_lb", 0) == 1;
    ClaimedBoostBonusCss = TFUtils::LoadInt(progress, "claimed_boost_bonus_css", 0);
    RBEUserStatus = TFUtils::LoadInt(progress, "status", -1);
    if (const std::string ranks = TFUtils::LoadString(progress, "leader_board", ""); !ranks.empty())
        LeaderboardReward = RBELeaderboardDataManager::Instance().GetData(ranks);
    ReadMilestones(progress);
}

void RBEUser::ReadMilestones(const Value& progress)
{
    RBEMilestoneDataManager& ladders = RBEMilestoneDataManager::Instance();
    if (const std::string ladder = TFUtils::LoadString(progress, "milestone", ""); !ladder.empty())
        MilestoneReward = ladders.GetData(ladder);
    if (const Value* claimable = progress.Find("claimable_milestones"); claimable && claimable->IsList())
        for (const Value& number : claimable->List())
            if (const Step step = ladders.GetMilestoneEntryOfNumberID(TFUtils::GetIntValue(number.To<std::string>()), joinedLeagueLevel))
                ClaimableMilestones.Add(step);
    for (const Step& step : GetMileStoneEntries())
        if (step->MilestonePoint <= Score && !ClaimableMilestones.Contains(step)) ClaimedMilestones.Add(step);
}

Ptr<RBEEventData> RBEUser::Event() const
{
    const Ptr<RBEEventData> known = RBEManager::HasInstance() ? RBEManager::Instance()->GetRBEEventData(EventID) : nullptr;
    return known ? known : RBEEventDataManager::Instance().GetDataR42(EventID);
}

// ---- Milestones

List<Step> RBEUser::GetMileStoneEntries() const
{
    return MilestoneReward ? MilestoneReward->GetMileStoneEntriesByLeague(joinedLeagueLevel) : List<Step>();
}

int RBEUser::CurrentMilestoneIndex() const
{
    const List<Step> steps = GetMileStoneEntries();
    const int next = steps.FindIndex([&](const Step& step) { return step->MilestonePoint > Score; });
    return next < 0 ? steps.Count() : next;
}

float RBEUser::currentProgress() const
{
    const List<Step> steps = GetMileStoneEntries();
    const int next = CurrentMilestoneIndex();
    if (next == steps.Count()) return 1;
    const int64_t reached = next > 0 ? steps[size_t(next - 1)]->MilestonePoint : 0;
    const float count = float(steps.size()), way = float(steps[size_t(next)]->MilestonePoint - reached);
    return float(next) / count + float(Score - reached) / way / count;
}

Step RBEUser::GetMilestoneEntry(int64_t score) const
{
    Step reached;
    for (const Step& step : GetMileStoneEntries()) {
        if (step->MilestonePoint > score) break;
        reached = step;
    }
    return reached;
}

static List<Step> ByPoints(List<Step> steps)
{
    StableSort(steps, [](const Step& a, const Step& b) { return a->MilestonePoint < b->MilestonePoint; });
    return steps;
}
Step RBEUser::GetNextClaimable() const { return ClaimableMilestones.empty() ? nullptr : ByPoints(ClaimableMilestones)[0]; }
Step RBEUser::GetNextNextClaimable() const
{
    if (ClaimableMilestones.size() < 2) return nullptr;
    const int points = ByPoints(ClaimableMilestones)[1]->MilestonePoint;
    return ClaimableMilestones.Find([&](const Step& step) { return step->MilestonePoint == points; });
}

Step RBEUser::GetLastClaimed() const
{
    const Step claimable = GetNextClaimable();
    return MilestoneReward ? MilestoneReward->GetPreviousMilestoneEntry(claimable ? claimable->MilestonePoint : Score, joinedLeagueLevel)
                           : nullptr;
}

void RBEUser::AddClaimableMilestone(const Step& step)
{
    if (step && !ClaimableMilestones.Contains(step) && !ClaimedMilestones.Contains(step)) ClaimableMilestones.Add(step);
}

int RBEUser::GetNumUncollectedMilestones() const
{
    int count = ClaimableMilestones.Count();
    for (const Step& step : GetMileStoneEntries())
        count += step->MilestonePoint > Score && step->MilestonePoint <= localPointFromToast && !ClaimableMilestones.Contains(step);
    return count;
}

Ptr<RewardEntry> RBEUser::GetChaseReward() const
{
    Ptr<RewardEntry> chase;
    for (const Step& step : GetMileStoneEntries()) {
        if (!step->IsChaseMileStone()) continue;
        for (const Ptr<RewardEntry>& reward : step->RewardEntries())
            if (reward->itemID == step->ChaseReward) chase = reward;
    }
    return chase;
}

int RBEUser::SumOfRewards(const List<Step>& steps, std::string_view itemId) const
{
    int64_t sum = 0;
    for (const Step& step : steps)
        for (const Ptr<RewardEntry>& reward : step->RewardEntries())
            if (reward->itemID == itemId) sum += reward->Amount;
    return Saturate<int>(double(sum));
}
int RBEUser::GetTotalCurrencyFeeder(std::string_view currencyId) const { return SumOfRewards(GetMileStoneEntries(), currencyId); }
int RBEUser::GetEarnedPoint(std::string_view currencyId) const { return SumOfRewards(ClaimedMilestones, currencyId); }

// ---- Tasks

static List<Method> OpenBonuses(const Map<std::string, int>& counts, bool completed, const Ptr<RBEEventData>& event)
{
    List<Method> tasks;
    for (const auto& [id, count] : counts) {
        const auto task = New<RBEPointMethodEntry>(id, RBEPointMethodType::Bonus, completed);
        const Ptr<RBEPointMethodData> row = task->Data();
        if (row && !row->IsHidden && RBEManager::SecondsUntilPMEnd(row, event) > 0) tasks.Add(task);
    }
    return tasks;
}
List<Method> RBEUser::GenerateCurrentBonuses() const { return OpenBonuses(BonusProgression, false, Event()); }
List<Method> RBEUser::GenerateCompletedBonuses() const { return OpenBonuses(CompletedBonusList, true, Event()); }

List<Method> RBEUser::GetAllMethodWithProgressList() const
{
    const Ptr<RBEEventData> event = Event();
    List<Method> tasks = GenerateCurrentBonuses();
    if (const Ptr<RBEPointMethodGroupData> group = event ? event->PointMethodGroup() : nullptr)
        for (const Ptr<RBEPointMethodData>& row : group->GetPointMethodEntriesByLeague(joinedLeagueLevel))
            if (row && !row->IsHidden && RBEManager::PMIsRunning(row, event))
                tasks.Add(New<RBEPointMethodEntry>(row->ID, RBEPointMethodType::Primary, false));
    for (const Method& done : GenerateCompletedBonuses())
        if (!tasks.Any([&](const Method& task) { return task->PointMethodID == done->PointMethodID; })) tasks.Add(done);

    struct Place {
        Method task;
        bool isUsedUp;
        int priority;
    };
    List<Place> places;
    for (const Method& task : tasks) {
        const Ptr<RBEPointMethodData> row = task->Data();
        const bool isUsedUp = row->FiniteCompletionCount > 0 && GetPMAttemptCount(row->ID) >= row->FiniteCompletionCount;
        places.Add({task, isUsedUp, row->PriorityOrder});
    }
    StableSort(places, [](const Place& a, const Place& b) { return a.isUsedUp != b.isUsedUp ? b.isUsedUp : a.priority > b.priority; });
    tasks.clear();
    for (const Place& place : places) tasks.Add(place.task);
    return tasks;
}

int RBEUser::GetProgressScore(const Method& task) const
{
    const Ptr<RBEPointMethodData> row = task ? task->Data() : nullptr;
    if (!row || (task->MethodType == RBEPointMethodType::Bonus && !task->Completed)) return 0;
    const Map<std::string, int>& counts = task->MethodType == RBEPointMethodType::Primary ? EventProgression : BonusProgression;
    return int(uint32_t(counts.Get(task->PointMethodID)) * uint32_t(row->Score));
}

int RBEUser::GetPMAttemptCount(std::string_view pointMethodID) const
{
    const Value attempts = m_attempts.Get(pointMethodID);
    return attempts.IsNumber() ? ToInt(attempts.To<double>()) : attempts.IsText() ? TFUtils::GetIntValue(attempts.Text()) : 0;
}
void RBEUser::UpdatePointMethodAttemptCount(const Value& attempts)
{
    if (!attempts.IsMap()) return;
    for (const auto& [id, count] : attempts.Map()) m_attempts.Set(id, count);
}

// ---- Claims

// The new progress replaces this record, and with it the button that has been pressed; so the caller hears of it only then.
static void AskForNewProgress(const MessageCallback& done)
{
    const Ptr<TFServerOp> request = Multiplayer::GetRulesBasedEventsProgress(done);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void RBEUser::R44ClaimMilestoneReward(MessageCallback done, const std::string& milestoneId, Callback<> failed)
{
    MilestoneWillClaim.clear();
    for (const Step& step : ClaimableMilestones)
        if (milestoneId.empty() || std::to_string(step->MilestoneNumID) == milestoneId) MilestoneWillClaim.Add(step);

    const auto answered = [done = std::move(done), failed](bool success, const Value&) {
        if (success) AskForNewProgress(done);
        else {
            failed();
            // What has been paid although its answer was lost is no more to be claimed.
            Multiplayer::GetRulesBasedEventsProgress([](bool, const Value&) {})->Execute();
        }
    };
    const Ptr<TFServerOp> request = Multiplayer::ClaimRulesBasedEventMilestoneReward(EventID, false, answered, milestoneId);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}
