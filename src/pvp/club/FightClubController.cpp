#include "pvp/club/FightClubController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"
#include "events/contests/superstars/UICSSBonusPrematchController_R44.h"
#include "factions/feud/FactionFeudData.h"
#include "items/CurrencyData.h"
#include "items/ItemEvents.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "pvp/cards/CardSlotRow.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/cards/FightCardRewardsData.h"
#include "pvp/club/FightClubWrestlerSlot_1_2_Script.h"
#include "social/InAppMessageManager.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "superstars/model/SuperstarEvents.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static std::string GetFeudCardTitle()
{
    const Ref<FightClubController> club = FindScreen<FightClubController>();
    return club ? club->cardTitleString : "";
}

static const ScreenFacts s_facts[] = {
    {"frontEnd_fight_card_hub", {.menusOnTop = {{MenuType::RBEEvent}}}},
    {"frontEnd_vip_premium_fight_card_hub_r25", {.menusOnTop = {{MenuType::RBEEvent}}}},
    {"frontEnd_factionfeud_fightcard", {.menusOnTop = {{MenuType::RBEEvent}}, .title = &GetFeudCardTitle}},
};

DESCRIBE(FightClubController)
{
    TEMPLATE("Prefabs/frontEnd_fight_card_hub");
    FIELDS(rows, rowPrefab)
    OPTIONAL_FIELDS(look, title, timer, ticketsOwned, ticketsHelp, joinCost, totalTalent, tierName, tierTalent, tierProgress, matches,
        matchPrefab, prize, joinButton, ticketIcons, joinedGroup, freeGroup, emptyGroup, chosenGroup, classCounts, opponentClassCounts,
        contestBonus, objQoLIcon)
    BUTTONS(OnClickAutofill, OnClickJoin, OnClickContinue, OnClickQuit, OnClickViewRewards, OnClickHelp)
    BUTTONS(OnClickSave, OnClickFeudHelp, OnclickToolTipQoL)
}

// ---- The stack

Routine FightClubController::PushRoutine(Ptr<ScreenInfo> info)
{
    currentFightCard = info ? info->TryGet<Ptr<FightCard>>("FightCard") : nullptr;
    currentFactionFeud = info && !currentFightCard ? info->TryGet<Ptr<FactionFeudData>>("FactionFeud") : nullptr;
    cardMember = nullptr;
    cssTourData = nullptr;
    lineup = CardLineUp();
    theme = FightCardTheme();
    isAutofill = isViewOnly = navAway = m_isLeaving = m_isFilling = false;
    isWrestlerInteractive = true;
    if (currentFightCard) SetUpCard();
    else if (currentFactionFeud) SetUpFeud(*info);
    if (look) look->Show(theme);
    MakeSlots();
    ShowButtons();
    ShowLineUp();
    changesMade = false;
    ShowContestBonus();
    if (currentFactionFeud) OnFeudShown();
    if (const Ref<InAppMessageManager> messages = InAppMessageManager::Instance()) messages->TriggerMessage("GB");
    co_await UIScreen::PushRoutine(info);
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons();
    if (!currentFightCard) co_return;
    if (currentFightCard->Joined && currentFightCard->IsOver()) LeadToResults();
    else if (TutorialController::HasInstance() && !TutorialController::Instance()->IsBlockComplete("FightCard")) {
        TutorialController::Instance()->CompleteBlock("FightCard");
        OnClickHelp();
    }
}

void FightClubController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessInventoryUpdate, &FightClubController::ShowTickets);
    Follow(this, ICMultiplayerEvent::onGetAllWrestlers, &FightClubController::RebindWrestlers);
    Follow(this, ICMultiplayerEvent::onEvoWrestler, &FightClubController::RebindWrestler);
    if (PlayerVipInfoManager::HasInstance())
        Follow(this, PlayerVipInfoManager::Instance()->onCheckVipAndSubscriptiveStatusOfPlayer, &FightClubController::OnVipChecked);
    EverySecond(this, &FightClubController::ShowTime);
}

