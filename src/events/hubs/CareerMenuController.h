#pragma once
#include "ui/stack/UIScreen.h"

// The ways through the campaign.
class CareerMenuController : public UIScreen {
    COMPONENT(CareerMenuController, UIScreen)
public:
    void Setup() override;
    void OnClickBattleNow();
};
