#include "app/assets/ABManager.h"
#include "app/assets/ContentLocations.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/OdlManifest.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXWWWManager.h"
#include "app/startup/SceneFlowManager.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "tests/app/ContentFixture.h"

namespace {
using Names = LKAssetBundleDownloader;

class Bundles : public ContentTest {
protected:
    Bundles() { FindContent(); }

    void Load(const std::string& name)
    {
        manager->LoadAssetBundle({manager->AssetBundleURL, name}, [this](const BundleResult& result) { ends.Add(bool(result.bundle)); });
    }
    bool HaveEnded(int count, double seconds = 10)
    {
        return game.Until([&] { return ends.Count() == count; }, seconds);
    }
    // As after a new start, with only what is on the disk.
    int ReadLooseList()
    {
        const std::string url = manager->GetODLAssetBundleURL();
        manager->SetODLAssetBundleURL("elsewhere");
        manager->SetODLAssetBundleURL(url);
        const RoutineHandle reading = manager->StartRoutine(manager->LoadODLManifestZipFile(PlatformUrl(url)));
        EXPECT_TRUE(game.Until([&] { return !reading; }));
        return manager->GetODLHashList() ? manager->GetODLHashList()->hashes.Count() : -1;
    }

    const Ref<ZQXAssetBundleManager> manager = ZQXAssetBundleManager::Instance();
    List<int> ends; // how the loads have ended so far: 1 with a bundle, 0 without
};
} // namespace

TEST_F(Bundles, HaveTheNamesThatTheServerKnows)
{
    const std::pair<std::string, const char*> names[] = {
        {Names::GetResourceAssetBundleName(false, true, true), "lk_resources_mhirez"},
        {Names::GetSceneAssetBundleName(true, true), "lk_scenes_lowrez"},
        {Names::GetSSVariantAssetBundleName("Bruno", "Bruno_Ring", true, "Gold"),
            "odb/characters/lk_character_bruno_bruno_ring_lowrez_tex.gold"},
        {Names::GetAbilityAssetBundleName("Punch_A"), "odb/abilities/punch_a_hirez"},
        {Names::GetRosterAssetBundleName("Winter", true), "odb/rosterbg/winter_lowrez"},
        {Names::Instance()->GetMusicAssetBundleName(), "ondemandloose/bgm/revevarur-final_hirez"},
        {Names::GetOnDemandLooseAssetBundleName("Coin"), "ondemandloose//coin_hirez"},
    };
    for (const auto& [made, wanted] : names) EXPECT_EQ(made, wanted);
    ZQXLODManager::forceLowEndDevice = true;
    for (const char* path : {"UI/Coin", "UI/low_Coin"})
        EXPECT_EQ(Names::GetOnDemandLooseAssetBundleName(path), "ondemandloose/ui/low_coin_lowrez");
}

TEST_F(Bundles, SeveralWhoWantOneShareItsLoad)
{
    for (int i = 0; i < 3; ++i) Load("lk_common");
    ASSERT_TRUE(HaveEnded(3));
    EXPECT_EQ(ends, (List<int>{1, 1, 1}));
    EXPECT_EQ(game.server.CountRequests(kMain + "lk_common"), 1);
    EXPECT_FALSE(manager->IsBusy());

    const Ptr<Bundle> bundle = ZQXAssetBundleManager::GetAssetBundleByName("LK_Common");
    ASSERT_TRUE(bundle);
    EXPECT_EQ(manager->GetAssetBundleForResource("Assets/LK_common"), bundle);
    EXPECT_EQ(manager->GetResourceExtension("assets/lk_common"), ".txt");
    ZQXAssetBundleManager::UnloadAssetBundle(bundle, UnloadObjects::Keep, true);
    game.Seconds(4);
    EXPECT_TRUE(ZQXAssetBundleManager::IsAssetBundleLoaded("lk_common"));
    game.Seconds(2); // with nothing else to do
    EXPECT_FALSE(ZQXAssetBundleManager::IsAssetBundleLoaded("lk_common"));
    EXPECT_FALSE(manager->GetAssetBundleForResource("assets/lk_common"));

    Load("lk_common"); // what was downloaded stays on this device
    ASSERT_TRUE(HaveEnded(4));
    EXPECT_EQ(game.server.CountRequests(kMain + "lk_common"), 1);
}

TEST_F(Bundles, AfterAFailureOneOfThoseWhoWaitGoesOn)
{
    game.server.Fail(kMain + "lk_common", Fault::CutAfter(77), 1);
    for (int i = 0; i < 3; ++i) Load("lk_common");
    ASSERT_TRUE(HaveEnded(3));
    EXPECT_EQ(ends, (List<int>{0, 1, 1}));
    EXPECT_EQ(game.server.CountRequests(kMain + "lk_common"), 2);
    EXPECT_EQ(game.server.LastHeader(kMain + "lk_common", "Range"), "bytes=77-");
}