// Health, levels and tickets may have changed above.
void FightClubController::OnFocus()
{
    UIScreen::OnFocus();
    if (currentFactionFeud) RedrawFactionFeudData();
    RebindWrestlers();
    for (const Slot& slot : m_slots) slot->UpdateWrestlerInfo();
    ShowMatches();
    ShowContestBonus();
}

// ---- The card

// Who stood in the card the last time, as far as they are free. The list holds their groups, "" for free places.
static CardLineUp::Team FindLastTeam(const std::string& cardId)
{
    CardLineUp::Team team;
    const std::string saved = Preferences::GetText(FightClubController::kLastTeam + cardId);
    for (const std::string& group : Split(saved, ','))
        team.Add(group.empty() ? nullptr : PlayerInfoScript::Resources().Wrestlers.Find([&](const Ptr<WrestlerItem>& one) {
            return one->Form->GroupID() == group && !one->InFightCard && (!one->Form->isJQVS() || one->Form->CanBeAccessedByPlayer());
        }));
    return team;
}

// What the map has shown of an earlier run is new again.
static void ForgetClearedMatches(const FightCard& card)
{
    for (const Ptr<QuestData>& quest : card.Matches()) {
        const Value news = PlayerInfoScript::Progress().GetQuestDictInNewList(card.Difficulty, quest, /*autoadd=*/false);
        if (news.IsMap()) news.Map().Remove(std::string(LKPVEProgressionData::CLEAR_FIRSTTIME_KEY));
    }
}

void FightClubController::SetUpCard()
{
    FightCard& card = *currentFightCard;
    FightCardManager::RestoreRun(card);
    theme = FightCardTheme::Of(card);
    if (const Ptr<QuestData> tour = card.GetICSSTour()) cssTourData = tour->GetCSSTourData();
    lineup = CardLineUp(card.Slots);
    if (card.Joined) {
        lineup.superstars = card.Wrestlers;
        lineup.superstars.resize(size_t(lineup.Count()));
    } else {
        card.FlushOpponentHealth();
        ForgetClearedMatches(card);
        lineup.Set(FindLastTeam(card.Data->ID));
    }
    Write(title, ZQXLocalization::Get(card.Chapter->Name()));
    for (const Ref<Text>& cost : joinCost) Write(cost, Grouped(card.Data->TicketCost));
    Write(timer, card.DescribeTimeLeft());
    const Ptr<CurrencyData> ticket = GetTicketCurrencyData();
    for (const Ref<Image>& icon : ticketIcons)
        if (ticket && icon) ticket->LoadTextureToImage(icon);
    ShowMatches();
    ShowTickets();
}

bool FightClubController::IsLocked() const { return isViewOnly || (currentFightCard && currentFightCard->Joined); }

void FightClubController::ShowButtons()
{
    const bool isJoined = currentFightCard && currentFightCard->Joined;
    for (const Ref<SceneObject>& part : joinedGroup) Switch(part, isJoined);
    for (const Slot& slot : m_slots) slot->SetSelectable(!IsLocked() && isWrestlerInteractive);
}

bool FightClubController::canEnterMap() const
{
    return currentFightCard && currentFightCard->Joined && !currentFightCard->CheckAllWrestlersInjured() && !currentFightCard->IsOver();
}

Ptr<CurrencyData> FightClubController::GetTicketCurrencyData() const
{
    return currentFightCard ? CurrencyDataManager::Instance().GetCurrencyData(currentFightCard->Data->TicketID) : nullptr;
}

void FightClubController::ShowTickets(bool)
{
    const LKResourceData& owned = PlayerInfoScript::Resources();
    const int64_t tickets = currentFightCard ? owned.GetCurrencyAmount(currentFightCard->Data->TicketID) : owned.FightCardGenericCurrency();
    Write(ticketsOwned, Grouped(tickets));
    constexpr float kNotNow = 0.7f;
    const bool lacksTickets = currentFightCard && currentFightCard->Data->FightCardType == FightCardData::CardType::Premium &&
                              tickets < currentFightCard->Data->TicketCost;
    if (joinButton) joinButton->SetAlpha(lacksTickets ? kNotNow : 1);
}

