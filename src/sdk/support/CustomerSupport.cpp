#include "engine/core/Uri.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/ServiceBehaviour.h"
#include "sdk/CustomerSupportPackage.h"
#include "sdk/NotificationPackage.h"

Ptr<ICustomerSupportApi> CustomerSupportPackage::CustomerSupportApi()
{
    return NorvaneServiceFactory::GetServiceIfExists<ICustomerSupportApi>();
}

namespace {

// The help desk's pages in the player's browser. A phone would show its own screens; they know of unread answers, the pages do not.
class HelpshiftBrowserIntegration : public ICustomerSupportApi {
public:
    HelpshiftBrowserIntegration()
    {
        const Value config = SdkFiles::ReadShipped("Norvane/HelpshiftConfig");
        if (!config.IsMap()) return;
        for (const auto& [key, member] : {std::pair("HelpshiftWebAppId", &m_appId), std::pair("HelpshiftProductName", &m_product)})
            if (const Value* value = config.Find(key)) *member = value->To<std::string>();
    }

    void ShowHelp() override { Open("", ""); }
    void ShowFAQ(const std::string& faqId) override { Open("faq", faqId); }
    void ShowFAQSection(const std::string& sectionId) override { Open("section", sectionId); }
    void StartSupportConversation() override {}
    void AddCustomMetadata(const std::string&, const std::string&) override {}
    int GetPendingNotificationsCount(Callback<int>) override { return -1; }
    void Login(const std::string& userId) override { m_userId = userId; }
    void LogOut() override { m_userId.clear(); }
    std::string GetPushOrigin() const override { return "helpshift"; }

private:
    void Open(const std::string& kind, const std::string& id) const
    {
        const std::string& locale = NorvaneServiceFactory::GetService<GameLocaleProvider>()->GameLocale;
        const std::string language = locale.empty() ? "en" : locale.substr(0, 2);
        std::string address;
        if (m_product.empty()) {
            address = SdkFiles::ServicePage(
                "support/customer-support/?userId=" + EscapeUri(m_userId) + "&appId=" + EscapeUri(m_appId) + "&lang=" + language);
            if (!id.empty()) address += "&" + kind + "Id=" + EscapeUri(id);
        } else {
            address = SdkFiles::ServicePage("support/hc/" + language + "/" + EscapeUri(m_product) + "/");
            if (!id.empty()) address += kind + "/" + EscapeUri(id);
        }
        Device::OpenUrl(address);
        AnalyticsPackage::TrackCustomEvent("helpshift", ValueMap{{"faq_opened", true}});
    }

    std::string m_appId, m_product, m_userId;
};

class CustomerSupportServiceBehaviour : public IServiceBehaviour {
public:
    int Priority() const override { return 150; }
    void Start() override
    {
        const auto user = NorvaneServiceFactory::GetService<UserIdProvider>();
        if (!user->UserId.empty()) LogIn(user->UserId);
        user->OnUserIdChanged += [](std::string userId) {
            CustomerSupportPackage::CustomerSupportApi()->LogOut();
            if (!userId.empty()) LogIn(userId);
        };
        const Ptr<INotificationApi> notes = NotificationPackage::NotificationApi();
        if (!notes) return;
        notes->OnRemoteOpened += [](Value fields) {
            const Ptr<ICustomerSupportApi> desk = CustomerSupportPackage::CustomerSupportApi();
            const Value* origin = fields.Find("origin");
            if (origin && *origin == Value(desk->GetPushOrigin())) desk->StartSupportConversation();
        };
    }

private:
    static void LogIn(const std::string& userId)
    {
        const Ptr<ICustomerSupportApi> desk = CustomerSupportPackage::CustomerSupportApi();
        desk->Login(userId);
        desk->AddCustomMetadata("user_id", userId);
    }
};

class HelpshiftXPackage : public GenericSdkPackageSetup {
public:
    HelpshiftXPackage() : GenericSdkPackageSetup({140, "com.tessaro.sdk.helpshiftx", "helpshiftx", "10.1.1-1.0.3"}) {}
    void Init() override { NorvaneServiceFactory::Register<ICustomerSupportApi>(New<HelpshiftBrowserIntegration>()); }
};
class CustomerSupportSetup : public GenericSdkPackageSetup {
public:
    CustomerSupportSetup() : GenericSdkPackageSetup({150, "com.tessaro.sdk.customersupport", "customersupport", "1.0.2"}) {}
    void Init() override { ServiceBehaviourRegister::Add(New<CustomerSupportServiceBehaviour>()); }
};

} // namespace

static const bool s_registered = App::onRegister.Add([] {
    NorvaneSdkPackageSetupRepository::RegisterPackage(New<HelpshiftXPackage>());
    NorvaneSdkPackageSetupRepository::RegisterPackage(New<CustomerSupportSetup>());
});