TEST_F(Bundles, ADownloadAnswersOneFrameAfterItsBundleIsRegistered)
{
    Load("lk_common");
    ASSERT_TRUE(game.Until([] { return ZQXAssetBundleManager::IsAssetBundleLoaded("lk_common"); }));
    EXPECT_TRUE(ends.empty());
    EXPECT_EQ(manager->GetLoadProgress(true, false), 1);
    game.Frames(1);
    EXPECT_EQ(ends, List<int>{1});
}

TEST_F(Bundles, ClosingOneKeepsOrDestroysItsTemplates)
{
    const std::string zip = MakeZip({{"assets/ring.json", R"({"name": "Ring"})"}, {"assets/bell.json", R"({"name": "Bell"})"}});
    for (const UnloadObjects objects : {UnloadObjects::Keep, UnloadObjects::Destroy}) {
        const Ptr<Bundle> bundle = Bundle::FromBytes(zip);
        const Ref<SceneObject> ring = bundle->Load<TemplateAsset>("ring")->GetRoot();
        const Ref<SceneObject> bell = bundle->LoadAsync("bell")->Get<TemplateAsset>()->GetRoot();
        const Ref<SceneObject> copy = Instantiate(ring);
        ZQXAssetBundleManager::UnloadAssetBundle(bundle, objects, true);
        manager->UnloadQueuedAssetBundles();
        EXPECT_FALSE(bundle->IsOpen());
        EXPECT_EQ(bool(ring), objects == UnloadObjects::Keep);
        EXPECT_EQ(bool(bell), objects == UnloadObjects::Keep);
        EXPECT_TRUE(copy);
    }
}

TEST_F(Bundles, TheManagerIsBusyOnlyWithAStepLeft)
{
    manager->SetIsBusy(true);
    EXPECT_FALSE(manager->IsBusy());
    manager->TotalLoadSteps = 4;
    manager->CurrentLoadStep = 1;
    EXPECT_TRUE(manager->IsBusy());
    EXPECT_EQ(manager->GetLoadProgress(false, false), 0.25f);
    manager->SetIsBusy(false);
    EXPECT_FALSE(manager->IsBusy());
}

TEST_F(Bundles, TheFullManifestIsFetchedUntilItIsThere)
{
    const std::string path = kMain + "Android_full";
    game.server.Serve(path, MakeZip({{"assetbundlemanifest.json", R"({"ring": ")" + std::string(32, '1') + "\"}"}}));
    game.server.Fail(path, Fault::WithStatus(503), 1);
    for (const bool isThere : {false, true, true}) {
        const RoutineHandle loading = manager->StartRoutine(manager->LoadMainFullManifest(Names::GetBasePlatformUrl()));
        ASSERT_TRUE(game.Until([&] { return !loading; }));
        ASSERT_EQ(bool(manager->GetMainFullManifest()), isThere);
    }
    EXPECT_TRUE(manager->GetMainFullManifest()->GetHash("ring").IsValid());
    EXPECT_EQ(game.server.CountRequests(path), 2);
}

TEST_F(Bundles, BuiltInOnesNeverAskTheServer)
{
    manager->ListLocalAssetBundle.Add("odb/abilities/slam_hirez");
    Files::Write(Files::TemporaryFolder() + "/settings/AssetBundle/Android/slam_hirez", MakeZip({{"assets/slam.json", "{}"}}));
    Load("shader"); // which is missing
    Load("odb/abilities/slam_hirez");
    ASSERT_TRUE(HaveEnded(2));
    EXPECT_EQ(ends, (List<int>{0, 1}));
    EXPECT_EQ(game.server.CountRequests(kMain + "Android"), 0);
}

TEST_F(Bundles, AVersionStaysAtItsFirstAddress)
{
    EXPECT_EQ(ABManager::GetABVersion("ring", {1, 1}, "first/"), "first/");
    EXPECT_EQ(ABManager::GetABVersion("ring", {1, 1}, "second/"), "first/");
    EXPECT_EQ(ABManager::GetABVersion("ring", {1, 2}, "second/"), "second/");
}

TEST_F(Bundles, AFolderThatIsGoneIsForgotten)
{
    const char* const key = "ab_lk_common";
    Load("lk_common");
    ASSERT_TRUE(HaveEnded(1));
    ZQXAssetBundleManager::UnloadAssetBundle(ZQXAssetBundleManager::GetAssetBundleByName("lk_common"), UnloadObjects::Keep);
    ZQXAssetBundleManager::ClearCache();
    Preferences::SetText(key, ReplaceAll(Preferences::GetText(key), "/1/Android/", "/0/Android/"));
    Load("lk_common");
    ASSERT_TRUE(HaveEnded(2));
    EXPECT_EQ(ends, (List<int>{1, 1}));
}

TEST_F(Bundles, ADownloadThatStandsStillIsGivenUp)
{
    const auto resume = [] {
        App::SetPaused(true);
        App::SetPaused(false);
    };
    game.server.Fail("content/silent", Fault::NoReply, 2);
    Ptr<WatchedRequest> request = ZQXWWWManager::Instance()->newWWW(game.server.Url("content/silent"));
    game.Seconds(29.9);
    EXPECT_FALSE(request->IsOver());
    game.Seconds(0.2);
    EXPECT_EQ(request->Error(), "timeout");

    request = ZQXWWWManager::Instance()->newWWW(game.server.Url("content/silent"));
    for (int i = 0; i < 2; ++i) { // the second one changes nothing
        resume();
        game.Seconds(2.4);
    }
    EXPECT_FALSE(request->IsOver());
    game.Seconds(0.4);
    EXPECT_EQ(request->Error(), "timeout");
    EXPECT_TRUE(ZQXWWWManager::Instance()->GetWwwList().empty());
}

