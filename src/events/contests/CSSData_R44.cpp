#include "events/contests/CSSData_R44.h"

#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"

// A contest superstar is a group of superstars, or an era or a stable.
bool CSSData_R44::IsCSS(const WrestlerData& superstar) const
{
    return superstar.Stables().Any([this](const Ptr<EraAndStableData>& stable) { return stable && stable->ID == cssID; }) ||
           (superstar.SSGroup() && IsCSS(superstar.SSGroup()->ID));
}

bool CSSData_R44::IsCSS(std::string_view groupID) const
{
    if (groupID.empty()) return false;
    return groupID == cssID || WrestlerLinksDataManager::Instance().GetSSLinkList(groupID).Any(
                                   [this](const Ptr<EraAndStableData>& link) { return link && link->ID == cssID; });
}

Ptr<ICSSIdentifierData_R44> CSSData_R44::GetCSSIdentifierData(std::string_view cssID)
{
    if (cssID.empty()) return nullptr;
    if (const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(cssID, /*allowNull=*/true)) return group;
    return EraAndStableDataManager::Instance().GetData(cssID, /*allowNull=*/true);
}
