#include "sdk/assets/AssetsApi.h"

#include "engine/core/Uri.h"
#include "engine/net/WebRequest.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/QVLogger.h"

static constexpr double kAny = 1e9, kSome = 0.001;
static Tunable s_baseDelay{"QV.Assets.DownloadBaseDelay", "assets", "download_retry_base_delay", 0.5, {kSome, kAny}};
static Tunable s_maxDelay{"QV.Assets.DownloadMaxDelay", "assets", "download_retry_max_delay", 15, {kSome, kAny}};

static std::string PathOf(const std::string& name) { return Files::Join(Files::PersistentFolder() + "/Tessaro/Assets/Files", name); }

AssetsApi::AssetsApi()
    : m_policy{
          .baseDelay = Duration::FromSeconds(s_baseDelay.value), .maxDelay = Duration::FromSeconds(s_maxDelay.value), .fastFirst = true}
{
}

static Task<RoutineResult> DownloadOnce(std::string address, std::string name)
{
    constexpr int kTimeout = 30;         // s
    constexpr uint64_t kLimit = 8 << 20; // bytes
    const Ptr<WebRequest> request = WebRequest::Get(address);
    request->SetTimeout(kTimeout);
    request->SetLimit(kLimit);
    request->SaveTo(PathOf(name));
    co_await request->Send();
    if (request->IsHttpError()) co_return RoutineResult::ERROR_NO_RETRAYABLE;
    if (!request->Error().empty()) co_return RoutineResult::ERROR_RETRAYABLE;
    co_return RoutineResult::OK;
}

static Task<std::string> Download(RetryPolicy policy, std::string address)
{
    const std::string name = address.substr(address.rfind('/') + 1);
    const std::optional<Uri> uri = Uri::Parse(address);
    // Messages come from outside: they may name pictures on the web, not files of this device.
    if (!uri || (uri->scheme != "https" && uri->scheme != "http") || !Files::IsPlainName(name)) {
        QVLogger::LogWarning("[Assets] Refused to download from: " + WithoutQuery(address));
        co_return "";
    }
    if (co_await RunWithRetries(policy, [address, name] { return DownloadOnce(address, name); }) == RoutineResult::OK) co_return name;
    QVLogger::LogWarning("[Assets] Failed to download from: " + WithoutQuery(address));
    co_return "";
}

Promise<std::string> AssetsApi::DownloadAsset(std::string address) { return Download(m_policy, std::move(address)); }
bool AssetsApi::ExistsAsset(const std::string& name) const { return Files::IsPlainName(name) && Files::Exists(PathOf(name)); }

Ptr<Sprite> AssetsApi::GetSprite(const std::string& name) const
{
    std::string bytes;
    if (!Files::IsPlainName(name) || !Files::TryRead(PathOf(name), bytes)) return nullptr;
    const Ptr<Texture> texture = Texture::Decode(bytes, name);
    return texture ? New<Sprite>(texture) : nullptr;
}

namespace {

struct AssetsRemoteConfig : IRemoteConfigProcessor {
    void LoadCachedValues() override
    {
        s_baseDelay.Load();
        s_maxDelay.Load();
    }
    void StoreValues() override
    {
        s_baseDelay.Store();
        s_maxDelay.Store();
    }
    void ProcessRemoteConfig(const Value& document) override
    {
        s_baseDelay.Read(document);
        s_maxDelay.Read(document);
    }
};

class AssetsPackage : public GenericSdkPackageSetup {
public:
    AssetsPackage() : GenericSdkPackageSetup({30, "com.norvane.sdk.assets", "assets", "1.0.0"}) {}
    void Init() override
    {
        RemoteConfigProcessors::AddRemoteConfigProcessor(New<AssetsRemoteConfig>());
        NorvaneServiceFactory::Register(New<AssetsApi>());
    }
};

} // namespace

static const bool s_registered = App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<AssetsPackage>()); });
