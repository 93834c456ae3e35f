#include "battle/session/BattleConnectionManager_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattleTeamInActionControllerR53.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleInfo.h"
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleRequests.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/net/WebSocket.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/boss/lobby/SetupBossModeScreenController_R53.h"
#include "net/ICMultiplayer.h"
#include "net/SpindleNetworkManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

// A faction's boss is fought by several players at once. They begin together: each tells the server that the battle stands, and
// later that the entrance is over; whoever is late is not waited for.

using LoadingState = BattleConnectionManager_R50::LoadingState;

static void HideTeamInAction()
{
    if (const Ref<BattleTeamInActionControllerR53> popup = BattleTeamInActionControllerR53::Instance()) popup->HideTeamInActionPopup();
}

// ---- The request

// Each member's line-up under his id. The others' are as they have sent them to the room.
std::string BattleConnectionManager_R50::GetBossModeInfo()
{
    const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance();
    const Ptr<FBRoomData_R53> room = lobby ? lobby->GetStartedRoomData() : nullptr;
    if (!room) return {};
    const Value infos = ValueMap();
    for (const auto& [id, slot] : room->slotsData) {
        if (!slot) continue;
        if (slot->isLeader) slot->battleInfo = GetBossModePlayerInfo();
        infos.Set(id, Json::Parse(slot->battleInfo));
    }
    return Json::Write(infos);
}

std::string BattleConnectionManager_R50::GetConsumablesForFactionBoss()
{
    const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance();
    const Ptr<FBRoomData_R53> room = lobby ? lobby->GetStartedRoomData() : nullptr;
    const Value consumables = ValueMap();
    if (room)
        for (const auto& [id, slot] : room->slotsData) {
            if (!slot) continue;
            if (slot->isLeader) slot->consumables = FBLobbyManager_R53::GetSelectedConsumablesID();
            ValueList list;
            for (const std::string& consumable : slot->consumables) list.Add(consumable);
            consumables.Set(id, list);
        }
    return Json::Write(consumables);
}

std::string BattleConnectionManager_R50::GetBossModePlayerInfo()
{
    BattleInfo info;
    info.PopulateBattleBossInfoData();
    return info.ToJson();
}

std::string BattleConnectionManager_R50::GetBossInfoData(const Ptr<BossItem>& boss)
{
    const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance();
    const Ptr<FBRoomData_R53> room = !boss && lobby ? lobby->GetStartedRoomData() : nullptr;
    const Ptr<BossItem> item = room ? room->bossItem : boss;
    Value attributes;
    if (item) {
        ValueList ids;
        for (const std::string& id : item->Form->Attributes) ids.Add(id);
        attributes = ids;
    }
    return Json::Write(ValueMap{{"ID", item ? Value(item->Form->ID) : Value()}, {"SSID", nullptr}, {"Diff", 0}, {"HP", 0},
        {"Abilities", nullptr}, {"MoveNumbers", nullptr}, {"LoopPoint", 0}, {"Attributes", attributes}});
}

// The other members of the room open their sockets with it; the own one follows when the lobby reports the start.
void BattleConnectionManager_R50::ShareBossBattle(const Value& place)
{
    isConnectingToServer = false;
    if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance()) lobby->StartBattleLocal(place);
}

// ---- The beginning

void BattleConnectionManager_R50::SendHandshake(UserActions type)
{
    const List<Ptr<WrestlerItem>>& lineUp = PlayerInfoScript::State().PlayerWrestlers;
    const std::string superstar = !lineUp.empty() && lineUp[0] && lineUp[0]->Form ? std::string(lineUp[0]->Form->ID) : "";
    SendDataToBattleServer(type, PlayerId() + "," + superstar);
    lastSendCheckStartMessage = Clock::Real();
}

void BattleConnectionManager_R50::SetBossBattleSetupScreenLoaded() { SetLoadingState(LoadingState::ShownSetupScreen, true); }

void BattleConnectionManager_R50::SendSetupScreenInfoShown() { SendHandshake(UserActions::UpdateSetupScreenInfo); }
void BattleConnectionManager_R50::SendFinishedIntroAnimation() { SendHandshake(UserActions::FinishedIntroAnim); }

void BattleConnectionManager_R50::OnUpdateSetupScreenInfo(const BusMessage&)
{
    SetBossBattleSetupScreenLoaded();
    SendSetupScreenInfoShown();
    SetBattleState(BattleState::PreparingBossBattle);
}

