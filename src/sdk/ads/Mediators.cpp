#include "sdk/ads/Mediators.h"

#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/NativeLayer.h"
#include "sdk/core/GameConfigManager.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/NorvanePlatform.h"

static constexpr char kBridge[] = "com.norvane.ads.utils.NetworkMediatorBridge";

Value MediatorAdapter::Call(std::string_view method, const ValueList& arguments) { return NativeLayer::Call(kBridge, method, arguments); }

static std::string NameOfType(AdType type) { return type == AdType::REWARDED ? "Rewarded" : "Interstitial"; }
static bool IsVideo(AdType type) { return type == AdType::REWARDED || type == AdType::INTERSTITIAL; }

// ---- MAX. With a slot at Amazon that one bids, too.

static bool UsesAmazon(const AdsKeysConfig& keys, AdType type, const char* exists, const std::function<Value(std::string_view)>& ask)
{
    return AdsConfig::Flag("amazon_enabled", {.type = type}) && !keys.amazonAppId.empty() && ask(exists).To<bool>();
}

std::string MaxAdapter::EncodedInfo() const { return m_userInfo.empty() ? "" : ToBase32(m_userInfo); }

void MaxAdapter::Init()
{
    m_hasAmazonBanners =
        UsesAmazon(m_keys, AdType::BANNER, "existsAmazonMaxMediator", [](std::string_view method) { return Call(method); });
    if (m_hasAmazonBanners) Call("initAmazonMax", {m_keys.amazonAppId, m_keys.isDebug});
    Call("initMax", {EncodedInfo(), m_keys.isDebug, Json::Write(ValueList{m_keys.maxBanner, m_keys.maxRewarded, m_keys.maxInterstitial})});
    Call("setCcpaConsentStatusMax", {false});
}
void MaxAdapter::SetUserInfo(const std::string& info)
{
    MediatorAdapter::SetUserInfo(info);
    if (state == State::Ready) Call("setUserInfoMax", {EncodedInfo()});
}
void MaxAdapter::Load(AdType type, float) { Call("load" + NameOfType(type) + "Max", {m_keys.MaxUnit(type), GetAdKeywords()}); }
void MaxAdapter::Show(AdType type, const std::string& placement)
{
    Call("show" + NameOfType(type) + "Max", {m_keys.MaxUnit(type), placement});
}
bool MaxAdapter::IsAvailable(AdType type) const
{
    return Call("is" + NameOfType(type) + "AvailableMax", {m_keys.MaxUnit(type)}).To<bool>();
}
void MaxAdapter::HideBanner() const { Call(m_hasAmazonBanners && !m_keys.amazonBanner.empty() ? "hideBannerAmazonMax" : "hideBannerMax"); }
std::string MaxAdapter::GetCountry() const { return Call("getCountry").To<std::string>(); }
GdprConsentStatus MaxAdapter::GetGdprConsentStatus() const
{
    if (state != State::Ready) return GdprConsentStatus::UNKNOWN;
    return Parse(Call("getGdprConsentStatusMax").To<std::string>(), GdprConsentStatus::UNKNOWN);
}

// ---- Nimbus

void NimbusAdapter::Init()
{
    if (m_keys.nimbusPublisher.empty() || m_keys.nimbusKey.empty())
        return NativeLayer::Send("AdsEventsListener", "HandleNimbusInitializationNotPerformed");
    Call("initNimbus", {m_keys.nimbusPublisher, m_keys.nimbusKey, m_keys.isDebug});
    for (const AdType type : {AdType::INTERSTITIAL, AdType::REWARDED}) {
        const auto number = [&](const char* key) { return AdsConfig::Number(key, {.type = type}); };
        const std::string prefix = "setNimbus" + NameOfType(type);
        Call(prefix + "LoadTimeOut", {number("nimbus_timeout_seconds")});
        Call(prefix + "CloseButtonDelay", {number("nimbus_close_delay_seconds")});
        Call(prefix + "VideoDuration",
            {ToInt(number("nimbus_min_video_duration_seconds")), ToInt(number("nimbus_max_video_duration_seconds"))});
    }
    const auto ask = [](std::string_view method) { return Call(method); };
    const auto usesAmazon = [&](AdType type) { return UsesAmazon(m_keys, type, "existsAmazonNimbusMediator", ask); };
    if (usesAmazon(AdType::INTERSTITIAL) || usesAmazon(AdType::REWARDED)) Call("initAmazonNimbus", {m_keys.amazonAppId, m_keys.isDebug});
}
void NimbusAdapter::Load(AdType type, float floorPrice)
{
    const std::string name = ToLower(NameOf(type)), slot = m_keys.AmazonSlot(type);
    const auto ask = [](std::string_view method) { return Call(method); };
    if (!slot.empty() && UsesAmazon(m_keys, type, "existsAmazonNimbusMediator", ask))
        Call("load" + NameOfType(type) + "AmazonNimbus", {name, slot, floorPrice});
    else Call("load" + NameOfType(type) + "Nimbus", {name, floorPrice});
}
void NimbusAdapter::Show(AdType type, const std::string&) { Call("show" + NameOfType(type) + "Nimbus"); }
bool NimbusAdapter::IsAvailable(AdType type) const { return IsVideo(type) && Call("is" + NameOfType(type) + "AvailableNimbus").To<bool>(); }
void NimbusAdapter::Dismiss(AdType type) { Call("dismiss" + NameOfType(type) + "Nimbus"); }

