#include "core/ZQXDictionary.h"

#include "core/TFUtils.h"
#include "engine/core/Numbers.h"

void ZQXDictionary::Store(std::string_view key, std::optional<std::string> value)
{
    const int place = entries.FindIndex([&](const ZQXDictionaryEntry& entry) { return entry.key == key; });
    if (place < 0) entries.Add({std::string(key), value});
    else entries[place].value = value;
    dict.Set(key, std::move(value));
}

void ZQXDictionary::SetValue(std::string_view key, float value) { SetValue(key, NumberText(value, "F16")); }
void ZQXDictionary::SetValue(std::string_view key, int value) { SetValue(key, NumberText(value)); }

void ZQXDictionary::SetValue(std::string_view key, const Value& value)
{
    if (value.GetKind() == Value::Kind::Float) return SetValue(key, value.Float());
    const bool hasText = !value.IsNull() && !value.IsList() && !value.IsMap();
    Store(key, hasText ? std::optional(value.To<std::string>()) : std::nullopt);
}

std::optional<std::string> ZQXDictionary::GetValue(std::string_view key) const { return dict.Get(key); }

int ZQXDictionary::GetValueAsInt(std::string_view key) const { return TFUtils::GetIntValue(GetValueAsString(key)); }
float ZQXDictionary::GetValueAsFloat(std::string_view key) const { return TFUtils::GetFloatValue(GetValueAsString(key)); }

void ZQXDictionary::CreateDictionary()
{
    dict.clear();
    for (const ZQXDictionaryEntry& entry : entries) dict.Set(entry.key, entry.value);
}

bool ZQXDictionary::isValid() const
{
    return entries.size() >= 2 && entries[0].key == "ERROR_ID" && ParseNumber<int>(entries[0].value.value_or("")) == 0 &&
           entries[1].key == "ERROR_MSG";
}
