#pragma once
#include "factions/headquarters/FactionLockBoxInfoData.h"

// Which lockbox factions fill now.
namespace LockboxJobManagerR23 {

inline constexpr const char* lockboxKey = "lockbox_tracking"; // the preference that keeps how far the player has come

struct CurrentLockBoxData {
    int LockboxTimeLineID = 0; // its place in the line of all runs
    Ptr<FactionLockBoxInfoData> currentLockboxData;
    LockBoxInfoSchedule currentLockboxSchedule;
    LockBoxState lockboxState = LockBoxState::NONE;
};

// The points of the faction, and the player's share. None when there is no lockbox, and there has been none for a long time.
Ptr<CurrentLockBoxData> GetCurrentLockBoxData(int lockboxPoint, int userPoint, bool isOtherFaction);

} // namespace LockboxJobManagerR23
