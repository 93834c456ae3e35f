/*
 * Runs the full asset download against a scripted server and checks what the player sees, what
 * ends up in the cache and how often the server is asked. The download tests serve content and
 * queue faults first, because Start launches the routine and its display without waiting for
 * either. Answer then deals with the questions on the way, and the end event raises the counter
 * ends, on which Ends waits.
 */
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/LKAssetBundleDownloaderBackground.h"
#include "app/assets/LKAssetBundleDownloaderUI.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXSmartBundle.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Hash.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tests/app/ContentFixture.h"

namespace {
const std::string kStaged = "content/staged/Android/FINAL/", kDocument = kStaged + "1_supermanifest_hirez.json";

class FullDownload : public ContentTest {
protected:
    FullDownload()
    {
        FindContent();
        display =
            Instantiate(ZQXResourceManager::LoadTemplate("Prefabs/UI_AssetBundleDownloader"))->GetComponent<LKAssetBundleDownloaderUI>();
        LKAssetBundleDownloader::onDownloadFullAssetBundleDone += [this] { ends++; };
    }
    bool FailsToMeasure()
    {
        const Promise<bool> failed = downloader->CaculateAssetBundleDownloadSize();
        EXPECT_TRUE(game.Until([&] { return !failed.IsPending(); }));
        return failed.Get();
    }
    void Start()
    {
        downloader->StartRoutine(downloader->IE_StartDownloadFullAssetBundle());
        downloader->ShowDownloadAssetLoaderUI();
    }
    bool Ends()
    {
        // Asks for exactly one ending: had the event come twice before the check, the count would
        // be 2 and the wait would run out and return false.
        return game.Until([&] { return ends == 1; }, 20);
    }

    // A stage of two batches, and the first music beside it.
    void ServeStagedBuild(std::string_view stage = "Startup")
    {
        SuperManifest build;
        // The music is listed in the manifest but belongs to no batch, so it is not part of the
        // stage and its size stays out of the stage's progress.
        const Entries bundles = {{"ring", "assets/ring.txt"}, {"ropes", "assets/ropes.txt"},
            {downloader->GetMusicAssetBundleName(), "assets/_hirez/ondemandloose/resources/bgm/revevarur-final.wav"}};
        for (const auto& [name, entry] : bundles) {
            // Size and hash are taken from the very bytes that are served, so they agree. The hash
            // covers the whole zip and is also its file name on the server.
            const std::string bytes = MakeZip({{entry, Sound(5)}}), hash = Hex(Md5(bytes));
            game.server.Serve(kStaged + hash, bytes);
            build.m_ABDesciptions.Set(name, {name, int64_t(bytes.size()), hash});
        }
        build.m_Batches = {{"First", {.m_AssetBundles = {"ring"}}}, {"Second", {.m_AssetBundles = {"ropes"}}}};
        build.m_DownloadStages.Set(stage, {"First", "Second"});
        game.server.Serve(kDocument, build.ToJSON());
        ChangeSetting("sb_build_number", "1");
        ring = build.m_ABDesciptions["ring"];
        ropes = build.m_ABDesciptions["ropes"];
    }

    const Ref<LKAssetBundleDownloader> downloader = LKAssetBundleDownloader::Instance();
    Ref<LKAssetBundleDownloaderUI> display;
    SuperManifest::ABDesc ring, ropes;
    int ends = 0;
};
} // namespace

