#pragma once
#include "battle/rules/PlayerState.h"
#include "core/Singleton.h"
#include "engine/animation/Tween.h"
#include "engine/core/Completion.h"
#include "engine/core/DateTime.h"
#include "ui/popups/SimplePopupController.h"

#include <deque>

class AbilityData;
class AbilityFillTileScript;
class AbilityHelp_R50;
class AbilityItem;
class AbilityTrayScript;
class Animator;
class AudioClip;
class AudioMixer;
class AudioSource;
class AutoPlayAndSpeedUpUI_R58;
class BattleScoreProgressHUD_R49;
class BattleVFXContainerScript;
class BossAbilityState;
class BossBreakerData;
class BossBreakerStateManager;
class BossBreakerStateUI;
class BossModePlayerInfo;
class BossShieldVFXScript;
class BossShield_R53;
class Button;
class Camera;
class CanvasGroup;
class Chapter_R46;
class ConsumableTileScript;
class DamageIndicator;
class GemDamageIndicator;
class GemMatchLogic_R50;
class HealthBarNotchIcon;
class HeroPortraitScript;
class Image;
class LKGame_R50;
class NextBossAttackTooltipManager;
class PinMeterUI_R50;
class PZGameGridCellUI_R50;
class RectTransform;
class ScoutBoss_Teammate_UIManager;
class SimplifyTimer;
class Sprite;
class TeammateDealDamageToBossScript_R53;
class Text;
class TFServerOp;
class UITweenController;
class ValueMap;
struct PlayerAutoPlayInfo;
struct PlayerSpeedUpInfo;
enum class DestroyType : int;

// The heads-up display of a battle: everything that lies over the fight and the board. The battle state and the steps of the
// server drive it; what it shows it decides nowhere. Its operations stand in one source for each subject, named below.
//
// Each `done` acknowledges by itself when its last copy is dropped, so it is kept only by what really plays.
class BattleHudControllerUI_R50 : public Singleton<BattleHudControllerUI_R50> {
    COMPONENT(BattleHudControllerUI_R50, Singleton<BattleHudControllerUI_R50>)
public:
    using Cell = Ref<PZGameGridCellUI_R50>;
    using SelectCallback = Callback<const Cell&>;
    // Of a flight: whose turn it was, what was given along, and where it has landed.
    using FlightCallback = Callback<Ptr<PlayerState>, Any, Ref<Transform>>;
    static constexpr int kNoGemCount = -12345; // the combatant's own count is shown

    BattleHudControllerUI_R50();
    ~BattleHudControllerUI_R50() override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnAppPause(bool paused) override;
    void OnDestroyed() override;

    // ---- The whole (BattleHudControllerUI_R50.cpp)

    void Init(); // by the battle, before its combatants are shown
    void EnableBattleHudCanvas(bool enable);
    void EnableTextToFitScale(bool enable);
    void LoadVFXTemplates();
    Routine PrepareEffects();
    void SetBackgroundForLOD();
    void InitScoreProgress();
    void ShowSectionBattleUI_R53(); // against a faction's boss
    void ShowOldSectionBattleUI();  // in all other battles
    void PopulateAutoPlayAndSpeedUp();
    bool ShouldShowSpeedupTutorial(); // true when it has started it
    bool ShouldShowAutoplayTutorial();
    Routine IE_WaitToStartAutoplayTut();
    // A finger on the buttons for auto-play and speed: it has touched down, has left the screen, or none of both, which presses at once.
    void CheckRaycastValid(Vector2 position, int finger, std::optional<bool> isTouchEnded = {});
    void UpdateBrawlTimer();
    bool GetTeammateConnectionState() const;
    bool HasActionTime() const;
    std::string GetPlayerEndTurnTime() const;
    void ClosePopupWhenMatchOver(const Ptr<SimplePopupController::PopupData>& popup);
    void FadeOutWrestlerFight();
    void FadeInWrestlerFight();
    void OnNetworkReachabilityChanged(const Any& change);

    static constexpr float COUNTER_INTERVAL = 1;      // seconds between two looks at the brawl's time
    static constexpr int TOUCH_ID_TRACKER = 25111990; // no finger

    Ref<LKGame_R50> lkGame;
    Ref<PinMeterUI_R50> pinMeter;
    List<Ref<SceneObject>> TextToFitScale; // shown only after the entrance
    Ref<UITweenController> showWrestlerFightFade, hideWrestlerFightFade;
    Ref<SceneObject> FFBrawlTimerObject;
    Ref<Text> FFBrawlTimerText, FFBrawlHelpText;
    Ref<SceneObject> battleScoreProgressGO;
    Ref<BattleScoreProgressHUD_R49> battleScoreProgressScript;
    Ref<SceneObject> autoAndSpeedTemplate;
    Ref<Transform> speedupNode, autoplayNode;
    Ref<AutoPlayAndSpeedUpUI_R58> speedupUI, autoplayUI;
    int touchIdTracker = TOUCH_ID_TRACKER; // the finger that went down on one of them
    Ptr<PlayerAutoPlayInfo> autoplayInfo;
    Ptr<PlayerSpeedUpInfo> speedupInfo;
    float timeCounter = 0;
    bool shouldStopUpdate = false; // the panels of the battle are gone
    List<Ptr<SimplePopupController::PopupData>> popupsToClose;
    bool isNewPVER46 = false; // a scored battle of an event
    bool mUseLowVFX = false;
    Ref<BattleVFXContainerScript> vfx_script;
    Ref<SceneObject> barActionTimerSection, playerBossbreakerSection, nextBossAttackSection, lootGemCounterSection, abilityTray_Opponent;
    Ref<CanvasGroup> lootGemCouterCanvasGroup, factionWarPointCanvasGroup, abilityTrayOppCanvasGroup;
    // Only for others: where victory and loot effects and the frame of a critical hit stand, and sounds of the pin meter.
    Ref<SceneObject> VictorySpawnPoint;
    Ref<Transform> critFrameTf;
    Ptr<AudioClip> mainhideSound, lpFinishSound, evolveUIShowSound;

