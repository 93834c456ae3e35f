#include "sdk/ads/Eligibility.h"

#include "engine/core/Json.h"
#include "engine/core/Uri.h"
#include "engine/system/Files.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/Tools.h"

static DateTime Now() { return NorvaneServiceFactory::GetService<IClockProvider>()->GetServerTime(); }
static std::string KeyOf(AdType type, const Placement& placement) { return NameOf(type) + "." + placement.Primary; }

static std::string StatsFile(const std::string& userId)
{
    const std::string user = EscapeUri(userId);
    return Files::Join(Files::PersistentFolder() + "/AdsStats", user.empty() || !Files::IsPlainName(user) ? "EMPTY" : user) +
           "/AdsStatsContent";
}

std::optional<AdSkipReason> Eligibility::Refuses(AdType type, const Placement* placement) const
{
    SupplyConfig supply = SupplyConfig::Of(type, placement);
    if (!supply.isEnabled || !SupplyConfig::Switch(type).isEnabled) return AdSkipReason::AD_DISABLED;
    if (!placement) return {};
    const int opportunity = placement->Opportunity;
    if (!supply.opportunities.empty() && !supply.opportunities.Contains(opportunity)) return AdSkipReason::EXCLUDED_OPPORTUNITY;
    if (const int per = supply.opportunitiesPerAd.value_or(0); per >= 1 && opportunity % per != 0)
        return AdSkipReason::EXCLUDED_OPPORTUNITY;
    const Frequency* shown = m_shown.Find(KeyOf(type, *placement));
    if (!supply.hasCapping || !shown) return {};
    supply.capping.MergeState(*shown);
    return supply.capping.CanDisplay(Now()) ? std::nullopt : std::optional(AdSkipReason::CAPPING_RULE);
}

void Eligibility::CountImpression(AdType type, const Placement& placement)
{
    SupplyConfig supply = SupplyConfig::Of(type, &placement);
    const std::string key = KeyOf(type, placement);
    if (!supply.hasCapping) {
        m_shown.Remove(key);
        return;
    }
    if (const Frequency* shown = m_shown.Find(key)) supply.capping.MergeState(*shown);
    supply.capping.AddImpression(Now());
    m_shown.Set(key, supply.capping);
    Store(); // a game that ends does not always go to the background first
}

void Eligibility::Store() const
{
    ValueList stats;
    for (const auto& [key, shown] : m_shown) stats.push_back(ValueMap{{"id", key}, {"frequencyState", shown.WriteState()}});
    try {
        Files::Write(StatsFile(m_user), Json::Write(ValueMap{{"stats", std::move(stats)}}));
    } catch (const FileError& error) {
        QVLogger::LogWarning(std::string("Failed to persist: ") + error.what());
    }
}

void Eligibility::Restore()
{
    if (const std::string user = NorvaneServiceFactory::GetService<UserIdProvider>()->UserId; user != m_user) {
        m_user = user;
        m_shown.clear();
    }
    std::string text;
    if (!Files::TryRead(StatsFile(m_user), text)) return;
    try {
        for (const Value& record : Json::Parse(text)["stats"].List()) {
            const std::string key = record["id"].To<std::string>();
            if (m_shown.Contains(key)) continue; // what runs knows more
            Frequency kept = Frequency::FromState(record["frequencyState"]);
            m_shown.Set(key, std::move(kept));
        }
    } catch (const std::exception& error) {
        QVLogger::LogWarning(std::string("Failed to persist: ") + error.what());
    }
}
