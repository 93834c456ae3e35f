#pragma once
#include "engine/core/Map.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"

#include <optional>

// The studio's own classes in the native layer of a phone. Elsewhere every call does nothing and returns 0, false or no text.
class ZQXAndroidPlugin : public Component {
    COMPONENT(ZQXAndroidPlugin, Component)
public:
    static std::string GetManifestVersionName();
    static int GetManifestVersionCode();
    static std::string GetManifestKey(std::string_view key);
    static std::string GetManifestKeyString(std::string_view key);
    static bool GetManifestKeyBool(std::string_view key);
    static int GetManifestKeyInt(std::string_view key);
    static float GetManifestKeyFloat(std::string_view key);
    static void SavePrivateFileData(const std::optional<std::string>& fileName, const std::optional<std::string>& data);
    static std::optional<std::string> ReadPrivateFileData(const std::optional<std::string>& fileName); // throws FileError "Not found"
    static void DebugLog(const std::optional<std::string>& text);
    static void ConfirmQuit(); // goes to the background
    static bool IsMusicPlaying();

    static bool UtilPluginReady(); // false without a phone
    // False when nothing was asked. A later request replaces the callback of the one before.
    static bool HttpRequest(
        std::string_view url, Callback<const std::string&> callback, const Map<std::string, std::string>& postData = {});
    void HttpResponse(std::string result); // called by the native layer

private:
    static Callback<const std::string&> httpRequestCallback;
};