    // ---- Banners (BattleHudBanners.cpp)

    ENUM_IN_CLASS(BannerType, ExtraTurn = 0, WildCard)
    // One at a time, each until its tween has stopped.
    struct BannerQueueItem {
        int playerIndex = 0;
        BannerType bannerType = BannerType::ExtraTurn;
        Ref<UITweenController> tweenController;
        int param = 0; // extra turns
        bool played = false;
    };

    void OnEntranceAnimDone();
    void ShowGameStartTween(Completion<> done);
    void ShowPlayerTurnTween(Completion<> done, bool playSounds = true);
    void ShowOpponentTurnTween(Completion<> done);
    void ShowPinnedBannerTween(const Ptr<PlayerState>& attacker, Completion<> done);
    void TriggerPinnedSequence(const Ptr<PlayerState>& attacker);
    void ShowSubmissionBannerTween(const Ptr<PlayerState>& attacker, Completion<> done);
    void ShowSubmissionBannerTween_R50(const Ptr<PlayerState>& attacker, Completion<> done);
    void TriggerSubmissionSequence(const Ptr<PlayerState>& attacker);
    void ShowExtraTurnBanner(int playerIndex, int extraTurnCount);
    void ShowWildCardBanner(int playerIndex);
    void UpdateBannerQueue();
    void ShowBanner(BannerType type, int param);
    void ShowFxPlayerTurnEnded();

    Ref<UITweenController> GameStartBannerTween, PlayerTurnBannerShow, OpponentTurnBannerShow;
    List<BannerQueueItem> bannerQueue;
    Ref<AudioSource> crowdLoopSound;
    Ref<SceneObject> prb_WinningConditionFX;

    // ---- Portraits, health and tags (BattleHudPortraits.cpp)

    void PopulateHeroHUD(List<int> userPortraitIndices, List<int> opponentPortraitIndices);
    void PopulateHeroPortraitsUI();
    void SetupPortraits(); // after a tag
    void SetupPlayerPortraits();
    void SetupOpponentPortraits();
    void UpdateHealthBar(int playerIndex, int hpOverride, int maxhpOverride, bool showCritical, bool animate); // below 0: its own
    void SetHealthBarValue(int playerIndex, int hp, int maxHP);
    void UpdateShieldProgressBar(int playerIndex, bool animate);
    Ref<SceneObject> GetHealthBar(int slot) const;
    Ref<HeroPortraitScript> GetHeroPortraintScript(bool isOpponent) const;
    Ref<HeroPortraitScript> PortraitAt(int slot) const; // none in an empty slot, and outside
    void UpdatePlayerSwitchCounter();
    void UpdateOpponentSwitchCounter();
    void StartPlayerSwitch(Completion<> hidden);
    void StartOpponentSwitch(Completion<> hidden);
    void FinishPlayerSwitch();
    void FinishOpponentSwitch();
    void ShowXStampted(int teamIndex);
    void PlayerTagClicked1();
    void PlayerTagClicked2();
    void OpponentTagClicked1() {}
    void OpponentTagClicked2() {}
    void CloseAllSSInfoPopup();
    void DisableSSInfoPopups(bool disabled);
    void CloseOpponentInfoSection();
    void OnClickPortrait() {}

    Ref<SceneObject> RPSAdvantageTemplate, RPSAdvantageTemplate_lowres, healthBarNotchTemplate, healthBarNotchIconTemplate;
    List<Ref<HeroPortraitScript>> HeroPortraits;   // by slot: even ones the user's, 0 and 1 in the ring
    Map<std::string, Ptr<Sprite>> loadedPortraits; // by path: a tag moves them at once
    List<Ref<UITweenController>> showHealthCriticalTweens, hideHealthCriticalTweens;
    Ref<UITweenController> opponentSwitchHideTween, opponentSwitchShowTween, playerSwitchHideTween, playerSwitchShowTween;
    List<Ref<Text>> opponentSwitchCounters, playerSwitchCounters;
    List<Ref<UITweenController>> opponentPartnerReadyShowTweens, opponentPartnerReadyHideTweens;
    List<Ref<UITweenController>> playerPartnerReadyShowTweens, playerPartnerReadyHideTweens, playerPartnerReadyShowTweensPt2;
    Ref<SceneObject> opponentInfoSection;
    Ptr<AudioClip> TagReadySound;
    List<int> userPortraitIndices, opponentPortraitIndices; // slots, in the order of the line-ups
    List<int> opponentPartnerReadyShown{-1, -1}, playerPartnerReadyShown{-1, -1};
    bool healthCriticalShown[2] = {};
    Ref<SceneObject> opponentXStamptedAnimator, playerXStamptedAnimator;

    // ---- What a gem is and does (BattleHudGemInfo.cpp)

    void ShowGemInfo(const Cell& cell);
    void HideGemInfo();
    void ShowReshuffleMessage();
    bool GemInfoOpen() const { return gemInfoShown; }

    bool gemInfoShown = false;
    Ptr<AudioClip> GemInfoShowSound, GemInfoHideSound;

