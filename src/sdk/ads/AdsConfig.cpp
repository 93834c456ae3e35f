#include "sdk/ads/AdsConfig.h"

#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/GameConfigManager.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/QVLogger.h"

#include <cmath>

static constexpr char kSupply[] = "AdsSupplyConfig";
static std::string AdsType() { return "AdsConfig-" + NativeInfo::GetPlatform(); }

Task<> AdsConfig::Fetch(int cacheMinutes)
{
    co_await NorvaneServiceFactory::GetService<DynamicRemoteConfigService>()->FetchConfigurations({kSupply, AdsType()}, cacheMinutes);
}

// ---- The variant that fits

// Each tag that a variant has must be among those asked for; later ones weigh more than all before.
static int Score(const ConfigProperty& property, const List<std::string>& filters)
{
    int score = 0;
    if (property.tags)
        for (const std::string& tag : *property.tags) {
            const int place = filters.IndexOf(tag);
            if (place < 0) return -1;
            score += 1 << place;
        }
    return score;
}

static std::optional<ConfigProperty> Find(const std::string& type, std::string_view key, const List<std::string>& filters)
{
    std::optional<ConfigProperty> best;
    int bestScore = -1;
    for (const ConfigProperty& property : NorvaneServiceFactory::GetService<DynamicRemoteConfigService>()->GetConfigType(type))
        if (const int score = property.key == key ? Score(property, filters) : -1; score > bestScore) {
            best = property;
            bestScore = score;
        }
    return best;
}

static List<std::string> Filters(const AdsConfig::For& what)
{
    List<std::string> filters;
    if (what.type != AdType::NONE) filters.Add("type_" + ToLower(NameOf(what.type)));
    if (!what.unit.empty()) filters.Add("unit_" + what.unit);
    if (!what.network.empty()) filters.Add("net_" + ToLower(what.network));
    return filters;
}

// ---- Values

static double Default(std::string_view key)
{
    static constexpr struct {
        std::string_view key;
        double value;
    } kDefaults[] = {{"should_forward_placement_mediator", 1}, {"unified_id_enabled", 1}, {"unified_id_lazy_set_max_count", 3},
        {"mastfold_request_timeout_seconds", 5}, {"mastfold_cache_refresh_interval_hours", 8}, {"nimbus_timeout_seconds", 5},
        {"nimbus_close_delay_seconds", 5}, {"nimbus_min_video_duration_seconds", 15}, {"nimbus_max_video_duration_seconds", 30},
        {"rtb_max_competitions_lost_reload", 3}, {"fullscreen_manual_dismiss_delay_seconds", 5},
        {"rtb_fullscreen_manual_dismiss_delay_seconds", 60}, {"check_fullscreen_ad_visible_native_seconds", -1}};
    for (const auto& row : kDefaults)
        if (row.key == key) return row.value;
    return 0; // off
}

bool AdsConfig::Flag(std::string_view key, const For& what)
{
    const auto found = Find(AdsType(), key, Filters(what));
    return found ? ToLower(Trim(found->value)) == "true" : Default(key) != 0;
}

double AdsConfig::Number(std::string_view key, const For& what)
{
    const auto found = Find(AdsType(), key, Filters(what));
    if (!found) return Default(key);
    double number = 0;
    TryParseNumber(found->value, number);
    return std::isfinite(number) ? number : 0;
}

List<double> AdsConfig::Numbers(std::string_view key, const For& what)
{
    const auto found = Find(AdsType(), key, Filters(what));
    const Value list = found ? Json::Parse(found->value) : Value();
    if (!list.IsList()) return key == "rtb_padding_cpm_tier_bounds" ? List<double>{5, 20, 40, 999} : List<double>{10, 10, 10, 10};
    List<double> numbers;
    for (const Value& one : list.List()) {
        double number = 0;
        if (one.IsNumber()) number = one.To<double>();
        else if (one.IsText()) TryParseNumber(one.Text(), number);
        numbers.Add(std::isfinite(number) ? number : 0);
    }
    return numbers;
}

// ---- Supply

static void Name(SupplyConfig& supply, const ConfigProperty& property)
{
    supply.id = property.id;
    supply.description = property.description;
    supply.version = property.version;
}

SupplyConfig SupplyConfig::Switch(AdType type)
{
    SupplyConfig supply{.description = "Ads Enabled"};
    if (const auto found = Find(kSupply, "ads_enabled", Filters({.type = type}))) {
        supply.isEnabled = ToLower(Trim(found->value)) == "true";
        Name(supply, *found);
    }
    return supply;
}

