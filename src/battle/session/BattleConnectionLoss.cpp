#include "battle/session/BattleConnectionManager_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "app/startup/GotoFrontEnd.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/BattleReports.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleIdlePopupScreen_R50.h"
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleWeakNetworkSignal.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/CampaignRequests.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/net/WebSocket.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/invasion/attack/InvasionAttack.h"
#include "factions/members/AllianceManager.h"
#include "net/SpindleNetworkManager.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"

#include <numeric>

// A battle outlives its connection. Each error of the socket leads to a new one, and the player hears of it when it takes long.
// Only the server's goodbye, a match that is over and an idle player end it.

static constexpr char kCannotHandle[] = "battle fail to handle", kKickedOut[] = "server kick out", kClosing[] = "server is closing";
static constexpr float kReconnectInterval = 2; // s
static constexpr int kMaxRetryConnectStartBattle = 5;

static std::string Text(const char* key) { return ZQXLocalization::Get(key); }

bool BattleConnectionManager_R50::IsIdleTooLong() const { return !IsBossBattleMode() && Clock::Real() >= timeToForceQuit; }

void BattleConnectionManager_R50::EndAsIdle()
{
    GameConstants::isPreviousBattleTimeout = true; // the home tells it
    EndPostMatchAfterTPUpdate();
}

bool BattleConnectionManager_R50::HasVictoryStep() const
{
    const Ref<BattleEventManager>& sequencer = BattleEventManager::Instance();
    return sequencer && (sequencer->HasVictoryStep(true) || sequencer->HasVictoryStep(false));
}

// Who gives up has not lost before the server says so: without it no results would lead him home.
bool BattleConnectionManager_R50::IsMatchDecided() const
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    return HasVictoryStep() || HasReceivedVictoryStep() || (game && game->matchOverPauseLock);
}

// ---- The socket ends

void BattleConnectionManager_R50::OnRequestCloseConnection(const BusMessage& message)
{
    if (!mWebSocket) return;
    if (message.data) playerRequestClose = message.data.Get<bool>(false);
    CloseConnection();
}

void BattleConnectionManager_R50::CloseConnection()
{
    if (mWebSocket) mWebSocket->Close(1000, "Connection Closed!!!");
}

void BattleConnectionManager_R50::MarkEnded()
{
    isBattleStarted = isSendingMessage = isConnectingToServer = false;
    isBattleEnded = true;
    SendEventMessage(ServerActions::Close, false);
    SendAnalyticsOnEndBattle();
}

void BattleConnectionManager_R50::OnClosed(int code, const std::string& reason)
{
    mWebSocket = nullptr;
    if (std::exchange(playerRequestClose, false)) return;
    lastCloseMsg = "code: " + std::to_string(code) + " - res: " + reason;
    const bool hadEnded = isBattleEnded;
    MarkEnded();
    if (SceneFlowManager::InFrontEnd()) return SendEventMessage(ServerActions::Error, reason); // the screen there tells the player
    if (!IsInBattleScene()) return EndPostMatchAfterTPUpdate();
    TrackBattleEvent("battle_on_closed", lastCloseMsg);

    const bool isBoss = IsBossBattleMode();
    if (reason == kCannotHandle) {
        const Ref<LKGame_R50>& game = LKGame_R50::Instance();
        if (isBoss && game && !game->isMatchOver) ShowEndBossBattlePopup(false);
        else ShowServerError(Bind(this, &BattleConnectionManager_R50::EndPostMatchAfterTPUpdate));
    } else if (reason == kKickedOut && !isBoss && (isShowingIdleWarningPopup || IsIdleTooLong())) { // the game may have slept
        EndAsIdle();
    } else if (reason == kKickedOut) {
        if (!IsMatchDecided()) HandleBattleErrorOrTimeout("stuck");
    } else if (reason == kClosing && isBoss) {
        if (!HasVictoryStep() && !HasReceivedVictoryStep()) ShowBossTimeout();
    } else if (IsIdleTooLong()) {
        EndAsIdle();
    } else if (!hadEnded && !IsMatchDecided()) {
        HandleBattleErrorOrTimeout("stuck"); // a board without a server is dead, also when its first turn is still to come
    }
}

