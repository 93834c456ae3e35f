#include "app/home/QuickAccessBarController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MenuType.h"
#include "app/home/MiniTimer.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestData.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/CareerMenuController.h"
#include "factions/BossEventData.h"
#include "factions/BossEventManager.h"
#include "factions/FactionFeudData.h"
#include "factions/FactionFeudManager.h"
#include "net/ICMultiplayerEvent.h"
#include "pvp/FightCard.h"
#include "pvp/FightCardManager.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/RoutineRunner.h"
#include "ui/SimpleGestureDetection.h"
#include "ui/UIManager.h"

DESCRIBE(QuickAccessBarController)
{
    FIELDS(EventImage, Description, timer, simpleGestureDetection, DotBG, DotSelectedOrigin, DotContainer, intervalTime)
    OPTIONAL_FIELDS(animator)
    AFTER("NextEvent", OnLoadNextEvent)
    AFTER("PreviousEvent", OnLoadNextEvent)
    OPERATIONS(StartEventLoop, StopEventLoop)
}

static PlayerLeagueManager& League() { return PlayerInfoScript::League(); }
static bool IsOpen(FeatureGating feature) { return League().CurrentLeagueLevel() >= PlayerLeagueManager::GetFeatureUnlockLevel(feature); }
static int SecondsUntil(int64_t time) { return int(time - TFUtils::EpochTime()); }

// ---- What is on. A row whose banner name is missing, or that asks to be left out, is.

bool QuickAccessBarController::ValidateODL(std::string_view banner)
{
    constexpr std::string_view kFolders[] = {"", "UI/Book/banner/", "UI/FactionFeuds/", "UI/PVPOTA/"};
    return std::find(std::begin(kFolders), std::end(kFolders), banner) == std::end(kFolders);
}

static const std::string kLink = "larkspur://dat.Action.";

void QuickAccessBarController::AddTheRoad(Events& events)
{
    const Ptr<QuestData> quest = BottomMenuController::FindNextQuest_R33();
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    if (!chapter || chapter->IgnoreQuickAccessBar() || !ValidateODL(chapter->BookTexture())) return;
    events.Add(
        {.Type = EventType::TheRoad, .BannerUrl = std::string(chapter->BookTexture()), .Description = std::string(chapter->QABDesc())});
}

void QuickAccessBarController::AddChapters(Events& events, EventType type)
{
    const bool isDaily = type == EventType::DailyMode;
    for (const Ptr<ChapterData>& chapter :
        ChapterDataManager::Instance().GetActiveLTEEvents(true, isDaily ? HomeHubType::Career : HomeHubType::Events)) {
        const QuestLineEnum line = chapter->QuestLine();
        if (chapter->VipReq() > 0 || (isDaily && line != QuestLineEnum::Daily && line != QuestLineEnum::Recurrent)) continue;
        if (chapter->GetLeagueUnlockChapter(0) > League().CurrentLeagueLevel() || chapter->IgnoreQuickAccessBar() ||
            !ValidateODL(chapter->BookTexture()))
            continue;
        const int left = isDaily ? -1 : int(chapter->CheckChapterAvailability());
        if (left == 0) continue;
        events.Add({.Type = type,
            .BannerUrl = std::string(chapter->BookTexture()),
            .DeepLink = kLink + "quests/" + std::string(isDaily ? chapter->BookID() : chapter->ID),
            .EndTime = left,
            .Description = std::string(chapter->QABDesc())});
    }
}

void QuickAccessBarController::AddTournaments(Events& events, EventType type)
{
    const bool isDaily = type == EventType::DailyShowdown;
    if (!IsOpen(isDaily ? FeatureGating::DailyShowdown : FeatureGating::LOShowdown)) return;
    for (const Ptr<VersusTourneyItemData>& tourney :
        VersusTourneyDataManager_R36::Instance().GetVisibleTournaments(isDaily ? VersusTag::Daily : VersusTag::LO)) {
        if (!tourney || (!isDaily && !tourney->IsActive()) || tourney->IgnoreQuickAccessBar || !ValidateODL(tourney->BannerTexture))
            continue;
        events.Add({.Type = type,
            .BannerUrl = tourney->BannerTexture,
            .DeepLink = kLink + "tournament/" + tourney->TourneyID,
            .StartTime = isDaily ? -1 : int(tourney->GetNearestStartTime()),
            .EndTime = isDaily ? -1 : int(tourney->GetSecondsUntilTournamentEnd()),
            .Description = tourney->QABDesc});
    }
}

