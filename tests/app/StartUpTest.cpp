// Both roads of the start, and what the session makes of the server's answers.

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/signin/CheckNewPlayerManager_R49.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/readers/FlexBuffers.h"
#include "engine/core/readers/Zip.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "localserver/SampleContent.h"
#include "net/Player.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "tests/app/StartFixture.h"
#include "tests/support/RawReply.h"
#include "tutorial/NewbieModularFTUEController.h"

#include <sys/stat.h>

using namespace StartUpKeys;
using Flag = SpindleStartUpScene::LoadingState;
using LoginType = SQServer::LoginType;

static const char* const kLogin = "account/gcAuth/";
static const char* const kCommonBundle = "content/1/Android/lk_common";

static bool IsInBattle() { return SceneManager::GetActive().GetName() == "BattleScene_R50"; }

TEST_F(StartTest, AReturningPlayerGetsEverythingOnce)
{
    Begin();
    Picture("start");
    ASSERT_TRUE(ReachesHome());
    EXPECT_EQ(SpindleStartUpScene::GetAllUnfinishLoadingState(), "ConnectedToBattleServer:False - ");
    EXPECT_EQ(server.LastHeader(kCheck, "if-none-match"), "");
    EXPECT_EQ(server.CountRequests(kCommonBundle), 2); // its size, and itself
    EXPECT_EQ(server.CountRequests("account/set_device_token/"), 1);
    EXPECT_TRUE(Session().serverSettingsLoaded);

    ASSERT_TRUE(ReloadsToHome());
    EXPECT_EQ(server.CountRequests(kTables), 1);
    EXPECT_EQ(server.CountRequests(kTexts), 1);
    EXPECT_TRUE(server.Complaints().empty()) << server.Complaints()[0];
}

TEST_F(StartTest, ANewPlayerFightsBeforeAnyBundleIsFetched)
{
    server.Change({{"beginner", true}});
    Begin();
    ASSERT_TRUE(ShowsScreen(CheckNewPlayerManager_R49::kShortName));
    Picture("first_question");
    Press("First");
    ASSERT_TRUE(Until(IsInBattle));
    EXPECT_EQ(server.CountRequests(kCommonBundle), 1); // only its size

    bool hasBundles = false;
    StartUp().AssetBundleDoneCallback += [&] { hasBundles = true; };
    StartUp().SetAsyncStateForFTUE();
    EXPECT_TRUE(Until([&] { return hasBundles; }));

    // A start in between asks no more.
    StartUp().ReloadGame();
    Frames(5);
    EXPECT_TRUE(Until(IsInBattle));
}

TEST_F(StartTest, WithoutANetworkNothingStartsAndNothingIsTornDown)
{
    Device::Facts().reachability = Reachability::None;
    NorvaneServiceFactory::GetService<NetworkReachabilityProvider>()->NetworkReachabilityChanged(Reachability::None); // it was made before
    Begin();
    ASSERT_TRUE(ShowsPopup("!!WARNING_CONNECTIONERROR_DESC"));
    EXPECT_TRUE(server.RequestedPaths().empty());
    Device::Facts().reachability = Reachability::Mobile;
    Seconds(1);
    AnswerPopup();
    ASSERT_TRUE(ReachesHome());

    Device::Facts().reachability = Reachability::None;
    Seconds(1);
    StartUp().ReloadGame();
    EXPECT_TRUE(ShowsPopup("!!WARNING_CONNECTIONERROR_DESC"));
    EXPECT_TRUE(SpindleStartUpScene::IsReady());
}

TEST_F(StartTest, AnOldClientIsSentToTheStoreAndNeverGetsIn)
{
    server.Change({{"store_version", "1.0.1"}});
    Begin();
    ASSERT_TRUE(ShowsPopup("!!APP_NEEDS_UPDATE_DESC"));
    AnswerPopup();
    EXPECT_TRUE(Logged("content/store"));
    Seconds(2);
    EXPECT_TRUE(ShowsPopup("!!APP_NEEDS_UPDATE_DESC"));
    EXPECT_EQ(SceneManager::GetActive().GetName(), "SpindleStartUpScene");
    EXPECT_EQ(SpindleStartUpScene::GetAllUnfinishLoadingState(), "CheckGameVersionDone:False - ConnectedToBattleServer:False - ");
}

