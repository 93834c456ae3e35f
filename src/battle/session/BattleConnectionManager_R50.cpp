#include "battle/session/BattleConnectionManager_R50.h"

#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/BattleReports.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/net/WebSocket.h"
#include "engine/system/Clock.h"
#include "net/SQSettings.h"
#include "tutorial/TutorialController.h"
#include "ui/text/LoadingTextController_R33.h"

DESCRIBE(BattleConnectionManager_R50)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    HOLDS(mWebSocket)
}

void BattleConnectionManager_R50::OnCreated()
{
    Singleton::OnCreated();
    using Self = BattleConnectionManager_R50;
    AddListener<ServerActions>({{ServerActions::Connect, Bind(this, &Self::OnRequestConnectToServer)},
        {ServerActions::ReceiveClose, Bind(this, &Self::OnRequestCloseConnection)}});
    AddListener<CommonActions>({{CommonActions::NetworkReachabilityChanged, Bind(this, &Self::OnNetworkReachabilityChanged)}});
    ListenToIntents();
    isUsingLocalServer = !SQSettings::LOCAL_BATTLE_URL().empty();
    if (isUsingLocalServer) localServerAddress = SQSettings::LOCAL_BATTLE_URL();
}

bool BattleConnectionManager_R50::IsBossBattleMode() { return HasInstance() && Instance()->battleType == BattleType::BossMode; }
bool BattleConnectionManager_R50::IsInBattleScene() { return SceneFlowManager::InBattleScene(); }

void BattleConnectionManager_R50::ResetVariables()
{
    constexpr double kUntilIdle = 300; // s, until the server tells
    StopRoutines();
    mWebSocket = nullptr;
    static_cast<BattleSession&>(*this) = {};
    timeToForceQuit = Clock::Real() + kUntilIdle;
    timeToForceQuitBossBattle = MiscParams::Instance().FBReconnectGracePeriod;
    isConnectingToServer = false;
    battleState = BattleState::Invalid;
    InputLock::isProcessingBattleActionData = false;
}

void BattleConnectionManager_R50::TrackBattleEvent(const std::string& name, const std::string& data)
{
    LKAnalyticsManager::TrackBattleActionEvent(name, data);
}

// ---- From the scene to the first turn

void BattleConnectionManager_R50::SetLoadingState(LoadingState bits, bool value)
{
    loadingState = value ? loadingState | int(bits) : loadingState & ~int(bits);
}
void BattleConnectionManager_R50::OnInitBattleDataDone()
{
    SetLoadingState(LoadingState::InitBattleData, true);
    isFinishedPlayerIntroAnim = false; // until the first frame has been played
}

void BattleConnectionManager_R50::OnPlayIntroAnimDone()
{
    SetLoadingState(LoadingState::PlayIntroAnim, true);
    SendEventMessage(UserActions::GameStart, std::string());
}

void BattleConnectionManager_R50::OnGameStart(const BusMessage&) { StartRoutine(ProcessOnGameStart()); }

Routine BattleConnectionManager_R50::ProcessOnGameStart()
{
    while (!firstData) co_await NextFrame();
    timePlayerTurnEnded = firstData->endturntime();
    SendEventMessage(ServerActions::ReceiveMessage, firstData);
    InputLock::isProcessingBattleActionData = true;
    if (IsBossBattleMode()) co_return;
    isBattleStarted = true;
    isBattleEnded = false;
    SetBattleIdleTime(*firstData);
    lastProcessedMessageIndex = firstData->index();
    ExtendIdleTime();
    SetBattleState(BattleState::Ready, true);
}

// "900:1000,850:850": health and full health of each combatant, in their order.
static bool SetHealthOfAll(const LKGame_R50& game, const std::string& data)
{
    bool isAny = false;
    size_t place = 0;
    for (const std::string& item : Split(data, ',')) {
        const List<std::string> numbers = Split(item, ':');
        int health = 0, full = 0;
        const bool isRead = numbers.size() == 2 && TryParseNumber(numbers[0], health) && TryParseNumber(numbers[1], full);
        if (place < game.AllPlayers.size() && isRead && game.AllPlayers[place]) {
            game.AllPlayers[place]->MaxHP = full;
            game.AllPlayers[place]->SetHP(health);
            isAny = true;
        }
        ++place;
    }
    return isAny;
}