void QuickAccessBarController::AddLeagueTours(Events& events)
{
    for (const LeagueTriggerLTT& tour : League().listTriggerLTT) {
        const Ptr<ChapterData> chapter =
            ChapterDataManager::Instance().Find([&](const ChapterData& row) { return row.BookID() == tour.id; });
        if (!chapter || SecondsUntil(tour.endTime) < 1 || chapter->IgnoreQuickAccessBar() || !ValidateODL(chapter->BookTexture())) continue;
        events.Add({.Type = EventType::LeagueTriggeredPVE,
            .BannerUrl = std::string(chapter->BookTexture()),
            .DeepLink = kLink + "quests/" + tour.id,
            .EndTime = SecondsUntil(tour.endTime),
            .Description = std::string(chapter->QABDesc())});
    }
}

void QuickAccessBarController::AddFeud(Events& events)
{
    const Ptr<FactionFeudData> feud =
        IsOpen(FeatureGating::FactionFeud) && FactionFeudManager::Instance() ? FactionFeudManager::Instance()->curFactionFeud : nullptr;
    if (!feud || feud->IgnoreQuickAccessBar || !ValidateODL(feud->banner)) return;
    const int untilStart = SecondsUntil(feud->startTime);
    events.Add({.Type = EventType::FactionFeud,
        .BannerUrl = feud->banner,
        .DeepLink = kLink + "factionwar",
        .EndTime = untilStart >= 1 ? untilStart : SecondsUntil(feud->endTime),
        .Description = feud->QABDesc});
}

void QuickAccessBarController::AddFightCards(Events& events)
{
    if (!IsOpen(FeatureGating::LOBlitz) || !FightCardManager::Instance()) return;
    for (const Ptr<FightCard>& card : FightCardManager::Instance()->GetCurrentFightCards(HomeHubType::Events)) {
        const Ptr<ChapterData>& chapter = card->Chapter;
        if (!chapter || card->GetTimeRemaining() < 1 || chapter->IgnoreQuickAccessBar() || !ValidateODL(chapter->BookTexture())) continue;
        events.Add({.Type = EventType::GautletBlitz,
            .BannerUrl = std::string(chapter->BookTexture()),
            .DeepLink = kLink + "fightcard/" + card->Data->ID,
            .EndTime = int(card->GetTimeRemaining()),
            .Description = std::string(chapter->QABDesc())});
    }
}

void QuickAccessBarController::AddTicketedBooks(Events& events)
{
    for (const Ptr<Book_R46>& book : PVEUtils_R46::GetActiveBook()) {
        const auto& chapters = book->GetChapterByType(0);
        const Ptr<ChapterData> chapter =
            chapters.empty() ? nullptr : ChapterDataManager::Instance().GetData(chapters.begin()->value->ChapterID);
        if (!chapter || !book->Segmentation.IncludesPlayer()) continue;
        const int left = SecondsUntil(book->RawEndTime);
        if (left == 0 || chapter->IgnoreQuickAccessBar() || !ValidateODL(chapter->BookTexture())) continue;
        events.Add({.Type = EventType::TicketedEvent,
            .BannerUrl = std::string(chapter->BookTexture()),
            .DeepLink = kLink + "ticketedEvent/" + book->ID,
            .EndTime = left,
            .Description = std::string(chapter->QABDesc())});
    }
}

void QuickAccessBarController::AddFactionBoss(Events& events, EventType type)
{
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    if (!boss || !boss->currentBossEvent || !boss->BossEventUnlocked()) return;
    const bool isScouting = type == EventType::ScoutMission;
    if (!(isScouting ? boss->InScoutMissionPhase() : boss->InBattleBossPhase())) return;
    events.Add({.Type = type,
        .BannerUrl = isScouting ? "UI/R53/Banner/Banner_ScoutMission" : "UI/R53/Banner/Banner_BossBattle",
        .DeepLink = kLink + "faction_boss/",
        .EndTime = SecondsUntil(isScouting ? boss->currentBossEvent->Phase2EndTime : boss->currentBossEvent->Phase3EndTime)});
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
    ICMultiplayerEvent::OnGetActiveBossEvent += Bind(this, &QuickAccessBarController::UpdateQAB);
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &QuickAccessBarController::OnShowHomeScreen));
}

