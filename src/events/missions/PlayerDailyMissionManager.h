#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Value.h"

// The daily missions of the player's league.
class PlayerDailyMissionManager {
public:
    void SetupDefault() { NOT_BUILT(); }
    void UpdateDataFromServer(const Value& record) { NOT_BUILT(); }
    void UpdateDataChange(const Value& record) { NOT_BUILT(); }
    void UpdateDataFromLocal(const Value& record) { NOT_BUILT(); }
    Value SerializeDataToDict() const
    {
        NOT_BUILT();
        return ValueMap();
    }
    bool IsDailyMilestoneClaimed(int milestone) const
    {
        NOT_BUILT();
        return false;
    }
    bool IsAnyMissionClaimable() const
    {
        NOT_BUILT();
        return false;
    }
    bool IsAnyMilestoneClaimable() const
    {
        NOT_BUILT();
        return false;
    }
    bool IsDailyMissionFreeBagClaimed() const
    {
        NOT_BUILT();
        return false;
    }
    void CheckDailyMissionToast() { NOT_BUILT(); }
};