TEST_F(StartedTest, AVersionFileMustBeCompleteButOnlyTheAndroidVersionCounts)
{
    const auto check = [&](const char* key, const Value& value) {
        const Value file = ValueMap{{"ios_url", "http://i/"}, {"android_url", "http://a/"}, {"amazon_url", ""}, {"version", "9.0"},
            {"ios_version", "9.1"}, {"android_version", "1.0"}};
        file.Set(key, value);
        server.Fail("content/version.json", RawReply(200, Json::Write(file)), 1);
        std::string outcome;
        Session()
            .CheckGameVersion()
            .Then([&](bool needsUpdate) { outcome = needsUpdate ? "outdated" : "current"; })
            .Catch([&](const std::exception&) { outcome = "unusable"; });
        EXPECT_TRUE(Until([&] { return !outcome.empty(); }));
        return outcome;
    };
    EXPECT_EQ(check("ios_version", "99.0"), "current");
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(check("ios_url", Value()), "unusable");
    EXPECT_EQ(check("version", "next"), "unusable");
    EXPECT_EQ(check("ios_version", "9"), "unusable");
    EXPECT_TRUE(ShowsPopup("!!WARNING_CONNECTIONERROR_DESC"));
}

TEST_F(StartedTest, ServerSettingsOutlastARepeatedRequestThatFails)
{
    server.Fail("ic_multiplayer/settings/", RawReply(503, "{}"), 1);
    Session().GetServerSettings();
    Seconds(0.5);
    EXPECT_TRUE(Session().serverSettingsLoaded);
    EXPECT_TRUE(Session().ServerSettings.Contains("pnsub"));
}

TEST_F(StartedTest, ALoginReplyHandsOverItsOptionalParts)
{
    const auto logIn = [&](const std::string& reply) {
        server.Fail(kLogin, RawReply(200, reply), 1);
        Session().Login();
        Seconds(0.2);
    };
    LKPlayerData& player = PlayerInfoScript::Player();
    const std::string token = PlayerInfoScript::Instance()->lobbyAccessToken;
    logIn(R"({"user_id": "bare", "is_new": true})");
    EXPECT_EQ(Session().ThePlayer->playerId, "bare");
    EXPECT_EQ(PlayerInfoScript::Instance()->lobbyAccessToken, token);

    // A lapsed player gets the reward, but only while the way back has not begun.
    for (const std::string isUnderWay : {"true", "false"}) {
        player.isSkipedReactivationTutorial = true;
        logIn(R"({"data": {"user_id": "player-1", "is_new": false, "user_from": 24, "IsLapsedUser": true, "R55ReactivationReward": "[]",
            "IsInReactivationProgress": )" +
              isUnderWay + "}}");
        EXPECT_EQ(player.userFrom, 24);
        EXPECT_EQ(player.R55ReactivationReward, isUnderWay == "true" ? "" : "[]");
        EXPECT_EQ(player.isSkipedReactivationTutorial, isUnderWay == "true");
    }
}

TEST_F(StartTest, ALanguageThatTheMakersHaveClosedCostsOneReload)
{
    Device::Facts().language = SystemLanguage::Korean;
    Preferences::SetText("enable_Korean", "enable");
    Preferences::SetInt("PLAYER_MINIMIZE_LAST_SESSION", 1); // and the last run has ended in the background
    Begin();
    ASSERT_TRUE(ReachesHome());
    EXPECT_EQ(server.CountRequests(kLogin), 2);
    EXPECT_EQ(Preferences::GetText("enable_Korean"), "disable");
    EXPECT_EQ(Preferences::GetInt("PLAYER_MINIMIZE_LAST_SESSION"), 0);
}

TEST_F(StartTest, TheDeviceKeepsItsIdentityThroughALossOfThePreferences)
{
    Begin();
    ASSERT_TRUE(ReachesHome());
    const std::string id = server.LastRequest(kLogin)["player_id"].Text(), copy = Files::PersistentFolder() + "/lastUserName";
    EXPECT_EQ(id.size(), 36u);
    EXPECT_EQ(server.LastRequest(kLogin)["alias"], id);
    EXPECT_FALSE(server.LastRequest(kLogin).Contains("ad_id"));
    struct stat file;
    ASSERT_EQ(stat(copy.c_str(), &file), 0);
    EXPECT_EQ(file.st_mode & 0077, 0u);

    Preferences::Delete(kDeviceId);
    NorvaneServiceFactory::GetService<AdvertisingIdProvider>()->AdvertisingId = "advertised";
    ASSERT_TRUE(ReloadsToHome());
    EXPECT_EQ(server.LastRequest(kLogin)["player_id"], id);
    EXPECT_EQ(server.LastRequest(kLogin)["ad_id"], "advertised");
    EXPECT_EQ(Preferences::GetText(kDeviceId), id);
    EXPECT_FALSE(Files::Exists(copy)); // it is used up
}

