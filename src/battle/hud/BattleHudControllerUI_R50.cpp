#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeague.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/board/BattleScoreProgressHUD_R49.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/hud/AbilityHelp_R50.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/hud/BattleTeamInActionControllerR53.h"
#include "battle/hud/BattleVFXContainerScript.h"
#include "battle/hud/BossBreakerStateManager.h"
#include "battle/hud/DamageIndicator.h"
#include "battle/hud/GemDamageIndicator.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/hud/ScoutBoss_Teammate_UIManager.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleModeUtil_R58.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "core/EngineExtensions.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/SeasonEvents.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "store/StoreEvents.h"
#include "store/vip/VIPLevelsData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Hud = BattleHudControllerUI_R50;

static constexpr float kRoomForScore = 15; // units by which the buttons make room for the bar of a scored battle

DESCRIBE(BattleHudControllerUI_R50)
{
    SCENE("BattleScene_R50");
    // The whole
    FIELDS(pinMeter, TextToFitScale, showWrestlerFightFade, hideWrestlerFightFade, FFBrawlTimerObject, FFBrawlTimerText, FFBrawlHelpText,
        battleScoreProgressGO, battleScoreProgressScript, autoAndSpeedTemplate, speedupNode, autoplayNode, barActionTimerSection,
        playerBossbreakerSection, nextBossAttackSection, lootGemCounterSection, abilityTray_Opponent, lootGemCouterCanvasGroup,
        factionWarPointCanvasGroup, abilityTrayOppCanvasGroup, VictorySpawnPoint, critFrameTf)
    // Banners
    FIELDS(GameStartBannerTween, PlayerTurnBannerShow, OpponentTurnBannerShow, crowdLoopSound, prb_WinningConditionFX, YouWinBannerTween,
        YouLoseBannerTween)
    // Portraits
    FIELDS(RPSAdvantageTemplate, RPSAdvantageTemplate_lowres, healthBarNotchTemplate, healthBarNotchIconTemplate, HeroPortraits,
        showHealthCriticalTweens, hideHealthCriticalTweens, opponentSwitchHideTween, opponentSwitchShowTween, playerSwitchHideTween,
        playerSwitchShowTween, opponentSwitchCounters, playerSwitchCounters, opponentPartnerReadyShowTweens, opponentPartnerReadyHideTweens,
        playerPartnerReadyShowTweens, playerPartnerReadyHideTweens, playerPartnerReadyShowTweensPt2, opponentInfoSection, TagReadySound,
        opponentXStamptedAnimator, playerXStamptedAnimator)
    // Moves and gems
    FIELDS(AbilityTrays, FillBarTickSpeed, PlayerAbilityTrayShow, OpponentAbilityTrayShow, FX_Color_List, GemModifierTriggerFXList,
        AttackFlyFXTemplate, AttackFinishFXTemplate, FlyAddVipTemplate, ComboCounters, GemCounters, GemDamageTemplate,
        WrestlerDamageIndicatorTemplate, WrestlerDamageIndicatorParents, consumButton, consumEmptyPrompt, consumTileParents,
        consumTileTemplate)
    // Pins and submissions
    FIELDS(PinCounterScaleTween, showPinnedIconTween, hidePinnedIconTween, hidePinnedIconTween_MatchOver, showLadderStateTween,
        hideLadderStateTween, showSubmissionMessageTween, hideSubmissionMessageTween, pinnedIcon, pinnedIconInfo, pinnedIcon_Ladder,
        pinnedIconDefensiveOffset, pinnedIconLadderDefensiveOffset, pinnedDamageModifierParent, pinnedDamageTemplate, pinnedMessage,
        pinnedCounter, turnCounter, pinnedDamageLeft, pinnedCounter_Ladder, turnCounter_Ladder, submissionCounter, SubmissionMessageText,
        pinnedImage, pinnedImage_Ladder, submissionImage, refereeKickoutImage, refereeKickoutSprite1, refereeKickoutSprite2, TurnCounterBig,
        pinCountSounds)
    // Pause and rules
    FIELDS(iconPauseImage, iconPauseGlowImage, iconInfoImage, SettingIcon, pauseButton, masterMixer, icon_RulesBG, icon_Rules,
        icon_RulesPersistent, icon_RulesDefeatAll, icon_RulesSurvival, icon_RulesScoringMatch, ironManHUD, survivalHUD, survivalTagTeamHUD,
        gauntletHUD, cageMatchHUD, iQuitMatchHUD, hardcoreMatchHUD, ironManScores, cageMatchStateLabels, ironManTurnCounter,
        survivalTurnCounter, gemBoardBackgroundImage, survivalHUDTransparentBG, pinMeterBannedIcon, hardcoreWeaponIcon,
        survivalGemBoardBackgroundColor, survivalTooltip, gauntletOpponentTiles, gauntletPortraits, gauntletDefeatedTweens,
        gauntletActiveTweens, gauntletUnknownPortraitSprite, wgtTimer)
    // Loot
    FIELDS(healthCountdownLootIconTemplate, healthCountdownLootIconTemplateVIP, healthCountdownFxTemplate, healthCountdownLootIconParent,
        healthCountdownLootIconParentVIP, healthCountdownTween, healthCountdownDoneTween, healthCountdownTweenVip,
        healthCountdownDoneTweenVip, hideFlashLootTween, pulseLootTween, LootFlySound)
    // The faction's boss
    FIELDS(root, bossShieldAppliedVFX, bossShieldProgressBarSection, glowBossShieldVFX, breakBossShieldVFX, bossShieldBarCanvasGroup,
        nextBossAttackTooltip, nextBossAttackArrow, nextMoveExplodeEffect, nextBossAttackTooltipManager, moveTypeImage, currentMoveImage,
        nextMoveImage, playerActionProgressBar, bossActionProgressBar, BossShieldFGImage, bossShieldGem, damageValueText, playerActionText,
        bossActionText, bossShieldText, bossShieldTurnCountText, nextMoveAnimator, breakBossShieldAnimator, SFXBossMoveIsUsed,
        playerActionSection, bossActionSection, oldPinMeterSection, bossBreakerActiveVFX, bossBreakerTeammateActiveVFX,
        bossBreakerDamageVFX, playerBossbreakerImage, playerBossbreakerTimerProgressImage, playerBossbreakerGrayImage,
        requestedTextMaskSection, playerBossbreakerFullVFX, playerBossbreakerRequestedVFX, bossBreakerRequestArrow,
        playerBossbreakerTimerText, playerBossbreakerAnimator, SFXBossbreakerRequest, SFXBossbreakerIsUsed, SFX_TeammateUsingBossbreaker)
    FIELDS(bossBreakerCenterVFXRoot, bossBreakerPlayerPotraitTargetVFX, bossBreakerAbilityTrayTargetVFX, bossBreakerChargeTargetVFX,
        bossBreakerTimerBarTargetVFX, bossBreakerShieldTargetVFX, teammateListUIManager, factionWarPointSection, teammateDealDamageVfx,
        dealDamageVfxRoot)
    FIELDS(GemInfoShowSound, GemInfoHideSound)
    OPTIONAL_FIELDS(mainhideSound, lpFinishSound, evolveUIShowSound, FlyTime, damageLabels, damageLabels_PinMeter, damageLabels_HealthBar,
        damageLabels_Ladder)
    BUTTONS(OnClickPause, OnClickConsumables, PlayerTagClicked1, PlayerTagClicked2, OpponentTagClicked1, OpponentTagClicked2,
        OnClickPortrait, OpenSurvivalTooltip, CloseSurvivalTooltip, CheckCloseSurvivalTooltip, OnClickNextBossAttackButton,
        OnClickPlayerBossbreakerButton)
    OPERATIONS(SetMusicFilter, SetSFXFilter)
    HOLDS(showDamageQueue)
}
DESCRIBE(BattleHudControllerUI_R50::GemModifierTriggerFXTemplateInfo) { FIELDS(templates, placement, eulerAngles) }
DESCRIBE(BattleHudControllerUI_R50::GemModifierTriggerFXInfo) { FIELDS(templates) }
DESCRIBE(BattleHudControllerUI_R50::ComboCounterInfo) { FIELDS(tweenControllers, hideTweenController, label) }

