#include "events/missions/PlayerDailyMissionManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SceneFlowManager.h"
#include "core/TFUtils.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/DailyMission.h"
#include "events/missions/DailyMissionData.h"
#include "events/missions/MissionReports.h"
#include "items/CurrencyData.h"
#include "net/ICMultiplayerEvent.h"
#include "net/RequestBuilder.h"
#include "ui/popups/ToastController.h"

Ptr<PlayerDailyMissionManager> PlayerDailyMissionManager::GetDailyMissionManager()
{
    return PlayerInfoScript::HasInstance() ? PlayerInfoScript::League().GetDailyMissionManager() : nullptr;
}

void PlayerDailyMissionManager::SetupDefault()
{
    queueDailyMissionToast.clear();
    TakeLeagueOfDay();
}

void PlayerDailyMissionManager::TakeLeagueOfDay()
{
    const Ptr<PlayerLeague>& league = playerLeagueManager.currentPlayerLeague;
    if (LeagueInDay) LeagueRow = PlayerLeagueDataManager::Instance().GetData(std::to_string(LeagueInDay));
    else LeagueRow = league ? league->Form : nullptr;
    maxMilestonePoint = 0;
}

// ---- What the server says

void PlayerDailyMissionManager::UpdateDataFromServer(const Value& record)
{
    if (const Value* list = record.Find("dm_list"); list && list->IsMap()) UpdateData(*list);
    MissionPoint = TFUtils::LoadInt(record, "mission_point", MissionPoint);
    if (const Value* claimed = record.Find("claimed_daily_milestones")) {
        listMilestoneClaimed.clear();
        if (claimed->IsList()) listMilestoneClaimed = TFUtils::LoadList<int>(record, "claimed_daily_milestones");
    }

    Value& before = PlayerInfoScript::Player().PlayerDailyMissionProgress;
    const bool isFirst = !before.IsMap() || before.Map().empty();
    const uint32_t resetBefore = isFirst ? 0 : TFUtils::LoadUint(before, "resetTime", 0);
    if (isFirst || ReportProgress(before)) {
        before = ValueMap{{"DailyMissionPoint", MissionPoint}, {"resetTime", resetTime}, {"LeagueInDay", LeagueInDay},
            {"ListDMClaimed", Multiplayer::JsonList(ClaimedMissions())}};
        PlayerInfoScript::Instance()->SaveLK();
    }
    if (isFirst) return;
    CheckAndSetDailyResetBadgeState(resetTime, resetBefore);
    UpdateBadges();
}

bool PlayerDailyMissionManager::ReportProgress(const Value& before) const
{
    const int points = TFUtils::LoadInt(before, "DailyMissionPoint", -1), league = TFUtils::LoadInt(before, "LeagueInDay", 1);
    const Value* list = before.Find("ListDMClaimed");
    const ValueList claimedBefore = list && list->IsList() ? list->List() : ValueList();
    if (TFUtils::LoadUint(before, "resetTime", 0) != resetTime || league != LeagueInDay) { // the day before has ended
        LKAnalyticsManager::SendDailyMissionProgression(0, points, "", league, GetLastMilestoneByPoint(points));
        return true;
    }
    const List<std::string> claimed = ClaimedMissions();
    if (points >= MissionPoint || claimed.size() == claimedBefore.size()) return false;
    std::string completed;
    for (const std::string& id : claimed)
        if (completed.empty() && !claimedBefore.Contains(id)) completed = id;
    LKAnalyticsManager::SendDailyMissionProgression(
        MissionPoint - points, MissionPoint, completed, LeagueInDay, GetLastMilestoneByPoint(MissionPoint));
    return true;
}

void PlayerDailyMissionManager::CheckAndSetDailyResetBadgeState(uint32_t reset, uint32_t cachedReset)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges && reset != cachedReset) badges->SetBadgeState(BadgeGroup::DailyMission, "DailyMissionDailyReset", true);
}

void PlayerDailyMissionManager::UpdateBadges() const
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges) ICMultiplayerEvent::onDailyMissionBadgeChanged(badges->UpdateDailyMissionBadges());
}

void PlayerDailyMissionManager::UpdateData(const Value& list)
{
    const Ptr<PlayerLeagueData>& present = playerLeagueManager.currentPlayerLeague->Form;
    LeagueInDay = TFUtils::LoadInt(list, "league_in_day", present ? present->Level : 0);
    TakeLeagueOfDay();
    resetTime = TFUtils::LoadUint(list, "reset_time", 0);
    if (const Value* missions = list.Find("list"); missions && missions->IsMap()) UpdateMissionList(*missions);
}

namespace {
// How far the player is with a mission, as every message tells it.
struct Progress {
    int progress = 0, claimedBy = 0;
    MissionState state = MissionState::Progress;

    // None where the message is of another kind.
    static const Value* Of(const Value& mission)
    {
        const Value* data = mission.IsMap() ? mission.Find("progress_data") : nullptr;
        return data && data->IsMap() ? data : nullptr;
    }
    explicit Progress(const Value& data)
        : progress(TFUtils::LoadInt(data, "progress", 0)), claimedBy(TFUtils::LoadInt(data, "claimed_by", 0))
    {
        if (progress >= TFUtils::LoadInt(data, "total", 1))
            state = TFUtils::LoadBool(data, "claimed", false) ? MissionState::Claimed : MissionState::Completed;
    }
};
} // namespace

void PlayerDailyMissionManager::UpdateMissionList(const Value& missions)
{
    dictDailyMission.clear();
    if (!LeagueRow) return;
    const size_t count = std::min(LeagueRow->DailyMissionID.size(), LeagueRow->DailyMissionReward.size());
    for (size_t i = 0; i < count; ++i) {
        const std::string& id = LeagueRow->DailyMissionID[i];
        const Value* mission = missions.Find(id);
        const Value* data = mission ? Progress::Of(*mission) : nullptr;
        if (!data) continue;
        const Progress now(*data);
        dictDailyMission.Set(id, New<DailyMission>(id, LeagueRow->DailyMissionReward[i], now.progress, now.state, now.claimedBy));
    }
}

