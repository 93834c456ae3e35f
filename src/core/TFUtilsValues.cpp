// TFUtils: reading the fields of messages and tables.
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Math.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

#include <cmath>

namespace {

// Goes through double, which holds every 32-bit integer exactly.
int RoundedInt(const Value& value) { return ToInt(RoundHalfUp(value.To<double>())); }
// Halves go up here too: 2.5 gives 3 and -2.5 gives -2. A float holds whole numbers exactly only
// up to 16,777,216, so larger ones may come out slightly changed.
int RoundedSingle(const Value& value) { return ToInt(std::floor(value.To<float>() + 0.5f)); }

// What the getters with a default have in common: an absent key, and a value that does not convert, give it.
template <class T, class F>
T OrDefault(const Value& d, std::string_view key, T defaultValue, F convert)
{
    // The lookup stands outside the try, so an error from Find itself reaches the caller instead
    // of turning into the default.
    const Value* value = d.Find(key);
    if (!value) return defaultValue;
    try {
        return convert(*value);
    } catch (const ValueError&) {
        return defaultValue;
    }
}

bool IsEmptyText(const Value& value) { return value.IsText() && value.Text().empty(); }

// Only absence is forgiven; a value that is there but does not convert still throws. The pointer
// type of `load` also picks the two-argument overload of LoadInt, LoadUint or LoadShort.
template <class T>
std::optional<T> IfThere(const Value& d, std::string_view key, T (*load)(const Value&, std::string_view))
{
    return d.Contains(key) ? std::optional(load(d, key)) : std::nullopt;
}

// No value where anything is wrong, the map itself included.
template <class F>
auto Unfailing(const Value& d, std::string_view key, F convert) -> std::optional<decltype(convert(d))>
{
    // The kind of the map is checked before the key is looked up, so a message that is null or a
    // list gives no value as well. The convert(d) in the return type is never run; it only
    // supplies the type.
    if (!d.IsMap() || !d.Contains(key)) return std::nullopt;
    try {
        return convert(d[key]);
    } catch (const ValueError&) {
        return std::nullopt;
    }
}

// Knows just the two words, in any case and with blanks around them. "1" or "yes" gives no value,
// which lets each caller choose its own fallback.
std::optional<bool> ParseBool(std::string_view text)
{
    text = Trim(text);
    if (EqualIgnoringCase(text, "true")) return true;
    if (EqualIgnoringCase(text, "false")) return false;
    return std::nullopt;
}

// Both throw for a value of another kind.
Value MapOrNull(const Value& value)
{
    // Called only for the exception it throws when the value is no map; null is let through as
    // "nothing".
    if (!value.IsNull()) value.Map();
    return value;
}
Value ListOf(const Value& value)
{
    // Called for its check alone; the result is not needed.
    value.List();
    return value;
}

}

int64_t ToLimited(const Value& value)
{
    constexpr int64_t kMost = 100'000'000'000'000'000;
    // Limits the number to 10^17 on either side, so 5 * 10^17 reads as 10^17. LoadLong applies
    // this to values that were found, not to its default.
    return std::clamp(value.To<int64_t>(), -kMost, kMost);
}

int TFUtils::LoadInt(const Value& d, std::string_view key) { return RoundedInt(d[key]); }
int TFUtils::LoadInt(const Value& d, std::string_view key, int defaultValue) { return OrDefault(d, key, defaultValue, RoundedInt); }
// A view without data means nothing and gives 0; an empty text that has a data pointer still goes
// to the parser.
int TFUtils::LoadInt(std::string_view val, int) { return val.data() ? ToInt(RoundHalfUp(ParseNumber<double>(val))) : 0; }
std::optional<int> TFUtils::TryLoadInt(const Value& d, std::string_view key) { return IfThere<int>(d, key, LoadInt); }
std::optional<int> TFUtils::TryLoadNullableInt(const Value& d, std::string_view key) { return Unfailing(d, key, RoundedSingle); }
// Stricter than TryLoadNullableInt: the key must exist and no text or real number is converted.
std::optional<int> TFUtils::LoadNullableInt(const Value& d, std::string_view key) { return AssertCast<std::optional<int>>(d, key); }
bool TFUtils::LoadBoolAsInt(const Value& d, std::string_view key) { return LoadInt(d, key) != 0; }
bool TFUtils::LoadBoolAsInt(const Value& d, std::string_view key, int defaultValue) { return LoadInt(d, key, defaultValue) != 0; }

