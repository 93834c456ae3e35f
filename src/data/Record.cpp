#include "data/Record.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include <algorithm>

CsvHeader::CsvHeader(const List<std::string>& names)
{
    for (size_t i = 0; i < names.size(); ++i) m_names.emplace_back(names[i], int(i));
    std::sort(m_names.begin(), m_names.end());
}

int CsvHeader::PlaceOf(std::string_view column) const
{
    auto after = std::upper_bound(
        m_names.begin(), m_names.end(), column, [](std::string_view name, const auto& entry) { return name < entry.first; });
    return after != m_names.begin() && (after - 1)->first == column ? (after - 1)->second : -1; // of equal names the last
}

Value Record::Find(std::string_view column) const
{
    if (m_map) {
        const Value* value = m_map->Find(column);
        return value ? *value : Value();
    }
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
    for (const Value& item : value.List()) field.Add(item.IsText() || item.IsNumber() ? item.To<std::string>() : std::string());
}

template <class Number>
static void ReadNumbers(const Record& record, std::string_view column, List<Number>& numbers)
{
    List<std::string> texts;
    record.Read(column, texts);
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
    Value value = Find(column);
    return value.IsText() ? value.Text() : value.IsNumber() ? value.To<std::string>() : otherwise;
}
int Record::Get(std::string_view column, int otherwise) const
{
    double number;
    return Has(column) && ToNumber(Find(column), number) ? ToInt(RoundHalfUp(number)) : otherwise;
}
int64_t Record::Get(std::string_view column, int64_t otherwise) const
{
    if (!Has(column)) return otherwise;
    Value value = Find(column);
    int64_t whole;
    if (value.IsText()) return TryParseNumber(value.Text(), whole) ? whole : otherwise;
    double number;
    return value.GetKind() == Value::Kind::Int64 ? value.Int64()
           : ToNumber(value, number)             ? Saturate<int64_t>(RoundHalfEven(number))
                                                 : otherwise;
}
double Record::Get(std::string_view column, double otherwise) const
{
    double number;
    return Has(column) && ToNumber(Find(column), number) ? number : otherwise;
}
float Record::Get(std::string_view column, float otherwise) const { return float(Get(column, double(otherwise))); }
bool Record::Get(std::string_view column, bool otherwise) const
{
    Value value = Find(column);
    if (value.GetKind() == Value::Kind::Bool) return value.Bool();
    if (value.IsNumber()) return value.To<double>() != 0;
    if (!value.IsText()) return otherwise;
    std::string_view text = Trim(value.Text());
    return EqualIgnoringCase(text, "true") || text == "1" ? true : EqualIgnoringCase(text, "false") || text == "0" ? false : otherwise;
}
