#include "app/profile/PlayerLeague.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/CampaignRequests.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "campaign/PVEManager_R46.h"
#include "core/TFUtils.h"
#include "events/contests/EventRequests.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "net/ICMultiplayerEvent.h"

PlayerLeague::PlayerLeague(PlayerLeagueManager& manager) : playerDailyMission(New<PlayerDailyMissionManager>(manager)), m_manager(manager)
{
}

const List<Ptr<LeagueObjective>>& PlayerLeague::ObjectiveList()
{
    if (Form && m_objectives.empty()) InitObjectiveList();
    return m_objectives;
}
void PlayerLeague::InitObjectiveList()
{
    m_objectives.clear();
    if (!Form) return;
    for (const std::string& id : Form->ObjID) m_objectives.Add(New<LeagueObjective>(id));
}

void PlayerLeague::UpdateLeagueLevel(int level, bool isDataChange)
{
    Form = PlayerLeagueDataManager::Instance().GetData(std::to_string(level));
    if (!Form) return;
    InitObjectiveList();
    playerDailyMission->SetupDefault();
    if (isDataChange) UpdateTriggerLTTProgress();
}
void PlayerLeague::UpdateTriggerLTTProgress()
{
    if (Form && !Form->LTTourIDs.empty()) Multiplayer::GetPVEProgress()->Execute();
}

void PlayerLeague::EnterLeague(int before, int now, bool isDataChange)
{
    UpdateLeagueLevel(now, isDataChange);
    PlayerInfoScript::Books().GetPVEData();
    if (isDataChange) {
        ICMultiplayerEvent::onLeagueUp(now);
        ICMultiplayerEvent::onLeagueBadgeChanged(true);
    }
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    const PlayerLeagueConfig& opens = PlayerLeagueConfigDataManager::Instance();
    if (now >= opens.LeagueTriggerRBEGateLvl) Multiplayer::GetRulesBasedEventsProgress()->Execute();
    badges->SetBadgeState(BadgeGroup::League, "LeagueUp", true);
    badges->SetBadgeState(BadgeGroup::League, "League", true);
    if (before < opens.DailyMissionGateLvl) {
        badges->SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardMonthlyReset", true);
        badges->SetBadgeState(BadgeGroup::DailyMission, "DailyMissionDailyReset", true);
    }
    badges->DispatchRosterBadgeChanged(0);
}

void PlayerLeague::UpdateDataFromServer(const Value& data, bool isDataChange)
{
    const int before = m_manager.CurrentLeagueLevel(), now = TFUtils::LoadInt(data, "league_id", before);
    if (now != before || (!Form && data.Contains("league_id"))) EnterLeague(before, now, isDataChange);
    LeaguePoint = TFUtils::LoadInt(data, "league_point", LeaguePoint);
    if (const Value* objectives = data.Find("league_objective"); objectives && objectives->IsMap()) {
        for (const Ptr<LeagueObjective>& objective : List<Ptr<LeagueObjective>>(ObjectiveList()))
            if (const Value* news = objective->Form ? objectives->Find(objective->Form->ID) : nullptr)
                objective->UpdateDataFromSever(*news, isDataChange, objective->Form->ID, m_manager);
    }
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        ICMultiplayerEvent::onLeagueBadgeChanged(badges->GetBadgeState(BadgeGroup::League, "League"));
}

Value PlayerLeague::SerializeObjectiveToDict()
{
    ValueMap objectives;
    for (const Ptr<LeagueObjective>& objective : ObjectiveList())
        if (objective->Form) objectives.Set(objective->Form->ID, objective->SerializeDataToDict());
    return objectives;
}
void PlayerLeague::LoadObjectiveFromLocalCache(const Value& data)
{
    for (const Ptr<LeagueObjective>& objective : ObjectiveList())
        if (const Value* saved = objective->Form ? data.Find(objective->Form->ID) : nullptr) objective->UpdateDataFromLocal(*saved);
}