TEST_F(FullDownload, GoesBundleByBundleThroughEveryTrouble)
{
    ServeLargeBundles();
    // A single failure is queued, so the first measurement meets it and the second gets through.
    // The zero below shows that the scenes are not asked for once the resources have failed.
    game.server.Fail(kMain + "lk_resources_hirez", Fault::WithStatus(500), 1);
    EXPECT_TRUE(FailsToMeasure());
    EXPECT_EQ(game.server.CountRequests(kMain + "lk_scenes_hirez"), 0) << "it stops asking";
    EXPECT_FALSE(FailsToMeasure()) << "the music may be missing";

    // Makes the space check fail before the three faults below are met. The value is static and
    // stays until it is changed, so it goes back to 0 before the answer; otherwise the retry would
    // ask the same again.
    ZQXAssetBundleManager::MinimumDiskSpace = INT_MAX;
    game.server.Fail(kMain + "lk_common", Fault::Closed, 1);
    game.server.Fail(kMain + "lk_resources_hirez", Fault::WithStatus(503), 1);
    game.server.Fail(kMain + "lk_scenes_hirez", Fault::NoReply, 1);
    Start();
    ASSERT_TRUE(game.Until(IsAsked));
    ZQXAssetBundleManager::MinimumDiskSpace = 0;
    Answer("", "!!ERROR_LOADING_ASSETS_BODY_NO_SPACE");
    Answer("1");
    Answer("2");
    // The space question and two faults are answered by now, while the third request gets no
    // reply. That keeps the download open, with the bar at three quarters and IsDone still false.
    game.Seconds(2);
    EXPECT_NEAR(display->progressBarFill->GetFillAmount(), 0.75, 0.001);
    EXPECT_EQ(display->messageLabel->GetText(), ZQXLocalization::Get("!!R36_LOADING"));
    EXPECT_FALSE(downloader->IsDone());
    Answer("4");

    ASSERT_TRUE(Ends());
    EXPECT_TRUE(downloader->IsDone());
    EXPECT_TRUE(downloader->IsAssetBundleCached());
    EXPECT_TRUE(ZQXAssetBundleManager::Instance()->GetODBManifest());
    game.Frames(1);
    EXPECT_FALSE(display->progressBar->IsActive());
}

TEST_F(FullDownload, BehindABattleItTriesQuietlyAndMusicFillsTheWait)
{
    SceneObject::Make("StartUp").AddComponent<SpindleAssetBundleDownloader>();
    AudioSource& speaker = SceneObject::Make("Speaker").AddComponent<AudioSource>();
    LKAssetBundleDownloader::SetMusicAudioSource(&speaker);
    ChangeSetting("first_music_path", "BGM/Fanfare");
    ServeLoose({{"BGM/Fanfare.wav", Sound(30)}});
    EXPECT_FALSE(FailsToMeasure());
    downloader->isDownloadFullAssetBundleInBackground = true;
    // With two failures queued, the third request is the first to succeed. Background retries ask
    // nothing, so neither IsAsked nor ends may turn true during the wait, and Ends succeeds
    // without an Answer.
    game.server.Fail(kMain + "lk_common", Fault::WithStatus(503), 2);
    Start();
    EXPECT_FALSE(game.Until([&] { return IsAsked() || ends > 0; }, 3.5));
    EXPECT_TRUE(speaker.IsPlaying());
    EXPECT_TRUE(Ends());
}

TEST_F(FullDownload, TheMixerIsTheStartUps)
{
    const Ptr<AudioMixer> mixer = SceneObject::Make("StartUp").AddComponent<SpindleAssetBundleDownloader>().masterMixer;
    EXPECT_EQ(LKAssetBundleDownloader::masterMixer(), mixer);
    LKAssetBundleDownloader::SetMasterMixer(nullptr);
    EXPECT_FALSE(SpindleAssetBundleDownloader::Instance()->masterMixer);

    // DestroyNow works at once, without a frame in between. With the component gone, a mixer that
    // is set has nowhere to go and reading gives null.
    DestroyNow(&SpindleAssetBundleDownloader::Instance()->GetObject());
    LKAssetBundleDownloader::SetMasterMixer(mixer);
    EXPECT_FALSE(LKAssetBundleDownloader::masterMixer());
}

TEST_F(FullDownload, TheSampleContentHasAStagedBuild)
{
    // Nothing is served here, so the build comes from the sample content. The zero for lk_common
    // shows that the staged way replaces the requests in the main folder.
    ChangeSetting("sb_build_number", "1");
    Start();
    ASSERT_TRUE(Ends());
    EXPECT_TRUE(ZQXSmartBundle::Instance()->StageIsCached("Startup"));
    EXPECT_TRUE(ZQXAssetBundleManager::IsAssetBundleLoaded("lk_scenes_hirez"));
    EXPECT_EQ(game.server.CountRequests(kMain + "lk_common"), 0);
}

