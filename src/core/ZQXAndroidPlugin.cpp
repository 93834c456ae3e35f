#include "core/ZQXAndroidPlugin.h"

#include "engine/core/Reset.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"

#include <mutex>

DESCRIBE(ZQXAndroidPlugin)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    OPERATIONS(HttpResponse)
}

Callback<const std::string&> ZQXAndroidPlugin::httpRequestCallback;

static constexpr std::string_view kUtils = "ZQXUtils", kHttp = "ZQXHttpRequest";

static std::mutex s_binding;
static bool s_isBound = false;
static const OnReload s_reset([] {
    const std::lock_guard hold(s_binding);
    s_isBound = false;
});

bool ZQXAndroidPlugin::UtilPluginReady()
{
    const std::lock_guard hold(s_binding);
    try {
        if (!s_isBound) NativeLayer::Call(kUtils, "SetContext");
        s_isBound = true;
    } catch (const NativeError&) { // the game is not running on a phone
    }
    return s_isBound;
}

template <class T>
static T Ask(std::string_view method, const ValueList& arguments = {})
{
    return ZQXAndroidPlugin::UtilPluginReady() ? NativeLayer::Call(kUtils, method, arguments).To<T>() : T();
}

static void Tell(std::string_view method, const ValueList& arguments = {})
{
    if (ZQXAndroidPlugin::UtilPluginReady()) NativeLayer::Call(kUtils, method, arguments);
}

std::string ZQXAndroidPlugin::GetManifestVersionName() { return Ask<std::string>("GetManifestVersionName"); }
int ZQXAndroidPlugin::GetManifestVersionCode() { return Ask<int>("GetManifestVersionCode"); }
std::string ZQXAndroidPlugin::GetManifestKey(std::string_view key) { return Ask<std::string>("GetManifestKey", {key}); }
std::string ZQXAndroidPlugin::GetManifestKeyString(std::string_view key) { return Ask<std::string>("GetManifestKeyString", {key}); }
bool ZQXAndroidPlugin::GetManifestKeyBool(std::string_view key) { return Ask<bool>("GetManifestKeyBool", {key}); }
int ZQXAndroidPlugin::GetManifestKeyInt(std::string_view key) { return Ask<int>("GetManifestKeyInt", {key}); }
float ZQXAndroidPlugin::GetManifestKeyFloat(std::string_view key) { return Ask<float>("GetManifestKeyFloat", {key}); }
void ZQXAndroidPlugin::ConfirmQuit() { Tell("MinimizeOnQuit"); }
bool ZQXAndroidPlugin::IsMusicPlaying() { return Ask<bool>("IsMusicPlaying"); }

void ZQXAndroidPlugin::DebugLog(const std::optional<std::string>& text)
{
    if (text) Tell("DebugLog", {*text});
}

void ZQXAndroidPlugin::SavePrivateFileData(const std::optional<std::string>& fileName, const std::optional<std::string>& data)
{
    if (fileName && data) Tell("SavePrivateFileData", {*fileName, *data});
}

std::optional<std::string> ZQXAndroidPlugin::ReadPrivateFileData(const std::optional<std::string>& fileName)
{
    if (!fileName || !UtilPluginReady()) return std::nullopt;
    const Value data = NativeLayer::Call(kUtils, "ReadPrivateFileData", {*fileName});
    if (data.IsNull()) throw FileError("Not found");
    return data.To<std::string>();
}

bool ZQXAndroidPlugin::HttpRequest(
    std::string_view url, Callback<const std::string&> callback, const Map<std::string, std::string>& postData)
{
    if (!UtilPluginReady()) return false;
    httpRequestCallback = std::move(callback);
    NativeLayer::Call(kHttp, "instance");
    NativeLayer::Call(kHttp, "SetContext");
    NativeLayer::Call(kHttp, "ClearPostData");
    for (const auto& [key, value] : postData) NativeLayer::Call(kHttp, "AddPostData", {key, value});
    NativeLayer::Call(kHttp, "HttpRequest", {url});
    return true;
}

void ZQXAndroidPlugin::HttpResponse(std::string result) { httpRequestCallback(result); }
