#pragma once
#include "ui/stack/UIScreen.h"

// The ways through the campaign.
class CareerMenuController : public UIScreen {
    COMPONENT(CareerMenuController, UIScreen)
public:
    ENUM_IN_CLASS(CareerType, TheRoad = 1, Daily, Showdown, Vip)

    void Setup() override;
    void OnClickBattleNow();
};
