#pragma once
#include "core/InputLock.h"
#include "engine/core/Routine.h"
#include "superstars/hub/PanelFromEnum.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/hub/UpgradeReport.h"

#include <memory>

class Button;
class HealthInfoGroup;
class PosterTileScript;
class TokenData;

// One superstar on a screen without tabs. It makes him better in the same ways as the hub. Pushed with "wrestler" and "panelFrom".
class RosterSuperstarFullViewController : public UIScreen {
    COMPONENT(RosterSuperstarFullViewController, UIScreen)
public:
    static inline int& ManagingSlot = RosterSuperstarHubController::ManagingSlot; // one value, whichever screen opens

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void MarkForExit() { mCloseOnFocus = true; } // home, when it is on top again

    void OnClickLevelUp();
    void OnClickMaxWrestler(); // as far as the coins go
    void OnClickToggleLevelUpStateButton();
    void OnClickEvo();
    void OnClickEvoToken(int slot);
    void OnClickFuseUp();
    void OnClickDetails();
    void OnClickManage();
    void OnClickPoster();
    void OnRPSInfoPressed();
    void OnClickBack() { Back(); }
    void SetFusedStar(int index, WrestlerTier tier, bool empty);

    void OnFrame() override;
    void OnDisabled() override;

private:
    void RefreshStats();
    void ShowIdentity();
    void ShowLevelControls();
    void ShowEvolution();
    void ShowMoves();
    void ShowFusePoster();
    void ShowModel();
    void UpdateEvoTokenCount();

    void LevelUp(int level);
    void LevelUpCallback(bool success);
    Routine PresentLevelUp(List<int> before);
    void WriteGemStats(const List<int>& stats);
    void FuseCallback(bool success);

    Ptr<WrestlerItem> mCurrentWrestler;
    Ptr<PosterData> mFusePoster; // may be none
    PanelFromEnum mPanelFrom = PanelFromEnum::None;
    bool mCloseOnFocus = false;
    bool m_showsMax = false; // the level that the coins pay for, not the next one
    float timeCounter = 0;   // s since the last look at the health
    int64_t mCurrentCost = 0, mFuseCost = 0;
    List<Ptr<TokenData>> mTokenItem; // by slot
    UpgradeReport m_report;
    std::unique_ptr<InputLock::Hold> m_lock; // while a new level is shown

    // Parts of the template
    Ref<Text> mTextName, mTextSubTitle, classNameText, subclassNameText, TalentValue, WrestlerCurrLevel, WrestlerNextLevel,
        mTextLevelupCoinAmount, mTextLevelupMaxCoinAmount, mTextMaxLevelup, EvoLabel, EvoCoinAmount, FuseUpCoinAmount;
    Ref<SceneObject> IncreaseXPButtonObject, MaxXPButtonObject, LevelDisplayObject, EvoButtonObject, FuseUpButton, MoveTilePrefab,
        MoveTileRoot, PosterSpawnPoint, LevelUpVFXPrefab;
    Ref<Button> mButtonLevelup, mButtonLevelupMax;
    Ref<Image> Roster_2d_Character_Texture; // in place of the model, on weak devices and for those whom the player lacks
    List<Ref<RarityStarTileScript>> RarityStars, FuseUpRarityStars;
    List<Ref<Image>> mFocusGems, mTokenImage;
    List<Ref<SceneObject>> mTokenObject, hideForWrestlerYouDontHave;
    List<Ref<Text>> mTokenText;
    List<Ref<Text>> gemTextStats; // black, red, blue, green, yellow, purple
    Ref<UITweenController> gemShowTween, gemHideTween;
    Ref<HealthInfoGroup> healthInfoGroup;
};
