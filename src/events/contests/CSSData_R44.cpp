#include "events/contests/CSSData_R44.h"
#include "engine/core/NotBuilt.h"

bool CSSData_R44::IsCSS(const WrestlerData&) const
{
    NOT_BUILT();
    return false;
}
bool CSSData_R44::IsCSS(std::string_view) const
{
    NOT_BUILT();
    return false;
}
Ptr<ICSSIdentifierData_R44> CSSData_R44::GetCSSIdentifierData(std::string_view)
{
    NOT_BUILT();
    return nullptr;
}