uint32_t TFUtils::LoadUint(const Value& d, std::string_view key) { return d[key].To<uint32_t>(); }
uint32_t TFUtils::LoadUint(const Value& d, std::string_view key, uint32_t defaultValue)
{
    // Converts to 64 bits and keeps the low 32, so 4294967297 reads as 1 rather than giving the
    // default.
    return OrDefault(d, key, defaultValue, [](const Value& value) { return uint32_t(value.To<uint64_t>()); });
}
std::optional<uint32_t> TFUtils::TryLoadUint(const Value& d, std::string_view key) { return IfThere<uint32_t>(d, key, LoadUint); }
std::optional<uint32_t> TFUtils::LoadNullableUInt(const Value& d, std::string_view key)
{
    // Null becomes no value here, where LoadUint would read it as 0. The key has to be there;
    // TryLoadNullableUInt adds the check for absence.
    return d[key].IsNull() ? std::nullopt : std::optional(LoadUint(d, key));
}
std::optional<uint32_t> TFUtils::TryLoadNullableUInt(const Value& d, std::string_view key)
{
    return d.Contains(key) ? LoadNullableUInt(d, key) : std::nullopt;
}

int64_t TFUtils::LoadLong(const Value& d, std::string_view key, int64_t defaultValue) { return OrDefault(d, key, defaultValue, ToLimited); }
uint64_t TFUtils::LoadULong(const Value& d, std::string_view key, uint64_t defaultValue)
{
    // The default also covers a d that is no map. Null still converts and so gives 0, not the
    // default.
    return Unfailing(d, key, [](const Value& value) { return value.To<uint64_t>(); }).value_or(defaultValue);
}

int16_t TFUtils::LoadShort(const Value& d, std::string_view key) { return d[key].To<int16_t>(); }
int16_t TFUtils::LoadShort(const Value& d, std::string_view key, int16_t defaultValue)
{
    const Value* value = d.Find(key);
    // An empty text counts as absent. There is no try here, so any other text that is no number
    // throws despite the default.
    return value && !IsEmptyText(*value) ? int16_t(RoundedSingle(*value)) : defaultValue;
}
std::optional<int16_t> TFUtils::TryLoadShort(const Value& d, std::string_view key) { return IfThere<int16_t>(d, key, LoadShort); }

float TFUtils::LoadFloat(const Value& d, std::string_view key) { return d[key].To<float>(); }
float TFUtils::LoadFloat(const Value& d, std::string_view key, float defaultValue)
{
    return OrDefault(d, key, defaultValue, [](const Value& value) { return value.To<float>(); });
}
float TFUtils::LoadFloat(std::string_view val, float defaultValue)
{
    // No data gives 0 and an empty text the default, so this test has to come before the one for
    // empty.
    if (!val.data()) return 0;
    return val.empty() ? defaultValue : ParseNumber<float>(val);
}
std::optional<float> TFUtils::TryLoadFloat(const Value& d, std::string_view key)
{
    return d.Contains(key) ? std::optional(float(d[key].Double())) : std::nullopt;
}
std::optional<float> TFUtils::TryLoadNullableFloat(const Value& d, std::string_view key)
{
    return Unfailing(d, key, [](const Value& value) { return value.To<float>(); });
}

bool TFUtils::LoadBool(const Value& d, std::string_view key, bool defaultValue)
{
    const Value* value = d.Find(key);
    if (!value) return defaultValue;
    // Works by kind instead of by conversion, so nothing here depends on a caught exception.
    switch (value->GetKind()) {
    case Value::Kind::Bool:
    case Value::Kind::Int32:
    case Value::Kind::Int64: return value->To<bool>();
    case Value::Kind::Text: {
        const std::string& text = value->Text();
        // Tested before ParseBool, which does not know digits.
        if (text == "0" || text == "1") return text == "1";
        return ParseBool(text).value_or(defaultValue);
    }
    // Null, real numbers, maps and lists end here, so null gives the default and not false.
    default: return defaultValue;
    }
}
// Unlike the overload for maps it neither trims nor knows digits: "TRUE" is true, while "1" and "
// true" are false even when the default is true.
bool TFUtils::LoadBool(std::string_view val, bool defaultValue) { return val.empty() ? defaultValue : EqualIgnoringCase(val, "true"); }
std::optional<bool> TFUtils::LoadNullableBool(const Value& d, std::string_view key) { return AssertCast<std::optional<bool>>(d, key); }
std::optional<bool> TFUtils::TryLoadNullableBool(const Value& d, std::string_view key)
{
    const Value* value = d.IsMap() ? d.Find(key) : nullptr;
    return value && value->IsText() ? ParseBool(value->Text()) : std::nullopt;
}

