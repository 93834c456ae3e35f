#pragma once
#include "core/Singleton.h"

class WrestlerItem;

// The daily missions that scout the faction boss.
class ScoutMissionManager : public Singleton<ScoutMissionManager> {
    COMPONENT(ScoutMissionManager, Singleton<ScoutMissionManager>)
public:
    void UpdateAssignedSS(const Ptr<WrestlerItem>& superstar);
};
