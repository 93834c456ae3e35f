#include "battle/session/BattleConnectionManager_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICDisconnectIndicator.h"
#include "battle/BattleReports.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/ResurrectionPopup.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "data/MiscParams.h"
#include "engine/net/WebSocket.h"
#include "engine/system/Clock.h"
#include "net/SpindleNetworkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"

// What the player wants travels on the message bus, each wish under its own number, and goes on to the battle server as it is.
// The server decides: the session checks no turn.

// For those who look for faults; the server refuses them to everybody else.
static bool IsDebugIntent(UserActions action)
{
    using enum UserActions;
    return action >= DebugFillAbilityMeter && action < DebugNextActionNREInClient && action != ServerException && action != BattleTimeout;
}

void BattleConnectionManager_R50::ListenToIntents()
{
    using enum UserActions;
    List<UserActions> intents = {SwapGems, UseAbility, Quit, Resurrect, AbilityUserInputConfirm, UseConsumable, SwitchTag, GetLastMessage,
        UseBossBreaker, GiveUpBossBattle, ReconnectBossBattle, ReconnectNormalBattle, PingBBTeammate, SetPlayerActionEnded,
        ForceEndBossBattle, DebugBossBattleTimeout, OnAppPause, OnAppFocus, PlayerDisconnected, UseAutoPlay};
    for (const UserActions action : All<UserActions>())
        if (IsDebugIntent(action)) intents.Add(action);
    for (const UserActions intent : intents) {
        const auto send = [intent](BattleConnectionManager_R50& self, const BusMessage& message) {
            self.SendDataToBattleServer(intent, message.data.Get<std::string>(""));
        };
        AddListener<UserActions>({{intent, Bind(this, send)}});
    }
    using Self = BattleConnectionManager_R50;
    AddListener<UserActions>({{ExtendIdleTime, Bind(this, &Self::OnExtendIdleTime)},
        {SetBossActionEnded, Bind(this, &Self::OnSetBossActionEnded)}, {UpdateSetupScreenInfo, Bind(this, &Self::OnUpdateSetupScreenInfo)},
        {GameStart, Bind(this, &Self::OnGameStart)}, {FinishedProcessActions, Bind(this, &Self::OnFinishedProcessActions)},
        {DebugNextActionNREInClient, BusHandler([](const BusMessage&) { BattleUIManager_R50::Instance()->SetFakeNRE(); })}});
}

// This one overtakes the others, and nobody waits for its answer.
void BattleConnectionManager_R50::OnExtendIdleTime(const BusMessage&)
{
    if (IsBossBattleMode() || !mWebSocket) return;
    BattleActionData intent;
    intent.set_type(int(UserActions::ExtendIdleTime));
    intent.set_index(lastProcessedMessageIndex);
    mWebSocket->SendBytes(intent.SerializeAsString());
}

bool BattleConnectionManager_R50::IsValidBossAction(UserActions action)
{
    return action != UserActions::SetBossActionEnded || PlayerInfoScript::State().IsFactionBoss;
}

void BattleConnectionManager_R50::OnSetBossActionEnded(const BusMessage&)
{
    if (IsValidBossAction(UserActions::SetBossActionEnded)) SendDataToBattleServer(UserActions::SetBossActionEnded);
}

void BattleConnectionManager_R50::CheckLastActionMessage() { SendDataToBattleServer(UserActions::GetLastMessage); }

void BattleConnectionManager_R50::GetLastBattleStateData()
{
    SendDataToBattleServer(IsBossBattleMode() ? UserActions::ReconnectBossBattle : UserActions::ReconnectNormalBattle);
}

void BattleConnectionManager_R50::SkipStepAnimation(bool isSkip)
{
    if (std::exchange(shouldSkipAnim, isSkip) != isSkip && isSkip) PlayerTurnEndedCallback();
}

// ---- A frame has been played

