/*
 * Keeps the store's country code for the whole program, asking on the first call and answering
 * later ones from what is saved.
 */
#include "core/CountryInfo.h"

#include "engine/core/Reset.h"
#include "engine/system/Services.h"

static std::string s_isoCountryCode;
static bool s_isCalled = false;

// After a reload the store is asked again, unless it has named a country.
static const OnReload s_reset([] { s_isCalled = false; });

std::string CountryInfo::GetISOCountryCode(std::string_view sku, Callback<const std::string&> callback)
{
    // The exchange comes first, so a failed or pending request also blocks further ones until a
    // reload.
    if (std::exchange(s_isCalled, true) || !s_isoCountryCode.empty()) return s_isoCountryCode;
    Services::Get().purchases.RequestCountry(sku, [callback](std::optional<std::string> answer) {
        s_isoCountryCode = answer && answer->find("ERROR") == std::string::npos ? *answer : "";
        callback(s_isoCountryCode);
    });
    return s_isoCountryCode;
}

const std::string& CountryInfo::GetSavedCountryCode() { return s_isoCountryCode; }
