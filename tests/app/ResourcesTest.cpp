#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/startup/TemplateLoaders.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Reset.h"
#include "engine/core/Worker.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "tests/app/ContentFixture.h"

#include <thread>

namespace {
using Manager = ZQXResourceManager;
constexpr int kHigh = 4000, kMiddle = 3000, kLow = 2000; // MB

class GameResources : public ContentTest {
protected:
    GameResources()
    {
        ServeLoose({{"UI/Coin.png", Picture(4)}, {"UI/Belt.png", Picture(8)}});
        FindContent();
    }
    static void UseDevice(int memory)
    {
        Device::Facts().memory = memory;
        ZQXLODManager::Forget();
        Manager::ReviseResourcePathPrefix();
    }
    void Register(const Entries& entries)
    {
        RunToEnd(ZQXAssetBundleManager::Instance()->CacheAssetBundle(Bundle::FromBytes(MakeZip(entries)), "test"));
    }
    bool Ends(int id)
    {
        return game.Until([id] { return !Manager::EnumerateLoadResourceCoroutine(id); });
    }

    const Ref<Image> image = &SceneObject::MakeUI("Picture").AddComponent<Image>();
    const std::string coinBundle = LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName("UI/Coin");
};

struct PortraitTile : Component {
    COMPONENT(PortraitTile, Component)
public:
    std::string CurrentWrestlerPortraitODL;
};
DESCRIBE(PortraitTile) {}
} // namespace

TEST_F(GameResources, PathsFollowTheDevice)
{
    using enum AssetBundleType;
    const struct {
        int memory;
        const char* path;
        AssetBundleType type;
        const char* fixed;
    } cases[] = {
        {kHigh, "UI/Bar", None, "Assets/_hirez/Resources/UI/Bar"},
        {kMiddle, "UI/Bar", None, "Assets/_mhirez/Resources/UI/mhirez_Bar"},
        {kLow, "Assets/Resources/UI/low_Bar", None, "Assets/_lowrez/Resources/UI/low_Bar"},
        {kLow, "UI/X", OnDemandLoose, "Assets/_lowrez/OnDemandLoose/Resources/UI/low_X"},
        {kMiddle, "UI/X", OnDemandLoose, "Assets/_hirez/OnDemandLoose/Resources/UI/X"},
        {kHigh, "X", OnDemandBundle, "Assets/_hirez/ODB/Resources/X"},
        {kHigh, "Assets/Other/X", None, "Assets/Other/X"},
    };
    for (const auto& c : cases) {
        UseDevice(c.memory);
        EXPECT_EQ(Manager::FixPath(c.path, false, c.type), c.fixed);
    }
}

TEST_F(GameResources, BundlesComeFirstAndTheBestQualityStandsIn)
{
    Register({{"assets/_hirez/resources/ui/ring.png", Picture(8)}, {"assets/_lowrez/resources/ui/low_ring.png", Picture(2)},
        {"assets/_hirez/resources/prefabs/waitring.json", R"({"name": "FromTheBundle"})"}});
    for (const auto& [memory, width] : {std::pair(kHigh, 8), {kMiddle, 8}, {kLow, 2}}) {
        UseDevice(memory);
        EXPECT_EQ(Manager::LoadResource<Texture>("UI/Ring")->GetWidth(), width);
        EXPECT_EQ(Manager::LoadTemplate("Prefabs/WaitRing")->GetName(), "FromTheBundle");
    }
    Manager::Instance()->useLocalResources = true;
    EXPECT_EQ(Manager::LoadTemplate("Prefabs/WaitRing")->GetName(), "WaitRing");
    EXPECT_FALSE(Manager::LoadResource("", "UI/Ring"));
}

TEST_F(GameResources, PicturesOfTheGameItselfAreTheSameOnEachDevice)
{
    for (const char* path : {"UI/Gems/Modifiers/Heal", "UI/Currency/Coins"}) { // a file, and one that is drawn
        UseDevice(kHigh);
        const std::vector<uint32_t> pixels = Manager::LoadResource<Texture>(path)->GetPixels();
        for (const int memory : {kMiddle, kLow}) {
            UseDevice(memory);
            EXPECT_TRUE(Manager::LoadResource<Texture>(path)->GetPixels() == pixels) << path << " " << memory;
        }
    }
}