// ---- From the scene to the first turn

Hud::BattleHudControllerUI_R50()
    : FX_Color_List{{0, 1, 1, 1}, {0, 0, 0, 1}, {1, 0, 0, 1}, {0, 0, 1, 1}, {0, 1, 0, 1}, {1, 0.92156863f, 0.015686275f, 1}, {1, 0, 1, 1},
          {0.5f, 0.5f, 0.5f, 1}, {0, 1, 1, 1}},
      bossBreakerStateManager(New<BossBreakerStateManager>())
{
}
Hud::~BattleHudControllerUI_R50() = default;

void Hud::OnCreated()
{
    Singleton::OnCreated();
    lkGame = LKGame_R50::Instance();
    mUseLowVFX = ZQXLODManager::IsLowEndDevice();
    LoadVFXTemplates();
    for (Ref<SceneObject>* effect :
        {&GemDamageTemplate, &AttackFlyFXTemplate, &AttackFinishFXTemplate, &RPSAdvantageTemplate, &RPSAdvantageTemplate_lowres})
        *effect = ZQXTemplateManager::FixPrefab(*effect);
    if (WrestlerDamageIndicatorTemplate) ZQXTemplateManager::FixPrefab(&WrestlerDamageIndicatorTemplate->GetObject());
    for (const GemModifierTriggerFXInfo& modifier : GemModifierTriggerFXList)
        for (const GemModifierTriggerFXTemplateInfo& effect : modifier.templates)
            for (const Ref<SceneObject>& one : effect.templates) ZQXTemplateManager::FixPrefab(one);
    battleEnded = isShowingSetupScreen = false;
    numGetMatchResultRetry = 0;
}

