// PostMatchController_r16: the bar with its two buttons. While rewards are revealed it offers to skip them; at the summary each
// mode has its own ways on.
#include "battle/results/PostMatchController_r16.h"

#include "analytics/PrimerManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/GotoFrontEnd.h"
#include "battle/results/UnseenResult.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/session/ForceQuitBattleInfo.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/mail/MailManager.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapNodeStateData.h"
#include "factions/invasion/InvasionR28Util.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/InAppMessageManager.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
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
        if (const Ref<Image> picture = setup && !setup->sprite.empty() && button ? button->GetComponent<Image>() : nullptr) {
            picture->SetSprite(SharedSpritesHolder::Instance()->GetButtonSprite(setup->sprite));
            picture->SetColor({1, 1, 1, 1}); // these have their own
        }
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
    if (isVictory && PrimerManager::HasInstance()) PrimerManager::Instance()->CheckPrimerIDFA(PrimerLocation::Victory, [] {});
    if (currFlow) currFlow->showSummaryButtons -= Bind(this, &PostMatchController_r16::ShowSummaryButtons);
    if (std::exchange(isButtonsShow, false)) return buttonsHide->PlayWithCallback(Bind(this, &PostMatchController_r16::ShowSummaryButtons));
    isSkipAllButtonShow = false;
    UnseenResult::Forget();
    SetupSummaryButtons();
    ReadingPause::Begin(); // "Continue" comes where "Skip" was, and nobody leaves by a double tap without having seen the rewards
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
    if (info.bigButtonData) big = {info.bigButtonData->text, onward.action, info.bigButtonData->sprite};
    if (info.smallButtonData) small = {info.smallButtonData->text, onward.action, info.smallButtonData->sprite};
    SetUpButtons(small, small || big ? big : onward);
}

void PostMatchController_r16::LeaveEndedTournament()
{
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!TOURNAMENT_END"), ZQXLocalization::Get("!!TOURNAMENT_END_BODY"),
        [] {
            SceneFlowManager::ClearReturnLocation();
            GotoFrontEnd::To(Location::MainMenu);
        },
        ZQXLocalization::Get("!!BUTTON_OK"));
}

// The player may claim an opponent three times. A beaten line-up can only leave.
PostMatchController_r16::ButtonSetup PostMatchController_r16::TryFeudAgain()
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    const Ptr<FactionFeudMatchup> other = feud ? feud->curOpponentMatchup : nullptr;
    const Ptr<FactionFeudMember> claimed = other ? other->GetClaimingMember(PlayerInfoScript::Player().ID) : nullptr;
    if (!claimed || claimed->numberOfFightsByClaimed >= 3) return {"!!CONTINUE", Bind(this, &PostMatchController_r16::ShowFeudResult)};
    if (FactionFeudManager::CheckIfDefeated(feud->GetSelf())) return ExitTo("!!PM_SUMMARY_TRY_AGAIN", Location::NotSet);
    TriggerLossMessages();
    return ExitTo("!!PM_SUMMARY_TRY_AGAIN", Location::FactionFeudPrep);
}

// Once the battles of an invasion are over, nobody can be fought any more.
PostMatchController_r16::ButtonSetup PostMatchController_r16::WhileInvasionRuns(std::string_view label, Callback<> before)
{
    return {std::string(label), Bind(this, [before](PostMatchController_r16& self) {
                if (FactionInvasionManager_R28::HasBattlePhaseEnded()) return InvasionR28Util::ShowEndInvasionPopup();
                if (before) before();
                self.Exit(Location::InvasionMapNode);
            })};
}

