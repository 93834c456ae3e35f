#include "pvp/club/FightClubModalsScript.h"

#include "analytics/ProposalContext.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/CampaignRequests.h"
#include "campaign/TourSelectController.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "items/CurrencyManager.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/club/FightClubController.h"
#include "pvp/club/FightClubWrestlerSlot_1_2_Script.h"
#include "pvp/PvpReports.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/StoreReports.h"
#include "superstars/model/HealingManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Mode = FightClubModalsScript::modalModes;

static const ScreenFacts s_facts(
    "frontEnd_fight_card_modals", {.barWhenLeft = TitleBarStays::UnlessHeadingHome, .barWhenItComes = TitleBarStays::UnlessHeadingHome});

DESCRIBE(FightClubModalsScript)
{
    TEMPLATE("Prefabs/frontEnd_fight_card_modals");
    FIELDS(titleText, bodyText, buttonText)
    OPTIONAL_FIELDS(price, priceText, priceIcon)
    BUTTONS(OnClickAction)
}

// ---- The question

static int64_t CountMissing(const FightCardData& card)
{
    return std::max<int64_t>(0, card.TicketCost - PlayerInfoScript::Resources().GetCurrencyAmount(card.TicketID));
}

// The package that turns cash into tickets; may be none.
static Ptr<StoreData> GetOffer(const FightCardData& card)
{
    return StoreDataManager::Instance().GetData("HC_to_" + card.TicketID, /*allowNull=*/true);
}

static constexpr struct {
    const char *title, *button;
} kQuestions[] = {
    {"!!FC_QUIT_TITLE", "!!CARD_GIVE_UP"},          // quitConfirm
    {"!!FC_LEAVING_TITLE", "!!BUTTON_LEAVE"},       // leaveConfirm
    {"!!FC_GET_SS_TITLE", "!!CARD_TO_LOOT"},        // lootConfirm
    {"!!FC_HEAL_TITLE", "!!HEAL"},                  // healConfirm
    {"!!FC_HEAL_TITLE", "!!HEAL"},                  // healAndBuyConfirm
    {"!!FC_JOIN_FC", "!!CARD_JOIN"},                // joinConfirm
    {"!!FC_NOT_ENOUGH_TICKETS", "!!CARD_BUY_JOIN"}, // buyConfirm
    {"!!FC_AUTOFILL_FAIL_TITLE", "!!CARD_TO_LOOT"}, // autoFillFailed
};

Routine FightClubModalsScript::PushRoutine(Ptr<ScreenInfo> info)
{
    closeScreenCallback = nullptr; // one question may lead to the next
    currentFightCard = info->TryGet<Ptr<FightCard>>("fightCard");
    joinWrestlers = info->TryGet<List<std::string>>("joinWrestlers");
    currentSlot = info->TryGet<Ref<FightClubWrestlerSlot_1_2_Script>>("currentSlot");
    currentWrestler = info->TryGet<Ptr<WrestlerItem>>("currentWrestler");
    mConfirmCallback = info->TryGet<Callback<>>("confirmCall");
    m_missing = info->TryGet<std::string>("reqString");
    m_packs = info->TryGet<int>("packCost");
    m_cash = info->TryGet<int64_t>("cashCost");
    m_isAutofill = info->TryGet<bool>("isAutofill");
    m_needsHealing = info->TryGet<bool>("isAutofillHeal");
    Ask(info->Get<Mode>("modalMode"));
    return UIScreen::PushRoutine(info);
}

void FightClubModalsScript::Ask(Mode mode)
{
    modalMode = mode;
    const bool isMereNote = mode == Mode::autoFillFailed && m_needsHealing;
    Write(titleText, ZQXLocalization::Get(kQuestions[size_t(mode)].title));
    Write(bodyText, GetWords(mode));
    Write(buttonText, ZQXLocalization::Get(isMereNote ? "!!BUTTON_OK" : kQuestions[size_t(mode)].button));
    const Price cost = GetPrice(mode);
    Switch(price, bool(cost.currency));
    if (!cost.currency) return;
    Write(priceText, Grouped(cost.amount));
    if (priceIcon) cost.currency->LoadTextureToImage(priceIcon);
}

