#include "engine/core/Value.h"

#include "engine/core/Json.h"
#include "engine/core/Numbers.h"

#include <bit>
#include <cmath>
#include <functional>
#include <ostream>
#include <utility>

namespace {

constexpr size_t kSmallMap = 12;   // up to here a walk over the keys is as fast as hashing

const char* NameOfKind(Value::Kind kind)
{
    static constexpr const char* names[] = {"null", "bool", "int32", "uint32", "int64", "uint64", "float", "double", "text", "list", "map"};
    return names[static_cast<int>(kind)];
}

[[noreturn]] void ThrowKind(Value::Kind found, const char* wanted)
{
    const std::string text = std::string(NameOfKind(found)) + " where " + wanted + " is wanted";
    if (found == Value::Kind::Null) throw NullInput(text);
    throw InvalidConversion(text);
}

template <class T>
T Narrow(auto number)
{
    if constexpr (std::is_floating_point_v<T>) {
        return static_cast<T>(number);
    } else if constexpr (std::is_floating_point_v<decltype(number)>) {
        const double whole = RoundHalfEven(number);
        // The upper limit is a power of two, which a double holds exactly; the largest int64 it does not.
        const double end = std::ldexp(1.0, std::numeric_limits<T>::digits);
        if (!(whole >= static_cast<double>(std::numeric_limits<T>::min()) && whole < end)) throw OverflowError("number out of range: " + NumberText(number));
        return static_cast<T>(whole);
    } else {
        if (!std::in_range<T>(number)) throw OverflowError("number out of range: " + NumberText(number));
        return static_cast<T>(number);
    }
}

bool ParseBool(std::string_view text)
{
    while (!text.empty() && static_cast<unsigned char>(text.front()) <= ' ') text.remove_prefix(1);
    while (!text.empty() && static_cast<unsigned char>(text.back()) <= ' ') text.remove_suffix(1);
    std::string word(text.substr(0, 6));
    for (char& c : word) c |= 0x20;
    if (word == "true") return true;
    if (word == "false") return false;
    throw FormatError("neither true nor false: \"" + word + '"');
}

}

template <class T>
struct Value::Box : Shared {
    explicit Box(T content) : content(std::move(content)) {}
    T content;
};

Value::Value(std::string text) : m_kind(Kind::Text) { m_data.shared = new Box<std::string>(std::move(text)); }
Value::Value(ValueList list) : m_kind(Kind::List) { m_data.shared = new Box<ValueList>(std::move(list)); }
Value::Value(ValueMap map) : m_kind(Kind::Map) { m_data.shared = new Box<ValueMap>(std::move(map)); }

void Value::Release()
{
    // Whoever holds the last use may skip the costly locked subtraction.
    if (m_data.shared->uses.load(std::memory_order_acquire) != 1 && --m_data.shared->uses != 0) return;
    switch (m_kind) {
    case Kind::Text: delete static_cast<Box<std::string>*>(m_data.shared); break;
    case Kind::List: delete static_cast<Box<ValueList>*>(m_data.shared); break;
    default: delete static_cast<Box<ValueMap>*>(m_data.shared); break;
    }
}

void Value::Expect(Kind kind) const
{
    if (m_kind != kind) ThrowKind(m_kind, NameOfKind(kind));
}

template <class T>
T& Value::Open(Kind kind) const
{
    Expect(kind);
    return static_cast<Box<T>*>(m_data.shared)->content;
}

bool Value::Bool() const { Expect(Kind::Bool); return m_data.whole != 0; }
int32_t Value::Int32() const { Expect(Kind::Int32); return static_cast<int32_t>(m_data.whole); }
int64_t Value::Int64() const { Expect(Kind::Int64); return m_data.whole; }
float Value::Float() const { Expect(Kind::Float); return m_data.single; }
double Value::Double() const { Expect(Kind::Double); return m_data.number; }
const std::string& Value::Text() const { return Open<std::string>(Kind::Text); }
ValueList& Value::List() const { return Open<ValueList>(Kind::List); }
ValueMap& Value::Map() const { return Open<ValueMap>(Kind::Map); }

template <class T>
T Value::To() const
{
    if constexpr (std::is_same_v<T, std::string>) {
        switch (m_kind) {
        case Kind::Null: return "";
        case Kind::Bool: return m_data.whole ? "True" : "False";
        case Kind::Int32:
        case Kind::Int64: return NumberText(m_data.whole);
        case Kind::UInt32:
        case Kind::UInt64: return NumberText(m_data.unsignedWhole);
        case Kind::Float: return NumberText(m_data.single);
        case Kind::Double: return NumberText(m_data.number);
        case Kind::Text: return Text();
        default: ThrowKind(m_kind, "text");
        }
    } else if constexpr (std::is_same_v<T, bool>) {
        switch (m_kind) {
        case Kind::Null: return false;
        case Kind::Float: return m_data.single != 0;
        case Kind::Double: return m_data.number != 0;
        case Kind::Text: return ParseBool(Text());
        case Kind::List:
        case Kind::Map: ThrowKind(m_kind, "bool");
        default: return m_data.whole != 0;
        }
    } else {
        switch (m_kind) {
        case Kind::Null: return 0;
        case Kind::Bool:
        case Kind::Int32:
        case Kind::Int64: return Narrow<T>(m_data.whole);
        case Kind::UInt32:
        case Kind::UInt64: return Narrow<T>(m_data.unsignedWhole);
        case Kind::Float: return Narrow<T>(m_data.single);
        case Kind::Double: return Narrow<T>(m_data.number);
        case Kind::Text: return ParseNumber<T>(Text());
        default: ThrowKind(m_kind, "a number");
        }
    }
}

