/*
 * Carries a battle through its turns as the server's steps arrive. SwitchPlayerTurn_Rmk starts the
 * SwitchTurn routine, which names the new currentPlayer, clears what the last turn noted through
 * OnResetTurn, sets the game state and then starts the puzzle or reports a pinned loss.
 * SetPlayerTurn is a second way in that waits for the puzzle instead of a step, while ForceEndTurn
 * and OnSkipTurn only halt the puzzle and leave currentPlayer for the next switch. Flags such as
 * wasUseAbility, was5match and m_announcedExtraTurn last from the move that sets them to the next
 * reset or state change, so the order of these calls matters.
 */
#include "app/assets/ZQXSoundPlayer.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/InputLock.h"
#include "tutorial/NewbieModularFTUEController.h"

// The battle server says whose turn it is. The session hands over the steps that begin and end one.
static const StepPresenters s_steps({
    {Steps::FlipGemBoard, &LKGame_R50::FlipGemBoard},
    {Steps::RestoreSetTurnIndex, &LKGame_R50::FlipGemBoard},
    {Steps::UpdateSurvivalTurnCounter, &LKGame_R50::UpdateSurvivalTurnCounter},
    {Steps::Show5MatchExtraTurnEffect, &LKGame_R50::Show5MatchExtraTurnEffect},
    {Steps::ShowActiveEffectExtraTurnR39, &LKGame_R50::ShowActiveEffectExtraTurnR39Event},
    {Steps::UndoSwapBlocks, &LKGame_R50::OnUndoSwap},
});

// Without a connection manager the answer is no, so animations play.
static bool SkipsAnimations()
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    return session && session->shouldSkipAnim;
}

// Fight and camera are told separately, since either may be absent while the other is there.
static void TellFightOfExtraTurn(bool extraTurn)
{
    if (const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance()) fight->BroadcastExtraTurn(extraTurn);
    if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance()) camera->SetExtraTurn(extraTurn);
}

// ---- A turn begins

void LKGame_R50::SwitchPlayerTurn_Rmk(int playerIndex, Completion<> done)
{
    if (GetPlayerInRing(playerIndex)) StartRoutine(SwitchTurn(playerIndex, std::move(done)));
}

// Relies on SwitchPlayerTurn_Rmk having checked playerIndex, because Players is read here without
// a range check.
Routine LKGame_R50::SwitchTurn(int playerIndex, Completion<> done)
{
    const PlayerType side = ToPlayerType(playerIndex);
    const Ptr<PlayerState> before = std::exchange(currentPlayer, Players[size_t(playerIndex)]);
    // An extra turn is recognised by the side, not by the combatant, so a partner who has come in
    // meanwhile still keeps the turn. Before the first turn there is no predecessor, and the turn
    // counts as a change of side.
    const bool keepsTurn = before && before->Type == side;
    // Has to be read now: OnResetTurn clears wasUseAbility further down, and the pause before an
    // opponent's extra turn depends on it.
    const bool usedAbility = wasUseAbility;
    CurrentPlayerTurnIndex = playerIndex;

    if (side == PlayerType::Opponent && BattleConnectionManager_R50::IsBossBattleMode()) CloseForBossTurn();
    else if (battleHudController) battleHudController->CallOffChoice();
    // Tested before the count is lowered. With extraTurnCount at 0, a change of side adds to the
    // combatant's TurnCount; with 1 it does not, the count drops to 0, and the next change of side
    // adds again.
    if (!keepsTurn && extraTurnCount < 1) IncrementTurnCount(playerIndex);
    if (side == PlayerType::User && pzGameBoard) pzGameBoard->isSwappingGem = false;
    DecrementExtraTurnCount();
    if (const Ref<ZQXSoundPlayer> sounds = ZQXSoundPlayer::Instance()) sounds->ResetSFXPitchList(); // cascades climb within a turn
    OnResetTurn(currentPlayer);
    SetGameState(side == PlayerType::User ? GameState::P1Turn : GameState::P2Turn);
    CountTurn(side);
    if (currentPlayer->pinned) CountPinnedTurn();
    if (side == PlayerType::User) ReleaseInput();
    // The first turn of a battle gets no banner, which is why isInitBattleData is cleared only
    // after this test.
    if (!keepsTurn && !isInitBattleData && !SkipsAnimations())
        if (const Ref<BattleBoostMessageController_R50> messages = BattleBoostMessageController_R50::Instance())
            messages->OnChangePlayerTurnBannerEvent(side);
    isInitBattleData = false;

    // CountPinnedTurn has already taken this turn off the counter. A pinned combatant with neither
    // health nor shield left gets no puzzle: the state turns to a loss and the step is
    // acknowledged at once.
    if (currentPlayer->pinned && currentPlayer->HPAndShield() < 1) {
        if (pzGame) pzGame->SetPuzzleState(PuzzleState::Ready);
        SetGameState(side == PlayerType::User ? GameState::P1TurnLose : GameState::P2TurnLose);
        done();
    } else {
        if (keepsTurn && side == PlayerType::Opponent && !SkipsAnimations()) co_await Seconds(usedAbility ? 1 : 0);
        // An extra turn is acknowledged before the puzzle starts, a change of side only after it.
        if (keepsTurn) done();
        if (pzGame && side == PlayerType::User) pzGame->OnBeginTurn(); // help comes to those who hesitate from now on
        if (pzGame) pzGame->BeginPuzzleGameplay();
        done(); // at the latest
    }
    // An extra turn does not check these again, whereas the callback below hears of extra turns
    // and pinned losses too.
    if (!keepsTurn && BoostController::HasInstance()) BoostController::Instance()->CheckProcbaseOnBeginTurn(side, /*show=*/false);
    SwitchTurnDoneCallback(playerIndex);
}

