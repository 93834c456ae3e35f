#include "events/league/LeagueTabController_r42.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "engine/system/Clock.h"
#include "engine/ui/Layout.h"
#include "events/league/LeagueHub_r42.h"
#include "events/league/LeagueHubObjectiveController_r42.h"
#include "events/league/LeagueTileUI_r42.h"
#include "events/league/LeagueUpRewardController.h"
#include "events/league/PlayerLeagueData.h"
#include "events/league/ScrollRectLeagueHub_r42.h"
#include "events/SeasonEvents.h"
#include "tutorial/TutorialEvent.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ScrollRectLeagueHub_r42) {}
DESCRIBE(LeagueTabController_r42) { FIELDS(scrollerControl, scrollRect, objectiveController_R42) }

// ---- News

void LeagueTabController_r42::OnCreated()
{
    scrollerControl->myScroller->cellViewVisibilityChanged += Bind(this, &LeagueTabController_r42::UpdateCellViewLayout);
    scrollRect->onEndDrag += Bind(this, &LeagueTabController_r42::OnEndDrag);
}
void LeagueTabController_r42::OnEnabled()
{
    using This = LeagueTabController_r42;
    Follow(this, ICMultiplayerEvent::onLeagueDataUpdated, &This::UpdateSelectedLeague);
    Follow(this, ICMultiplayerEvent::onLeagueUp, &This::TriggerLeagueUpMoment);
    Follow(this, TutorialEvent::onDisableLeagueRewardScroller, &This::DisableLeagueRewardScroller);
    Follow(this, TutorialEvent::onEnableLeagueRewardScroller, &This::EnableLeagueRewardScroller);
    Follow(this, TutorialEvent::onDisableLeagueObjectiveScroller, &This::DisableLeagueObjectiveScroller);
    Follow(this, TutorialEvent::onEnableLeagueObjectiveScroller, &This::EnableLeagueObjectiveScroller);
}
void LeagueTabController_r42::OnDisabled() { m_scrolling.Stop(); }

void LeagueTabController_r42::DisableLeagueRewardScroller() { scrollRect->SetComponentEnabled(false); }
void LeagueTabController_r42::EnableLeagueRewardScroller() { scrollRect->SetComponentEnabled(true); }
void LeagueTabController_r42::DisableLeagueObjectiveScroller()
{
    objectiveController_R42->scrollerControl->myScroller->GetScrollView()->SetComponentEnabled(false);
}
void LeagueTabController_r42::EnableLeagueObjectiveScroller()
{
    objectiveController_R42->scrollerControl->myScroller->GetScrollView()->SetComponentEnabled(true);
}

void LeagueTabController_r42::UpdateSelectedLeague()
{
    if (!selectedLeagueTileData) return;
    if (selectedLeagueTileData->leagueData->Level != playerLeagueManager->CurrentLeagueLevel()) return UpdateUI();
    ShowObjectives();
    selectedLeagueTileData->UpdatedCompletedObjCount(CountClaimed());
    scrollerControl->Refresh();
    HighLightSelectedCell();
    selectedLeagueTileData->UpdatedCompletedObjCount(CountClaimed()); // its tile has told the change
}

void LeagueTabController_r42::TriggerLeagueUpMoment(int)
{
    if (leagueHub) leagueHub->isLeagueUp = true;
    LeagueUpRewardController::Celebrate(leagueHub);
}

// ---- Showing

void LeagueTabController_r42::Populate(const Ref<UITabManager>& tabs, const Ref<LeagueHub_r42>& hub)
{
    tabManager = tabs;
    leagueHub = hub;
    playerLeagueManager = PlayerInfoScript::Resources().GetPlayerLeagueManager();
    Layout::Rebuild(*GetObject().GetParent()); // the page has only now been switched on
    // So much room that the first and the last league can stand in the middle, too.
    RecyclingList& track = *scrollerControl->myScroller;
    const float side = (track.GetViewSize() - scrollerControl->GetTileSize().x) / 2;
    track.SetPadding({.left = side, .right = side});
    UpdateUI();
}

int LeagueTabController_r42::CountClaimed() const
{
    int claimed = 0;
    for (const Ptr<LeagueObjective>& objective : playerLeagueManager->currentPlayerLeague->ObjectiveList())
        claimed += objective->state == LeagueObjectiveState::Claimed;
    return claimed;
}

