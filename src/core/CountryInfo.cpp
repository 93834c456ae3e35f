#include "core/CountryInfo.h"

#include "engine/system/Services.h"

std::string CountryInfo::isoCountryCode;
bool CountryInfo::isCalled = false;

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