std::string FightClubModalsScript::GetWords(Mode mode) const
{
    const std::string name = currentWrestler ? currentWrestler->Form->Name() : "";
    switch (mode) {
    case Mode::quitConfirm: return ZQXLocalization::Get("!!FC_QUIT_DESC");
    case Mode::leaveConfirm: return ZQXLocalization::Get("!!FC_LEAVING_DESC");
    case Mode::lootConfirm: return ZQXLocalization::Fill("!!FC_GET_SS_DESC", m_missing);
    case Mode::healConfirm: return ZQXLocalization::Fill("!!FC_HEAL_DESC_HEALTH_PACKS", name, m_packs);
    case Mode::healAndBuyConfirm: return ZQXLocalization::Fill("!!FC_HEAL_DESC_HC", name, m_packs, m_cash);
    case Mode::joinConfirm: return ZQXLocalization::Get("!!FC_JOIN_CONFIRM");
    case Mode::buyConfirm: return ZQXLocalization::Fill("!!FC_BUY_TICKETS_PROMPT", CountMissing(*currentFightCard->Data));
    case Mode::autoFillFailed: return ZQXLocalization::Get(m_needsHealing ? "!!FC_AUTOFILL_FAIL_HEAL_DESC" : "!!FC_AUTOFILL_FAIL_DESC");
    }
    return {};
}

FightClubModalsScript::Price FightClubModalsScript::GetPrice(Mode mode) const
{
    const auto of = [](std::string_view id, int64_t amount) { return Price{CurrencyDataManager::Instance().GetCurrencyData(id), amount}; };
    switch (mode) {
    case Mode::healConfirm: return of("HealthPack", m_packs);
    case Mode::healAndBuyConfirm: return of("HardCurrency", m_cash);
    case Mode::joinConfirm: return of(currentFightCard->Data->TicketID, currentFightCard->Data->TicketCost);
    case Mode::buyConfirm: {
        const Ptr<StoreData> package = GetOffer(*currentFightCard->Data);
        return of(package->CurrencyConvertFrom, package->CurrencyCountFrom * CountMissing(*currentFightCard->Data));
    }
    default: return {};
    }
}

void FightClubModalsScript::OnClickAction()
{
    if (IsClosing() || InputLock::IsLocked()) return;
    const bool wouldJoin = modalMode == Mode::joinConfirm || modalMode == Mode::buyConfirm;
    if (wouldJoin && currentFightCard->HasEnded()) { // while he was being asked
        closeScreenCallback = [] { Tell("!!CARD_OVER", "!!FC_EVENT_ENDED_DESC"); };
        return CloseScreen();
    }
    switch (modalMode) {
    case Mode::quitConfirm:
    case Mode::leaveConfirm: closeScreenCallback = std::exchange(mConfirmCallback, nullptr); return CloseScreen();
    case Mode::healConfirm:
    case Mode::healAndBuyConfirm: return Heal();
    case Mode::joinConfirm: return Join();
    case Mode::buyConfirm: return BuyTickets();
    case Mode::lootConfirm: return GoToLoot();
    case Mode::autoFillFailed: return m_needsHealing ? CloseScreen() : GoToLoot();
    }
}

// The line-up asks by itself when something would be lost.
void FightClubModalsScript::GoToLoot()
{
    closeScreenCallback = [] { BottomMenuController::Instance()->OpenOnceCalm(MenuType::Gacha); };
    CloseScreen();
}

void FightClubModalsScript::Heal()
{
    const MessageCallback healed = Bind(this, [](FightClubModalsScript& self, bool success, const Value&) {
        if (!success || self.IsClosing()) return;
        const Ref<FightClubController> club = FindOnStack<FightClubController>();
        if (club && self.currentSlot) club->PlaceWrestler(self.currentSlot, self.currentWrestler);
        self.CloseScreen();
    });
    HealingManager::Instance()->HealWrestlerWithHealthPacksAndHardCurrency(currentWrestler, healed);
}

// ---- Tickets

