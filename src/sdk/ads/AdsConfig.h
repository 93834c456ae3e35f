#pragma once
#include "engine/core/Task.h"
#include "sdk/ads/AdsTypes.h"
#include "sdk/config/DynamicRemoteConfigService.h"
#include "sdk/messages/Frequency.h"

struct AdsFilter {
    AdType type = AdType::NONE;
    std::string unit = {}, network = {};
};

// Settings of the ads. The makers may send one several times, tagged for a type of ad, an ad unit, a network or a placement; the
// variant that fits best counts.
class AdsConfig {
public:
    using For = AdsFilter;
    static bool Flag(std::string_view key, const For& what = {});
    static double Number(std::string_view key, const For& what = {});
    static List<double> Numbers(std::string_view key, const For& what);

    static Task<> Fetch(int cacheMinutes);
};

// Whether ads of a type may be shown at a placement, and how often.
struct SupplyConfig {
    bool isEnabled = true;
    List<int> opportunities; // empty: all
    std::optional<int> opportunitiesPerAd;
    Frequency capping;
    bool hasCapping = false;
    // Of the setting that says so, for the reports.
    std::string id, description = "Supply Config";
    int version = 1;

    static SupplyConfig Of(AdType type, const Placement* placement);
    static SupplyConfig Switch(AdType type); // the one for the whole type
};

// Keys and units of the networks, from a file that the game ships.
struct AdsKeysConfig {
    std::string maxBanner, maxInterstitial, maxRewarded, tapjoyKey, tapjoyTag, amazonAppId, amazonBanner, amazonInterstitial,
        amazonRewarded, soomlaKey, mastfoldToken, mastfoldSecret, nimbusPublisher, nimbusKey;
    bool isDebug = false;

    static AdsKeysConfig Read(const std::string& configName, bool isDebug);
    std::string MaxUnit(AdType type) const;
    std::string AmazonSlot(AdType type) const;

private:
    void Fill(const Value& file, const std::string& configName);
    void TakeFromGame();
};
