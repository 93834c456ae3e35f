#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Ptr.h"

class SBGBoostData;

// A boost that a social box has: for one player, or for all of them.
class SBGBoostActive {
public:
    SBGBoostActive(const Ptr<SBGBoostData>& row, int64_t startTime, int pullUsed, int timeBonus, const std::string& playerActived);

    std::string GetBoostLeft(); // the time or the pulls that it still has; finds out whether it acts
    bool IsOver() const;

    Ptr<SBGBoostData> boostData;
    int64_t startTime = 0; // Unix seconds
    int pullUsed = 0;
    DateTime endTime;          // UTC; only of one that lasts for a time
    bool isActive = false;     // when somebody last looked
    int timeBonus = 0;         // extra seconds
    std::string playerActived; // whose pull brought a shared one
};
