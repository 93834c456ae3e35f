#include "sdk/assets/AssetsApi.h"

#include "engine/core/Uri.h"
#include "engine/core/Worker.h"
#include "engine/net/WebRequest.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/Retry.h"

#include <charconv>

static constexpr double kAny = 1e9, kSome = 0.001;
static Tunable s_baseDelay{"QV.Assets.DownloadBaseDelay", "assets", "download_retry_base_delay", 0.5, {kSome, kAny}};
static Tunable s_maxDelay{"QV.Assets.DownloadMaxDelay", "assets", "download_retry_max_delay", 15, {kSome, kAny}};

static std::string PathOf(const std::string& name) { return Files::Join(Files::PersistentFolder() + "/Tessaro/Assets/Files", name); }

static constexpr uint64_t kLongestAsset = 8 << 20; // bytes

static bool IsTooLong(const WebRequest& reply)
{
    uint64_t announced = 0;
    const std::string length = reply.Header("Content-Length").value_or("");
    std::from_chars(length.data(), length.data() + length.size(), announced);
    return std::max(announced, reply.BytesReceived()) > kLongestAsset;
}

static Task<RoutineResult> DownloadOnce(std::string address, std::string name)
{
    constexpr int kTimeout = 30; // s
    const Ptr<WebRequest> request = WebRequest::Get(address);
    request->SetTimeout(kTimeout);
    request->SetLimit(kLongestAsset);
    co_await request->Send();
    if (request->IsHttpError() || IsTooLong(*request)) co_return RoutineResult::ERROR_NO_RETRAYABLE;
    if (!request->Error().empty()) co_return RoutineResult::ERROR_RETRAYABLE;
    if (request->Data().empty()) co_return RoutineResult::ERROR_NO_RETRAYABLE;
    // Two messages may bring the same picture at once: each writes all of it, or nothing.
    const bool isStored = co_await RunOnPool([path = PathOf(name), bytes = request->Data()] {
        try {
            Files::Write(path, bytes);
            return true;
        } catch (const FileError&) {
            return false;
        }
    });
    co_return isStored ? RoutineResult::OK : RoutineResult::ERROR_NO_RETRAYABLE;
}

static Task<std::string> Download(std::string address)
{
    const std::string name = address.substr(address.rfind('/') + 1);
    const std::optional<Uri> uri = Uri::Parse(address);
    // Messages come from outside: they may name pictures on the web, not files of this device.
    if (!uri || (uri->scheme != "https" && uri->scheme != "http") || !Files::IsPlainName(name)) {
        QVLogger::LogWarning("[Assets] Refused to download from: " + WithoutQuery(address));
        co_return "";
    }
    const RetryPolicy policy{
        .baseDelay = Duration::FromSeconds(s_baseDelay.value), .maxDelay = Duration::FromSeconds(s_maxDelay.value), .fastFirst = true};
    if (co_await RunWithRetries(policy, [address, name] { return DownloadOnce(address, name); }) == RoutineResult::OK) co_return name;
    QVLogger::LogWarning("[Assets] Failed to download from: " + WithoutQuery(address));
    co_return "";
}

Promise<std::string> AssetsApi::DownloadAsset(std::string address) { return Download(std::move(address)); }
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
