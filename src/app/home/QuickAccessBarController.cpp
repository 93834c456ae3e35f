#include "app/home/QuickAccessBarController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/FightModeSelectController.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MenuType.h"
#include "app/home/MiniTimer.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/ServerHours.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/hubs/CareerMenuController.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "net/ICMultiplayerEvent.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/RoutineRunner.h"
#include "ui/SimpleGestureDetection.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"

DESCRIBE(QuickAccessBarController)
{
    FIELDS(EventImage, Description, timer, simpleGestureDetection, DotBG, DotSelectedOrigin, DotContainer)
    OPTIONAL_FIELDS(animator, Heading, face, intervalTime)
    AFTER("NextEvent", OnLoadNextEvent)
    AFTER("PreviousEvent", OnLoadNextEvent)
    OPERATIONS(StartEventLoop, StopEventLoop)
}

static PlayerLeagueManager& League() { return PlayerInfoScript::League(); }
static bool IsOpen(FeatureGating feature) { return League().IsFeatureUnlocked(feature); }
static int SecondsUntil(int64_t time) { return int(time - TFUtils::EpochTime()); }

// ---- What is on

// A row without a banner has a path that ends at its folder.
bool QuickAccessBarController::ValidateODL(std::string_view banner)
{
    constexpr std::string_view kFolders[] = {"", "UI/Book/banner/", "UI/FactionFeuds/", "UI/PVPOTA/"};
    return std::find(std::begin(kFolders), std::end(kFolders), banner) == std::end(kFolders);
}

using Kind = QuickAccessBarController::EventType;
using Events = QuickAccessBarController::Events;

static std::string Link(std::string_view action, std::string_view id = {})
{
    return "larkspur://dat.Action." + std::string(action) + std::string(id);
}

static void AddChapter(Events& events, Kind kind, const Ptr<ChapterData>& chapter, std::string link, int secondsLeft = -1)
{
    if (!chapter || chapter->IgnoreQuickAccessBar()) return;
    const std::string banner = chapter->BookTexture();
    if (!QuickAccessBarController::ValidateODL(banner)) return;
    events.Add({.Type = kind,
        .BannerUrl = banner,
        .DeepLink = std::move(link),
        .EndTime = secondsLeft,
        .Description = std::string(chapter->QABDesc())});
}

// One chapter of each book that the player may enter.
static List<Ptr<ChapterData>> OpenTours(HomeHubType hub)
{
    List<Ptr<ChapterData>> open;
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetActiveLTEEvents(true, hub))
        if (chapter->VipReq() <= 0 && chapter->GetLeagueUnlockChapter(0) <= League().CurrentLeagueLevel()) open.Add(chapter);
    return open;
}

Ptr<ChapterData> QuickAccessBarController::GetChapterDataFormBook(std::string_view bookId)
{
    return ChapterDataManager::Instance().Find([&](const ChapterData& row) { return row.BookID() == bookId; });
}

Events QuickAccessBarController::GetTheRoadData()
{
    Events events;
    if (const Ptr<QuestData> quest = BottomMenuController::FindNextQuest_R33()) AddChapter(events, Kind::TheRoad, quest->Chapter(), "");
    return events;
}

Events QuickAccessBarController::GetDailyTour()
{
    Events events;
    for (const Ptr<ChapterData>& chapter : OpenTours(HomeHubType::Career))
        if (chapter->QuestLine() == QuestLineEnum::Daily || chapter->QuestLine() == QuestLineEnum::Recurrent)
            AddChapter(events, Kind::DailyMode, chapter, Link("quests/", chapter->BookID()));
    return events;
}

Events QuickAccessBarController::GetLiveOpsLTTours()
{
    Events events;
    for (const Ptr<ChapterData>& chapter : OpenTours(HomeHubType::Events))
        if (const int left = int(chapter->CheckChapterAvailability()); left && !chapter->IsLeagueTrigger) // that one stands there already
            AddChapter(events, Kind::LOLimitedTimeTourPVE, chapter, Link("quests/", chapter->ID), left);
    return events;
}

