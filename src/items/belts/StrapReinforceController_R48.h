#pragma once
#include "ui/stack/UIScreen.h"

class BeltItem_R39;
class BeltReinforceController_R39;

// Where a belt is made stronger. Pushed as "frontEnd_strap_reinforce_r48" with "belt_item".
class StrapReinforceController_R48 : public UIScreen {
    COMPONENT(StrapReinforceController_R48, UIScreen)
public:
    static void ShowStrapEquipPopup(const Ptr<BeltItem_R39>& belt, Callback<bool> reinforced); // which runs for each place

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<BeltReinforceController_R39> reinforceController;
};
