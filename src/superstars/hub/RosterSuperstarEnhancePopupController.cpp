#include "superstars/hub/RosterSuperstarEnhancePopupController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RosterSuperstarEnhancePopupController) {}

List<Ptr<EnhanceInfo>> RosterSuperstarEnhancePopupController::GetSSEnhanceInfoAtNextRarity(const Ptr<WrestlerItem>&)
{
    NOT_BUILT();
    return {};
}
void RosterSuperstarEnhancePopupController::OpenEnhancePopup(const Ptr<WrestlerItem>&, const List<Ptr<EnhanceInfo>>&) { NOT_BUILT(); }
