#include "store/VipUltil_R25.h"

#include "engine/core/NotBuilt.h"

void VipUltil_R25::SetVipLevelNumber(const Ref<Image>&, int) { NOT_BUILT(); }

bool VipUltil_R25::IsCompleteVipFunctionTut()
{
    NOT_BUILT();
    return false;
}

std::string VipUltil_R25::ConvertOldGachaTokenToNewType(std::string_view id)
{
    if (id == "DailyGachaToken") return "VictoryBagSmallR21Token";
    if (id == "VictoryGachaToken") return "VictoryBagMediumR21Token";
    return std::string(id);
}
