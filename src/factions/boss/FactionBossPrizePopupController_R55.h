#pragma once
#include "items/tiles/RankRewardList.h"
#include "ui/stack/UIScreen.h"

// What the ranks against the boss earn: prizes, and boosts for the faction's feuds.
class FactionBossPrizePopupController_R55 : public UIScreen {
    COMPONENT(FactionBossPrizePopupController_R55, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<RankRewardList> ranks;
};