// Takes the place of CallOffChoice when the boss moves. The popup, the battle screens and the
// pause menu are closed even when there is no HUD.
void LKGame_R50::CloseForBossTurn()
{
    if (battleHudController) {
        battleHudController->HideNextBossAttackTooltip();
        battleHudController->HideGemInfo();
        battleHudController->HideAbilityHelp(/*isBossMode=*/true);
    }
    if (const Ref<AbilityPopupController> popup = AbilityPopupController::Instance()) popup->Hide(); // even in the middle of a move
    BattleConnectionManager_R50::CloseBattleScreens();
    if (const Ref<BattlePauseController> pause = BattlePauseController::Instance()) {
        pause->ClosePauseMenu();
        pause->HidePauseMenu();
    }
}

// Extra turns count here as well, unlike in TurnCount. The counter goes up before it is sent, so
// the tutorial hears "1" for a side's first turn.
void LKGame_R50::CountTurn(PlayerType side)
{
    const bool isUser = side == PlayerType::User;
    const int count = isUser ? ++playerTurnCount : ++opponentTurnCount;
    if (const Ref<NewbieModularFTUEController> tutorial = NewbieModularFTUEController::Instance())
        tutorial->CallModularFTUEAction(
            isUser ? ModularFTUEAction::onPlayerTurnStart : ModularFTUEAction::onOppTurnStart, std::to_string(count));
    // The auto-play tutorial is asked for only when the speed-up tutorial answers no, so the two
    // do not come up in the same turn.
    if (isUser && battleHudController && !battleHudController->ShouldShowSpeedupTutorial())
        battleHudController->ShouldShowAutoplayTutorial();
}

void LKGame_R50::CountPinnedTurn()
{
    if (battleHudController) battleHudController->ShowPinnedIcon();
    // Stops at 0: a counter of 3 becomes 2, while 0 stays 0. The icon is updated afterwards so
    // that it can show the lowered number.
    if (currentPlayer->pinnedCounter > 0) --currentPlayer->pinnedCounter;
    if (battleHudController) battleHudController->UpdatePinnedIcon();
}

void LKGame_R50::ReleaseInput()
{
    // Against a boss the lock is lifted only while the HUD reports action time, so a missing HUD
    // keeps it shut. In other battles the HUD has no say. Until the tutorial is completed, the
    // lock is not touched here.
    const bool mayAct = !BattleConnectionManager_R50::IsBossBattleMode() || (battleHudController && battleHudController->HasActionTime());
    if (!IsInTutorialQuest() && mayAct) InputLock::ForceUnlock();
}

// Each change of state also ends an announced extra turn. The exchange clears the flag as it reads
// it, so fight and camera hear of the end once per announcement. Writing mGameState directly would
// leave them in the extra turn.
void LKGame_R50::SetGameState(GameState state)
{
    mGameState = state;
    if (std::exchange(m_announcedExtraTurn, false)) TellFightOfExtraTurn(false);
}

void LKGame_R50::IncrementTurnCount(int playerIndex)
{
    if (const Ptr<PlayerState> combatant = GetPlayerInRing(playerIndex)) ++combatant->TurnCount;
    const Ptr<PlayerState> user = GetPlayer(PlayerType::User);
    // The HUD is refreshed whichever side's turn was counted, but not while the user is pinned or
    // in a submission.
    if (isSurvivalMatch && user && !user->pinned && !user->inSubmission && battleHudController) battleHudController->UpdateSurvivalHUD();
}