void BattleConnectionManager_R50::SetInitialBattleHealth()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!firstData || !game) return;
    bool isAny = false;
    for (const BattleAction& action : firstData->battleaction())
        for (const BattleStep& step : action.battlestep()) {
            if (step.step() == int(Steps::InitHP)) isAny |= SetHealthOfAll(*game, step.data());
            if (step.step() == int(Steps::SetHP)) game->UpdateHealthUI(step.data(), nullptr);
        }
    if (isAny && BattleHudControllerUI_R50::Instance()) BattleHudControllerUI_R50::Instance()->PopulateHeroPortraitsUI();
    if (const Ref<PinMeterUI_R50> meter = PinMeterUI_R50::Instance()) meter->UpdateHPAndRelatedUI(); // which writes it, too
    const auto& opponents = game->OpponentPlayers;
    LKAnalyticsManager::RenewParametersForBattleDataTrack(opponents.empty() || !opponents[0] ? 0 : opponents[0]->HP());
}

// ---- States

void BattleConnectionManager_R50::SetBattleState(BattleState state, bool hidePopup)
{
    if (state == battleState || !IsInBattleScene()) return;
    previousBattleState = battleState;
    battleState = state;
    switch (state) {
    case BattleState::Ready:
    case BattleState::WaitingForStartBossMatch: StartRoutine(EnterBattle(state, hidePopup)); break;
    case BattleState::AppPaused: OnBattlePaused(); break;
    case BattleState::AppUnpaused: OnBattleUnpaused(); break;
    default: break;
    }
}

// Against a boss the entrance waits for all players; in other battles it has been seen by now.
Routine BattleConnectionManager_R50::EnterBattle(BattleState state, bool hidePopup)
{
    if (IsBossBattleMode()) {
        CloseSetupScreen();
        skipIntroAnim |= state == BattleState::Ready;
        co_await Until([this] { return IsLoadingStateFinished(LoadingState::InitBattleData); });
        co_await Until([] {
            const Ref<BattleHudControllerUI_R50>& display = BattleHudControllerUI_R50::Instance();
            return display && !display->isShowingSetupScreen;
        });
        if (!IsLoadingStateFinished(LoadingState::PlayIntroAnim)) {
            SetLoadingState(LoadingState::PlayIntroAnim, true);
            BattleUIManager_R50::Instance()->SendStepMessage(Steps::PlayIntroAnim, "");
        }
    }
    if (state != BattleState::Ready) co_return;
    isBattleStarted = true;
    isBattleEnded = false;
    if (hidePopup) {
        HideSpinning();
        HideReconnectPeriodPopup();
    }
    UnlockInput(false);
    if (!std::exchange(isTrackedBattleStartTime, true))
        LKAnalyticsManager::TrackBattleStartTimeEvent(Clock::Real() - timeToConnectSocket, IsBossBattleMode() ? "boss" : "normal");
}

void BattleConnectionManager_R50::OnBattlePaused()
{
    if (!IsBossBattleMode() || !TutorialController::IsFTUEComplete() || IsShowingPopup()) return;
    isDisconnectedBossBattle = false;
    timeShowDisconnectPopup = Clock::Real() + timeToForceQuitBossBattle;
    currTimeAppPaused = isBossTurn ? timeBossTurnEnded : timePlayerTurnEnded;
}

