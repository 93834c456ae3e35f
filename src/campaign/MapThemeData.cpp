#include "campaign/MapThemeData.h"

#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "campaign/MapNodeTemplateData.h"
#include "engine/core/Any.h"
#include "engine/core/Numbers.h"
#include "engine/core/Routine.h"
#include "engine/core/Text.h"

static constexpr int kSubPaths = 5;
static constexpr int kBuildingsOfASize = 3;
static constexpr double kUnloadDelay = 0.5; // s
static const Color kBlack(0, 0, 0, 1);

TABLE(MapThemeDataManager, "db_MapBGThemes.json", TableFormat::NewJson)
COLUMNS(MapThemeData)
{
    COLUMN("ThemeID", ID)
    COLUMN("FolderName", FolderName)
    COLUMN("TourTileColor", TourTileColor)

    const std::string folder = "Map/" + FolderName + "/", textures = folder + "Textures/";
    CylinderPrefab = folder + record.Text("CylinderPrefab");
    BossNodePrefab = folder + record.Text("BossNodePrefab");
    SkyPrefab = folder + record.Text("SkyPrefab");
    MeshTexCylinder = textures + record.Text("MeshTexCylinder");
    MeshTexSky = textures + record.Text("MeshTexSky");
    MeshTexSkyMoon = textures + record.Text("MeshTexSkyMoon");
    MeshTexSkyline = textures + record.Text("MeshTexSkyline");
    MeshTexStreet = textures + record.Text("MeshTexStreet");
    MeshTexTraffic = textures + record.Text("MeshTexTraffic");

    for (int i = 1; i <= kBuildingsOfASize; i++) {
        const std::string large = record.Text("Bld_8x8_" + std::to_string(i)), small = record.Text("Bld_8x4_" + std::to_string(i));
        if (!large.empty()) BuildingPrefab8x8.Add(folder + large);
        if (!small.empty()) BuildingPrefab8x4.Add(folder + small);
    }
    for (int i = 0; i <= kSubPaths; i++) {
        const std::string number = std::to_string(i), path = i == 0 ? "MainPath" : "SubPath" + number;
        SubPathColors.Add(record.Text(i == 0 ? "MainPathColor" : "SubPathColor" + number));
        VFXColors1.Add(record.Text(path + "ClickVFXColor1"));
        VFXColors2.Add(record.Text(path + "ClickVFXColor2"));
    }
}

Color MapThemeData::GetColorFromString(std::string_view text)
{
    const List<std::string> parts = Split(ReplaceAll(ReplaceAll(text, "[", ""), "]", ""), ',');
    if (parts.size() < 3) return kBlack;
    float channels[] = {0, 0, 0, 255};
    for (size_t i = 0; i < std::min(parts.size(), std::size(channels)); i++)
        if (!TryParseNumber(Trim(parts[i]), channels[i])) return kBlack;
    return Color(channels[0] / 255, channels[1] / 255, channels[2] / 255, channels[3] / 255);
}

Color MapThemeData::GetPathColor(MapPathType path) const { return GetColorFromString(SubPathColors[size_t(path)]); }

Color MapThemeData::GetVFXColor(MapPathType path, int index) const
{
    if (index != 0 && index != 1) return kBlack;
    return GetColorFromString((index == 0 ? VFXColors1 : VFXColors2)[size_t(path)]);
}

std::string MapThemeData::GetMapAssetBundleName() const
{
    return LKAssetBundleDownloader::GetMapAssetBundleName(FolderName, ZQXLODManager::IsLowEndDevice());
}

Routine MapThemeData::LoadMapAssetBundleCoroutine(const Ptr<MapThemeData>& row, HeldBundle::Done done, Any parameter)
{
    return HeldBundle::Load({row, &row->m_bundle}, row->GetMapAssetBundleName(), false, std::move(done), std::move(parameter));
}

Ptr<Bundle> MapThemeData::LoadMapAssetBundle(const Ptr<MapThemeData>& row)
{
    if (!row->mapAssetBundle()) row->m_bundle.Set(ZQXAssetBundleManager::GetAssetBundleByName(row->GetMapAssetBundleName()));
    return row->mapAssetBundle();
}

// The resource manager runs it, because the map that asks is usually being closed.
void MapThemeData::UnloadMapAssetBundle(const Ptr<MapThemeData>& row)
{
    ZQXResourceManager::Instance()->StartRoutine(UnloadMapAssetBundleCo(row));
}

Routine MapThemeData::UnloadMapAssetBundleCo(Ptr<MapThemeData> row)
{
    co_await Seconds(kUnloadDelay);
    while (row->m_bundle.IsLoading()) co_await NextFrame();
    row->m_bundle.Unload();
}

void MapThemeDataManager::UnloadAllMapAssetBundles()
{
    if (!ZQXResourceManager::IsUsingAssetBundles()) return;
    for (const Ptr<MapThemeData>& row : GetDatabase()) MapThemeData::UnloadMapAssetBundle(row);
}
