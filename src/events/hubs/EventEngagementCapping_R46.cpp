#include "events/hubs/EventEngagementCapping_R46.h"

#include "app/home/BadgingManager_R49.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/TourSelectController.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"
#include "events/hubs/EventsTimer.h"
#include "events/hubs/HubRules.h"
#include "store/offers/CurrencyOrToken.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(EventEngagementCapping_R46)
{
    FIELDS(eventItem, shopNoti, textRewardCurrency, currencySpawnPoint)
    BUTTONS(OnTapShopButton, OnClickInfoButton)
}
DESCRIBE(EventEngagementCappingTourScript_R46)
{
    FIELDS(txtTalentMinMax, BossFightSection)
    OPTIONAL_FIELDS(UnlockTourSound)
    BUTTONS(OnTapEngagementCappingTour)
}

// ---- The section

// The last one that runs comes first, and what is over last.
void EventEngagementCapping_R46::Populate(const List<Ptr<Book_R46>>& books, BookType type)
{
    Empty();
    m_isPremium = type == BookType::Premium;
    List<Ptr<Book_R46>> shown;
    for (const Ptr<Book_R46>& book : books)
        if (EventEngagementCappingTourScript_R46::TourOf(*book))
            shown.insert(book->GetBookState() == BookState::END ? shown.end() : shown.begin(), book);
    for (const Ptr<Book_R46>& book : shown) {
        book->isPremium = m_isPremium;
        m_rewardCurrencyID = book->RewardCurrency;
        AddTile<EventEngagementCappingTourScript_R46>(eventItem)->Populate(book);
    }
    UpdateCurrencyNumber();
    UpdateShopBadging();
    ShowIfFilled();
}

void EventEngagementCapping_R46::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnClaimLeaderboardReward, &EventEngagementCapping_R46::UpdateCurrencyNumber);
    if (!BadgingManager_R49::HasInstance()) return;
    Follow(this, BadgingManager_R49::Instance()->OnBattleShopTimeEnd, &EventEngagementCapping_R46::OnBattleShopTimeEnd);
    UpdateShopBadging();
}

void EventEngagementCapping_R46::OnFocusScreen()
{
    UpdateCurrencyNumber();
    HubSection::OnFocusScreen();
}

void EventEngagementCapping_R46::UpdateCurrencyNumber()
{
    const CurrencyOrToken currency(m_rewardCurrencyID);
    if (currencySpawnPoint) currency.ShowIcon(currencySpawnPoint);
    Write(textRewardCurrency, ZQXLocalization::GetFormattedNumber(std::max(currency ? currency.Owned() : 0, int64_t(0))));
}

void EventEngagementCapping_R46::UpdateShopBadging()
{
    if (!BadgingManager_R49::HasInstance()) return;
    const BadgingManager_R49& shops = *BadgingManager_R49::Instance();
    Switch(shopNoti, shops.IsShopBattleShopRefreshed(m_isPremium));
    if (BadgingSystemManager_R48::HasInstance())
        BadgingSystemManager_R48::Instance()->AddNewBadgeState(BadgeGroup::Event, shops.GetBattleShopBadgeID(m_isPremium));
}

void EventEngagementCapping_R46::OnTapShopButton()
{
    UIManager::Instance()->QueuePush(
        "frontEnd_battle_shop_r47", New<ScreenInfo>(ScreenInfo{{"battle_shop_event_currency_id", m_rewardCurrencyID}}));
}

void EventEngagementCapping_R46::OnClickInfoButton()
{
    UIManager::Instance()->QueuePush("frontEnd_stipulation_tutorial_r49", New<ScreenInfo>(ScreenInfo{{"ShouldAutoScroll", false}}));
}

bool EventEngagementCapping_R46::FindAndEnterBook(std::string_view uniqueBookID)
{
    return Enter(uniqueBookID, &EventEngagementCappingTourScript_R46::OnTapEngagementCappingTour);
}

// ---- A book