void Hud::LoadVFXTemplates()
{
    const Ref<SceneObject> container = ZQXResourceManager::LoadTemplate("VFX/BattleVFX_Container");
    if (container) vfx_script = EngineExtensions::InstantiateAsChild(&GetObject(), container)->GetComponent<BattleVFXContainerScript>();
    if (vfx_script && !mUseLowVFX) GemMatchFXTemplateList = List<Ref<SceneObject>>(vfx_script->pathsGemMatchHirezTemplate.size());
    StartRoutine(PrepareEffects());
}

void Hud::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::didFinishSubVipAnimation, &Hud::DidFinishSubVipAnimation);
    Follow(this, ICMultiplayerEvent::onLeagueDataUpdated, &Hud::UnlockSpeedButtons);
    AddListener<CommonActions>({{CommonActions::NetworkReachabilityChanged,
        Bind(this, [](Hud& self, const BusMessage& message) { self.OnNetworkReachabilityChanged(message.data); })}});
}

// Whether the player's VIP level adds a box of its own to the loot of this battle.
void Hud::ReadVipLoot()
{
    if (!PlayerInfoScript::HasInstance()) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<VIPLevelsData> level = player.currentVipLevel();
    player.isCanShowVip =
        level && player.HaveSubsOrVipActive() &&
        (state.IsPVP ? level->IsContainsLootBoxMatchType(QuestLineEnum::PvP)
                     : state.CurrentActiveQuestChapter && level->IsContainsLootBoxMatchType(state.CurrentActiveQuestChapter->QuestLine()));
}

void Hud::OnFirstFrame()
{
    ReadVipLoot();
    abilityFillAmountScale = 1;
    if (pinnedIcon) origPinnedIconPosition = pinnedIcon->GetTransform().GetLocalPosition();
    if (pinnedIcon_Ladder) origPinnedIconLadderPosition = pinnedIcon_Ladder->GetTransform().GetLocalPosition();
    PrepareGemDamage();
    BackButtonManager::Listen(Bind(this, &Hud::OnBackButton));
    SetBackgroundForLOD();

    const Ptr<ChapterData> chapter = PlayerInfoScript::HasInstance() ? PlayerInfoScript::State().CurrentActiveQuestChapter : nullptr;
    isNewPVER46 = chapter && chapter->IsTicketedEventR46();
    const bool isScored = isNewPVER46 && BattleScoreManager::IsScoringMatch();
    Switch(battleScoreProgressGO, isScored);
    if (isScored) InitScoreProgress();
    playThrowAnimFlag = false;
}

