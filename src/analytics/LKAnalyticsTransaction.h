#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

// Why an amount of the player's changed, for the reports.
class LKAnalyticsTransaction {
public:
    static Ptr<LKAnalyticsTransaction> IGNORE();
    static Ptr<LKAnalyticsTransaction> Make(const std::string& type, const std::string& description, const Value& extra = {});
    static Ptr<LKAnalyticsTransaction> FromServer(const Value& analytics);

    bool HasShardConversion() const; // shards of others were turned into these
    void NameAsShardConversion();
    Ptr<LKAnalyticsTransaction> ForShardConversion() const; // for each superstar that gave or got some

    bool ignoreGameTransactions = false;
    std::string type;
    std::string description;
    Value extra_info;
};