    // ---- Meters of moves (BattleHudMeters.cpp)

    // Answers by how much the meter has changed. `effectsOnly` shows it and changes nothing, `calculationOnly` does neither.
    int FillAbilityMeter(
        const Ptr<AbilityState>& ability, float fillAmount, bool effectsOnly, GemType gemType, bool calculationOnly, bool enableTextEffect);
    void FillAbilityMeter_R50(const std::string& data, Completion<> done, bool isRestore = false);
    void SetAbilityMeter(const std::string& data);
    void SetAbilityMP(int index, const List<List<std::string>>& meters);
    void ShowFillAbilityTextEffect(const std::string& data, Completion<> done);
    int CalcAbilityFillAmount(const GemMatchLogic_R50& match, GemType matchGemType) const;
    int CalcAbilityFillAmount(int matchIndex, const GemMatchLogic_R50& match, GemType matchGemType) const; // of that gem alone
    Ref<AbilityFillTileScript> GetAbilityTile(const Ptr<AbilityState>& ability) const;
    void PopulateMoveTiles(PlayerType side);
    void UpdateAbilityFillTileImage(PlayerType side);
    void UpdatePlayerHiddenAbilities() { UpdateHiddenAbilities(PlayerType::User); }
    void UpdateOpponentHiddenAbilities() { UpdateHiddenAbilities(PlayerType::Opponent); }
    void UpdateHiddenAbilities(PlayerType side);
    Ref<AbilityTrayScript> FindAbilityTrayScript(const std::string& abilityId) const;
    Ref<AbilityFillTileScript> FindAbilityFillTileScript(const std::string& abilityId) const;
    void PlayAbilityAnim(const std::string& abilityId); // points at a move
    void StopAbilityAnim(const std::string& abilityId);
    void UpdateAbilityUIOrder(const std::string& abilityId);
    Ref<AbilityTrayScript> GetPlayerAbilityTrayScript() const;

    List<Ref<AbilityTrayScript>> AbilityTrays; // by side
    float abilityFillAmountScale = 1;
    float FillBarTickSpeed = 10; // points a second
    Ref<UITweenController> PlayerAbilityTrayShow, OpponentAbilityTrayShow;

    // ---- Effects of matches, and flights (BattleHudMatchEffects.cpp)

    ENUM_IN_CLASS(PlacementType, OnGem = 0, OnRow, OnColumn, Diagonal1, Diagonal2)
    struct GemModifierTriggerFXTemplateInfo {
        RECORD(GemModifierTriggerFXTemplateInfo)
        List<Ref<SceneObject>> templates; // one for all gems, or one for each type
        PlacementType placement = PlacementType::OnGem;
        Vector3 eulerAngles;
    };
    struct GemModifierTriggerFXInfo {
        RECORD(GemModifierTriggerFXInfo)
        List<GemModifierTriggerFXTemplateInfo> templates;
    };
    struct ComboCounterInfo {
        RECORD(ComboCounterInfo)
        List<Ref<UITweenController>> tweenControllers;
        Ref<UITweenController> hideTweenController;
        Ref<Text> label;
    };

    void TriggerMatchEffect_R50(const Cell& cell, bool effectsOnly, DestroyType destroyType);
    Routine GemMatchFXRoutine_R50(Cell cell, DestroyType destroyType);
    Routine GemMatchFXRoutine(List<Cell> cells, DestroyType destroyType);
    void InstantiateGemMatchFX(const Cell& cell, DestroyType destroyType, bool isFreezeGem);
    void InstantiateGemMatchFX_R50(const Cell& cell, DestroyType destroyType, bool isFreezeGem)
    {
        InstantiateGemMatchFX(cell, destroyType, isFreezeGem);
    }
    void ShowRainbowVFX(const Cell& cell);
    void ShowGemMatchFx(const std::string& data, Completion<> done);
    List<Ref<Component>> FindFlyTargets(GemType gemType);
    void SpawnMatchFX_R50(const Cell& cell, int gemDamage, int fillAmount, int gemIndex, GemType matchGemType, int blockMultiplier,
        List<Ref<SceneObject>>& flyObjects, const Ref<Component>& target, const Ref<Transform>& originOverride, bool showGemDamage,
        bool showGemDamageOnly);
    Routine MoveFlyFX(Ref<SceneObject> flyObj, GemType matchGemType, Ref<Component> target, int multiplier, bool showSpark,
        Vector3 startPos, FlightCallback done, Any param);
    Vector3 CalcTargetPosition(const Ref<Component>& target, const Ref<SceneObject>& flyObj);
    Routine DestroyAfterDelayAndFillAbility(float delay, Ref<SceneObject> flyObj, Vector3 endPos, GemType matchGemType,
        Ref<Component> target, int multiplier, bool showSpark, FlightCallback done, Any param);
    // False when nothing flies, and then `done` never runs.
    bool GenericFlyFX(const Ptr<PlayerState>& player, Vector3 startPos, const Ref<Transform>& target, GemType matchGemType,
        FlightCallback done, Any param, const Ref<SceneObject>& flyFxTemplate = nullptr);
    Ref<HeroPortraitScript> GetHeroPortrait(int allPlayersIndex) const;
    Cell GetMainGemInMatch(const GemMatchLogic_R50& match, GemType matchGemType) const;
    void ShowAttackFinish(const Ref<Transform>& target); // where a blow has flown to
    Ref<SceneObject> GemMatchFXTemplate();
    Ref<SceneObject> BlastMatchFXTemplate();
    Ref<SceneObject> RainbowShowupVFXTemplate();
    Ref<SceneObject> FlyFxTemplate();
    Ref<SceneObject> FlyAddTemplate();
    Routine InitGemColors();
    void SetGemColor(const Ref<SceneObject>& effect, GemType gemType);
    void SetVFXColor(const Ref<SceneObject>& effect, int index);
    Color GetGemColor(GemType gemType) const;
    void ShowComboCounter(int playerIndex, int comboCount);
    void HideComboCounter(int playerIndex);
    void HideComboCounters();
    void ShowGemCounter(int playerIndex, int gemCount);
    void HideGemCounter(int playerIndex);
    void HideGemCounters();

