#include "tests/support/Purse.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"

static int64_t SumOf(const Value& purse)
{
    int64_t sum = 0;
    for (const auto& [id, amount] : purse.Map()) sum += amount.To<int64_t>();
    return sum;
}

std::string DifferencesInPurse(const Value& serversPlayer)
{
    const LKResourceData& own = PlayerInfoScript::Resources();
    std::string differences;
    const auto compare = [&](const std::string& what, int64_t shown, int64_t held) {
        if (shown != held)
            differences += (differences.empty() ? "" : ", ") + what + " " + std::to_string(shown) + "/" + std::to_string(held);
    };
    for (const auto& [id, amount] : serversPlayer["currencies"].Map()) compare(id, own.GetCurrencyAmount(id), amount.To<int64_t>());
    int64_t posters = 0;
    for (const auto& [poster, count] : own.Posters) posters += count;
    compare("posters", posters, SumOf(serversPlayer["posters"]));
    compare("tokens", own.GetAllTokenCount(), SumOf(serversPlayer["tokens"]));
    compare("superstars", own.Wrestlers.Count(), serversPlayer["superstars"].Count());
    return differences;
}
