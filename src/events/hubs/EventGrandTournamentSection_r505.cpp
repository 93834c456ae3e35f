#include "events/hubs/EventGrandTournamentSection_r505.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/TourSelectController.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "events/hubs/EventEngagementCapping_R46.h"
#include "events/hubs/EventGrandTourRoundItem_R505.h"
#include "events/hubs/EventsTimer.h"
#include "events/hubs/HubRules.h"
#include "events/hubs/PVEUtils_R505.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(EventGrandTournamentSection_r505) { FIELDS(eventItem, unqualifiedEventItem) }
DESCRIBE(EventGrandTournamentItem_R505)
{
    FIELDS(timer, rounds, roundItem)
    OPTIONAL_FIELDS(unlockTourSound)
    BUTTONS(OnTapGrandTournament, OnRuleBtnClicked)
}
DESCRIBE(EventGrandTournamentUnqualifiedItem_R505)
{
    FIELDS(toolTipButton)
    BUTTONS(OnClickBanner, OnClickToolTip)
}

static Ptr<ChapterData> TourOf(const Book_R46& book) { return EventEngagementCappingTourScript_R46::TourOf(book); }

// ---- The section

static bool IsOver(const Book_R46& book)
{
    if (PVEUtils_R505::IsEnterable(book)) return TFUtils::EpochTime() >= book.RawEndTime;
    return !book.GrandTourFinalRound || PVEUtils_R505::IsExpired(*book.GrandTourFinalRound);
}

static List<Ptr<Book_R46>> EnterableOf(List<Ptr<Book_R46>> books)
{
    books.RemoveIf([](const Ptr<Book_R46>& book) { return !PVEUtils_R505::IsEnterable(*book); });
    return books;
}

void EventGrandTournamentSection_r505::Populate(const List<Ptr<Book_R46>>& books)
{
    Empty();
    m_enterable = EnterableOf(books);
    for (const bool isEnterable : {true, false})
        for (const Ptr<Book_R46>& book : books) {
            if (PVEUtils_R505::IsEnterable(*book) != isEnterable || IsOver(*book) || !TourOf(*book)) continue;
            if (isEnterable) AddTile<EventGrandTournamentItem_R505>(eventItem)->Populate(book);
            else AddTile<EventGrandTournamentUnqualifiedItem_R505>(unqualifiedEventItem)->Populate(*book);
            if (BadgingSystemManager_R48::HasInstance())
                BadgingSystemManager_R48::Instance()->AddNewBadgeState(BadgeGroup::Event, book->ID);
        }
    ShowIfFilled();
}

void EventGrandTournamentSection_r505::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnUpdateLeaderboardRank, &EventGrandTournamentSection_r505::FollowRanks);
}

void EventGrandTournamentSection_r505::OnFocusScreen()
{
    FollowRanks();
    HubSection::OnFocusScreen();
}

void EventGrandTournamentSection_r505::FollowRanks()
{
    const List<Ptr<Book_R46>> books = PVEUtils_R505::GetActiveGrandTourBook();
    if (EnterableOf(books) != m_enterable) Populate(books);
}

bool EventGrandTournamentSection_r505::FindAndEnterBook(std::string_view bookID)
{
    return Enter(bookID, &EventGrandTournamentItem_R505::OpenGrandTour);
}

// ---- One that the player may enter

void EventGrandTournamentItem_R505::Populate(const Ptr<Book_R46>& book)
{
    const Ptr<ChapterData> tour = TourOf(*book);
    GetObject().SetName(book->ID);
    m_book = book;
    m_cell = tour->GetCircuitTileCell();
    m_cell->UniqueBookID = book->ID;
    Write(txtTitle, ZQXLocalization::Get(tour->BookName()));
    ShowPicture(tour->BookTexture());
    PopulateEffect(tour->Vfx(), tourImage);

    const auto only = [](const Ptr<Chapter_R46>& round) { return round ? List<Ptr<Chapter_R46>>{round} : List<Ptr<Chapter_R46>>(); };
    const auto add = [&](EventGrandTourPhases phase, const List<Ptr<Chapter_R46>>& chapters) {
        m_rounds.Add(Instantiate(roundItem, rounds)->GetComponent<EventGrandTourRoundItem_R505>());
        m_rounds.back()->Populate(phase, chapters, Bind(this, &EventGrandTournamentItem_R505::Refresh));
    };
    add(EventGrandTourPhases::Qualification, only(book->GrandTourQualificationRound));
    if (!book->GrandTourTournamentRounds.empty()) add(EventGrandTourPhases::Tournament, book->GrandTourTournamentRounds);
    add(EventGrandTourPhases::Final, only(book->GrandTourFinalRound));
    Refresh();
}