void LeagueTabController_r42::UpdateUI()
{
    const int present = playerLeagueManager->CurrentLeagueLevel(),
              total = playerLeagueManager->currentPlayerLeague->ObjectiveList().Count();
    scrollerDataList.clear();
    selectedLeagueTileData = nullptr;
    for (const Ptr<PlayerLeagueData>& league : PlayerLeagueDataManager::Instance().GetDatabase()) {
        const auto tile = New<LeagueTileData_r42>();
        tile->leagueData = league;
        tile->completedObjectiveCount = tile->lastCompletedObjectiveCount = league->Level == present ? CountClaimed() : total;
        tile->totalObjectiveCount = total;
        tile->currentLeagueLevel = present;
        tile->DataPopulateCallback = Bind(this, &LeagueTabController_r42::PopulateScrollView);
        scrollerDataList.Add(tile);
        if (league->Level == present) selectedLeagueTileData = tile;
    }
    m_scrolling.Stop();
    scrollerControl->SetData(scrollerDataList);
    scrollerControl->Reset(/*keepPosition=*/true);
    if (selectedLeagueTileData) SetScrollerPosByLeagueTile(selectedLeagueTileData);
}

void LeagueTabController_r42::ShowObjectives()
{
    const int present = playerLeagueManager->CurrentLeagueLevel();
    if (selectedLeagueTileData->leagueData->Level == present)
        objectiveController_R42->PopulateCurrentLeague(*playerLeagueManager->currentPlayerLeague, this);
    else objectiveController_R42->Populate(selectedLeagueTileData->leagueData, present, this);
}

// ---- The way through the leagues

float LeagueTabController_r42::PlaceOf(const LeagueTileData_r42& tile) const
{
    const float step = scrollerControl->GetTileSize().x + scrollerControl->myScroller->GetSpacing();
    return step * float(tile.leagueData->Level - 1);
}

void LeagueTabController_r42::CenterLeagueTile(const Ref<LeagueTileUI_r42>& tile) { SetScrollerPosByLeagueTile(tile->leagueTileData); }

void LeagueTabController_r42::SetScrollerPosByLeagueTile(const Ptr<LeagueTileData_r42>& tile, Callback<> done)
{
    if (m_scrolling) return;
    selectedLeagueTileData = tile;
    HighLightSelectedCell();
    ShowObjectives();
    m_scrolling = StartRoutine(ScrollToPos(PlaceOf(*tile), std::move(done)));
}

Routine LeagueTabController_r42::ScrollToPos(float position, Callback<> done)
{
    constexpr float kLeft = 0.8f, kFramesPerSecond = 60, kArrived = 2; // of the way after a frame
    const float target = std::clamp(position, 0.0f, std::max(scrollerControl->myScroller->GetScrollSize(), 0.0f));
    while (std::abs(target - scrollerControl->GetScrollerPos()) > kArrived) {
        const float at = scrollerControl->GetScrollerPos();
        scrollerControl->SetScrollerPos(at + (target - at) * (1 - std::pow(kLeft, kFramesPerSecond * Clock::GameDelta())));
        co_await NextFrame();
    }
    scrollerControl->SetScrollerPos(target);
    if (done) done();
}

void LeagueTabController_r42::OnEndDrag(PointerEvent&, Vector2)
{
    if (PlayerInfoScript::State().ActiveTutorialState) return;
    m_centering.Stop();
    m_centering = StartRoutine(CenterNearest());
}
Routine LeagueTabController_r42::CenterNearest()
{
    co_await Seconds(0.5);
    const float position = scrollerControl->GetScrollerPos();
    Ptr<LeagueTileData_r42> nearest;
    for (const Ptr<LeagueTileData_r42>& tile : scrollerDataList)
        if (!nearest || std::abs(PlaceOf(*tile) - position) < std::abs(PlaceOf(*nearest) - position)) nearest = tile;
    if (nearest) SetScrollerPosByLeagueTile(nearest);
}

void LeagueTabController_r42::HighLightSelectedCell()
{
    for (const Ref<RecyclingCell>& cell : scrollerControl->myScroller->GetActiveCells()) UpdateCellViewLayout(cell);
}
void LeagueTabController_r42::UpdateCellViewLayout(const Ref<RecyclingCell>& cell)
{
    const Ref<LeagueTileUI_r42> tile = cell->active ? cell->GetComponent<LeagueTileUI_r42>() : nullptr;
    if (tile && selectedLeagueTileData) tile->OnUpdateSelectState(selectedLeagueTileData->leagueData->Level);
}
void LeagueTabController_r42::PopulateScrollView(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object)
{
    if (const Ref<LeagueTileUI_r42> tile = object->GetComponent<LeagueTileUI_r42>()) tile->Populate(As<LeagueTileData_r42>(row), this);
}