Events QuickAccessBarController::GetLeagueTriggeredPVETours()
{
    Events events;
    for (const LeagueTriggerLTT& tour : League().listTriggerLTT)
        if (const int left = SecondsUntil(tour.endTime); left >= 1)
            AddChapter(events, Kind::LeagueTriggeredPVE, GetChapterDataFormBook(tour.id), Link("quests/", tour.id), left);
    return events;
}

Events QuickAccessBarController::GetGauntletBlitz()
{
    Events events;
    if (!IsOpen(FeatureGating::LOBlitz) || !FightCardManager::Instance()) return events;
    for (const Ptr<FightCard>& card : FightCardManager::Instance()->GetCurrentFightCards(HomeHubType::Events))
        if (const int left = int(card->GetTimeRemaining()); left >= 1)
            AddChapter(events, Kind::GautletBlitz, card->Chapter, Link("fightcard/", card->Data->ID), left);
    return events;
}

Events QuickAccessBarController::GetTicketedEventData()
{
    Events events;
    for (const Ptr<Book_R46>& book : PVEUtils_R46::GetActiveBook()) {
        const auto& chapters = book->GetChapterByType(0);
        if (chapters.empty() || !book->Segmentation.IncludesPlayer()) continue;
        const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(chapters.begin()->value->ChapterID);
        // After its end a book stays until it expires, without a countdown.
        if (const int left = SecondsUntil(book->RawEndTime))
            AddChapter(events, Kind::TicketedEvent, chapter, Link("ticketedEvent/", book->ID), left);
    }
    return events;
}

static Events Showdowns(Kind kind, FeatureGating gate, VersusTagType tag)
{
    Events events;
    if (!IsOpen(gate)) return events;
    const bool isDaily = tag == VersusTagType::Daily;
    for (const Ptr<VersusTourneyItemData>& tourney : VersusTourneyDataManager_R36::Instance().GetVisibleTournaments(tag)) {
        if (!tourney || (!isDaily && !tourney->IsActive())) continue;
        if (tourney->IgnoreQuickAccessBar || !QuickAccessBarController::ValidateODL(tourney->BannerTexture)) continue;
        events.Add({.Type = kind,
            .BannerUrl = tourney->BannerTexture,
            .DeepLink = Link("tournament/", tourney->ID),
            .StartTime = isDaily ? -1 : int(tourney->GetNearestStartTime().ToUnix()),
            .EndTime = isDaily ? -1 : int(std::lround(tourney->GetSecondsUntilTournamentEnd())),
            .Description = tourney->QABDesc});
    }
    return events;
}

Events QuickAccessBarController::GetDailyShowDown()
{
    return Showdowns(Kind::DailyShowdown, FeatureGating::DailyShowdown, VersusTagType::Daily);
}
Events QuickAccessBarController::GetLOShowDown() { return Showdowns(Kind::LOShowdown, FeatureGating::LOShowdown, VersusTagType::LO); }

Events QuickAccessBarController::GetFactionFeud()
{
    const Ptr<FactionFeudData> feud =
        IsOpen(FeatureGating::FactionFeud) && FactionFeudManager::Instance() ? FactionFeudManager::Instance()->curFactionFeud : nullptr;
    if (!feud || feud->IgnoreQuickAccessBar || !ValidateODL(feud->banner)) return {};
    const int untilStart = SecondsUntil(feud->startTime), untilEnd = SecondsUntil(feud->endTime);
    if (untilEnd < 1) return {};
    return {FeaturedEventData{.Type = Kind::FactionFeud,
        .BannerUrl = feud->banner,
        .DeepLink = Link("factionwar"),
        .StartTime = int(feud->startTime),
        .EndTime = untilStart >= 1 ? untilStart : untilEnd,
        .Description = feud->QABDesc}};
}

static Events FactionBoss(Kind kind)
{
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    if (!boss || !boss->currentBossEvent || !boss->BossEventUnlocked) return {};
    const bool isScouting = kind == Kind::ScoutMission;
    const bool isOn = isScouting ? boss->GetCurrentEventPhase() == BossEventManager::Phase::ScoutMission : boss->InBattleBossPhase();
    if (!isOn) return {};
    return {QuickAccessBarController::FeaturedEventData{.Type = kind,
        .BannerUrl = isScouting ? "UI/R53/Banner/Banner_ScoutMission" : "UI/R53/Banner/Banner_BossBattle",
        .DeepLink = Link("faction_boss/"),
        .EndTime = SecondsUntil(isScouting ? boss->currentBossEvent->Phase2EndTime : boss->currentBossEvent->Phase3EndTime),
        .Description = isScouting ? "!!HOME_BOSS_SCOUT_CAPTION" : "!!HOME_BOSS_FIGHT_CAPTION"}};
}