// The card ends before the player's eyes.
void FightClubController::ShowTime()
{
    if (!currentFightCard) return;
    const FightCard& card = *currentFightCard;
    Write(timer, card.DescribeTimeLeft());
    const bool isPremium = card.Data->FightCardType == FightCardData::CardType::Premium;
    const bool comeBack = card.Data->TicketID == PlayerInfoScript::fightCardGenericTicketID;
    const int64_t wait = MiscParams::Instance().FightCardTicketRestoreDate().ToUnix() - TFUtils::ServerTimeUtc().ToUnix();
    Switch(ticketsHelp, isPremium || comeBack);
    Write(ticketsHelp,
        isPremium ? ZQXLocalization::Get("!!BLITZ_TOOLTIP_PREMIUMTICKET")
                  : ZQXLocalization::Fill("!!FC_TICKETS_HELP", PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(wait, 0))));
    if (card.HasEnded() && card.Joined) LeadToResults();
}

void FightClubController::LeadToResults()
{
    if (std::exchange(m_isLeaving, true)) return;
    changesMade = false;
    FightCardManager::Instance()->DisplayResultsScreen(currentFightCard, /*isQuit=*/false);
}

// ---- The line-up

void FightClubController::MakeSlots()
{
    Empty(rows);
    m_rows.clear();
    m_slots.clear();
    for (int row = 0; row < CardLineUp::kRows; ++row) {
        if (lineup.rows[size_t(row)].count < 1) continue;
        m_rows.Add(Instantiate(rowPrefab, rows)->GetComponent<CardSlotRow>());
        m_slots.AddAll(m_rows.back()->Populate(lineup, row));
    }
    for (const Slot& slot : m_slots) slot->clickOverride = Bind(this, &FightClubController::OnWrestlerClick);
}

// Black, Purple, Green, Red, Blue, Yellow.
static void CountClasses(const CardLineUp::Team& team, const List<Ref<Text>>& labels)
{
    static constexpr GemType kClasses[] = {GemType::Black, GemType::Purple, GemType::Green, GemType::Red, GemType::Blue, GemType::Yellow};
    for (size_t i = 0; i < std::min(labels.size(), std::size(kClasses)); ++i) {
        const auto isOfClass = [&](const Ptr<WrestlerItem>& one) { return one && one->GetMainGemType() == kClasses[i]; };
        const auto count = std::ranges::count_if(team, isOfClass);
        Write(labels[i], Grouped(count));
        Switch(labels[i]->GetObject().GetParent(), count > 0); // with its gem
    }
}

void FightClubController::ShowLineUp()
{
    for (const Slot& slot : m_slots) slot->SetWrestler(lineup.superstars[size_t(slot->index)]);
    for (const Ref<CardSlotRow>& row : m_rows) row->ShowCount(lineup);
    CountClasses(lineup.superstars, classCounts);
    const int locked = currentFightCard ? currentFightCard->LockedTotalTalent : 0;
    Write(totalTalent, ZQXLocalization::GetFormattedNumber(locked != 0 ? locked : lineup.GetTalent()));
    const bool isOpen = currentFightCard && !currentFightCard->Joined, isEmpty = lineup.GetFilledCount() < 1;
    for (const Ref<SceneObject>& part : freeGroup) Switch(part, isOpen && !isEmpty);
    for (const Ref<SceneObject>& part : emptyGroup) Switch(part, isOpen && isEmpty);
    for (const Ref<SceneObject>& part : chosenGroup) Switch(part, !isEmpty);
    ShowTier();
    if (currentFactionFeud) UpdateSaveButtonStatus();
}

