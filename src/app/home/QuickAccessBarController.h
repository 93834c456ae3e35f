#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class Any;
class CanvasGroup;
class ChapterData;
class Image;
class MiniTimer;
class PlayerLeagueManager;
class SimpleGestureDetection;
class Sprite;
class Text;

// The banner on the home that leads straight to what is on: the next quest, tours, tournaments, feuds. Which kinds it shows at
// which league level is a setting. It goes on by itself and by swipes.
class QuickAccessBarController : public Component {
    COMPONENT(QuickAccessBarController, Component)
public:
    ENUM_IN_CLASS(EventType, TheRoad = 0, LTT, DailyMode, DailyShowdown, LeagueTriggeredPVE, LOLimitedTimeTourPVE, FactionFeud, LOShowdown,
        GautletBlitz, TicketedEvent, ScoutMission, BattleBoss)

    struct FeaturedEventData {
        EventType Type = EventType::TheRoad;
        std::string BannerUrl;
        std::string DeepLink;             // none for the next quest
        int StartTime = -1, EndTime = -1; // the end: seconds left when the entry was made
        bool hasStartTime = false;
        Ptr<Sprite> banner;
        std::string Description; // a text key
    };
    int SecondsLeft(const FeaturedEventData& event) const; // 0 or less without an end

    void UpdateFeaturedEvents();
    List<EventType> GetFeaturedEventTypeTypes() const;
    bool NextEvent();
    bool PreviousEvent();
    void ShowEvent();
    void OnLoadNextEvent() { ShowEvent(); } // by the animation of a change
    void StartEventLoop();
    void StopEventLoop() { eventLoop.Stop(); }
    void OnSwipe(float direction);
    void OnClick();
    void UpdateQAB();
    void RemoveEventData(int index);

    // What is on, by kind. Rows without a banner, and those that ask for it, are left out.
    using Events = List<FeaturedEventData>;
    static Events GetTheRoadData();
    static Events GetDailyTour();
    static Events GetLiveOpsLTTours();
    static Events GetLeagueTriggeredPVETours();
    static Events GetDailyShowDown();
    static Events GetLOShowDown();
    static Events GetFactionFeud();
    static Events GetGauntletBlitz();
    static Events GetTicketedEventData();
    static Events GetScoutMissionData();
    static Events GetBattleBossData();
    static Ptr<ChapterData> GetChapterDataFormBook(std::string_view bookId); // its first one
    static bool ValidateODL(std::string_view banner);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    List<FeaturedEventData> featuredEvents;
    int currentEventIndex = -1;

private:
    static Events GetEvents(EventType type);
    Events WhatIsOn() const;
    bool IsOutdated() const;
    Routine UpdateFeaturedEventsAsync();
    Routine Loop();
    Routine GoToTheRoad();
    void IntializeDots();
    bool Step(int by);
    void OnImageLoaded(const std::string& path);
    void ShowTexts();
    bool HasCurrentEvent() const { return currentEventIndex >= 0 && currentEventIndex < featuredEvents.Count(); }
    void OnLeagueDataUpdated();
    void OnShowHomeScreen(const Any& shown);

    Ref<Image> EventImage;
    Ref<Text> Description, Heading;
    Ref<CanvasGroup> face; // shows while anything is on
    Ref<Animator> animator;
    Ref<MiniTimer> timer;
    Ref<SimpleGestureDetection> simpleGestureDetection;
    Ref<SceneObject> DotBG, DotSelectedOrigin, DotContainer, DotSelected;
    Map<int, List<std::string>> EventConfigs; // by league level
    int maxConfiguredLeague = 0;
    int m_listedLeague = 0; // for which the entries were made
    int m_listedAt = 0;     // s, when they were
    float intervalTime = 5;
    RoutineHandle eventLoop, m_update;
    bool isInitialize = false, isOnHomeScreen = true;
    Ptr<PlayerLeagueManager> playerLeagueManager;
};