void QuickAccessBarController::OnDestroyed()
{
    PVEManager_R46::OnPopulatePVEData_R46 -= Bind(this, &QuickAccessBarController::UpdateQAB);
    ICMultiplayerEvent::OnGetActiveBossEvent -= Bind(this, &QuickAccessBarController::UpdateQAB);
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

void QuickAccessBarController::OnShowHomeScreen(const Any& shown) { isOnHomeScreen = shown.Get<bool>(); }

void QuickAccessBarController::UpdateQAB()
{
    if (!isOnHomeScreen) return;
    GetObject().SetActive(false);
    GetObject().SetActive(true);
}

Routine QuickAccessBarController::UpdateFeaturedEventsAsync()
{
    co_await Until([] { return ChapterManager::Instance() && ChapterManager::Instance()->initDone; });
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

void QuickAccessBarController::UpdateFeaturedEvents()
{
    ChapterDataManager::Instance().UpdateTriggerLTT();
    featuredEvents.clear();
    for (EventType type : GetFeaturedEventTypeTypes()) {
        switch (type) {
        case EventType::TheRoad: AddTheRoad(featuredEvents); break;
        case EventType::LTT: break; // nothing is made for it any more
        case EventType::DailyMode:
        case EventType::LOLimitedTimeTourPVE: AddChapters(featuredEvents, type); break;
        case EventType::DailyShowdown:
        case EventType::LOShowdown: AddTournaments(featuredEvents, type); break;
        case EventType::LeagueTriggeredPVE: AddLeagueTours(featuredEvents); break;
        case EventType::FactionFeud: AddFeud(featuredEvents); break;
        case EventType::GautletBlitz: AddFightCards(featuredEvents); break;
        case EventType::TicketedEvent: AddTicketedBooks(featuredEvents); break;
        case EventType::ScoutMission:
        case EventType::BattleBoss: AddFactionBoss(featuredEvents, type); break;
        }
    }
    const int limit = MiscParams::Instance().QuickAccessBarLimit > 0 ? MiscParams::Instance().QuickAccessBarLimit : 5;
    if (featuredEvents.Count() > limit) featuredEvents.resize(size_t(limit));
    IntializeDots();
    if (currentEventIndex < 0) NextEvent();
    ShowEvent();
    isInitialize = true;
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
    if (DotSelected) DestroySoon(DotSelected);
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
    if (currentEventIndex < 0 || currentEventIndex >= featuredEvents.Count()) return;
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
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(event.BannerUrl, EventImage, Bind(this, &QuickAccessBarController::OnImageLoaded));
}

void QuickAccessBarController::OnImageLoaded(const Ptr<Texture>&)
{
    if (currentEventIndex < 0 || currentEventIndex >= featuredEvents.Count()) return;
    featuredEvents[size_t(currentEventIndex)].banner = EventImage->GetSprite();
    ShowTexts();
}

void QuickAccessBarController::ShowTexts()
{
    const FeaturedEventData& event = featuredEvents[size_t(currentEventIndex)];
    if (animator) animator->SetTrigger("DataLoaded");
    EventImage->SetComponentEnabled(true);
    Description->SetText(ZQXLocalization::Get(event.Description));
    timer->GetObject().SetActive(event.EndTime >= 1);
    if (event.EndTime >= 1) timer->StartCountDown(event.EndTime);
}

void QuickAccessBarController::StartEventLoop()
{
    eventLoop.Stop();
    if (isInitialize) eventLoop = StartRoutine(Loop());
}

Routine QuickAccessBarController::Loop()
{
    for (;;) {
        co_await Seconds(intervalTime);
        if (!NextEvent()) continue;
        if (animator) animator->SetTrigger("NextEvent");
        else ShowEvent();
    }
}

// ---- Touches

static bool IsGuided()
{
    return TutorialController::HasInstance() &&
           (TutorialController::Instance()->IsAnyTutorialActive() || !TutorialController::IsFTUEComplete());
}

void QuickAccessBarController::OnSwipe(float direction)
{
    if (IsGuided() || !(direction < 0 ? NextEvent() : PreviousEvent())) return;
    if (animator) animator->SetTrigger(direction < 0 ? "NextEvent" : "PreviousEvent");
    else ShowEvent();
    StartEventLoop();
}

void QuickAccessBarController::OnClick()
{
    if (IsGuided()) return;
    const bool isAnythingOn = currentEventIndex >= 0 && currentEventIndex < featuredEvents.Count();
    const FeaturedEventData event = isAnythingOn ? featuredEvents[size_t(currentEventIndex)] : FeaturedEventData{};
    if (!isAnythingOn || event.Type == EventType::TheRoad) {
        RoutineRunner::Run("THE_ROAD", GoToTheRoad());
    } else if (const Ref<DeepLinkManager>& links = DeepLinkManager::Instance()) {
        links->ClearTransition();
        links->HandleOnDeepLinkRequested(event.DeepLink, true);
    }
}

Routine QuickAccessBarController::GoToTheRoad()
{
    if (!BottomMenuController::Instance()->OnClickButton(MenuType::Career)) co_return;
    co_await Until([] { return !UIManager::Instance()->isScreenBusy; });
    co_await Until([] { return bool(UIManager::Instance()->TryGetScreen<CareerMenuController>()); });
    UIManager::Instance()->TryGetScreen<CareerMenuController>()->OnClickBattleNow();
}