Ptr<ChapterData> EventEngagementCappingTourScript_R46::TourOf(const Book_R46& book)
{
    const Book_R46::Chapters& chapters = book.GetChapterByType(0);
    return chapters.empty() ? nullptr : ChapterDataManager::Instance().GetData(chapters.begin()->key);
}

void EventEngagementCappingTourScript_R46::Populate(const Ptr<Book_R46>& book)
{
    const Ptr<ChapterData> tour = TourOf(*book);
    GetObject().SetName(book->ID);
    m_book = book;
    m_cell = tour->GetCircuitTileCell();
    m_cell->UniqueBookID = book->ID;
    Write(txtTitle, ZQXLocalization::Get(tour->BookName()));
    Write(txtTalentMinMax, Format("{0}-{1}", Grouped(book->MinTalent), Grouped(book->MaxTalent)));
    ShowPicture(tour->BookTexture());
    PopulateEffect(tour->Vfx(), tourImage);
    Switch(BossFightSection, book->HasBoss);
    if (cssBonusIcon) cssBonusIcon->Populate(tour->Quests(), /*locked*/ false);
    const int64_t left = book->RawEndTime - TFUtils::EpochTime();
    if (left > 0) eventsTimer->UpdateTimer(uint32_t(left), Bind(this, &EventEngagementCappingTourScript_R46::ChangeTimerToEnd));
    else ChangeTimerToEnd();
    CheckLocks();
    CheckBadge();
}

// Its results and prizes stay for a while.
void EventEngagementCappingTourScript_R46::ChangeTimerToEnd() { Write(eventsTimer->txtTimer, ZQXLocalization::Get("!!ENDS")); }

void EventEngagementCappingTourScript_R46::OnEnabled() { EverySecond(this, &EventEngagementCappingTourScript_R46::HideIfExpired); }

void EventEngagementCappingTourScript_R46::HideIfExpired()
{
    if (m_book && TFUtils::EpochTime() >= m_book->RawExpiredTime) Hide();
}

bool EventEngagementCappingTourScript_R46::IsBookID(std::string_view uniqueBookID) const { return m_book && m_book->ID == uniqueBookID; }

void EventEngagementCappingTourScript_R46::CheckLocks()
{
    if (!HubRules::IsOfLeague(*m_book)) return ShowLeagueLock(true, *std::ranges::min_element(m_book->Segmentation.LeagueList));
    ShowLock(HubRules::NeedsVip(*m_book), ZQXLocalization::Get("!!R42_UNLOCK_WITH_SUB"));
}

void EventEngagementCappingTourScript_R46::CheckBadge()
{
    const BookState state = m_book->GetBookState();
    const bool isShown = !IsLocked() && (state == BookState::ACTIVE || state == BookState::END) && BadgingSystemManager_R48::HasInstance();
    Switch(badgeObj, false);
    if (!isShown) return;
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    const Ptr<ChapterData>& tour = m_cell->Chapter;
    Switch(badgeObj,
        badges.GetBadgeStateForBook(tour->BookID(), BadgeGroup::Event, m_book->ID) || m_book->IsAnyChapterClaimable(/*useOwnId=*/true));
    HubRules::RememberTour(HomeHubType::Events, tour, m_book->ID);
    if (m_book->HasBoss && HubRules::TakeBadge(HomeHubType::Events, m_book->ID))
        badges.DispatchEventBadgeChanged(int(EventTarget::BossFight));
}

void EventEngagementCappingTourScript_R46::OnFocusScreen()
{
    CheckLocks();
    CheckBadge();
}

void EventEngagementCappingTourScript_R46::OnTapEngagementCappingTour()
{
    CheckLocks();
    if (!HubRules::IsOfLeague(*m_book)) return void(RefusesTap());
    if (HubRules::NeedsVip(*m_book)) return void(VipUltil_R25::VerifyHasFunction(1));
    PlaySound(UnlockTourSound);
    TourSelectController::OpenTours(m_cell, {.hub = HomeHubType::Events});
}
