#pragma once
#include "app/profile/LeagueObjective.h"
#include "engine/core/List.h"

class PlayerDailyMissionManager;
class PlayerLeagueData;
class PlayerLeagueManager;

// The league in which the player is.
class PlayerLeague {
public:
    explicit PlayerLeague(PlayerLeagueManager& manager);

    const List<Ptr<LeagueObjective>>& ObjectiveList();
    void InitObjectiveList();
    void ResetObjectiveList() { InitObjectiveList(); }
    void UpdateLeagueLevel(int level, bool isDataChange);
    void UpdateTriggerLTTProgress();
    void UpdateDataFromServer(const Value& data, bool isDataChange);
    Value SerializeObjectiveToDict();
    void LoadObjectiveFromLocalCache(const Value& data);

    Ptr<PlayerLeagueData> Form; // none for a level that the table lacks
    int LeaguePoint = 0;
    Ptr<PlayerDailyMissionManager> playerDailyMission;

private:
    void EnterLeague(int before, int now, bool isDataChange);

    PlayerLeagueManager& m_manager; // which holds this one
    List<Ptr<LeagueObjective>> m_objectives;
};
