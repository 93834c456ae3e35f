#include "pvp/PVPOffensiveSSController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(PVPOffensiveSSController) {}

void PVPOffensiveSSController::Populate(SlotMode, bool) { NOT_BUILT(); }
void PVPOffensiveSSController::SetSelectedDefensiveSS(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
List<Ptr<WrestlerItem>> PVPOffensiveSSController::GetWrestlers() const
{
    NOT_BUILT();
    return {};
}

void PVPOffensiveSSController::Setup() { NOT_BUILT(); }