void BattleConnectionManager_R50::OnError(const std::string& error)
{
    lastErrorMsg = error;
    TrackBattleEvent("battle_on_error", error);
    mWebSocket = nullptr;
    const bool hasServerGone = error.find(WebSocket::kShutDown) != error.npos || error.find(WebSocket::kEndedUnexpectedly) != error.npos;
    if (hasServerGone || HasVictoryStep()) {
        MarkEnded();
        if (!IsInBattleScene()) SendEventMessage(ServerActions::Error, error);
        else if (!IsMatchDecided()) HandleBattleErrorOrTimeout("stuck");
        return;
    }
    const bool isGoneTooLong = timeShowDisconnectPopup > 0 && Clock::Real() >= timeShowDisconnectPopup;
    if (IsBossBattleMode() && isGoneTooLong && !isDisconnectedBossBattle && isShowingNetworkError) return ShowDisconnectedPopup();
    if (IsIdleTooLong()) return EndAsIdle();
    if (isBattleEnded) return SendEventMessage(ServerActions::Error, error);

    if (SpindleNetworkManager::IsOnline()) {
        if (!isBattleStarted && numTriedReconnect > kMaxRetryConnectStartBattle) return GiveUpStart(error);
        if (!isShowingNetworkError) ShowSpinning();
        if (IsBossBattleMode() && !IsShowingPopup()) ShowReconnectPeriodPopup();
    } else if (!IsShowingPopup()) {
        ShowReconnectPeriodPopup();
    }
    Reconnect();
}

// The battle could not begin. Where the player waits for it, the screen there tells him.
void BattleConnectionManager_R50::GiveUpStart(const std::string& error)
{
    isReconnecting = isConnectingToServer = false;
    isBattleEnded = true;
    HideSpinning();
    if (IsInBattleScene()) HandleBattleErrorOrTimeout("stuck");
    else SendEventMessage(ServerActions::Error, error);
}

// ---- A new connection

// The first attempt is made at once, the next ones with a pause.
void BattleConnectionManager_R50::Reconnect()
{
    mWebSocket = nullptr; // it falls silent
    m_reconnect.Stop();
    if (!isQuitting) m_reconnect = StartRoutine(ReconnectWebsocket());
}

Routine BattleConnectionManager_R50::ReconnectWebsocket()
{
    if (numTriedReconnect > 0) co_await RealSeconds(kReconnectInterval);
    LockInput();
    isReconnecting = true;
    ++numTriedReconnect;
    SetBattleState(BattleState::Reconnecting);
    TrackBattleEvent("reconnecting");
    if (IsBossBattleMode()) ConnectSocket(bossUrlParams, wsToken, true, battleStagingServerAddress);
    else ConnectSocket(wsConnectInfo, wsToken, false, "");
}

// To see how the battle takes it.
void BattleConnectionManager_R50::SimulateNetworkDisconnected()
{
    if (!std::exchange(isSimulatingNetworkDisconnect, true)) StartRoutine(LoseConnection());
}

Routine BattleConnectionManager_R50::LoseConnection()
{
    CloseConnection();
    mWebSocket = nullptr;
    co_await RealSeconds(1);
    isBattleStarted = true;
    isBattleEnded = false;
    Reconnect();
}

// The connection lives, but what was sent over it has been lost: the server repeats it over a new one.
void BattleConnectionManager_R50::CheckSilence()
{
    constexpr double kLongestAnswer = 15, kLongestTurn = 70; // s
    constexpr int kMostSilent = 3;
    const bool isBossAtWork = firstData && IsBossBattleMode(); // who does not wait for anybody's move, and tells of each turn
    const bool owesAnswer = !firstData || isSendingMessage || isBossAtWork;
    if (isBattleEnded || !owesAnswer || !mWebSocket || !mWebSocket->IsOpen()) return;
    const double since = isBossAtWork ? lastHeard : std::max(lastHeard, lastSendMessage);
    if (Clock::Real() < since + (isBossAtWork ? kLongestTurn : kLongestAnswer)) return;
    if (++numSilent < kMostSilent) return Reconnect();
    mWebSocket = nullptr;
    GiveUpStart("silence");
}

// ---- What the player sees of it

void BattleConnectionManager_R50::CheckNetworkConnection()
{
    if (IsBattleRunning() && !SpindleNetworkManager::IsOnline() && !IsShowingPopup() && !isShowingSpining) ShowReconnectPeriodPopup();
}

