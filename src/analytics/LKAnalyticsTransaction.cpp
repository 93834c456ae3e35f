#include "analytics/LKAnalyticsTransaction.h"
#include "engine/core/NotBuilt.h"

Ptr<LKAnalyticsTransaction> LKAnalyticsTransaction::IGNORE()
{
    static const Ptr<LKAnalyticsTransaction> ignored = [] {
        auto made = New<LKAnalyticsTransaction>();
        made->ignoreGameTransactions = true;
        return made;
    }();
    return ignored;
}
Ptr<LKAnalyticsTransaction> LKAnalyticsTransaction::Make(const std::string& type, const std::string& description, const Value& extra)
{
    auto made = New<LKAnalyticsTransaction>();
    made->type = type;
    made->description = description;
    made->extra_info = extra;
    return made;
}
Ptr<LKAnalyticsTransaction> LKAnalyticsTransaction::FromServer(const Value& analytics)
{
    auto made = New<LKAnalyticsTransaction>();
    made->extra_info = analytics;
    return made;
}
bool LKAnalyticsTransaction::HasShardConversion() const
{
    NOT_BUILT();
    return false;
}
void LKAnalyticsTransaction::NameAsShardConversion() { NOT_BUILT(); }
Ptr<LKAnalyticsTransaction> LKAnalyticsTransaction::ForShardConversion() const
{
    NOT_BUILT();
    return IGNORE();
}
