/*
 * Turns one column of a record into the type that the caller wants. Find hides the source, a map
 * or the split fields of a CSV line, and the Get overloads convert what it returns, falling back
 * to `otherwise`. The list readers have no such fallback and give empty lists, empty texts or
 * zeros instead.
 */
#include "data/Record.h"

#include "data/CsvHeader.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

Value Record::Find(std::string_view column) const
{
    if (m_map) {
        const Value* value = m_map->Find(column);
        return value ? *value : Value();
    }
    // A CSV line can be shorter than its header. A column past its end gives null here, although
    // Has still says that it is there.
    int place = m_header->PlaceOf(column);
    return place >= 0 && size_t(place) < m_fields->size() ? Value((*m_fields)[size_t(place)]) : Value();
}

bool Record::Has(std::string_view column) const { return m_map ? m_map->Find(column) != nullptr : m_header->PlaceOf(column) >= 0; }

void Record::Read(std::string_view column, List<std::string>& field) const
{
    field.clear();
    const Value value = Find(column);
    if (value.IsText() && !value.Text().empty()) field = Split(value.Text(), ',');
    if (!value.IsList()) return;
    // An item that is neither text nor number becomes an empty text, so the items after it keep
    // their positions.
    for (const Value& item : value.List()) field.Add(item.IsText() || item.IsNumber() ? item.To<std::string>() : std::string());
}

template <class Number>
static void ReadNumbers(const Record& record, std::string_view column, List<Number>& numbers)
{
    List<std::string> texts;
    record.Read(column, texts);
    // Zeros go in first, so "1,x,3" becomes 1, 0, 3.
    numbers.assign(texts.size(), 0);
    for (size_t i = 0; i < texts.size(); ++i) TryParseNumber(texts[i], numbers[i]);
}
void Record::Read(std::string_view column, List<int>& field) const { ReadNumbers(*this, column, field); }
void Record::Read(std::string_view column, List<float>& field) const { ReadNumbers(*this, column, field); }

// A number from a number, a bool or a text; null counts as 0.
static bool ToNumber(const Value& value, double& number)
{
    switch (value.GetKind()) {
    case Value::Kind::List:
    case Value::Kind::Map: return false;
    case Value::Kind::Text: return TryParseNumber(value.Text(), number);
    default: number = value.To<double>(); return true;
    }
}

std::string Record::Get(std::string_view column, const std::string& otherwise) const
{
    const Value value = Find(column);
    if (value.IsText()) return value.Text();
    return value.IsNumber() ? value.To<std::string>() : otherwise;
}

int Record::Get(std::string_view column, int otherwise) const
{
    double number;
    // Has comes first because ToNumber would turn the null of an absent column into 0. A column
    // that is present but null does give 0, not `otherwise`.
    return Has(column) && ToNumber(Find(column), number) ? ToInt(RoundHalfUp(number)) : otherwise;
}

int64_t Record::Get(std::string_view column, int64_t otherwise) const
{
    if (!Has(column)) return otherwise;
    const Value value = Find(column);
    if (value.GetKind() == Value::Kind::Int64) return value.Int64(); // a double would lose digits
    // A text is parsed straight to a whole number, again without the detour through a double.
    if (int64_t whole; value.IsText()) return TryParseNumber(value.Text(), whole) ? whole : otherwise;
    double number;
    return ToNumber(value, number) ? Saturate<int64_t>(RoundHalfEven(number)) : otherwise;
}

uint32_t Record::Get(std::string_view column, uint32_t otherwise) const
{
    uint64_t whole;
    // Parsed in 64 bits and then cut to 32, so 4294967297 gives 1 instead of failing.
    return TryParseNumber(Text(column), whole) ? uint32_t(whole) : otherwise;
}

double Record::Get(std::string_view column, double otherwise) const
{
    double number;
    return Has(column) && ToNumber(Find(column), number) ? number : otherwise;
}

float Record::Get(std::string_view column, float otherwise) const { return float(Get(column, double(otherwise))); }

bool Record::Get(std::string_view column, bool otherwise) const
{
    const Value value = Find(column);
    if (value.GetKind() == Value::Kind::Bool) return value.Bool();
    // The number 2 is true, but the text "2" matches neither pair below and gives `otherwise`.
    if (value.IsNumber()) return value.To<double>() != 0;
    if (!value.IsText()) return otherwise;
    const std::string_view text = Trim(value.Text());
    if (text == "1" || EqualIgnoringCase(text, "true")) return true;
    if (text == "0" || EqualIgnoringCase(text, "false")) return false;
    return otherwise;
}
