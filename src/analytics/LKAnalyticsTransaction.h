#pragma once
#include "analytics/GTI.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <optional>

// Why amounts of the player's change, for the reports. All that one action or one answer of the server moves shares one of these.
//
//     resources.ConsumeCurrencyFromInventoryLocal("SoftCurrency", cost, LKAnalyticsTransaction::Make("progression", "Superstar Level Up"));
class LKAnalyticsTransaction {
public:
    ENUM_IN_CLASS(ContextualType, Contextual = 0, Limited_time, Weekly, Swag_bag)

    static Ptr<LKAnalyticsTransaction> IGNORE(); // for what nobody is to hear of
    static Ptr<LKAnalyticsTransaction> Make(const std::string& type, const std::string& description, const Value& extra = {});
    static Ptr<LKAnalyticsTransaction> FromServer(const Value& record); // that came behind the change

    // Says once in the log when the makers' lists have no such type or description. It is reported all the same.
    static void ValidateTypeAndDescription(const std::string& type, const std::string& description);
    void SetContextual(ContextualType type) { mTransactionContextual = NameOf(type); }

    bool HasShardConversionGTI() const { return GetShardConversionGTI() != nullptr; } // shards of others were turned into these
    const GTI* GetShardConversionGTI() const;
    void NameAsShardConversion();
    Ptr<LKAnalyticsTransaction> ForShardConversion() const; // for each superstar that gave or got some

    bool ignoreGameTransactions = false;
    std::string mTransactionID = "0", mTransactionType = "unknown", mTransactionDescription = "unknown", mTransactionContextual = "unknow";
    uint32_t mTransactionStartTime = 0; // Unix seconds of the server
    std::optional<GTI> gti;
    List<GTI> extraGTI;
    Value extra_info; // fields for each of its reports

private:
    static Ptr<LKAnalyticsTransaction> Read(const Value& record);
};
