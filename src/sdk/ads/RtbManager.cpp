#include "sdk/ads/RtbManager.h"

#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Sort.h"
#include "engine/core/Uri.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Preferences.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/QVLogger.h"

static constexpr char kForecasts[] = "QV.Ads.RTB.AdUnits", kForecastsTime[] = "QV.Ads.RTB.LastDownload";

// ---- Whether there is bidding

bool RtbManager::Draw(const std::string& adUnit)
{
    const std::string key = adUnit.empty() ? "default" : adUnit;
    if (const bool* drawn = m_draws.Find(key)) return *drawn;
    const double ratio = AdsConfig::Number("rtb_enabled_ratio", {.unit = key});
    return m_draws.Set(key, ratio > 0 && ratio >= Random::Double());
}

bool RtbManager::IsWanted()
{
    bool isWanted = false;
    for (const std::string& unit : {std::string(), m_keys.maxInterstitial, m_keys.maxRewarded}) isWanted |= Draw(unit);
    return isWanted;
}

bool RtbManager::IsEnabled(const std::string& adUnit)
{
    return m_bidder->state == MediatorAdapter::State::Ready && AdsConfig::Flag("mastfold_enabled") && Draw(adUnit);
}

// ---- The price

const RtbManager::LineItem* RtbManager::Forecast(const LoadFunnel& main) const
{
    const auto* unit = m_forecasts.Find(main.impression.AdUnitId.empty() ? main.adUnit : main.impression.AdUnitId);
    return unit ? unit->Find(main.impression.NetworkLineItemId + "###" + main.impression.Network) : nullptr;
}

std::optional<double> RtbManager::BasePrice(const LoadFunnel* main) const
{
    if (!main || !main->IsLoaded()) return 0;
    const auto precision = Parse(main->impression.Precision, ImpressionPrecision::UNKNOWN, EnumText::AnyCase);
    const bool isTold = precision == ImpressionPrecision::EXACT || precision == ImpressionPrecision::PUBLISHER_DEFINED;
    std::optional<double> live;
    if (isTold && !IsZero(main->impression.Revenue)) live = main->impression.Revenue * 1000;

    const LineItem* item = Forecast(*main);
    if (!item) return live;
    if (item->shouldIgnore) return {};
    if (item->isBackfill) return 0;
    if (precision == ImpressionPrecision::EXACT) return live;
    const double best = std::max(live.value_or(0), item->cpm);
    return IsZero(best) ? std::nullopt : std::optional(best);
}

std::optional<double> RtbManager::FloorPrice(const LoadFunnel* main) const
{
    const std::optional<double> base = BasePrice(main);
    if (!base || IsZero(*base)) return base;
    const AdsConfig::For what{.type = main->type, .unit = main->adUnit, .network = main->impression.Network};
    const List<double> bounds = AdsConfig::Numbers("rtb_padding_cpm_tier_bounds", what),
                       percents = AdsConfig::Numbers("rtb_padding_cpm_tier_percents", what);
    double percent = 0;
    if (bounds.size() != percents.size()) {
        QVLogger::LogWarning("Different amount of CPM tier bounds and percents (for RTB floor price padding)");
    } else if (!bounds.empty()) {
        const auto tier = std::ranges::find_if(bounds, [&](double bound) { return *base < bound; });
        percent = percents[std::min<size_t>(size_t(tier - bounds.begin()), bounds.size() - 1)];
    }
    const LineItem* item = Forecast(*main);
    percent += item ? item->padding : AdsConfig::Number("rtb_extra_padding_percent", what);
    return *base + percent * *base / 100;
}

// ---- Forecasts

// All or nothing: a list with one bad entry is not to be trusted.
void RtbManager::Read(const std::string& forecasts)
{
    m_forecasts.clear();
    const Value units = Json::Parse(forecasts);
    if (!units.IsList()) return;
    try {
        Map<std::string, Map<std::string, LineItem>> read;
        for (const Value& unit : units.List()) {
            const std::string unitId = unit["adUnitId"].To<std::string>();
            Map<std::string, LineItem>& items = read.Make(unitId);
            for (const Value& record : unit["lineItems"].List()) {
                const std::string id = record["networkLineItemId"].To<std::string>(), network = record["networkName"].To<std::string>();
                if (unitId.empty() || id.empty() || network.empty()) return;
                const auto number = [&](const char* key) { return record.Contains(key) ? record[key].To<double>() : 0; };
                const auto flag = [&](const char* key) { return record.Contains(key) && record[key].To<bool>(); };
                if (!items.Contains(id + "###" + network))
                    items.Set(id + "###" + network,
                        {number("estimatedCpm"), number("paddingPercentage"), flag("shouldIgnore"), flag("isBackfill")});
            }
        }
        m_forecasts = std::move(read);
    } catch (const std::exception& error) {
        QVLogger::LogWarning(std::string("The ads' forecasts cannot be read: ") + error.what());
    }
}

Task<> RtbManager::FetchForecasts(std::string country)
{
    constexpr uint64_t kLimit = 1 << 20; // bytes
    if (!AdsConfig::Flag("mastfold_enabled")) co_return;
    List<std::string> units{m_keys.maxInterstitial, m_keys.maxRewarded};
    Read(Preferences::GetText(kForecasts));
    DateTime last;
    const bool isKnown = std::ranges::all_of(units, [&](const std::string& unit) { return unit.empty() || m_forecasts.Contains(unit); });
    if (isKnown && DateTime::TryParse(Preferences::GetText(kForecastsTime), last)) {
        const double age = (DateTime::UtcNow() - last).TotalHours();
        if (age >= 0 && age <= AdsConfig::Number("mastfold_cache_refresh_interval_hours")) co_return;
    }
    const std::string apiKey = CommonConfig::GetApiKey();
    const char* missing = apiKey.empty()                  ? "API key"
                          : m_keys.mastfoldToken.empty()  ? "authorization token"
                          : m_keys.mastfoldSecret.empty() ? "signature secret"
                                                          : nullptr;
    if (missing) co_return QVLogger::LogWarning("Cannot obtain Mastfold forecasts due to missing " + std::string(missing) + ".");

    std::string address = SdkFiles::ServiceUrl("mastfold/v2/product/" + EscapeUri(apiKey) + "/ad-units?"), query;
    for (const std::string& unit : units) query += (query.empty() ? "adUnitId=" : "&adUnitId=") + EscapeUri(unit);
    if (!country.empty()) query += "&country=" + EscapeUri(country);
    const Ptr<WebRequest> request = WebRequest::Get(address + query);
    StableSort(units, [](const std::string& a, const std::string& b) { return a < b; });
    request->SetHeader("Authorization", "Bearer " + m_keys.mastfoldToken);
    request->SetHeader("X-Mastfold-Signature", Hex(HmacSha256(m_keys.mastfoldSecret, units[0] + ":" + units[1] + ":" + apiKey)));
    request->SetTimeout(ToInt(AdsConfig::Number("mastfold_request_timeout_seconds")));
    request->SetLimit(kLimit);
    co_await request->Send();
    if (!request->Error().empty()) co_return QVLogger::LogWarning("Failed to download adUnits from Mastfold.");
    Read(request->Data());
    Preferences::SetText(kForecasts, request->Data());
    Preferences::SetText(kForecastsTime, DateTime::UtcNow().ToText());
    Preferences::Save();
}
