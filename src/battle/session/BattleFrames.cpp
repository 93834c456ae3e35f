#include "battle/session/BattleConnectionManager_R50.h"

#include "battle/BattleReports.h"
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/net/WebSocket.h"
#include "engine/system/Clock.h"

// Intents go out one by one: the next leaves when the server has answered the one before. What the server sends is sorted by
// its index, so that nothing is played twice.

static constexpr char kVictory[] = "Victory";

template <class... Types>
static bool IsOneOf(int type, Types... types)
{
    return ((type == int(types)) || ...);
}

// Nobody waits for the answer to these.
static bool IsBackgroundRequest(const Ptr<BattleActionData>& intent)
{
    using enum UserActions;
    return intent && IsOneOf(intent->type(), UpdateSetupScreenInfo, FinishedIntroAnim, SetBossActionEnded, OnAppPause, OnAppFocus);
}

// What opens a boss battle. All else waits until the player's entrance is over.
static bool IsFactionBossInitSteps(int type)
{
    using enum UserActions;
    return IsOneOf(type, kFirstFrame, UpdateSetupScreenInfo, PrepareBossBattle, ReconnectBossBattle, FinishedIntroAnim, StartBossBattle);
}

void BattleConnectionManager_R50::OnFrame()
{
    if (!isConnectedToBattleSocket) return;
    ProcessQueueActionsSendToServer();
    ProcessQueueReceivedActions();
    CheckSilence();
    CheckNetworkConnection();
    CheckBossBattle();
    if (battleState != BattleState::Ready) return;
    KeepAutoPlaying();
    CheckIdleTiming();
    CheckBattleBossTurn();
    CheckWeakNetwork();
}

// ---- Intents

void BattleConnectionManager_R50::SendDataToBattleServer(UserActions type, const std::string& data)
{
    const auto intent = New<BattleActionData>();
    intent->set_type(int(type));
    intent->set_data(data);
    queueActions.Add(intent);
    if (!IsBackgroundRequest(lastMessageSentToServer)) LockInput();
}

void BattleConnectionManager_R50::ProcessQueueActionsSendToServer()
{
    if (queueActions.empty() || isSendingMessage || !mWebSocket || !mWebSocket->IsOpen()) return;
    const Ptr<BattleActionData> intent = queueActions.front();
    queueActions.RemoveAt(0);
    intent->set_index(lastProcessedMessageIndex + 1);
    lastMessageSentToServer = intent;
    replayData.Add({intent->type(), intent->data()});
    TrackBattlePhase("SEND", *intent, 0);
    mWebSocket->SendBytes(intent->SerializeAsString());
    lastSendMessage = Clock::Real();

    if (const Ref<LKGame_R50>& game = LKGame_R50::Instance(); game && std::exchange(game->cachedPauseAutoPlay, false))
        game->isAutoPlay = true;
    if (!IsBackgroundRequest(intent)) SetSendingMessage(true);
}

// An answer that never came: the server did not get the intent, either.
void BattleConnectionManager_R50::RepeatLostIntent(int serverIndex)
{
    if (!std::exchange(isJustReconnected, false) || IsBossBattleMode()) return;
    if (!lastMessageSentToServer || serverIndex >= lastMessageSentToServer->index()) return;
    isSendingMessage = false;
    queueActions.Insert(0, lastMessageSentToServer);
}

// ---- Frames

void BattleConnectionManager_R50::OnBinaryReceived(const std::string& bytes)
{
    const auto frame = New<BattleActionData>();
    if (!frame->ParseFromString(bytes)) {
        LogWarning("The battle server has sent " + std::to_string(bytes.size()) + " bytes that are no frame.");
        return;
    }
    lastHeard = Clock::Real();
    numSilent = 0;
    isFinishedProcessAllAction = false;
    receivedBattleActionData = frame;
    Sort(frame);
    if (IsBossTurnBattleData(*frame)) SkipStepAnimation(frame->isbossturn() == 1);
}

// Answers false when the bit was set already.
bool BattleConnectionManager_R50::Reach(LoadingState bit)
{
    const bool isNew = !IsLoadingStateFinished(bit);
    SetLoadingState(bit, true);
    return isNew;
}

// What opens a battle comes once; after a new connection the server sends it again.
void BattleConnectionManager_R50::Sort(const Ptr<BattleActionData>& frame)
{
    List<Ptr<BattleActionData>>& queue = queueReceiveActions;
    switch (frame->type()) {
    case int(kFirstFrame):
        if (Reach(LoadingState::ReceiveFirstData)) queue.Insert(0, frame);
        else RepeatLostIntent(frame->index());
        return;
    case int(UserActions::UpdateSetupScreenInfo):
        if (!IsLoadingStateFinished(LoadingState::ReceivePrepareBossBattleStep)) queue.Add(frame);
        return;
    case int(UserActions::PrepareBossBattle):
        if (Reach(LoadingState::ReceivePrepareBossBattleStep)) {
            const auto isStart = [](const Ptr<BattleActionData>& other) { return other->type() == int(UserActions::StartBossBattle); };
            queue.insert(std::ranges::find_if(queue, isStart), frame);
        }
        return;
    case int(UserActions::StartBossBattle):
        if (Reach(LoadingState::ReceiveStartBossBattle)) queue.Add(frame);
        return;
    default: queue.Add(frame);
    }
}