// There is no floor at 0. Ordinary turns drive the count below it, so test for less than 1, not
// for 0.
void LKGame_R50::DecrementExtraTurnCount() { --extraTurnCount; }

// What was noted for one turn alone.
void LKGame_R50::OnResetTurn(const Ptr<PlayerState>& combatant)
{
    if (pzGameBoard) {
        pzGameBoard->doneFillBoard = true;
        pzGameBoard->ClearSelectedCache();
    }
    // A finisher stays noted as the cause across turns, and once the match is over the cause is no
    // longer touched.
    if (!isMatchOver && outcomeTrigger != OutcomeTrigger::finisher) outcomeTrigger = OutcomeTrigger::match;
    wasCritGem = wasCritMove = showCritMove = wasDodgeGem = wasDodgeMove = false;
    wasUseAbility = wasUseProps = was5match = false;
    m_damageQueue.clear();
    m_matchedGems = 0;
    // Clears the counts of both sides in the ring, once for each call of ScheduleClearPinGemCount.
    if (std::exchange(m_clearsPinGemCount, false))
        for (const Ptr<PlayerState>& one : Players) one->pinnedGemCount = 0;
    if (battleHudController) {
        battleHudController->HideGemCounters();
        battleHudController->HideComboCounters();
        if (!combatant || !combatant->inSubmission) battleHudController->ShowSubmissionMessage(false);
    }

    // With no combatant the flags, the queue and the counters above are still reset; only the
    // fighters, the camera and the fidget are left as they were.
    if (!combatant) return;
    TriggerPlayerPlayingMove(combatant->Type);
    if (wrestlerFightController) {
        wrestlerFightController->SetPinAlert(false);
        wrestlerFightController->UpdateMechanimTurnIndex(combatant->GetPlayerIndex());
    }
    if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance()) {
        camera->UpdatePinState();
        camera->SetPlayer2Layer(combatant->Type == PlayerType::Opponent);
    }
}

void LKGame_R50::ScheduleClearPinGemCount() { m_clearsPinGemCount = true; }

// The counterpart of CountPinnedTurn for turns set by SetPlayerTurn. Here the counter falls only
// for a combatant who is pinned, has no health or shield left and still has turns to count; the
// puzzle then goes to Ready.
void LKGame_R50::OnPlayerTurn(PlayerType side)
{
    const Ptr<PlayerState> combatant = GetPlayer(side);
    if (!combatant) return;
    OnResetTurn(combatant);
    if (!combatant->pinned || combatant->HPAndShield() > 0 || combatant->pinnedCounter <= 0) return;
    --combatant->pinnedCounter;
    if (pzGame) pzGame->SetPuzzleState(PuzzleState::Ready);
    if (battleHudController && battleHudController->IsPinCounterTweenDone()) battleHudController->UpdateTurnCounterBig();
}

void LKGame_R50::SetPlayerTurn(PlayerType side) { StartRoutine(FinishSetPlayerTurn(side)); }

// Until the puzzle reaches Play the state is an idle one, which CanAcceptUserInput refuses. The
// turn state is set before OnPlayerTurn runs. Neither currentPlayer nor CurrentPlayerTurnIndex
// changes on this path.
Routine LKGame_R50::FinishSetPlayerTurn(PlayerType side)
{
    const bool isUser = side == PlayerType::User;
    SetGameState(isUser ? GameState::IdleP1Turn : GameState::IdleP2Turn);
    co_await Until([this] { return pzGame && pzGame->GetPuzzleState() == PuzzleState::Play; });
    SetGameState(isUser ? GameState::P1Turn : GameState::P2Turn);
    OnPlayerTurn(side);
}

// ---- A turn ends before its time. The server then says who is next.

void LKGame_R50::ForceEndTurn(int playerIndex, Completion<> done)
{
    const Ptr<PlayerState> combatant = GetPlayerInRing(playerIndex);
    if (!combatant) return;
    if (const auto& messages = BattleBoostMessageController_R50::Instance()) {
        // Only the combatant whose turn is really cut short gets the reversal message.
        if (combatant == currentPlayer) messages->ShowReversalTriggered(playerIndex);
        messages->HideEffetExtraTurnBattleBoostMessage(/*isPlayerTurn=*/false);
    }
    OnSkipTurn(playerIndex, std::move(done));
}