std::optional<std::string> TFUtils::TryLoadString(const Value& d, std::string_view key, bool checkType)
{
    const Value* value = d.Find(key);
    // Absent and null look the same to the caller. With checkType a number does too; without it
    // the number reaches Text() below, which throws.
    if (!value || value->IsNull() || (checkType && !value->IsText())) return std::nullopt;
    return value->Text();
}
bool TFUtils::TryLoadString(const Value& d, std::string_view key, std::optional<std::string>& output)
{
    output = TryLoadString(d, key);
    // Tells whether the key is there, not whether there is a text: a key that holds null returns
    // true with an empty output.
    return d.Contains(key);
}
std::string TFUtils::LoadString(const Value& d, std::string_view key) { return d[key].IsNull() ? "" : d[key].Text(); }
std::string TFUtils::LoadString(const Value& d, std::string_view key, std::string_view defaultValue, bool checkType)
{
    // Null gives the default here, while the overload without a default turns it into an empty
    // text.
    return TryLoadString(d, key, checkType).value_or(std::string(defaultValue));
}
std::string TFUtils::LoadString(const std::optional<std::string>& val, std::string_view defaultValue)
{
    return val.value_or(std::string(defaultValue));
}
std::optional<std::string> TFUtils::LoadNullableString(const Value& d, std::string_view key) { return TryLoadString(d, key); }

// The field holds a key for the localization, not the text to show.
std::string TFUtils::LoadLocalizedString(const Value& d, std::string_view key) { return ZQXLocalization::Get(LoadString(d, key)); }
std::string TFUtils::LoadLocalizedString(const Value& d, std::string_view key, std::string_view defaultValue)
{
    // The default goes through the lookup as well, so it should be a localization key too.
    return ZQXLocalization::Get(LoadString(d, key, defaultValue));
}
std::string TFUtils::LoadLocalizedString(const std::optional<std::string>& key, std::string_view defaultValue)
{
    return ZQXLocalization::Get(LoadString(key, defaultValue));
}
std::string TFUtils::TryLoadLocalizedString(const Value& d, std::string_view key) { return ZQXLocalization::Get(LoadString(d, key, "")); }

Value TFUtils::LoadDict(const Value& d, std::string_view key) { return MapOrNull(d[key]); }
// An absent key and a null field both come back as a null Value.
Value TFUtils::TryLoadDict(const Value& d, std::string_view key) { return d.Contains(key) ? MapOrNull(d[key]) : nullptr; }
Value TFUtils::LoadList(const Value& d, std::string_view key) { return ListOf(d[key]); }
Value TFUtils::TryLoadList(const Value& d, std::string_view key) { return d.Contains(key) ? ListOf(d[key]) : nullptr; }

Value TFUtils::Pieces(std::string_view text, char separator)
{
    ValueList pieces;
    // An empty text is not split at all, so the list stays empty whatever Split would make of it.
    // The pieces are still texts; ToListOf converts them, so "1,2,3" split at a comma can become
    // three ints.
    if (!text.empty()) pieces.AddAll(Split(text, separator));
    return pieces;
}

static float LoadAxis(const Value& vector, std::string_view axis, float defaultValue)
{
    // The default fills only an axis that is absent; one that is null reads as 0, and one that
    // does not convert throws. With a default of 1, a map that has only x = 2.5 gives (2.5, 1).
    return vector.Contains(axis) ? TFUtils::LoadFloat(vector, axis) : defaultValue;
}

Vector2 TFUtils::LoadVector2(const Value& d, std::string_view key, float defaultValue)
{
    const Value vector = LoadDict(d, key);
    return {LoadAxis(vector, "x", defaultValue), LoadAxis(vector, "y", defaultValue)};
}

