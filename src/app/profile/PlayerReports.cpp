#include "app/profile/PlayerReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "engine/core/Numbers.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

static std::string TextOf(std::optional<double> value) { return value ? NumberText(*value) : ""; }

void PlayerReports::Currency(std::string_view id, int64_t delta, int64_t total, Why why, std::optional<double> value)
{
    if (const Ref<LKAnalyticsManager>& reports = LKAnalyticsManager::Instance())
        reports->TrackCurrencyTransaction(std::string(id), delta, total, why, TextOf(value));
}
void PlayerReports::Item(
    std::string_view id, std::string_view name, int64_t delta, int64_t total, Why why, const Value& extra, std::optional<double> value)
{
    if (const Ref<LKAnalyticsManager>& reports = LKAnalyticsManager::Instance())
        reports->TrackGameTransaction(std::string(id), std::string(name), delta, total, extra, why, TextOf(value));
}
void PlayerReports::Recruit(const WrestlerData& superstar, Why why)
{
    const Value extra = ValueMap{{"is_female_ss", superstar.SSGroup() && superstar.SSGroup()->Gender() == GenderType::Female}};
    if (const Ref<LKAnalyticsManager>& reports = LKAnalyticsManager::Instance())
        reports->TrackWrestlerRecruitGameTransaction(std::string(superstar.ID), superstar.Name(), 1, why, extra);
}
void PlayerReports::Property(std::string_view name, int64_t value)
{
    if (const Ref<LKAnalyticsManager>& reports = LKAnalyticsManager::Instance())
        reports->SetProperty(std::string(name), std::to_string(value));
}
Value PlayerReports::GenderOf(const Ptr<WrestlerData>& superstar)
{
    if (!superstar || !superstar->SSGroup()) return {};
    return ValueMap{{"is_female_ss", superstar->SSGroup()->Gender() == GenderType::Female}};
}
