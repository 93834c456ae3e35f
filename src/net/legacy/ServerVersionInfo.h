#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Value.h"

#include <optional>

// "1.12" or "1.12.0.3".
struct VersionNumber {
    static std::optional<VersionNumber> Parse(std::string_view text);
    auto operator<=>(const VersionNumber&) const = default;

    std::vector<int> parts = {1, 0};
};

// The version that the server wants, and where older clients may still play.
class ServerVersionInfo {
public:
    struct LegacyVersionInfo {
        VersionNumber version; // and those after it
        std::string url;
        std::optional<DateTime> expiry;
    };

    static std::string StoreKey(const std::string& name); // "version" is "android_version", or that of the device's other store
    void ReadJson(const Value& record);
    bool IsLegacyVersion(const VersionNumber& version) const { return version < serverVersion; }
    // Empty when the version needs none, or none is left for it.
    std::string getLegacyServerUrl(const VersionNumber& version, const DateTime& time = DateTime::UtcNow()) const;

    VersionNumber serverVersion;
    List<LegacyVersionInfo> legacyVersionInfo; // the newest first
    std::string updateUrl;
};
