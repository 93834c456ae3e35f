#include "events/contests/superstars/ICSSIdentifierData_R44.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"

std::string ICSSIdentifierData_R44::DescribeSingle(
    std::string_view kind, std::string_view conditionParam1, std::string_view conditionParam2, TourMode mode)
{
    const std::string single = "_TOOLTIP_SINGLE_" + std::string(kind);
    if (mode == TourMode::PvE || mode == TourMode::FC) return ZQXLocalization::Get("!!R44" + single);
    if (conditionParam1 == "complete") return ZQXLocalization::Get("!!R44" + single + "_COMPLETE");
    if (!conditionParam1.empty() && !conditionParam2.empty() && conditionParam2.find("none") == std::string_view::npos)
        return ZQXLocalization::Fill("!!R44" + single + "_WIN", CSSTourDataBase_R48::GetWinConditionLocString(conditionParam2));
    return ZQXLocalization::Get("!!R45" + single + "_WIN_NORARITY");
}
