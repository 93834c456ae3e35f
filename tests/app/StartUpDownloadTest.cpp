/*
 * Runs the start-up scene against a local server that misbehaves in a set order, and checks what
 * the bundle download does about it: try again, go on from the bytes it has, ask the player or
 * wait quietly. Faults queue up by path and each strikes a given number of times, so their order
 * must match that of the requests. The first request for a bundle asks for its size, and
 * Fault::After(0) lets it pass so that the next fault meets the download itself. Static settings
 * that a test changes outlive it unless they are put back.
 */
#include "app/assets/ABManager.h"
#include "app/assets/DownloadPromptManager_R33.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Text.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossAbilityData.h"
#include "net/SpindleNetworkManager.h"
#include "tests/app/ContentFixture.h"
#include "ui/popups/SimplePopupController.h"

#include <gmock/gmock.h>

namespace {
class StartUpDownload : public ContentTest {
protected:
    // The scene is loaded before the body of a test runs, so a test sets its faults before it
    // first lets time pass.
    StartUpDownload() { SceneManager::Load("SpindleStartUpScene"); }
    bool Arrives() { return game.ReachesFrontEnd(30); }
};

Fault Reply(const std::string& body)
{
    // The length matches the body, so the transfer itself succeeds and only the content can be at
    // fault.
    return Fault::Raw("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
}

// The tunables as a server sets them that wants its players asked.
struct PromptSwitchedOn {
    PromptSwitchedOn()
    {
        params.PromptShowR43 = params.PromptAndroidEnable = params.PromptWifiEnable = params.PromptNerverShowAgainEnable = true;
        // The threshold counts in units of 1 << 20 bytes and is itself large enough to ask, as the
        // last test here shows.
        params.PromptDataSizeThreshold = 25;
    }
    ~PromptSwitchedOn() { params.PromptShowR43 = false; }
    // The initializer here runs before the constructor's body, which already needs the reference.
    MiscParams& params = MiscParams::Instance();
};
} // namespace

TEST_F(StartUpDownload, EachStepTriesOnceMoreAndThenAsks)
{
    // Each fault that strikes twice uses up the first try and the one repetition, which brings up
    // one popup. The four answers below follow the order of these steps: version, manifest, size
    // of the bundle, bundle.
    game.server.Fail("content/content_version.json", Reply(R"({"odl_change_list": "1", "odb_change_list": {}})"), 2);
    game.server.Fail(kMain + "Android", Reply(MakeZip({{"assetbundlemanifest.json", "[1, 2"}})), 2);
    game.server.Fail(kMain + "lk_scenes_hirez", Fault::WithStatus(404), 2); // the questions for its size
    // The third question for the size gets a good answer. Without this entry the wrong bundle
    // below would be spent on that question.
    game.server.Fail(kMain + "lk_scenes_hirez", Fault::After(0), 1);
    game.server.Fail(kMain + "lk_scenes_hirez", Reply("no bundle"), 2);
    for (const char* code : {"90", "91", "92", "95"}) Answer(code);
    ASSERT_TRUE(Arrives());
    EXPECT_EQ(ZQXAssetBundleManager::GetAssetBundleByName("lk_scenes_hirez")->SceneNames(), List<std::string>{"frontendscene"});
    // Two spoilt manifests and the good one after the popup.
    EXPECT_EQ(game.server.CountRequests(kMain + "Android"), 3);
    EXPECT_THAT(game.server.Complaints(), testing::IsEmpty());
}

TEST_F(StartUpDownload, TheBarShowsWhatHasArrivedAndTheDownloadGoesOnFromThere)
{
    ServeLargeBundles();
    const std::string path = kMain + "lk_resources_hirez";
    game.server.Fail(path, Fault::After(0), 1); // the question for its size
    // 3 << 20 is 3145728 bytes, the offset at which the request after the popup has to go on.
    game.server.Fail(path, Fault::CutAfter(3 << 20), 1);
    game.server.Fail(path, Fault::NoReply, 1);
    // The size, the cut download and the one without a reply make three, so the last is hanging
    // while the display is read.
    ASSERT_TRUE(game.Until([&] { return game.server.CountRequests(path) == 3; }));
    game.Seconds(1);
    std::string message;
    float progress = 0;
    NewLoadingUI_R43::Instance()->getProgressCallback(message, progress);
    EXPECT_EQ(NewLoadingUI_R43::Instance()->messageLabel->GetText(), "5/8MB");
    // The bar and the label tell the same: 5 of 8 is 0.625.
    EXPECT_NEAR(progress, 5 / 8.0, 0.001);

    Answer("94");
    ASSERT_TRUE(Arrives());
    EXPECT_EQ(game.server.LastHeader(path, "Range"), "bytes=3145728-");
}

TEST_F(StartUpDownload, TroubleWithTheDiskIsSaid)
{
    const auto isMeasured = [] {
        return SpindleAssetBundleDownloader::Instance() && SpindleAssetBundleDownloader::Instance()->hasStartedGetMainifest;
    };
    ASSERT_TRUE(game.Until(isMeasured));
    // The folder is blocked only once the manifest has been asked for, so the trouble meets the
    // download and not the steps before it.
    BlockFolder("Bundles");
    ASSERT_TRUE(game.Until(IsAsked));
    game.Seconds(1); // the tables are in
    Files::Delete(Files::TemporaryFolder() + "/Bundles");
    // The next trouble is in place before the popup is answered, because the answer sets off the
    // next attempt. No disk has INT_MAX to spare in the units used here, and zero later demands
    // nothing.
    ZQXAssetBundleManager::MinimumDiskSpace = INT_MAX;
    Answer("", "!!ERROR_LOADING_ASSETS_BODY_READ_ONLY");
    ASSERT_TRUE(game.Until(IsAsked));
    ZQXAssetBundleManager::MinimumDiskSpace = 0;
    Answer("", "!!ERROR_LOADING_ASSETS_BODY_NO_SPACE");
    EXPECT_TRUE(Arrives());
}

TEST_F(StartUpDownload, WithoutANetworkOnePopupAsksForIt)
{
    const std::string path = kMain + "lk_common";
    game.server.Fail(path, Fault::After(0), 1);
    game.server.Fail(path, Fault::NoReply, 1);
    game.Seconds(20);
    // The device and the network manager each hold a value of their own, so both are set, here and
    // when the network returns.
    Device::Facts().reachability = SpindleNetworkManager::Instance()->currentNetworkReachability = Reachability::None;
    ASSERT_TRUE(game.Until(IsAsked, 15));
    EXPECT_EQ(SimplePopupController::Instance()->Title->GetText(), ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"));
    // The size and the hanging download are the two. The network is back before the button is
    // pressed, so that the press can help.
    EXPECT_EQ(game.server.CountRequests(path), 2) << "it does not try by itself";
    Device::Facts().reachability = SpindleNetworkManager::Instance()->currentNetworkReachability = Reachability::LocalNetwork;
    game.Press("Ok");
    EXPECT_TRUE(Arrives());
}

TEST_F(StartUpDownload, TheArenaOfAnEventComesOnceForAllWhoAsk)
{
    const std::string folder = "content/bundles/main/1/Android/", name = "odb/arena/winter_hirez";
    // The manifest lists the arena under its name in small letters with the quality behind it,
    // each with a hash of 32 characters. It is served before the start, which reads it.
    game.server.Serve(folder + "Android", MakeZip({{"assetbundlemanifest.json", "{\"" + name + "\": \"" + std::string(32, '1') + "\"}"}}));
    game.server.Serve(folder + name, MakeZip({{"assets/winter.txt", "snow"}}));
    ASSERT_TRUE(Arrives());
    SpindleAssetBundleDownloader& downloader = *SpindleAssetBundleDownloader::Instance();
    List<int> answers;
    const auto ask = [&] {
        downloader.StartRoutine(downloader.DownloadLoadArenaAssetBundle([&](const Ptr<Bundle>& arena) { answers.Add(bool(arena)); }));
    };
    ask();
    // No time has passed since the call, so the routine must answer within its first step when
    // there is no event.
    EXPECT_EQ(answers, List<int>{0}) << "there is no event";

    MiscParams& params = MiscParams::Instance();
    params.IsBattleEnvEnable = true;
    params.BattleEnvName = "Winter";
    ask();
    ask();
    // The event ends before any frame has passed, yet both callers still get their arena: what
    // they asked for was settled when they asked.
    params.IsBattleEnvEnable = false;
    EXPECT_TRUE(game.Until([&] { return answers == List<int>{0, 1, 1}; }));
    EXPECT_EQ(game.server.CountRequests(folder + name), 1);
}

TEST_F(StartUpDownload, ABattleFindsItsBundlesOpen)
{
    ASSERT_TRUE(Arrives());
    // The empty place in the team must be passed over.
    PlayerInfoScript::State().PlayerWrestlers = {nullptr, PlayerInfoScript::Resources().Wrestlers[0]};
    const auto preload = [&] {
        int ended = 0;
        // The call returns how many loads it has begun and reports each end through the callback.
        // The wait also keeps the counter alive until the last callback has used it.
        const int begun = ABManager::Instance()->PreloadAssetBundles([&] { ended++; });
        EXPECT_TRUE(game.Until([&] { return ended == begun; }));
        return begun;
    };
    ZQXLODManager::forceLowEndDevice = true;
    // The two are initialized from left to right, so the first call finds the moves missing and
    // the second finds them loaded.
    const int withMoves = preload(), victories = preload();
    EXPECT_LT(victories, withMoves) << "the moves are there";
    ZQXLODManager::forceLowEndDevice = false;
    EXPECT_EQ(preload(), victories + 1) << "only strong devices fetch the entrance ahead";

    // Of a boss's team only the first counts, and his moves are those that the profile lists.
    const int withoutOpponents = preload();
    PlayerInfoScript::State().OpponentWrestlers = {PlayerInfoScript::Resources().Wrestlers[0], PlayerInfoScript::Resources().Wrestlers[0]};
    // With v for victories, a strong device began v + 1 without opponents and begins v + 3 with
    // two of them.
    EXPECT_EQ(preload(), withoutOpponents + 2);
    const auto move = New<BossAbilityData>();
    move->NormalAnimation = move->FinisherAnimation = "Stomp";
    PlayerInfoScript::Instance()->bossMoveDataList = {move};
    BattleConnectionManager_R50::Instance()->battleType = BattleConnectionManager_R50::BattleType::BossMode;
    // One opponent instead of two, and two animations of the boss's move, which count separately
    // although both are "Stomp": v + 1 + 1 + 2. The weak device below is back at v, as it leaves
    // out the entrances and the moves are loaded.
    EXPECT_EQ(preload(), withoutOpponents + 1 + 2);
    ZQXLODManager::forceLowEndDevice = true;
    EXPECT_EQ(preload(), victories) << "his moves are there";
    ZQXLODManager::forceLowEndDevice = false;
}

TEST_F(StartUpDownload, BehindABattleNobodyIsAsked)
{
    const std::string path = kMain + "lk_common";
    game.server.Fail(path, Fault::After(0), 1);
    // Three of the four failures strike within the 3.5 s below, which with the size makes four
    // requests. The last is left for the time after, and the start must still arrive.
    game.server.Fail(path, Fault::WithStatus(503), 4);
    // The downloader comes into being during the start, so its flag can be set only now.
    ASSERT_TRUE(game.Until([] { return bool(SpindleAssetBundleDownloader::Instance()); }));
    SpindleAssetBundleDownloader::Instance()->isDownloadBackground = true;
    EXPECT_FALSE(game.Until(IsAsked, 3.5));
    EXPECT_EQ(game.server.CountRequests(path), 4) << "its size, two attempts, and one more 2 s later";
    EXPECT_TRUE(Arrives());
}

TEST_F(StartUpDownload, BehindABattleItWaitsQuietlyForTheNetwork)
{
    const std::string path = kMain + "lk_common";
    game.server.Fail(path, Fault::After(0), 1);
    game.server.Fail(path, Fault::NoReply, 1);
    game.Seconds(20);
    SpindleAssetBundleDownloader::Instance()->isDownloadBackground = true;
    Device::Facts().reachability = SpindleNetworkManager::Instance()->currentNetworkReachability = Reachability::None;
    // Either outcome ends the wait and the next line tells which it was. A third request means
    // that it tried again by itself, unlike the download in front of the player.
    EXPECT_TRUE(game.Until([&] { return IsAsked() || game.server.CountRequests(path) == 3; }, 15));
    EXPECT_FALSE(IsAsked());
    Device::Facts().reachability = SpindleNetworkManager::Instance()->currentNetworkReachability = Reachability::LocalNetwork;
    EXPECT_TRUE(Arrives());
}

TEST_F(StartUpDownload, TheStoredQualityIsReplacedWhenItCannotBeRight)
{
    const std::string url = ReplaceAll(game.server.Url(kMain), "127.0.0.1", "localhost");
    ASSERT_TRUE(Arrives());
    // The stored text is the address of the bundles, a comma and the quality. A missing text,
    // another address and an unknown quality are replaced; a text without a comma stays as it is.
    const std::pair<std::string, std::string> beforeAndAfter[] = {
        {"", url + ",_hirez"},
        {"elsewhere/,_lowrez", url + ",_hirez"},
        {url + ",_lowr", url + ",_hirez"},
        {"no comma", "no comma"},
    };
    for (const auto& [before, after] : beforeAndAfter) {
        Preferences::SetText("ABVersionCached", before);
        const Promise<bool> read = SpindleAssetBundleDownloader::Instance()->GetODLFromS3();
        ASSERT_TRUE(game.Until([&] { return !read.IsPending(); }));
        EXPECT_EQ(Preferences::GetText("ABVersionCached"), after) << before;
    }
}

TEST_F(StartUpDownload, ADeviceKeepsTheQualityThatItHasBegunWith)
{
    // The address has to be the one the start will find, else the stored quality would be
    // replaced.
    Preferences::SetText("ABVersionCached", ReplaceAll(game.server.Url(kMain), "127.0.0.1", "localhost") + ",_mhirez");
    ASSERT_TRUE(Arrives());
    EXPECT_TRUE(ZQXAssetBundleManager::IsAssetBundleLoaded("lk_resources_mhirez"));
    EXPECT_EQ(game.server.CountRequests(kMain + "lk_resources_hirez"), 0);
}

TEST_F(StartUpDownload, ThePlayerIsAskedBeforeALargeOne)
{
    using Prompt = DownloadPromptManager_R33;
    static constexpr int64_t kLarge = 25 << 20;
    ASSERT_TRUE(Arrives());
    EXPECT_FALSE(Prompt::IsShowPopup(kLarge)) << "it is off unless the server wants it";
    const PromptSwitchedOn on;
    EXPECT_TRUE(Prompt::IsShowPopup(kLarge));
    EXPECT_FALSE(Prompt::IsShowPopup(kLarge - 1));
    // The network that the loop ends with is the one that allows the question, and the checks
    // below rely on it.
    for (Reachability network : {Reachability::None, Reachability::Mobile, Reachability::LocalNetwork}) {
        SpindleNetworkManager::Instance()->currentNetworkReachability = network;
        EXPECT_EQ(Prompt::IsShowPopup(kLarge), network == Reachability::LocalNetwork);
    }

    int continued = 0;
    SpindleAssetBundleDownloader& downloader = *SpindleAssetBundleDownloader::Instance();
    downloader.totalMainAssetBundleSize = kLarge;
    downloader.ShouldShowDownloadPromp([&] { continued++; });
    EXPECT_EQ(continued, 1) << "all is there already";
    // With an empty cache there is something to download, so the same call now asks instead of
    // going on at once.
    BundleCache::Clear();
    downloader.ShouldShowDownloadPromp([&] { continued++; });
    EXPECT_THAT(Prompt::Instance()->desscription->GetText(), testing::HasSubstr("25 MB"));
    game.Press("NeverAgain");
    game.Seconds(1);
    // The tick alone neither goes on nor closes the question; it takes effect with the first
    // button.
    EXPECT_EQ(continued, 1);
    game.Press("Card/First");
    EXPECT_TRUE(game.Until([&] { return continued == 2; }));
    EXPECT_FALSE(Prompt::Instance()->mainContent->IsActive());
    EXPECT_FALSE(Prompt::IsShowPopup(kLarge)) << "never again";

    // Without this the choice just stored would suppress the question. The second button leads
    // back to the start-up scene, does not go on and stores nothing.
    Prompt::SaveNeverShowAgainStatus(false);
    downloader.ShouldShowDownloadPromp([&] { continued++; });
    game.Press("Card/Second");
    EXPECT_TRUE(game.Until([] { return SceneManager::GetActive().GetName() == "SpindleStartUpScene"; }));
    EXPECT_FALSE(Prompt::GetNeverShowAgainStatus());
    EXPECT_EQ(continued, 2);
}