    List<Color> FX_Color_List; // by the place of a gem type among all of them
    List<Ref<SceneObject>> GemMatchFXTemplateList;
    List<GemModifierTriggerFXInfo> GemModifierTriggerFXList; // by GemModifier
    Ref<SceneObject> mGemMatchFXTemplate, mBlastMatchFXTemplate, mRainbowShowupVFXTemplate, mFlyFxTemplate, mFlyAddTemplate;
    Ref<SceneObject> AttackFlyFXTemplate, AttackFinishFXTemplate, FlyAddVipTemplate;
    float FlyTime = 0.5f;
    Map<GemType, Color> gemColors;
    bool initialized = false;                          // the colours are there
    List<ComboCounterInfo> ComboCounters, GemCounters; // by side
    bool comboCounterShown[2] = {}, gemCounterShown[2] = {};
    List<Ref<Camera>> activeCameras;

    // ---- Targets of moves (BattleHudTargetInput.cpp)

    void ShowAbilityUserInput(const std::string& data, Completion<> done);
    // What it may ask for, each with what it takes.
    void ChooseGems(const std::string& title, const std::string& message, int count);
    void ChooseGemsByColor(const std::string& title, const std::string& message, int count, GemType color);
    void ChooseGemsByMod(const std::string& title, const std::string& message, int count, GemModifier modifier);
    void ChooseRows(const std::string& title, const std::string& message, int count);
    void ChooseColumns(const std::string& title, const std::string& message, int count);
    void ChooseAreas(const std::string& title, const std::string& message, int count, int xSize, int ySize);
    void ChooseGemsExcludeColor(const std::string& title, const std::string& message, int count, GemType color);
    void ChooseGemSubmission(const std::string& title, const std::string& message, int count, GemType color, GemModifier modifier);
    void ChooseGemsToSteal(const std::string& title, const std::string& message, int count); // as the mode before left colour and modifier
    void GridCellSelected(const Cell& cell, SelectCallback selected, Callback<> confirmed, bool row, bool col, bool area, int xSize,
        int ySize, bool isFreezePrevent);
    void SelectGridCell(SelectCallback selected, Callback<> update);
    void AbilityInput_ConfirmCallback();
    void ShowAbilityHelp(const std::string& title, const std::string& message, int selectCount, Callback<> confirmed, bool selectColumns,
        bool selectRows, bool selectArea);
    void HideAbilityHelp(bool isBossMode);
    void CallOffChoice(); // somebody else makes it, or it is asked for again
    void SetupForAI(int selectCount) { abilityInputMaxCount = selectCount; }
    Ref<AbilityHelp_R50> abilityHelp(); // made on first use
    bool AbilityHelpOpen() const { return abilityHelpShown; }

    List<Cell> listClickGridCells; // in the order of the taps; one for each row, column or area
    GemType gemType = GemType::None;
    GemModifier gemModifier = GemModifier::None;
    int areaXSize = 0, areaYSize = 0;
    int abilityInputMaxCount = 0;
    bool abilityHelpShown = false;
    PlayerType AbilityPopupShowingPlayer = PlayerType::User; // the side whose moves the popup shows

    // ---- Moves, attacks, pins and submissions (BattleHudSequences.cpp)

    struct ShowBoostQueueData {
        Completion<> cb;
        PlayerState::DamageBoostInfo info;
        int playerIndex = 0;
        int stackCount = 0;
    };

    void PlayerAIUseAbility(int slot, Completion<> done);
    void TriggerAbilitySequence(bool isconsumable, Completion<> done);
    void _TriggerAbilitySequence(const Ptr<AbilityState>& ability, bool isconsumable, Completion<> done);
    Routine AbilitySequence(Ptr<AbilityState> ability, Completion<> done);
    void PlayAbilityBanner(const Ptr<AbilityItem>& ability);
    void AbilityAnimDoneCallback();
    void TriggerCombo(int numCombo, PlayerType attacker, Completion<> done, bool isAbility, bool isPin, bool isDodgeGem, bool isCritical);
    void PlayDodgeAnim(PlayerType attacker);
    Routine ResetRingPositionThenDodge(PlayerType attacker);
    Routine PinnedSequence(Ptr<PlayerState> attacker);
    Routine SubmissionSequence(Ptr<PlayerState> attacker);
    void SubmissionAnimDoneCallback();
    void BreakPinned(PlayerType breakingWrestler, Completion<> done);
    void BreakPinned_NewOpponent(PlayerType breakingWrestler, Completion<> done);
    void BreakSubmission_R50(std::optional<PlayerType> breakingWrestler, Completion<> done); // without a side it is the opponent's turn
    void BreakSubmission(PlayerType breakingWrestler, Completion<> done);
    void BreakSubmission_NewOpponent(PlayerType breakingWrestler, Completion<> done);
    void OnBreakSubmission();
    void TapSubmission_R50(std::optional<PlayerType> breakingWrestler, Completion<> done);
    void TapSubmission(std::optional<PlayerType> breakingWrestler, Completion<> done)
    {
        TapSubmission_R50(breakingWrestler, std::move(done));
    }
    void PartnerSavePin(bool isUser, Completion<> done);
    void PartnerSaveSubmission(bool isUser, Completion<> done);
    void AbilityShowBleedEffect(const std::string& data, Completion<> done);
    void AbilityShowRecurringEffect(const std::string& data, Completion<> done);
    void AbilityShowDamageBoostEffect(const std::string& data, Completion<> done);
    bool ShouldClearShowDamageQueue() const;
    void ClearShowDamageQueue();
    void ShowDamageBoostEffect();
    void AbilityAddDamageBoost(const std::string& data, Completion<> done);
    bool IsInAbilitySequence() const { return inAbilitySequence; }
    bool IsInSubmissionSequence() const { return inSubmissionSequence; }
    bool IsPlayingAnimation() const { return playingAnimation; }