void BattleConnectionManager_R50::MarkNetworkError()
{
    isShowingNetworkError = true;
    HideSpinning();
    if (IsBossBattleMode()) UnlockInput(true);
}

void BattleConnectionManager_R50::ShowReconnectPeriodPopup()
{
    if (!IsInBattleScene() || !SimplePopupController::HasInstance()) return;
    MarkNetworkError();
    isDisconnectedBossBattle = false;
    timeShowDisconnectPopup = Clock::Real() + timeToForceQuitBossBattle;
    SimplePopupController::Instance()->ShowReconnectPopup(Text("!!R53_FB_WARNING_CONNECTIONERROR"), Text("!!R53_RECONNECT_POPUP_DESC"),
        ToInt(timeToForceQuitBossBattle), true, nullptr, "", IsBossBattleMode());
}

void BattleConnectionManager_R50::HideReconnectPeriodPopup()
{
    if (!IsInBattleScene() || !isShowingNetworkError) return;
    timeShowDisconnectPopup = -1;
    if (SimplePopupController::HasInstance()) SimplePopupController::Instance()->OnCloseReconnectPopup();
    isShowingNetworkError = false;
    if (IsBossBattleMode() && isDisconnectedBossBattle) ShowEndBossBattlePopup(true);
}

void BattleConnectionManager_R50::ShowDisconnectedPopup()
{
    if (!IsInBattleScene() || !SimplePopupController::HasInstance()) return;
    isDisconnectedBossBattle = true;
    MarkNetworkError();
    SimplePopupController::Instance()->ShowReconnectPopup(
        Text("!!R53_FB_WARNING_CONNECTIONERROR"), Text("!!R53_DISCONNECTED_POPUP_DESC"), 0, false, nullptr);
}

void BattleConnectionManager_R50::SetDisconnectedBossBattle()
{
    if (IsInBattleScene()) isDisconnectedBossBattle = true;
}

// An answer that takes long is told by a small sign; the battle goes on.
void BattleConnectionManager_R50::CheckWeakNetwork()
{
    if (isShowingSpining && SpindleNetworkManager::IsOnline() && mWebSocket && mWebSocket->IsOpen()) return HideSpinning();
    const bool isWeak =
        isSendingMessage && IsBattleRunning() && mWebSocket && SpindleNetworkManager::IsOnline() && Clock::Real() > timeToShowWeakSignal;
    if (isWeak == isShowingWeakNetworkSignal || (!isWeak && isSendingMessage)) return;
    isWeak ? ShowWeakNetworkSignal() : HideWeakNetworkSignal();
}

void BattleConnectionManager_R50::ShowWeakNetworkSignal()
{
    if (std::exchange(isShowingWeakNetworkSignal, true)) return;
    TrackBattleEvent("battle_weak_network");
    if (const Ref<BattleWeakNetworkSignal> sign = BattleWeakNetworkSignal::Instance()) sign->Show();
}
void BattleConnectionManager_R50::HideWeakNetworkSignal()
{
    if (!std::exchange(isShowingWeakNetworkSignal, false)) return;
    if (const Ref<BattleWeakNetworkSignal> sign = BattleWeakNetworkSignal::Instance()) sign->Hide();
}

// ---- Idle players

void BattleConnectionManager_R50::SetBattleIdleTime(const BattleActionData& frame)
{
    const double now = Clock::Real();
    timeToShowIdleWarningPopup = now + MiscParams::Instance().TimeToShowBattleIdlePoupup;
    timeToForceQuit = now + double(frame.timeleft() - TFUtils::EpochTime());
    GameConstants::battleIdleTime = frame.timeleft() - frame.lastactiontime();
}

std::string BattleConnectionManager_R50::IdleWarning() const
{
    const int left = std::max(0, ToInt(timeToForceQuit - Clock::Real()));
    return Format(Text("!!BATTLE_WARNING_IDLE_DES"), TFUtils::DurationToString(left));
}

