#include "events/contests/RBEUser.h"

#include "engine/core/NotBuilt.h"
#include "events/contests/RBEMilestoneData.h"

Ptr<RBEMilestoneEntry> RBEUser::GetMilestoneEntry(int score)
{
    Ptr<RBEMilestoneEntry> reached;
    for (const Ptr<RBEMilestoneEntry>& step : GetMileStoneEntries()) {
        if (step->MilestonePoint > score) break;
        reached = step;
    }
    return reached;
}
List<Ptr<RBEMilestoneEntry>> RBEUser::GetMileStoneEntries()
{
    return MilestoneReward ? MilestoneReward->GetMileStoneEntriesByLeague(joinedLeagueLevel) : List<Ptr<RBEMilestoneEntry>>();
}
int RBEUser::GetPMAttemptCount(std::string_view) const
{
    NOT_BUILT();
    return 0;
}
void RBEUser::AddClaimableMilestone(const Ptr<RBEMilestoneEntry>&) { NOT_BUILT(); }
