#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"

#include "app/profile/SpindleSettingManager.h"
#include "battle/BattleReports.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleModeUtil_R58.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/core/Format.h"
#include "engine/system/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/tweens/UITweenController.h"

static constexpr char kSpeedBlock[] = "SpeedupR58", kAutoBlock[] = "AutoplayR58", kAutoTap[] = "AutoplayR58_Step3_HandTapON";

DESCRIBE(AutoPlayAndSpeedUpUI_R58)
{
    TEMPLATE("Prefabs/Battle/SpeedButton");
    FIELDS(mainButton, lockIcon, statusTxt, autoplayMess, showAutoplayMess, hideAutoplayMess, inactiveSpr, speedActiveSpr, autoActiveSpr,
        tooltipHolder, glow, animShaking, animPress, buttonCollider)
    BUTTONS(OnClickButton)
}

static bool IsTaught(const char* block)
{
    return !TutorialController::HasInstance() || TutorialController::Instance()->IsBlockComplete(block);
}
static bool IsSame(float a, float b) { return std::abs(a - b) < 0.001f; }
static std::string SpeedText(float speed) { return "X" + Fraction(speed); }

// A player who lets the game play may leave the device alone.
static void KeepScreenOn(bool on) { Device::Settings().sleepTimeout = on ? -1 : 30; }

// ---- Set-up

void AutoPlayAndSpeedUpUI_R58::SetUpForAutoplay(const Ptr<PlayerAutoPlayInfo>& info, DisplayType display)
{
    autoPlayInfo = info;
    Populate(UIType::AutoPlay, display);
}
void AutoPlayAndSpeedUpUI_R58::SetUpForSpeedup(const Ptr<PlayerSpeedUpInfo>& info, DisplayType display)
{
    speedUpInfo = info;
    Populate(UIType::SpeedUp, display);
}

bool AutoPlayAndSpeedUpUI_R58::IsUnlocked() const
{
    return currentType == UIType::SpeedUp ? speedUpInfo && speedUpInfo->isUnlocked : autoPlayInfo && autoPlayInfo->isUnlocked;
}

void AutoPlayAndSpeedUpUI_R58::Populate(UIType type, DisplayType display)
{
    currentType = type;
    displayType = display;
    const bool isSpeed = type == UIType::SpeedUp;
    GetObject().SetName(isSpeed ? "SpeedUpUI_R58" : "AutoPlayUI_R58");
    mainButton->GetObject().SetName(std::string(isSpeed ? SPEEDUP_ICON_NAME : AUTOPLAY_ICON_NAME));
    buttonCollider->SetName(std::string(isSpeed ? SPEEDUP_SPRITE_NAME : AUTOPLAY_SPRITE_NAME));
    Switch(lockIcon, !IsUnlocked());
    mainButton->SetInteractable(display != DisplayType::Intro);
    if (display == DisplayType::Battle) TurnOnOffCollider(true);
    isSpeed ? PopulateSpeed() : PopulateAutoPlay();
    UpdateButtonFrame();
}

void AutoPlayAndSpeedUpUI_R58::PopulateSpeed()
{
    curSpeed = CalculateSpeedUpValue();
    ShowSpeed();
    if (!IsSame(curSpeed, 1)) WaitForTurn();
}

void AutoPlayAndSpeedUpUI_R58::PopulateAutoPlay()
{
    Write(statusTxt, ZQXLocalization::Get("!!R58_AUTO_PLAY_LABEL"));
    isAutoPlay = IsTaught(kAutoBlock) && SpindleSettingManager::Saved().AutoPlay;
    if (!IsTaught(kAutoBlock) && SpindleSettingManager::Saved().AutoPlay) SpindleSettingManager::SetSetting("auto_play", false);
    KeepScreenOn(isAutoPlay);
    if (displayType == DisplayType::Battle) {
        if (const Ref<LKGame_R50>& game = LKGame_R50::Instance()) game->isAutoPlay = isAutoPlay;
        WaitForTurn();
        isAutoReady = isAutoPlay;
    }
    const bool isShown = displayType == DisplayType::Intro || (displayType == DisplayType::Battle && isAutoPlay);
    isShown ? DisplayAutoPlayMessage() : Switch(autoplayMess, false);
}

void AutoPlayAndSpeedUpUI_R58::OnDestroyed()
{
    if (const Ref<LKGame_R50>& game = LKGame_R50::Instance())
        game->SwitchTurnDoneCallback -= Bind(this, &AutoPlayAndSpeedUpUI_R58::ActionAfterSwitchTurn);
}

// ---- Presses