void BattleConnectionManager_R50::OnFinishedProcessActions(const BusMessage& message)
{
    const auto* const frame = message.data.Try<Ptr<BattleActionData>>();
    if (IsBossBattleMode() && frame && *frame) OnFinishedBossFrame(**frame);
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const bool wasProp = frame && *frame && (*frame)->type() == int(UserActions::UseConsumable);
    if (game && wasProp) game->isUsingProp = false; // it may have come too late to be shown
    const Ref<BattleEventManager>& sequencer = BattleEventManager::Instance();
    if (sequencer && !sequencer->isProcessingActions && !sequencer->HasActionsInQueue()) UnlockInput(false);
    isFinishedPlayerIntroAnim = isFinishedProcessAllAction = true;
    CloseSetupScreen();
    if (IsBattleRunning() && std::exchange(hasExceptionLastPrcessActions, false)) GetLastBattleStateData();
    RequestAutoPlay();
}

bool BattleConnectionManager_R50::MayPlayForUser() const
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game || !game->isAutoPlay || game->isMatchOver || isBattleEnded || game->CurrentPlayerTurnIndex != 0 || game->isUsingProp)
        return false;
    if (const Ref<AbilityPopupController> moves = AbilityPopupController::Instance(); moves && moves->IsShow()) return false;
    // The store and what was bought there may lie above the rescue.
    const Ref<ResurrectionPopup> rescue = UIManager::HasInstance() ? UIManager::Instance()->TryGetScreen<ResurrectionPopup>() : nullptr;
    if (rescue && rescue->ResurrectionPopupOpen()) return false;
    if (ICDisconnectIndicator::HasInstance() && ICDisconnectIndicator::Instance()->isShowing) return false;
    return !TutorialController::IsTeaching() || TutorialController::Instance()->IsStateActive("AutoplayR58_Step4_ArrowPoint");
}

// The server answers with the move that it has chosen; when that has been shown, the next one is asked for.
void BattleConnectionManager_R50::RequestAutoPlay()
{
    if (!MayPlayForUser()) return;
    LKGame_R50& game = *LKGame_R50::Instance();
    if (!std::exchange(game.isFirstAutoPlayRequest, false)) return SendEventMessage(UserActions::UseAutoPlay, std::string());
    LKAnalyticsManager::OnAutoPlayStateChange(true);
    game.autoPlayRequestRoutine = StartRoutine(AutoPlayRequestRoutine());
}

// A move is asked for when the last one has been shown. Whatever forbade it just then, a popup or a lost network, goes away later.
void BattleConnectionManager_R50::KeepAutoPlaying()
{
    constexpr double kPatience = 8; // s; the first turn begins by itself before
    const Ref<BattleEventManager>& sequencer = BattleEventManager::Instance();
    const bool isBusy = !isFinishedProcessAllAction || isSendingMessage || !queueActions.empty() ||
                        (sequencer && (sequencer->isProcessingActions || sequencer->HasActionsInQueue()));
    if (isBusy || !MayPlayForUser()) m_lastBusy = Clock::Game();
    else if (Clock::Game() > m_lastBusy + kPatience) {
        m_lastBusy = Clock::Game();
        RequestAutoPlay();
    }
}

// The player sees the first turn begin.
Routine BattleConnectionManager_R50::AutoPlayRequestRoutine()
{
    co_await Seconds(MiscParams::Instance().AutoPlayDelay);
    SendEventMessage(UserActions::UseAutoPlay, std::string());
}

// ---- Another network

// The old connection is dead, though nothing says so.
void BattleConnectionManager_R50::OnNetworkReachabilityChanged(const BusMessage& message)
{
    const Value* const change = message.data.Try<Value>();
    if (!change || !mWebSocket || isBattleEnded) return;
    const auto isReachable = [&](const char* state) { return Reachability((*change)[state].To<int>()) != Reachability::None; };
    if (isReachable("oldState") && isReachable("newState")) Reconnect();
}