    bool isShowingDamageBoost = false;
    std::deque<ShowBoostQueueData> showDamageQueue;
    bool inAbilitySequence = false, inSubmissionSequence = false, playingAnimation = false;
    Ptr<AbilityState> animationAbility; // its animation waits for the submission to start
    List<RoutineHandle> abilityRoutines;
    bool isBreakingPin = false, isPlayingCombo = false;

    // ---- Pin and submission indicators (BattleHudPinIndicators.cpp)

    void UpdatePinnedIcon(int gemCountOverride = kNoGemCount);
    void _UpdateSubmissionIcon(int gemCountOverride);
    void _UpdatePinnedIcon(int gemCountOverride);
    void _UpdateLadderStateIcon(int gemCountOverride);
    void UpdateTurnCounterBig();
    void PinCounterScaleTweenDoneCallback();
    bool IsPinCounterTweenDone() const { return pinCounterTweenDone; }
    void ShowPinnedIcon();
    void HidePinnedIcon();
    void HidePinnedIconOver();
    void EndHidePinnedIconTween();
    void DestroyPinnedDamageModifiers();
    void SpawnPinnedDamageModifier(const ValueMap& param);
    void SetupRefereeKickoutImage(const Ptr<PlayerState>& combatant);
    void DoKickout();
    void SetupSubmissionBlock();
    void OnStartSubmission(Completion<> done);
    void ShowSubmissionMessage(bool show);

    Ref<UITweenController> PinCounterScaleTween, showPinnedIconTween, hidePinnedIconTween, hidePinnedIconTween_MatchOver;
    Ref<UITweenController> showLadderStateTween, hideLadderStateTween, showSubmissionMessageTween, hideSubmissionMessageTween;
    Ref<SceneObject> pinnedIcon, pinnedIconInfo, pinnedIcon_Ladder;
    Vector3 pinnedIconDefensiveOffset{0, 91, 0}, pinnedIconLadderDefensiveOffset{0, 91, 0};
    Vector3 origPinnedIconPosition, origPinnedIconLadderPosition;
    List<Ref<SceneObject>> stackedPinnedDamageObjects;
    Ref<SceneObject> pinnedDamageModifierParent, pinnedDamageTemplate;
    Ref<Text> pinnedMessage, pinnedCounter, turnCounter, pinnedDamageLeft, pinnedCounter_Ladder, turnCounter_Ladder, submissionCounter;
    Ref<Text> SubmissionMessageText; // written by the battle state
    Ref<Image> pinnedImage, pinnedImage_Ladder, submissionImage, refereeKickoutImage;
    Ptr<Sprite> refereeKickoutSprite1, refereeKickoutSprite2;
    List<Ref<Text>> TurnCounterBig;
    List<Ptr<AudioClip>> pinCountSounds; // "1", "2", "3"
    int displayPinnedGemCount = 0, pinnedTotalFillAmount = 0;
    bool pinnedIconActive = false, mIsShowPinnedIcon = false, mIsShowSubmission = false;
    bool pinCounterTweenDone = true; // the end of the match waits for it

    // ---- Pause (BattleHudPause.cpp)

    void OnClickPause();
    void OnBackButton();
    void HidePauseMenu();
    void DestroyPauseMenu();
    void PopulateButtonPauseRules();
    void SetMusicFilter(float frequency);
    void SetSFXFilter(float frequency);

    Ref<Image> iconPauseImage, iconPauseGlowImage, iconInfoImage, SettingIcon;
    Ref<Button> pauseButton;
    Ptr<AudioMixer> masterMixer;
    Ref<RectTransform> icon_RulesBG;
    Ref<SceneObject> icon_Rules, icon_RulesPersistent, icon_RulesDefeatAll, icon_RulesSurvival, icon_RulesScoringMatch;

    // ---- The end of the match (BattleHudMatchEnd.cpp)

    void OnMatchOver(bool win, const std::string& endMatchData, bool setMatchEnd);
    void CheckGetMatchResult(int battleType); // BattleConnectionManager_R50::BattleType
    void SetMatchResultReceived() { isGettingMatchResult = false; }
    static void AskForResultAgain(const Ptr<TFServerOp>& request, bool wasSent); // quietly, unless he has waited long
    void TutorialPVERewards(const std::string& questId);
    void ShowYouWinBanner(Completion<> done);
    void StartShowWinBanner(Completion<> done);
    void ShowYouLoseBanner(Completion<> done);
    void HideUIWhenWinning();
    Routine PlayVictoryAnimation(PlayerType side, Completion<> done);
    void PlayVictoryAnimation();
    void StopAllAbilityRoutines();
    void DestroyPanelsOnPostMatch();
    void DestroyPuzzleAfterBanner();
    void ShowEndMatchBanner(bool win);
    void OnVersusEndBattle(const std::string& tourneyId, const std::string& matchId, bool win, int lootGemsDestroyed, int fourMatch,
        int fiveMatch, const List<std::string>& superstars, const List<int>& damage, int stars, const List<float>& opponentDamage,
        const List<std::string>& opponents);
    void MatchEndErrorHandler();
    void DidFinishSubVipAnimation();
    Routine WaitAndBack();
    void CloseSpecialHUDs();
    int PreBattleStarCount() const { return mPreBattleStarCount; }