Events QuickAccessBarController::GetScoutMissionData() { return FactionBoss(Kind::ScoutMission); }
Events QuickAccessBarController::GetBattleBossData() { return FactionBoss(Kind::BattleBoss); }

Events QuickAccessBarController::GetEvents(EventType type)
{
    switch (type) {
    case EventType::TheRoad: return GetTheRoadData();
    case EventType::LTT: break; // nothing is made for it any more
    case EventType::DailyMode: return GetDailyTour();
    case EventType::DailyShowdown: return GetDailyShowDown();
    case EventType::LeagueTriggeredPVE: return GetLeagueTriggeredPVETours();
    case EventType::LOLimitedTimeTourPVE: return GetLiveOpsLTTours();
    case EventType::FactionFeud: return GetFactionFeud();
    case EventType::LOShowdown: return GetLOShowDown();
    case EventType::GautletBlitz: return GetGauntletBlitz();
    case EventType::TicketedEvent: return GetTicketedEventData();
    case EventType::ScoutMission: return GetScoutMissionData();
    case EventType::BattleBoss: return GetBattleBossData();
    }
    return {};
}

// ---- Life

void QuickAccessBarController::OnCreated()
{
    int level = 0;
    for (const std::string& kinds : MiscParams::Instance().QuickAccessBarConfig) EventConfigs.Set(++level, Split(kinds, ','));
    maxConfiguredLeague = level;
    playerLeagueManager = PlayerInfoScript::Resources().GetPlayerLeagueManager();
    simpleGestureDetection->OnSwipe = Bind(this, &QuickAccessBarController::OnSwipe);
    simpleGestureDetection->OnClick = Bind(this, &QuickAccessBarController::OnClick);
    PVEManager_R46::OnPopulatePVEData_R46 += Bind(this, &QuickAccessBarController::UpdateQAB);
    ICMultiplayerEvent::onLeagueDataUpdated += Bind(this, &QuickAccessBarController::OnLeagueDataUpdated);
    ICMultiplayerEvent::OnGetActiveBossEvent += Bind(this, &QuickAccessBarController::UpdateQAB);
    ServerHours::onNewHour += Bind(this, &QuickAccessBarController::UpdateQAB);
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &QuickAccessBarController::OnShowHomeScreen));
}

void QuickAccessBarController::OnDestroyed()
{
    PVEManager_R46::OnPopulatePVEData_R46 -= Bind(this, &QuickAccessBarController::UpdateQAB);
    ICMultiplayerEvent::onLeagueDataUpdated -= Bind(this, &QuickAccessBarController::OnLeagueDataUpdated);
    ICMultiplayerEvent::OnGetActiveBossEvent -= Bind(this, &QuickAccessBarController::UpdateQAB);
    ServerHours::onNewHour -= Bind(this, &QuickAccessBarController::UpdateQAB);
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &QuickAccessBarController::OnShowHomeScreen));
}

void QuickAccessBarController::OnEnabled()
{
    if (!isInitialize && !m_update) m_update = StartRoutine(UpdateFeaturedEventsAsync());
}

void QuickAccessBarController::OnDisabled()
{
    isInitialize = false;
    currentEventIndex = -1;
    m_update.Stop();
    eventLoop.Stop();
}

void QuickAccessBarController::OnShowHomeScreen(const Any& shown)
{
    isOnHomeScreen = shown.Get<bool>();
    if (isOnHomeScreen) OnLeagueDataUpdated(); // it may have come while the calendar covered the home
}

// What the bar lists depends on the league, which a new device learns only after the home has come up.
void QuickAccessBarController::OnLeagueDataUpdated()
{
    if (isInitialize && m_listedLeague != League().CurrentLeagueLevel()) UpdateQAB();
}

