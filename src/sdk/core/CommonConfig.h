#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <string>

ENUM(BuildType, Debug = 0, Production, AdHoc)

// What the SDK must know of the application, from the file that the game ships.
struct CommonConfig {
    std::string buildType, appKey, apiKey, nonMobileBundleId;

    static Ptr<CommonConfig> GetConfig(bool reload); // none when the game ships no such file
    static std::string GetApiKey();                  // empty, and a word in the log, without one

    void Load(const std::string& appConfig, const Value& appConfigJson); // as the maker's tools write it: {"HalcyonKey": "..."}
    bool Validate() const { return !apiKey.empty(); }
    bool IsProductionMode() const { return buildType == "Production"; }
    void SetProductionMode(bool isProduction) { buildType = isProduction ? "Production" : "Debug"; }
    BuildType ParseBuildType() const;
};

// Files and services that the SDK is told of.
namespace SdkFiles {
Value ReadShipped(std::string_view path);       // "Norvane/CommonConfig"; null when the game ships none
std::string ServiceUrl(std::string_view path);  // of the maker's services; empty when the game names none, and without a network
std::string ServicePage(std::string_view path); // the same for later, or for a browser, which tells itself when it has no network
std::string SupportPage(std::string_view path); // of the help desk, for a browser
}
