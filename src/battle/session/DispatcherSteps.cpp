#include "battle/session/BattleUIManager_R50.h"

#include "battle/BattleReports.h"
#include "battle/board/BattleHudAbilityEffectsController_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/fight/SSBattleAnimationManager_R50.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/hud/BossBattleClock.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Device.h"

// Steps that concern more than one presenter, or none.

using Hud = BattleHudControllerUI_R50;
using Session = BattleConnectionManager_R50;

static constexpr int kSecondsAwake = 30; // until the screen may sleep again

// ---- The course of the match

static void InitBattle(LKGame_R50& game, const std::string& data, Completion<> done) { game.InitBattle(!data.empty(), done); }

static void PlayIntroAnim(LKGame_R50& game, const std::string& data)
{
    game.OnWrestlerEntrance(!data.empty() || (Session::Instance() && Session::Instance()->skipIntroAnim));
}

static void SwitchTurn(LKGame_R50& game, int side, Completion<> done)
{
    const Ref<BattleHudAbilityEffectsController_R50>& stamps = BattleHudAbilityEffectsController_R50::Instance();
    if (stamps) stamps->DestroyUsedConsumableUI();
    game.SwitchPlayerTurn_Rmk(side, done);
}

static void ForceEndTurn(LKGame_R50& game, int side, Completion<> done) { side == -1 ? done() : game.ForceEndTurn(side, done); }
static void SkipTurn(LKGame_R50& game, int side, Completion<> done) { side == -1 ? done() : game.OnSkipTurn(side, done); }

static void EndBossMatch(LKGame_R50& game, const std::string& data, Completion<> done)
{
    game.SetBattleStateWinLose(data);
    game.UpdateAccoladePostMatch(data, nullptr);
    const Callback<> end = Bind(&game, [data, done](LKGame_R50& self) { self.OnMatchEnd(data, done); });
    const Ref<SSBattleAnimationManager_R50>& fight = SSBattleAnimationManager_R50::Instance();
    if (fight) fight->PlayBossEliminationAnimation(data, end);
    else end();
    game.SetBattleStateEnded();
    if (Hud::Instance()) Hud::Instance()->ForceEndThrowAnim();
    Session::CloseBattleScreens();
}

static void OnVictory(LKGame_R50& game, const std::string& data, Completion<> done)
{
    Device::Settings().sleepTimeout = kSecondsAwake;
    if (Session::IsBossBattleMode()) return EndBossMatch(game, data, done);
    if (const Ref<Hud>& display = Hud::Instance())
        for (const Ref<AutoPlayAndSpeedUpUI_R58>& button : {display->autoplayUI, display->speedupUI})
            if (button) button->TurnOnOffCollider(false);
    game.OnMatchEnd(data, done);
}

// ---- Moves

// The data names the side and the move.
static void ClearAbilityMeter(LKGame_R50&, const std::string& data, Completion<> done)
{
    const List<std::string> parts = Split(data, ',');
    int side = -1;
    if (parts.size() >= 2) TryParseNumber(parts[0], side);
    const Ref<AbilityPopupController> popup = AbilityPopupController::Instance();
    if (side == 0 && popup && popup->GetObject().IsActive()) { // it may have begun to close
        popup->ClearAbilityMeter(data, nullptr);
        return done();
    }
    const Ptr<PlayerState> combatant = side == -1 ? nullptr : FindWhoKnows(side, parts[1]);
    if (!combatant || !Hud::Instance()) return done();
    Hud::Instance()->PlayerAIUseAbility(LKGame_R50::GetAbilitySlotIndex(combatant->GetAbilityState(parts[1]), combatant), done);
}

static void UseAbility(AbilityPopupController& popup, const std::string& data, Completion<> done)
{
    popup.IsShow() ? popup.StepUseAbility(data, done) : done();
}

static void BreakSubmission(LKGame_R50& game, Completion<> done)
{
    const Ptr<PlayerState> held = game.currentPlayer && game.currentPlayer->inSubmission ? game.currentPlayer : game.OpponentPlayer();
    if (held) held->inSubmission = false;
    if (Hud::Instance()) Hud::Instance()->BreakSubmission_R50({}, done);
}

static void ShowSubmissionBanner(LKGame_R50& game, const std::string& data, Completion<> done)
{
    int side = 0;
    const Ptr<PlayerState> attacker = TryParseNumber(data, side) ? game.GetPlayerInRing(side) : nullptr;
    if (attacker && Hud::Instance()) Hud::Instance()->ShowSubmissionBannerTween_R50(attacker, done);
}

// ---- Displays