void AutoPlayAndSpeedUpUI_R58::OnClickButton()
{
    if (const Ref<BattleHudControllerUI_R50>& display = BattleHudControllerUI_R50::Instance()) display->CloseAllSSInfoPopup();
    if (animPress) animPress->Play("AN_Pressed");
    if (!IsUnlocked()) {
        const PlayerLeagueConfig& leagues = PlayerLeagueConfigDataManager::Instance();
        const bool isSpeed = currentType == UIType::SpeedUp;
        return ShowTooltip(Format(ZQXLocalization::Get(isSpeed ? "!!R58_SPEED_UP_LEAGUE_UNLOCK" : "!!R58_AUTO_PLAY_LEAGUE_UNLOCK"),
            isSpeed ? leagues.SpeedUpUnlockLevel : leagues.AutoPlayUnlockLevel));
    }
    currentType == UIType::SpeedUp ? ClickSpeed() : ClickAutoPlay();
    UpdateButtonFrame();
}

void AutoPlayAndSpeedUpUI_R58::ClickSpeed()
{
    if (!IsTaught(kSpeedBlock) && !TutorialController::Instance()->IsBlockActive(kSpeedBlock))
        return ShowTooltip(ZQXLocalization::Get("!!BATTLE_BUTTON_TO_BE_TAUGHT"));
    if (TFUtils::EpochTime() < m_readyAt) return ShowTooltip(ZQXLocalization::Get("!!R58_SPEEDUP_PREPARING"));
    m_readyAt = TFUtils::EpochTime() + MiscParams::Instance().SpeedUpCooldown;
    curSpeed = GetNextSpeedAmount();
    ShowSpeed();
    CallSpeedUpLogic(false);
}

void AutoPlayAndSpeedUpUI_R58::ClickAutoPlay()
{
    if (displayType == DisplayType::Prematch) {
        isAutoPlay = !isAutoPlay;
        return SpindleSettingManager::SetSetting("auto_play", isAutoPlay);
    }
    HideAutoPlayMessage();
    if (!IsTaught(kAutoBlock) && !TutorialController::Instance()->IsStateActive(kAutoTap))
        return ShowTooltip(ZQXLocalization::Get("!!BATTLE_BUTTON_TO_BE_TAUGHT"));
    if (TFUtils::EpochTime() < m_readyAt) {
        ShowTooltip(ZQXLocalization::Get("!!R58_AUTOPLAY_PREPARING"));
    } else {
        m_readyAt = TFUtils::EpochTime() + MiscParams::Instance().AutoPlayCooldown;
        const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
        const Ref<BattleEventManager>& sequencer = BattleEventManager::Instance();
        if ((session && session->isSendingMessage) || (sequencer && sequencer->isProcessingActions))
            ShowTooltip(ZQXLocalization::Get(isAutoPlay ? "!!R58_AUTO_PLAY_OFF_TOOLTIP" : "!!R58_AUTO_PLAY_ON_TOOLTIP"));
        CallAutoPlayLogic(false);
    }
    KeepScreenOn(isAutoPlay);
}

// ---- Auto-play

void AutoPlayAndSpeedUpUI_R58::CallAutoPlayLogic(bool isInit)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!isInit) {
        isAutoPlay = !isAutoPlay;
        if (game) {
            game->isAutoPlay = isAutoPlay;
            game->cachedPauseAutoPlay = false; // the player has decided anew
        }
        SpindleSettingManager::SetSetting("auto_play", isAutoPlay);
    }
    if (game) game->StopAutoPlayRequestRoutine();
    LKAnalyticsManager::OnAutoPlayStateChange(isAutoPlay);

    // Later ones are asked for by the session, each time that a turn has been shown.
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    const Ref<PZGameUI_R50>& puzzle = PZGameUI_R50::Instance();
    const bool isSwapping = puzzle && puzzle->IsSwapingGems();
    if (!isAutoReady || isSwapping || !session || !session->isFinishedProcessAllAction || !session->MayPlayForUser()) return;
    if (BattleHudControllerUI_R50::HasInstance()) BattleHudControllerUI_R50::Instance()->CallOffChoice();
    session->SendEventMessage(UserActions::UseAutoPlay, std::string());
}

void AutoPlayAndSpeedUpUI_R58::WaitForTurn()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game || displayType != DisplayType::Battle) return;
    const Callback<int> onTurn = Bind(this, &AutoPlayAndSpeedUpUI_R58::ActionAfterSwitchTurn);
    if (!game->SwitchTurnDoneCallback.Contains(onTurn)) game->SwitchTurnDoneCallback += onTurn;
}

