#include "factions/expeditions/BonusObjectiveTiers.h"

#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerItem.h"

List<Ptr<WrestlerItem>> BonusObjectiveTiers::GetAutorFillWrestlers(const List<Ptr<WrestlerItem>>&) const
{
    NOT_BUILT();
    return {};
}
int BonusObjectiveTiers::GetTier(const List<Ptr<WrestlerItem>>&) const
{
    NOT_BUILT();
    return 0;
}
Ptr<BonusObjectiveTiers> FactionMissionBonusObjectiveManager::GetBo(int)
{
    NOT_BUILT();
    return nullptr;
}
