/*
 * Asks a running game for a map theme's bundle and asks to unload it before the load has ended.
 * The load must still hand a bundle to its callback, and two frames after that neither the theme
 * nor the bundle manager may hold it.
 */
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "campaign/MapThemeData.h"
#include "engine/core/Any.h"
#include "engine/core/readers/Zip.h"
#include "tests/app/StartFixture.h"

TEST_F(StartTest, AMapThemeIsUnloadedOnlyAfterItsDownloadHasEnded)
{
    const std::string folder = "content/bundles/main/1/Android/", name = "odb/maps/village_hirez";
    server.Serve(folder + "Android", MakeZip({{"assetbundlemanifest.json", "{\"" + name + "\": \"" + std::string(32, '1') + "\"}"}}));
    server.Serve(folder + name, MakeZip({{"assets/village.txt", "houses"}}));
    server.Fail(folder + name, Fault::After(2000), 1);
    Begin();
    ASSERT_TRUE(ReachesHome());
    const Ptr<MapThemeData> theme = MapThemeDataManager::Instance().GetData("Village");
    EXPECT_FALSE(MapThemeData::LoadMapAssetBundle(theme));

    bool hasArrived = false;
    const auto onLoaded = [&](const Ptr<Bundle>& bundle, const Any&) { hasArrived = bool(bundle); };
    ZQXResourceManager::Instance()->StartRoutine(MapThemeData::LoadMapAssetBundleCoroutine(theme, onLoaded, {}));
    // Both unload calls come before the wait, yet hasArrived turns true only if the callback gets
    // a bundle that isn't null.
    MapThemeData::UnloadMapAssetBundle(theme);
    MapThemeDataManager::Instance().UnloadAllMapAssetBundles();
    ASSERT_TRUE(Until([&] { return hasArrived; }));
    Frames(2);
    EXPECT_FALSE(theme->mapAssetBundle());
    EXPECT_FALSE(ZQXAssetBundleManager::IsAssetBundleLoaded(name));
}
