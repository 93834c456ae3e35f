#include "gacha/loot/SBGGachaTileScript_r29.h"

#include "engine/core/NotBuilt.h"
#include "gacha/loot/GachaTileData.h"

DESCRIBE(SBGGachaTileScript_r29) {}

void SBGGachaTileScript_r29::Populate(const Ptr<SBGGachaTileData>&, const Ref<RectTransform>&, const Ref<GachaMainController_r7>&)
{
    NOT_BUILT();
}
void SBGGachaTileScript_r29::PopulateBadge() { NOT_BUILT(); }
std::string SBGGachaTileScript_r29::GetSBGGachaID() const
{
    NOT_BUILT();
    return {};
}
