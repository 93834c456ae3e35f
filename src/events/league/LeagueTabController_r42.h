#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "ui/lists/ScrollerController.h"

class LeagueHub_r42;
class LeagueHubObjectiveController_r42;
class LeagueTileData_r42;
class LeagueTileUI_r42;
class PlayerLeagueManager;
struct PointerEvent;
class ScrollRectLeagueHub_r42;
class UITabManager;

// The hub's page of the league: the way through all of them, one in its middle, and below it what that one asks for.
class LeagueTabController_r42 : public Component {
    COMPONENT(LeagueTabController_r42, Component)
public:
    void Populate(const Ref<UITabManager>& tabs, const Ref<LeagueHub_r42>& hub); // each time that the page opens
    void CenterLeagueTile(const Ref<LeagueTileUI_r42>& tile);
    void SetScrollerPosByLeagueTile(const Ptr<LeagueTileData_r42>& tile, Callback<> done = nullptr);
    bool IsScrolling() const { return bool(m_scrolling); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    Ref<UITabManager> tabManager;
    Ref<LeagueHub_r42> leagueHub;
    Ref<ScrollerController> scrollerControl;
    Ref<LeagueHubObjectiveController_r42> objectiveController_R42;

private:
    void UpdateUI();
    void ShowObjectives();
    int CountClaimed() const;
    Routine ScrollToPos(float position, Callback<> done);
    Routine CenterNearest();
    void HighLightSelectedCell();
    void UpdateCellViewLayout(const Ref<RecyclingCell>& cell);
    void PopulateScrollView(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject> object);
    float PlaceOf(const LeagueTileData_r42& tile) const;

    void UpdateSelectedLeague();
    void TriggerLeagueUpMoment(int level);
    void OnEndDrag(PointerEvent& event, Vector2 speed);
    void DisableLeagueRewardScroller();
    void EnableLeagueRewardScroller();
    void DisableLeagueObjectiveScroller();
    void EnableLeagueObjectiveScroller();

    Ptr<PlayerLeagueManager> playerLeagueManager;
    List<Ptr<LeagueTileData_r42>> scrollerDataList;
    Ptr<LeagueTileData_r42> selectedLeagueTileData; // in the middle
    RoutineHandle m_scrolling, m_centering;

    // ---- Template
    Ref<ScrollRectLeagueHub_r42> scrollRect;
};