    Ref<UITweenController> YouWinBannerTween, YouLoseBannerTween;
    bool battleEnded = false;
    int mPreBattleStarCount = -1;
    int numGetMatchResultRetry = 1, maxGetMatchResultRetry = 4;
    bool isGettingMatchResult = false;
    bool isVictoryBannerDone = false;
    bool shouldSkipServer = false;

    // ---- Damage and healing in numbers (BattleHudIndicators.cpp)

    void ShowDamageText(int damageAmount, int side, bool isCritical);
    void ShowHealText(int healAmount, int side);
    void ShowDamageOrHealText(int amount, int side, int damageBeforeCapping, bool isCritical);
    void ShowDamageIndicator(int side, int damage, bool isCritical); // below 0 it heals
    void ShowDamage(const Cell& cell, int damage) { ShowDamageOrHeal(cell, -damage); }
    void ShowHeal(const Cell& cell, int heal) { ShowDamageOrHeal(cell, heal); }
    void ShowDamageOrHeal(const Cell& cell, int value); // above 0 it heals
    void ShowDamageOrHealIndicator(const std::string& data, Completion<> done);
    const List<Ref<Text>>& DamageLabels() const; // none without a quest

    Ref<SceneObject> GemDamageTemplate;
    Ref<DamageIndicator> WrestlerDamageIndicatorTemplate;
    List<Ref<Transform>> WrestlerDamageIndicatorParents; // by side
    List<Ref<Text>> damageLabels, damageLabels_PinMeter, damageLabels_HealthBar, damageLabels_Ladder;
    Ref<GemDamageIndicator> gemDamageIndicator;

    // ---- Consumables (BattleHudConsumables.cpp)

    void PopulateConsumableSlotsOnHud();
    void OnClickConsumables();
    void UseConsumablePopup(int slot);
    void UseCurrentComsumable();
    bool UseConsumableCallback(int messageType); // true: the screen is free again
    void OnTriggerUseComsumable(const std::string& data, Completion<> done);
    void OnTriggerUseComsumable(int slot, Completion<> done);
    Routine TriggerUseConsumableCo(int slot, Completion<> done);
    Routine TriggerConsumableUseAnim(int slot, Completion<> done);

    Ref<Button> consumButton;
    Ref<SceneObject> consumEmptyPrompt;
    List<Ref<SceneObject>> consumTileParents;
    Ref<SceneObject> consumTileTemplate;
    Ref<ConsumableTileScript> mConsumableTiles[3];
    int mSelectedConsumableSlot = 0;
    int mSelectedSlot = 0;
    Ptr<AbilityState> SelectedAbility;
    bool isConsumable = false;

    // ---- Rules at the start (BattleHudStartRules.cpp)

    void OnStartGame();
    bool ShouldShowOverlayPopup(const Ptr<Chapter_R46>& chapter) const;
    void ShowFxWinningCondition(const std::string& text);

    // ---- Special matches and their time (BattleHudStipulations.cpp)

    void UpdateIronManHUD();
    void UpdateCageMatchHUD();
    void UpdateIQuitMatchHUD();
    void UpdateHardcoreMatchHUD();
    void UpdateStipulationHUD();
    void UpdateSurvivalHUD();
    void OpenSurvivalTooltip();
    void CloseSurvivalTooltip();
    void CheckCloseSurvivalTooltip();
    void UpdateGauntletHUD();
    void ShowActiveGauntletPortrait(int opponentIndex);
    void ShowDefeatedGauntletPortrait(int opponentIndex);
    void SetupWGTEndTime(const std::string& data, Completion<> done);
    bool CanSetupTimerForWGT() const;
    bool SetupWGTCountdownTimer();
    Routine StartWGTCountdownTimer();
    Routine RunAnimation(bool skipOut, Completion<> done);
    void TriggerTimerAnimation(const std::string& trigger);

    Ref<SceneObject> ironManHUD, survivalHUD, survivalTagTeamHUD, gauntletHUD, cageMatchHUD, iQuitMatchHUD, hardcoreMatchHUD;
    List<Ref<Text>> ironManScores, cageMatchStateLabels;
    Ref<Text> ironManTurnCounter, survivalTurnCounter;
    Ref<Image> gemBoardBackgroundImage, survivalHUDTransparentBG, pinMeterBannedIcon, hardcoreWeaponIcon;
    Color survivalGemBoardBackgroundColor;
    Ref<SceneObject> survivalTooltip;
    bool doneFirstInitSurvivalUI = false;
    List<Ref<SceneObject>> gauntletOpponentTiles;
    List<Ref<Image>> gauntletPortraits;
    List<Ref<UITweenController>> gauntletDefeatedTweens, gauntletActiveTweens;
    Ptr<Sprite> gauntletUnknownPortraitSprite;
    GemType hardcoreWeaponGemType = GemType::None;
    Ref<SceneObject> wgtTimer;
    Ref<SimplifyTimer> mainTimer;
    Ref<Animator> timerAnimator;
    int endTime = 0; // epoch seconds
    bool canRunWGTTimer = false;

