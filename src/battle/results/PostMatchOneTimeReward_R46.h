#pragma once
#include "battle/results/PostMatchReveal.h"

class Image;
class RewardEntry;
class Text;
class UITweenController;

// What a match pays only once, side by side.
class PostMatchOneTimeReward_R46 : public PostMatchReveal {
    COMPONENT(PostMatchOneTimeReward_R46, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;
    bool HasOneTimeReward() const { return !GetRewards().empty(); }

    Ref<UITweenController> tweenShow, tweenHide;
    float pauseAfterIntro = 1, pauseBeforeOutro = 1;
    Ref<SceneObject> layoutGO, rewardItemPrefab;
    Ref<Text> titleVal;

private:
    const List<Ptr<RewardEntry>>& GetRewards() const;
    void Populate();

    Ref<PostMatchController_r16> _controllerR16;
};

class OneTimeReawardItem_R46 : public Component {
    COMPONENT(OneTimeReawardItem_R46, Component)
public:
    void Populate(const std::string& imagePath, int amount);

    Ref<Image> rewardImage;
    Ref<Text> rewardVal;
};
