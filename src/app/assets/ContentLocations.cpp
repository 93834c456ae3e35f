#include "app/assets/ContentLocations.h"

#include "app/assets/ZQXAssetBundleManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "net/SQSettings.h"

static std::string TextOf(const Value& file, std::string_view key)
{
    const Value* value = file.IsMap() ? file.Find(key) : nullptr;
    return value && (value->IsText() || value->IsNumber()) ? value->To<std::string>() : "";
}

AssetBundleSettings AssetBundleSettings::Read()
{
    const Value file = Json::Parse(TFUtils::GetJsonFileContent("asset_bundle_settings.json"));
    return {
        .mainUrl = TextOf(file, "asset_bundle_url"),
        .odlUrl = TextOf(file, "odl_asset_bundle_url"),
        .odbUrl = TextOf(file, "odb_asset_bundle_url"),
        .odlManifestPassword = TextOf(file, "odl_manifest_password"),
        .firstMusicPath = TextOf(file, "first_music_path"),
        .stagedBuildNumber = TextOf(file, "sb_build_number"),
        .stagedUrl = TextOf(file, "sb_url"),
    };
}

void AssetBundleSettings::FillInMissingUrls() const
{
    ZQXAssetBundleManager& bundles = *ZQXAssetBundleManager::Instance();
    if (bundles.AssetBundleURL.empty()) bundles.AssetBundleURL = mainUrl;
    if (bundles.GetODLAssetBundleURL().empty()) bundles.SetODLAssetBundleURL(odlUrl);
    if (bundles.GetODBAssetBundleURL().empty()) bundles.SetODBAssetBundleURL(odbUrl);
    if (bundles.ODLVersionFileURL.empty()) bundles.ODLVersionFileURL = SpindleLoadingUtils::GetODLS3URL();
    if (bundles.ODBVersionFileURL.empty()) bundles.ODBVersionFileURL = SQSettings::ODB_VERSION_URL();
}

ContentVersion ContentVersion::Read(std::string_view json)
{
    const Value file = Json::Parse(json);
    const std::string& branch = SQSettings::ODL_BRANCH_NAME();
    const auto urlOf = [&](const std::string& kind) -> std::string {
        const std::string changeList = TextOf(file, kind + "_change_list");
        if (changeList.empty()) return "";
        return TextOf(file, kind + (branch == "dev" ? "_url_base_dev" : "_url_base")) + branch + "/" + changeList + "/";
    };
    return {urlOf("odl"), urlOf("odb")};
}