// One unseen number, so that the first hit of the battle does not wait for its letters.
void Hud::PrepareGemDamage()
{
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    if (!GemDamageTemplate || !lkGame || lkGame->disableFX) return;
    gemDamageIndicator = GemDamageTemplate->GetComponent<GemDamageIndicator>();
    if (!gemDamageIndicator || !board) return;
    const Ref<GemDamageIndicator> copy = EngineExtensions::InstantiateAsChild(&board->GetObject(), gemDamageIndicator);
    if (copy->label) {
        copy->label->SetText("0123456789");
        copy->label->SetColor({0, 0, 0, 0});
    }
    if (copy->outline) copy->outline->SetEffectColor({0, 0, 0, 0});
}

void Hud::Init()
{
    SetupSubmissionBlock();
    if (LKGame_R50::IsInTutorialQuest()) DestroyPauseMenu();
    if (PlayerInfoScript::HasInstance() && PlayerInfoScript::State().IsFactionFeud) Switch(FFBrawlTimerObject, true);
    EnableTextToFitScale(false);
    for (const List<Ref<Text>>& labels : {damageLabels, damageLabels_PinMeter, damageLabels_HealthBar, damageLabels_Ladder})
        for (const Ref<Text>& label : labels) {
            Write(label, "");
            Switch(label, false);
        }
    Switch(pinnedMessage, false);
    Switch(pinnedImage, false);
    Switch(pinnedCounter, false);
    if (pinMeter) pinMeter->Init();
    if (BattleConnectionManager_R50::IsBossBattleMode()) {
        ShowSectionBattleUI_R53();
        InitBossBreakerUI();
    } else {
        ShowOldSectionBattleUI();
    }
    StartRoutine(InitGemColors());
    PopulateButtonPauseRules();
    PopulateAutoPlayAndSpeedUp();
}

void Hud::ShowBossSections(bool show)
{
    for (const Ref<SceneObject>& section : {barActionTimerSection, playerBossbreakerSection, nextBossAttackSection}) Switch(section, show);
    Switch(lootGemCounterSection, !show);
    for (const Ref<CanvasGroup>& group : {lootGemCouterCanvasGroup, factionWarPointCanvasGroup, abilityTrayOppCanvasGroup})
        if (group) group->SetAlpha(show ? 0 : 1);
}

void Hud::ShowSectionBattleUI_R53()
{
    ShowBossSections(true);
    InputLock::LockBattle();
}

void Hud::ShowOldSectionBattleUI() { ShowBossSections(false); }

void Hud::EnableBattleHudCanvas(bool enable)
{
    if (const Ref<Canvas> canvas = GetComponent<Canvas>()) canvas->SetComponentEnabled(enable);
    if (const Ref<CanvasScaler> scaler = GetComponent<CanvasScaler>()) scaler->SetComponentEnabled(enable);
}

void Hud::EnableTextToFitScale(bool enable)
{
    for (const Ref<SceneObject>& object : TextToFitScale) Switch(object, enable);
}

void Hud::SetBackgroundForLOD()
{
    const Ref<SceneObject> ring = mUseLowVFX ? FindObject("/UI_Battle_HUD/Background_Ring") : nullptr;
    if (!ring) return;
    for (const Ref<SceneObject>& part : ring->Children())
        if (part->GetName() != "Ring_Color") part->SetActive(false);
}

void Hud::InitScoreProgress()
{
    if (battleScoreProgressScript) battleScoreProgressScript->Init();
}

void Hud::OnDestroyed()
{
    SetMusicFilter(22000); // Hz; a match may end while its help muffles all sounds
    SetSFXFilter(22000);
    BackButtonManager::StopListening(Bind(this, &Hud::OnBackButton));
    if (currentBossBreakerStateUI)
        currentBossBreakerStateUI->onProgressChanged -= Bind(this, &Hud::CurrentBossBreakerStateUI_onProgressChanged);
    Singleton::OnDestroyed();
}

// ---- Frames