// ---- Tapjoy

void TapjoyAdapter::Init() { Call("initTapjoy", {m_keys.tapjoyKey, ToBase64(m_userInfo), m_keys.tapjoyTag}); }
void TapjoyAdapter::SetUserInfo(const std::string& info)
{
    MediatorAdapter::SetUserInfo(info);
    if (state == State::Ready) Call("setUserIdTapjoy", {ToBase64(m_userInfo)});
}
void TapjoyAdapter::Load(AdType type, float) { Call("loadOfferWall", {m_keys.MaxUnit(type)}); }
void TapjoyAdapter::Show(AdType, const std::string&) { Call("showOfferWall"); }
bool TapjoyAdapter::IsAvailable(AdType) const { return Call("isOfferwallAvailable").To<bool>(); }

// ---- InMobi

void InmobiAdapter::SetUnifiedId()
{
    if (!AdsConfig::Flag("unified_id_enabled")) return;
    const GdprConsentStatus status = m_max->GetGdprConsentStatus();
    const bool isAllowed =
        NorvanePlatform::GooglePlayAdTrackingEnabled() && (status == GdprConsentStatus::DOES_NOT_APPLY || status == GdprConsentStatus::YES);
    if (!isAllowed) return void(NativeLayer::Call(kBridge, "resetInmobiUnifiedId"));
    const std::string hash = HashOfEmail(NorvaneServiceFactory::GetService<UserDataProvider>()->GetUserData().Email);
    if (!hash.empty()) NativeLayer::Call(kBridge, "setInmobiUnifiedId", {hash});
}

void InmobiAdapter::LazySetUnifiedId()
{
    if (UnifiedIdStatus || m_lazyPerformedCount >= AdsConfig::Number("unified_id_lazy_set_max_count")) return;
    m_lazyPerformedCount++;
    SetUnifiedId();
}

// ---- Texts

std::string GetAdKeywords()
{
    const Ptr<GameConfigManager> game = GameConfigManager::Instance();
    std::string keywords;
    for (const std::string& part : Split(game->GetOrDefault("Ads.Max.Keywords", ""), ',')) {
        if (part.empty()) continue;
        const std::string key(Trim(part));
        keywords += (keywords.empty() ? "" : ",") + Hex(Md5(key)) + ":" + std::string(Trim(game->GetOrDefault(key, "")));
    }
    return keywords;
}

static List<std::string> SplitAt(std::string_view text, std::string_view mark)
{
    List<std::string> parts;
    for (size_t place; (place = text.find(mark)) != std::string_view::npos; text.remove_prefix(place + mark.size()))
        parts.Add(std::string(text.substr(0, place)));
    parts.Add(std::string(text));
    return parts;
}

Map<std::string, std::string> ReadNativeMessage(const std::string& message)
{
    Map<std::string, std::string> fields;
    for (const std::string& pair : SplitAt(message, "&,&"))
        if (const List<std::string> parts = SplitAt(pair, "&:&"); parts.size() > 1 && !parts[0].empty()) fields.Set(parts[0], parts[1]);
    return fields;
}

// name@host.domain, each part of letters, digits, "_" and "-", with single points between them.
static bool IsEmail(std::string_view text)
{
    constexpr size_t kLongest = 254;
    const size_t at = text.find('@');
    if (text.size() > kLongest || at == std::string_view::npos || at == 0) return false;
    const auto isFine = [](std::string_view part) {
        if (part.empty() || part.front() == '.' || part.back() == '.' || part.find("..") != std::string_view::npos) return false;
        return std::ranges::all_of(part, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-' || c == '.' || c > 127; });
    };
    const std::string_view host = text.substr(at + 1);
    const size_t point = host.rfind('.');
    if (!isFine(text.substr(0, at)) || !isFine(host) || point == std::string_view::npos) return false;
    const std::string_view domain = host.substr(point + 1);
    return domain.size() >= 2 && domain.size() <= 4 && std::ranges::all_of(domain, [](unsigned char c) { return std::isalpha(c); });
}

std::string HashOfEmail(const std::string& email)
{
    std::string address = ToLower(email);
    std::erase_if(address, [](char c) { return c == ' ' || c == '\t'; });
    if (!IsEmail(email)) return "";
    // One mailbox there has many spellings.
    if (const size_t at = address.find('@'); address.substr(at) == "@gmail.com") {
        std::string name = address.substr(0, address.find('+'));
        name = name.substr(0, at);
        std::erase(name, '.');
        address = name + address.substr(at);
    }
    return ToUpper(Hex(Sha1(address)));
}
