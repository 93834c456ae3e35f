#pragma once
#include "ui/stack/UIScreen.h"

#include <optional>

class BeltRuneCurrencyController_R39;
class Button;
class Image;
class RuneDetail_R39;
class RuneItem_R39;
class RuneLevelData;
class RuneReinforceEffectTile_R39;
class RuneTileScript_R39;
class Sprite;
class Text;
class UITweenController;

// The celebration of the highest level. What is said there then comes when it ends.
class R41_MaxLevelupAnimation : public Component {
    COMPONENT(R41_MaxLevelupAnimation, Component)
public:
    void ShowMaxLevelupAnimation(Callback<> onShowMaxPanel);
    void DisableInfo(); // at its end
    Ref<UITweenController> tween;

private:
    Callback<> OnShowMaxPanel;
};

// Raises a buff rune's level, one try at a time or up to ten in a row, until one succeeds. Every try costs, and may fail.
// Pushed as "frontEnd_rune_reinforce_popup" with "rune_item".
class RuneReinforceController_R39 : public UIScreen {
    COMPONENT(RuneReinforceController_R39, UIScreen)
public:
    static constexpr int MAX_UPGRADE_TIME = 10;
    static void OnUpgradeFailedIfScreenNull(); // counts a failed try, also when nobody looks any more

    void Setup() override { ResetFlag(); }
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void Back() override { OnCancel(); }
    void OnEnabled() override;

    void OnClickUpgrade() { UpgradeRune(1); }
    void OnClickUpgradeMulti() { UpgradeRune(MAX_UPGRADE_TIME); }
    void OnCancel();    // ends a run after its present try
    void OnClickSubs(); // offers the subscription that improves the chance
    // The ends of both shows of a try
    void OnFinishIncreasingProgressBarTween() { mIsDoneProgressBarTween = true; }
    void OnFinishLevelUpResultTween() { isDoneTweeenUpgradeResult = true; }

    // Parts of the template
    Ref<RuneTileScript_R39> mRuneTile;
    Ref<Text> runeName, textRarity, textSetName, textSetEffect, mUpgradeChanceLbl, textLevelUpDetail, manyTries, mUpgradeCurrencyLbl,
        mUpgrade_x10_lbl;
    Ref<Image> mUpgradeCurrencyIcon;
    Ref<RuneReinforceEffectTile_R39> mPrimaryEffectTile;
    Ref<SceneObject> effectTile, mEffectInfoContainer; // one of the others, and where they come
    Ref<BeltRuneCurrencyController_R39> runeCurrency;
    Ref<Button> levelUpX1Button, levelUpX10Button, cancelButton, currencyButton;
    List<Ref<SceneObject>> levelUpInfo; // all that is of use below the highest level; there maxGroup takes its place
    Ref<SceneObject> priceGroup, maxGroup, subsGroup;
    Ref<RuneDetail_R39> maxRuneDetail;
    Ref<R41_MaxLevelupAnimation> maxLevelupAnimation;
    Ref<Text> levelUpChangeDesc;
    Ref<Image> subsGroupIcon, subsBg;
    Ptr<Sprite> subscriberSprite, nonSubscriberSprite;
    Ref<UITweenController> mTweenProgressBarIncrease, mTweenLevelUpSuccess, mTweenLevelUpFailed;

private:
    void UpgradeRune(int tries);
    Routine Try();
    void ResetFlag();
    void OnUpgradeRuneCallback(bool success) { m_answer = success; }
    void Populate(bool isRaised);
    void ShowRuneDetails();
    void ShowEffects(bool isRaised);
    void OnMaxLevel();
    void UpdateButtons();
    void UpdateSubsRequireDetail();
    Ptr<RuneLevelData> GetRuneNextLevelData() const; // none at the highest level
    int UpgradeCost() const;
    static int64_t CurrentRuneCurrency();

    Ptr<RuneItem_R39> mRuneItem;
    List<Ref<RuneReinforceEffectTile_R39>> mSecondEffectTiles; // used again
    std::optional<bool> m_answer;                              // to the present try
    bool mIsDoneProgressBarTween = true, isDoneTweeenUpgradeResult = true;
    int triesLeft = 0;
    bool isUpgrading = false, isMulti = false, isCanceled = false;
};