// The battle went on against the boss; all others wait behind the pause menu, if it can be opened now.
void BattleConnectionManager_R50::OnBattleUnpaused()
{
    const bool isTaught = !TutorialController::IsFTUEComplete() || TutorialController::IsTeaching();
    if (const Ref<PZGameUI_R50>& puzzle = PZGameUI_R50::Instance(); puzzle && !isTaught) puzzle->PauseGame(isPaused);
    if (!IsBossBattleMode()) {
        if (const Ref<BattlePauseController> menu = BattlePauseController::Instance(); menu && !isTaught) menu->ShowPauseMenu();
        return SetIsShowingPausePopup(BattlePauseController::PauseMenuOpen);
    }
    if (isTaught) return;
    shouldShowSyncPopup = currTimeAppPaused < TFUtils::EpochTime();
    UnlockInput(true);
    const bool isTooLate = timeShowDisconnectPopup > 0 && Clock::Real() >= timeShowDisconnectPopup;
    if (isTooLate && !std::exchange(isDisconnectedBossBattle, true)) ShowEndBossBattlePopup(false);
}

void BattleConnectionManager_R50::SetIsShowingPausePopup(bool isShowing)
{
    isShowingPausePopup = isShowing;
    if (!isShowing) SetBattleState(BattleState::Ready);
}

// ---- Pause and focus of the app

void BattleConnectionManager_R50::TellBoss(UserActions action, bool value, bool isLeaving)
{
    if (!IsBossBattleMode() || !IsInBattleScene() || !IsBattleRunning()) return;
    SendEventMessage(action, std::string(value ? "1" : "0"));
    if (isLeaving) ProcessQueueActionsSendToServer(); // the app may stop right now
}

void BattleConnectionManager_R50::OnAppPause(bool paused)
{
    isPaused = paused;
    TellBoss(UserActions::OnAppPause, paused, paused);
    if (IsInBattleScene()) LKAnalyticsManager::TrackAppStateChangeEvent("OnApplicationPause", paused, true);
    if (isBattleStarted) SetBattleState(paused ? BattleState::AppPaused : BattleState::AppUnpaused);
}

void BattleConnectionManager_R50::OnAppFocus(bool focused)
{
    LKAnalyticsManager::TrackBattlePhaseEvent("OnApplicationFocus", focused ? "true" : "false", 0, "");
    TellBoss(UserActions::OnAppFocus, focused, !focused);
    if (IsInBattleScene()) LKAnalyticsManager::TrackAppStateChangeEvent("OnApplicationFocus", focused, true);
}

// ---- Input and the ring

// The session holds one lock at most. The battle may go on behind the pause menu and behind a lesson, which must answer. What is still
// on its way when the player has left finds no answer that would unlock him.
void BattleConnectionManager_R50::LockInput()
{
    if (!IsInBattleScene()) return;
    if (!InputLock::IsLocked() && !BattlePauseController::PauseMenuOpen && !LKGame_R50::tutorialPause) InputLock::LockBattle();
}

void BattleConnectionManager_R50::UnlockInput(bool force)
{
    const bool isHeld = isShowingSpining || isShowingNetworkError || (IsBossBattleMode() && !isStartedBossBattleFirstTurn);
    if (InputLock::IsLocked() && (force || !isHeld)) InputLock::UnlockBattle();
}

void BattleConnectionManager_R50::ShowSpinning(const std::string& textKey)
{
    if (std::exchange(isShowingSpining, true)) return;
    if (const Ref<ICWaitIndicator> ring = ICWaitIndicator::Instance()) {
        if (ring->LoadingTextController && !textKey.empty()) ring->LoadingTextController->OverrideLoadingText = textKey;
        ring->Show();
    }
    LockInput();
}

void BattleConnectionManager_R50::HideSpinning()
{
    if (!std::exchange(isShowingSpining, false)) return;
    if (const Ref<ICWaitIndicator> ring = ICWaitIndicator::Instance()) ring->Hide();
    const Ref<BattleEventManager>& sequencer = BattleEventManager::Instance();
    if (sequencer && !sequencer->isProcessingActions) UnlockInput(false);
}

void BattleConnectionManager_R50::SetSendingMessage(bool value)
{
    constexpr double kWeakAfter = 5; // s
    isSendingMessage = value;
    if (!value) return;
    timeToShowWeakSignal = Clock::Real() + kWeakAfter;
    LockInput();
}
