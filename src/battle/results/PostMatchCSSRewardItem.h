#pragma once
#include "battle/results/PostMatchReveal.h"
#include "engine/core/List.h"
#include "events/contests/RBEProgressData_UIBattle_R44.h"

class AudioClip;
class ICSSIdentifierData_R44;
class PrizeButtonTileScript;
class RBEProgressBar_UIBattle_R44;
class RewardEntry;
class Text;
class UICSSBoostedIcon_R44;
class UITweenController;

// What a contest superstar in the team has brought beside the usual rewards. Those that are worth points in the contest fly into its bar.
class PostMatchCSSRewardItem : public PostMatchReveal {
    COMPONENT(PostMatchCSSRewardItem, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;

    Ref<UITweenController> mSingleItemShowTween, mSingleItemHideTween;
    Ref<Text> mRewardBannerLbl, mRewardNameLbl;
    Ref<SceneObject> mUICSSIconHolder, animItemListTransform; // the second holds what flies
    List<Ref<SceneObject>> rewardGrids;                       // two rows of three
    Ref<UITweenController> mBarGlowTween;                     // when it has been filled
    Ref<RBEProgressBar_UIBattle_R44> mRBEProgressController;
    Ptr<AudioClip> mSFX_ItemShow;
    float itemOnScreenDuration = 1;

private:
    using Rewards = List<Ptr<RewardEntry>>;
    struct Item {
        Ptr<RewardEntry> reward;
        bool givesPoints = false;
        Ref<PrizeButtonTileScript> tile;
    };
    struct Page {
        size_t start = 0, end = 0;                             // of its items
        int counted = 0;                                       // of them
        std::optional<RBEProgressBarData_UIBattle_R44> points; // what they bring
    };
    List<Page> MakePages(PostMatchController_r16& controller);
    void Begin(const Ptr<ICSSIdentifierData_R44>& superstar, bool hasBar);
    void ShowPage(const Page& page);
    void FlyIntoBar(const Page& page);
    void ShrinkOthers(const Page& page);
    void KeepPlaces(bool areKept);

    List<Item> m_items;
    Ref<UICSSBoostedIcon_R44> mCSSBoostedIcon;
    int mIndex = 0; // of the superstar whose reward comes next
};
