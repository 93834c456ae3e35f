#pragma once
#include "core/Singleton.h"

class WrestlerItem;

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
    bool isInvasionActive = false;
    bool isFFBrawling = false;
    int curUpdateFlag = 0;
};
