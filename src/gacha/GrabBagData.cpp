#include "gacha/GrabBagData.h"

#include "core/TFUtils.h"

GrabBagOpenData::GrabBagOpenData(const Value& record, bool keepRecord)
    : bagID(TFUtils::LoadString(record, "bag_id", "")),
      remainingStock(TFUtils::LoadInt(record, "remaining_stock", 0)),
      isToken(TFUtils::LoadBool(record, "is_token", false)),
      itemID(TFUtils::LoadString(record, "item_id", "")),
      amount(TFUtils::LoadInt(record, "amount", 0)),
      balance(TFUtils::LoadInt(record, "balance", 0)),
      convertedToItemID(TFUtils::LoadString(record, "converted_to", "")),
      convertedToAmount(TFUtils::LoadInt(record, "converted_to_amount", 0)),
      dataCache(keepRecord ? record : Value())
{
    const int usage = TFUtils::LoadInt(record, "poster_usage", 0);
    if (usage >= int(PosterUsageType::New) && usage <= int(PosterUsageType::TP)) posterUsage = PosterUsageType(usage);
}

static std::optional<DateTime> LoadDate(const Value& record, const char* key)
{
    const std::string text = TFUtils::LoadString(record, key, "");
    return text.empty() ? std::nullopt : std::optional(TFUtils::ParseDateTimeWithInvariantCulture(text));
}

GrabBagPurchasableData::GrabBagPurchasableData(const Value& record)
    : bagID(TFUtils::LoadString(record, "bag_id", "")),
      remainingStock(TFUtils::LoadInt(record, "remaining_stock", 0)),
      isToken(TFUtils::LoadBool(record, "is_token", false)),
      StartDate(LoadDate(record, "start")),
      EndDate(LoadDate(record, "end"))
{
}
