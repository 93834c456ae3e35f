#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXResourceManager.h"
#include "engine/assets/Bundle.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "tests/support/Game.h"

namespace {

class Bundles : public testing::Test {
protected:
    Bundles()
    {
        manager->StartRoutine(LKAssetBundleDownloader::Instance()->GetAssetBundleURLCoroutine());
        EXPECT_TRUE(game.Until([] { return !ZQXResourceManager::Instance()->assetBundleBaseURL.empty(); }));
    }
    // How the loads have ended so far: 1 with a bundle, 0 without.
    void Load(const std::string& name)
    {
        manager->LoadAssetBundle({.baseUrl = ZQXResourceManager::Instance()->assetBundleBaseURL, .name = name},
            [this](const BundleResult& result) { ends.Add(bool(result.bundle)); });
    }
    bool HaveEnded(int count, double seconds = 10)
    {
        return game.Until([&] { return ends.Count() == count; }, seconds);
    }

    Game game;
    const Ref<ZQXAssetBundleManager> manager = ZQXAssetBundleManager::Instance();
    List<int> ends;
};

}

TEST_F(Bundles, SeveralWhoWantOneShareItsLoad)
{
    for (int i = 0; i < 3; ++i) Load("lk_common");
    ASSERT_TRUE(HaveEnded(3));
    EXPECT_EQ(ends, (List<int>{1, 1, 1}));
    EXPECT_EQ(game.server.CountRequests("content/1/Android/lk_common"), 1);
    EXPECT_FALSE(manager->IsBusy());

    const Ptr<Bundle> bundle = ZQXAssetBundleManager::GetAssetBundleByName("LK_Common");
    ASSERT_TRUE(bundle);
    EXPECT_EQ(manager->GetAssetBundleForResource("Assets/LK_common"), bundle);
    EXPECT_EQ(manager->GetResourceExtension("assets/lk_common"), ".txt");
    ZQXAssetBundleManager::UnloadAssetBundle(bundle, UnloadObjects::Keep, true);
    EXPECT_TRUE(ZQXAssetBundleManager::IsAssetBundleLoaded("lk_common"));
    game.Seconds(6); // with nothing else to do
    EXPECT_FALSE(ZQXAssetBundleManager::IsAssetBundleLoaded("lk_common"));
    EXPECT_FALSE(manager->GetAssetBundleForResource("assets/lk_common"));

    Load("lk_common"); // what was downloaded stays on this device
    ASSERT_TRUE(HaveEnded(4));
    EXPECT_EQ(game.server.CountRequests("content/1/Android/lk_common"), 1);
}

TEST_F(Bundles, AfterAFailureOneOfThoseWhoWaitTriesAgain)
{
    game.server.Fail("content/1/Android/lk_common", Fault::WithStatus(500), 1);
    for (int i = 0; i < 3; ++i) Load("lk_common");
    ASSERT_TRUE(HaveEnded(3));
    EXPECT_EQ(ends, (List<int>{0, 1, 1}));
    EXPECT_EQ(game.server.CountRequests("content/1/Android/lk_common"), 2);
}

TEST_F(Bundles, ADownloadThatStandsStillIsGivenUp)
{
    Load("lk_common");
    ASSERT_TRUE(HaveEnded(1)); // the manifest is there
    game.server.Fail("content/1/Android/lk_scenes_hirez", Fault::NoReply, 1);
    Load("lk_scenes_hirez");
    game.Seconds(25);
    EXPECT_EQ(ends.Count(), 1);
    EXPECT_TRUE(manager->IsBusy());
    ASSERT_TRUE(HaveEnded(2));
    EXPECT_EQ(ends[1], 0);
    EXPECT_FALSE(manager->IsBusy());
}

TEST_F(Bundles, PicturesShowOnceTheyAreThere)
{
    Image& image = SceneObject::MakeUI("Picture").AddComponent<Image>();
    bool ended = false;
    auto load = [&](const char* path) {
        ended = false;
        return ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, &image, [&](const Ptr<Texture>&) { ended = true; });
    };
    load("UI/Nowhere");
    EXPECT_FALSE(image.IsComponentEnabled());
    EXPECT_EQ(image.GetObject().Children().Count(), 1) << "something turns meanwhile";
    ASSERT_TRUE(game.Until([&] { return ended; }));
    game.Frames(1);
    EXPECT_FALSE(image.IsComponentEnabled());
    EXPECT_TRUE(image.GetObject().Children().empty());

    ZQXResourceManager::StopLoadResourceCoroutine(load("UI/Nowhere"));
    game.Seconds(2);
    EXPECT_FALSE(ended) << "a stopped load never calls back";
}
