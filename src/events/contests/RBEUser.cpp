#include "events/contests/RBEUser.h"

#include "engine/core/NotBuilt.h"

Ptr<RBEMilestoneEntry> RBEUser::GetMilestoneEntry(int)
{
    NOT_BUILT();
    return nullptr;
}
List<Ptr<RBEMilestoneEntry>> RBEUser::GetMileStoneEntries()
{
    NOT_BUILT();
    return {};
}
int RBEUser::GetPMAttemptCount(std::string_view) const
{
    NOT_BUILT();
    return 0;
}
void RBEUser::AddClaimableMilestone(const Ptr<RBEMilestoneEntry>&) { NOT_BUILT(); }