    // ---- Loot after a win (BattleHudLoot.cpp)

    void StartHealthCountdown();
    void EndHealthCountdown();
    void HideHealthBar(int slot);
    bool UpdateHealthCountdownVip(int countVip, bool skipVipAnim); // true once all have started
    Routine UpdateHealthCountdownVipRoutine();
    bool IsLaunchFXDone() const { return launchedCount < 1; }
    bool IsLaunchFXVipDone() const { return launchedCountVip < 1; }
    bool AreHeroPortraitsBusy() const;
    int GetNextHealthCountdownLootIconIndex() const; // -1 when the row is full
    int GetNextHealthCountdownLootIconIndexVip() const;
    void IncrementHealthCountdownLootIconCount() { ++healthCountdownLootIconCount; }
    void IncrementHealthCountdownLootIconCountVip() { ++healthCountdownLootIconCountVip; }
    void LaunchFXForLootIcon(const Ref<Transform>& source, int index, const Ptr<PlayerState>& attacker);
    void LaunchFXForLootIconVip(const Ref<Transform>& source, int index, const Ptr<PlayerState>& attacker);
    void UpdateSpawnLootGems_R50(const std::string& data, const List<Cell>& cells, const List<Cell>& vipCells);
    void ShowFailMark(int slot, int failNotchCount);
    bool UpdateHealthCountdown2(int slot, float progress, int maxHP, int initialHP, int maxLoot, int& lootIconCount, int& healthNotchCount,
        int failNotchCount); // true once it is over
    List<Ref<HealthBarNotchIcon>> GetHealthCountdownLootIcons(int slot) const;

    Ref<SceneObject> healthCountdownLootIconTemplate, healthCountdownLootIconTemplateVIP, healthCountdownFxTemplate;
    Ref<Transform> healthCountdownLootIconParent, healthCountdownLootIconParentVIP;
    int healthCountdownLootIconCount = 0, healthCountdownLootIconCountVip = 0;
    Ref<UITweenController> healthCountdownTween, healthCountdownDoneTween, healthCountdownTweenVip, healthCountdownDoneTweenVip;
    Ref<UITweenController> hideFlashLootTween, pulseLootTween;
    Ptr<AudioClip> LootFlySound;
    List<Ref<HealthBarNotchIcon>> healthCountdownLootIcons, healthCountdownLootIconsVip;
    bool isShowingLootBoxVip = false, isShowingLootBoxVipDone = false;
    int currentShowingLootBoxVip = 0;
    int launchedCount = 0, launchedCountVip = 0; // in the air

    // ---- The faction's boss: shield, times, next attack (BattleHudBoss.cpp)

    void SetBossShield(const std::string& data, Completion<> done = nullptr);
    void SubStep_SetBossShield(const std::string& data);
    Routine ShowBreakBossShieldAnimation();
    Routine IE_WaitAndShowBossShieldBar();
    Routine WaitToHideShield();
    void PopulateUIPlayerActionTimer(int endTurnActionTime, Completion<> done);
    void ModifyPlayerActionTimer(const std::string& data, Completion<> done);
    void RestoreTurnTimer(const std::string& data, Completion<> done);
    void PopulateUIBossActionTimer(int countDownTime, Completion<> done);
    void PopulateUINextBossAttack(const std::string& data, Completion<> done);
    void DisplayTotalBossDamage(int index); // moves before this one keep what they had in the boss's turn; -1: none does
    void OnClickNextBossAttackButton();
    void ShowNextBossAttackTooltip();
    void HideNextBossAttackTooltip();
    void ShowReconnectTimeLeft(const std::string& data, Completion<> done);
    void ShowSetupBossBattlePopup();

    Ref<Transform> root;
    Ref<SceneObject> bossShieldAppliedVFX, bossShieldProgressBarSection, glowBossShieldVFX, breakBossShieldVFX;
    Ref<CanvasGroup> bossShieldBarCanvasGroup;
    Ref<SceneObject> nextBossAttackTooltip, nextBossAttackArrow, nextMoveExplodeEffect;
    Ref<NextBossAttackTooltipManager> nextBossAttackTooltipManager;
    Ref<Image> moveTypeImage, currentMoveImage, nextMoveImage, playerActionProgressBar, bossActionProgressBar, BossShieldFGImage,
        bossShieldGem;
    Ref<Text> damageValueText, playerActionText, bossActionText, bossShieldText, bossShieldTurnCountText;
    Ref<Animator> nextMoveAnimator, breakBossShieldAnimator;
    Ptr<AudioClip> SFXBossMoveIsUsed;
    Ref<SceneObject> playerActionSection, bossActionSection, oldPinMeterSection;
    double playerCountDownTime = 0, maxPlayerCountDownTime = 0; // seconds
    List<Ptr<BossAbilityState>> currentBossAbilitySet;
    int abilitySetIndex = 0, currentMoveIndex = 0;
    List<Ptr<BossShield_R53>> bossShieldCached; // wait for their shield to be shown
    Ptr<BossShield_R53> bossShieldManager;
    bool bossShieldDisplayed = false;
    bool isPlayerActionLocked = false; // the input, because the time was over
    DateTime playerEndTurnTime;
    Tween playerActionProgressBarTween;
    bool shouldCountDownPlayerTime = false;
    bool shoulRecheckTotalBossDamage = false; // when the buffs of boss breakers come next
    bool isShowingSetupScreen = false;

    // ---- Boss breakers (BattleHudBossBreaker.cpp)

