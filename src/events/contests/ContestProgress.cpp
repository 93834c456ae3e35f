// RBEManager: what the server says of contests, and what the reports hear of it.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MainMenuController.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Reset.h"
#include "events/contests/ContestNews.h"
#include "events/contests/ContestReports.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboard.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEProgressData_UIBattle_R44.h"
#include "events/contests/RBEUser.h"
#include "events/SeasonEvents.h"

// ---- What the server says

void RBEManager::ShowChange()
{
    if (MainMenuController::HasInstance() && TopMenuController::HasInstance()) TopMenuController::Instance()->UpdateRBE();
    ICMultiplayerEvent::OnRefreshRBEProgressCallback();
}

// Marks its contest, which becomes known by that.
void RBEManager::Apply(const RBEUser& progress)
{
    Ptr<RBEEventData> event = GetRBEEventData(progress.EventID);
    if (!event && (event = RBEEventDataManager::Instance().GetData(progress.EventID))) lastRBEEvents.Add(event);
    if (!event) return;
    event->MilestoneReward = progress.MilestoneReward;
    event->LeaderboardReward = progress.LeaderboardReward;
    event->Joined = true;
}

// A claim may be under way while new records come; its answer shows what it was for.
static void TakeOver(const List<Ptr<RBEUser>>& before, RBEUser& progress)
{
    if (const Ptr<RBEUser> old = before.Find([&](const Ptr<RBEUser>& one) { return one->EventID == progress.EventID; }))
        progress.MilestoneWillClaim = old->MilestoneWillClaim;
}

static std::set<std::string> IdsOf(const List<Ptr<RBEUser>>& records)
{
    std::set<std::string> ids;
    for (const Ptr<RBEUser>& record : records) ids.insert(record->EventID);
    return ids;
}

void RBEManager::ParseRBEProgress(const Value& progresses)
{
    if (!progresses.IsList()) return;
    const std::set<std::string> before = IdsOf(lastRBEUserData);
    List<Ptr<RBEUser>> records;
    for (const Value& progress : progresses.List()) {
        if (!progress.IsMap()) continue;
        records.Add(New<RBEUser>(progress));
        TakeOver(lastRBEUserData, *records.back());
        Apply(*records.back());
    }
    lastRBEUserData = std::move(records);
    if (IdsOf(lastRBEUserData) != before) ContestNews::onOthersRun();
    TrackRBEMilestone();
    ShowChange();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->IsRBEDataReady = true;
        badges->DispatchRBEBadgeChanged(int(RBETarget::All));
    }
}

void RBEManager::ParseRBEProgress_Update(const Value& progresses)
{
    if (!progresses.IsList()) return;
    const std::set<std::string> before = IdsOf(lastRBEUserData);
    for (const Value& progress : progresses.List()) {
        if (!progress.IsMap()) continue;
        const auto record = New<RBEUser>(progress);
        TakeOver(lastRBEUserData, *record);
        lastRBEUserData.RemoveIf([&](const Ptr<RBEUser>& one) { return one->EventID == record->EventID; });
        lastRBEUserData.Add(record);
        Apply(*record);
    }
    if (IdsOf(lastRBEUserData) != before) ContestNews::onOthersRun();
    ShowChange();
}

void RBEManager::ParseSingleRBEProgress(const std::string& eventId, const Value& progress)
{
    const List<Ptr<RBEUser>> before = lastRBEUserData;
    lastRBEUserData.RemoveIf([&](const Ptr<RBEUser>& one) { return one->EventID == eventId; });
    if (progress.IsMap()) {
        const auto record = New<RBEUser>(progress);
        TakeOver(before, *record);
        lastRBEUserData.Add(record);
        if (const Ptr<RBEEventData> event = GetRBEEventData(record->EventID)) {
            event->MilestoneReward = record->MilestoneReward;
            event->LeaderboardReward = record->LeaderboardReward;
        }
    }
    TrackRBEMilestone();
    ShowChange();
}

void RBEManager::AddKnown(const List<std::string>& ids)
{
    for (const std::string& id : ids)
        if (const Ptr<RBEEventData> event = GetRBEEventData(id) ? nullptr : RBEEventDataManager::Instance().GetData(id))
            lastRBEEvents.Add(event);
}

static List<std::string> TextsOf(const Value& ids)
{
    List<std::string> texts;
    if (ids.IsList())
        for (const Value& id : ids.List())
            if (id.IsText()) texts.Add(id.Text());
    return texts;
}
void RBEManager::ParseRBEUpcoming(const Value& ids) { AddKnown(listRBEUpcoming = TextsOf(ids)); }
void RBEManager::ParseFactionRBENotJoined(const Value& ids) { AddKnown(listFactionRBENotJoined = TextsOf(ids)); }

static Ptr<RBEEventData> MakeEvent(const Value& description)
{
    const auto event = New<RBEEventData>();
    event->Populate(description);
    return event;
}

void RBEManager::UpdateLeagueTriggerRBE(const Value& events)
{
    if (!events.IsList()) return;
    for (const Value& description : events.List()) {
        if (!description.IsMap()) continue;
        Guarded("a contest that the server describes", [&] {
            const Ptr<RBEEventData> event = MakeEvent(description);
            RBEEventDataManager::Instance().UpdateDataToDB(event);
            if (const Ptr<RBEEventData> known = GetRBEEventData(event->ID)) known->Populate(description);
            else lastRBEEvents.Add(event);
        });
    }
}

