// PostMatchController_r16: the bar with its two buttons. While rewards are revealed it offers to skip them; at the summary each
// mode has its own ways on.
#include "battle/results/PostMatchController_r16.h"

#include "analytics/PrimerManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/session/ForceQuitBattleInfo.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "events/mail/MailManager.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/InAppMessageManager.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using enum PostMatchFlow;
using Location = SceneFlowManager::ReturnLocation;

static void FreeInput()
{
    if (InputLock::IsLocked()) InputLock::UnlockBattle();
}

// ---- The bar

void PostMatchController_r16::SetUpButtons(const std::optional<ButtonSetup>& small, const std::optional<ButtonSetup>& big)
{
    auto set = [](const std::optional<ButtonSetup>& setup, const Ref<SceneObject>& button, const Ref<Text>& label, Callback<>& handler) {
        Switch(button, setup.has_value());
        if (setup) Write(label, ZQXLocalization::Get(setup->label));
        handler = setup ? setup->action : nullptr;
    };
    set(small, smallButton, smallButtonLabel, smallButtonHandler);
    set(big, bigButton, bigButtonLabel, bigButtonHandler);
}

void PostMatchController_r16::ShowSkipAllButton()
{
    if (currFlow) currFlow->showSkipAllButton -= Bind(this, &PostMatchController_r16::ShowSkipAllButton);
    if (currFlow && currFlow->HasReachedSummary()) return; // nothing is left to skip
    SetUpButtons(ButtonSetup{"!!BUTTON_SKIP", Bind(this, &PostMatchController_r16::OnClickSkip)}, std::nullopt);
    Switch(buttonSpacer, false);
    buttonsShow->PlayWithCallback(&FreeInput);
    isButtonsShow = isSkipAllButtonShow = true;
}

void PostMatchController_r16::ShowSummaryButtons()
{
    if (isVictory && PrimerManager::HasInstance()) PrimerManager::Instance()->CheckPrimerIDFA("Victory", [] {});
    if (currFlow) currFlow->showSummaryButtons -= Bind(this, &PostMatchController_r16::ShowSummaryButtons);
    if (std::exchange(isButtonsShow, false)) return buttonsHide->PlayWithCallback(Bind(this, &PostMatchController_r16::ShowSummaryButtons));
    isSkipAllButtonShow = false;
    SetupSummaryButtons();
    buttonsShow->PlayWithCallback(&FreeInput);
    isButtonsShow = true;
}

void PostMatchController_r16::HideAllButton()
{
    if (std::exchange(isButtonsShow, false)) buttonsHide->Play();
}

void PostMatchController_r16::EnsureSummaryButtons()
{
    if (!isButtonsShow || isSkipAllButtonShow) ShowSummaryButtons();
}

static void Press(const Callback<>& handler)
{
    const Callback<> action = handler; // it may set another one
    if (action) action();
}
void PostMatchController_r16::OnClickSmallButton() { Press(smallButtonHandler); }
void PostMatchController_r16::OnClickBigButton() { Press(bigButtonHandler); }
void PostMatchController_r16::OnClickBackButton()
{
    if (bigButton && bigButton->IsActiveItself()) OnClickBigButton();
    else if (smallButton && smallButton->IsActiveItself()) OnClickSmallButton();
}

void PostMatchController_r16::OnClickSkip()
{
    if (!currFlow) return;
    isSkipAllButtonShow = false;
    StopSounds();
    Ptr<PostMatchFlowCommand>(currFlow)->SkipToSummary();
}

// ---- The ways on

PostMatchController_r16::ButtonSetup PostMatchController_r16::ExitTo(std::string_view label, Location location)
{
    return {std::string(label), Bind(this, [location](PostMatchController_r16& self) { self.Exit(location); })};
}

static bool IsScoringMatch()
{
    const Ptr<BattleScore> score = BattleScoreManager::HasInstance() ? BattleScoreManager::Instance()->currentBattleScore : nullptr;
    return score && score->isActiveScoringRule;
}

static bool IsTournamentRunning()
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    return hub && hub->CurrentTournament && hub->CurrentTournament->IsActive() && !hub->CurrentTournament->isTournamentEnded();
}

// A battle that was left for something else leads there.
void PostMatchController_r16::SetupSummaryButtonsForForceQuit(const ForceQuitBattleInfo& info)
{
    std::optional<ButtonSetup> small, big;
    const ButtonSetup onward = ExitTo("!!CONTINUE", info.returnLocation);
    if (info.bigButtonData) big = {info.bigButtonData->text, onward.action};
    if (info.smallButtonData) small = {info.smallButtonData->text, onward.action};
    SetUpButtons(small, small || big ? big : onward);
}