void BattleConnectionManager_R50::OnFinishedIntroAnimation()
{
    SendFinishedIntroAnimation();
    SetLoadingState(LoadingState::FinishedPlayerIntroAnim, true);
}

// What the server has not confirmed after a lost connection, or for some seconds.
void BattleConnectionManager_R50::RepeatHandshake()
{
    if (!IsLoadingStateFinished(LoadingState::ReceivePrepareBossBattleStep)) {
        if (IsLoadingStateFinished(LoadingState::ShownSetupScreen)) SendSetupScreenInfoShown();
    } else if (!IsLoadingStateFinished(LoadingState::ReceiveStartBossBattle) &&
               IsLoadingStateFinished(LoadingState::FinishedPlayerIntroAnim)) {
        SendFinishedIntroAnimation();
    }
}

void BattleConnectionManager_R50::CloseSetupScreen()
{
    if (setupBossScreen) setupBossScreen->PrepareToClose();
}

bool BattleConnectionManager_R50::CanJoinBossBattle(const BattleActionData& frame)
{
    const int left = frame.endturntime() - TFUtils::EpochTime();
    timeToForceStartBossBattle = Clock::Real() + left;
    if (left > offsetTimeToJoinBattle && frame.type() == int(UserActions::ReconnectBossBattle))
        HandleOnReconnectWhenBattleHasNotStartedYet(frame);
    return left > offsetTimeToJoinBattle;
}

// The server names how far the others have come.
void BattleConnectionManager_R50::ReachStage(const std::string& state)
{
    const auto stage = Parse<UserActions>(state, UserActions::Invalid, EnumText::OrDigits);
    if (stage == UserActions::StartBossBattle && Reach(LoadingState::ReceiveStartBossBattle)) SetBattleState(BattleState::Ready, true);
    if (stage == UserActions::PrepareBossBattle && Reach(LoadingState::ReceivePrepareBossBattleStep))
        SetBattleState(BattleState::WaitingForStartBossMatch);
}

void BattleConnectionManager_R50::OnRestoreBattleSetupState(const std::string& state, Completion<> done)
{
    ReachStage(state);
    done();
}

void BattleConnectionManager_R50::HandleOnReconnectWhenBattleHasNotStartedYet(const BattleActionData& frame)
{
    for (const BattleAction& action : frame.battleaction())
        for (const BattleStep& step : action.battlestep()) {
            if (step.step() != int(Steps::RestoreBattleSetupState)) continue;
            const bool isRunning = Parse<UserActions>(step.data(), EnumText::OrDigits) == UserActions::StartBossBattle;
            if (isRunning && firstData && firstData->type() != frame.type()) firstData = New<BattleActionData>(frame);
            return ReachStage(step.data());
        }
}

void BattleConnectionManager_R50::BeginBossFrame(const BattleActionData& frame)
{
    using enum UserActions;
    totalTurnCount = std::max(totalTurnCount, frame.turncount());
    if (frame.type() == int(SwapGems) && PZGameUI_R50::Instance()) PZGameUI_R50::Instance()->lastSwapAction.clear();
    if (frame.type() == int(ReconnectBossBattle)) {
        timeToForceQuitBossBattle = MiscParams::Instance().FBReconnectGracePeriod;
        SkipStepAnimation(true);
    }
    if (IsBattleRunning() && frame.type() == int(StartBossBattle)) SetBattleState(BattleState::Ready, true);
}

void BattleConnectionManager_R50::PassOnEarly(const Ptr<BattleActionData>& frame)
{
    using enum UserActions;
    switch (UserActions(frame->type())) {
    case UpdateSetupScreenInfo:
        isSendingMessage = false;
        if (setupBossScreen) setupBossScreen->UpdateSetupFBPlayerStatus(frame->data());
        break;
    case PrepareBossBattle: SetBattleState(BattleState::WaitingForStartBossMatch); break;
    case ReconnectBossBattle: HandleOnReconnectWhenBattleHasNotStartedYet(*frame); break;
    case StartBossBattle: SetBattleState(BattleState::Ready, true); break;
    default: StartRoutine(HandleEarlyBattleActions(frame));
    }
}

