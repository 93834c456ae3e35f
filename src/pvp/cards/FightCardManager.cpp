#include "pvp/cards/FightCardManager.h"

#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "pvp/cards/FightCard.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FightCardManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// ---- Which there are

bool FightCardManager::CheckFightCardAvailability(const FightCardData& row)
{
    const DateTime now = TFUtils::ServerTimeUtc();
    if (row.Daily) return now.DayOfWeek() == row.DayActive;
    return (!row.StartTime.IsSet() || row.StartTime <= now) && (!row.EndTime.IsSet() || now <= row.EndTime);
}

List<Ptr<ChapterData>> FightCardManager::GetCurrentFightCardLeagues()
{
    List<Ptr<ChapterData>> chapters = ChapterDataManager::Instance().GetActiveEvents();
    chapters.RemoveIf([](const Ptr<ChapterData>& chapter) { return chapter->QuestLine() != QuestLineEnum::FightCard; });
    return chapters;
}

DateTime FightCardManager::GetNextTicketDate()
{
    constexpr int kWeek = 7;
    const DateTime today = TFUtils::ServerTimeUtc().Date();
    return today.AddDays(kWeek - int(today.DayOfWeek()));
}

Ptr<FightCard> FightCardManager::MakeCard(const Ptr<FightCardData>& row) const
{
    const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(row->ChapterID);
    if (!chapter || chapter->QuestLine() != QuestLineEnum::FightCard) return nullptr;
    const auto card = New<FightCard>(row, chapter);
    card->TransactionID = m_transactions.Get(chapter->ID);
    return card;
}

// One that is joined stays until its results have been seen.
void FightCardManager::UpdateCards()
{
    const List<Ptr<FightCardData>>& rows = FightCardDataManager::Instance().GetDatabase();
    CurrentFightCards.RemoveIf([](const Ptr<FightCard>& card) { return card->HasEnded() && !card->Joined; });
    bool hasNew = false;
    for (const Ptr<FightCardData>& row : rows) {
        const bool isKnown = CurrentFightCards.Any([&](const Ptr<FightCard>& card) { return card->Data == row; });
        const Ptr<FightCard> card = isKnown || !CheckFightCardAvailability(*row) ? nullptr : MakeCard(row);
        if (!card) continue;
        CurrentFightCards.Add(card);
        StartRoutine(FreeAtItsEnd(card));
        hasNew = true;
    }
    if (!hasNew) return;
    const auto place = [&](const Ptr<FightCard>& card) { return rows.IndexOf(card->Data); };
    StableSort(CurrentFightCards, [&](const Ptr<FightCard>& a, const Ptr<FightCard>& b) { return place(a) < place(b); });
}

List<Ptr<FightCard>> FightCardManager::GetCurrentFightCards(HomeHubType hub)
{
    UpdateCards();
    List<Ptr<FightCard>> cards = CurrentFightCards;
    if (hub != HomeHubType::None) cards.RemoveIf([&](const Ptr<FightCard>& card) { return card->Chapter->HomeHubType() != hub; });
    return cards;
}

Ptr<FightCard> FightCardManager::GetFightCardOfChapterID(std::string_view chapterId)
{
    return GetCurrentFightCards().Find([&](const Ptr<FightCard>& card) { return card->Data->ChapterID == chapterId; });
}

void FightCardManager::RestoreRun(FightCard& card)
{
    const LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    card.Init();
    if (!card.Joined) {
        card.Join(progress.GetFightCardWrestlerList(card.Difficulty, card.Chapter));
        card.LockedTotalTalent = progress.GetFightCardLockedTotalTalent(card.Difficulty, card.Chapter);
    }
    card.RefreshWrestlerList();
}

void FightCardManager::ForceResetFightCard(const std::string& cardId)
{
    for (Ptr<FightCard>& card : CurrentFightCards)
        if (card->Data->ID == cardId)
            if (const Ptr<FightCard> fresh = MakeCard(card->Data)) card = fresh;
}

void FightCardManager::FlagPendingFightCardJoined(const std::string& transactionId)
{
    if (const Ptr<FightCard> card = std::exchange(m_joining, nullptr)) card->TransactionID = transactionId;
}

// ---- Its superstars

void FightCardManager::SetFightCardWrestlersInFightcard(const FightCard& card, bool inFightCard)
{
    for (const std::string& id : PlayerInfoScript::Progress().GetFightCardWrestlerList(card.Difficulty, card.Chapter))
        if (const Ptr<WrestlerItem> wrestler = PlayerInfoScript::Resources().GetWrestler(id))
            wrestler->InFightCard = wrestler->IsSkinLocked = inFightCard;
}

Routine FightCardManager::FreeAtItsEnd(Ptr<FightCard> card)
{
    if (card->GetTimeRemaining() <= 0) co_return; // it has no end
    while (!card->HasEnded()) co_await RealSeconds(std::max(double(card->GetTimeRemaining()), 1.0));
    SetFightCardWrestlersInFightcard(*card, false);
}

void FightCardManager::RefreshWrestlerListInFightCards()
{
    for (const Ptr<FightCard>& card : CurrentFightCards) card->RefreshWrestlerList();
}

// ---- Its battles

void FightCardManager::UpdateOpponentHealth(const List<float>& health, const std::string& chapterId, const std::string& questId)
{
    const Ptr<FightCard> card = GetFightCardOfChapterID(chapterId);
    const FightCard::Team bots = card ? card->Opponents.Get(questId) : FightCard::Team();
    for (size_t i = 0; i < std::min(health.size(), bots.size()); ++i) {
        bots[i]->HPRemainPerc = health[i];
        bots[i]->CurrentHP = ToInt(RoundHalfEven(health[i] * float(bots[i]->HP())));
        card->SetOpponentHealth(questId, std::string(bots[i]->Form->ID), health[i]);
    }
}

void FightCardManager::RecordPlayerVictory(
    const std::string& chapterId, const std::string& questId, const List<Ptr<WrestlerItem>>& superstars)
{
    if (const Ptr<FightCard> card = GetFightCardOfChapterID(chapterId)) card->RecordPlayerVictory(questId, superstars);
}

// ---- Screens

void FightCardManager::OpenFightCard(const Ptr<FightCard>& card)
{
    const bool isPremium = card->Data->FightCardType == FightCardData::CardType::Premium;
    UIManager::Instance()->QueuePush(isPremium ? "frontEnd_vip_premium_fight_card_hub_r25" : "frontEnd_fight_card_hub",
        New<ScreenInfo>(ScreenInfo{{"FightCard", card}}));
}

void FightCardManager::DisplayRewardsScreen(const Ptr<FightCard>& card)
{
    if (card) StartRoutine(PushWhenFree("frontEnd_fight_card_rewards", card, false));
}
void FightCardManager::DisplayResultsScreen(const Ptr<FightCard>& card, bool isQuit)
{
    if (card) StartRoutine(PushWhenFree("frontEnd_fight_card_results", card, isQuit));
}

Routine FightCardManager::PushWhenFree(const char* screen, Ptr<FightCard> card, bool isQuit)
{
    while (!UIManager::Instance()->IsIdle()) co_await NextFrame();
    if (card->Joined) UIManager::Instance()->QueuePush(screen, New<ScreenInfo>(ScreenInfo{{"currentFightCard", card}, {"isQuit", isQuit}}));
}
