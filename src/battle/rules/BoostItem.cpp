#include "battle/rules/BoostItem.h"

#include "core/TFUtils.h"

static constexpr std::string_view kDatePattern = "MM\\/dd\\/yyyy HH:mm:ss tt";

static DateTime ReadDate(const Value& record, std::string_view key)
{
    const std::string text = TFUtils::LoadString(record, key, "");
    return text.empty() ? DateTime() : DateTime::ParseExact(text, kDatePattern).As(Zone::Utc);
}

BoostItem::BoostItem(const Value& record) : ID(TFUtils::LoadString(record, "ID", "")), Start(ReadDate(record, "Start")), End(ReadDate(record, "End")) {}

Value BoostItem::SaveToDict() const { return ValueMap{{"ID", ID}, {"Start", Start.ToText(kDatePattern)}, {"End", End.ToText(kDatePattern)}}; }