TEST_F(GameResources, APictureComesFadesInAndGoesWithItsImage)
{
    const int load = Manager::LoadOnDemandLooseTextureToImage("UI/Coin", image);
    EXPECT_FALSE(image->IsComponentEnabled());
    EXPECT_EQ(image->GetObject().ChildCount(), 1) << "something turns meanwhile";
    ASSERT_TRUE(Ends(load));
    EXPECT_TRUE(image->IsComponentEnabled());
    EXPECT_EQ(image->GetObject().ChildCount(), 0);
    EXPECT_EQ(image->GetSprite()->GetName(), "UI/Coin");
    game.Seconds(0.25);
    EXPECT_NEAR(image->GetColor().a, 0.5, 0.05);
    game.Seconds(6);
    EXPECT_EQ(image->GetColor().a, 1);
    EXPECT_FALSE(ZQXAssetBundleManager::IsAssetBundleLoaded(coinBundle));

    const Weak<Sprite> sprite = image->GetSprite();
    EXPECT_EQ(image->GetSprite()->GetMeshType(), Sprite::MeshType::FullRect);
    Manager::Instance()->createSpriteWithRectFull = false;
    ASSERT_TRUE(Ends(Manager::LoadOnDemandLooseTextureToImage("UI/Belt", image)));
    EXPECT_EQ(image->GetSprite()->GetMeshType(), Sprite::MeshType::Tight);
    EXPECT_FALSE(sprite.Lock()) << "the one before goes at once";

    const Weak<Sprite> next = image->GetSprite();
    DestroyNow(&image->GetObject());
    EXPECT_FALSE(next.Lock());
}

TEST_F(GameResources, APictureThatIsMissingOrNoLongerWantedIsNotShown)
{
    int calls = 0;
    const auto count = [&](const Ptr<Texture>& texture) { calls += texture ? 100 : 1; };
    ASSERT_TRUE(Ends(Manager::LoadOnDemandLooseTextureToImage("UI/Nowhere", image, count)));
    EXPECT_EQ(image->GetObject().ChildCount(), 0);
    Manager::StopLoadResourceCoroutine(Manager::LoadOnDemandLooseTextureToImage("UI/Coin", image, count));
    game.Seconds(6);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(ZQXAssetBundleManager::IsAssetBundleLoaded(coinBundle));
    EXPECT_FALSE(image->IsComponentEnabled());

    const Ref<PortraitTile> tile = &image->GetObject().AddComponent<PortraitTile>();
    BundleCache::Clear();
    game.server.Fail(kLoose + coinBundle, Fault::After(1000), 1);
    const int late = Manager::LoadOnDemandLooseTextureToImageWithCancel(tile, tile->CurrentWrestlerPortraitODL = "UI/Coin", image);
    const int wanted = Manager::LoadOnDemandLooseTextureToImageWithCancel(tile, tile->CurrentWrestlerPortraitODL = "UI/Belt", image);
    ASSERT_TRUE(Ends(late) && Ends(wanted));
    EXPECT_EQ(image->GetSprite()->GetName(), "UI/Belt");
}

TEST_F(GameResources, TheFirstPicturesAllWaitForTheListOfLooseBundles)
{
    ASSERT_FALSE(ZQXAssetBundleManager::Instance()->GetODLHashList());
    const Ref<Image> other = &SceneObject::MakeUI("Other").AddComponent<Image>();
    const int first = Manager::LoadOnDemandLooseTextureToImage("UI/Coin", image);
    const int second = Manager::LoadOnDemandLooseTextureToImage("UI/Belt", other);
    ASSERT_TRUE(Ends(first) && Ends(second));
    EXPECT_TRUE(image->IsComponentEnabled());
    EXPECT_TRUE(other->IsComponentEnabled());
}

TEST_F(GameResources, ALoadThatMustSucceedAsksThePlayer)
{
    RawImage& raw = SceneObject::MakeUI("Raw").AddComponent<RawImage>();
    game.server.Fail(kLoose + coinBundle, Fault::WithStatus(503), 2);
    const int load =
        Manager::LoadOnDemandLooseTextureResourceToRawImage("UI/Coin", &raw, nullptr, {.fadesIn = false, .retryOnError = true});
    for (int i = 0; i < 2; ++i) Answer("");
    ASSERT_TRUE(Ends(load));
    EXPECT_EQ(raw.GetTexture()->GetWidth(), 4);
    EXPECT_EQ(raw.GetColor().a, 1);

    const auto material = New<Material>();
    ASSERT_TRUE(Ends(Manager::LoadOnDemandLooseTextureResourceToRawImage("UI/Belt", material)));
    EXPECT_EQ(material->GetTexture()->GetWidth(), 8);

    // A reload takes the popup away; what waited for it must not hold up the next game.
    Manager::LoadOnDemandLooseTextureToImage("UI/Nowhere", image, nullptr, {.retryOnError = true});
    ASSERT_TRUE(game.Until(IsAsked));
    ResetClassState();
    EXPECT_EQ(Manager::currentlyLoadingCount(), 0);
}

