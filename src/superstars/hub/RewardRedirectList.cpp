#include "superstars/hub/RewardRedirectList.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RewardRedirectList) {}

int RewardRedirectList::Populate(const std::string&, float, const Ptr<WrestlerItem>&, bool, bool, bool)
{
    NOT_BUILT();
    return 0;
}
void RewardRedirectList::CleanTiles() { NOT_BUILT(); }
int RewardRedirectList::GetChildCount() const
{
    NOT_BUILT();
    return 0;
}
void RewardRedirectList::UpdateScrollerEnableStatus() { NOT_BUILT(); }