void RBEManager::ParseRBEEvents(const Value& events)
{
    if (!events.IsList()) return;
    List<Ptr<RBEEventData>> known;
    for (const Value& description : events.List())
        if (description.IsMap()) Guarded("a contest that the server describes", [&] { known.Add(MakeEvent(description)); });
    lastRBEEvents = std::move(known);
    ShowChange();
}

void RBEManager::ParseRBELeaderboards(const Value& leaderboard)
{
    lastRBELeaderboard = New<RBELeaderboard>(RBELeaderboard::OfAll(leaderboard));
    if (UseDebugLeaderboard) lastRBELeaderboard->FillForDebug();
}
void RBEManager::ParseRBELeaderboardsFaction(const Value& members)
{
    lastRBELeaderboardFaction = New<RBELeaderboard>(RBELeaderboard::OfFaction(members));
    if (UseDebugLeaderboard) lastRBELeaderboardFaction->FillForDebug();
}

void RBEManager::ParseRBEPointMethodAttemptProgress(std::string_view eventId, const Value& attempts)
{
    if (const Ptr<RBEUser> progress = GetRBEUser(eventId)) progress->UpdatePointMethodAttemptCount(attempts);
}

void RBEManager::RemoveDataRBEFromToastData(const RBEProgressBarData_UIBattle_R44& shown)
{
    const auto toast = std::ranges::find_if(dataForToast,
        [&](const Value& data) { return shown.rbeUser && TFUtils::TryLoadString(data, "event_id") == shown.rbeUser->EventID; });
    if (toast != dataForToast.end()) dataForToast.erase(toast);
}

// ---- Reports: which contests run and have ended, and how many milestones the player has reached there

using Active = LKPlayerData::LastRBEActive;

static struct {
    List<Active> active, ended;
} s_reported;
static const OnReload s_reset([] { s_reported = {}; });

static bool AreSame(const Active& a, const Active& b)
{
    return a.eventId == b.eventId && a.milestone == b.milestone && a.endTime == b.endTime;
}
static bool ContainsAll(const List<Active>& all, const List<Active>& some)
{
    return std::ranges::all_of(some, [&](const Active& one) { return all.Any([&](const Active& other) { return AreSame(one, other); }); });
}
static bool HasChanged(const List<Active>& before, const List<Active>& now)
{
    return before.size() != now.size() || !ContainsAll(before, now) || !ContainsAll(now, before);
}

static std::string TextOf(const List<Active>& contests)
{
    std::string text;
    for (const Active& contest : contests) text += (text.empty() ? "" : ",") + contest.eventId + ":" + std::to_string(contest.milestone);
    return text.empty() ? "None" : text;
}

// What ran when the game was played last has ended, unless it still runs.
static void AddVanished(const List<Active>& before, const List<Active>& active, List<Active>& ended)
{
    const uint32_t now = TFUtils::EpochTimeUint();
    for (const Active& contest : before) {
        const auto isKnown = [&](const Active& other) { return other.eventId == contest.eventId; };
        const auto isTold = [&](const Active& other) { return isKnown(other) && other.milestone == contest.milestone; };
        if (contest.endTime < now ? !ended.Any(isTold) : !active.Any(isKnown)) ended.Add(contest);
    }
}

static void MarkEndAsTold()
{
    if (std::exchange(PlayerInfoScript::Player().alreadyTriggerLastREBExpired, true)) return;
    PlayerInfoScript::Instance()->SaveWP();
}

static void Report(const List<Active>& active, const List<Active>& ended)
{
    if (active.empty()) LKAnalyticsManager::TrackRBECurrentActiveEvent("None");
    else if (HasChanged(s_reported.active, active)) LKAnalyticsManager::TrackRBECurrentActiveEvent(TextOf(s_reported.active = active));

    if (ended.empty()) {
        if (!PlayerInfoScript::Player().alreadyTriggerLastREBExpired) LKAnalyticsManager::TrackRBELastActiveEvent("None");
        return MarkEndAsTold();
    }
    const uint32_t last = std::ranges::max(ended, {}, &Active::endTime).endTime;
    List<Active> latest = ended;
    latest.RemoveIf([&](const Active& contest) { return contest.endTime != last; });
    if (!HasChanged(s_reported.ended, latest)) return;
    LKAnalyticsManager::TrackRBELastActiveEvent(TextOf(s_reported.ended = latest));
    MarkEndAsTold();
}

void RBEManager::TrackRBEMilestone(const Map<std::string, int64_t>& scores)
{
    if (!PlayerInfoScript::HasInstance()) return;
    List<Active> active, ended;
    int64_t next = 0;
    for (const Ptr<RBEUser>& progress : lastRBEUserData) {
        const Ptr<RBEEventData> event = progress->Event();
        if (!event) continue;
        const int milestone = GetRBEMilestone(progress->EventID, scores.Get(progress->EventID, progress->Score));
        const int64_t left = RBEEventDataManager::SecondsUntilEventEnd(event);
        (left > 0 ? active : ended).Add({progress->EventID, milestone, TFUtils::EpochTimeUint(event->EndTime)});
        if (left > 0 && (next == 0 || left < next)) next = left;
    }
    if (PlayerInfoScript::Instance()->IsInitialized) {
        List<Active>& stored = PlayerInfoScript::Player().listLastRBEActive;
        AddVanished(stored, active, ended);
        if (HasChanged(stored, active)) {
            stored = active;
            PlayerInfoScript::Instance()->SaveWP();
        }
    }
    Report(active, ended);
    m_nextEnd.Stop();
    if (next > 0) m_nextEnd = StartRoutine(TrackAtNextEnd(next));
}

Routine RBEManager::TrackAtNextEnd(int64_t seconds)
{
    co_await Seconds(float(seconds));
    TrackRBEMilestone();
}