// Only the first phase that is not over counts down.
void EventGrandTournamentItem_R505::Refresh()
{
    if (!m_book) return;
    const int64_t now = TFUtils::EpochTime(), end = m_book->RawEndTime;
    const int64_t start = m_book->GrandTourQualificationRound ? m_book->GrandTourQualificationRound->RawWebGrandTourStartTime : 0;
    if (now >= end) return Hide();
    timer->Refresh();
    timer->UpdateTimer(uint32_t((now < start ? start : end) - now),
        ZQXLocalization::Get(now < start ? "!!R505_BEGIN_IN" : "!!R505_END_IN") + " {0}",
        Bind(this, &EventGrandTournamentItem_R505::Refresh));
    bool isNext = true;
    for (const Ref<EventGrandTourRoundItem_R505>& round : m_rounds) {
        round->Refresh(isNext && !round->HasEnded());
        isNext = isNext && round->HasEnded();
    }
    CheckLocks();
    CheckBadge();
}

void EventGrandTournamentItem_R505::CheckLocks()
{
    if (!HubRules::IsOfLeague(*m_book)) return ShowLeagueLock(true, *std::ranges::min_element(m_book->Segmentation.LeagueList));
    ShowLock(HubRules::NeedsVip(*m_book), ZQXLocalization::Get("!!R42_UNLOCK_WITH_SUB"));
}

void EventGrandTournamentItem_R505::CheckBadge()
{
    const bool hasFreeEntry =
        m_book->GetBookState() == BookState::ACTIVE && PlayerInfoScript::Books().IsFreeTicketAvailableForBook(m_book->ID);
    Switch(badgeObj, !IsLocked() && (hasFreeEntry || m_book->IsAnyChapterClaimable(/*useOwnId=*/true)));
}

bool EventGrandTournamentItem_R505::IsBookID(std::string_view bookID) const
{
    return m_cell && !m_cell->Chapter->BookID().empty() && EqualIgnoringCase(m_cell->Chapter->BookID(), bookID);
}

void EventGrandTournamentItem_R505::OnTapGrandTournament()
{
    if (!HubRules::IsOfLeague(*m_book)) return void(RefusesTap());
    if (HubRules::NeedsVip(*m_book)) return void(VipUltil_R25::VerifyHasFunction(1));
    PlaySound(unlockTourSound);
    OpenGrandTour();
}

static void PushAbout(const char* screen, const ChapterData& tour)
{
    UIManager::Instance()->QueuePush(screen, New<ScreenInfo>(ScreenInfo{{"bookId", std::string(tour.BookID())}}));
}

void EventGrandTournamentItem_R505::OpenGrandTour()
{
    if (!PVEUtils_R505::IsEnterable(*m_book)) return;
    const bool knowsPortal = MiscParams::Instance().PortalGrandTourRegisterUri.empty() || PlayerInfoScript::Player().LoginFromPortal ||
                             !PVEUtils_R505::NeedOpenTourRegisterAgain(m_cell->Chapter->BookID());
    if (!knowsPortal) return PushAbout("frontEnd_grand_tour_register_r505", *m_cell->Chapter);
    TourSelectController::OpenTours(m_cell, {.hub = HomeHubType::Events});
    if (m_book->GrandTourQualificationRound) m_book->GrandTourQualificationRound->GetGrandTourLeaderBoardData();
}

void EventGrandTournamentItem_R505::OnRuleBtnClicked() { PushAbout("frontEnd_grand_tour_rule_r505", *m_cell->Chapter); }

// ---- One that goes on without the player

void EventGrandTournamentUnqualifiedItem_R505::Populate(const Book_R46& book)
{
    GetObject().SetName(book.ID);
    Write(txtTitle, ZQXLocalization::Get("!!R505_END_IN") + ":");
    ShowTime(book.GrandTourFinalRound->RawWebGrandTourEndTime - TFUtils::EpochTime());
}

void EventGrandTournamentUnqualifiedItem_R505::OnClickBanner()
{
    const std::string& page = MiscParams::Instance().WebPortalDomain;
    page.empty() ? OnClickToolTip() : ShowWebPage(page);
}

void EventGrandTournamentUnqualifiedItem_R505::OnClickToolTip()
{
    UIToolTipController::Instance()->Show(toolTipButton, {.tailDirection = UIToolTipController::TailDirection::Auto},
        ZQXLocalization::Get("!!R505_GRANDTOUR_UNQUALIFIED_BANNER_TOOLTIP"));
}
