#pragma once
#include "core/Singleton.h"

class AutoPlayAndSpeedUpUI_R58;

// The heads-up display of a battle.
class BattleHudControllerUI_R50 : public Singleton<BattleHudControllerUI_R50> {
    COMPONENT(BattleHudControllerUI_R50, Singleton<BattleHudControllerUI_R50>)
public:
    void AddScore(int score, bool isUniversalRule);
    void UpdateShieldProgressBar(int playerIndex, bool animate);
    void DisplayTotalBossDamage(int index); // of one of the boss's next moves; -1: of all

    bool shoulRecheckTotalBossDamage = false; // when the buffs of boss breakers come next
    Ref<AutoPlayAndSpeedUpUI_R58> autoplayUI;
    Ref<SceneObject> VictorySpawnPoint; // victory and loot effects stand below it
    int AbilityPopupShowingPlayer = 0;  // the side whose move popup shows
};
