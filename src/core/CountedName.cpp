#include "core/CountedName.h"

#include "core/ZQXLocalization.h"

std::string CountedName(std::string_view key, int64_t amount)
{
    constexpr std::string_view kOne = "_ONE";
    const std::string text = amount == 1 && !key.empty() ? ZQXLocalization::Get(std::string(key).append(kOne)) : std::string(kOne);
    return text.ends_with(kOne) ? ZQXLocalization::Get(key) : text; // a key without a text shows as itself
}
