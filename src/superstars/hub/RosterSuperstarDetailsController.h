#pragma once
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"
#include "superstars/hub/RosterDetailSubTab.h"
#include "superstars/hub/RosterSuperstarDetailStatTileController.h"
#include "superstars/hub/UpgradeReport.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UITabScreen.h"

class AudioClip;
class Button;
class EnhanceInfo;
class GreyOut;
class HollowStarSelectable;
class Image;
class InventoryTileScript;
class RosterSuperstarHubController;
class ScrollView;
class Sprite;
class Text;
class UITweenController;
class Value;
class ZQXText;

// The hub's first tab: the stats of a superstar, and how to make them better. Improve raises its level, Fill Star fills hollow
// stars, Enhance awakens or evolves it. A source file for each topic: the headings below are their names.
class RosterSuperstarDetailsController : public UITabScreen {
    COMPONENT(RosterSuperstarDetailsController, UITabScreen)
public:
    static constexpr char INFO_WRESTLER[] = "wrestler";

    ENUM_IN_CLASS(LevelUpMode, OneLevel = 0, MaxLevel)
    // The tiles, in their order. Their icons, titles and values stand in StatRow.cpp.
    ENUM_IN_CLASS(StatType, Talent = 0, MaxHealth, GemRed, GemBlue, GemBlack, GemGreen, GemYellow, GemPurple, CritGems, CritMoves,
        CritDMGGems, CritDMGMoves, DodgeGems, DodgeMoves, Moves)
    static constexpr int StatTypeCount = 15;

    // ---- RosterSuperstarDetailsController: what is shown
    void Setup() override;
    void Cleanup() override;
    void Populate(Ptr<ScreenInfo> info) override;
    void OnIntroFinished() override;
    void Populate(const Ptr<WrestlerItem>& wrestler);
    const Ptr<WrestlerItem>& wrestler() const { return _Wrestler; }

    void OnClickImproveTab() { OpenSubTab(SubTab::Improve); }
    void OnClickFillStarTab() { OpenSubTab(SubTab::FillStar); }
    void OnClickEnhanceTab() { OpenSubTab(SubTab::Enhance); }
    bool IsClickedOnImproveTab() const { return mImproveSubTab.isClicked; }
    bool IsClickedOnFillStarTab() const { return mFillUpSubTab.isClicked; }
    bool IsClickedOnEnhanceTab() const { return mEnhanceSubTab.isClicked; }
    void SetStackCount(int count);
    int GetFillStarStackCount() const;
    bool CanShowEnhanceBadge() const;
    void RefreshTorvoQuestBadgesUI();
    void UpdateTokenAmounts(); // the player's items have changed
    void OnClickUnlockFeatureIcon();
    void OnClickShard(Ref<InventoryTileScript> tile);

    // ---- DetailsStats: the tiles, and how they count up after a change
    void PopulateStats();
    void StopAnimateStatsRoutine();
    void CloseToolTip();

    // ---- DetailsLevelUp
    void OnClickLevelUp();
    void OnToggleOneLevelUp(bool isOn);
    void OnMaxLevelUpClick(bool isOn);
    void OnMinusLevelPointerDown() { BeginHold(-1); }
    void OnMinusLevelPointerUp() { EndHold(-1); }
    void OnPlusLevelPointerDown() { BeginHold(1); }
    void OnPlusLevelPointerUp() { EndHold(1); }
    bool CanBulkLevelUp() const { return _Wrestler && maxLevel - Level() > 1; } // more than one level at once
    LevelUpMode levelUpMode() const { return _LevelUpMode; }
    void SetLevelUpMode(LevelUpMode mode);

