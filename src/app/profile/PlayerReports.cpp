#include "app/profile/PlayerReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/LKAnalyticsTransaction.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Numbers.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

static std::string TextOf(std::optional<double> value) { return value ? NumberText(*value) : ""; }

void PlayerReports::Currency(std::string_view id, int64_t delta, int64_t total, Why why, std::optional<double> value)
{
    LKAnalyticsManager::TrackCurrencyTransaction(std::string(id), delta, total, why, TextOf(value));
}
void PlayerReports::Item(
    std::string_view id, std::string_view name, int64_t delta, int64_t total, Why why, const Value& extra, std::optional<double> value)
{
    LKAnalyticsManager::TrackGameTransaction(std::string(id), std::string(name), delta, total, extra, why, TextOf(value));
}
void PlayerReports::Recruit(const WrestlerData& superstar, Why why)
{
    const Value extra = ValueMap{{"is_female_ss", superstar.SSGroup() && superstar.SSGroup()->Gender() == GenderType::Female}};
    LKAnalyticsManager::TrackWrestlerRecruitGameTransaction(std::string(superstar.ID), superstar.Name(), 1, why, extra);
}
void PlayerReports::Property(std::string_view name, int64_t value)
{
    LKAnalyticsManager::SetProperty(std::string(name), std::to_string(value));
}
Value PlayerReports::GenderOf(const Ptr<WrestlerData>& superstar)
{
    if (!superstar || !superstar->SSGroup()) return {};
    return ValueMap{{"is_female_ss", superstar->SSGroup()->Gender() == GenderType::Female}};
}

void LKAnalyticsManager::TrackCurrencyTransaction(
    const std::string& currencyId, int64_t delta, int64_t total, const Ptr<LKAnalyticsTransaction>& transaction, const std::string& value)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackGameTransaction(const std::string& itemId, const std::string& itemName, int64_t quantity, int64_t balance,
    const Value& extra, const Ptr<LKAnalyticsTransaction>& transaction, const std::string& value)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackStartingQuantities() { NOT_BUILT(); }
void LKAnalyticsManager::TrackPlayerLevelup(int level, int64_t secondsSinceLast) { NOT_BUILT(); }
void LKAnalyticsManager::TrackLevelUpEvent(
    int level, const std::string& itemId, int64_t amount, const Ptr<LKAnalyticsTransaction>& transaction)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackPlayerRecycleItems(
    const std::string& recycledId, const std::string& earnedId, int64_t quantity, int64_t balance)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackPlayerEarnAfterRecycle(
    const std::string& recycledId, const std::string& earnedId, int64_t quantity, int64_t balance)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackWrestlerRecruitGameTransaction(
    const std::string& rowId, const std::string& name, int64_t quantity, const Ptr<LKAnalyticsTransaction>& transaction, const Value& extra)
{
    NOT_BUILT();
}
void LKAnalyticsManager::SendLeagueObjectiveComplete(
    const std::string& objective, int64_t before, int64_t now, int64_t required, bool claimed, bool allClaimed, int league)
{
    NOT_BUILT();
}
void LKAnalyticsManager::ClearDevicePropertiesForUser() { NOT_BUILT(); }
void LKAnalyticsManager::ClearBattleItemTrackingDict() { NOT_BUILT(); }
void LKAnalyticsManager::TrackItemTransaction(const std::string&, int64_t, int64_t, const std::string&, const Ptr<LKAnalyticsTransaction>&)
{
    NOT_BUILT();
}
void LKAnalyticsManager::R39TrackDustMultiple(
    const std::string& currencyId, const std::string& paidAs, int64_t delta, int64_t total, const Ptr<LKAnalyticsTransaction>& transaction)
{
    NOT_BUILT();
}
