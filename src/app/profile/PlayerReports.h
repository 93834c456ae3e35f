#pragma once

#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include <string>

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

// What the player gains and spends, and how he rises.
namespace LKAnalyticsManager {
void TrackCurrencyTransaction(const std::string& currencyId, int64_t delta, int64_t total, const Ptr<LKAnalyticsTransaction>& transaction,
    const std::string& value = {});
void TrackGameTransaction(const std::string& itemId, const std::string& itemName, int64_t quantity, int64_t balance, const Value& extra,
    const Ptr<LKAnalyticsTransaction>& transaction, const std::string& value = {});
// `context`: what it was used for.
void TrackItemTransaction(
    const std::string& itemId, int64_t amount, int64_t balance, const std::string& context, const Ptr<LKAnalyticsTransaction>& transaction);
void R39TrackDustMultiple(
    const std::string& currencyId, const std::string& paidAs, int64_t delta, int64_t total, const Ptr<LKAnalyticsTransaction>& transaction);
void TrackStartingQuantities();
void TrackPlayerLevelup(int level, int64_t secondsSinceLast);
void TrackLevelUpEvent(int level, const std::string& itemId, int64_t amount, const Ptr<LKAnalyticsTransaction>& transaction);
void TrackPlayerRecycleItems(const std::string& recycledId, const std::string& earnedId, int64_t quantity, int64_t balance);
void TrackPlayerEarnAfterRecycle(const std::string& recycledId, const std::string& earnedId, int64_t quantity, int64_t balance);
void TrackWrestlerRecruitGameTransaction(const std::string& rowId, const std::string& name, int64_t quantity,
    const Ptr<LKAnalyticsTransaction>& transaction, const Value& extra);
void SendLeagueObjectiveComplete(
    const std::string& objective, int64_t before, int64_t now, int64_t required, bool claimed, bool allClaimed, int league);
void ClearDevicePropertiesForUser();
void ClearBattleItemTrackingDict();
} // namespace LKAnalyticsManager
