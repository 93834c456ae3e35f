// FightClubController: into the card, through its matches, and out of it.
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/TourSelectController.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/club/FightClubController.h"
#include "pvp/club/FightClubModalsScript.h"
#include "pvp/HealModalsScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

static void TellCardIsOver() { Tell("!!CARD_OVER", "!!FC_EVENT_ENDED_DESC"); }

static void PushOnce(const char* screen, const Ptr<ScreenInfo>& info = nullptr)
{
    if (UIManager::Instance()->IsIdle()) UIManager::Instance()->QueuePush(screen, info);
}

// ---- Joining

// All that could refuse the line-up is asked before the player pays for its health.
void FightClubController::OnClickJoin()
{
    if (!currentFightCard || currentFightCard->Joined || m_isFilling || !UIManager::Instance()->IsIdle()) return;
    const FightCardData& card = *currentFightCard->Data;
    if (currentFightCard->HasEnded()) return TellCardIsOver();
    const int least = std::max(card.MinSuperstarsRequired, 1);
    if (lineup.GetFilledCount() < least)
        return SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Get("!!FC_MIN_SUPERSTARS_REQUIRED_TITLE"), ZQXLocalization::Fill("!!FC_MIN_SUPERSTARS_REQUIRED_DESC", least));
    const int64_t tickets = PlayerInfoScript::Resources().GetCurrencyAmount(card.TicketID);
    if (card.FightCardType == FightCardData::CardType::Premium && tickets < card.TicketCost)
        return UIManager::Instance()->QueuePush("frontEnd_vip_gauntlet_requirement_popup",
            New<ScreenInfo>(
                ScreenInfo{{"current_token", card.TicketID}, {"owned_ticket_amount", tickets}, {"cost_ticket_amount", card.TicketCost}}));
    HealModalsScript::HealFirst(lineup.superstars, /*isFightCard=*/true, Bind(this, &FightClubController::Join));
}

void FightClubController::Join()
{
    if (!currentFightCard || currentFightCard->Joined) return;
    std::string groups;
    for (const Ptr<WrestlerItem>& superstar : lineup.superstars) groups += (superstar ? std::string(superstar->Form->GroupID()) : "") + ",";
    Preferences::SetText(kLastTeam + currentFightCard->Data->ID, groups);
    FightClubModalsScript::AskToJoin(currentFightCard, lineup.GetIds(), isAutofill);
}

void FightClubController::OnJoinCallback()
{
    changesMade = false;
    lineup.superstars = currentFightCard->Wrestlers;
    ShowButtons();
    ShowLineUp();
    StartRoutine(GoOnAfterJoining());
}

Routine FightClubController::GoOnAfterJoining()
{
    co_await Until([this] { return UIManager::Instance()->IsIdle() && UIManager::Instance()->TopScreen().get() == this; });
    OnClickContinue();
}

// ---- The matches

void FightClubController::OnClickContinue()
{
    if (!currentFightCard || !currentFightCard->Joined || !UIManager::Instance()->IsIdle()) return;
    if (currentFightCard->HasEnded()) return TellCardIsOver();
    if (currentFightCard->IsOver()) return LeadToResults();
    if (currentFightCard->CheckAllWrestlersInjured())
        return Tell("!!FC_CONTINUE_ALL_WRESTLERS_INJURED_TITLE", "!!FC_CONTINUE_ALL_WRESTLERS_INJURED_DESC");
    PlayerInfoScript::Player().SetGameDifficulty(currentFightCard->Difficulty);
    TourSelectController::ProceedToCylinderMap(currentFightCard->Chapter);
}

// The results come once the question has gone; they send the line-up home.
void FightClubController::OnClickQuit()
{
    if (!currentFightCard || !currentFightCard->Joined) return;
    const Callback<> quit = Bind(this, [](FightClubController& self) {
        self.m_isLeaving = true;
        FightCardManager::Instance()->DisplayResultsScreen(self.currentFightCard, /*isQuit=*/true);
    });
    PushOnce("frontEnd_fight_card_modals",
        New<ScreenInfo>(ScreenInfo{{"modalMode", FightClubModalsScript::modalModes::quitConfirm}, {"confirmCall", quit}}));
}

// ---- Prizes and rules

void FightClubController::OnClickViewRewards()
{
    if (!currentFightCard) return;
    const auto info = New<ScreenInfo>(ScreenInfo{{"currentFightCard", currentFightCard}});
    if (!currentFightCard->Joined && m_tier > 0) info->Add("tierPreview", m_tier);
    PushOnce("frontEnd_fight_card_rewards", info);
}

void FightClubController::OpenRewardsPopup(int tier, int questIndex)
{
    if (currentFightCard)
        PushOnce("frontEnd_fight_card_rewards",
            New<ScreenInfo>(ScreenInfo{{"tierPreview", tier}, {"questIndexPreview", questIndex}, {"currentFightCard", currentFightCard}}));
}

void FightClubController::OnClickHelp() { UIManager::Instance()->QueuePush("frontEnd_fight_card_rules"); }
