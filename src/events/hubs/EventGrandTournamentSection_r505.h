#pragma once
#include "events/hubs/EventBase_R46.h"
#include "events/hubs/HubSection.h"

class AudioClip;
class Book_R46;
class Button;
class ChapterData;
class CircuitTileCell;
class EventGrandTourRoundItem_R505;
class SimplifyTimer;

// Grand tournaments: a tile for those that the player may enter, a banner for those that go on without him.
class EventGrandTournamentSection_r505 : public HubSection {
    COMPONENT(EventGrandTournamentSection_r505, HubSection)
public:
    void Populate(const List<Ptr<Book_R46>>& books);
    bool FindAndEnterBook(std::string_view bookID); // as in the table of chapters

    void OnEnabled() override;
    void OnFocusScreen() override;

    Ref<SceneObject> eventItem, unqualifiedEventItem;

private:
    void FollowRanks(); // they decide who goes on

    List<Ptr<Book_R46>> m_enterable;
};

class EventGrandTournamentItem_R505 : public EventBase_R46 {
    COMPONENT(EventGrandTournamentItem_R505, EventBase_R46)
public:
    void Populate(const Ptr<Book_R46>& book);
    bool IsBookID(std::string_view bookID) const;
    void OnTapGrandTournament();
    void OpenGrandTour(); // by way of the registration, the first time
    void OnRuleBtnClicked();

    void OnFocusScreen() override { Refresh(); }
    void PostTween() override { Refresh(); }

    Ref<SimplifyTimer> timer;
    Ref<SceneObject> rounds, roundItem; // where they are shown, and how
    Ptr<AudioClip> unlockTourSound;

private:
    void Refresh();
    void CheckLocks();
    void CheckBadge();

    Ptr<Book_R46> m_book;
    Ptr<CircuitTileCell> m_cell;
    List<Ref<EventGrandTourRoundItem_R505>> m_rounds; // qualification, tournament, final
};

class EventGrandTournamentUnqualifiedItem_R505 : public EventBase_R46 {
    COMPONENT(EventGrandTournamentUnqualifiedItem_R505, EventBase_R46)
public:
    void Populate(const Book_R46& book);
    void OnClickBanner(); // the tournament's page
    void OnClickToolTip();

    Ref<SceneObject> toolTipButton;
};
