#include "events/contests/RBEEventListController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/ScrollView.h"
#include "events/contests/ContestAccess.h"
#include "events/contests/ContestRow.h"
#include "events/contests/EventRequests.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventTile_R44.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/SeasonEvents.h"
#include "factions/home/HealthyFactionPopup_R43.h"
#include "net/RequestBuilder.h"
#include "social/InAppMessageManager.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialObject.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static constexpr const char* kScreen = "frontEnd_rbe_event_list";
static constexpr const char* kLesson = "NewContestR44";

DESCRIBE(RBEEventListController)
{
    TEMPLATE("Prefabs/frontEnd_rbe_event_list");
    FIELDS(mMultiScroller, noRBEGroup, eventListBG)
    OPTIONAL_FIELDS(loading)
}
static const ScreenFacts s_facts(kScreen, {.menus = {MenuType::RBEEvent}});

// ---- Which contests

static bool ConcernsPlayer(const Ptr<RBEEventData>& event)
{
    const RBEManager& contests = *RBEManager::Instance();
    if (event->IsFeederRBE() || event->HiddenTime < TFUtils::ServerTimeUtc()) return false;
    if (contests.GetRBEUser(event->ID) || contests.IsFactionRBENotJoined(*event)) return true;
    return contests.IsUpcomingRBE(event->ID) && event->EventStatus() == RBE_STATUS::UPCOMING;
}

List<Ptr<RBEEventData>> RBEEventListController::GetListRBEShowInContest()
{
    List<Ptr<RBEEventData>> events = RBEManager::Instance()->lastRBEEvents;
    events.RemoveIf([](const Ptr<RBEEventData>& event) { return !ConcernsPlayer(event); });
    StableSort(events, [](const Ptr<RBEEventData>& a, const Ptr<RBEEventData>& b) {
        const RBE_STATUS first = a->EventStatus(), second = b->EventStatus();
        return first != second ? first < second : a->SortingOrder < b->SortingOrder;
    });
    // The lesson for newcomers needs a wrapper at the top.
    const int wrapper = NeedShowRBETutorital() ? events.FindIndex([](const Ptr<RBEEventData>& event) { return event->HasFeeder(); }) : 0;
    if (wrapper > 0) std::swap(events[0], events[size_t(wrapper)]);
    return events;
}

bool RBEEventListController::NeedShowRBETutorital()
{
    return TutorialController::HasInstance() && !TutorialController::Instance()->IsBlockComplete(kLesson);
}

void RBEEventListController::OnOpenEvent(const Ptr<RBEEventData>& event)
{
    RBEManager::Instance()->currentEvent = event;
    UIManager::Instance()->QueuePush("frontEnd_rbe_event_info_r44", New<ScreenInfo>(ScreenInfo{{"Event", event}}));
}

// ---- The list

void RBEEventListController::Setup()
{
    constexpr int kOrder = 51;
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->SetSortingOrderForNewRBEBottomLogic(&GetObject(), kOrder);
}

Routine RBEEventListController::PushRoutine(Ptr<ScreenInfo> info)
{
    InputLock::ForceUnlock();
    AskForContests();
    PopulateRBEList(/*keepPos*/ false);
    if (const Ref<InAppMessageManager> messages = InAppMessageManager::Instance()) messages->TriggerMessage("CONTEST");
    return UIScreen::PushRoutine(std::move(info));
}

// Some may have begun since the page was last open. A lost answer is no reason to say that there are none.
void RBEEventListController::AskForContests()
{
    if (std::exchange(m_isAsking, true)) return;
    const auto answered = [](RBEEventListController& self, bool success, const Value&) {
        self.m_isAsking = !success;
        if (!success) self.StartRoutine(self.AskAgain());
        self.OnRefresh();
    };
    Multiplayer::GetRulesBasedEventsProgress(Bind(this, answered))->AlsoIfLost()->Execute();
}
Routine RBEEventListController::AskAgain()
{
    co_await Seconds(5);
    m_isAsking = false;
    AskForContests();
}

void RBEEventListController::OnFrame()
{
    // To read the news has taken up its frame, so the rows follow in the next one.
    if (std::exchange(m_isDue, std::exchange(m_isStale, false))) PopulateRBEList(/*keepPos*/ true);
}

void RBEEventListController::OnFocus()
{
    OnRefresh();
    UIScreen::OnFocus();
}

