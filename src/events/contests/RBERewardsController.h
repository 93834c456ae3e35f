#pragma once
#include "ui/stack/UIScreen.h"

class MultiViewScrollerController;
class RankRewardList;
class RBEEventData;
class SubVipPromotionBarController_r25;
class Text;

// What a contest pays: for its milestones, from the highest down, or for its ranks. Parameters: "Event" and "PanelMode".
class RBERewardsController : public UIScreen {
    COMPONENT(RBERewardsController, UIScreen)
public:
    ENUM_IN_CLASS(RBEPanelMode, Milestone = 0, Leaderboard)

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<Text> title;
    Ref<MultiViewScrollerController> milestones;
    Ref<RankRewardList> ranks;
    Ref<SceneObject> bottomBanner;                // for a contest of VIPs, to who is none
    Ref<SubVipPromotionBarController_r25> vipBar; // on it

private:
    void ShowMilestones();
    void ShowRanks();

    Ptr<RBEEventData> mEvent;
};
