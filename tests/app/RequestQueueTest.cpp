#include "app/assets/ZQXNetwork.h"
#include "app/assets/ZQXOBBDownloader.h"
#include "engine/assets/BundleRequest.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Device.h"
#include "engine/system/NativeLayer.h"
#include "tests/support/Game.h"

using Info = Ptr<ZQXNetwork::WWWInfo>;
using Result = Ptr<ZQXNetwork::WWWRequestResult>;

TEST(RequestQueue, SendsOneAtATimeAndReadsTheReplies)
{
    Game game;
    const struct {
        const char *reply, *outcome;
    } cases[] = {{R"({"ERROR_ID": "0", "ERROR_MSG": "", "count": 3})", "0"}, {R"({"ERROR_MSG": "", "ERROR_ID": "0"})", "-1234567980"},
        {"[1]", ""}, {"{no", "Error parsing JSON: "}};
    ZQXNetwork& network = *ZQXNetwork::GetInstance();
    Map<std::string, std::string> outcomes;
    List<Info> sent;
    const auto note = [&](const Info& info, const Result& result, const std::string& error) {
        outcomes.Add(info->url, result ? std::to_string(result->GetErrorID()) : error.substr(0, 20));
    };
    for (const auto& c : cases) {
        const std::string path = "content/reply" + std::to_string(sent.size());
        game.server.Serve(path, c.reply);
        sent.Add(network.SendWWWRequest(game.server.Url(path), note));
    }
    const Info bundle = network.LoadFromCacheOrDownload(game.server.Url("content/1/Android/lk_common"), 3, note);
    network.CancelWWWRequest(network.SendWWWRequest(game.server.Url("content/never"), note));
    EXPECT_FALSE(network.SendHTTPSRequest(game.server.Url("content/never"), note, {}));
    EXPECT_TRUE(sent[0]->www && !sent[1]->www);
    game.Frames(1);
    EXPECT_EQ(Device::Settings().sleepTimeout, -1);

    ASSERT_TRUE(game.Until([&] { return outcomes.size() == 6; }));
    for (size_t i = 0; i < sent.size(); ++i) EXPECT_EQ(outcomes[sent[i]->url], cases[i].outcome);
    EXPECT_TRUE(As<CachedBundleRequest>(bundle->www)->GetBundle());
    EXPECT_EQ(game.server.CountRequests("content/never"), 0);
    game.Frames(1);
    EXPECT_GT(Device::Settings().sleepTimeout, 0);

    network.SendWWWRequest(game.server.Url("content/reply0"), nullptr);
    game.Frames(1);
    DestroyNow(&network.GetObject());
    EXPECT_GT(Device::Settings().sleepTimeout, 0) << "also when it goes with requests left";
}

TEST(ExpansionFile, IsWaitedForWhereTheBuildHasOne)
{
    TestRun run;
    const auto download = [&] {
        std::optional<std::string> outcome;
        ZQXOBBDownloader::Instance()->DownloadOBB([&](bool isThere, const std::string& error) { outcome = isThere ? "there" : error; });
        EXPECT_TRUE(run.Until([&] { return outcome && !ZQXOBBDownloader::HasInstance(); }));
        return outcome;
    };
    EXPECT_EQ(download(), "there");

    NativeLayer::Replace("ZQXUtils", "SetContext", [](const ValueList&) { return Value(); });
    NativeLayer::Replace("ZQXUtils", "GetManifestKeyBool", [](const ValueList&) { return Value(true); });
    EXPECT_EQ(download(), "External storage is not available!");

    int fetches = 0, looks = 0;
    const char* store = ZQXOBBDownloader::kStoreClass;
    NativeLayer::Replace(store, "GetExpansionFilePath", [](const ValueList&) { return Value("/obb"); });
    NativeLayer::Replace(store, "FetchOBB", [&](const ValueList&) { return Value(++fetches); });
    NativeLayer::Replace(store, "GetMainOBBPath", [&](const ValueList&) { return ++looks > 4 ? Value("/obb/main") : Value(); });
    EXPECT_EQ(download(), "there");
    EXPECT_EQ(fetches, 1);
}