void PostMatchController_r16::SetupInvasionButtons()
{
    GameStateData& state = PlayerInfoScript::State();
    const ButtonSetup toMap = ExitTo("!!INVASION_BUTTON_BACK_TO_MAP", Location::InvasionCity);
    if (flowType == InvasionPostMatchDefeatFlow_r28)
        return SetUpButtons(
            toMap, WhileInvasionRuns("!!INVASION_BUTTON_POST_MATCH_TRY_AGAIN", [&state] { state.InvasionBattleRetry = true; }));
    const Ptr<InvasionMapNodeSlotStateData>& slot = state.InvasionSlot;
    const bool isNodeTaken = slot && slot->NodeStateData.IsTakenOver();
    if (isNodeTaken && slot->NodeStateData.IsFinal()) {
        state.JustTakenCity = true;
        SetUpButtons(toMap, ExitTo("!!CONTINUE", Location::InvasionCity));
    } else if (isNodeTaken) {
        state.JustTakenNode = true;
        SetUpButtons(toMap, ExitTo("!!BUTTON_NEXT", Location::InvasionCity));
    } else {
        SetUpButtons(toMap, slot ? std::optional(WhileInvasionRuns("!!INVASION_BUTTON_NEW_OPPONENT", nullptr)) : std::nullopt);
    }
}

static Ptr<FightCard> CardOfMatch()
{
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    const Ref<FightCardManager>& cards = FightCardManager::Instance();
    return cards && quest && quest->Chapter() ? cards->GetFightCardOfChapterID(quest->Chapter()->ID) : nullptr;
}

// Before the way back to the card, the player hears who is out. That popup leads on.
void PostMatchController_r16::TellWhoIsOut()
{
    const Ref<PostMatchController_r16> self = this;
    if (UIManager::Instance()->IsIdle())
        UIManager::Instance()->QueuePush("frontEnd_fight_card_lose_match",
            New<ScreenInfo>(ScreenInfo{{"currentFightCard", CardOfMatch()}, {"postMatchController", self}}));
}

// How far the card has come.
void PostMatchController_r16::ShowPrizePath()
{
    const Ptr<FightCard> card = CardOfMatch();
    if (!card) return Exit(ReturnLocation::NotSet);
    const Ref<PostMatchController_r16> self = this;
    if (UIManager::Instance()->IsIdle())
        UIManager::Instance()->QueuePush(
            "frontEnd_fight_card_rewards", New<ScreenInfo>(ScreenInfo{{"currentFightCard", card}, {"postMatchController", self}}));
}

// How both fighters stand, and what the fight has earned. That screen leads on.
void PostMatchController_r16::ShowFeudResult()
{
    const Ref<PostMatchController_r16> self = this;
    if (UIManager::Instance()->IsIdle())
        UIManager::Instance()->QueuePush("frontEnd_factionfeud_postmatch",
            New<ScreenInfo>(
                ScreenInfo{{"infoMatchVictory", isVictory}, {"infoPostMatchCon", self}, {"infoWarScore", int(matchWarScore.value_or(0))}}));
}

