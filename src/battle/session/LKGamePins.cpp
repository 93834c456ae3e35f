#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/hud/StatusDisplayController.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "tutorial/TutorialController.h"

static const StepPresenters s_steps({
    {Steps::UpdatePinCounter, &LKGame_R50::OnUpdatePinCounter},
    {Steps::GenericSubmission_Start, &LKGame_R50::StartSubmission_R50},
    {Steps::TriggerScoringMatchWin, &LKGame_R50::TriggerScoringMatchWin_R50},
    {Steps::ScoringMatchPinWinCountdown, &LKGame_R50::ScoringMatchWinCoundown_R50},
});

static constexpr int kPinTurns = 3;

// ---- The meter

int LKGame_R50::GetNotchCount() const
{
    static constexpr int kCounts[] = {9, 11, 21, 23, 25, 27, 29, 31, 41, 51}; // in the order of PinMeterNotchCountType
    return m_notchCount != 0 ? m_notchCount : IsDefined(notchCountType) ? kCounts[size_t(notchCountType)] : 0;
}

void LKGame_R50::SetNotchCount(int count)
{
    m_notchCount = count;
    if (pinMeter) pinMeter->SetNotchCount(GetNotchCount());
}

// ---- Pins

// A berserker fights the harder the longer somebody is down.
void LKGame_R50::AnnounceBerserkers(PlayerType pinned)
{
    const Ref<StatusDisplayController>& status = StatusDisplayController::Instance();
    if (!status || !BoostController::HasInstance()) return;
    for (const PlayerType side : {-pinned, pinned}) {
        for (const Ptr<BuffData>& buff : BoostController::Instance()->GetCurrentBuffsInBattle(side).value_or(BuffList())) {
            if (buff->Effect != BuffEffectType::Berserker || buff->durationLeftInBattle <= 0) continue;
            if (side != pinned) --buff->durationLeftInBattle;
            status->ShowBerserkerStatus(buff->durationLeftInBattle, side, /*showDuration=*/side != pinned);
        }
    }
}

void LKGame_R50::StartPinEvent_R50(int playerIndex, int gemCount)
{
    const Ptr<PlayerState> combatant = GetPlayerInRing(playerIndex);
    if (!combatant) return;
    combatant->pinned = true;
    combatant->pinnedCounter = combatant->origPinnedCounter = kPinTurns;
    combatant->pinnedGemType = GemType::Rainbow;
    combatant->pinnedGemCount = combatant->origPinnedGemCount = gemCount;
    PinMeterEvent::onStartPinEvent(playerIndex, gemCount, combatant->HPAndShield());
    if (battleHudController) {
        battleHudController->HideComboCounters();
        battleHudController->HideGemCounters();
        battleHudController->UpdatePinnedIcon();
        battleHudController->UpdateTurnCounterBig();
    }
    if (combatant->Type == PlayerType::Opponent && combatant->HPAndShield() < 1 && pzGameBoard) pzGameBoard->RemoveOpponentGemModifier();
    AnnounceBerserkers(combatant->Type);
}

void LKGame_R50::BreakPin(const Ptr<PlayerState>& combatant)
{
    if (!combatant) return;
    combatant->pinned = false;
    combatant->pinnedGemCount = 0;
    if (battleHudController) {
        battleHudController->UpdatePinnedIcon();
        battleHudController->SetupRefereeKickoutImage(combatant);
    }
    if (pinMeter) pinMeter->Center(/*animate=*/true);
    PinMeterEvent::onKickoutEvent(combatant->GetPlayerIndex(), false);
    if (pzGameBoard) pzGameBoard->ResetForceBreakPin();
    if (combatant->Type == PlayerType::User && TutorialController::HasInstance())
        TutorialController::Instance()->StartTutorialIfPrevStateComplete("Fight4_PlayerKickout");
}

// ---- The referee counts

void LKGame_R50::OnUpdatePinCounter(const std::string& data, Completion<> done) { StartRoutine(ShowPinCount(std::move(done))); }

Routine LKGame_R50::ShowPinCount(Completion<> done)
{
    if (currentPlayer && currentPlayer->pinned && currentPlayer->HPAndShield() < 1 && currentPlayer->pinnedCounter >= 2)
        co_await Seconds(0.5);
    if (battleHudController) battleHudController->UpdateTurnCounterBig();
    co_await Seconds(1);
    done();
}

// A match that is won by points ends with a pin for the pictures.
void LKGame_R50::TriggerScoringMatchWin_R50(const std::string& data, Completion<> done)
{
    if (battleHudController) battleHudController->HidePinnedIcon();
    if (pzGameBoard) pzGameBoard->FlipGems(StepFields(data).Int(0) == 0 ? 1 : 0);
    done();
}

void LKGame_R50::ScoringMatchWinCoundown_R50(const std::string& data, Completion<> done)
{
    int winner = 0;
    if (TryParseNumber(data, winner)) StartPinWinCountdown(winner, std::move(done));
    else done();
}

void LKGame_R50::StartPinWinCountdown(int winner, Completion<> done)
{
    setPinWinCountdown = StartRoutine(SetPinWinCountdownRoutine(winner, std::move(done)));
}

Routine LKGame_R50::SetPinWinCountdownRoutine(int winner, Completion<> done)
{
    const Ptr<PlayerState> loser = GetPlayerInRing(winner == 0 ? 1 : 0);
    if (!loser) co_return;
    if (battleHudController) battleHudController->ShowPinnedIcon();
    co_await Seconds(1);
    for (int count = 0; count < kPinTurns; ++count) {
        --loser->pinnedCounter;
        if (battleHudController) battleHudController->UpdateTurnCounterBig();
        co_await Seconds(1);
    }
    if (battleHudController) battleHudController->HidePinnedIconOver();
    done();
}

// ---- Holds

// "move,side,gems,colour"
void LKGame_R50::StartSubmission_R50(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ptr<PlayerState> combatant = fields.Count() >= 4 ? GetPlayerInRing(fields.Int(1)) : nullptr;
    if (!combatant || !battleHudController) return done();
    battleHudController->animationAbility = currentPlayer ? currentPlayer->GetAbilityState(fields.Text(0)) : nullptr;
    combatant->inSubmission = true;
    combatant->pinnedGemCount = combatant->origPinnedGemCount = fields.Int(2);
    combatant->pinnedGemType = GemType(fields.Int(3));
    battleHudController->HideComboCounters();
    battleHudController->HideGemCounters();
    battleHudController->UpdatePinnedIcon();
    battleHudController->OnStartSubmission(std::move(done));
}
