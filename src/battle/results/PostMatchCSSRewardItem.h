#pragma once
#include "battle/results/PostMatchReveal.h"
#include "engine/core/List.h"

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
    void Begin(const Ptr<ICSSIdentifierData_R44>& superstar);
    void ShowPage(size_t start, size_t end);
    void LeavePage(size_t start, size_t end);

    List<Item> m_items;
    Ref<UICSSBoostedIcon_R44> mCSSBoostedIcon;
    int mIndex = 0; // of the superstar whose reward comes next
    bool m_hasBar = false, m_isFilled = false;
};