void AutoPlayAndSpeedUpUI_R58::ActionAfterSwitchTurn(int)
{
    LKGame_R50::Instance()->SwitchTurnDoneCallback -= Bind(this, &AutoPlayAndSpeedUpUI_R58::ActionAfterSwitchTurn);
    if (currentType == UIType::SpeedUp) {
        CallSpeedUpLogic(true);
    } else {
        if (isAutoPlay && isAutoReady) HideAutoPlayMessage();
        isAutoReady = true;
    }
    UpdateButtonFrame();
}

// ---- Speed. There is the one that all may have, and a higher one for owners of certain flags.

float AutoPlayAndSpeedUpUI_R58::CalculateSpeedUpValue()
{
    const float saved = SpindleSettingManager::Saved().SpeedUp;
    if (!IsTaught(kSpeedBlock)) {
        if (saved > 1) SpindleSettingManager::SetSetting("speed_up", 1);
        return 1;
    }
    const float base = MiscParams::Instance().SpeedUpUnlockValue;
    if (IsSame(saved, base)) return base;
    if (saved < base) return 1;
    return std::max(base, BattleModeUtil_R58::GetMaximumSpeedUpFromFlagBoost(1, BattleModeSpecific::None));
}

float AutoPlayAndSpeedUpUI_R58::GetNextSpeedAmount() const
{
    const float base = MiscParams::Instance().SpeedUpUnlockValue;
    const float withFlags = BattleModeUtil_R58::GetMaximumSpeedUpFromFlagBoost(1, BattleModeSpecific::None);
    if (IsSame(curSpeed, 1)) return base;
    return IsSame(curSpeed, base) && withFlags > base && !IsSame(withFlags, base) ? withFlags : 1;
}

void AutoPlayAndSpeedUpUI_R58::ShowSpeed()
{
    const float limit = speedUpInfo && speedUpInfo->configData ? speedUpInfo->configData->speedUpLimit : 1;
    curSpeed = std::clamp(curSpeed, 1.0f, std::max(limit, 1.0f));
    LKAnalyticsManager::OnSpeedUpValueChange(curSpeed);
    Write(statusTxt, SpeedText(curSpeed));
}

void AutoPlayAndSpeedUpUI_R58::CallSpeedUpLogic(bool isInit)
{
    if (!isInit) SpindleSettingManager::SetSetting("speed_up", curSpeed);
    if (const Ref<LKGame_R50>& game = LKGame_R50::Instance()) game->ChangeSpeed(curSpeed);
}

// ---- Looks

void AutoPlayAndSpeedUpUI_R58::UpdateButtonFrame()
{
    const bool isSpeed = currentType == UIType::SpeedUp, isOn = isSpeed ? curSpeed > 1 : isAutoPlay;
    if (const Ref<Image> face = mainButton->GetComponent<Image>())
        face->SetSprite(!isOn ? inactiveSpr : isSpeed ? speedActiveSpr : autoActiveSpr);
    Switch(glow, isOn);
}

void AutoPlayAndSpeedUpUI_R58::DisplayAutoPlayMessage()
{
    Write(autoplayMess, ZQXLocalization::Get(displayType == DisplayType::Intro ? "!!R58_AUTO_PLAY_ON" : "!!R58_AUTO_PLAY_ACTIVE"));
    Switch(autoplayMess, true);
    PlayTween(showAutoplayMess);
}

void AutoPlayAndSpeedUpUI_R58::HideAutoPlayMessage()
{
    if (!autoplayMess || !autoplayMess->GetObject().IsActive() || !hideAutoplayMess) return;
    hideAutoplayMess->PlayWithCallback(Bind(this, [](AutoPlayAndSpeedUpUI_R58& self) { Switch(self.autoplayMess, false); }));
}

void AutoPlayAndSpeedUpUI_R58::ShowTooltip(const std::string& text)
{
    UIToolTipController::Instance()->Show(
        tooltipHolder, {.tailDirection = UIToolTipController::TailDirection::Left, .timeout = 2.5f}, text);
}

void AutoPlayAndSpeedUpUI_R58::Shake()
{
    if (animShaking) animShaking->Play("AN_GN_RG_LockShake_01");
}

void AutoPlayAndSpeedUpUI_R58::TurnOnOffCollider(bool active)
{
    m_wait.Stop();
    m_wait = StartRoutine(IE_WaitToSetButtonState(active));
}
Routine AutoPlayAndSpeedUpUI_R58::IE_WaitToSetButtonState(bool active)
{
    co_await NextFrame();
    buttonCollider->SetActive(active);
    mainButton->SetInteractable(!active);
}
