#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/List.h"

// What a player sees whose superstar has fallen while the teammates fight on against the boss.
class ScoutBoss_Battle_Dead_Popup : public Component {
    COMPONENT(ScoutBoss_Battle_Dead_Popup, Component)
public:
    static Ref<ScoutBoss_Battle_Dead_Popup> Instance(); // makes it when there is none
    static bool HasInstance() { return bool(mInstance); }

    void Populate(); // once for each defeat
    void DisplayTopSection(bool shouldShow);
    void DisplayBottomSection(bool shouldShow);
    void DisplayTotalBossDamage();
    void HideDeadPopup();
    void ShowDeadPopup();

    static inline Ref<ScoutBoss_Battle_Dead_Popup> mInstance;
};

CONTROLLER_LOADER(BattleDeadControllerLoaderR53, ScoutBoss_Battle_Dead_Popup, "R53/UI_Battle_Dead_Popup")
