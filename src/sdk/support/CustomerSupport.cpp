#include "sdk/CustomerSupportPackage.h"

#include "engine/system/App.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/ServiceBehaviour.h"
#include "sdk/NotificationPackage.h"

Ptr<ICustomerSupportApi> CustomerSupportPackage::CustomerSupportApi()
{
    return NorvaneServiceFactory::GetServiceIfExists<ICustomerSupportApi>();
}
Ptr<ICustomerSupportAnalytics> CustomerSupportPackage::CustomerSupportAnalytics()
{
    return NorvaneServiceFactory::GetServiceIfExists<ICustomerSupportAnalytics>();
}

namespace {

// Whoever provides the help desk, or nobody.
template <class T>
Ptr<T> Provided()
{
    if (const Ptr<T> provided = NorvaneServiceFactory::GetServiceIfExists<T>()) return provided;
    QVLogger::LogWarning("[CustomerSupport] No provider found for Customer Support.");
    return NorvaneServiceFactory::Register(New<T>());
}

class SupportApi : public ICustomerSupportApi {
public:
    explicit SupportApi(Ptr<ICustomerSupportService> service) : m_service(std::move(service)) {}
    void ShowHelp() override { m_service->ShowHelp(); }
    void AddCustomMetadata(const std::string& key, const std::string& value) override { m_service->AddCustomMetadata(key, value); }
    int GetPendingNotificationsCount(Callback<int> refreshed) override
    {
        m_service->GetPendingNotificationsCountAsync(std::move(refreshed));
        return m_service->GetPendingNotificationsCount();
    }

private:
    Ptr<ICustomerSupportService> m_service;
};

class CustomerSupportServiceBehaviour : public IServiceBehaviour {
public:
    explicit CustomerSupportServiceBehaviour(Ptr<ICustomerSupportService> service) : m_service(std::move(service)) {}
    int Priority() const override { return 150; }
    void Start() override
    {
        m_service->Init();
        const Ptr<INotificationApi> notes = NotificationPackage::NotificationApi();
        if (notes) {
            if (!notes->GetPushToken().empty()) m_service->RegisterPushToken(notes->GetPushToken());
            notes->OnPushTokenReceived += [service = m_service](std::string token) { service->RegisterPushToken(token); };
        }
        const auto user = NorvaneServiceFactory::GetService<UserIdProvider>();
        LogIn(*m_service, user->UserId);
        user->OnUserIdChanged += [service = m_service](std::string userId) {
            service->LogOut();
            LogIn(*service, userId);
        };
        if (!notes) return;
        notes->OnRemoteOpened += [service = m_service](Value fields) {
            const Value* origin = fields.Find("origin");
            if (origin && *origin == Value(service->GetPushOrigin())) service->StartSupportConversation();
        };
    }

private:
    static void LogIn(ICustomerSupportService& service, const std::string& userId)
    {
        if (userId.empty()) return;
        service.Login(userId);
        service.AddCustomMetadata("user_id", userId);
    }

    Ptr<ICustomerSupportService> m_service;
};

class CustomerSupportSetup : public GenericSdkPackageSetup {
public:
    CustomerSupportSetup() : GenericSdkPackageSetup({150, "com.tessaro.sdk.customersupport", "customersupport", "1.0.2"}) {}
    void Init() override
    {
        const auto service = Provided<ICustomerSupportService>();
        Provided<ICustomerSupportAnalytics>();
        NorvaneServiceFactory::Register<ICustomerSupportApi>(New<SupportApi>(service));
        ServiceBehaviourRegister::Add(New<CustomerSupportServiceBehaviour>(service));
    }
};

} // namespace

static const bool s_registered =
    App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<CustomerSupportSetup>()); });