// Whoever lacks tickets hears at once what they cost. Where they are not for sale, he is told where to get some.
void FightClubModalsScript::AskToJoin(const Ptr<FightCard>& card, const List<std::string>& superstars, bool isAutofill)
{
    const bool lacksTickets = CountMissing(*card->Data) > 0;
    if (lacksTickets && !GetOffer(*card->Data)) {
        UIManager::Instance()->QueuePush(
            "frontEnd_ContextualUpsell_Popup_r45", New<ScreenInfo>(ScreenInfo{{"Currency", card->Data->TicketID}}), /*showOnTop=*/true);
        return;
    }
    UIManager::Instance()->QueuePush(
        "frontEnd_fight_card_modals", New<ScreenInfo>(ScreenInfo{{"modalMode", lacksTickets ? Mode::buyConfirm : Mode::joinConfirm},
                                          {"fightCard", card}, {"joinWrestlers", superstars}, {"isAutofill", isAutofill}}));
}

void FightClubModalsScript::BuyTickets()
{
    const Ptr<StoreData> package = GetOffer(*currentFightCard->Data);
    const int64_t missing = CountMissing(*currentFightCard->Data);
    if (!package || missing < 1) return Join();
    const int64_t cost = package->CurrencyCountFrom * missing;
    if (PlayerInfoScript::Resources().GetCurrencyAmount(package->CurrencyConvertFrom) < cost)
        return LKIAPManager::ShowNotEnoughCurrency(package->CurrencyConvertFrom, Bind(this, &FightClubModalsScript::BuyTickets));
    LKAnalyticsManager::TrackProposalGauntletBlitzTicket(
        *package, int(missing), {ProposalLocationType::battle, "continue"}, ProposalActionType::accept);
    CurrencyManager::ConvertCurrency(package->ID,
        Bind(this,
            [](FightClubModalsScript& self, bool success, const Value&) {
                if (success && CountMissing(*self.currentFightCard->Data) == 0) self.Join();
            }),
        missing);
}

// ---- Joining

void FightClubModalsScript::Join()
{
    const Ref<FightClubController> club = FindOnStack<FightClubController>();
    const int talent = club ? club->GetCurrentTotalTalent() : 0;
    FightCardManager::Instance()->FlagFightCardForJoinPending(currentFightCard);
    const MessageCallback answered =
        Bind(this, [talent](FightClubModalsScript& self, bool, const Value&) { self.OnJoined(talent); }); // refused, too
    const Ptr<TFServerOp> request = Multiplayer::JoinFightCard(currentFightCard->Data->ID, joinWrestlers, talent, answered);
    request->IfLost(Bind(this, [](FightClubModalsScript& self, bool) { self.CloseScreen(); })); // he has been told that nobody answers
    Multiplayer::ExecuteWithBlocking(request);
}

// The reply has locked the superstars. Whoever is refused has none who are.
void FightClubModalsScript::OnJoined(int totalTalent)
{
    FightCard& card = *currentFightCard;
    card.Join(joinWrestlers);
    if (!card.Joined) {
        const int code = ICMultiplayer::CodeOf(ICMPMessageType::JOIN_FIGHT_CARD);
        SimplePopupController::Instance()->ShowServerErrorMessage(ZQXLocalization::Get("!!ERROR_MATCH_START"),
            code < 0 ? ZQXLocalization::Fill("!!SERVER_RESPONSE", code) : ZQXLocalization::Get("!!SERVER_RESPONSE_COMMON"),
            std::to_string(code));
        return CloseScreen();
    }
    card.LockedTotalTalent = totalTalent;
    PlayerInfoScript::Progress().SetFightCardWrestlerList(card.Difficulty, card.Chapter, joinWrestlers);
    LKAnalyticsManager::TrackFightCardJoined(card, m_isAutofill);

    const Ref<FightClubController> club = FindOnStack<FightClubController>();
    if (club && club->currentFightCard == currentFightCard) club->OnJoinCallback();
    else closeScreenCallback = [chapter = card.Chapter] { TourSelectController::ProceedToCylinderMap(chapter); };
    CloseScreen();
}
