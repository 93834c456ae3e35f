#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::StartHealthCountdown() { NOT_BUILT(); }
void BattleHudControllerUI_R50::EndHealthCountdown() { NOT_BUILT(); }
void BattleHudControllerUI_R50::HideHealthBar(int slot) { NOT_BUILT(); }
bool BattleHudControllerUI_R50::UpdateHealthCountdownVip(int countVip, bool skipVipAnim)
{
    NOT_BUILT();
    return {};
}
Routine BattleHudControllerUI_R50::UpdateHealthCountdownVipRoutine()
{
    NOT_BUILT();
    return nullptr;
}
bool BattleHudControllerUI_R50::AreHeroPortraitsBusy() const
{
    NOT_BUILT();
    return {};
}
int BattleHudControllerUI_R50::GetNextHealthCountdownLootIconIndex() const
{
    NOT_BUILT();
    return {};
}
int BattleHudControllerUI_R50::GetNextHealthCountdownLootIconIndexVip() const
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::LaunchFXForLootIcon(const Ref<Transform>& source, int index, const Ptr<PlayerState>& attacker) { NOT_BUILT(); }
void BattleHudControllerUI_R50::LaunchFXForLootIconVip(const Ref<Transform>& source, int index, const Ptr<PlayerState>& attacker) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateSpawnLootGems_R50(const std::string& data, const List<Cell>& cells, const List<Cell>& vipCells) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowFailMark(int slot, int failNotchCount) { NOT_BUILT(); }
