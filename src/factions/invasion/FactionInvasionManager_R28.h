#pragma once
#include "core/Singleton.h"

#include <string>

class WrestlerItem;

// Whether the player takes part in an invasion, and in which team.
struct UserInvasionInfo_R28 {
    bool isJoinedTeam = false;
    std::string teamId;
};

// Invasions: teams of players fight over cities.
class FactionInvasionManager_R28 : public Singleton<FactionInvasionManager_R28> {
    COMPONENT(FactionInvasionManager_R28, Singleton<FactionInvasionManager_R28>)
public:
    bool CanRequestGetInvationData();
    void RefreshWhenPause();
    void StartCalculateInvasion();
    void GetInvasionData();
    static bool HasBattlePhaseEnded(); // of the invasion that runs
    static void ShowEndInvasionPopup();
    static bool IsWrestlerUsedInInvasion(const WrestlerItem& superstar); // in a line-up; it stays as it is

    static inline bool NeedDisplayToastPreparationBegun = false;
    static bool IsInTeam() { return HasInstance() && Instance()->userInvasion.isJoinedTeam; }

    UserInvasionInfo_R28 userInvasion;
    bool isInvasionActive = false;
    bool isFFBrawling = false;
    int curUpdateFlag = 0;
};
