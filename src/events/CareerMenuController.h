#pragma once
#include "ui/UIScreen.h"

// The ways through the campaign.
class CareerMenuController : public UIScreen {
    COMPONENT(CareerMenuController, UIScreen)
public:
    void Setup() override;
    void OnClickBattleNow();
};
