#pragma once
#include "engine/core/Errors.h"
#include "engine/core/List.h"

#include <atomic>
#include <cstdint>
#include <initializer_list>
#include <iosfwd>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

class ValueList;
class ValueMap;

// A loosely typed value, as server messages, tables and saved data hold them.
// Copies share texts, lists and maps: what one holder changes in a list or map, all others see.
//
//     int level = record["level"].To<int>();                               // converts, or throws a ValueError
//     for (const auto& [id, amount] : reply["currencies"].Map()) ...       // in the order of the wire
//     Value payload = ValueMap{{"postcard_id", id}, {"tags", ValueList{"a", "b"}}};
class Value {
public:
    enum class Kind : uint8_t { Null, Bool, Int32, UInt32, Int64, UInt64, Float, Double, Text, List, Map };

    Value(std::nullptr_t = nullptr) {}
    template <class T>
        requires std::is_arithmetic_v<T> || std::is_enum_v<T>
    Value(T value);
    Value(std::string text);
    Value(std::string_view text);
    Value(const char* text) : Value(text ? Value(std::string_view(text)) : Value()) {}
    template <class T>
    Value(T*) = delete;
    Value(ValueList&& list);
    Value(ValueMap&& map);
    Value(const ValueList& list);
    Value(const ValueMap& map);

    Value(const Value& other) : m_data(other.m_data), m_kind(other.m_kind)
    {
        if (IsShared()) ++m_data.shared->uses;
    }
    Value(Value&& other) noexcept : m_data(other.m_data), m_kind(other.m_kind) { other.m_kind = Kind::Null; }
    Value& operator=(Value other) noexcept
    {
        std::swap(m_data, other.m_data);
        std::swap(m_kind, other.m_kind);
        return *this;
    }
    ~Value()
    {
        if (IsShared()) Release();
    }

    Kind GetKind() const { return m_kind; }
    bool IsNull() const { return m_kind == Kind::Null; }
    bool IsText() const { return m_kind == Kind::Text; }
    bool IsList() const { return m_kind == Kind::List; }
    bool IsMap() const { return m_kind == Kind::Map; }
    bool IsNumber() const { return m_kind >= Kind::Int32 && m_kind <= Kind::Double; }
    explicit operator bool() const { return !IsNull(); }

    // Strict: the value must be of that kind already; an int32 is not an int64. Null throws NullInput.
    bool Bool() const;
    int32_t Int32() const;
    int64_t Int64() const;
    float Float() const;
    double Double() const;
    const std::string& Text() const&;
    ValueList& List() const&;
    ValueMap& Map() const&;
    // Of a temporary value, a copy: `for (... : Json::Parse(text).Map())` must not walk over freed memory.
    std::string Text() const&& { return Text(); }
    const ValueList List() const&&;
    const ValueMap Map() const&&;

    // Converts: null is 0, fractions go to the nearest whole number (halves to the even one), texts are parsed.
    // For bool, int16_t to uint64_t, float, double and std::string, which is the value as a player would read it.
    template <class T>
    T To() const;

    // Fields of a map. Find gives null where operator[] throws.
    const Value& operator[](std::string_view key) const&;
    Value operator[](std::string_view key) const&& { return (*this)[key]; }
    const Value* Find(std::string_view key) const&;
    const Value* Find(std::string_view key) && = delete;
    bool Contains(std::string_view key) const;
    void Set(std::string_view key, Value value) const;
    // Elements of a list.
    const Value& operator[](int index) const&;
    Value operator[](int index) const&& { return (*this)[index]; }
    // Elements of a list or a map.
    size_t size() const;
    int Count() const { return int(size()); }

    // By content. Numbers of different kinds are equal when they mean the same number.
    bool operator==(const Value& other) const;

private:
    struct Shared {
        std::atomic<uint32_t> uses = 1;
    };
    template <class T>
    struct Box;
    union Data {
        int64_t whole = 0; // also bool and all smaller integers
        uint64_t unsignedWhole;
        float single;
        double number;
        Shared* shared;
    };

    bool IsShared() const { return m_kind >= Kind::Text; }
    void Release();
    template <class T>
    T& Open(Kind kind) const;
    void Expect(Kind kind) const;

    Data m_data;
    Kind m_kind = Kind::Null;
};

// What gtest prints when a comparison fails.
void PrintTo(const Value& value, std::ostream* out);

// A list whose only element is a list: ValueList{Value(ValueList{1, 2})}. The inner braces alone would be copied instead.
class ValueList : public ::List<Value> {
public:
    using ::List<Value>::List;
};

// Keeps the order in which keys were added; a new value for a known key keeps its place.
// Maps that were read from one list of like records share their keys until one of them gets or loses a key.
class ValueMap {
    struct Keys;

public:
    struct Entry {
        const std::string& key;
        const Value& value;
    };
    struct Field {
        std::string_view key;
        Value value;
    };
    class Iterator;

    ValueMap() = default;
    ValueMap(std::initializer_list<Field> fields);
    ValueMap(const ValueMap& withSameKeys, std::vector<Value> values);

    Iterator begin() const;
    Iterator end() const;
    size_t size() const { return m_values.size(); }
    int Count() const { return int(m_values.size()); }
    bool empty() const { return m_values.empty(); }
    const std::string& KeyAt(size_t place) const;
    const Value& ValueAt(size_t place) const { return m_values[place]; }

    const Value* Find(std::string_view key) const;
    bool Contains(std::string_view key) const { return Find(key) != nullptr; }
    const Value& operator[](std::string_view key) const; // throws MissingKey

    void Set(std::string_view key, Value value);
    void Add(std::string_view key, Value value); // throws ArgumentError when the key exists
    bool Remove(std::string_view key);
    void clear();
    void Reserve(size_t count) { m_values.reserve(count); }

private:
    Keys& OwnKeys();

    std::shared_ptr<Keys> m_keys; // none while the map is empty
    std::vector<Value> m_values;
};

class ValueMap::Iterator {
public:
    Iterator(const ValueMap& map, size_t place) : m_map(&map), m_place(place) {}
    Entry operator*() const { return {m_map->KeyAt(m_place), m_map->ValueAt(m_place)}; }
    Iterator& operator++()
    {
        ++m_place;
        return *this;
    }
    bool operator==(const Iterator& other) const { return m_place == other.m_place; }

private:
    const ValueMap* m_map;
    size_t m_place;
};

inline ValueMap::Iterator ValueMap::begin() const { return {*this, 0}; }
inline ValueMap::Iterator ValueMap::end() const { return {*this, size()}; }

template <class T>
    requires std::is_arithmetic_v<T> || std::is_enum_v<T>
Value::Value(T value)
{
    if constexpr (std::is_enum_v<T>) {
        m_data.whole = static_cast<int32_t>(value);
        m_kind = Kind::Int32;
    } else if constexpr (std::is_same_v<T, bool>) {
        m_data.whole = value;
        m_kind = Kind::Bool;
    } else if constexpr (std::is_same_v<T, float>) {
        m_data.single = value;
        m_kind = Kind::Float;
    } else if constexpr (std::is_floating_point_v<T>) {
        m_data.number = value;
        m_kind = Kind::Double;
    } else if constexpr (std::is_signed_v<T> || sizeof(T) < 4) {
        m_data.whole = value;
        m_kind = sizeof(T) == 8 ? Kind::Int64 : Kind::Int32;
    } else {
        m_data.unsignedWhole = value;
        m_kind = sizeof(T) == 8 ? Kind::UInt64 : Kind::UInt32;
    }
}