void BattleConnectionManager_R50::CheckIdleTiming()
{
    if (IsBossBattleMode() || !IsBattleRunning() || IsMatchDecided() || isShowingNetworkError || isShowingSpining) return;
    if (isShowingIdleWarningPopup && IsIdleTooLong()) return EndAsIdle();
    if (Clock::Real() < timeToCheckIdle) return;
    timeToCheckIdle = Clock::Real() + 1;
    if (isShowingIdleWarningPopup) {
        if (const Ref<BattleIdlePopupScreen_R50> popup = BattleIdlePopupScreen_R50::Instance())
            popup->UpdateMessage(Text("!!BATTLE_WARNING_IDLE_TITLE"), IdleWarning());
    } else if (Clock::Real() >= timeToShowIdleWarningPopup) {
        CanShowIdleWarningPopup() ? ShowIdleWarningPopup() : ExtendIdleTime();
    }
}

bool BattleConnectionManager_R50::CanShowIdleWarningPopup()
{
    return !TutorialController::IsTeaching() && BattleIdlePopupScreen_R50::Instance();
}

void BattleConnectionManager_R50::ShowIdleWarningPopup()
{
    if (std::exchange(isShowingIdleWarningPopup, true)) return;
    HideSpinning();
    BattleIdlePopupScreen_R50::Instance()->ShowPopup(
        Text("!!BATTLE_WARNING_IDLE_TITLE"), IdleWarning(), Bind(this, &BattleConnectionManager_R50::ExtendIdleTime));
}

void BattleConnectionManager_R50::ExtendIdleTime()
{
    constexpr double kUntilNextWarning = 60; // s
    if (IsBossBattleMode()) return;
    SendEventMessage(UserActions::ExtendIdleTime);
    isShowingIdleWarningPopup = false;
    timeToShowIdleWarningPopup = Clock::Real() + kUntilNextWarning;
}

// ---- The end

void BattleConnectionManager_R50::ShowServerError(Callback<> onPressed)
{
    if (!SimplePopupController::HasInstance()) return onPressed();
    SimplePopupController::Instance()->ShowMessage(
        Text("!!WARNING_BATTLESERVERERROR"), Text("!!WARNING_BATTLESERVERERROR_DESC"), std::move(onPressed));
}

void BattleConnectionManager_R50::HandleBattleErrorOrTimeout(const std::string& errorType)
{
    if (const Ref<LKGame_R50>& game = LKGame_R50::Instance()) game->outcomeTrigger = OutcomeTrigger::timeout;
    ShowServerError(Bind(this, [errorType](BattleConnectionManager_R50& self) {
        const Ptr<BattleActionData>& last = self.receivedBattleActionData;
        if ((last && last->type() == int(UserActions::BattleTimeout)) || self.IsIdleTooLong())
            GameConstants::isPreviousBattleTimeout = true;
        else
            LKAnalyticsManager::TrackBattleLogicStuckOrNREEvent(
                IsBossBattleMode() ? "boss" : "normal", PlayerInfoScript::State().battle_id, errorType, self.ReplayText());
        self.EndPostMatchAfterTPUpdate();
    }));
}

void BattleConnectionManager_R50::TerminateBattleSocket()
{
    MarkEnded();
    CloseConnection();
    mWebSocket = nullptr;
}

// The scene of the battle is left, whoever has decided it.
void BattleConnectionManager_R50::LeaveBattle()
{
    m_reconnect.Stop();
    CloseConnection();
    mWebSocket = nullptr;
    isConnectedToBattleSocket = isBattleStarted = isSendingMessage = isReconnecting = isConnectingToServer = false;
    isBattleEnded = isFinishedPlayerIntroAnim = true;
    HideSpinning();
}

void BattleConnectionManager_R50::SendAnalyticsOnEndBattle()
{
    const List<double>& times = listAverageLatencyResponse;
    const double sum = std::accumulate(times.begin(), times.end(), 0.0);
    LKAnalyticsManager::SetBattleEvent("battle_domain", battleStagingServerAddress);
    LKAnalyticsManager::SetBattleEvent("battle_latency", times.empty() ? 0 : sum / times.Count());
    LKAnalyticsManager::SetBattleEvent("battle_min_latency", times.empty() ? 0 : *std::ranges::min_element(times));
    LKAnalyticsManager::SetBattleEvent("battle_max_latency", times.empty() ? 0 : *std::ranges::max_element(times));
    LKAnalyticsManager::SetBattleEvent("number_of_actions", replayData.Count());
}