TEST_F(StartedTest, TheLoginGoesByTheStrongestStoredAccount)
{
    const struct {
        const char *key, *stored, *alias, *type;
    } kFromWeakest[] = {{kNorvaneId, "nv", "nv", "7"}, {kFacebookId, "7", "fb_7", "1"}, {kGameCenterId, "gpgs_3", "gpgs_3", "6"}};
    for (const auto& account : kFromWeakest) {
        Preferences::SetText(account.key, account.stored);
        Session().Init();
        Session().Login();
        Seconds(0.2);
        EXPECT_EQ(server.LastRequest(kLogin)["alias"], account.alias);
        EXPECT_EQ(server.LastRequest("account/checkAuth/")["type"], account.type);
    }

    // An empty list of links has deleted nothing. One that lacks them does.
    server.Change({{"links", ValueMap{{"fb_7", 1}, {"fb_8", 1}, {"elsewhere", 8}}}});
    Session().Login();
    Seconds(0.2);
    EXPECT_EQ(Session().GetLinkID(LoginType::FACEBOOK), "fb_7");
    EXPECT_EQ(Session().GetLinkID(LoginType::ADS_ID), "");
    EXPECT_TRUE(Preferences::Has(kFacebookId));
    EXPECT_FALSE(Preferences::Has(kNorvaneId) || Preferences::Has(kGameCenterId));
}

// ---- While the game runs

TEST_F(StartedTest, AReturnRefreshesClockAndCurrencies)
{
    const char* const kCurrencies = "lk_userdata/get_user_currency/";
    const int before = server.CountRequests(kCurrencies), clocks = server.CountRequests("time/");
    EXPECT_EQ(clocks, 1); // of the start
    const auto pauseAndReturn = [&] {
        App::SetPaused(true);
        EXPECT_EQ(Preferences::GetInt("PLAYER_MINIMIZE_LAST_SESSION"), 1);
        App::SetPaused(false);
        Seconds(0.5);
    };
    FactionFeudManager::Instance()->curFactionFeud = New<FactionFeudData>();
    pauseAndReturn();
    EXPECT_EQ(server.CountRequests("time/"), clocks + 1);
    EXPECT_EQ(server.CountRequests(kCurrencies), before + 1);
    EXPECT_EQ(Preferences::GetInt("IS_PREVIOUSLY_FROM_FF", -1), 0);

    SpindleSessionManager::useResumeAnalytics = false; // as during an advertisement
    pauseAndReturn();
    SpindleSessionManager::useResumeAnalytics = true;
    EXPECT_EQ(server.CountRequests("time/"), clocks + 2);
    EXPECT_EQ(server.CountRequests(kCurrencies), before + 1);
}

TEST_F(StartedTest, GatesArePostedOneAtATimeAlsoAfterALoss)
{
    const char* const kGates = "ic_multiplayer/gates/";
    const int before = server.CountRequests(kGates);
    for (int i = 0; i < 4; i++) Session().ProcessFeatureGatesUpdated();
    Seconds(0.5);
    EXPECT_EQ(server.CountRequests(kGates), before + 2);

    server.Fail(kGates, Fault::Closed, 100);
    Session().ProcessFeatureGatesUpdated();
    Seconds(0.5);
    server.Heal();
    const int lost = server.CountRequests(kGates);
    Session().ProcessFeatureGatesUpdated();
    Seconds(0.5);
    EXPECT_EQ(server.CountRequests(kGates), lost + 1);
}

TEST_F(StartedTest, ALongAbsenceEndsInAReload)
{
    MiscParams::Instance().ForceRefreshApplicationTick = 2 * 10'000'000;
    for (double away : {1, 3}) {
        App::SetFocused(false);
        Seconds(away);
        App::SetFocused(true);
        EXPECT_EQ(IsAsked(), away > 2);
    }
    ASSERT_TRUE(ShowsPopup("!!R26_APP_REFRESH_TIME_BODY"));
    AnswerPopup();
    EXPECT_TRUE(ComesBackToHome());
}

// ---- Small helpers