void QuickAccessBarController::UpdateQAB()
{
    if (!isOnHomeScreen || !GetObject().IsActiveItself()) return; // a newcomer has quests in its place
    GetObject().SetActive(false);
    GetObject().SetActive(true);
}

Routine QuickAccessBarController::UpdateFeaturedEventsAsync()
{
    if (face && LKPVEProgressionData::IsAwaited()) face->SetAlpha(0);
    co_await Until([] { return ChapterManager::Instance() && ChapterManager::Instance()->initDone && !LKPVEProgressionData::IsAwaited(); });
    UpdateFeaturedEvents();
    StartEventLoop();
}

// ---- The entries

List<QuickAccessBarController::EventType> QuickAccessBarController::GetFeaturedEventTypeTypes() const
{
    List<EventType> types;
    for (const std::string& name : EventConfigs.Get(std::min(playerLeagueManager->CurrentLeagueLevel(), maxConfiguredLeague)))
        if (const std::optional<EventType> type = Parse<EventType>(name)) types.Add(*type);
    if (types.empty()) types.Add(EventType::TheRoad);
    return types;
}

Events QuickAccessBarController::WhatIsOn() const
{
    constexpr int kDefaultLimit = 5;
    const int limit = MiscParams::Instance().QuickAccessBarLimit > 0 ? MiscParams::Instance().QuickAccessBarLimit : kDefaultLimit;
    Events events;
    for (EventType type : GetFeaturedEventTypeTypes()) events.AddAll(GetEvents(type));
    if (events.Count() > limit) events.resize(size_t(limit));
    return events;
}

void QuickAccessBarController::UpdateFeaturedEvents()
{
    ChapterDataManager::Instance().UpdateTriggerLTT();
    m_listedLeague = League().CurrentLeagueLevel();
    m_listedAt = TFUtils::EpochTime();
    featuredEvents = WhatIsOn();
    if (face) face->SetAlpha(featuredEvents.empty() ? 0 : 1);
    IntializeDots();
    if (currentEventIndex >= featuredEvents.Count()) currentEventIndex = -1;
    if (currentEventIndex < 0) NextEvent();
    ShowEvent();
    isInitialize = true;
}

int QuickAccessBarController::SecondsLeft(const FeaturedEventData& event) const
{
    return event.EndTime < 1 ? event.EndTime : event.EndTime - (TFUtils::EpochTime() - m_listedAt);
}

void QuickAccessBarController::RemoveEventData(int index)
{
    if (index >= 0 && index < featuredEvents.Count()) featuredEvents.RemoveAt(size_t(index));
}

void QuickAccessBarController::IntializeDots()
{
    constexpr float kDotWidth = 24;
    EngineExtensions::DestroyAllChildren(*DotContainer);
    DotSelectedOrigin->SetActive(false);
    DestroySoon(DotSelected);
    DotSelected = nullptr;
    if (featuredEvents.Count() <= 1) return;
    DotSelected = Instantiate(DotSelectedOrigin, &GetObject());
    DotSelected->SetActive(true);
    DotContainer->GetRectTransform().SetWidth(kDotWidth * float(featuredEvents.Count()));
    for (int i = 0; i < featuredEvents.Count(); ++i) Instantiate(DotBG, DotContainer)->SetActive(true);
}

// ---- Moving and showing

bool QuickAccessBarController::Step(int by)
{
    const int count = featuredEvents.Count();
    if (count == 0 || (count == 1 && currentEventIndex == 0)) return false;
    currentEventIndex = currentEventIndex < 0 && by < 0 ? count - 1 : (currentEventIndex + by + count) % count;
    return true;
}
bool QuickAccessBarController::NextEvent() { return Step(1); }
bool QuickAccessBarController::PreviousEvent() { return Step(-1); }

void QuickAccessBarController::ShowEvent()
{
    if (!HasCurrentEvent()) return;
    const FeaturedEventData& event = featuredEvents[size_t(currentEventIndex)];
    if (DotSelected && currentEventIndex < DotContainer->ChildCount()) {
        DotSelected->SetActive(true);
        DotSelected->SetParent(&DotContainer->GetChild(currentEventIndex));
        DotSelected->GetRectTransform().SetAnchoredPosition({});
    }
    timer->GetObject().SetActive(false);
    timer->StopCountDown();
    EventImage->SetSprite(event.banner);
    if (event.banner) return ShowTexts();
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(event.BannerUrl, EventImage,
        Bind(this, [path = event.BannerUrl](QuickAccessBarController& self, const Ptr<Texture>&) { self.OnImageLoaded(path); }));
}