template bool Value::To() const;
template int8_t Value::To() const;
template uint8_t Value::To() const;
template int16_t Value::To() const;
template uint16_t Value::To() const;
template int32_t Value::To() const;
template uint32_t Value::To() const;
template int64_t Value::To() const;
template uint64_t Value::To() const;
template float Value::To() const;
template double Value::To() const;
template std::string Value::To() const;

const Value& Value::operator[](std::string_view key) const { return Map()[key]; }
const Value* Value::Find(std::string_view key) const { return Map().Find(key); }
void Value::Set(std::string_view key, Value value) const { Map().Set(key, std::move(value)); }

const Value& Value::operator[](int index) const
{
    const ValueList& list = List();
    if (index < 0 || static_cast<size_t>(index) >= list.size()) throw ArgumentError("no element " + std::to_string(index) + " in a list of " + std::to_string(list.size()));
    return list[index];
}

size_t Value::size() const { return IsList() ? List().size() : Map().size(); }

bool Value::operator==(const Value& other) const
{
    if (IsNumber() && other.IsNumber()) {
        const bool real = m_kind >= Kind::Float, otherReal = other.m_kind >= Kind::Float;
        if (real || otherReal) return To<double>() == other.To<double>();
        const bool large = m_kind == Kind::UInt64 && m_data.whole < 0, otherLarge = other.m_kind == Kind::UInt64 && other.m_data.whole < 0;
        return m_data.whole == other.m_data.whole && large == otherLarge;
    }
    if (m_kind != other.m_kind) return false;
    switch (m_kind) {
    case Kind::Null: return true;
    case Kind::Bool: return m_data.whole == other.m_data.whole;
    case Kind::Text: return Text() == other.Text();
    case Kind::List: return List() == other.List();
    default: break;
    }
    const ValueMap& map = Map();
    if (map.size() != other.Map().size()) return false;
    for (const auto& [key, value] : map) {
        const Value* match = other.Find(key);
        if (!match || !(value == *match)) return false;
    }
    return true;
}

void PrintTo(const Value& value, std::ostream* out) { *out << Json::Write(value); }

ValueMap::ValueMap(std::initializer_list<Entry> entries)
{
    Reserve(entries.size());
    for (const Entry& entry : entries) Set(entry.key, entry.value);
}

// The place of a key, or the number of entries when it is not there.
size_t ValueMap::IndexOf(std::string_view key) const
{
    if (m_index.empty()) {
        size_t place = 0;
        while (place < m_entries.size() && m_entries[place].key != key) ++place;
        return place;
    }
    const size_t mask = m_index.size() - 1;
    for (size_t slot = std::hash<std::string_view>()(key) & mask; m_index[slot]; slot = (slot + 1) & mask) {
        if (m_entries[m_index[slot] - 1].key == key) return m_index[slot] - 1;
    }
    return m_entries.size();
}

void ValueMap::BuildIndex()
{
    m_index.clear();
    if (m_entries.size() <= kSmallMap) return;
    const size_t size = std::bit_ceil(2 * m_entries.capacity());
    m_index.resize(size);
    for (size_t place = 0; place < m_entries.size(); ++place) {
        size_t slot = std::hash<std::string_view>()(m_entries[place].key) & (size - 1);
        while (m_index[slot]) slot = (slot + 1) & (size - 1);
        m_index[slot] = static_cast<uint32_t>(place + 1);
    }
}

void ValueMap::Append(std::string&& key, Value&& value)
{
    m_entries.push_back({std::move(key), std::move(value)});
    const size_t count = m_entries.size();
    if (count <= kSmallMap) return;
    if (m_index.size() < 2 * count) return BuildIndex();
    const size_t mask = m_index.size() - 1;
    size_t slot = std::hash<std::string_view>()(m_entries.back().key) & mask;
    while (m_index[slot]) slot = (slot + 1) & mask;
    m_index[slot] = static_cast<uint32_t>(count);
}

const Value* ValueMap::Find(std::string_view key) const
{
    const size_t place = IndexOf(key);
    return place < m_entries.size() ? &m_entries[place].value : nullptr;
}

const Value& ValueMap::operator[](std::string_view key) const
{
    if (const Value* value = Find(key)) return *value;
    throw MissingKey("no key \"" + std::string(key) + '"');
}

void ValueMap::Set(std::string_view key, Value value)
{
    const size_t place = IndexOf(key);
    if (place < m_entries.size()) m_entries[place].value = std::move(value);
    else Append(std::string(key), std::move(value));
}

void ValueMap::Add(std::string_view key, Value value)
{
    if (Has(key)) throw ArgumentError("the key \"" + std::string(key) + "\" exists already");
    Append(std::string(key), std::move(value));
}

bool ValueMap::Remove(std::string_view key)
{
    const size_t place = IndexOf(key);
    if (place == m_entries.size()) return false;
    m_entries.erase(m_entries.begin() + static_cast<ptrdiff_t>(place));
    BuildIndex();
    return true;
}

void ValueMap::Clear()
{
    m_entries.clear();
    m_index.clear();
}
