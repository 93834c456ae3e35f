#include "engine/assets/Bundle.h"

#include "engine/assets/BundleCache.h"
#include "engine/assets/BundleRequest.h"
#include "engine/assets/Resources.h"
#include "engine/core/readers/Zip.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "localserver/LocalServer.h"
#include "tests/support/RawReply.h"
#include "tests/support/TestRun.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {
struct BundleTest : EngineTest {
    std::string folder = Files::TemporaryFolder();

    std::string Pack(std::string_view name, const List<std::pair<std::string, std::string>>& entries)
    {
        const std::string file = folder + "/" + std::string(name);
        Files::Write(file, MakeZip(entries));
        return file;
    }
    std::string Picture() { return Texture(4, 2, Color{1, 0, 0, 1}).EncodePng(); }
};
}

TEST_F(BundleTest, AssetsAreFoundByNameAndOutliveTheBundle)
{
    const std::string file =
        Pack("ui", {{"assets/_hirez/resources/ui/icon.png", Picture()}, {"assets/_hirez/resources/ui/box.json", R"({"name": "Box"})"},
                       {"assets/scenes/bundledscene.json", R"({"objects": [{"name": "InBundle"}]})"}});
    EXPECT_FALSE(SceneManager::CanLoad("BundledScene"));
    Ptr<Bundle> bundle = Bundle::Open(file);
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->AssetNames().size(), 3);
    EXPECT_EQ(bundle->SceneNames(), List<std::string>{"bundledscene"});
    EXPECT_TRUE(SceneManager::CanLoad("BundledScene"));

    Ptr<Texture> icon;
    for (const char* name : {"Assets/_hirez/Resources/UI/Icon.png", "assets/_hirez/resources/ui/icon", "icon"}) {
        EXPECT_TRUE(bundle->Contains(name));
        icon = bundle->Load<Texture>(name);
        ASSERT_TRUE(icon) << name;
        EXPECT_EQ(icon->GetWidth(), 4);
    }
    EXPECT_EQ(As<TemplateAsset>(bundle->Load("box"))->GetRoot()->GetName(), "Box");
    EXPECT_FALSE(bundle->Contains("ico"));
    EXPECT_FALSE(bundle->Load("missing"));
    EXPECT_FALSE(bundle->Load("../../evil"));

    std::string error;
    EXPECT_FALSE(Bundle::Open(file, &error));
    EXPECT_THAT(error, HasSubstr("another AssetBundle with the same files is already loaded"));
    EXPECT_FALSE(Bundle::Open(file + "x", &error));

    Ptr<AssetLoad> late = bundle->LoadAsync("icon", "Sprite"), forced = bundle->LoadAsync("icon", "Texture");
    EXPECT_FALSE(late->IsDone());
    EXPECT_TRUE(forced->Get<Texture>());
    EXPECT_TRUE(Until([&] { return late->IsDone(); }));
    EXPECT_TRUE(late->Get<Sprite>());
    Ptr<AssetLoad> none = bundle->LoadAsync("missing");
    EXPECT_TRUE(Until([&] { return none->IsDone(); }));
    EXPECT_FALSE(none->Get());

    bundle->Close();
    EXPECT_FALSE(SceneManager::CanLoad("BundledScene"));
    EXPECT_FALSE(bundle->Load("icon"));
    EXPECT_EQ(icon->GetWidth(), 4);
    EXPECT_TRUE(Bundle::Open(file));
}

TEST_F(BundleTest, ATemplateGoesWhenItsBundleIsClosedAndNobodyRefersToIt)
{
    Ptr<Bundle> bundle = Bundle::Open(Pack("ui", {{"box.json", R"({"children": [{"name": "Lid"}]})"}}));
    const SceneObject& box = *As<TemplateAsset>(bundle->Load("box"))->GetRoot();
    const auto staysAfterFreeing = [&] {
        Resources::FreeUnused();
        Frames(1);
        return box.GetLink()->alive; // a Ref would count as a holder
    };
    EXPECT_TRUE(staysAfterFreeing());
    Ref<SceneObject> lid = &box.GetChild(0);
    bundle = nullptr;
    EXPECT_TRUE(staysAfterFreeing());
    lid = nullptr;
    EXPECT_FALSE(staysAfterFreeing());
}

