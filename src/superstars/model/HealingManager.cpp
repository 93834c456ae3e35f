#include "superstars/model/HealingManager.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(HealingManager) { SCENE("FrontEndScene"); }

int HealingManager::GetTotalNumHealthPacksRequiredForFullHP(WrestlerItem&)
{
    NOT_BUILT();
    return 0;
}
int HealingManager::GetNumHealthPacksNeedingToBePurchasedForFullHP(WrestlerItem&, int) { return 0; }
int HealingManager::GetHCAmountRequiredForFullHP(WrestlerItem&, int) { return 0; }
bool HealingManager::CanAffordMaxHeal(WrestlerItem&) { return true; }
void HealingManager::HealWrestlerWithHealthPacks(const Ptr<WrestlerItem>&, MessageCallback) { NOT_BUILT(); }
void HealingManager::HealWrestlerWithHealthPacksAndHardCurrency(const Ptr<WrestlerItem>&, MessageCallback) { NOT_BUILT(); }
void HealingManager::HealWrestlerListWithHealthPacks(const List<Ptr<WrestlerItem>>&, MessageCallback) { NOT_BUILT(); }
void HealingManager::HealWrestlerListWithHealthPacksAndHardCurrency(const List<Ptr<WrestlerItem>>&, MessageCallback) { NOT_BUILT(); }
