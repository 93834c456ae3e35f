#pragma once
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/hub/UpgradeReport.h"

class HealthInfoGroup;

// One superstar on a screen without tabs. It makes him better in the same ways as the hub. Pushed with "wrestler".
class RosterSuperstarFullViewController : public UIScreen {
    COMPONENT(RosterSuperstarFullViewController, UIScreen)
public:
    static inline int& ManagingSlot = RosterSuperstarHubController::ManagingSlot; // one value, whichever screen opens

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;

    void OnClickLevelUp();
    void OnClickMaxWrestler(); // as far as the coins go
    void OnClickEvo();
    void OnClickFuseUp();
    void OnClickDetails();
    void OnClickManage();
    void OnRPSInfoPressed();
    void OnClickBack() { Back(); }

private:
    void RefreshStats();
    int AffordableLevel() const;
    int64_t CostOfLevel(int level) const;
    void LevelUp(int level);
    void FuseCallback(bool success);

    Ptr<WrestlerItem> mCurrentWrestler;
    Ptr<PosterData> mFusePoster; // may be none
    UpgradeReport m_report;
    Ref<Text> mTextName, mTextSubTitle, classNameText, subclassNameText, TalentValue, WrestlerCurrLevel, mTextLevelupCoinAmount,
        mTextLevelupMaxCoinAmount, EvoLabel, FuseUpCoinAmount;
    Ref<SceneObject> IncreaseXPButtonObject, MaxXPButtonObject, EvoButtonObject, FuseUpButton;
    Ref<HealthInfoGroup> healthInfoGroup;
};
