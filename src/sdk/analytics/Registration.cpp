#include "sdk/analytics/Registration.h"

#include "engine/core/Numbers.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "sdk/analytics/AnalyticsRemoteConfig.h"
#include "sdk/analytics/BatchBuilderService.h"
#include "sdk/analytics/Collector.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/Tools.h"
#include "sdk/NorvanePlatform.h"

#include <charconv>

std::string FindClientId()
{
    constexpr char kKey[] = "Norvane.Analytics.ClientGeneratedKey";
    std::string id;
    // Earlier versions kept it under other names.
    for (const char* key : {"Norvane.Analytics.Default.ClientGeneratedKey", "Norvane.Analytics.Web.ClientGeneratedKey", kKey,
             "Norvane.Analytics.ClientGeneratedId"})
        if (Preferences::Has(key)) {
            id = Preferences::GetText(key);
            break;
        }
    if (id.empty()) id = MakeUniqueId();
    Preferences::SetText(kKey, id);
    Preferences::Save();
    return id;
}

// "123" is a number, "1.2.3" a text.
static Value NumberIfItIsOne(const std::string& text)
{
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? Value(number) : Value(text);
}

Value GetStandardProperties()
{
    const DeviceFacts& device = Device::Facts();
    const Ptr<CommonConfig> config = CommonConfig::GetConfig(false);
    ValueMap properties{
        {"sys.sdk_version", "5.0.9"},
        {"sys.bundle", NativeInfo::GetPackageName()},
        {"sys.app_version", NativeInfo::GetAppVersion()},
        {"sys.os", NativeInfo::GetOSName()},
        {"sys.os_version", NativeInfo::GetOSVersion()},
        {"sys.tz_offset", NativeInfo::GetTimeZoneOffset()},
        {"sys.model", device.model},
        {"sys.product_model_code", NativeInfo::GetDeviceProductModelCode()},
        {"sys.manufacturer", NativeInfo::GetDeviceManufacturer()},
        {"sys.locale", NativeInfo::GetLocale()},
        {"sys.build", NameOf(config ? config->ParseBuildType() : BuildType::Production)},
        {"sys.carrier", NativeInfo::GetDeviceCarrier()},
        {"sys.push_enabled", NativeInfo::GetPushNotificationsEnabled()},
        {"sys.processor_count", device.processorCount},
        {"sys.is_rooted", NativeInfo::IsRooted() ? 1 : 0},
        {"sys.gpu_name", device.graphicsVendor + " " + device.graphicsDevice},
        {"sys.processor_frequency_mhz", device.processorMegahertz},
        {"sys.android_version_code", NumberIfItIsOne(NativeInfo::GetAppBuildNumber())},
        {"sys.system_memory", device.memory},
        {"sys.graphics_memory", device.graphicsMemory},
    };
    for (const auto& [key, value] : NorvaneServiceFactory::GetService<DevicePropertiesStorage>()->GetAll()) properties.Set(key, value);
    return properties;
}

static Value RegistrationProperties(const std::string& clientId)
{
    ValueMap properties{
        {"sys.client_generated_id", clientId},
        {"sys.ctx_install", clientId},
        {"sys.android_id", NativeInfo::GetAndroidID()},
        {"sys.mac_address", NativeInfo::GetMacAddress()},
        {"sys.platform", "android"},
        {"sys.store", NativeInfo::GetHalcyonStore()},
        {"sys.build_target", "android"},
        {"sys.distribution_channel", "google"},
    };
    const std::string& advertisingId = NorvaneServiceFactory::GetService<AdvertisingIdProvider>()->AdvertisingId;
    if (!advertisingId.empty() && advertisingId != "none") properties.Set("sys.google_advertising_id", advertisingId);
    const std::string& appSetId = NorvaneServiceFactory::GetService<VendorIdProvider>()->AppSetId;
    if (!appSetId.empty()) properties.Set("sys.app_set_id", appSetId);
    return properties;
}

static Task<RoutineResult> RegisterOnce(Ptr<HalcyonCollectorRestApi> collector, Value properties)
{
    constexpr double kPause = 5; // s, without a network
    if (!NorvaneServiceFactory::GetService<NetworkReachabilityProvider>()->IsNetworkReachable()) {
        co_await Seconds(kPause);
        co_return RoutineResult::ERROR_RETRAYABLE;
    }
    const HalcyonCollectorRestApi::Reply reply = co_await collector->Register(properties);
    if (reply.result != RoutineResult::OK) {
        QVLogger::LogWarning("Can't register the device to obtain the device token");
        co_return reply.result;
    }
    const ValueList& fields = reply.value.List(); // success, error message, token, where the id comes from
    if (fields.size() > 2 && fields[2].IsText())
        NorvaneServiceFactory::GetService<DeviceTokenProvider>()->DeviceTokenChanged(fields[2].Text());
    co_return RoutineResult::OK;
}

Task<> RegisterDevice(Ptr<HalcyonCollectorRestApi> collector, Ptr<BatchBuilderService> builder, std::string clientId)
{
    constexpr double kLongestWait = 10; // s, for the ids
    const auto token = NorvaneServiceFactory::GetService<DeviceTokenProvider>();
    if (!token->DeviceToken.empty()) token->DeviceTokenChanged(std::string(token->DeviceToken)); // batches without one get it at once

    const double end = Clock::Game() + kLongestWait;
    co_await Until([end] {
        return Clock::Game() >= end || (!NorvaneServiceFactory::GetService<AdvertisingIdProvider>()->AdvertisingId.empty() &&
                                           !NorvaneServiceFactory::GetService<VendorIdProvider>()->AppSetId.empty());
    });
    const RetryPolicy policy{.baseDelay = Duration::FromSeconds(AnalyticsRemoteConfig::RegisterRetryBaseDelay.value),
        .maxDelay = Duration::FromSeconds(AnalyticsRemoteConfig::RegisterRetryMaxDelay.value),
        .fastFirst = true};
    const Value properties = RegistrationProperties(clientId);
    co_await RunWithRetries(policy, [collector, properties] { return RegisterOnce(collector, properties); });
    builder->SendPersistedBatches();
}
