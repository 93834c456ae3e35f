#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::PopulateConsumableSlotsOnHud() { NOT_BUILT(); }
void BattleHudControllerUI_R50::OnClickConsumables() { NOT_BUILT(); }
void BattleHudControllerUI_R50::UseConsumablePopup(int slot) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UseCurrentComsumable() { NOT_BUILT(); }
bool BattleHudControllerUI_R50::UseConsumableCallback(int messageType)
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::OnTriggerUseComsumable(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::OnTriggerUseComsumable(int slot, Completion<> done)
{
    NOT_BUILT();
    done();
}
Routine BattleHudControllerUI_R50::TriggerUseConsumableCo(int slot, Completion<> done)
{
    NOT_BUILT();
    return nullptr;
}
Routine BattleHudControllerUI_R50::TriggerConsumableUseAnim(int slot, Completion<> done)
{
    NOT_BUILT();
    return nullptr;
}