SupplyConfig SupplyConfig::Of(AdType type, const Placement* placement)
{
    SupplyConfig supply;
    List<std::string> filters = Filters({.type = type});
    if (placement) filters.Add("placement_" + placement->Primary);
    const auto found = Find(kSupply, "properties", filters);
    if (!found) return supply;
    Name(supply, *found);
    const Value fields = Json::Parse(found->value);
    if (!fields.IsMap()) return supply;
    if (const Value* enabled = fields.Find("enabled"); enabled && enabled->GetKind() == Value::Kind::Bool)
        supply.isEnabled = enabled->Bool();
    if (const Value* list = fields.Find("opportunities"); list && list->IsList())
        for (const Value& one : list->List()) supply.opportunities.Add(one.IsNumber() ? ToInt(one.To<double>()) : 0);
    if (const Value* per = fields.Find("opportunitiesPerAd"); per && per->IsNumber()) supply.opportunitiesPerAd = ToInt(per->To<double>());
    List<FrequencyOption> options;
    if (const Value* rules = fields.Find("cappingRules"); rules && rules->IsList())
        for (const Value& rule : rules->List()) {
            if (!rule.IsMap()) continue;
            const Value *impressions = rule.Find("impressions"), *period = rule.Find("period"), *unit = rule.Find("unit");
            const auto known = unit && unit->IsText() ? Parse<FrequencyUnit>(unit->Text()) : std::nullopt;
            if (known && impressions && impressions->IsNumber() && period && period->IsNumber())
                options.Add({ToInt(impressions->To<double>()), *known, ToInt(period->To<double>())});
        }
    supply.hasCapping = !options.empty();
    supply.capping = Frequency(std::move(options));
    return supply;
}

// ---- Keys

AdsKeysConfig AdsKeysConfig::Read(const std::string& configName, bool isDebug)
{
    const Value file = SdkFiles::ReadShipped("NorvaneAds/" + CommonConfig::GetApiKey() + "/AdsKeysConfig");
    AdsKeysConfig keys{.isDebug = isDebug};
    try {
        keys.Fill(file, configName);
    } catch (const std::exception& error) { // the game starts without them, too
        QVLogger::LogWarning(std::string("The ads' keys cannot be read: ") + error.what());
    }
    keys.TakeFromGame();
    return keys;
}

// The game may try other units than those that it ships.
void AdsKeysConfig::TakeFromGame()
{
    const struct {
        const char* key;
        std::string& field;
    } kFields[] = {{"Ads.Max.Banner.AdUnitId", maxBanner}, {"Ads.Max.Interstitial.AdUnitId", maxInterstitial},
        {"Ads.Max.Rewarded.AdUnitId", maxRewarded}, {"Ads.Tapjoy.Offerwall.ApiKey", tapjoyKey}, {"Ads.Tapjoy.Offerwall.Tag", tapjoyTag},
        {"Ads.Amazon.Init.AppId", amazonAppId}, {"Ads.Amazon.Banner.UUID", amazonBanner},
        {"Ads.Amazon.Interstitial.UUID", amazonInterstitial}, {"Ads.Amazon.Rewarded.UUID", amazonRewarded}};
    for (const auto& row : kFields) row.field = GameConfigManager::Instance()->GetOrDefault(row.key, row.field);
}

void AdsKeysConfig::Fill(const Value& file, const std::string& configName)
{
    const struct {
        const char *provider, *type;
        std::string& field;
    } kFields[] = {{"max", "banner", maxBanner}, {"max", "interstitial", maxInterstitial}, {"max", "rewarded", maxRewarded},
        {"tapjoy", "init", tapjoyKey}, {"tapjoy", "tag", tapjoyTag}, {"amazon", "app_id", amazonAppId}, {"amazon", "banner", amazonBanner},
        {"amazon", "interstitial", amazonInterstitial}, {"amazon", "rewarded", amazonRewarded}, {"soomla", "init", soomlaKey},
        {"mastfold", "jwt", mastfoldToken}, {"mastfold", "signature", mastfoldSecret}, {"nimbus", "app_id", nimbusPublisher},
        {"nimbus", "init", nimbusKey}};

    const Value* configurations = file.IsMap() ? file.Find("configurations") : nullptr;
    if (!configurations || !configurations->IsList() || configurations->size() == 0) return;
    const std::string wanted = configName.empty() ? "default" : ToLower(configName);
    const Value* chosen = wanted == "default" ? &configurations->List()[0] : nullptr;
    for (const Value& one : configurations->List())
        if (ToLower(one["configName"].To<std::string>()) == wanted) chosen = &one;
    if (!chosen) return;
    for (const Value& provider : (*chosen)["providers"].List())
        for (const Value& entry : provider["configuration"].List()) {
            if (entry["platform"] != Value("android") || entry["environment"] != Value(isDebug ? "preview" : "production")) continue;
            for (const auto& row : kFields)
                if (provider["provider"] == Value(row.provider) && entry["type"] == Value(row.type))
                    row.field = entry["key"].To<std::string>();
        }
}

std::string AdsKeysConfig::MaxUnit(AdType type) const
{
    switch (type) {
    case AdType::BANNER: return maxBanner;
    case AdType::INTERSTITIAL: return maxInterstitial;
    case AdType::REWARDED: return maxRewarded;
    case AdType::OFFERWALL: return "offerwall";
    default: return "";
    }
}
std::string AdsKeysConfig::AmazonSlot(AdType type) const
{
    return type == AdType::BANNER         ? amazonBanner
           : type == AdType::INTERSTITIAL ? amazonInterstitial
           : type == AdType::REWARDED     ? amazonRewarded
                                          : "";
}