TEST_F(Bundles, TheListOfLooseOnesIsFetchedOnlyWhenOursWillNotDo)
{
    const std::string path = kLoose + "hirezManifestJson.zip", zip = "ManifestCache/hirezManifestJson.zip", tag = zip + ".LarkspurEtag";
    ServeLoose({{"UI/Coin.png", Picture(4)}});
    ASSERT_EQ(ReadLooseList(), 1);
    const std::string goodTag = ZQXResourceManager::LoadTempCacheData(tag).value();

    const struct {
        const char* name;
        std::string file, content;
        int requests;
    } cases[] = {
        {"all is well", tag, goodTag, 1},
        {"a damaged zip", zip, "rubbish", 2},
        {"a list that is none", zip, MakeZip({{"hirezManifestJson.txt", R"({"keys": ["a"], "values": []})"}}), 2},
        {"a damaged tag", tag, "rubbish", 1},
        {"a tag that is no header", tag, "\xff\r\n\r\nrubbish", 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        ZQXResourceManager::SaveTempCacheData(c.file, c.content);
        const int before = game.server.CountRequests(path);
        EXPECT_EQ(ReadLooseList(), 1);
        EXPECT_EQ(game.server.CountRequests(path) - before, c.requests);
        EXPECT_EQ(ZQXResourceManager::LoadTempCacheData(tag), goodTag);
    }

    ZQXResourceManager::SaveTempCacheData(tag, "a\xff");
    EXPECT_EQ(ReadLooseList(), 1);
    EXPECT_EQ(game.server.LastHeader(path, "If-None-Match"), "a\uFFFD") << "the file is read as UTF-8";

    game.server.Fail(path, Fault::Raw("HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nzip"), 1);
    EXPECT_EQ(ReadLooseList(), -1);
    EXPECT_EQ(ReadLooseList(), 1);
    EXPECT_EQ(game.server.LastHeader(path, "If-None-Match"), "reload");

    BlockFolder("ManifestCache");
    EXPECT_EQ(ReadLooseList(), 1) << "it needs no disk";
}

TEST_F(Bundles, TheVersionFileIsReadAgainOnlyAtQuietTimes)
{
    using Scene = SceneFlowManager::Scene;
    const std::string path = "content/content_version.json";
    ServeLoose({{"UI/Coin.png", Picture(4)}});
    const struct {
        Scene scene;
        double secondsLater;
        int requests;
    } cases[] = {{Scene::SpindleStartUpScene, 0, 0}, {Scene::Battle, 0, 0}, {Scene::FrontEnd, 0, 1}, {Scene::FrontEnd, 29, 0},
        {Scene::FrontEnd, 1, 1}};
    for (const auto& c : cases) {
        SceneFlowManager::SetFirstCurrentScene(c.scene);
        game.Seconds(c.secondsLater);
        const int before = game.server.CountRequests(path);
        EXPECT_EQ(ReadLooseList(), 1);
        EXPECT_EQ(game.server.CountRequests(path) - before, c.requests) << NameOf(c.scene) << " " << c.secondsLater;
    }
}

TEST_F(Bundles, TheContentMayMove)
{
    ServeLoose({{"UI/Coin.png", Picture(4)}});
    const std::string coin = Names::GetOnDemandLooseAssetBundleName("UI/Coin"), url = manager->GetODLAssetBundleURL();
    manager->SetODLAssetBundleURL(game.server.Url("content/gone/"));
    manager->JQVLoadODLAsset(manager->GetODLAssetBundleURL(), coin);
    EXPECT_TRUE(game.Until([&] { return ZQXAssetBundleManager::IsAssetBundleLoaded(coin); }));
    EXPECT_EQ(manager->GetODLAssetBundleURL(), url);

    // Without any address the player is asked.
    manager->SetODLAssetBundleURL("");
    game.server.Fail("content/content_version.json", Fault::WithStatus(503), 2);
    const RoutineHandle finding = manager->StartRoutine(Names::GetAssetBundleURLCoroutine());
    for (int i = 0; i < 2; ++i) Answer("80");
    EXPECT_TRUE(game.Until([&] { return !finding; }));
}

TEST_F(Bundles, WithoutAPopupTheSystemAsks)
{
    RetryPrompt& prompt = SceneObject::Make("Downloader").AddComponent<RetryPrompt>();
    prompt.simplePopupTemplateName = "";
    std::string retried;
    for (const char* name : {"a", "b", "c"}) prompt.Show("Title", "Body", [&retried, name] { retried += name; }, "Again");
    Device::onAlertCancelled();
    EXPECT_EQ(retried, "c");
    prompt.OnAppFocus(true);
    game.Seconds(4); // the alerts' own answers find nothing left
    EXPECT_EQ(retried, "cba");
}
