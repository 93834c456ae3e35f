#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "net/HubEvent.h"

class ScoutMissionInfo;
class Value;
class WrestlerItem;
struct ScoutBoostInfo;
struct ScoutMemberInfo;

// Before a faction meets its boss, it scouts him: one mission a day, to which each member sends a superstar. Their talent adds up, and
// what it reaches strengthens those who took part.
class ScoutMissionManager : public Singleton<ScoutMissionManager> {
    COMPONENT(ScoutMissionManager, Singleton<ScoutMissionManager>)
public:
    using Mission = Ptr<ScoutMissionInfo>;
    static inline HubEvent<int> onMissionProgressUpdate; // the talent of today's mission, as the player expects it or as the server says

    Mission GetTodayMission() const { return GetScoutMissionInfo(currentMissionIndex); } // may be none, as the next two
    Mission GetCurrentOpenMission() const { return GetScoutMissionInfo(currentOpenMissionIndex); }
    Mission GetScoutMissionInfo(int day) const;
    bool IsOpenToDayMission() const { return currentOpenMissionIndex == currentMissionIndex; }
    List<ScoutBoostInfo> GetScoutBoostInfo() const; // one for each mission

    void SetWrestler(const Ptr<WrestlerItem>& superstar);      // sends him today
    void UpdateAssignedSS(const Ptr<WrestlerItem>& superstar); // who scouts has become another, by evolving for example
    void GetScoutMission();
    void GetParticipant(); // of the mission that is looked at; OnGetParticipantData tells when they are there

    // ---- What the server sends
    void ParseAllMissionData(const Value& missions);
    void ParseParticipantData(const Value& members);
    void UpdateMissionProgress(int newTalent);

    List<Mission> allMissions;       // of the event, the first day's first
    Mission joined;                  // as it is with the superstar that the player has sent last
    int currentMissionIndex = 0;     // today
    int currentOpenMissionIndex = 0; // the day that the player looks at

private:
    Mission ReadMission(const Value& missions, const std::string& id, int day) const;
    Routine AwaitEndOfDay();

    int64_t currentMissionEndTime = -1; // Unix seconds
    RoutineHandle m_endOfDay;
};
