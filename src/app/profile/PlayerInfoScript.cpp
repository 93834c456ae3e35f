#include "app/profile/PlayerInfoScript.h"

#include "core/Language.h"
#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PlayerInfoScript) {}

std::string PlayerInfoScript::BuildSeasonDaysString(int64_t seconds)
{
    static constexpr struct {
        int64_t seconds;
        std::string_view unit;
    } kUnits[] = {{86400, "!!DAY_ABBREV"}, {3600, "!!HR_ABBREV"}, {60, "!!MIN_ABBREV"}, {1, "!!SEC_ABBREV"}};
    const LanguageCode language = ZQXLocalization::ReturnLang();
    const bool twoDigits = language == LanguageCode::EN || language == LanguageCode::JA;
    auto write = [&](int64_t number, std::string_view unit) {
        return (twoDigits && number < 10 ? "0" : "") + std::to_string(number) + ZQXLocalization::Get(unit);
    };
    size_t first = 0;
    while (first < 3 && seconds < kUnits[first].seconds) ++first;
    std::string text = write(seconds / kUnits[first].seconds, kUnits[first].unit);
    if (first == 3) return text;
    const int64_t rest = seconds % kUnits[first].seconds / kUnits[first + 1].seconds;
    return rest ? text + " " + write(rest, kUnits[first + 1].unit) : text;
}

bool PlayerInfoScript::HasTorvoQuest()
{
    NOT_BUILT();
    return false;
}
void PlayerInfoScript::SaveLK() { NOT_BUILT(); }
