#include "sdk/analytics/AnalyticsEventApi.h"

#include "engine/core/Text.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"
#include "sdk/analytics/BatchBuilderService.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/Tools.h"

namespace {

// A field of an event; one without a value is left out.
struct Entry {
    std::string_view key;
    std::optional<Value> value;

    template <class T>
    Entry(std::string_view key, const T& value) : key(key), value(Value(value))
    {
    }
    template <class T>
    Entry(std::string_view key, const std::optional<T>& value) : key(key)
    {
        if (value) this->value = Value(*value);
    }
};

ValueMap Fields(std::initializer_list<Entry> entries)
{
    ValueMap fields;
    fields.Reserve(entries.size());
    for (const Entry& entry : entries)
        if (entry.value) fields.Set(entry.key, *entry.value);
    return fields;
}

} // namespace

// Names in lower case. Of two that become equal the later one stays. Most have been written so.
static Value WithLowerNames(const Value& more)
{
    bool hasOthers = false;
    for (const auto& [key, value] : more.Map())
        for (char c : key) hasOthers |= (c & 0x80) || (c >= 'A' && c <= 'Z');
    if (!hasOthers) return more;
    ValueMap lower;
    lower.Reserve(more.size());
    for (const auto& [key, value] : more.Map()) lower.Set(ToLower(key), value);
    return lower;
}

void AnalyticsEventApi::TrackEvent(const std::string& name, Value own, const Value& more, EventType type, EventPriority priority)
{
    if (!own) own = more.IsMap() ? WithLowerNames(more) : Value(ValueMap());
    else if (more.IsMap())
        for (const auto& [key, value] : WithLowerNames(more).Map()) {
            if (own.Contains(key)) return QVLogger::LogWarning("[Analytics] " + name + " is not sent: it names " + key + " twice");
            own.Set(key, value);
        }
    AnalyticsPackage::onEvent(name, own);
    if (const auto builder = NorvaneServiceFactory::GetServiceIfExists<BatchBuilderService>()) builder->AddEvent(type, name, priority, own);
}

void AnalyticsEventApi::TrackCustomEvent(const std::string& name, const Value& more, EventPriority priority)
{
    TrackEvent(name, {}, more, EventType::Game, priority);
}
void AnalyticsEventApi::TrackCustomEvent(EventType type, const std::string& name, const Value& more, EventPriority priority)
{
    TrackEvent(name, {}, more, type, priority);
}

void AnalyticsEventApi::TrackDeviceProperty(const std::string& name, const Value& value)
{
    TrackEvent(name, ValueMap{{name, value}}, {}, EventType::DeviceProperty);
}
void AnalyticsEventApi::TrackDeviceProperties(const std::string& name, const Value& properties)
{
    TrackEvent(name, properties, {}, EventType::DeviceProperty);
}

// The number of an advert that has led the player here.
static std::optional<std::string> LandingId()
{
    std::optional<std::string> id = NorvaneServiceFactory::GetService<CommandLineArgsProvider>()->GetArgument("--tracking_payload");
    return id && !id->empty() ? id : std::nullopt;
}
static std::string UserId() { return NorvaneServiceFactory::GetService<UserIdProvider>()->UserId; }

void AnalyticsEventApi::TrackAppOpen(const std::string& deepLinkId, const Value& more)
{
    TrackEvent("sys.app_open",
        Fields({{"is_warm_start", std::exchange(m_isWarmStart, true)}, {"deeplink_id", deepLinkId},
            {"app_version", NativeInfo::GetAppVersion()}, {"user_id", UserId()}, {"user_landing_id", LandingId()}}),
        more);
}

void AnalyticsEventApi::TrackInstall()
{
    constexpr char kTracked[] = "Norvane.Analytics.InstallTracked";
    if (Preferences::GetInt(kTracked) != 0) return;
    TrackEvent(
        "sys.install", Fields({{"app_version", NativeInfo::GetAppVersion()}, {"user_id", UserId()}, {"user_landing_id", LandingId()}}));
    Preferences::SetInt(kTracked, 1);
    Preferences::Save();
}

