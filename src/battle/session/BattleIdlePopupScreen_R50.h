#pragma once
#include "ui/stack/UIScreen.h"

// Asks a player who has not moved for a while whether the battle shall go on.
class BattleIdlePopupScreen_R50 : public UIScreen {
    COMPONENT(BattleIdlePopupScreen_R50, UIScreen)
public:
    void Setup() override;
};
