#include "net/legacy/ServerVersionInfo.h"

#include "core/TFUtils.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"

#include <charconv>

using LegacyVersionInfo = ServerVersionInfo::LegacyVersionInfo;

std::optional<VersionNumber> VersionNumber::Parse(std::string_view text)
{
    VersionNumber version{{}};
    for (const std::string& part : Split(text, '.')) {
        int number = 0;
        const auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), number);
        if (error != std::errc() || *end || number < 0) return std::nullopt;
        version.parts.push_back(number);
    }
    if (version.parts.size() < 2 || version.parts.size() > 4) return std::nullopt;
    return version;
}

static std::optional<LegacyVersionInfo> ReadLegacyVersion(const Value& record)
{
    if (!record.IsMap()) return std::nullopt;
    const auto version = VersionNumber::Parse(TFUtils::LoadString(record, "version", ""));
    const std::string url = TFUtils::LoadString(record, "url", ""), expiry = TFUtils::LoadString(record, "expiry", "");
    if (!version || url.empty()) return std::nullopt;
    if (expiry.empty()) return LegacyVersionInfo{*version, url};

    DateTime date;
    if (!DateTime::TryParseExact(expiry, "yyyy-MM-dd", date)) return std::nullopt;
    return LegacyVersionInfo{*version, url, date.As(Zone::Utc)};
}

std::string ServerVersionInfo::StoreKey(const std::string& name) { return (TFUtils::AmazonDevice ? "amazon_" : "android_") + name; }

void ServerVersionInfo::ReadJson(const Value& record)
{
    serverVersion = VersionNumber::Parse(TFUtils::LoadString(record, StoreKey("version"), "")).value_or(VersionNumber());
    updateUrl = TFUtils::LoadString(record, StoreKey("url"), "");
    legacyVersionInfo.clear();
    if (const Value* entries = record.Find("legacy_versions"); entries && entries->IsList())
        for (const Value& entry : entries->List())
            if (const auto legacy = ReadLegacyVersion(entry)) legacyVersionInfo.Add(*legacy);
    StableSort(legacyVersionInfo, [](const LegacyVersionInfo& a, const LegacyVersionInfo& b) { return a.version > b.version; });
}

std::string ServerVersionInfo::getLegacyServerUrl(const VersionNumber& version, const DateTime& time) const
{
    if (!IsLegacyVersion(version)) return {};
    for (const LegacyVersionInfo& legacy : legacyVersionInfo)
        if (legacy.version <= version) return legacy.expiry && time >= *legacy.expiry ? "" : legacy.url;
    return {};
}
