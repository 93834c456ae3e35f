#pragma once
#include "ui/stack/UIScreen.h"

class MultiViewScrollerController;
class RankRewardList;
class RBEEventData;
class RBEUser;
class SubVipPromotionBarController_r25;
class Text;
class UITabManager;

// What a contest pays: for its milestones, from the highest down, and for its ranks.
class RBERewardsController : public UIScreen {
    COMPONENT(RBERewardsController, UIScreen)
public:
    ENUM_IN_CLASS(RBEPanelMode, Milestone = 0, Leaderboard)
    static void Open(const Ptr<RBEEventData>& event, RBEPanelMode mode = RBEPanelMode::Milestone);

    void OnTabSelected(int mode);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

    Ref<Text> title;
    Ref<UITabManager> tabManager;
    Ref<MultiViewScrollerController> milestones;
    Ref<RankRewardList> ranks;
    Ref<SceneObject> bottomBanner;                // for a contest of VIPs, to who is none
    Ref<SubVipPromotionBarController_r25> vipBar; // on it

private:
    void Refresh() { Show(/*keepPos*/ true); }
    void Show(bool keepPos);
    void ShowMilestones(const Ptr<RBEUser>& user, bool keepPos);
    void ShowRanks(const RBEUser& user);

    Ptr<RBEEventData> mEvent;
    RBEPanelMode m_mode = RBEPanelMode::Milestone;
};