Routine BattleConnectionManager_R50::HandleEarlyBattleActions(Ptr<BattleActionData> frame)
{
    using enum UserActions;
    isSendingMessage = false;
    if (!handleEarlyAction) co_await Until([this] { return isBattleStarted; });
    handleEarlyAction = true;
    const auto type = UserActions(frame->type());
    if (type != Invalid && type != ExtendIdleTime && type != ServerException && type != BattleTimeout)
        SendEventMessage(ServerActions::ReceiveMessage, frame);
}

// ---- Turns

static bool BeginsWith(const BattleActionData& frame, Steps step)
{
    return BattleConnectionManager_R50::IsBossBattleMode() && frame.type() == int(UserActions::ServerSendAction) &&
           frame.battleaction_size() > 0 && frame.battleaction(0).battlestep_size() > 0 &&
           frame.battleaction(0).battlestep(0).step() == int(step);
}

bool BattleConnectionManager_R50::IsBossTurnBattleData(const BattleActionData& frame)
{
    if (!BeginsWith(frame, Steps::UndoInvalidSwap)) return false;
    timeBossTurnEnded = frame.endturntime();
    isBossTurn = frame.isbossturn() == 1;
    return true;
}

bool BattleConnectionManager_R50::IsPlayerTurnBattleData(const BattleActionData& frame)
{
    if (!BeginsWith(frame, Steps::UpdateNextBossAttack)) return false;
    timePlayerTurnEnded = frame.endturntime();
    isBossTurn = frame.isbossturn() == 1;
    return true;
}

void BattleConnectionManager_R50::UpdateBattleBossTiming(const BattleActionData& frame)
{
    isBossTurn = frame.isbossturn() == 1;
    if (!IsBossTurnBattleData(frame)) IsPlayerTurnBattleData(frame);
}

void BattleConnectionManager_R50::HandleBossBattleFirstTurnUnlock()
{
    if (IsBossBattleMode() && !std::exchange(isStartedBossBattleFirstTurn, true)) UnlockInput(false);
}

int BattleConnectionManager_R50::GetTotalBossTurn() const { return std::max(1, (totalTurnCount + 1) / 2); }

void BattleConnectionManager_R50::CheckBattleBossTurn()
{
    if (IsShowingPopup()) return UnlockInput(true); // the popup has to be pressed
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!IsBossBattleMode() || !IsBattleRunning() || !game) return;
    if (isBossTurn) {
        const bool isStanding = !game->AllPlayers.empty() && game->AllPlayers[0] && game->AllPlayers[0]->HP() > 0;
        if (isStanding) LockInput();
    } else if (const Ref<BattleEventManager>& sequencer = BattleEventManager::Instance();
        sequencer && !sequencer->IsProcessingOrHasAnyActionsInQueue() && !isSendingMessage) {
        UnlockInput(true);
    }
}

void BattleConnectionManager_R50::CheckBossBattle()
{
    if (!IsBossBattleMode()) return;
    const bool isDue = Clock::Real() >= timeToForceStartBossBattle;
    const bool isWaiting = firstData && !isBattleStarted && !isBattleEnded;
    switch (battleState) {
    case BattleState::Invalid:
    case BattleState::PreparingBossBattle:
    case BattleState::WaitingForStartBossMatch:
        if (isWaiting && isDue) SetBattleState(BattleState::Ready, true);
        else if (Clock::Real() - lastSendCheckStartMessage > offsetTimeToJoinBattle) RepeatHandshake();
        break;
    case BattleState::Reconnecting:
        if (isWaiting && isDue && Reach(LoadingState::ReceiveStartBossBattle)) {
            HandleBossBattleFirstTurnUnlock();
            SetBattleState(BattleState::Ready);
        }
        [[fallthrough]];
    case BattleState::AppUnpaused:
        if (isDisconnectedBossBattle && isShowingNetworkError && SpindleNetworkManager::IsOnline() && !isShowingEndBossBattlePopup)
            ShowEndBossBattlePopup(true);
        break;
    default: break;
    }
}

// ---- After a pause

// Turns that were missed are not shown one by one: the player is told, and joins the present one.
void BattleConnectionManager_R50::CheckSyncData(const BattleActionData& frame)
{
    if (!shouldShowSyncPopup || !(IsBossTurnBattleData(frame) || IsPlayerTurnBattleData(frame))) return;
    if (frame.endturntime() <= std::max(TFUtils::EpochTime(), endTurnTimeCached)) return;
    endTurnTimeCached = frame.endturntime();
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    if (popups && !popups->isShowSyncDataPopup)
        popups->ShowSyncDataPopup(ZQXLocalization::Get("!!R53_SYNC_POPUP_TITLE"), ZQXLocalization::Get("!!R53_SYNC_POPUP_BODY"));
}