static void UpdateShield(Hud& display, int side, bool isAnimated)
{
    if (PinMeterUI_R50::Instance()) PinMeterUI_R50::Instance()->UpdateShieldValueText();
    display.UpdateShieldProgressBar(side, isAnimated);
}

static void UndoInvalidSwap(PZGameUI_R50& puzzle, const std::string& data, Completion<> done)
{
    if (Session::Instance()) Session::Instance()->SkipStepAnimation(false);
    puzzle.UndoInvalidSwap(data, done);
}

static void RestoreGemBoard(PZGameUI_R50& puzzle, const std::string& data, Completion<> done)
{
    puzzle.lastSwapAction.clear();
    puzzle.OnRestoreGemBoard(data, done);
}

// ---- Boss battles

static void ShowTeammates(Hud& display, const std::string& data, Completion<> done)
{
    display.PopulateTeammateData(BattleUIManager_R50::Instance()->ParseListBossTeammatesData(data), done);
}

static void BeginPlayersTurn(Hud& display, int endTime, Completion<> done)
{
    if (const Ref<Session>& session = Session::Instance()) {
        session->HandleBossBattleFirstTurnUnlock();
        session->SkipStepAnimation(false);
    }
    display.PopulateUIPlayerActionTimer(endTime, done);
}

// The data is the time, and when the whole battle ends.
static void UpdateTime(BattleUIManager_R50&, const std::string& data)
{
    const StepFields fields(data);
    TFUtils::UpdateBattleServerTime(fields.Int(0));
    if (fields.Int(1) > 0) BossBattleClock::SetEnd(TFUtils::EpochToDateTime(fields.Int(1)));
}

static void GiveUp(LKGame_R50& game)
{
    game.SetBattleStateEnded();
    if (Session::Instance()) Session::Instance()->EndPostMatchAfterTPUpdate();
}

static const StepPresenters s_steps({
    {Steps::InitBattle, InitBattle},
    {Steps::PlayIntroAnim, PlayIntroAnim},
    {Steps::SwitchTurn, SwitchTurn},
    {Steps::ForceEndTurn, ForceEndTurn},
    {Steps::SkipTurn, SkipTurn},
    {Steps::OnVictory, OnVictory},
    {Steps::ClearAbilityMeter, ClearAbilityMeter},
    {Steps::UseAbility, UseAbility},
    {Steps::GenericSubmission_Break, BreakSubmission},
    {Steps::GenericSubmission_ShowBanner, ShowSubmissionBanner},
    {Steps::FillAbilityMeter, [](Hud& display, const std::string& data, Completion<> done) { display.FillAbilityMeter_R50(data, done); }},
    {Steps::RestoreAbilityMetter,
        [](Hud& display, const std::string& data, Completion<> done) { display.FillAbilityMeter_R50(data, done, true); }},
    {Steps::UpdateShieldProgressBar, UpdateShield},
    {Steps::ShowExtraTurnBanner, &Hud::ShowExtraTurnBanner},
    {Steps::ShowKickOut, &Hud::DoKickout},
    {Steps::BattleMessagePlayTextFX, &BattleMessagesController::PlayTextFX},
    {Steps::UndoInvalidSwap, UndoInvalidSwap},
    {Steps::RestoreGemBoardInfo, RestoreGemBoard},
    {Steps::SendAnalytics, [](Hud&, const List<std::string>& data) { LKAnalyticsManager::TrackEventFromBattleLogic(data); }},
    {Steps::UpdateDeadPopup, [](Hud& display, Completion<> done) { display.UpdateDeadPopupUI(true, done); }},
    {Steps::RestoreTeammateInfo, ShowTeammates},
    {Steps::InitTeammate, ShowTeammates},
    {Steps::UpdatePlayerActionBarTimer, BeginPlayersTurn},
    {Steps::UpdateBossActionBarTimer, &Hud::PopulateUIBossActionTimer},
    {Steps::LastBossAction, &BattleUIManager_R50::OnLastBossAction},
    {Steps::OnGiveUpBossBattle, GiveUp},
    {Steps::RestoreBattleSetupState, &Session::OnRestoreBattleSetupState},
    {Steps::UpdateServerTime, UpdateTime},
});

// ---- The end of the boss's turn

// It lasts some seconds even when there was little to show.
void BattleUIManager_R50::OnLastBossAction()
{
    const Ref<Session>& session = Session::Instance();
    if (session) StartRoutine(WaitToSendLastBossAction(session->timePlayerTurnEnded + MiscParams::Instance().MinBossTurnTimer));
}

Routine BattleUIManager_R50::WaitToSendLastBossAction(int time)
{
    while (TFUtils::EpochTime() < time) co_await NextFrame();
    if (Hud::Instance()) SendEventMessage(UserActions::SetBossActionEnded, std::string());
}