static bool IsVictory(const Ptr<BattleActionData>& frame) { return frame->data() == kVictory; }

bool BattleConnectionManager_R50::HasReceivedVictoryStep() const { return queueReceiveActions.Any(IsVictory); }

void BattleConnectionManager_R50::ProcessQueueReceivedActions()
{
    const bool isVictoryHere = HasReceivedVictoryStep();
    for (const Ptr<BattleActionData>& frame : std::exchange(queueReceiveActions, {}))
        StartRoutine(ProcessReceiveAction(frame, isVictoryHere));
}

Routine BattleConnectionManager_R50::ProcessReceiveAction(Ptr<BattleActionData> frame, bool isVictoryHere)
{
    if (IsBossBattleMode()) {
        if (!IsFactionBossInitSteps(frame->type()))
            co_await Until([this] { return IsLoadingStateFinished(LoadingState::FinishedPlayerIntroAnim); });
        BeginBossFrame(*frame);
    }
    serverResponseTime = Clock::Real() - lastSendMessage;
    TrackBattlePhase("DATA_RECEIVED", *frame, serverResponseTime);
    CheckSyncData(*frame);
    if (IsBattleRunning() || isVictoryHere) PassOn(frame);
    else if (IsBossBattleMode() && firstData) PassOnEarly(frame);
    else PassOnBeforeStart(frame);
}

void BattleConnectionManager_R50::PassOn(const Ptr<BattleActionData>& frame)
{
    using enum UserActions;
    if (IsOneOf(frame->type(), ServerException, BattleTimeout)) {
        HandleBattleErrorOrTimeout("NRE");
    } else if (frame->type() == int(ExtendIdleTime)) {
        isFinishedProcessAllAction = true;
    } else if (frame->type() != int(StartBossBattle)) {
        isSendingMessage = false;
        RepeatLostIntent(frame->index());
        Play(frame);
    }
    if (!IsBossBattleMode() || frame->type() == int(UpdateBossBattleUI)) SetBattleIdleTime(*frame);
    else UpdateBattleBossTiming(*frame);
}

// The server's own frames are always played, but do not count.
bool BattleConnectionManager_R50::ShouldProcessThisActionData(const BattleActionData& frame) const
{
    using enum UserActions;
    return frame.index() > lastProcessedMessageIndex || IsOneOf(frame.type(), ServerSendAction, UpdateBossBattleUI, ReconnectBossBattle);
}
static bool ShouldUpdateLastProcessMessageIndex(const BattleActionData& frame)
{
    using enum UserActions;
    return !IsOneOf(frame.type(), ServerSendAction, UpdateBossBattleUI, UpdateSetupScreenInfo, FinishedIntroAnim);
}

void BattleConnectionManager_R50::Play(const Ptr<BattleActionData>& frame)
{
    if (!ShouldProcessThisActionData(*frame)) return UnlockInput(false); // played already
    listAverageLatencyResponse.Add(serverResponseTime);
    if (ShouldUpdateLastProcessMessageIndex(*frame)) lastProcessedMessageIndex = frame->index();
    SendEventMessage(ServerActions::ReceiveMessage, frame);
}

// Before the battle runs. Errors may come in its place, and frames of a battle that has hardly begun wait for its start.
void BattleConnectionManager_R50::PassOnBeforeStart(const Ptr<BattleActionData>& frame)
{
    using enum UserActions;
    if (IsOneOf(frame->type(), ServerException, BattleTimeout)) {
        if (IsInBattleScene()) return HandleBattleErrorOrTimeout("NRE");
        LeaveBattle();
        SendEventMessage(ServerActions::Error, NameOf(UserActions(frame->type())));
    } else if (frame->type() == int(kFirstFrame) || (IsBossBattleMode() && frame->type() == int(ReconnectBossBattle))) {
        OnReceiveFirstData(frame);
    } else {
        StartRoutine(PassOnLater(frame));
    }
}

Routine BattleConnectionManager_R50::PassOnLater(Ptr<BattleActionData> frame)
{
    co_await Until([this] { return IsBattleRunning(); });
    PassOn(frame);
}

void BattleConnectionManager_R50::OnReceiveFirstData(const Ptr<BattleActionData>& frame)
{
    constexpr double kUntilStart = 1000; // s: nobody is idle before the battle begins
    firstData = frame;
    isSendingMessage = false;
    BattleUIManager_R50::Instance()->Init();
    timeToShowIdleWarningPopup = Clock::Real() + kUntilStart;
    const bool canJoin = !IsBossBattleMode() || CanJoinBossBattle(*frame);
    SendEventMessage(ServerActions::Connected, canJoin);
}

void BattleConnectionManager_R50::TrackBattlePhase(const char* phase, const BattleActionData& frame, double seconds)
{
    LKAnalyticsManager::TrackBattlePhaseEvent(phase, frame.ShortDebugString(), seconds, ReplayText());
}

std::string BattleConnectionManager_R50::ReplayText() const
{
    ValueList intents;
    for (const ReplayData& intent : replayData) intents.Add(ValueMap{{"type", intent.type}, {"data", intent.data}});
    return Json::Write(intents);
}