// Clears the turn and halts the puzzle but names no successor. The step is acknowledged even when
// playerIndex is no side.
void LKGame_R50::OnSkipTurn(int playerIndex, Completion<> done)
{
    if (const Ptr<PlayerState> combatant = GetPlayerInRing(playerIndex)) {
        OnResetTurn(combatant);
        if (pzGame) pzGame->SetPuzzleState(PuzzleState::Ready);
    }
    done();
}

// ---- The board turns towards the side that plays

static Routine WaitForFlip(Ref<PZGameBoardUI_R50> board, Completion<> done)
{
    // A board that is no longer there ends the wait too, so the step is still acknowledged.
    co_await Until([board] { return !board || !board->IsFlippingGems(); });
    done();
}

void LKGame_R50::FlipGemBoard(const std::string& data, Completion<> done)
{
    const int side = StepFields(data).Int(0);
    // A repeated step for the side that the board already faces is acknowledged without flipping
    // or a banner.
    if (!pzGameBoard || !battleHudController || pzGameBoard->currentPlayerIndex == side) return done();
    pzGameBoard->FlipGems(side);
    const Ptr<PlayerState> combatant = GetPlayerInRing(side);
    const bool isHeld = combatant && (combatant->pinned || combatant->inSubmission); // with the hold came the banner
    if (isHeld && !SkipsAnimations()) return void(StartRoutine(WaitForFlip(pzGameBoard, std::move(done))));
    // When animations are skipped the server need not wait for the tween, so the acknowledgement
    // goes out before it starts.
    if (SkipsAnimations()) done(); // the banner shows all the same
    if (side == int(PlayerType::User)) battleHudController->ShowPlayerTurnTween(std::move(done));
    else battleHudController->ShowOpponentTurnTween(std::move(done));
}

// Moves nothing on the board; the step only needs its acknowledgement.
void LKGame_R50::OnUndoSwap(const std::string& data, Completion<> done) { done(); }

// ---- Extra turns, and matches that end by turns

void LKGame_R50::ShowExtraTurnTile(PlayerType side, bool show)
{
    const auto& messages = BattleBoostMessageController_R50::Instance();
    if (!messages || !messages->SetActiveExtraturn()) return;
    if (show) messages->ShowEffetExtraTurnBattleBoostMessage(side == PlayerType::User);
    else messages->HideEffetExtraTurnBattleBoostMessage(side == PlayerType::User);
}

void LKGame_R50::Show5MatchExtraTurnEffect()
{
    // The two flags end differently: m_announcedExtraTurn at the next SetGameState, was5match at
    // the next OnResetTurn.
    was5match = m_announcedExtraTurn = true;
    TellFightOfExtraTurn(true);
    // After an ability the tile is left out, though fight and camera have been told all the same.
    if (currentPlayer && !wasUseAbility) ShowExtraTurnTile(currentPlayer->Type, true);
}

void LKGame_R50::ShowActiveEffectExtraTurnR39Event(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    // The first field picks the side, the second shows or hides: true and false together hide the
    // user's tile.
    ShowExtraTurnTile(fields.Flag(0) ? PlayerType::User : PlayerType::Opponent, fields.Flag(1));
    done();
}

void LKGame_R50::UpdateSurvivalTurnCounter(const std::string& data, Completion<> done)
{
    // The server sends the number that is left, so it replaces the old one and a repeated step
    // does no harm.
    survivalTurnsLeft = StepFields(data).Int(0);
    if (battleHudController) battleHudController->UpdateSurvivalHUD();
    done();
}

// While nobody moves, the fighters grow restless.
void LKGame_R50::TriggerPlayerPlayingMove(PlayerType side)
{
    // Stopping the old routine first keeps a single one alive and starts the wait afresh with each
    // turn. On the opponent's turn, or once the match is over, none is started.
    m_fidget.Stop();
    if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance()) camera->SetIdleFidget(0);
    if (side == PlayerType::User && !isMatchOver) m_fidget = StartRoutine(Fidget());
}

Routine LKGame_R50::Fidget()
{
    static constexpr double kPatience = 12; // s
    // Alternates between 1 and 2, as 3 - 1 is 2 and 3 - 2 is 1. A round that is skipped by
    // continue also flips it. The loop has no end of its own and runs until m_fidget is stopped.
    for (int shot = 1;; shot = 3 - shot) {
        co_await Seconds(kPatience);
        // Looked up again after each wait, since the camera may have gone in those 12 seconds.
        const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
        if (mGameState != GameState::P1Turn || !camera || !wrestlerFightController) continue;
        wrestlerFightController->ForceTriggerAllWrestlers("Idle_Fidget");
        camera->SetIdleFidget(shot);
    }
}
