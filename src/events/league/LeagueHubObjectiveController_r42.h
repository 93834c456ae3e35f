#pragma once
#include "engine/core/List.h"
#include "ui/lists/ScrollerController.h"

class LeagueInfoContainerUI_r42;
class LeagueObjective;
class LeagueObjectiveTileData_r42;
class LeagueTabController_r42;
class PlayerLeague;
class PlayerLeagueData;
class Text;

// Below the way through the leagues: what the league in the middle asks for, or what one to come will open and give.
class LeagueHubObjectiveController_r42 : public Component {
    COMPONENT(LeagueHubObjectiveController_r42, Component)
public:
    void PopulateCurrentLeague(PlayerLeague& league, const Ref<LeagueTabController_r42>& page);
    // Without objectives they are those of the row, all of them claimed.
    void Populate(const Ptr<PlayerLeagueData>& league, int playerLevel, const Ref<LeagueTabController_r42>& page,
        const List<Ptr<LeagueObjective>>* objectives = nullptr);
    int GetCompletedObjectiveCount() const;

    Ref<ScrollerController> scrollerControl;

private:
    void DoSortObjective();
    void PopulateScrollView(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject> object);

    List<Ptr<LeagueObjectiveTileData_r42>> scrollerDataList;

    // ---- Template
    Ref<LeagueInfoContainerUI_r42> leagueInfoContainer;
    Ref<SceneObject> leagueObjectiveGroup, completedObjectiveGroup;
    Ref<SceneObject> allDoneGroup; // behind the last league there is none to rise into
    Ref<Text> textCompleteRank;
};