void PlayerDailyMissionManager::UpdateDataChange(const Value& record)
{
    for (const auto& [id, news] : record.Map()) {
        const Ptr<DailyMission>* mission = dictDailyMission.Find(id);
        const Value* data = mission ? Progress::Of(news) : nullptr;
        if (!data) continue;
        const Progress now(*data);
        (*mission)->UpdateData(now.progress, now.state, now.claimedBy);
        data->Set("dm_id", id);
        if (now.state == MissionState::Claimed) continue;
        if (SceneFlowManager::InBattleScene()) queueDailyMissionToast.Add(*data);
        else ToastController::ShowProgressToast(R26_ProgressToastType::LeagueDailyMission, *data);
    }
}

void PlayerDailyMissionManager::CheckDailyMissionToast()
{
    for (const Value& toast : std::exchange(queueDailyMissionToast, {}))
        ToastController::ShowProgressToast(R26_ProgressToastType::LeagueDailyMission, toast);
}

// ---- The copy on the device

Value PlayerDailyMissionManager::SerializeDataToDict() const
{
    const int present = LeagueRow ? LeagueRow->Level : 0;
    ValueMap missions;
    for (const auto& [id, mission] : dictDailyMission) missions.Set(id, mission->SerializeDataToDict());
    return ValueMap{{ID_KEY, LeagueInDay < 1 ? present : LeagueInDay}, {RESET_TIME_KEY, resetTime}, {MISSION_POINT_KEY, MissionPoint},
        {MISSIONS_KEY, missions}, {CLAIMED_MILESTONE_KEY, Multiplayer::JsonList(listMilestoneClaimed)}};
}

void PlayerDailyMissionManager::UpdateDataFromLocal(const Value& record)
{
    resetTime = TFUtils::LoadUint(record, RESET_TIME_KEY, 0);
    if (TFUtils::EpochTimeUint() > resetTime) return playerLeagueManager.GetLeagueData(/*isForce=*/false); // that day is over
    const int league = TFUtils::LoadInt(record, ID_KEY, 0);
    LeagueInDay = league;
    if (league > 0 && PlayerLeagueDataManager::Instance().ContainsKey(std::to_string(league))) {
        TakeLeagueOfDay();
        MissionPoint = TFUtils::LoadInt(record, MISSION_POINT_KEY, 0);
        dictDailyMission.clear();
        const Value missions = TFUtils::TryLoadDict(record, MISSIONS_KEY);
        if (missions.IsMap())
            for (const auto& [id, saved] : missions.Map()) dictDailyMission.Set(id, New<DailyMission>())->UpdateDataFromLocal(saved);
    }
    listMilestoneClaimed = TFUtils::TryLoadList<int>(record, CLAIMED_MILESTONE_KEY).value_or(List<int>());
}

// ---- Questions

List<std::string> PlayerDailyMissionManager::ClaimedMissions() const
{
    List<std::string> ids;
    for (const auto& [id, mission] : dictDailyMission)
        if (mission->Form && mission->state == MissionState::Claimed) ids.Add(mission->Form->ID);
    return ids;
}
bool PlayerDailyMissionManager::IsDailyMissionClaimed(std::string_view id) const
{
    const Ptr<DailyMission>* mission = dictDailyMission.Find(id);
    return mission && (*mission)->state == MissionState::Claimed;
}
bool PlayerDailyMissionManager::IsDailyMissionClaimedManually(std::string_view id) const
{
    constexpr int kServer = 2;
    const Ptr<DailyMission>* mission = dictDailyMission.Find(id);
    return !mission || (*mission)->claimedBy < kServer;
}
bool PlayerDailyMissionManager::IsAnyDailyMissionClaimable() const
{
    for (const auto& [id, mission] : dictDailyMission)
        if (mission->state == MissionState::Completed) return true;
    return false;
}
bool PlayerDailyMissionManager::IsDailyMissionFreeBagClaimed() const { return IsDailyMissionClaimed("DM_Bag"); }

bool PlayerDailyMissionManager::IsMilestoneReached(int milestone) const
{
    return LeagueRow && milestone >= 0 && milestone < LeagueRow->MilestonePoint.Count() &&
           MissionPoint >= LeagueRow->MilestonePoint[size_t(milestone)];
}
bool PlayerDailyMissionManager::IsAnyMilestoneClaimable() const
{
    for (int i = 0; LeagueRow && i < LeagueRow->MilestonePoint.Count(); ++i)
        if (IsMilestoneReached(i) && !IsDailyMilestoneClaimed(i)) return true;
    return false;
}
int PlayerDailyMissionManager::GetLastMilestoneByPoint(int points) const
{
    int reached = 0;
    while (LeagueRow && reached < LeagueRow->MilestonePoint.Count() && LeagueRow->MilestonePoint[size_t(reached)] <= points) ++reached;
    return reached;
}
int PlayerDailyMissionManager::MaxMilestonePoint()
{
    if (!maxMilestonePoint && LeagueRow && !LeagueRow->MilestonePoint.empty()) maxMilestonePoint = LeagueRow->MilestonePoint.back();
    return maxMilestonePoint;
}
const Ptr<CurrencyData>& PlayerDailyMissionManager::DailyMissionPointCurrency()
{
    if (!dailyMissionPointCurrency) dailyMissionPointCurrency = CurrencyDataManager::Instance().GetData("DailyMissionPoint");
    return dailyMissionPointCurrency;
}