void AnalyticsEventApi::TrackFirstTimeExperienceFlow(const FirstTimeFlowEvent& event, const Value& more)
{
    TrackEvent("sys.fte_flow",
        Fields({{"tutorial_version", event.tutorialVersion}, {"tutorial_name", event.tutorialName}, {"step", event.step},
            {"step_name", event.stepName}, {"duration", event.duration}, {"skipped", event.skipped}, {"is_optional", event.isOptional},
            {"is_branching", event.isBranching}, {"fte_complete", event.fteComplete}, {"already_completed", event.alreadyCompleted},
            {"expired", event.expired}, {"invalid_attempts", event.invalidAttempts}, {"value_selected", event.valueSelected},
            {"tutorial_type", event.tutorialType}, {"step_order", event.stepOrder}, {"tutorial_id", event.tutorialId},
            {"step_id", event.stepId}, {"is_first_step", event.isFirstStep}, {"is_last_step", event.isLastStep},
            {"sub_step", event.subStep}, {"sub_step_name", event.subStepName}, {"tutorial_module", event.tutorialModule}}),
        more);
}

void AnalyticsEventApi::TrackPayment(const PaymentEvent& event, const Value& more)
{
    TrackEvent("sys.payment",
        Fields({{"success", event.success}, {"error", event.error}, {"payment_type", event.paymentType}, {"amount_us", event.amountUs},
            {"amount_local", event.amountLocal}, {"local_currency_type", event.localCurrencyType}, {"store_sku", event.storeSku},
            {"game_sku", event.gameSku}, {"payment_id", event.paymentId}, {"subscription_id", event.subscriptionId},
            {"subscription_name", event.subscriptionName}, {"billing_start_time", event.billingStartTime},
            {"billing_end_time", event.billingEndTime}, {"subscription_duration_days", event.subscriptionDurationDays},
            {"formatted_game_sku", event.formattedGameSku}}),
        more);
}

void AnalyticsEventApi::TrackLevelUp(int level, std::optional<int> previous, std::optional<int> reached, const Value& more)
{
    TrackEvent("sys.level_up", Fields({{"level", level}, {"previous_level", previous}, {"level_reached", reached}}), more);
}

void AnalyticsEventApi::TrackConnect(const ConnectEvent& event, const Value& more)
{
    TrackEvent("sys.connect",
        Fields({{"connection_type", event.connectionType}, {"context", event.context}, {"first_name", event.firstName},
            {"last_name", event.lastName}, {"gender", event.gender}, {"birthday", event.birthday}, {"email", event.email},
            {"age", event.age}, {"id", event.id}, {"action", event.action}}),
        more);
}

void AnalyticsEventApi::TrackGameTransaction(const GameTransactionEvent& event, const Value& more)
{
    TrackEvent("sys.gti",
        Fields({{"item_instance_id", event.itemInstanceId}, {"item_name", event.itemName}, {"item_id", event.itemId},
            {"item_category", event.itemCategory}, {"item_rarity", event.itemRarity}, {"item_quantity", event.itemQuantity},
            {"item_balance", event.itemBalance}, {"reference_type", event.referenceType}, {"reference_subtype", event.referenceSubtype},
            {"reference_subtype_2", event.referenceSubtype2}, {"reference_subtype_3", event.referenceSubtype3},
            {"reference_global_id", event.referenceGlobalId}, {"reference_id", event.referenceId}, {"reference_name", event.referenceName},
            {"reference_memo", event.referenceMemo}, {"reference_play_id", event.referencePlayId}, {"transaction_id", event.transactionId},
            {"transaction_type", event.transactionType}, {"transaction_subtype", event.transactionSubtype},
            {"transaction_subtype_2", event.transactionSubtype2}, {"transaction_promo_id", event.transactionPromoId},
            {"reference_global_event_id", event.referenceGlobalEventId}, {"reference_event_id", event.referenceEventId},
            {"alliance_id", event.allianceId}}),
        more);
}

