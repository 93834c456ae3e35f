#include "battle/fight/StrikeExclusionScript.h"

#include "battle/fight/WrestlerFightController_R50.h"

DESCRIBE(StrikeVariationItem) { FIELDS(name, tier, var, type) }
DESCRIBE(StrikeExclusionScript) { FIELDS(exclusion_list) }

static int CountOf(int tier)
{
    const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance();
    return fight && tier >= 0 && tier < fight->ComboVariationCount.Count() ? fight->ComboVariationCount[size_t(tier)] : 0;
}

bool StrikeExclusionScript::isExclusionTypeValid(int index, int idleState) const
{
    if (idleState < 0 || index < 0 || index >= exclusion_list.Count()) return false;
    const exclusion_type place = idleState < 2 ? exclusion_type::stand : idleState < 4 ? exclusion_type::corner : exclusion_type::ground;
    return exclusion_list[size_t(index)].type == place;
}

bool StrikeExclusionScript::isVarInExclusionList(int tier, int var, int idleState) const
{
    for (int i = 0; i < exclusion_list.Count(); i++) {
        const StrikeVariationItem& item = exclusion_list[size_t(i)];
        if (item.tier == tier && item.var == var && isExclusionTypeValid(i, idleState)) return true;
    }
    return false;
}

bool StrikeExclusionScript::isExclusionListFull(int tier, int, int idleState) const
{
    for (int var = 1; var < CountOf(tier); var++)
        if (!isVarInExclusionList(tier, var, idleState)) return false;
    return true;
}

int StrikeExclusionScript::ProcessExclusionList(int tier, int var, int idleState) const
{
    if (!isVarInExclusionList(tier, var, idleState)) return var;
    for (int other = 1; other < CountOf(tier); other++)
        if (!isVarInExclusionList(tier, other, idleState)) return other;
    return var;
}
