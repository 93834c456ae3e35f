#pragma once
#include <string>
#include <string_view>

// The folder below every base address, and also the name of the manifest in that folder.
inline const std::string kPlatform = "Android";
inline std::string PlatformUrl(const std::string& baseUrl) { return baseUrl + kPlatform + "/"; }

// What the game ships in "asset_bundle_settings.json". Missing values are empty.
struct AssetBundleSettings {
    static AssetBundleSettings Read();
    void FillInMissingUrls() const; // sets those of the bundle manager's addresses that are still empty

    std::string mainUrl, odlUrl, odbUrl;
    std::string odlManifestPassword;
    std::string firstMusicPath;
    std::string stagedBuildNumber, stagedUrl;
};

// The server's version file: the folders that hold the current on-demand content of this branch.
struct ContentVersion {
    static ContentVersion Read(std::string_view json);
    bool IsComplete() const { return !odlUrl.empty() && !odbUrl.empty(); }

    std::string odlUrl, odbUrl; // empty where the file names no change list
};