bool BattleConnectionManager_R50::IsChapterExpired()
{
    const GameStateData& state = PlayerInfoScript::State();
    switch (battleType) {
    case BattleType::Pvp:
    case BattleType::Pve:
    case BattleType::Factionfued: {
        const Ptr<ChapterData> chapter = state.CurrentActiveQuest ? state.CurrentActiveQuest->Chapter() : nullptr;
        if (!chapter) return false;
        chapter->CheckChapterAvailability();
        return !chapter->Active();
    }
    case BattleType::Versus: {
        const Ptr<VersusTourneyItemData> tourney =
            VersusTourneyDataManager_R36::Instance().GetData(TFUtils::LoadString(versusBattleInfo, "tourney_id", ""));
        return !tourney || !tourney->IsActive();
    }
    case BattleType::Stipulation: {
        const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapterById(
            TFUtils::LoadString(stipulationBattleInfo, "chapter_id", ""), TFUtils::LoadInt(stipulationBattleInfo, "difficulty", 0));
        const ChapterState now = chapter ? chapter->GetCurrentChapterState() : ChapterState::EXPIRED;
        return now == ChapterState::END || now == ChapterState::EXPIRED;
    }
    default: return false;
    }
}

// Where the player goes after a battle of this mode that has no results to show; none: to the home, as it comes.
std::optional<SceneFlowManager::ReturnLocation> BattleConnectionManager_R50::PlaceAfterBattle() const
{
    using enum SceneFlowManager::ReturnLocation;
    GameStateData& state = PlayerInfoScript::State();
    const bool hasLink = DeepLinkManager::HasInstance() && !DeepLinkManager::Instance()->CachedTargetURI.empty();
    const bool isFeud = state.IsFactionFeud, isInvasion = state.IsInvasion;
    if (isFeud) {
        state.IsLoadingFFHome = true;
        state.SetFactionFeudBattleMode(false, false, false);
    }
    if (isInvasion) InvasionAttack::Disrupt("connection");
    if (hasLink) return {};
    if (state.IsPVP) return Pvp;
    if (isFeud) return AllianceManager::IsInFaction() ? FactionFeud : MainMenu;
    if (isInvasion) return InvasionCity;
    if (IsBossBattleMode()) return BossEventManager::IsEventRunning() ? FactionBoss : MainMenu;
    return {};
}

void BattleConnectionManager_R50::EndPostMatchAfterTPUpdate()
{
    if (std::exchange(isEndingPostMatch, true)) return;
    TerminateBattleSocket();
    PlayerInfoScript::State().battle_id.clear();
    UnlockInput(true);
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) {
        GameConstants::isPreviousBattleTimeout = false;
        if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->ReloadGame();
        return;
    }

    Multiplayer::GetWrestlers()->Execute();
    if (battleType == BattleType::Stipulation)
        Multiplayer::CheckForceQuitOnBattleR46(TFUtils::LoadString(stipulationBattleInfo, "unique_id", ""),
            TFUtils::LoadString(stipulationBattleInfo, "chapter_id", ""), TFUtils::LoadInt(stipulationBattleInfo, "difficulty", 0))
            ->Execute();
    if (IsChapterExpired()) {
        SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::MainMenu);
        return SceneFlowManager::LoadFrontEndScene();
    }
    const auto place = PlaceAfterBattle();
    if (!place) return SceneFlowManager::LoadFrontEndScene();
    SceneFlowManager::ClearReturnLocation();
    GotoFrontEnd::To(*place);
}

// By a little, the match is still open.
static bool IsUserBehind()
{
    constexpr double kLittle = 0.1;
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const auto left = [](const List<Ptr<PlayerState>>& side) {
        double health = 0, whole = 0;
        for (const Ptr<PlayerState>& one : side) health += one->HP(), whole += one->MaxHP;
        return whole > 0 ? health / whole : 1;
    };
    return game && left(game->UserPlayers) + kLittle < left(game->OpponentPlayers);
}

// Nobody escapes a defeat by closing the game. A lost connection or an empty battery never comes to this.
void BattleConnectionManager_R50::OnAppQuit()
{
    isQuitting = true;
    if (!IsBattleRunning() || !IsInBattleScene() || !mWebSocket) return;
    if (IsBossBattleMode()) SendEventMessage(UserActions::PlayerDisconnected, std::string());
    else if (TutorialController::IsFTUEComplete() && IsUserBehind()) SendEventMessage(UserActions::Quit, std::string("1"));
    else return;
    isSendingMessage = false; // there is no later
    ProcessQueueActionsSendToServer();
}
