#pragma once
#include "core/Singleton.h"

// The player's missions.
class MissionManager : public Singleton<MissionManager> {
    COMPONENT(MissionManager, Singleton<MissionManager>)
public:
    void ClaimMissionGrabBag(Callback<bool> done); // the bag for all missions of the day
};
