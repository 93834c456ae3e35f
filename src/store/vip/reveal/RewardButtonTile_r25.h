#pragma once
#include "core/commands/Command.h"
#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class RectTransform;
class RewardEntry;
class Text;
class UITweenController;

// One reward, large, and how much of it the player has now.
class RewardButtonTile_r25 : public Component {
    COMPONENT(RewardButtonTile_r25, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward, bool levelUpFlow);
    void ShowSignUpRewardLabel(bool shown);

    Ptr<Commands::Command> ShowAnimationItem();
    Ptr<Commands::Command> ShowLastItemAnimation(); // the tile stays

    Ref<SceneObject> youGotEffect;

private:
    struct Balance {
        int64_t previous = 0, current = 0; // before and after this reward
    };

    Balance GetItemAmount() const;
    void ShowOwned(int64_t amount);
    void ShowVipBar(float fill);
    Ptr<Commands::Command> CountUp();
    Routine CountItems();
    Routine ShowVipPoints();
    Routine FillBar(float start, float end);
    void ShowEnd(); // of whichever of the two

    Ptr<RewardEntry> rewardEntry;
    bool isLevelUpFlow = false;
    bool isVipPoint = false, isBigPoster = false;

    // ---- Template
    Ref<SceneObject> itemRoot, vipPoint, totalItemObject, bigItem, shardFrameIcon, beltRuneParent, signUpRewardsLabel;
    Ref<Text> amount, itemName, totalItemsLabel, txtSSName, txtSSNickName;
    Ref<Image> icon, item, imgBigPoster, vipPointLevel, progressBarImage;
    Ref<RectTransform> progressBar, progressBarTrail;
    Ref<UITweenController> showTween, hideTween, scaleTotalAmount;
    Ptr<AudioClip> sfxVPointReveal, sfxVPointLoop, sfxItemReveal, sfxItemAmountReveal;
    Curve lerpCurve;
};
