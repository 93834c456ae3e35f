#pragma once
#include "engine/core/List.h"
#include "store/vip/reveal/RewardReveal_r25.h"

class RewardButtonTile_r25;
class SceneObject;
class UITweenController;

// Shows the main rewards one after the other. A tap leads to the next one.
class MainRewardsReveal_r25 : public RewardReveal_r25 {
    COMPONENT(MainRewardsReveal_r25, RewardReveal_r25)
public:
    Ptr<RewardRevealCommand_r25> Create(RewardController_r25& controller) override;
    void DestroyMainRewardItems(); // and hides what is left
    void OnClickSkipAItemAnimation();
    void OnClickToLastItem();

private:
    void PopulateRewards();
    void Open();
    void Close();

    List<Ref<RewardButtonTile_r25>> mainRewardsItem; // the template's own tile comes first
    Ptr<RewardRevealCommand_r25> reveal;
    Ref<RewardController_r25> rewardController;
    bool m_staysAtEnd = false; // no summary follows: the last reward stays

    // ---- Template
    Ref<SceneObject> mainRewardsRevealObject, tilesRoot, skipToLastItem;
    Ref<RewardButtonTile_r25> rewardButtonTile;
    Ref<UITweenController> showTitleTween, hideTitleTween;
};