TEST_F(GameResources, ALoadThatHangsIsFinishedByForceAfterThreeSeconds)
{
    UseDevice(kHigh);
    Register({{"assets/_hirez/odb/resources/ring.png", Picture(8)}});
    const auto isReleased = std::make_shared<std::atomic<bool>>(false);
    for (unsigned i = 0; i < std::thread::hardware_concurrency(); ++i) RunOnPool([isReleased] { isReleased->wait(false); });

    Ptr<Asset> loaded;
    Manager::StartLoadResourceCoroutine(
        "Ring", "Texture", "test", {.type = AssetBundleType::OnDemandBundle}, [&](const Ptr<Asset>& asset) { loaded = asset; });
    int frames = 0;
    for (; !loaded && frames < 300; ++frames) App::Step(); // the fixture's frames would wait for the busy threads
    *isReleased = true;
    isReleased->notify_all();
    EXPECT_NEAR(frames, 3 * 60, 2);
    EXPECT_TRUE(game.Logged("Load AB: Step 1.1: progress: 0 - test"));
    game.Frames(2);
}

TEST_F(GameResources, ALoaderTakesItsTemplateFromABundleThatHasIt)
{
    UseDevice(kHigh);
    Register({{"assets/_hirez/resources/prefabs/gvx_logopanel.json",
        R"({"name": "FromTheBundle", "components": [{"class": "BusyIcon3DController"}]})"}});
    EXPECT_FALSE(BusyIcon3DController::Instance());
    SceneObject::Make("Loader").AddComponent<GVXLogoPanelLoader>();
    EXPECT_EQ(BusyIcon3DController::Instance()->GetObject().GetName(), "FromTheBundle(Clone)");
}

TEST_F(GameResources, ShortMemoryWaitsThreeSecondsForLoads)
{
    const Ref<ZQXMemoryManager> memory = ZQXMemoryManager::Instance();
    const auto warn = [&] {
        NativeLayer::Send("ZQXMemoryManager", "applicationDidReceiveMemoryWarning", "critical");
        game.Frames(3);
    };
    game.Seconds(31);
    game.server.Fail(kLoose + coinBundle, Fault::After(5000), 1);
    Ptr<Texture> coin;
    Manager::LoadOnDemandLooseTextureToImage("UI/Coin", image, [&](const Ptr<Texture>& texture) { coin = texture; });
    warn();
    const int next = Manager::LoadOnDemandLooseTextureToImage("UI/Belt", image);
    game.Seconds(2.5);
    EXPECT_TRUE(memory->busy);
    EXPECT_TRUE(Manager::EnumerateLoadResourceCoroutine(next));
    EXPECT_EQ(Manager::currentlyLoadingCount(), 1) << "new ones wait outside";
    game.Seconds(1);
    EXPECT_FALSE(memory->busy);
    EXPECT_FALSE(Manager::EnumerateLoadResourceCoroutine(next)) << "the slow one holds up nobody";
    EXPECT_TRUE(game.Until([&] { return bool(coin); })) << "and comes in the end";

    Manager::LoadOnDemandLooseTextureToImage("UI/Coin", image);
    warn();
    EXPECT_FALSE(memory->busy) << "not so soon again";
}

TEST_F(GameResources, ScenesComeInTheDevicesVariantWhereThereIsOne)
{
    UseDevice(kLow);
    Register({{"assets/scenes/gym.json", R"({"objects": []})"}, {"assets/scenes/low_gym.json", R"({"objects": []})"},
        {"assets/scenes/office.json", R"({"objects": []})"}});
    ZQXSceneManager& scenes = *ZQXSceneManager::Instance();
    int loaded = 0;
    scenes.levelLoadedCallback += [&] { loaded++; };
    scenes.ShowProgressDialog();
    scenes.hideBusyIconWhenLevelLoaded = true;

    scenes.LoadLevel("Gym");
    EXPECT_FALSE(scenes.LoadLevelAsync(""));
    scenes.LoadLevelAdditiveAsync("Office");
    EXPECT_EQ(scenes.PrevLevelName(), "low_Gym");
    EXPECT_EQ(scenes.CurrentLevelName(), "Office");
    ASSERT_TRUE(game.Until([&] { return !scenes.IsBusy(); }));
    EXPECT_EQ(loaded, 2);
    EXPECT_EQ(SceneManager::GetActive().GetName(), "low_Gym");
    EXPECT_FALSE(scenes.progressDialogShown());
}

TEST_F(GameResources, TemporaryFilesStayInTheirFolder)
{
    for (const char* name : {"note", "folder/note", "../note"}) Manager::SaveTempCacheData(name, "text");
    EXPECT_FALSE(Files::Exists(Files::TemporaryFolder() + "/../note"));
    Manager::PurgeAllTempCacheData();
    EXPECT_FALSE(Manager::DoesTempCacheDataExist("note"));
    EXPECT_EQ(Manager::LoadTempCacheData("folder/note"), "text");
}
