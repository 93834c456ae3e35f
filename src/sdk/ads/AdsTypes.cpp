#include "sdk/ads/AdsTypes.h"

#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

#include <cmath>

bool IsZero(double number) { return std::abs(number) < 1e-7; }

Value Placement::SerializeExtras() const
{
    if (!Extras) return nullptr;
    ValueMap map;
    for (const auto& [key, value] : *Extras) map.Set(key, value);
    return Json::Write(map);
}

static std::string TextOf(const Value& record, std::string_view key)
{
    const Value* value = record.IsMap() ? record.Find(key) : nullptr;
    return value && !value->IsNull() ? value->To<std::string>() : "";
}

static double NumberOf(const Value& record, std::string_view key)
{
    double number = 0;
    TryParseNumber(TextOf(record, key), number);
    return std::isfinite(number) ? number : 0;
}

// The first name of the list that occurs in the text.
template <class E>
static std::string NameWithin(const std::string& text, const std::string& otherwise)
{
    for (const E member : All<E>())
        if (const std::string name = ToLower(NameOf(member)); text.find(name) != std::string::npos) return name;
    return otherwise;
}

ENUM(AdNetwork, MOPUB = 0, TAPJOY, ADMOB, APPLOVIN, CHARTBOOST, FACEBOOK, ENGINEADS, VUNGLE, APPONBOARD, IRONSOURCE, INMOBI, IQZONE, HYPRMX,
    AMAZON, FYBER, MINTEGRAL, NIMBUS, META, UNKNOWN)

static std::string MaxNetwork(const Value& record)
{
    if (!record.IsMap() || !record.Contains("network_name")) return "unknown";
    const std::string name = TextOf(record, "network_name");
    std::string first = ToLower(name.substr(0, name.find('_')));
    if (first.empty()) return "UNKNOWN";
    std::erase_if(first, [](unsigned char c) { return !std::isalnum(c); });
    return NameWithin<AdNetwork>(first, name);
}

static AdNetworkType MaxNetworkType(const std::string& precision, const std::string& network)
{
    const auto known = Parse<ImpressionPrecision>(precision, EnumText::AnyCase);
    if (!known) return AdNetworkType::UNKNOWN;
    switch (*known) {
    case ImpressionPrecision::ESTIMATED:
        return ToLower(network) == "facebook" || ToLower(network) == "meta" ? AdNetworkType::ADVANCED_BIDDING : AdNetworkType::TRADITIONAL;
    case ImpressionPrecision::PUBLISHER_DEFINED: return AdNetworkType::TRADITIONAL;
    case ImpressionPrecision::EXACT:
    case ImpressionPrecision::UNDISCLOSED:
    case ImpressionPrecision::UNDEFINED: return AdNetworkType::ADVANCED_BIDDING;
    default: return AdNetworkType::UNKNOWN;
    }
}

ImpressionData ImpressionData::Read(AdMediator mediator, const std::string& json)
{
    if (mediator == AdMediator::TAPJOY) return {.Network = "tapjoy"};
    const Value record = Json::Parse(json);
    if (mediator == AdMediator::NIMBUS) {
        const std::string network = ToLower(TextOf(record, "network"));
        return {.Revenue = NumberOf(record, "bid_raw") / 1000,
            .Network = network.empty()    ? "nimbus"
                       : network == "aps" ? "amazon"
                                          : network,
            .AuctionId = TextOf(record, "auction_id")};
    }
    const std::string precision = TextOf(record, "impression_precision");
    ImpressionData data{.AdUnitId = TextOf(record, "ad_unit_id"),
        .NetworkLineItemId = TextOf(record, "network_placement_id"),
        .CreativeId = TextOf(record, "creative_id"),
        .Revenue = NumberOf(record, "impression_revenue"),
        .Precision = precision.empty() ? "unknown" : NameWithin<ImpressionPrecision>(precision, precision),
        .Network = MaxNetwork(record)};
    data.NetworkType = MaxNetworkType(data.Precision, data.Network);
    return data;
}

ImpressionData ImpressionData::Merge(const ImpressionData& load, const ImpressionData& display)
{
    ImpressionData merged = load;
    for (std::string ImpressionData::* text : {&ImpressionData::AdUnitId, &ImpressionData::NetworkLineItemId, &ImpressionData::CreativeId,
             &ImpressionData::Network, &ImpressionData::Precision, &ImpressionData::AuctionId})
        if (!(display.*text).empty()) merged.*text = display.*text;
    if (!IsZero(display.Revenue)) merged.Revenue = display.Revenue;
    if (display.NetworkType != AdNetworkType::UNKNOWN) merged.NetworkType = display.NetworkType;
    return merged;
}

FailureInfo FailureInfo::Read(const std::string& json)
{
    const Value record = Json::Parse(json);
    return {Parse(TextOf(record, "reason"), AdFailureReason::UNSPECIFIED, EnumText::AnyCase), TextOf(record, "reason_detail")};
}
