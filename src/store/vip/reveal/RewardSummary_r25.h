#pragma once
#include "engine/core/List.h"
#include "store/vip/reveal/RewardReveal_r25.h"

class AudioClip;
class Image;
class RewardEntry;
class ScrollView;
class SceneObject;
class Text;
class UITweenController;

// One of the two rewards that lead the summary.
class RewardSummaryLead : public Component {
    COMPONENT(RewardSummaryLead, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward);
    void ShowSpark();

private:
    Ref<SceneObject> item, shardFrame, poster, beltRuneParent, spark;
    Ref<Image> picture, posterPicture;
    Ref<Text> amount, nameLabel, nickname;
};

// One of the others, in the list below.
class RewardItemTile_r25 : public Component {
    COMPONENT(RewardItemTile_r25, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward);

    Ref<UITweenController> show;

private:
    Ref<SceneObject> item, shardFrame, beltRuneParent;
    Ref<Image> itemImage;
    Ref<Text> itemAmount, itemName, itemDescription;
};

// Everything that was given, at one glance.
class RewardSummary_r25 : public RewardReveal_r25 {
    COMPONENT(RewardSummary_r25, RewardReveal_r25)
public:
    Ptr<RewardRevealCommand_r25> Create(RewardController_r25& controller) override;

private:
    void Populate(const RewardController_r25& controller);
    void PopulateSummaryForTutorial(const RewardController_r25& controller);
    void MoveScroller(int tile);
    void ResetPositionScroller();

    List<Ref<RewardItemTile_r25>> rewardItemsTile;

    // ---- Template
    Ref<SceneObject> signUpRewardsLabel, modalRoot, modalRootTutorial, tileRoot;
    List<Ref<RewardSummaryLead>> leads; // two
    Ref<RewardItemTile_r25> tileTemplate;
    Ref<ScrollView> scroller;
    Ref<UITweenController> showTween, showScrollerTween, tutorialShow;
    Ref<Image> mainItemImage;
    Ref<Text> mainItemAmount, mainItemName, rewardTitle;
    Ptr<AudioClip> sfxSummary;
};