// Meanwhile the bar may have moved on to another entry, whose banner the load has just replaced.
void QuickAccessBarController::OnImageLoaded(const std::string& path)
{
    if (!EventImage) return; // the player has left the front end meanwhile
    for (FeaturedEventData& event : featuredEvents)
        if (event.BannerUrl == path) event.banner = EventImage->GetSprite();
    if (!HasCurrentEvent()) return;
    EventImage->SetSprite(featuredEvents[size_t(currentEventIndex)].banner);
    ShowTexts();
}

void QuickAccessBarController::ShowTexts()
{
    const FeaturedEventData& event = featuredEvents[size_t(currentEventIndex)];
    if (animator) animator->SetTrigger("DataLoaded");
    EventImage->SetComponentEnabled(true);
    const bool isYetToCome = event.Type == EventType::FactionFeud && event.StartTime > TFUtils::EpochTime();
    const char* heading = isYetToCome ? "!!HOME_SOON" : "!!HOME_ON_NOW";
    if (event.Type == EventType::TheRoad)
        heading =
            FightModeSelectController::IsRoadDone(BottomMenuController::FindNextQuest_R33()) ? "!!HOME_ONCE_MORE" : "!!HOME_NEXT_MATCH";
    if (Heading) Heading->SetText(ToUpper(ZQXLocalization::Get(heading)));
    Description->SetText(ZQXLocalization::Get(event.Description));
    const int left = SecondsLeft(event);
    timer->GetObject().SetActive(left >= 1);
    if (left >= 1) timer->StartCountDown(left);
}

void QuickAccessBarController::StartEventLoop()
{
    eventLoop.Stop();
    if (isInitialize) eventLoop = StartRoutine(Loop());
}

// Something has begun or ended meanwhile, or the server has told of it only now.
bool QuickAccessBarController::IsOutdated() const
{
    const auto isSame = [](const FeaturedEventData& a, const FeaturedEventData& b) { return a.Type == b.Type && a.DeepLink == b.DeepLink; };
    return featuredEvents.Any([&](const FeaturedEventData& event) { return event.EndTime >= 1 && SecondsLeft(event) < 1; }) ||
           !std::ranges::equal(featuredEvents, WhatIsOn(), isSame);
}

Routine QuickAccessBarController::Loop()
{
    for (;;) {
        co_await Seconds(intervalTime);
        if (IsOutdated()) {
            UpdateFeaturedEvents();
            continue;
        }
        if (!NextEvent()) continue;
        if (animator) animator->SetTrigger("NextEvent");
        else ShowEvent();
    }
}

// ---- Touches

static bool IsGuided() { return TutorialController::IsInFirstSteps() || TutorialController::IsTeaching(); }

void QuickAccessBarController::OnSwipe(float direction)
{
    if (IsGuided() || direction == 0 || !(direction < 0 ? NextEvent() : PreviousEvent())) return;
    if (animator) animator->SetTrigger(direction < 0 ? "NextEvent" : "PreviousEvent");
    else ShowEvent();
    StartEventLoop();
}

void QuickAccessBarController::OnClick()
{
    if (IsGuided() || !HasCurrentEvent()) return;
    const FeaturedEventData event = featuredEvents[size_t(currentEventIndex)];
    if (event.Type == EventType::TheRoad) {
        RoutineRunner::Run("THE_ROAD", GoToTheRoad());
    } else if (const Ref<DeepLinkManager>& links = DeepLinkManager::Instance()) {
        links->ClearTransition();
        links->HandleOnDeepLinkRequested(event.DeepLink, true);
    }
}

Routine QuickAccessBarController::GoToTheRoad()
{
    if (!BottomMenuController::Instance()->OnClickButton(MenuType::Career)) co_return;
    co_await Until([] { return UIManager::Instance()->IsIdle() && FindOnStack<CareerMenuController>(); });
    FindOnStack<CareerMenuController>()->OnClickBattleNow();
}