void Hud::OnFrame()
{
    const List<Touch>& touches = Input::Touches();
    if (touches.size() == 1 && (touches[0].phase == TouchPhase::Began || touches[0].phase == TouchPhase::Ended))
        CheckRaycastValid(touches[0].position, touches[0].id, touches[0].phase == TouchPhase::Ended);
    if (!shouldStopUpdate) {
        UpdateBannerQueue();
        timeCounter += Clock::GameDelta();
        if (timeCounter > COUNTER_INTERVAL) {
            timeCounter = 0;
            UpdateBrawlTimer();
        }
        const Ref<SimplePopupController> popups = SimplePopupController::Instance();
        if (lkGame && lkGame->matchOverPauseLock && popups)
            for (size_t i = popupsToClose.size(); i-- > 0;)
                if (popups->RemovePopup(popupsToClose[i])) popupsToClose.RemoveAt(i);
        bossBreakerStateManager->Update();
    }
    if (lkGame && !lkGame->isMatchOver && shouldCountDownPlayerTime && BattleConnectionManager_R50::IsBossBattleMode())
        StepPlayerActionTime();
}

void Hud::ClosePopupWhenMatchOver(const Ptr<SimplePopupController::PopupData>& popup) { popupsToClose.Add(popup); }

void Hud::UpdateBrawlTimer()
{
    const Ref<FactionFeudManager> feuds = FactionFeudManager::Instance();
    if (!FFBrawlTimerObject || !FFBrawlTimerObject->IsActive() || !feuds || !feuds->curFactionFeud) return;
    if (feuds->warTimeLeftInFeud() > 0) return Write(FFBrawlTimerText, feuds->warTimeLeftInFeudInString());
    Write(FFBrawlTimerText, ZQXLocalization::Get("!!ENDED"));
    if (FFBrawlTimerText) FFBrawlTimerText->SetColor({1, 0, 0, 1});
    Write(FFBrawlHelpText, ZQXLocalization::Get("!!FF_BRAWL_TIMER_HELP_ENDED"));
}

bool Hud::GetTeammateConnectionState() const { return teammateListUIManager && teammateListUIManager->IsAnyoneConnected(); }

void Hud::FadeOutWrestlerFight() { PlayTween(showWrestlerFightFade); }
void Hud::FadeInWrestlerFight() { PlayTween(hideWrestlerFightFade); }

// ---- Auto-play and speed

template <class Info>
static bool IsOffered(const Ptr<Info>& info, bool (BattleModeConfigData::*isEnabled)() const)
{
    return info && info->configData && ((*info->configData).*isEnabled)();
}
static bool IsOffered(const Ptr<PlayerAutoPlayInfo>& info) { return IsOffered(info, &BattleModeConfigData::isAutoPlayEnable); }
static bool IsOffered(const Ptr<PlayerSpeedUpInfo>& info) { return IsOffered(info, &BattleModeConfigData::isSpeedUpEnable); }

// The bar of a scored battle lies where the buttons would be.
void Hud::PopulateAutoPlayAndSpeedUp()
{
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) return;
    const bool isRaised = isNewPVER46 && BattleScoreManager::Instance() && battleScoreProgressGO && battleScoreProgressGO->IsActive();
    auto make = [&](const Ref<Transform>& node) -> Ref<AutoPlayAndSpeedUpUI_R58> {
        if (!autoAndSpeedTemplate || !node) return nullptr;
        const Ref<AutoPlayAndSpeedUpUI_R58> made =
            Instantiate(autoAndSpeedTemplate, &node->GetObject())->GetComponent<AutoPlayAndSpeedUpUI_R58>();
        if (made && isRaised) EngineExtensions::AddLocalPositionY(*node, kRoomForScore);
        return made;
    };
    autoplayInfo = BattleModeUtil_R58::GetPlayerAutoPlayInfo(BattleModeSpecific::None);
    if (IsOffered(autoplayInfo)) {
        autoplayUI = make(autoplayNode);
        if (autoplayUI) autoplayUI->SetUpForAutoplay(autoplayInfo, AutoPlayAndSpeedUpUI_R58::DisplayType::Battle);
    }
    speedupInfo = BattleModeUtil_R58::GetPlayerSpeedUpInfo(BattleModeSpecific::None);
    if (IsOffered(speedupInfo)) {
        speedupUI = make(speedupNode);
        if (speedupUI) speedupUI->SetUpForSpeedup(speedupInfo, AutoPlayAndSpeedUpUI_R58::DisplayType::Battle);
    }
    if (isRaised && autoplayUI) EngineExtensions::AddLocalPositionX(battleScoreProgressGO->GetTransform(), kRoomForScore);
    if (!PlayerInfoScript::League().currentPlayerLeague->Form) PlayerInfoScript::League().GetLeagueData(/*isForce=*/true);
}