TEST_F(BundleTest, DownloadsAreKeptByHash)
{
    LocalServer server;
    const std::string url = server.Url("content/1/Android/");
    Ptr<BundleRequest> asked = New<BundleRequest>(url + "Android");
    asked->Send();
    ASSERT_TRUE(Until([&] { return asked->IsDone(); }));
    ASSERT_TRUE(asked->GetBundle()) << asked->Error();
    Ptr<BundleManifest> manifest = asked->GetBundle()->Load<BundleManifest>("AssetBundleManifest");
    ASSERT_TRUE(manifest);
    const Hash128 hash = manifest->GetHash("lk_common");
    EXPECT_TRUE(hash.IsValid());
    EXPECT_EQ(Hash128::Parse(hash.ToText()), hash);
    EXPECT_FALSE(manifest->GetHash("unknown").IsValid());

    const auto fetch = [&](Hash128 wanted) {
        Ptr<CachedBundleRequest> request = New<CachedBundleRequest>(url + "lk_common", wanted);
        request->Send();
        EXPECT_TRUE(Until([&] { return request->IsDone(); }));
        return request;
    };
    server.Fail("content/1/Android/lk_common", Fault::WithStatus(503), 1);
    EXPECT_THAT(fetch(hash)->Error(), HasSubstr("503"));
    EXPECT_FALSE(BundleCache::IsCached(url + "lk_common", hash));

    EXPECT_TRUE(fetch(hash)->GetBundle());
    EXPECT_TRUE(fetch(hash)->GetBundle());
    EXPECT_EQ(server.CountRequests("content/1/Android/lk_common"), 2);
    EXPECT_TRUE(BundleCache::IsCached("lk_common", hash));
    const Ptr<Bundle> open = fetch(hash)->GetBundle();
    EXPECT_THAT(fetch(hash)->Error(), HasSubstr("already loaded"));
    EXPECT_TRUE(BundleCache::IsCached("lk_common", hash));

    // A damaged one is fetched again.
    open->Close();
    const std::string file = BundleCache::FileOf("lk_common", hash), whole = Files::Read(file);
    std::string flipped = whole;
    flipped[60] ^= 1; // in an entry: it still opens
    for (const std::string& damaged : {std::string("damaged"), flipped}) {
        Files::Write(file, damaged);
        EXPECT_TRUE(fetch(hash)->GetBundle());
        EXPECT_EQ(Files::Read(file), whole);
    }

    const Hash128 other{1, 2};
    EXPECT_TRUE(fetch(other)->GetBundle());
    BundleCache::RemoveOthers("lk_common", other);
    EXPECT_FALSE(BundleCache::IsCached("lk_common", hash));
    EXPECT_TRUE(BundleCache::IsCached("lk_common", other));
    BundleCache::Shrink(0);
    EXPECT_FALSE(BundleCache::IsCached("lk_common", other));
}

TEST_F(BundleTest, HostileOnesAreRefusedAndNotKept)
{
    LocalServer server;
    const Hash128 hash{1, 2};
    using Entry = std::pair<std::string, std::string>;
    for (const Entry& entry :
        {Entry{"../../escaped.txt", "x"}, {"a\\..\\..\\escaped.txt", "x"}, {"/escaped.txt", "x"}, {"bomb.txt", std::string(20 << 20, 0)}}) {
        SCOPED_TRACE(entry.first);
        server.Fail("content/hostile", RawReply(200, MakeZip({entry})), 1);
        const auto request = New<CachedBundleRequest>(server.Url("content/hostile"), hash);
        request->Send();
        ASSERT_TRUE(Until([&] { return request->IsDone(); }));
        EXPECT_FALSE(request->GetBundle());
        EXPECT_THAT(request->Error(), HasSubstr("/content/hostile"));
        EXPECT_THAT(Files::Find(folder, "*", Files::Depth::Below), testing::IsEmpty());
    }
}