    // ---- DetailsEnhance: awakening, evolving and filling stars
    void OnClickEnhance();
    void OnClickConvert();
    void OnClickToken(Ref<InventoryTileScript> tile);
    void DontHaveAllEvoTokens();
    void OnClickHSFFillBtn();
    void OnClickHSFStarSelectable(Ref<HollowStarSelectable> star);
    void ShowPopupNotEnoughHSFCurrency();
    void ReUpdateFillStarTab();
    // The player chose to evolve while converting shards: what goes to the server, and what that takes from the shards of others.
    void EvoWrestlerFromConversionPopup(
        const Ptr<WrestlerItem>& mainSS, const Map<std::string, int>& shardData, const Map<Ptr<WrestlerItem>, int>& localShardDeductions);
    // For the sequence that shows what has become of a superstar
    const List<Ref<InventoryTileScript>>& TokenTiles() const { return tokenTiles; }
    List<Ref<SceneObject>> GetDuplicatedTokenObj() const; // pictures of the tokens where their tiles are, switched off
    void UpdateRosterInventoryController();               // the roster's copy gets its filled stars, too

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

    List<Ref<InventoryTileScript>> tokenTiles;

private:
    enum class SubTab { Improve, FillStar, Enhance };
    struct Stats { // whole numbers as floats, those of its trainer skills behind those of the tiles
        List<float> values;
        BuffList buffs;
        int tierRarity = 0;
    };

    int Level() const;
    SubTab OpenedSubTab() const;
    RosterDetailSubTab& ButtonOf(SubTab tab);
    void OpenSubTab(SubTab tab);
    void ShowOnlyStatsOf(SubTab tab);
    void SetWrestler(const Ptr<WrestlerItem>& wrestler);
    void EnhanceTabSetup();
    void PopulateTokens();
    void PopulateUnlockFeatures();
    void PopulateEnhanceButton();
    void UpdateBadge();
    bool StandsHighest() const; // nothing is left to awaken or evolve

    static List<float> GetStats(const WrestlerItem& superstar);
    BuffList BuffsAt(float talent) const;
    List<float> GetNextStats(bool getStatsAfterFuse, bool takeAffectFromHSF);
    Ref<RosterSuperstarDetailStatTileController> GetTrainerStatTileAt(int index);
    void HideTrainerTilesFrom(int index);
    RosterSuperstarDetailStatTileController::Look LookOfStat(int place);
    Routine AnimateStats();
    void ShowMoveToolTip();
    void ShowTextToolTip(const Ref<RosterSuperstarDetailStatTileController>& tile, const std::string& text);
    void FinishStats();

    void ImproveTabSetup();
    void PopulateLevelUpGroup();
    void RefreshLevelUpGroup();
    void UpdateLevelUpText(int delta);
    void RefreshAffordableLevel();
    void RefreshLevelUpLevelAndCost();
    void RefreshLevelUpLevelAndCost(int level);
    void SetGrey(bool minus, bool plus);
    void BeginHold(int direction);
    void EndHold(int direction);
    void OnTriggerLevelUp(int step);
    void SelectLevel(int level);
    void LevelUp();
    void CelebrateLevel();
    void LevelUpCallback(bool success, const Value&);

    int64_t EvoCost() const;
    void ShowEvoConfirm();
    void EvoWrestler();
    void SendEvo(const Ptr<WrestlerItem>& superstar, const Value& shards, const Map<Ptr<WrestlerItem>, int>& deductions);
    void EvoCallback(bool success, const Value&);
    Routine StartEvoSequence();
    void FillStarTabSetup();
    void ShowFilledStars();
    void DisplayHSFCurrencyRequirement();
    void FillUpHollowStars(int count);
    void HollowStarsFillCallback(bool success, const Value&);
    Routine PulseHollowStarSelectable();