TEST(LoadingUtils, ComparesVersionsByTheirNumbers)
{
    TestRun run;
    for (const char* newer : {"1.1", "1.0.0.1", "10.0"})
        EXPECT_TRUE(SpindleLoadingUtils::HasNewVersion(SpindleLoadingUtils::ParseVersion(newer)));
    for (const char* known : {"1.0", "1.0.0.0", "0.99.9"})
        EXPECT_FALSE(SpindleLoadingUtils::HasNewVersion(SpindleLoadingUtils::ParseVersion(known)));
    for (const char* bad : {"", "1", "1.x", "1.-2", "1.2.3.4.5"}) EXPECT_THROW(SpindleLoadingUtils::ParseVersion(bad), FormatError) << bad;
}

TEST(LoadingUtils, TakesTheBuildNumberFromAPlainBundleAddress)
{
    Game game;
    const std::string settings = Files::Packaged("asset_bundle_settings.json");
    ASSERT_TRUE(settings.starts_with(Files::TemporaryFolder()));
    const std::pair<const char*, const char*> kCases[] = {
        {"http://host/a/4711/", "4711"}, {"http://host/a/4711", ""}, {"https://host/a/4711/", ""}};
    for (const auto& [url, number] : kCases) {
        Files::Write(settings, Json::Write(ValueMap{{"asset_bundle_url", url}}));
        EXPECT_EQ(SpindleLoadingUtils::GetClientBuildNumber(), number) << url;
    }
}

TEST(LoadingUtils, ReadsTextsFromZipsAsAscii)
{
    TestRun run;
    const std::string zip = MakeZip({{"note", "caf\xE9"}}, "secret"), file = SpindleLoadingUtils::GetEtagFilePath("notes.zip");
    Files::Write(file, zip);
    EXPECT_EQ(SpindleLoadingUtils::GetStringFromZipBuffer(zip, "note", "secret"), "caf?");
    EXPECT_EQ(SpindleLoadingUtils::GetStringFromZip(file, "note", "secret"), "caf?");
    EXPECT_EQ(SpindleLoadingUtils::GetStringFromZip(file, "note", "wrong"), "");
    EXPECT_EQ(SpindleLoadingUtils::GetStringFromZip(file, "other", "secret"), "");
    EXPECT_EQ(SpindleLoadingUtils::GetBlueprintChangelist(), "");
}

TEST(LoadingUtils, FindsThePayloadOfTheFirstMessage)
{
    const Value payload = ValueList{"a", 2};
    const std::string reply = WriteFlexBuffers(ValueMap{{"data", ValueList{ValueList{20000, 0, "a", 2}, ValueList{1, 0}}}});
    EXPECT_EQ(Value(SpindleLoadingUtils::GetResponseData(reply)), payload);
    EXPECT_EQ(Value(SpindleLoadingUtils::GetResponseDataFromJson(R"({"data": [[1, 0, "a", 2]]})")), payload);
    EXPECT_TRUE(SpindleLoadingUtils::GetResponseDataFromJson(R"({"data": []})").empty());
    EXPECT_EQ(Value(SpindleLoadingUtils::FlexToList(WriteFlexBuffers(payload))), payload);
    EXPECT_THROW(SpindleLoadingUtils::FlexToDict(WriteFlexBuffers(payload)), ValueError);
    EXPECT_ANY_THROW(SpindleLoadingUtils::GetResponseData(reply.substr(0, reply.size() / 2)));
    EXPECT_ANY_THROW(SpindleLoadingUtils::GetResponseData(WriteFlexBuffers(ValueMap{{"data", ValueList()}})));
}

TEST_F(StartTest, TheCoverAndItsBarNeverGoBack)
{
    Begin();
    ASSERT_TRUE(Until([] { return bool(FindObject("Cover/Progress/Bar/Fill")); }));
    const Ref<Image> fill = FindObject("Cover/Progress/Bar/Fill")->GetComponent<Image>();
    const Ref<CanvasGroup> cover = fill->GetComponentAbove<CanvasGroup>();
    float alpha = 0, shown = 0;
    EXPECT_TRUE(Until([&] {
        if (!SpindleStartUpScene::IsReadyAndPreloadSceneDone()) EXPECT_LE(std::exchange(alpha, cover->GetAlpha()), cover->GetAlpha());
        EXPECT_LE(std::exchange(shown, fill->GetFillAmount()), fill->GetFillAmount());
        return !fill->GetObject().IsActive();
    }));
    EXPECT_GT(shown, 0.95);
}