// What the line-up would win, and how far it is to a better prize.
void FightClubController::ShowTier()
{
    if (!currentFightCard) return;
    const int talent = currentFightCard->LockedTotalTalent != 0 ? currentFightCard->LockedTotalTalent : lineup.GetTalent();
    const Ptr<FightCardRewardsData> tier = currentFightCard->FindTier(talent);
    m_tier = tier ? tier->Tier : 0;
    Write(tierName, tier ? ZQXLocalization::Fill("!!FC_TIER", tier->Tier) : ZQXLocalization::Fill("!!FC_TIER", "???"));
    const bool isLast = tier && tier == currentFightCard->Rewards.back();
    Write(tierTalent, !tier    ? "???"
                      : isLast ? ZQXLocalization::Get("!!CARD_BEST_TIER")
                               : Format("{0}/{1}", Grouped(talent), Grouped(tier->MaxTalent + 1)));
    if (tierProgress) {
        const float way = tier ? float(talent - tier->MinTalent) / float(std::max(tier->MaxTalent + 1 - tier->MinTalent, 1)) : 0;
        tierProgress->SetNormalizedValue(isLast ? 1 : way);
    }
    const Ptr<RewardEntry> last = tier && !tier->Items.empty() ? tier->Items.back().reward() : nullptr;
    const bool isShown = last && last->ItemRewarded;
    Switch(prize, isShown);
    if (prize && isShown) prize->Populate(last);
}

void FightClubController::ShowMatches()
{
    if (!currentFightCard || !matches) return;
    Empty(matches);
    const int won = currentFightCard->Joined ? currentFightCard->GetNextUnlockedQuestIndex() : 0,
              count = currentFightCard->Matches().Count();
    CardLineUp::Team opponents;
    for (const Ptr<QuestData>& quest : currentFightCard->Matches())
        for (const Ptr<QuestLoadoutData>& loadout : quest->SetLoadouts())
            if (loadout) opponents.Add(New<WrestlerItem>(loadout->WrestlerID(), 0));
    CountClasses(opponents, opponentClassCounts);
    for (int match = 0; match < count; ++match) {
        const Ref<SceneObject> mark = Instantiate(matchPrefab, matches);
        Switch(FindBelow(*mark, "Won"), match < won);
        Switch(FindBelow(*mark, "Next"), match == won && currentFightCard->Joined);
    }
}

// ---- Contests

List<Ref<UICSSBonusIconHolderPrematch_R44>> FightClubController::GetUICSSBonusPrematchHolder() const
{
    List<Ref<UICSSBonusIconHolderPrematch_R44>> holders;
    for (const Slot& slot : m_slots) holders.Add(slot->UICSSBoostedIcon);
    return holders;
}

void FightClubController::ShowContestBonus()
{
    const Ptr<QuestData> quest = currentFightCard ? currentFightCard->GetICSSTour() : nullptr;
    ICSSTour_R44* tour = quest ? static_cast<ICSSTour_R44*>(quest.get()) : currentFactionFeud.get();
    if (contestBonus && tour) contestBonus->SetupForFightCardOrFactionFeud(*tour, lineup.superstars, GetUICSSBonusPrematchHolder());
}

// ---- The roster has changed

// Whoever has risen to another colour or star is a new one, of the same group. Teams that fight already are as the server tells them.
void FightClubController::RebindWrestlers()
{
    for (Ptr<WrestlerItem>& one : lineup.superstars)
        if (one && !isViewOnly) one = PlayerInfoScript::Resources().GetWrestlerFromGroupId(one->Form->GroupID());
    ShowLineUp();
}

void FightClubController::RebindWrestler(const Ptr<WrestlerItem>& superstar)
{
    if (!isViewOnly) lineup.Replace(superstar);
    ShowLineUp();
}

// Some superstars are only for subscribers.
void FightClubController::OnVipChecked(bool)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const auto isLost = [](const Ptr<WrestlerItem>& one) { return one && one->Form->isJQVS() && !one->Form->CanBeAccessedByPlayer(); };
    if (player.isVIPActive() || PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber() || !lineup.superstars.Any(isLost)) return;
    changesMade = false;
    BottomMenuController::Instance()->BackToHomeMenu();
}
