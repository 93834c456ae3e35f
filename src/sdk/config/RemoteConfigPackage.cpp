#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Task.h"
#include "engine/core/Uri.h"
#include "engine/net/WebRequest.h"
#include "engine/system/App.h"
#include "engine/system/Preferences.h"
#include "sdk/config/DynamicRemoteConfigService.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/ServiceBehaviour.h"
#include "sdk/NorvanePlatform.h"

static List<Ptr<IRemoteConfigProcessor>> s_processors;

void RemoteConfigProcessors::AddRemoteConfigProcessor(Ptr<IRemoteConfigProcessor> processor)
{
    if (!s_processors.Contains(processor)) s_processors.Add(std::move(processor));
}
List<Ptr<IRemoteConfigProcessor>> RemoteConfigProcessors::GetAll() { return s_processors; }
void RemoteConfigProcessors::Forget() { s_processors.clear(); }

// ---- One value

void Tunable::Load()
{
    switch (kind) {
    case Kind::Float: value = Preferences::GetFloat(preference, float(otherwise)); break;
    case Kind::Int: value = Preferences::GetInt(preference, ToInt(otherwise)); break;
    case Kind::Flag: value = Preferences::GetText(preference, otherwise != 0 ? "true" : "false") == "true"; break;
    }
}

void Tunable::Store() const
{
    switch (kind) {
    case Kind::Float: Preferences::SetFloat(preference, float(value)); break;
    case Kind::Int: Preferences::SetInt(preference, ToInt(value)); break;
    case Kind::Flag: Preferences::SetText(preference, value != 0 ? "true" : "false"); break;
    }
}

void Tunable::Read(const Value& document)
{
    const Value* fields = document.Find(section);
    const Value* found = fields && fields->IsMap() ? fields->Find(key) : nullptr;
    if (!found || found->IsNull()) return;
    const double read = found->To<double>();
    value = read >= range.least && read <= range.most ? read : otherwise; // which also holds for what is no number
}

// ---- The package

namespace {

class CommonRemoteConfig : public IRemoteConfigProcessor {
public:
    void LoadCachedValues() override { freshness.Load(); }
    void StoreValues() override { freshness.Store(); }
    void ProcessRemoteConfig(const Value& document) override { freshness.Read(document); }

    Tunable freshness{"QV.Config.ConfigFreshness", "general", "config_freshness", 60, {0.001, 1e9}}; // min
};

constexpr char kLastDownload[] = "QV.Config.LastDownload";

class RemoteConfigServiceBehaviour : public IServiceBehaviour {
public:
    explicit RemoteConfigServiceBehaviour(Ptr<CommonRemoteConfig> common) : m_common(std::move(common)) {}
    int Priority() const override { return 9000; }
    void Start() override { LoadRemoteConfiguration(); }

    static void LoadCachedRemoteConfig()
    {
        for (const Ptr<IRemoteConfigProcessor>& processor : RemoteConfigProcessors::GetAll()) processor->LoadCachedValues();
    }

private:
    bool ShouldUseCachedConfig() const
    {
        if (!Preferences::Has(kLastDownload)) return false;
        DateTime last;
        if (!DateTime::TryParse(Preferences::GetText(kLastDownload), last)) {
            QVLogger::LogWarning("Error while retrieving the last download cached key.");
            return false;
        }
        const double age = (DateTime::UtcNow() - last).TotalMinutes();
        return age >= 0 && age <= m_common->freshness.value; // one from the future is none
    }

    void LoadRemoteConfiguration()
    {
        if (!ShouldUseCachedConfig()) {
            Download().OwnedBy(NorvanePlatform::Instance().get());
            return;
        }
        LoadCachedRemoteConfig();
        NorvaneServiceFactory::GetService<RemoteConfigProvider>()->OnRemoteConfigLoaded();
    }

    static Task<> Download()
    {
        constexpr int kTimeout = 30;         // s
        constexpr uint64_t kLimit = 1 << 20; // bytes
        const std::string address = SdkFiles::ServiceUrl(
            "config/v1/" + EscapeUri(NativeInfo::GetPackageName()) + "/" + NativeInfo::GetPlatform() + "/norvane_sdk_config.json");
        if (address.empty()) co_return ProcessRemoteConfig(true, "");
        const Ptr<WebRequest> request = WebRequest::Get(address + "?time=" + std::to_string(DateTime::Now().Ticks()));
        request->SetTimeout(kTimeout);
        request->SetLimit(kLimit);
        co_await request->Send();
        ProcessRemoteConfig(!request->Error().empty(), request->Data());
    }

    static void ProcessRemoteConfig(bool hasError, const std::string& text)
    {
        if (hasError) QVLogger::LogWarning("Failed to download config file from AWS, falling back to cached or default settings.");
        const Value document = hasError ? Value() : Json::Parse(text);
        for (const Ptr<IRemoteConfigProcessor>& processor : RemoteConfigProcessors::GetAll()) {
            try {
                if (document.IsMap()) {
                    processor->ProcessRemoteConfig(document);
                    processor->StoreValues();
                    continue;
                }
            } catch (const std::exception&) {
            }
            if (!hasError && !text.empty())
                QVLogger::LogWarning("Invalid config file - unable to parse config file, falling back to cached or default settings.");
            processor->LoadCachedValues();
        }
        if (!hasError && !text.empty()) {
            Preferences::SetText(kLastDownload, DateTime::UtcNow().ToText());
            Preferences::Save();
        }
        NorvaneServiceFactory::GetService<RemoteConfigProvider>()->OnRemoteConfigLoaded();
    }

    Ptr<CommonRemoteConfig> m_common;
};

class RemoteConfigPackage : public GenericSdkPackageSetup {
public:
    RemoteConfigPackage() : GenericSdkPackageSetup({60, "com.norvane.sdk.remoteconfig", "remoteconfig", "1.2.0"}) {}
    void Init() override
    {
        const auto common = New<CommonRemoteConfig>();
        RemoteConfigProcessors::AddRemoteConfigProcessor(common);
        RemoteConfigServiceBehaviour::LoadCachedRemoteConfig(); // packages that come later see the kept values
        ServiceBehaviourRegister::Add(New<RemoteConfigServiceBehaviour>(common));
        NorvaneServiceFactory::Register(New<DynamicRemoteConfigService>());
    }
};

} // namespace

static const bool s_registered = App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<RemoteConfigPackage>()); });
