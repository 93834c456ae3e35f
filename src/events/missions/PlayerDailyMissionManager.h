#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class CurrencyData;
class DailyMission;
class PlayerLeagueData;
class PlayerLeagueManager;

// The missions of the day, with their points and the milestones on the way. The server owns all of it and tells every change; the
// league's copy on the device keeps it until the day ends.
class PlayerDailyMissionManager {
public:
    // Keys of the copy on the device.
    static constexpr std::string_view ID_KEY = "id", RESET_TIME_KEY = "rt", MISSION_POINT_KEY = "mp", MISSIONS_KEY = "m",
                                      CLAIMED_MILESTONE_KEY = "cm";

    explicit PlayerDailyMissionManager(PlayerLeagueManager& manager) : playerLeagueManager(manager) {}
    static Ptr<PlayerDailyMissionManager> GetDailyMissionManager(); // of the present league; none before there is a profile

    void SetupDefault();
    void UpdateDataFromServer(const Value& record);
    void UpdateDataChange(const Value& record); // progress that the server has pushed
    void UpdateDataFromLocal(const Value& record);
    Value SerializeDataToDict() const;
    void CheckDailyMissionToast(); // shows those that a battle has held back

    bool IsDailyMissionClaimed(std::string_view id) const;
    bool IsDailyMissionClaimedManually(std::string_view id) const; // not by the server, with the daily claim
    bool IsDailyMilestoneClaimed(int milestone) const { return listMilestoneClaimed.Contains(milestone); }
    bool IsMilestoneReached(int milestone) const;
    bool IsAnyDailyMissionClaimable() const;
    bool IsAnyMilestoneClaimable() const;
    bool IsDailyMissionFreeBagClaimed() const;
    int GetLastMilestoneByPoint(int points) const; // how many are reached with so many points
    int MaxMilestonePoint();
    const Ptr<CurrencyData>& DailyMissionPointCurrency();
    static void CheckAndSetDailyResetBadgeState(uint32_t reset, uint32_t cachedReset);

    Ptr<PlayerLeagueData> LeagueRow; // from which the day's missions come; none for a league that the table lacks
    int MissionPoint = 0;
    uint32_t resetTime = 0; // Unix seconds
    List<int> listMilestoneClaimed;
    Map<std::string, Ptr<DailyMission>> dictDailyMission;
    int LastDMUpdateCalled = 0, TotalDMUpdateCalled = 0; // how the missions' page has asked for a new day
    int LeagueInDay = 0;                                 // in which the day began; 0 until it is known

private:
    void UpdateData(const Value& list);
    void UpdateMissionList(const Value& missions);
    void TakeLeagueOfDay();
    List<std::string> ClaimedMissions() const;
    bool ReportProgress(const Value& before) const; // whether there was any
    void UpdateBadges() const;

    PlayerLeagueManager& playerLeagueManager; // whose league holds this
    Ptr<CurrencyData> dailyMissionPointCurrency;
    int maxMilestonePoint = 0;
    List<Value> queueDailyMissionToast;
};
