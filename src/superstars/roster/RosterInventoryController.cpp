#include "superstars/roster/RosterInventoryController.h"

#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerComparer.h"

DESCRIBE(RosterInventoryController) {}

RosterInventoryController::TabMode RosterInventoryController::GetTabMode() const
{
    NOT_BUILT(); // tag matches have their own
    return mTabMode;
}
void RosterInventoryController::FlagForFullRefresh() { NOT_BUILT(); }
void RosterInventoryController::UpdateTitleTabBadge() { NOT_BUILT(); }
void RosterInventoryController::SortRefreshRoster() { NOT_BUILT(); }
void RosterInventoryController::UpdateEnforcerScroll() { NOT_BUILT(); }
Map<std::string, std::string> RosterInventoryController::GetAvailableWrestlerListInLoot()
{
    NOT_BUILT();
    return {};
}
SortTypeEnum RosterInventoryController::GetPrimarySort() const
{
    NOT_BUILT();
    return SortTypeEnum::Talent;
}
bool RosterInventoryController::IsWrestlerViewed(std::string_view) const
{
    NOT_BUILT();
    return true;
}
void RosterInventoryController::AddWrestlerAsViewed(std::string_view) { NOT_BUILT(); }
Ref<RectTransform> RosterInventoryController::GetScrollerRectTransform() const
{
    NOT_BUILT();
    return nullptr;
}