    // Parts of the template
    Ref<SceneObject> statTileGroup;
    Ref<ScrollView> statTileScroller;
    Ref<SceneObject> StatTileTemplate, movesToolTipTemplate;
    UIToolTipController::Config statToolTipConfig{.tailDirection = UIToolTipController::TailDirection::Auto};
    Ref<SceneObject> tokenGroup, tokenTemplate;
    Ref<SceneObject> notOwned;     // covers what can be done with superstars of the player
    Ref<SceneObject> levelUpCheer; // celebrates the new level, over the superstar
    Ref<Text> levelUpCheerText;
    Ref<SceneObject> levelUpGroup, levelUpToggleGroup, enhanceButton, levelupButton, levelupTextObject, ssMaxObject;
    Ref<Text> levelUpCostText, levelupTextPt1, levelupTextPt2, enhanceCostText, enhanceButtonLabel;
    Ref<Image> enhanceButtonImage;
    Ptr<Sprite> enhanceAvailableSprite, enhanceUnavailableSprite;
    Ref<SceneObject> UnlockIcon_Template, UnlockIcon_Root;
    float oneLevelUpDuration = 1.5f, maxLevelUpDuration = 1.5f, delayBetweenStatAnimation = 0.2f;
    RosterDetailSubTab mImproveSubTab, mFillUpSubTab, mEnhanceSubTab;
    Ref<ZQXText> mHSFTitle, maxLevelDesc, TokensRequire;
    List<Ref<HollowStarSelectable>> mHSFStarsSelectable;
    Ref<Text> mHSFRequireLbl, mHSFTotalLbl;
    Ref<Image> mHSFRequireImg, mHSFTotalImg, mBackgroundFillBtn;
    Ref<SceneObject> mHSFFillRegion, mHSFTotalRegion, ObjBlockEffect, maxLevelGroup, ssMaxEnhanceEvo, levelupTitle;
    Ref<RosterSuperstarDetailStatTileController> mHSFStatTile;
    Ref<Button> mTotalCurrencyBtn;
    Ref<UITweenController> mTweenHSFShow, mTweenHSFHide, mTweenEnhanceShow, mTweenEnhanceHide, mTweenImproveShow, mTweenImproveHide;
    float mDeleyBetweenHSFFillUp = 0.5f;
    List<Ref<GreyOut>> minusLevelUpButtonEffect, plusLevelUpButtonEffect; // on: nothing more to choose in that direction
    StatType mStatTypeMustHideOnShowHSFTab = StatType::Moves;
    Ptr<AudioClip> arrowSound, clickSound, mHSF_FillUpSFX, levelupClickSound, mHollowStarSelectedAudio;
    List<TorvoBadgeData> mTorvoQuestBadges;

    Ptr<WrestlerItem> _Wrestler;
    bool mOnImproveTab = true, mOnEnhanceTab = false; // false and anything: Fill Star
    bool mIsImproveTabSetup = false, mIsEnhanceTabSetup = false;
    List<Ref<RosterSuperstarDetailStatTileController>> statTiles, trainerStatTiles;
    List<int> tokenRequiredAmount; // by the same places as the tiles; 0 for shards
    List<Ptr<EnhanceInfo>> UnlockFeatureList;
    Stats m_previous, m_current;
    RoutineHandle animateStatsRoutine;

    LevelUpMode _LevelUpMode = LevelUpMode::OneLevel;
    int maxLevel = 0, levelUpLevel = 0;
    int64_t levelUpCost = 0;   // soft currency
    int lastLevelSelected = 0; // 0: not chosen yet
    int m_holding = 0;         // -1 or 1 while that button is held
    float levelHoldingValue = 0, lastLevelHoldingSpeed = 0, leveupSpeed = 1;

    UpgradeReport m_report; // of the step that was paid last
    int64_t currentCost = 0;
    bool m_isRising = false; // the level that was paid is not shown yet
    Ptr<WrestlerItem> mEvoPrevWrestler;
    bool mAwakening = false;
    int mHollowStarIndex = -1;                         // the stars that there would be after the chosen fill; -1 on the other tabs
    int mHSF_FillUpNumber = 0, mPrevStartedRarity = 0; // of a fill that is under way
};
