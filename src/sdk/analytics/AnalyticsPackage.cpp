#include "sdk/AnalyticsPackage.h"

#include "engine/core/Numbers.h"
#include "engine/core/Reset.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "sdk/analytics/AnalyticsRemoteConfig.h"
#include "sdk/analytics/BatchBuilderService.h"
#include "sdk/analytics/Collector.h"
#include "sdk/analytics/FileBasedEventBatchRepository.h"
#include "sdk/analytics/Measures.h"
#include "sdk/analytics/Registration.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/ServiceBehaviour.h"
#include "sdk/NorvanePlatform.h"

std::string AnalyticsPackage::GetDeviceToken()
{
    const auto provider = NorvaneServiceFactory::GetServiceIfExists<DeviceTokenProvider>();
    return provider ? provider->DeviceToken : "";
}

AnalyticsEventApi& AnalyticsPackage::Events() { return *NorvaneServiceFactory::GetService<AnalyticsEventApi>(); }

void AnalyticsPackage::TrackCustomEvent(const std::string& name, const Value& parameters, EventPriority priority)
{
    Events().TrackCustomEvent(name, parameters, priority);
}
void AnalyticsPackage::TrackDeviceProperty(const std::string& name, const Value& value) { Events().TrackDeviceProperty(name, value); }

namespace {

// Sends what has gathered at an interval, and writes it to files when the game pauses or ends.
class AnalyticsServiceBehaviour : public IServiceBehaviour {
public:
    AnalyticsServiceBehaviour(Ptr<HalcyonCollectorRestApi> collector, Ptr<BatchBuilderService> builder, std::string clientId)
        : m_collector(std::move(collector)), m_builder(std::move(builder)), m_clientId(std::move(clientId))
    {
    }
    int Priority() const override { return 20000; }

    void Start() override
    {
        RegisterDevice(m_collector, m_builder, m_clientId).OwnedBy(NorvanePlatform::Instance().get());
        AnalyticsEventApi& events = AnalyticsPackage::Events();
        events.TrackDeviceProperties("sys.standard_properties", GetStandardProperties());
        m_next = Clock::Game() + m_interval;
        events.TrackDevice();
    }
    void Update() override
    {
        if (Clock::Game() < m_next) return;
        m_next = Clock::Game() + m_interval;
        m_builder->Flush();
    }
    void PauseChanged(bool paused) override
    {
        if (paused) m_builder->Flush(BatchBuilderService::Then::Keep);
        else m_builder->SendPersistedBatches();
    }
    void Quitting() override { m_builder->Flush(BatchBuilderService::Then::Keep); }

private:
    Ptr<HalcyonCollectorRestApi> m_collector;
    Ptr<BatchBuilderService> m_builder;
    std::string m_clientId;
    double m_interval = AnalyticsRemoteConfig::FlushTime.value, m_next = 0; // s of the game's clock
};

class AnalyticsSetup : public GenericSdkPackageSetup {
public:
    AnalyticsSetup() : GenericSdkPackageSetup({20, "com.norvane.sdk.analytics", "analytics", "1.2.0"}) {}

    void Init() override
    {
        const auto config = New<AnalyticsRemoteConfig>();
        config->LoadCachedValues(); // the services below read them once
        RemoteConfigProcessors::AddRemoteConfigProcessor(config);

        const std::string clientId = FindClientId();
        const auto collector = New<HalcyonCollectorRestApi>();
        const auto builder = NorvaneServiceFactory::Register(
            New<BatchBuilderService>(New<FileBasedEventBatchRepository>(ToInt(AnalyticsRemoteConfig::MaxStoredBatches.value)),
                New<BatchSenderService>(collector), clientId));
        builder->Begin();
        for (const Ptr<IServiceBehaviour>& behaviour :
            {Ptr<IServiceBehaviour>(New<AnalyticsServiceBehaviour>(collector, builder, clientId)), MakeHeartbeat(), MakeFpsRecorder()})
            ServiceBehaviourRegister::Add(behaviour);
        Listen();
    }
    void AfterInit() override { AnalyticsPackage::Events().TrackSDKPackages(); }

private:
    static void Listen()
    {
        const auto advertising = NorvaneServiceFactory::GetService<AdvertisingIdProvider>();
        advertising->OnAdvertisingIdFailure +=
            [](std::string reason) { AnalyticsPackage::TrackCustomEvent("gaid_failure", ValueMap{{"reason", reason}}); };
        advertising->OnAdvertisingIdChanged += [](std::string id) { AnalyticsPackage::Events().TrackAdvertisingTracking(id); };
        NorvaneServiceFactory::GetService<AttributedInstallProvider>()->OnAttributedInstall +=
            [] { AnalyticsPackage::Events().TrackInstall(); };
        NorvaneServiceFactory::GetService<UserIdProvider>()->OnUserIdChanged +=
            [](std::string id) { AnalyticsPackage::TrackDeviceProperty("sys.user_id", id); };
        NorvaneServiceFactory::GetService<NetworkReachabilityProvider>()->OnNetworkReachabilityChanged += [](Reachability reachability) {
            AnalyticsPackage::TrackDeviceProperty("sys.network_state", NetworkReachabilityProvider::GetNetworkState(reachability));
            AnalyticsPackage::TrackDeviceProperty("sys.network_type", NativeInfo::GetNetworkType());
        };
        NorvanePlatform::Instance()->OnDeepLinkRequested += [](Uri link) { AnalyticsPackage::Events().TrackDeepLink(link.text); };
    }
};

} // namespace

static const bool s_registered = App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<AnalyticsSetup>()); });
