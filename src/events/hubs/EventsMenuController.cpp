#include "events/hubs/EventsMenuController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterData.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/Follow.h"
#include "core/ServerHours.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/contests/ContestNews.h"
#include "events/hubs/EventEngagementCapping_R46.h"
#include "events/hubs/EventGrandTournamentSection_r505.h"
#include "events/hubs/EventsFactionFeudSection.h"
#include "events/hubs/EventsGauntletBlitzSection.h"
#include "events/hubs/EventsShowdown_r42.h"
#include "events/hubs/EventsTourSection.h"
#include "events/hubs/HubRules.h"
#include "events/hubs/PVEUtils_R505.h"
#include "events/SeasonEvents.h"
#include "pvp/VersusRequests.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(EventsMenuController)
{
    TEMPLATE("Prefabs/frontEnd_events_popup");
    FIELDS(lttourController, showdownController, gbController, factionFeudController, regularEngagementCappingController)
    FIELDS(premiumEngagementCappingController, grandTourController, eventsSection, noEventSection, eventsScroller)
    BUTTONS(OnClickGoToCareer)
}

static const ScreenFacts s_facts(
    "frontEnd_events_popup", {.menus = {MenuType::Events}, .menusOnTop = {{MenuType::RBEEvent}}, .waitsFor = ScreenData::Campaign});

List<Ref<HubSection>> EventsMenuController::Sections() const
{
    return {lttourController, showdownController, gbController, factionFeudController, regularEngagementCappingController,
        premiumEngagementCappingController, grandTourController};
}

// Where the player has left the list. A match ends it; the way back from there builds it anew.
static Vector2 s_place;

// ---- What is on

void EventsMenuController::Setup()
{
    m_isBack = DeepLinkManager::IsJumping();
    for (const Ref<HubSection>& section : Sections()) {
        section->GetObject().SetActive(false);
        section->onTileLeft += Bind(this, &EventsMenuController::Refresh);
    }
    Populate();
    const bool knowsRules =
        PlayerInfoScript::League().CurrentLeagueLevel() >= PlayerLeagueConfigDataManager::Instance().LeagueLevelToUnlockStipulation;
    if (knowsRules && !Preferences::Has("ViewedStipulationTutorial"))
        UIManager::Instance()->QueuePush("frontEnd_stipulation_tutorial_r49", New<ScreenInfo>(ScreenInfo{{"ShouldAutoScroll", true}}));
}

void EventsMenuController::OnDisabled()
{
    if (HasBeenSetup && !m_isBack) s_place = eventsScroller->GetContentPosition();
}

// Again when the player reaches another league: it decides what is open. Who comes here quickly is here before it is known.
void EventsMenuController::Populate()
{
    if (const int league = PlayerInfoScript::League().CurrentLeagueLevel(); std::exchange(m_league, league) == league) return;
    lttourController->Populate(ChapterDataManager::Instance().GetActiveLTEEvents(true, HomeHubType::Events));
    gbController->Populate(HubRules::OpenCards(HomeHubType::Events));
    factionFeudController->Populate();
    m_books = nullptr;
    PopulateBooks();
    Multiplayer::GetVersusTourneyDataAll(Bind(this, &EventsMenuController::OnVersusData))->AlsoIfLost()->Execute();
    Refresh();
}

// Something may have begun or ended.
void EventsMenuController::PopulateAnew()
{
    if (!HasBeenSetup) return;
    m_league = -1;
    Populate();
}

void EventsMenuController::OnEnabled()
{
    Follow(this, PVEManager_R46::OnPopulatePVEData_R46, &EventsMenuController::PopulateBooks);
    Follow(this, PVEManager_R46::OnPopulatePVEProgress_R46, &EventsMenuController::RefreshTiles);
    Follow(this, ICMultiplayerEvent::onParsePVEProgressDone, &EventsMenuController::RefreshTiles);
    Follow(this, ICMultiplayerEvent::onLeagueDataUpdated, &EventsMenuController::Populate);
    Follow(this, ServerHours::onNewHour, &EventsMenuController::PopulateAnew);
    Follow(this, ContestNews::onOthersRun, &EventsMenuController::PopulateAnew);
    if (HasBeenSetup) PopulateBooks(); // they may have come while another screen lay above this one
    PlayerInfoScript::Books().GetPVEData();
    EverySecond(this, &EventsMenuController::AskForNextBooks);
}

