#pragma once
#include "app/assets/HeldBundle.h"
#include "data/DataManager.h"
#include "engine/core/Math.h"

enum class MapPathType : int;

// The look of a map: its scenery, which comes in a bundle of its own, and the colours of its paths.
class MapThemeData {
public:
    std::string ID, FolderName;
    // Paths of templates and textures.
    std::string CylinderPrefab, BossNodePrefab, SkyPrefab;
    std::string MeshTexCylinder, MeshTexSky, MeshTexSkyMoon, MeshTexSkyline, MeshTexStreet, MeshTexTraffic;
    List<std::string> BuildingPrefab8x8, BuildingPrefab8x4;
    // Colours as "255,214,64"; the lists go by path type.
    std::string TourTileColor;
    List<std::string> SubPathColors, VFXColors1, VFXColors2;
    void Populate(const Record& record);

    // Black where the table names none.
    Color GetPathColor(MapPathType path) const;
    Color GetVFXColor(MapPathType path, int index) const; // the first or the second of a tap's effect
    Color GetTourTileColor() const { return GetColorFromString(TourTileColor); }
    static Color GetColorFromString(std::string_view text);

    std::string GetMapAssetBundleName() const;
    const Ptr<Bundle>& mapAssetBundle() const { return m_bundle.Get(); }
    static Routine LoadMapAssetBundleCoroutine(const Ptr<MapThemeData>& row, HeldBundle::Done done, Any parameter);
    static Ptr<Bundle> LoadMapAssetBundle(const Ptr<MapThemeData>& row); // without waiting; none unless the bundle is open already
    // Closes the bundle shortly, after a load that is under way. The scenery that was made from it stays.
    static void UnloadMapAssetBundle(const Ptr<MapThemeData>& row);
    static Routine UnloadMapAssetBundleCo(Ptr<MapThemeData> row);

private:
    HeldBundle m_bundle;
};

class MapThemeDataManager : public DataManager<MapThemeData> {
    TABLE_MANAGER(MapThemeDataManager)
public:
    void UnloadAllMapAssetBundles();
};
