#pragma once
#include "core/Singleton.h"

class ScoutMissionInfo;
class WrestlerItem;
struct ScoutBoostInfo;

// The daily missions that scout the faction boss.
class ScoutMissionManager : public Singleton<ScoutMissionManager> {
    COMPONENT(ScoutMissionManager, Singleton<ScoutMissionManager>)
public:
    void UpdateAssignedSS(const Ptr<WrestlerItem>& superstar);
    List<ScoutBoostInfo> GetScoutBoostInfo() const; // one for each mission

    List<Ptr<ScoutMissionInfo>> allMissions; // of the event, the first day's first
};
