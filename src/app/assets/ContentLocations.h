#pragma once
#include <string>
#include <string_view>

// Below every base address; it is also the name of the manifest that lies there.
inline const std::string kPlatform = "Android";
inline std::string PlatformUrl(const std::string& baseUrl) { return baseUrl + kPlatform + "/"; }

// What the game ships in "asset_bundle_settings.json". Missing values are empty.
struct AssetBundleSettings {
    static AssetBundleSettings Read();
    void FillInMissingUrls() const; // of the bundle manager, for as long as no server has said otherwise

    std::string mainUrl, odlUrl, odbUrl;
    std::string odlManifestPassword;
    std::string firstMusicPath;
    std::string stagedBuildNumber, stagedUrl;
};

// The server's file that tells in which folders the present on-demand content of this branch lies.
struct ContentVersion {
    static ContentVersion Read(std::string_view json);
    bool IsComplete() const { return !odlUrl.empty() && !odbUrl.empty(); }

    std::string odlUrl, odbUrl; // empty where the file names no change list
};
