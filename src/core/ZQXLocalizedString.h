#pragma once

#include <string>
#include <string_view>

// A key that is translated when it is first shown.
class ZQXLocalizedString {
public:
    ZQXLocalizedString(std::string_view key = {}) : m_key(key) {}
    const std::string& GetKey() const { return m_key; }
    const std::string& Localized() const;
    bool operator==(const ZQXLocalizedString& other) const { return m_key == other.m_key; }
    auto operator<=>(const ZQXLocalizedString& other) const { return m_key <=> other.m_key; }

private:
    std::string m_key;
    mutable std::string m_localized;
};
