#include "superstars/hub/RosterSuperstarDetailsController.h"

#include "app/profile/inventory/InventoryTileScript.h"
#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/ScreenInfo.h"

DESCRIBE(RosterSuperstarDetailsController) {}

void RosterSuperstarDetailsController::Populate(Ptr<ScreenInfo>) { NOT_BUILT(); }
void RosterSuperstarDetailsController::Populate(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
void RosterSuperstarDetailsController::UpdateTokenAmounts() { NOT_BUILT(); }
void RosterSuperstarDetailsController::ReUpdateFillStarTab() { NOT_BUILT(); }
bool RosterSuperstarDetailsController::IsClickedOnImproveTab() const
{
    NOT_BUILT();
    return false;
}
bool RosterSuperstarDetailsController::IsClickedOnFillStarTab() const
{
    NOT_BUILT();
    return false;
}
bool RosterSuperstarDetailsController::IsClickedOnEnhanceTab() const
{
    NOT_BUILT();
    return false;
}
void RosterSuperstarDetailsController::ShowBottomSection(bool) { NOT_BUILT(); }
bool RosterSuperstarDetailsController::CanBulkLevelUp() const
{
    NOT_BUILT();
    return false;
}
List<Ref<SceneObject>> RosterSuperstarDetailsController::GetDuplicatedTokenObj() const
{
    NOT_BUILT();
    return {};
}
void RosterSuperstarDetailsController::UpdateRosterInventoryController() { NOT_BUILT(); }
void RosterSuperstarDetailsController::EvoWrestlerFromConversionPopup(
    const Ptr<WrestlerItem>&, const Map<std::string, int>&, const Map<Ptr<WrestlerItem>, int>&)
{
    NOT_BUILT();
}
void RosterSuperstarDetailsController::OnClickConvert() { NOT_BUILT(); }
