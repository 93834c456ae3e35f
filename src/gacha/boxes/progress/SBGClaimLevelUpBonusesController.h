#pragma once
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

class Image;
class SBGLevelUpBonusItemEntry;
class Text;
class UITweenController;

// Claims all that waits for the player in the levels of a social box, and shows it one by one, then all of it. Parameter:
// "ClaimedLevel", up to which he has claimed before.
class SBGClaimLevelUpBonusesController : public UIScreen {
    COMPONENT(SBGClaimLevelUpBonusesController, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_sbg_claim_levelup_bonuses";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnSkipClicked() { isSkipped = true; }

    void OnDestroyed() override;

    Ref<UITweenController> tweenVaultLevelUpStep1, tweenVaultLevelUpStep2, tweenVaultLevelUpStep3;
    Ref<SceneObject> parentItemBonus;
    Ref<SBGLevelUpBonusItemEntry> pfbItemBonus;
    Ref<Image> rewardIcon;
    Ref<Text> rewardName, rewardAmount;
    Ref<UITweenController> tweenShowReward, tweenHideReward;
    Ref<SceneObject> skipButton, doneButton;

private:
    void Listen(bool listens);
    void OnClaimed(int level);
    void Fill();
    Routine Open();
    Routine Wait(double seconds); // a skip ends it

    List<std::string> itemIds; // "item:amount"
    int claimedLevel = 0, currentLevel = 0;
    bool isSkipped = false, m_listens = false;
};