TEST_F(FullDownload, AStageGoesOnWhereItWasInterrupted)
{
    SceneObject::Make("StartUp").AddComponent<SpindleAssetBundleDownloader>();
    ServeStagedBuild();
    // Length alone would let this file pass as the finished ring. Its content does not match the
    // hash, so ring is still fetched once, as the request count further down confirms.
    Files::Write(ZQXSmartBundle::GetCachePath() + ring.m_MD5Hash, std::string(size_t(ring.m_SizeBytes), 'x')); // of the right length
    // The cut manifest causes the first question and ropes, broken off after 100 bytes, the
    // second. The next reply for ropes is held up, which leaves time to look at the unfinished
    // stage.
    game.server.Fail(kDocument, Fault::Cut, 1);
    game.server.Fail(kStaged + ropes.m_MD5Hash, Fault::CutAfter(100), 1);
    game.server.Fail(kStaged + ropes.m_MD5Hash, Fault::After(1000), 1);
    Start();
    Answer("");
    Answer("");
    game.Seconds(0.5);
    EXPECT_TRUE(LKAssetBundleDownloader::IsMusicPlaying());
    // The 100 bytes kept from the broken request count as well: the bar shows all of ring plus
    // those, against the sum of both bundles.
    EXPECT_NEAR(
        display->progressBarFill->GetFillAmount(), double(ring.m_SizeBytes + 100) / double(ring.m_SizeBytes + ropes.m_SizeBytes), 0.01);
    EXPECT_EQ(display->messageLabel->GetText(), "0/1MB");
    EXPECT_FALSE(ZQXSmartBundle::Instance()->StageIsCached("Startup"));

    ASSERT_TRUE(Ends());
    EXPECT_TRUE(downloader->IsDone());
    // The download resumes behind the bytes it has. Both ends of an HTTP range are inclusive, so
    // 5000 bytes in all would give bytes=100-4999.
    EXPECT_EQ(game.server.LastHeader(kStaged + ropes.m_MD5Hash, "Range"), "bytes=100-" + std::to_string(ropes.m_SizeBytes - 1));

    // From now on single bundles come from there, too.
    ZQXAssetBundleManager& bundles = *ZQXAssetBundleManager::Instance();
    // Unloading ring forces a new load, which comes from the cache, as the server's count stays at
    // 1. Bundles are found by name in the manifest, so the address does not matter and bell fails.
    ZQXAssetBundleManager::UnloadAssetBundle(ZQXAssetBundleManager::GetAssetBundleByName("ring"), UnloadObjects::Keep);
    const auto listed = bundles.LoadAssetBundleCoroutine({"unused", "ring"}),
               unlisted = bundles.LoadAssetBundleCoroutine({"unused", "bell"});
    ASSERT_TRUE(game.Until([&] { return !listed.IsPending(); }));
    EXPECT_TRUE(listed.Get().bundle);
    EXPECT_EQ(unlisted.Get().error, "Not in manifest");
    EXPECT_EQ(game.server.CountRequests(kStaged + ring.m_MD5Hash), 1);
    ZQXSmartBundle::CleanCache();
    EXPECT_FALSE(ZQXSmartBundle::Instance()->StageIsCached("Startup"));
}

TEST_F(FullDownload, WithoutItsStageThereIsNoWayOn)
{
    ServeStagedBuild("AfterFTUE");
    BlockFolder("SBCache");
    Start();
    ASSERT_TRUE(game.Until(IsAsked));
    Files::Delete(Files::TemporaryFolder() + "/SBCache");
    Answer("", "!!ERROR_LOADING_ASSETS_BODY_READ_ONLY"); // for the music
    // The missing Startup stage is reported with the message for lack of space. Answering only
    // brings the same question back, so the download never gets to its end event here.
    for (int i = 0; i < 2; ++i) Answer("", "!!ERROR_LOADING_ASSETS_BODY_NO_SPACE");
    EXPECT_EQ(ends, 0);
}

TEST_F(FullDownload, TheStoredSwitchHoldsUntilTheNextBuild)
{
    std::string url;
    EXPECT_FALSE(ZQXSmartBundle::SmartBundleCapable());
    EXPECT_EQ(ZQXSmartBundle::GetSmartBundleBuildNumber(url), "");
    ChangeSetting("sb_build_number", "1");
    EXPECT_EQ(ZQXSmartBundle::GetSmartBundleBuildNumber(url), "1");
    // With this value stored, build 1 is no longer reported. Build 2 is, although nothing here
    // resets the preference.
    Preferences::SetInt("SmartBundleDisabled", 1);
    EXPECT_EQ(ZQXSmartBundle::GetSmartBundleBuildNumber(url), "");
    ChangeSetting("sb_build_number", "2");
    EXPECT_EQ(ZQXSmartBundle::GetSmartBundleBuildNumber(url), "2");
}

