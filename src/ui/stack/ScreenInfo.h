#pragma once
#include "engine/core/Any.h"
#include "engine/core/Map.h"

struct ScreenInfoError : std::runtime_error {
    using runtime_error::runtime_error;
};

// What travels with the push of a screen: values of any type by name.
//
//     Ptr<ScreenInfo> info = New<ScreenInfo>();
//     info->Add("item", item);
//     UIManager::Instance()->QueuePush("frontEnd_itemDetail", info, false);
//
// A value is read with the type it was written with; enumerations count as int, texts as std::string.
class ScreenInfo {
public:
    ScreenInfo() = default;
    ScreenInfo(std::initializer_list<Map<std::string, Any>::Entry> entries) : m_values(entries) {}
    explicit ScreenInfo(Map<std::string, Any> values) : m_values(std::move(values)) {}

    void Add(std::string_view key, Any value);     // throws when the key exists
    void Replace(std::string_view key, Any value); // throws when it doesn't
    bool KeyExists(std::string_view key) const { return m_values.Contains(key); }

    // Without `assert`, a missing key reads as 0, false, none or the empty text.
    template <class T>
    T Get(std::string_view key, bool assert = true) const
    {
        const Any* value = Find(key, assert);
        if (!value || !*value) return T();
        if constexpr (std::is_same_v<T, Any>) return *value;
        else return value->Get<T>();
    }
    template <class T>
    T TryGet(std::string_view key) const
    {
        return Get<T>(key, false);
    }
    // Whatever number or numeric text is there; 0 when there is none.
    int64_t GetLong(std::string_view key) const;

private:
    const Any* Find(std::string_view key, bool assert) const;
    Map<std::string, Any> m_values;
};