void PostMatchController_r16::SetupSummaryButtons()
{
    const Ptr<ForceQuitBattleInfo> left = LKGame_R50::HasInstance() ? LKGame_R50::Instance()->forceQuitBattleInfo : nullptr;
    const bool isPlainVictory = isVictory && flowType != PostMatchVSVictoryFlow && flowType != PostMatchFactionBossVictoryFlow_R53;
    if (left && !isPlainVictory) return SetupSummaryButtonsForForceQuit(*left);

    const bool isScoring = isNewPVER46 && BattleScoreManager::IsScoringMatch();
    const ButtonSetup next = ExitTo("!!CONTINUE", isChallengeMatchR55 ? Location::MainMenu : Location::NotSet);
    const ButtonSetup recap = {"!!R46_RECAP_BUTTON", Bind(this, &PostMatchController_r16::OnShowBattleRecap)};
    const ButtonSetup again = ExitTo("!!PM_SUMMARY_TRY_AGAIN", Location::PVEPrep);
    const ButtonSetup toMap = ExitTo("!!PM_SUMMARY_BACK_TO_MAP", Location::NotSet);

    Switch(buttonSpacer, false);
    switch (flowType) {
    case PostMatchVSVictoryFlow:
    case PostMatchVSDefeatFlow: {
        if (IsTournamentRunning())
            SetUpButtons(ExitTo("!!PM_SUMMARY_BACK_TO_VS", Location::NotSet), ExitTo("!!BUTTON_BATTLE_AGAIN", Location::PvpPreMatch));
        else SetUpButtons(std::nullopt, ButtonSetup{"!!BUTTON_HOME", Bind(this, &PostMatchController_r16::LeaveEndedTournament)});
        break;
    }
    case PostMatchFactionFeudVictoryFlow:
        SetUpButtons(std::nullopt, ButtonSetup{"!!CONTINUE", Bind(this, &PostMatchController_r16::ShowFeudResult)});
        break;
    case PostMatchFactionFeudDefeatFlow:
        SetUpButtons(ButtonSetup{"!!PM_SUMMARY_VIEW_BRAWL", Bind(this, &PostMatchController_r16::ShowFeudResult)}, TryFeudAgain());
        break;
    case PostMatchFightCardVictoryFlow:
        SetUpButtons(std::nullopt, ButtonSetup{"!!CONTINUE", Bind(this, &PostMatchController_r16::ShowPrizePath)});
        break;
    case PostMatchFightCardDefeatFlow: {
        const Ptr<FightCard> card = CardOfMatch();
        const bool isBeaten = card && card->CheckAllWrestlersInjured();
        const Callback<> leave = Bind(this, &PostMatchController_r16::TellWhoIsOut);
        SetUpButtons(ButtonSetup{"!!PM_SUMMARY_VIEW_BLITZ", leave}, isBeaten ? ButtonSetup{"!!CONTINUE", leave} : again);
        if (!isBeaten) TriggerLossMessages();
        break;
    }
    case PostMatchTheRoadDefeatFlow:
        if (isChallengeMatchR55) {
            SetUpButtons(std::nullopt, next);
            break;
        }
        SetUpButtons(toMap, again);
        TriggerLossMessages();
        break;
    case PostMatchTicketedEventDefeatFlow:
        if (isScoring) SetUpButtons(recap, ExitTo("!!R46_BACK_TO_CHAPTER", Location::NotSet));
        else SetUpButtons(toMap, again);
        TriggerLossMessages();
        break;
    case InvasionPostMatchVictoryFlow_r28:
    case InvasionPostMatchDefeatFlow_r28: SetupInvasionButtons(); break;
    case PostMatchFactionBossVictoryFlow_R53:
    case PostMatchFactionBossDefeatFlow_R53: SetUpButtons(std::nullopt, ExitTo("!!CONTINUE", Location::NotSet)); break;
    default: Switch(buttonSpacer, !isScoring); SetUpButtons(isScoring ? std::optional(recap) : std::nullopt, next);
    }
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) Switch(smallButton, false);
}

void PostMatchController_r16::TriggerLossMessages()
{
    for (const char* placement : {"PVE_POSTMATCH", "PVE_POSTMATCH_LOSS"})
        InAppMessageManager::Instance()->TriggerMessage(placement, {Bind(this, &PostMatchController_r16::OnClickTheRoadBackToMap)});
}

void PostMatchController_r16::OnShowBattleRecap()
{
    UIManager::Instance()->QueuePush("frontEnd_battle_recap_r46", New<ScreenInfo>(ScreenInfo{{"win", int(isVictory)}}));
}

// Rewards of the tournament that wait in the mail.
void PostMatchController_r16::SetPVPStackCount()
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    const int count = MailManager::HasInstance() && hub && hub->CurrentTournament
                          ? MailManager::Instance()->CountClaimable("PVP", hub->CurrentTournament->ID)
                          : 0;
    Switch(PVPStackObject, count > 0);
    Write(PVPStackText, Grouped(count));
}
