#pragma once
#include "ui/stack/UIScreen.h"

class EventEngagementCapping_R46;
class EventGrandTournamentSection_r505;
class EventsFactionFeudSection;
class EventsGauntletBlitzSection;
class EventsShowdown_r42;
class EventsTourSection;
class HubSection;
class NewPVEData_R46;
class ScrollView;

// All events that run, a section for each kind. The server's own books and the tournaments come when they come.
class EventsMenuController : public UIScreen {
    COMPONENT(EventsMenuController, UIScreen)
public:
    void Setup() override;
    void PostTween() override;
    void OnFocus() override;
    void OnEnabled() override;
    void OnDisabled() override;

    void OnClickGoToCareer();
    void UpdateStipulationShopBadging();
    void ScrollToStipulationSection();           // to the events with special rules
    void OpenGrandTour(std::string_view bookId); // as in the table of chapters
    // For links to one of the server's books, by its unique id.
    bool IsDonePopulateTicketedBookR46() const { return bool(m_books); }
    bool OnFindAndEnterTicketedBook(std::string_view bookID);

    Ref<EventsTourSection> lttourController;
    Ref<EventsShowdown_r42> showdownController;
    Ref<EventsGauntletBlitzSection> gbController;
    Ref<EventsFactionFeudSection> factionFeudController;
    Ref<EventEngagementCapping_R46> regularEngagementCappingController, premiumEngagementCappingController;
    Ref<EventGrandTournamentSection_r505> grandTourController;
    Ref<SceneObject> eventsSection, noEventSection; // what is on; what is shown when nothing is
    Ref<ScrollView> eventsScroller;

private:
    List<Ref<HubSection>> Sections() const;
    void Populate();
    void PopulateAnew();
    void PopulateBooks();
    void AskForNextBooks();
    void RefreshTiles();
    void OnVersusData(bool, const Value&);
    void Refresh(); // whether anything is on

    int m_league = 0;
    Ptr<NewPVEData_R46> m_books; // those on show
    bool m_hasAsked = false, m_hasTournaments = false;
    bool m_isBack = false; // from a match, and the list is not yet where the player has left it
};
