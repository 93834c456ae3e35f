#pragma once
#include <string>
#include <string_view>

// A text key that is translated when it is first read. The translation is kept until the key changes.
class ZQXLocalizedString {
public:
    ZQXLocalizedString(std::string_view key = {}) : m_key(key) {}

    const std::string& key() const { return m_key; }
    void SetKey(std::string_view key) { *this = key; }
    const std::string& localized() const;
    const std::string& ToString() const { return localized(); }
    int CompareTo(const ZQXLocalizedString& other) const { return m_key.compare(other.m_key); }

private:
    std::string m_key;
    mutable std::string m_localized;
};
