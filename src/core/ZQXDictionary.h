#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Value.h"

#include <optional>

struct ZQXDictionaryEntry {
    std::string key;
    std::optional<std::string> value;
};

// Texts by key, in the order in which they came.
class ZQXDictionary {
public:
    void SetValue(std::string_view key, const std::string& value) { Store(key, value); }
    void SetValue(std::string_view key, const char* value) { Store(key, value); }
    void SetValue(std::string_view key, float value); // with 16 places
    void SetValue(std::string_view key, int value);
    void SetValue(std::string_view key, const Value& value); // what has no text form stores nothing

    std::optional<std::string> GetValue(std::string_view key) const;
    int GetValueAsInt(std::string_view key) const;
    float GetValueAsFloat(std::string_view key) const;
    std::string GetValueAsString(std::string_view key) const { return GetValue(key).value_or(""); }
    bool ContainsKey(std::string_view key) const { return dict.Contains(key); }
    void CreateDictionary(); // the map anew from the list
    bool isValid() const;    // begins with "ERROR_ID" 0 and "ERROR_MSG"

    List<ZQXDictionaryEntry> entries;

private:
    void Store(std::string_view key, std::optional<std::string> value);

    Map<std::string, std::optional<std::string>> dict;
};
