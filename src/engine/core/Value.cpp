#include "engine/core/Value.h"

#include "engine/core/Json.h"
#include "engine/core/Numbers.h"

#include <bit>
#include <cmath>
#include <functional>
#include <ostream>
#include <utility>

namespace {

constexpr size_t kSmallMap = 12; // up to here a walk over the keys is as fast as hashing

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
        if (!(whole >= static_cast<double>(std::numeric_limits<T>::min()) && whole < end))
            throw OverflowError("number out of range: " + NumberText(number));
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

} // namespace

template <class T>
struct Value::Box : Shared {
    explicit Box(auto&& from) : content(std::forward<decltype(from)>(from)) {}
    T content;
};

Value::Value(std::string text) : m_kind(Kind::Text) { m_data.shared = new Box<std::string>(std::move(text)); }
Value::Value(std::string_view text) : m_kind(Kind::Text) { m_data.shared = new Box<std::string>(text); }
Value::Value(const ValueList& list) : Value(ValueList(list)) {}
Value::Value(const ValueMap& map) : Value(ValueMap(map)) {}
Value::Value(ValueList&& list) : m_kind(Kind::List) { m_data.shared = new Box<ValueList>(std::move(list)); }
Value::Value(ValueMap&& map) : m_kind(Kind::Map) { m_data.shared = new Box<ValueMap>(std::move(map)); }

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

bool Value::Bool() const
{
    Expect(Kind::Bool);
    return m_data.whole != 0;
}
int32_t Value::Int32() const
{
    Expect(Kind::Int32);
    return static_cast<int32_t>(m_data.whole);
}
int64_t Value::Int64() const
{
    Expect(Kind::Int64);
    return m_data.whole;
}
float Value::Float() const
{
    Expect(Kind::Float);
    return m_data.single;
}
double Value::Double() const
{
    Expect(Kind::Double);
    return m_data.number;
}
const std::string& Value::Text() const& { return Open<std::string>(Kind::Text); }
ValueList& Value::List() const& { return Open<ValueList>(Kind::List); }
ValueMap& Value::Map() const& { return Open<ValueMap>(Kind::Map); }
const ValueList Value::List() const&& { return Open<ValueList>(Kind::List); }
const ValueMap Value::Map() const&& { return Open<ValueMap>(Kind::Map); }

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

const Value& Value::operator[](std::string_view key) const& { return Map()[key]; }
const Value* Value::Find(std::string_view key) const& { return Map().Find(key); }
bool Value::Contains(std::string_view key) const { return Map().Contains(key); }
void Value::Set(std::string_view key, Value value) const { Map().Set(key, std::move(value)); }

const Value& Value::operator[](int index) const&
{
    const ValueList& list = List();
    if (index < 0 || static_cast<size_t>(index) >= list.size())
        throw ArgumentError("no element " + std::to_string(index) + " in a list of " + std::to_string(list.size()));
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

// The names of the fields, in order. Large maps find a name through an open hash table of places + 1.
struct ValueMap::Keys {
    std::vector<std::string> names;
    std::vector<uint32_t> index;

    static size_t Hash(std::string_view key) { return std::hash<std::string_view>()(key); }

    // The place of a key, or the number of keys when it is not there.
    size_t Find(std::string_view key) const
    {
        if (index.empty()) {
            size_t place = 0;
            while (place < names.size() && names[place] != key) ++place;
            return place;
        }
        const size_t mask = index.size() - 1;
        for (size_t slot = Hash(key) & mask; index[slot]; slot = (slot + 1) & mask) {
            if (names[index[slot] - 1] == key) return index[slot] - 1;
        }
        return names.size();
    }

    void Add(std::string_view key)
    {
        names.emplace_back(key);
        if (names.size() <= kSmallMap) return;
        if (index.size() < 2 * names.size()) BuildIndex();
        else Enter(names.size() - 1);
    }

    void Enter(size_t place)
    {
        const size_t mask = index.size() - 1;
        size_t slot = Hash(names[place]) & mask;
        while (index[slot]) slot = (slot + 1) & mask;
        index[slot] = static_cast<uint32_t>(place + 1);
    }

    void BuildIndex()
    {
        index.clear();
        if (names.size() <= kSmallMap) return;
        index.resize(std::bit_ceil(2 * names.capacity()));
        for (size_t place = 0; place < names.size(); ++place) Enter(place);
    }
};

ValueMap::ValueMap(std::initializer_list<Field> fields)
{
    Reserve(fields.size());
    for (const Field& field : fields) Set(field.key, field.value);
}

ValueMap::ValueMap(const ValueMap& withSameKeys, std::vector<Value> values) : m_keys(withSameKeys.m_keys), m_values(std::move(values))
{
    if (m_values.size() != withSameKeys.size()) throw ArgumentError("as many values as keys are needed");
}

const std::string& ValueMap::KeyAt(size_t place) const { return m_keys->names[place]; }

const Value* ValueMap::Find(std::string_view key) const
{
    if (!m_keys) return nullptr;
    const size_t place = m_keys->Find(key);
    return place < m_values.size() ? &m_values[place] : nullptr;
}

const Value& ValueMap::operator[](std::string_view key) const
{
    if (const Value* value = Find(key)) return *value;
    throw MissingKey("no key \"" + std::string(key) + '"');
}

// The keys, for a change: a copy while other maps use them too.
ValueMap::Keys& ValueMap::OwnKeys()
{
    if (!m_keys || m_keys.use_count() != 1) m_keys = m_keys ? std::make_shared<Keys>(*m_keys) : std::make_shared<Keys>();
    std::atomic_thread_fence(std::memory_order_acquire); // another thread may have read them just before it let go
    return *m_keys;
}

void ValueMap::Set(std::string_view key, Value value)
{
    if (const Value* known = Find(key)) {
        const_cast<Value&>(*known) = std::move(value);
        return;
    }
    OwnKeys().Add(key);
    m_values.push_back(std::move(value));
}

void ValueMap::Add(std::string_view key, Value value)
{
    if (Contains(key)) throw ArgumentError("the key \"" + std::string(key) + "\" exists already");
    Set(key, std::move(value));
}

bool ValueMap::Remove(std::string_view key)
{
    const Value* value = Find(key);
    if (!value) return false;
    const ptrdiff_t place = value - m_values.data();
    Keys& keys = OwnKeys();
    keys.names.erase(keys.names.begin() + place);
    keys.BuildIndex();
    m_values.erase(m_values.begin() + place);
    return true;
}

void ValueMap::clear()
{
    m_keys = nullptr;
    m_values.clear();
}