// Whoever goes straight from the start into a match is there before his league, which opens the buttons.
void Hud::UnlockSpeedButtons()
{
    using enum AutoPlayAndSpeedUpUI_R58::DisplayType;
    if (autoplayUI && !autoplayInfo->isUnlocked) {
        autoplayInfo = BattleModeUtil_R58::GetPlayerAutoPlayInfo(BattleModeSpecific::None);
        autoplayUI->SetUpForAutoplay(autoplayInfo, Battle);
    }
    if (speedupUI && !speedupInfo->isUnlocked) {
        speedupInfo = BattleModeUtil_R58::GetPlayerSpeedUpInfo(BattleModeSpecific::None);
        speedupUI->SetUpForSpeedup(speedupInfo, Battle);
    }
}

void Hud::CheckRaycastValid(Vector2 position, int finger, std::optional<bool> isTouchEnded)
{
    const RayHit hit = EventSystem::Current().RayCast(position); // what lies over a button keeps the finger from it
    const std::string_view name = hit ? std::string_view(hit.object->GetName()) : "";
    const Ref<AutoPlayAndSpeedUpUI_R58> button = name == AutoPlayAndSpeedUpUI_R58::SPEEDUP_SPRITE_NAME    ? speedupUI
                                                 : name == AutoPlayAndSpeedUpUI_R58::AUTOPLAY_SPRITE_NAME ? autoplayUI
                                                                                                          : nullptr;
    if (!button) return;
    if (isTouchEnded == false) {
        touchIdTracker = finger;
    } else if (!isTouchEnded || touchIdTracker == finger) {
        touchIdTracker = TOUCH_ID_TRACKER;
        button->OnClickButton();
    }
}

void Hud::LockSpeedButtons()
{
    for (const Ref<AutoPlayAndSpeedUpUI_R58>& button : {speedupUI, autoplayUI})
        if (button) button->TurnOnOffCollider(false);
}

// One lesson is enough for a match. It waits for another turn while the pause menu covers the buttons.
static std::string s_taughtIn;

bool Hud::ShouldShowSpeedupTutorial()
{
    const Ref<TutorialController> tutorials = TutorialController::Instance();
    if (!NewbieModularFTUEController::IsModularFTUECompleted() || !tutorials || !IsOffered(speedupInfo) || !speedupInfo->isUnlocked)
        return false;
    if (BattlePauseController::PauseMenuOpen) return false;
    if (tutorials->IsBlockComplete("SpeedupR58") || !tutorials->StartTutorialBlock("SpeedupR58")) return false;
    s_taughtIn = PlayerInfoScript::State().battle_id;
    LockSpeedButtons();
    return true;
}

bool Hud::ShouldShowAutoplayTutorial()
{
    const Ref<TutorialController> tutorials = TutorialController::Instance();
    if (!NewbieModularFTUEController::IsModularFTUECompleted() || !tutorials || !IsOffered(autoplayInfo) || !autoplayInfo->isUnlocked)
        return false;
    if (BattlePauseController::PauseMenuOpen) return false;
    const std::string& battle = PlayerInfoScript::State().battle_id;
    if (tutorials->IsBlockComplete("AutoplayR58") || (!battle.empty() && s_taughtIn == battle)) return false;
    m_autoplayTutorial.Stop();
    m_autoplayTutorial = StartRoutine(IE_WaitToStartAutoplayTut());
    return true;
}

Routine Hud::IE_WaitToStartAutoplayTut()
{
    co_await Until([] { return !TutorialController::IsTeaching() && !BattlePauseController::PauseMenuOpen; });
    if (TutorialController::HasInstance() && TutorialController::Instance()->StartTutorialBlock("AutoplayR58")) LockSpeedButtons();
}

// ---- The network

void Hud::OnNetworkReachabilityChanged(const Any& change)
{
    const Value* states = change.Try<Value>();
    if (states && (*states)["oldState"].To<int>() == 0 && (*states)["newState"].To<int>() != 0) HidePauseMenu();
}
