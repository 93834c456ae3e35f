#include "core/CountryInfo.h"

#include "engine/core/Reset.h"
#include "engine/system/Services.h"

std::string CountryInfo::isoCountryCode;
bool CountryInfo::isCalled = false;
static const OnReload s_reset([] { CountryInfo::Reset(); });

void CountryInfo::Reset()
{
    isoCountryCode.clear();
    isCalled = false;
}

std::string CountryInfo::GetISOCountryCode(std::string_view sku, Callback<const std::string&> callback)
{
    if (!isCalled) {
        isCalled = true;
        Services::Get().purchases.RequestCountry(sku, [callback](std::optional<std::string> answer) {
            isoCountryCode = answer && answer->find("ERROR") == std::string::npos ? *answer : "";
            callback(isoCountryCode);
        });
    }
    return isoCountryCode;
}
