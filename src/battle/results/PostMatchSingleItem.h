#pragma once
#include "battle/results/PostMatchReveal.h"
#include "core/commands/AnimatorCommand_R44.h"
#include "engine/core/Routine.h"

class AudioClip;
class RBEProgressBar_UIBattle_R44;
class RewardEntry;
class Sprite;
class Text;
class UITweenController;

// The one thing that a match is remembered for: the reward of a first victory, the change of a ranking, or the points for a faction.
class PostMatchSingleItem : public PostMatchReveal {
    COMPONENT(PostMatchSingleItem, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;
    // False: there is nothing to show.
    bool PopulateSingleItem(const Ptr<RewardEntry>& reward, bool isFightCard);
    bool PopulateNotoriety(bool isVictory);
    bool PopulateWarScore_R382();
    bool PopulateInvasion();
    static std::string TellWhyNoWarScore(const PostMatchController_r16& panel); // "" when there is nothing to explain

    Ref<UITweenController> singleItemShowTween, singleItemHideTween, warScoreListShowTween, warScoreListHideTween;
    Ref<SceneObject> rewardRoot;
    Ref<Text> rewardBannerTitle, singleItemTitle;
    Ptr<Sprite> notorietyIcon, warScoreIcon, invasionPointIcon;
    float itemOnScreenDuration = 1;
    Ref<SceneObject> warScoreMetricLayoutGroup, warScoreMetricTileTemplate, BG; // the lines of a feud's score
    int limitScoreCount = 4;                                                    // so many are seen without scrolling
    float timePerItem = 0.7f;                                                   // seconds of scrolling for each more

    // A reward that brings points in a live event is shown with that event's bar. Clips call the two operations.
    void AnimClipEvent_CSSBonus_StartIncreaseRBEPoints(float seconds);
    void AnimClipEvent_CSSBonus_FinishIncreaseRBEPoints() {} // the bar ends by itself
    Ref<RBEProgressBar_UIBattle_R44> mRBEProgressController;
    Commands::AnimatorCommandConfig mPostMatchAnimConfig;
    Ref<UITweenController> mTweenResetUIStateForCSSAnim;
    Ptr<AudioClip> mSFX_ItemShow;

private:
    void ShowTile(const std::string& banner, const Ptr<Sprite>& icon, const std::string& text, bool isWarScoreBuff = false);
    int AddScoreLines(bool& hasBonus);
    Routine AutoScroll();
    bool SetUpEventBar(const Ptr<RewardEntry>& reward);
    Ptr<Commands::Command> CreateRevealCommonForRewardGiveRBEPoints();

    Ref<PostMatchController_r16> controllerR16;
    int scoreCount = 0;
};
