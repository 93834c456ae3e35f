#pragma once
#include "battle/results/PostMatchReveal.h"

class RewardEntry;
class Sprite;
class Text;
class UITweenController;

// The one thing that a match is remembered for: the reward of a first victory, or the change of a ranking.
class PostMatchSingleItem : public PostMatchReveal {
    COMPONENT(PostMatchSingleItem, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;
    bool PopulateSingleItem(const Ptr<RewardEntry>& reward, bool isFightCard); // false: there is nothing to show
    bool PopulateNotoriety(bool isVictory);

    Ref<UITweenController> singleItemShowTween, singleItemHideTween;
    Ref<SceneObject> rewardRoot;
    Ref<Text> rewardBannerTitle, singleItemTitle;
    Ptr<Sprite> notorietyIcon;
    float itemOnScreenDuration = 1;

private:
    Ref<PostMatchController_r16> controllerR16;
};