// When a round ends while the player looks on, the next one begins.
void EventsMenuController::AskForNextBooks()
{
    if (!m_books || m_hasAsked || !PlayerInfoScript::Books().NeedsPVEData()) return;
    m_hasAsked = true;
    PlayerInfoScript::Books().GetPVEData();
}

void EventsMenuController::PopulateBooks()
{
    if (!PlayerInfoScript::Books().parseDataDone || m_books == PlayerInfoScript::Books().newPveDataR46) return;
    m_books = PlayerInfoScript::Books().newPveDataR46;
    m_hasAsked = false;
    const PVEUtils_R46::Books books = PVEUtils_R46::GetActiveBook();
    regularEngagementCappingController->Populate(PVEUtils_R46::GetSelectedBook(books, BookType::Regular), BookType::Regular);
    premiumEngagementCappingController->Populate(PVEUtils_R46::GetSelectedBook(books, BookType::Premium), BookType::Premium);
    grandTourController->Populate(PVEUtils_R505::GetActiveGrandTourBook());
    if (!books.empty() && !PlayerInfoScript::Books().parseProgressDone)
        Multiplayer::GetNewPVEProgress(PVEUtils_R46::GetActiveBookIds())->Execute();
    Refresh();
}

void EventsMenuController::OnVersusData(bool, const Value&)
{
    if (!showdownController) return; // the player has left
    m_hasTournaments = true;
    showdownController->Populate(VersusTourneyDataManager_R36::Instance().GetVisibleTournaments(VersusTagType::LO));
    Refresh();
}

// Not before everything is known that might be on.
void EventsMenuController::Refresh()
{
    const bool hasEvent = Sections().Any([](const Ref<HubSection>& section) { return !section->IsEmpty(); });
    const bool isQuiet = !hasEvent && m_books && m_hasTournaments;
    Switch(eventsSection, !isQuiet);
    Switch(noEventSection, isQuiet);
    for (const bool isLocked : {false, true}) // what can be entered comes first
        for (const Ref<HubSection>& section : Sections())
            if (section->IsLocked() == isLocked) section->GetObject().SetAsLastSibling();
    if (m_books && m_hasTournaments && std::exchange(m_isBack, false)) {
        Layout::Rebuild(eventsScroller->content->GetObject());
        eventsScroller->SetContentPosition(s_place);
    }
}

// ---- Coming and going

void EventsMenuController::PostTween()
{
    UIScreen::PostTween();
    for (const Ref<HubSection>& section : Sections()) section->PostTween();
}

void EventsMenuController::OnFocus()
{
    UIScreen::OnFocus();
    RefreshTiles();
}

void EventsMenuController::RefreshTiles()
{
    for (const Ref<HubSection>& section : Sections()) section->OnFocusScreen();
}

void EventsMenuController::OnClickGoToCareer() { BottomMenuController::Instance()->OnClickButton(MenuType::Career); }

void EventsMenuController::UpdateStipulationShopBadging()
{
    regularEngagementCappingController->UpdateShopBadging();
    premiumEngagementCappingController->UpdateShopBadging();
}

void EventsMenuController::ScrollToStipulationSection()
{
    const Ref<EventEngagementCapping_R46> section =
        regularEngagementCappingController->IsEmpty() ? premiumEngagementCappingController : regularEngagementCappingController;
    if (section->IsEmpty()) return;
    m_isBack = false;
    Layout::Rebuild(eventsScroller->content->GetObject());
    const Ref<RectTransform> place = section->GetComponent<RectTransform>();
    const float top = -place->GetLocalPosition().y - place->GetLocalCorners().topLeft.y;
    eventsScroller->SetContentPosition({eventsScroller->GetContentPosition().x, top});
}

void EventsMenuController::OpenGrandTour(std::string_view bookId) { grandTourController->FindAndEnterBook(bookId); }

bool EventsMenuController::OnFindAndEnterTicketedBook(std::string_view bookID)
{
    return premiumEngagementCappingController->FindAndEnterBook(bookID) || regularEngagementCappingController->FindAndEnterBook(bookID);
}
