#include "pvp/PVPOffensiveSSController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(PVPOffensiveSSController) {}

void PVPOffensiveSSController::Populate(SlotMode, bool) { NOT_BUILT(); }
void PVPOffensiveSSController::SetSelectedDefensiveSS(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
void PVPOffensiveSSController::OnBookButtonPressed(int) { NOT_BUILT(); }
List<Ptr<WrestlerItem>> PVPOffensiveSSController::GetWrestlers() const
{
    NOT_BUILT();
    return {};
}

void PVPOffensiveSSController::Setup() { NOT_BUILT(); }

List<Ptr<WrestlerItem>> PVPOffensiveSSController::GetPVPOpponentWrestlers() const
{
    NOT_BUILT();
    return {};
}
bool PVPOffensiveSSController::CanSwapSSOrder() const
{
    NOT_BUILT();
    return false;
}
void PVPOffensiveSSController::SwapSSOrder() { NOT_BUILT(); }
Ptr<WrestlerItem> PVPOffensiveSSController::GetCurrentExcludedSS() const
{
    NOT_BUILT();
    return nullptr;
}
std::string PVPOffensiveSSController::GetCurrentSSID() const
{
    NOT_BUILT();
    return {};
}
List<std::string> PVPOffensiveSSController::GetCurrentRequirement() const
{
    NOT_BUILT();
    return {};
}
void PVPOffensiveSSController::UpdateRPSFX() { NOT_BUILT(); }
