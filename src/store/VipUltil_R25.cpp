#include "store/VipUltil_R25.h"

std::string VipUltil_R25::ConvertOldGachaTokenToNewType(std::string_view id)
{
    if (id == "DailyGachaToken") return "VictoryBagSmallR21Token";
    if (id == "VictoryGachaToken") return "VictoryBagMediumR21Token";
    return std::string(id);
}