void AnalyticsEventApi::TrackAchievement(const AchievementEvent& event, const Value& more)
{
    TrackEvent("sys.achievement",
        Fields({{"achievement_id", event.id}, {"achievement_name", event.name}, {"achievement_system", event.system},
            {"metric", event.metric}, {"required_quantity", event.requiredQuantity}, {"reward_commodity_key", event.rewardCommodityKey},
            {"reward_quantity", event.rewardQuantity}}),
        more);
}

void AnalyticsEventApi::TrackUI(const UIEvent& event, const Value& more)
{
    TrackEvent("sys.ui",
        Fields({{"screen_id", event.screenId}, {"screen_name", event.screenName}, {"screen_type", event.screenType},
            {"screen_category", event.screenCategory}, {"screen_subcategory", event.screenSubcategory},
            {"previous_screen_id", event.previousScreenId}, {"previous_screen_name", event.previousScreenName},
            {"previous_screen_category", event.previousScreenCategory}, {"index", m_uiIndex++}, {"interaction_type", event.interactionType},
            {"interaction_object", event.interactionObject}, {"interaction_object_category", event.interactionObjectCategory},
            {"screen_content", event.screenContent}, {"flow_name", event.flowName}, {"flow_order", event.flowOrder},
            {"screen_section", event.screenSection}}),
        more);
}

void AnalyticsEventApi::TrackAdvertisingTracking(const std::string& advertisingId)
{
    TrackEvent("sys.advertising_tracking", Fields({{"advertising_id", advertisingId}, {"advertising_type", "AAID"}, {"platform", "android"},
                                               {"authorisation_status", "not_assigned"}}));
}

void AnalyticsEventApi::TrackFpsRecorder(const FrameRateEvent& event)
{
    TrackEvent("sys.framerate", Fields({{"battery_level", event.batteryLevel}, {"fps_average", event.average}, {"fps_high", event.high},
                                    {"fps_low", event.low}, {"fps_samples", event.samples}, {"fps_stddev", event.deviation},
                                    {"scene", event.scene}, {"context", event.context}, {"fps_droprate", event.dropRate}}));
}

void AnalyticsEventApi::TrackHeartbeat(std::optional<std::string> context, std::optional<int64_t> fileTime)
{
    TrackEvent("sys.heartbeat", Fields({{"heartbeat_context", context}, {"time_override", fileTime}}));
}

void AnalyticsEventApi::TrackStartupComplete()
{
    TrackEvent("startup_complete", Fields({{"frame_count", int(Clock::FrameCount())}, {"time_since_startup", float(Clock::Real())}}));
}

void AnalyticsEventApi::TrackDeepLink(const std::string& address)
{
    TrackEvent("sys.deeplink_opened", ValueMap{{"sys.deeplink_opened", WithoutQuery(address)}}); // a login's way back carries its code
}

void AnalyticsEventApi::TrackDevice()
{
    const DeviceFacts& device = Device::Facts();
    TrackEvent("sys.device_properties",
        Fields({{"gpu_name", device.graphicsDevice}, {"cpu_name", device.processor}, {"device_unique_id", device.uniqueId},
            {"system_memory", device.memory}, {"gpu_memory", device.graphicsMemory}, {"model", device.model}, {"device_type", "Handheld"},
            {"processor_count", device.processorCount}, {"processor_frequency_mhz", device.processorMegahertz},
            {"graphics_device_vendor", device.graphicsVendor}, {"graphics_device_vendor_id", device.graphicsVendorId},
            {"graphics_device_id", device.graphicsDeviceId}, {"graphics_device_type", device.graphicsDevice},
            {"graphics_shader_level", device.graphicsShaderLevel}, {"supports_compute_shaders", false},
            {"screen_width", Device::ScreenWidth()}, {"screen_height", Device::ScreenHeight()}, {"screen_dpi", device.dotsPerInch},
            {"screen_fullscreen", false}, {"screen_fullscreen_mode", "Windowed"}}));
}

void AnalyticsEventApi::TrackSDKPackages()
{
    TrackEvent("sys.sdk_packages",
        Fields({{"engine", "larkspur"}, {"engine_version", NativeInfo::GetAppVersion()}, {"bundle_id", NativeInfo::GetPackageName()},
            {"sdk_packages_versions", NorvaneSdkPackageSetupRepository::GetPackages()}}));
}
