#include "events/league/LeagueHubObjectiveController_r42.h"

#include "app/profile/PlayerLeague.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "events/league/LeagueInfoContainerUI_r42.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/league/LeagueObjectiveTileUI_r42.h"
#include "events/league/PlayerLeagueData.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(LeagueHubObjectiveController_r42)
{
    FIELDS(scrollerControl, leagueInfoContainer, leagueObjectiveGroup, textCompleteRank)
    OPTIONAL_FIELDS(completedObjectiveGroup, allDoneGroup)
}

void LeagueHubObjectiveController_r42::PopulateCurrentLeague(PlayerLeague& league, const Ref<LeagueTabController_r42>& page)
{
    if (league.Form) Populate(league.Form, league.Form->Level, page, &league.ObjectiveList());
}

void LeagueHubObjectiveController_r42::Populate(const Ptr<PlayerLeagueData>& league, int playerLevel,
    const Ref<LeagueTabController_r42>& page, const List<Ptr<LeagueObjective>>* objectives)
{
    const bool isAhead = league->Level > playerLevel;
    Switch(completedObjectiveGroup, league->Level < playerLevel);
    Switch(leagueInfoContainer, isAhead);
    Switch(leagueObjectiveGroup, !isAhead);
    Switch(textCompleteRank, isAhead && league->Level > 1);
    if (isAhead) {
        Write(textCompleteRank, ZQXLocalization::Fill("!!R42_COMPLETE_RANK_TO_ACCESS", league->Level - 1));
        return leagueInfoContainer->Populate(league);
    }
    List<Ptr<LeagueObjective>> shown;
    if (objectives) shown = *objectives;
    else
        for (const Ptr<LeagueObjectiveData>& row : league->GetLeagueObjectiveDatas())
            shown.Add(New<LeagueObjective>(row, row->ReqAmount, LeagueObjectiveState::Claimed));
    scrollerDataList.clear();
    for (const Ptr<LeagueObjective>& objective : shown) {
        if (!objective->Form) continue;
        const auto row = New<LeagueObjectiveTileData_r42>();
        row->objectiveData = objective;
        row->leagueTab = page;
        row->DataPopulateCallback = Bind(this, &LeagueHubObjectiveController_r42::PopulateScrollView);
        scrollerDataList.Add(row);
    }
    DoSortObjective();
    const bool isLast = !PlayerLeagueDataManager::Instance().GetData(std::to_string(league->Level + 1));
    Switch(allDoneGroup, isLast && GetCompletedObjectiveCount() == scrollerDataList.Count());
}

static bool IsClaimed(const Ptr<LeagueObjectiveTileData_r42>& row) { return row->objectiveData->state == LeagueObjectiveState::Claimed; }

void LeagueHubObjectiveController_r42::DoSortObjective()
{
    StableSort(scrollerDataList, [](const auto& a, const auto& b) { return IsClaimed(a) < IsClaimed(b); });
    scrollerControl->SetData(scrollerDataList);
    scrollerControl->Reset();
}

int LeagueHubObjectiveController_r42::GetCompletedObjectiveCount() const
{
    return int(std::ranges::count_if(scrollerDataList, &IsClaimed));
}

void LeagueHubObjectiveController_r42::PopulateScrollView(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object)
{
    if (const Ref<LeagueObjectiveTileUI_r42> tile = object->GetComponent<LeagueObjectiveTileUI_r42>())
        tile->Populate(static_cast<const LeagueObjectiveTileData_r42&>(*row));
}
