#include "app/profile/ServerAmounts.h"

#include "core/ToLimited.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"

Map<std::string, int64_t> ReadServerAmounts(const Value& amounts)
{
    Map<std::string, int64_t> found;
    auto add = [&](const Value& id, const Value& amount) {
        Guarded("an amount of the server's", [&] { found.Set(id.To<std::string>(), ToLimited(amount)); });
    };
    if (amounts.IsList()) {
        for (int i = 0; i + 1 < amounts.Count(); i += 2) add(amounts[i], amounts[i + 1]);
        return found;
    }
    const Value byId = amounts.IsText() ? Json::Parse(amounts.Text()) : amounts;
    for (const auto& [id, amount] : byId.Map()) add(id, amount);
    return found;
}
