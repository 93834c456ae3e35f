#pragma once
#include "ui/stack/UIScreen.h"

#include <optional>

class BeltRuneCurrencyController_R39;
class Button;
class Image;
class RuneDetail_R39;
class RuneItem_R39;
class RuneLevelData;
class RuneTileScript_R39;
class Text;
class UITweenController;

// One effect of the rune: what it does now, at the next level, and at most.
class RuneReinforceEffectTile_R39 : public Component {
    COMPONENT(RuneReinforceEffectTile_R39, Component)
public:
    void Populate(const std::string& name, const std::string& value, const std::string& next, const std::string& most, bool isRaised);
    Ref<Text> mEffectDescLbl, mEffectValueLbl, mNextEffectValueLbl, mMaxValueLbl;
    Ref<UITweenController> mTweenEffectUpgraded;
};

// Raises a buff rune's level, one try at a time or up to ten in a row, until one succeeds. Every try costs, and may fail.
// Pushed as "frontEnd_rune_reinforce_popup" with "rune_item".
class RuneReinforceController_R39 : public UIScreen {
    COMPONENT(RuneReinforceController_R39, UIScreen)
public:
    static constexpr int MAX_UPGRADE_TIME = 10;
    static void OnUpgradeFailedIfScreenNull(); // counts a failed try, also when nobody looks any more

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void Back() override; // ends a run after its present try
    void OnEnabled() override;
    void OnDisabled() override;

    void OnClickUpgrade() { Begin(1); }
    void OnClickUpgradeMulti() { Begin(MAX_UPGRADE_TIME); }
    void OnClickSubs(); // offers the subscription that improves the chance

    // Parts of the template
    Ref<RuneTileScript_R39> mRuneTile;
    Ref<Text> runeName, mUpgradeChanceLbl, textLevelUpDetail, mUpgradeCurrencyLbl, mUpgrade_x10_lbl;
    Ref<Image> mUpgradeCurrencyIcon;
    List<Ref<RuneReinforceEffectTile_R39>> effects; // the primary one first
    Ref<BeltRuneCurrencyController_R39> runeCurrency;
    Ref<Button> levelUpX1Button, levelUpX10Button;
    Ref<SceneObject> levelUpInfo, maxGroup, subsGroup;
    Ref<Text> levelUpChangeDesc;
    Ref<UITweenController> mTweenProgressBarIncrease, mTweenLevelUpSuccess, mTweenLevelUpFailed;

private:
    void Begin(int tries);
    Routine Try(int tries);
    void OnUpgradeRuneCallback(bool success) { m_answer = success; }
    void Populate(bool isRaised);
    void ShowEffects(bool isRaised);
    void ShowButtons();
    void ShowSubscription();
    Ptr<RuneLevelData> GetRuneNextLevelData() const; // none at the highest level
    int UpgradeCost() const;

    Ptr<RuneItem_R39> mRuneItem;
    RoutineHandle m_run;
    std::optional<bool> m_answer; // to the present try
    int triesLeft = 0;
    bool isCanceled = false;
};
