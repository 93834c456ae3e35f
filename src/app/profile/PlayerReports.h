#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <optional>

class LKAnalyticsTransaction;
class WrestlerData;

// What the player gains and spends, for the reports. `why` is the change's context, none for an unknown one.
struct PlayerReports {
    using Why = const Ptr<LKAnalyticsTransaction>&;
    static void Currency(std::string_view id, int64_t delta, int64_t total, Why why, std::optional<double> value = {});
    static void Item(std::string_view id, std::string_view name, int64_t delta, int64_t total, Why why, const Value& extra = {},
        std::optional<double> value = {});
    static void Recruit(const WrestlerData& superstar, Why why);
    static void Property(std::string_view name, int64_t value);
    static Value GenderOf(const Ptr<WrestlerData>& superstar); // as an item's extra; none without a superstar
};