TEST(SuperManifest, IsTakenOnlyWhenAllOfItMakesSense)
{
    const std::string hash(32, 'a');
    // The size is above 2147483647, so it must not be read as a signed 32-bit number.
    const std::string good = R"({"m_ABDesciptions": {"ring": {"m_SizeBytes": 4000000000, "m_MD5Hash": ")" + hash + R"("}},
        "m_Batches": {"First": {"m_AssetBundles": ["ring"]}}, "m_DownloadStages": {"Startup": ["First"]}})";
    ASSERT_TRUE(SuperManifest::FromJSON(good));
    // Each pair changes one thing in a document that was just accepted, so a refusal comes from
    // that change. The first keeps the hash at 32 characters, so a check of its length would not
    // notice; the hash becomes part of a cache path and must not lead to other folders. The
    // brackets around "ring" keep ReplaceAll away from the key of the same name, so the batch then
    // names a bundle that is not described.
    const std::pair<std::string, std::string> changes[] = {{hash, "../../" + hash.substr(6)}, {"4000000000", "-1"},
        {R"(["ring"])", R"(["bell"])"}, {R"(["First"])", R"(["Last"])"}, {R"(["First"])", "7"}, {"m_Batches", "other"}, {good, "[]"},
        {good, ""}};
    for (const auto& [from, to] : changes) EXPECT_FALSE(SuperManifest::FromJSON(ReplaceAll(good, from, to))) << to;
}

TEST_F(FullDownload, TheTutorialsOwnTriesInSilence)
{
    ZQXAssetBundleManager& bundles = *ZQXAssetBundleManager::Instance();
    const Promise<BundleResult> before = bundles.LoadAssetBundleCoroutine({bundles.AssetBundleURL, "lk_scenes_hirez"});
    ASSERT_TRUE(game.Until([&] { return !before.IsPending(); }));
    ServeLargeBundles();
    game.server.Fail(kMain + "Android", Fault::WithStatus(500), 2);

    bundles.ShowProgressBarForFullResourceBundle();
    bundles.LoadFullResourcesAssetBundle();
    // Two failures are retried without a question. The download is still open after 3.9 and has to
    // end within 2 more, so by 5.9 at the latest.
    EXPECT_FALSE(game.Until([&] { return bundles.isDownloadFullAssetbundleDone || IsAsked(); }, 3.9));
    std::string message;
    float progress = 1;
    display->getProgressCallback(message, progress);
    EXPECT_EQ(message, ZQXLocalization::Get("!!DOWNLOADING") + "++\n0/4MB");
    EXPECT_FALSE(bundles.isLoadedResource());

    ASSERT_TRUE(game.Until([&] { return bundles.isDownloadFullAssetbundleDone; }, 2));
    EXPECT_TRUE(bundles.isLoadedResource());
    EXPECT_TRUE(ZQXAssetBundleManager::IsAssetBundleLoaded("lk_resources_hirez"));
    EXPECT_NE(ZQXAssetBundleManager::GetAssetBundleByName("lk_scenes_hirez"), before.Get().bundle) << "it was opened anew";
    bundles.HideProgressBarForFullResourceBundle();
    EXPECT_FALSE(display->getProgressCallback);
}

TEST_F(FullDownload, TheDisplayShowsOnlyRealProgress)
{
    const Ref<SceneObject> background = &SceneObject::Make("Background");
    background->AddComponent<LKAssetBundleDownloaderBackground>();
    float fraction = 0;
    display->getProgressCallback = [&](std::string& message, float& progress) {
        message = "Downloading\n12/100MB";
        progress = fraction;
        return true;
    };
    game.Frames(1);
    EXPECT_FALSE(display->IsReadyToDownload());
    game.Seconds(0.5);
    EXPECT_TRUE(display->IsReadyToDownload());
    EXPECT_TRUE(FindChild(display->GetObject(), "Busy")->IsActive());
    EXPECT_FALSE(display->progressBar->IsActive());

    fraction = 0.12f;
    // If this unmatched call took the count to -1, the later call with true would only bring it
    // back to 0 and the bar would stay visible.
    display->DisableProgressBar(false); // counts no lower than 0
    display->UpdateMessage();
    EXPECT_TRUE(display->progressBar->IsActive());
    EXPECT_EQ(display->messageLabel->GetText(), "12/100MB");
    display->DisableProgressBar(true);
    display->UpdateMessage();
    EXPECT_FALSE(display->progressBar->IsActive() || display->messageLabel->GetObject().IsActive());

    display->DestroyUI();
    // A Ref turns false once its object is destroyed, so DestroyUI must have removed the
    // separately made background too.
    EXPECT_FALSE(display || background);
}
