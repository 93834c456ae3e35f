/*
 * Checks asset names picked for the device, camera lookup by layer, combined scale, the size of a
 * file on a server, and the throttled clearing of memory. Some of these depend on static state, so
 * the order of the steps within a test matters.
 */
#include "core/ZQXUtils.h"

#include "analytics/StartupCompleteTracker.h"
#include "app/assets/ZQXLODManager.h"
#include "engine/core/HoldFlag.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/system/Device.h"
#include "localserver/SampleContent.h"
#include "tests/support/Game.h"

TEST(ZQXUtils, NamesAssetsForTheDevice)
{
    TestRun run;
    EXPECT_EQ(ZQXUtils::GetTemplateName("low_ring", true, false), "low_ring");
    EXPECT_EQ(ZQXUtils::FixPathForLowRes("Arenas/ring", false, false), "Arenas/ring");
    const HoldFlag slow(ZQXLODManager::forceLowEndDevice);
    EXPECT_EQ(ZQXUtils::GetTemplateName("ring"), "low_ring");
    // The prefix goes before the last part of the path, not before the folders.
    EXPECT_EQ(ZQXUtils::FixPathForLowRes("Arenas/Old/ring", true), "Arenas/Old/low_ring");

    Device::Facts().memory = 3000;
    // Forget follows the change of the device facts so that they are judged anew, and is called
    // again below so that this answer does not stay for later tests.
    ZQXLODManager::Forget();
    EXPECT_EQ(ZQXUtils::FixPathForLowRes("ring", false, true), "mhirez_ring");
    ZQXLODManager::Forget();
}

TEST(ZQXUtils, FindsCamerasAndScales)
{
    TestRun run;
    SceneObject &top = SceneObject::Make("top"), &child = SceneObject::Make("child", top);
    Camera& camera = top.AddComponent<Camera>();
    camera.SetCullingMask(1 << 13);
    ZQXUtils::SetLayerRecursive(top, 13);
    EXPECT_EQ(ZQXUtils::FindCameraForLayer(child.GetLayer()), Ref(camera));
    EXPECT_FALSE(ZQXUtils::FindCameraForLayer(5));

    top.GetTransform().SetLocalScale({2, -1, 1});
    child.GetTransform().SetLocalScale({3, 3, 3});
    // Scales multiply down the chain and keep their sign: 2 * 3, -1 * 3 and 1 * 3.
    EXPECT_EQ(ZQXUtils::GetScale(child.GetTransform()), Vector3(6, -3, 3));
}

TEST(ZQXUtils, AsksForTheSizeOfAFile)
{
    Game game;
    auto sizeOf = [&](const std::string& file) {
        const auto size = ZQXUtils::GetWebFileSize(game.server.Url("content/" + file));
        game.Until([&] { return !size.IsPending(); });
        return size.Get();
    };
    EXPECT_EQ(sizeOf("blueprints/Default.zip"), SampleContent().Find("blueprints/Default.zip")->bytes.size());
    // A missing file gives no value, which is distinct from a size of 0.
    EXPECT_EQ(sizeOf("blueprints/Missing.zip"), std::nullopt);
}

TEST(ZQXUtils, ClearsMemoryAfterStartUpAndNotTooOften)
{
    TestRun run;
    const bool wasStarted = std::exchange(StartupCompleteTracker::HasTrackedStartupComplete, false);
    auto clears = [&] {
        ZQXUtils::ClearMem();
        return ZQXUtils::IsClearingMem();
    };
    // A clear is refused at first and accepted after 11 seconds. A call 5 seconds later is refused
    // again, and after 6 more, 11 in all, the routine gets through.
    EXPECT_FALSE(clears());
    run.Seconds(11);
    EXPECT_TRUE(clears());
    run.Frames(5);
    EXPECT_TRUE(ZQXUtils::IsClearingMem());
    StartupCompleteTracker::HasTrackedStartupComplete = true;
    run.Seconds(5);
    EXPECT_FALSE(clears());

    run.Seconds(6);
    SceneObject::Make("host").GetTransform().StartRoutine(ZQXUtils::DoPreAllocateMemorySpace());
    run.Frames(1);
    EXPECT_TRUE(ZQXUtils::IsClearingMem());
    StartupCompleteTracker::HasTrackedStartupComplete = wasStarted;
}