void RBEEventListController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onRefreshRBEProgress, &RBEEventListController::OnRefresh);
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->SaveLaseRBEDataCache();
}
void RBEEventListController::OnDisabled()
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->SaveLaseRBEDataCache();
}

static const char* TileFor(RBE_STATUS status)
{
    return status == RBE_STATUS::RUNING     ? "frontEnd_rbe_runing_tile"
           : status == RBE_STATUS::UPCOMING ? "frontEnd_rbe_upcoming_tile"
                                            : "frontEnd_rbe_ended_tile";
}

void RBEEventListController::PopulateRBEList(bool keepPos)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    List<Ptr<ScrollerDataBase>> rows;
    const List<Ptr<RBEEventData>> events = GetListRBEShowInContest();
    const bool teaches =
        NeedShowRBETutorital() && !events.empty() && events[0]->HasFeeder() && events[0]->EventStatus() == RBE_STATUS::RUNING;
    m_taughtEvent = teaches ? events[0] : nullptr;
    bool isAnyOver = false;
    for (const Ptr<RBEEventData>& event : events) {
        const RBE_STATUS status = event->EventStatus();
        const bool isOver = status != RBE_STATUS::RUNING && status != RBE_STATUS::UPCOMING;
        if (isOver && !std::exchange(isAnyOver, true)) rows.Add(New<ContestRow>("frontEnd_rbe_ended_title", [](SceneObject&) {}));
        const bool isNew = badges && badges->CheckBadgeRBEBanner(*event);
        rows.Add(New<ContestRow>(TileFor(status), [self = Ref(this), event, isNew](SceneObject& cell) {
            const Ref<RBEEventTile_R44> tile = cell.GetComponent<RBEEventTile_R44>();
            if (!tile) return;
            tile->Populate(event, &RBEEventListController::OnOpenEvent, {.showBadge = isNew, .showGrandPrize = true});
            if (self) self->NoteWrapper(tile);
        }));
    }
    Switch(noRBEGroup, rows.empty() && !m_isAsking);
    Switch(loading, rows.empty() && m_isAsking);
    Switch(eventListBG, !rows.empty());
    mMultiScroller->SetData(rows);
    mMultiScroller->Reset(keepPos);
    RBEManager::Instance()->news.onBroadCastingChecked = [](bool hasTold) {
        const bool isHere = bool(As<RBEEventListController>(UIManager::Instance()->TopScreen()));
        if (!hasTold && isHere) HealthyFactionPopup_R43::ShowIfDue();
    };
    if (!rows.empty() && !TriggerNewContestTutorial()) RBEManager::Instance()->CheckRBEBroadcastingPopup();
    if (badges) badges->DispatchRBEBadgeChanged(int(RBETarget::All));
}

Ref<RBEEventTile_R44> RBEEventListController::GetEventTileR44(std::string_view eventId) const
{
    for (const Ref<SceneObject>& cell : mMultiScroller->GetActiveCells())
        if (const Ref<RBEEventTile_R44> tile = cell->GetComponent<RBEEventTile_R44>(); tile && tile->EventData()->ID == eventId)
            return tile;
    return nullptr;
}

// ---- The lesson for newcomers, which finds its tile by name

void RBEEventListController::NoteWrapper(const Ref<RBEEventTile_R44>& tile)
{
    const bool isWrapper = tile->EventData() == m_taughtEvent;
    tile->GetObject().SetName(isWrapper ? "UI_RBE_Tile_R44_Running_Wrapper" : "frontEnd_rbe_runing_tile");
    if (isWrapper) {
        firstWrapper = tile;
        return;
    }
    if (firstWrapper == tile) firstWrapper = nullptr; // the list was filled anew, and this cell shows another contest
    if (const Ref<TutorialObject> target = tile->GetComponent<TutorialObject>()) DestroySoon(target);
}

bool RBEEventListController::TriggerNewContestTutorial()
{
    if (!firstWrapper || !NeedShowRBETutorital()) return false;
    const RBEEventData& event = *firstWrapper->EventData();
    if (NeedsFaction(event) || RBEManager::IsVIPLock(event) || !RBEManager::Instance()->GetRBEUser(event.ID)) return false;
    TutorialController::Instance()->StartTutorialBlock(kLesson);
    SetScrollActive(false);
    return true;
}

void RBEEventListController::SetScrollActive(bool active)
{
    if (const Ref<ScrollView> view = mMultiScroller->GetComponent<ScrollView>()) view->vertical = active;
}