void PostMatchController_r16::SetupSummaryButtons()
{
    const Ptr<ForceQuitBattleInfo> left = LKGame_R50::HasInstance() ? LKGame_R50::Instance()->forceQuitBattleInfo : nullptr;
    const bool isPlainVictory = isVictory && flowType != PostMatchVSVictoryFlow && flowType != PostMatchFactionBossVictoryFlow_R53;
    if (left && !isPlainVictory) return SetupSummaryButtonsForForceQuit(*left);

    const bool isScoring = isNewPVER46 && IsScoringMatch();
    const ButtonSetup next = ExitTo("!!CONTINUE", isChallengeMatchR55 ? Location::MainMenu : Location::NotSet);
    const ButtonSetup recap = {"!!R46_RECAP_BUTTON", Bind(this, &PostMatchController_r16::OnShowBattleRecap)};
    const ButtonSetup again = ExitTo("!!PM_SUMMARY_TRY_AGAIN", Location::PVEPrep);
    const ButtonSetup toMap = ExitTo("!!PM_SUMMARY_BACK_TO_MAP", Location::NotSet);

    Switch(buttonSpacer, false);
    Switch(recapButton, false);
    switch (flowType) {
    case PostMatchVSVictoryFlow:
    case PostMatchVSDefeatFlow:
        if (IsTournamentRunning())
            SetUpButtons(ExitTo("!!PM_SUMMARY_BACK_TO_VS", Location::NotSet), ExitTo("!!BUTTON_BATTLE_AGAIN", Location::PvpPreMatch));
        else SetUpButtons(std::nullopt, ExitTo("!!BUTTON_HOME", Location::MainMenu));
        break;
    case PostMatchFactionFeudDefeatFlow:
        SetUpButtons(ExitTo("!!PM_SUMMARY_VIEW_BRAWL", Location::NotSet), ExitTo("!!PM_SUMMARY_TRY_AGAIN", Location::FactionFeudPrep));
        break;
    case PostMatchFightCardDefeatFlow:
        SetUpButtons(ExitTo("!!PM_SUMMARY_VIEW_BLITZ", Location::FightCardHub), again);
        TriggerLossMessages();
        break;
    case PostMatchTheRoadDefeatFlow:
        if (isChallengeMatchR55) {
            SetUpButtons(std::nullopt, next);
            break;
        }
        SetUpButtons(toMap, again);
        TriggerLossMessages();
        break;
    case PostMatchTicketedEventDefeatFlow:
        if (isScoring) {
            SetUpButtons(ExitTo("!!R46_BACK_TO_CHAPTER", Location::NotSet), std::nullopt);
            Switch(recapButton, true);
            Write(recapButtonLabel, ZQXLocalization::Get(recap.label));
            Switch(losePenaltyLabel, false);
        } else {
            SetUpButtons(toMap, again);
        }
        TriggerLossMessages();
        break;
    case InvasionPostMatchVictoryFlow_r28:
        SetUpButtons(ExitTo("!!INVASION_BUTTON_BACK_TO_MAP", Location::InvasionCity),
            ExitTo("!!INVASION_BUTTON_NEW_OPPONENT", Location::InvasionMapNode));
        break;
    case InvasionPostMatchDefeatFlow_r28:
        SetUpButtons(ExitTo("!!INVASION_BUTTON_BACK_TO_MAP", Location::InvasionCity),
            ExitTo("!!INVASION_BUTTON_POST_MATCH_TRY_AGAIN", Location::InvasionMapNode));
        break;
    default: Switch(buttonSpacer, !isScoring); SetUpButtons(isScoring ? std::optional(recap) : std::nullopt, next);
    }
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) Switch(smallButton, false);
}

void PostMatchController_r16::TriggerLossMessages()
{
    if (!InAppMessageManager::HasInstance()) return;
    for (const char* placement : {"PVE_POSTMATCH", "PVE_POSTMATCH_LOSS"})
        InAppMessageManager::Instance()->TriggerMessage(placement, ValueList{});
}

void PostMatchController_r16::OnShowBattleRecap()
{
    UIManager::Instance()->QueuePush("frontEnd_battle_recap_r46", New<ScreenInfo>(ScreenInfo{{"win", int(isVictory)}}));
}

void PostMatchController_r16::SetPVPStackCount()
{
    Switch(PVPStackObject, false); // what the tournament's mailbox holds
}
