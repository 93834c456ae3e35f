#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Text.h"

DESCRIBE(LKAssetBundleDownloader) {}

// ---- Names

template <class... Parts>
static std::string NameOfBundle(const Parts&... parts)
{
    std::string name;
    ((name += parts), ...);
    for (char& letter : name)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return name;
}
static const char* Quality(bool lowRes) { return lowRes ? "_lowrez" : "_hirez"; }

std::string LKAssetBundleDownloader::GetVariantSuffix(bool lowRes, bool mhirez) { return !lowRes && mhirez ? "_mhirez" : Quality(lowRes); }
std::string LKAssetBundleDownloader::GetDeviceSuffix() { return GetVariantSuffix(ZQXLODManager::IsLowEndDevice(), !ZQXLODManager::IsHDDevice()); }

std::string LKAssetBundleDownloader::GetResourceAssetBundleName(std::string_view suffix) { return NameOfBundle("lk_resources", suffix); }
std::string LKAssetBundleDownloader::GetSceneAssetBundleName(std::string_view suffix) { return NameOfBundle("lk_scenes", suffix); }
std::string LKAssetBundleDownloader::GetCharacterAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes)
{
    return NameOfBundle("odb/characters/lk_character_", group, "_", templateName, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetSSVariantAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes, std::string_view variant)
{
    return NameOfBundle(GetCharacterAssetBundleName(group, templateName, lowRes), "_tex.", variant);
}
std::string LKAssetBundleDownloader::GetAbilityAssetBundleName(std::string_view animTrigger) { return NameOfBundle("odb/abilities/", animTrigger, "_hirez"); }
std::string LKAssetBundleDownloader::GetRosterAssetBundleName(std::string_view animatorName) { return NameOfBundle("odb/rosters/", animatorName, "_hirez"); }
std::string LKAssetBundleDownloader::GetRosterBackgroundAssetBundleName(std::string_view eventFolder, bool lowRes)
{
    return NameOfBundle("odb/rosterbg/", eventFolder, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetVictoryAssetBundleName(std::string_view templateName) { return NameOfBundle("odb/victories/", templateName, "_hirez"); }
std::string LKAssetBundleDownloader::GetMapAssetBundleName(std::string_view folder, bool lowRes) { return NameOfBundle("odb/maps/", folder, Quality(lowRes)); }
std::string LKAssetBundleDownloader::GetVFXAssetBundleName(std::string_view folder, bool lowRes) { return NameOfBundle("odb/vfxs/", folder, Quality(lowRes)); }
std::string LKAssetBundleDownloader::GetArenaAssetBundleName(std::string_view folder, bool lowRes) { return NameOfBundle("odb/arena/", folder, Quality(lowRes)); }

std::string LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(std::string_view path, bool lowRes, bool appendVariantPrefix)
{
    if (!appendVariantPrefix) return NameOfBundle("OnDemandLoose/", path, Quality(lowRes));
    const size_t slash = path.rfind('/');
    const std::string_view folder = slash == path.npos ? "" : path.substr(0, slash), file = path.substr(slash + 1);
    const bool needsPrefix = ZQXLODManager::IsLowEndDevice() && !file.starts_with("low_");
    return NameOfBundle("OnDemandLoose/", folder, "/", needsPrefix ? "low_" : "", file, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(std::string_view path)
{
    return GetOnDemandLooseAssetBundleName(path, ZQXLODManager::IsLowEndDevice(), true);
}

// ---- Downloads

void LKAssetBundleDownloader::ShowMessage(const std::string& title, const std::string& body, Callback<> retry, const std::string& retryButton) { NOT_BUILT(); }
bool LKAssetBundleDownloader::CaculateAssetBundleDownloadSize()
{
    NOT_BUILT();
    return false;
}
bool LKAssetBundleDownloader::IsAssetBundleCached()
{
    NOT_BUILT();
    return true;
}
void LKAssetBundleDownloader::ShowDownloadAssetLoaderUI() { NOT_BUILT(); }
void LKAssetBundleDownloader::StartSlideShow(TipsType type) { NOT_BUILT(); }
void LKAssetBundleDownloader::StopSlideShow() { NOT_BUILT(); }
Routine LKAssetBundleDownloader::IE_StartDownloadFullAssetBundle()
{
    NOT_BUILT();
    onDownloadFullAssetBundleDone();
    co_return;
}
bool LKAssetBundleDownloader::IsDone() const
{
    NOT_BUILT();
    return true;
}