    static constexpr int BB_DELAY_VFX = 1000; // ms

    void InitBossBreakerUI();
    void InitBossBreakerStateUI(const std::string& playerId);
    void CurrentBossBreakerStateUI_onProgressChanged(float progress);
    void PopulateUIPlayerBossbreaker(const ValueMap& info); // in place of what other battles show there
    void ShowNormalPlayerBossbreakerButton();
    void ShowPlayerBossbreakerFullVFX();
    void ShowPlayerBossbreakerRequestedVFX();
    void OnClickPlayerBossbreakerButton();
    void OnReceivedBBRequest(const std::string& data, Completion<> done);
    void OnUseBossBreaker(const std::string& data, Completion<> done);
    Routine ShowBBDamageVFX(Ptr<BossBreakerData> breaker);
    void OnApplyBossBreakerEffect(const std::string& data, Completion<> done);
    void ShowBBSpeedUpVFX(const std::string& data, Completion<> done);
    void ShowBBExtraTimeVFX(const std::string& data, Completion<> done);
    void ShowBBUnFreezeVFX(const std::string& data, Completion<> done);
    int ShowBBDispelBuffVFX(const std::string& data, Completion<> done); // 1: by the player, 2: by another one, 0: nothing shows
    void ShowBBDispelShieldVFX(const std::string& data, Completion<> done);
    void BossBreakerRemoveStatsBuff(const std::string& data);
    void ShowBBRageVFX(const std::string& data);
    void UpdateBossBreakerBuffDuration(const std::string& data, Completion<> done);

    Ref<SceneObject> bossBreakerActiveVFX, bossBreakerTeammateActiveVFX, bossBreakerDamageVFX;
    Ref<Image> playerBossbreakerImage, playerBossbreakerTimerProgressImage;
    Ref<SceneObject> playerBossbreakerGrayImage, requestedTextMaskSection, playerBossbreakerFullVFX, playerBossbreakerRequestedVFX,
        bossBreakerRequestArrow;
    Ref<Text> playerBossbreakerTimerText;
    Ref<Animator> playerBossbreakerAnimator;
    Ptr<AudioClip> SFXBossbreakerRequest, SFXBossbreakerIsUsed, SFX_TeammateUsingBossbreaker;
    Ref<Transform> bossBreakerCenterVFXRoot, bossBreakerPlayerPotraitTargetVFX, bossBreakerAbilityTrayTargetVFX;
    Ref<Transform> bossBreakerChargeTargetVFX, bossBreakerTimerBarTargetVFX, bossBreakerShieldTargetVFX;
    Ptr<BossBreakerStateManager> bossBreakerStateManager; // always there
    Ptr<BossBreakerStateUI> currentBossBreakerStateUI;

    // ---- Teammates against the boss (BattleHudTeammates.cpp)

    void PopulateTeammateData(const List<Ptr<BossModePlayerInfo>>& players, Completion<> done);
    void UpdateTeammateState(const std::string& data, Completion<> done);
    void UpdateTeammateHPBar(const std::string& data, Completion<> done);
    void UpdateSingleTeammateHP(const std::string& data, Completion<> done);
    void UpdateDeadPopupUI(bool allowRevive, Completion<> done = nullptr);
    void StopDeadPopupRoutine();
    void ForceEndThrowAnim();
    void EndThrow(); // whoever waits for the boss to let go may go on
    void TriggerWrestlerAnim(
        const std::string& triggerName, PlayerType player, float variation, int tier, const Ptr<AbilityData>& data = nullptr);
    void TriggerWrestlerAnim(const std::string& triggerName, PlayerType player, const Ptr<AbilityData>& data = nullptr)
    {
        TriggerWrestlerAnim(triggerName, player, 0, -1, data);
    }
    void UpdateTeamBreakShield(const std::string& data, Completion<> done);
    Ref<TeammateDealDamageToBossScript_R53> SpawnTeammateDamage(const BossModePlayerInfo& player, std::string& portrait);
    void ShowQuitBattleConfirmPopup(const std::string& title, const std::string& desc, Callback<> confirmQuitAction, Callback<> stayAction);
    void OnQuitBattleConfirm();
    void AddScore(int score, bool isUniversalRule);

    RoutineHandle DeadPopupRoutine;
    bool isPlayingThrowAnim = false; // the board and the end of the match wait for it
    bool playThrowAnimFlag = false;
    Ref<ScoutBoss_Teammate_UIManager> teammateListUIManager;
    Ref<SceneObject> factionWarPointSection;
    List<Ref<SceneObject>> teammateDealDamageVfx; // a template for each teammate
    Ref<SceneObject> dealDamageVfxRoot;
    bool shouldShowTeamInActionSection = false;

private:
    void ReadVipLoot();
    void PrepareGemDamage();
    void ShowBossSections(bool show);
    void LockSpeedButtons();
    void UnlockSpeedButtons();
    void StepPlayerActionTime(); // in each frame of a boss battle
    void EndPlayerActionTime();
    void ReleasePlayerAction(); // after that end
    void RunPlayerActionBar(double secondsLeft, double wholeSeconds);
    void ShowPlayerAction(bool isPlayers);
    Ref<BossShieldVFXScript> SpawnShieldEffect();
    bool m_wasCounting = false; // the player's time, when the game was paused

    Routine ShowDefeat(bool allowRevive, Completion<> done);
    Routine CutDefeatShort();
    Routine KeepWarningUntilMatchEnds();

    void MuffleSounds(bool muffle);

    RoutineHandle m_autoplayTutorial;
};