void BattleConnectionManager_R50::OnFinishedBossFrame(const BattleActionData& frame)
{
    const bool isIntroOver = IsLoadingStateFinished(LoadingState::FinishedPlayerIntroAnim);
    switch (frame.type()) {
    case int(UserActions::StartBossBattle):
        SetLoadingState(LoadingState::FinishedPlayerIntroAnim, true);
        HideSpinning();
        break;
    case int(UserActions::ReconnectBossBattle):
        if (!isIntroOver) OnFinishedIntroAnimation();
        SkipStepAnimation(false);
        HideTeamInAction();
        break;
    case int(kFirstFrame):
        OnFinishedIntroAnimation();
        if (!IsLoadingStateFinished(LoadingState::ReceiveStartBossBattle)) ShowSpinning("!!R53_WAITING_TEAMMATES");
        break;
    }
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    const bool isTurn = IsBossTurnBattleData(frame) || IsPlayerTurnBattleData(frame);
    if (!popups || !popups->isShowSyncDataPopup || !isTurn || frame.endturntime() != endTurnTimeCached) return;
    shouldShowSyncPopup = false;
    popups->HideSyncDataPopup();
}

// ---- The end without the player

void BattleConnectionManager_R50::ShowBossTimeout()
{
    const Ref<BattleHudControllerUI_R50>& display = BattleHudControllerUI_R50::Instance();
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (game) game->outcomeTrigger = OutcomeTrigger::timeout;
    if (game && display && display->isPlayingThrowAnim) {
        display->ForceEndThrowAnim();
        game->PlayPostMatchSequence("", true);
    } else if (game && display && SimplePopupController::HasInstance()) {
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!R53_BOSS_BATTLE_TIMEOUT_TITLE"),
            ZQXLocalization::Get("!!R53_BOSS_BATTLE_TIMEOUT_BODY"),
            Bind(game.get(), [](LKGame_R50& self) { self.PlayPostMatchSequence("", true); }), ZQXLocalization::Get("!!BUTTON_OK"));
    }
    UnlockInput(false);
}

void BattleConnectionManager_R50::CloseBattleScreens()
{
    HideTeamInAction();
    if (const Ref<AbilityPopupController> moves = AbilityPopupController::Instance(); moves && moves->IsShow()) moves->OnClickHide();
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    if (top && top->m_PrefabShortName == "battle_consumable_use") top->CloseScreen();
}

void BattleConnectionManager_R50::ShowEndBossBattlePopup(bool isForced)
{
    if (!IsInBattleScene() || !SimplePopupController::HasInstance()) return;
    const GameStateData& state = PlayerInfoScript::State();
    if (!isForced && !state.isPopulatedEndBossMatchData) Multiplayer::ExecuteWithBlocking(Multiplayer::GetBossMatchResult(state.battle_id));
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!R53_REC_ENDED_BOSS_BATTLE_TITLE"),
        ZQXLocalization::Get(state.isPopulatedEndBossMatchData ? "!!R53_REC_ENDED_BOSS_BATTLE_BODY" : "!!R53_REC_ENDED_BOSS_BATTLE_BODY_2"),
        Bind(this, [isForced](BattleConnectionManager_R50& self) { self.StartRoutine(self.OnClosedBossBattleEndedPopup(isForced)); }),
        ZQXLocalization::Get("!!BUTTON_OK"));
    isShowingNetworkError = isShowingEndBossBattlePopup = true;
    HideSpinning();
    if (mWebSocket) SendEventMessage(UserActions::PlayerDisconnected, std::string());
}

Routine BattleConnectionManager_R50::OnClosedBossBattleEndedPopup(bool isForced)
{
    UnlockInput(true);
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    const bool hasResults = PlayerInfoScript::State().isPopulatedEndBossMatchData && game;
    if (isForced || !hasResults) co_return EndPostMatchAfterTPUpdate();
    game->SetBattleStateEnded();
    CloseBattleScreens();
    game->OnPlayerEndedMatch(game->isVictoryBossBattle ? PlayerType::User : PlayerType::Opponent, "");
    co_await Seconds(1);
    if (PostMatchPanelLoader::HasController()) PostMatchPanelLoader::GetController()->MatchResultReceivedR46();
}