Vector3 TFUtils::LoadVector3(const Value& d, std::string_view key, float defaultValue)
{
    const Value vector = LoadDict(d, key);
    return {LoadAxis(vector, "x", defaultValue), LoadAxis(vector, "y", defaultValue), LoadAxis(vector, "z", defaultValue)};
}

void TFUtils::SaveVector3(const Vector3& vector, const Value& d, std::string_view key)
{
    // Writes into the caller's own map, although d is const, under the axis names that LoadVector3
    // reads.
    d.Set(key, ValueMap{{"x", vector.x}, {"y", vector.y}, {"z", vector.z}});
}

// The accessor is chosen at compile time and converts nothing. The last branch serves
// std::optional: null gives an empty one, anything else goes once more through this method with
// the inner type. A std::string turns null into an empty text.
template <class T>
T TFUtils::AssertCast(const Value& d, std::string_view key)
{
    const Value& value = d[key];
    if constexpr (std::is_same_v<T, bool>) return value.Bool();
    else if constexpr (std::is_same_v<T, int>) return value.Int32();
    else if constexpr (std::is_same_v<T, int64_t>) return value.Int64();
    else if constexpr (std::is_same_v<T, float>) return value.Float();
    else if constexpr (std::is_same_v<T, double>) return value.Double();
    else if constexpr (std::is_same_v<T, std::string>) return value.IsNull() ? "" : value.Text();
    else if constexpr (std::is_same_v<T, Value>) return value;
    else return value.IsNull() ? T() : T(AssertCast<typename T::value_type>(d, key));
}
// The body is visible in this file only, so other files can link just the types listed here. A new
// T needs a line of its own.
template bool TFUtils::AssertCast(const Value&, std::string_view);
template int TFUtils::AssertCast(const Value&, std::string_view);
template int64_t TFUtils::AssertCast(const Value&, std::string_view);
template float TFUtils::AssertCast(const Value&, std::string_view);
template double TFUtils::AssertCast(const Value&, std::string_view);
template std::string TFUtils::AssertCast(const Value&, std::string_view);
template Value TFUtils::AssertCast(const Value&, std::string_view);
template std::optional<bool> TFUtils::AssertCast(const Value&, std::string_view);
template std::optional<int> TFUtils::AssertCast(const Value&, std::string_view);

template <class Number>
static Number NumberOrZero(std::string_view text)
{
    // Left unset on purpose of the parse: it is read only when TryParseNumber has succeeded.
    Number number;
    return TryParseNumber(text, number) ? number : 0;
}

int TFUtils::GetIntValue(std::string_view str) { return NumberOrZero<int>(str); }
uint32_t TFUtils::GetUIntValue(std::string_view str) { return NumberOrZero<uint32_t>(str); }
float TFUtils::GetFloatValue(std::string_view str) { return NumberOrZero<float>(str); }
// Digits are not understood here: "1" gives false.
bool TFUtils::GetBoolValue(std::string_view str) { return ParseBool(str).value_or(false); }

std::string TFUtils::PrintDict(const Value& d, const std::string& lead)
{
    if (d.IsNull()) return "null";
    std::string text = "{\n";
    // A null field shows nothing after its colon. With an empty lead, a map with a = 1 prints as
    // the three lines "{", "a:1," and "}".
    for (const auto& [key, value] : d.Map())
        text += lead + key + ":" + (value.IsNull() ? "" : PrintGenericValue(value, lead + " ")) + ",\n";
    return text + lead + "}";
}

std::string TFUtils::PrintList(const Value& l, const std::string& lead)
{
    if (l.IsNull()) return "null";
    std::string text = "[\n";
    // Elements are labelled with their index. Nulls are passed on too, so they show as "null" here
    // and not as a blank.
    for (int i = 0; i < l.Count(); ++i) text += lead + std::to_string(i) + ":" + PrintGenericValue(l[i], lead + " ") + ",\n";
    return text + lead + "]";
}

std::string TFUtils::PrintGenericValue(const Value& v, const std::string& lead)
{
    if (v.IsNull()) return "null\n";
    // The callers have already added one space to the lead, so each nested level is indented by
    // two.
    if (v.IsMap()) return PrintDict(v, lead + " ");
    if (v.IsList()) return PrintList(v, lead + " ");
    return v.To<std::string>();
}
