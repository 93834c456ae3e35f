// Accounts elsewhere, against the local server.

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/signin/AppleSignInManager.h"
#include "app/signin/CheckLoginManager_R43.h"
#include "app/signin/CheckLoginManager_R49.h"
#include "app/signin/CheckNewPlayerManager_R49.h"
#include "app/signin/LKFacebookManager.h"
#include "app/signin/LKGameCenterManager.h"
#include "app/signin/LoginAccountNotFound_R49.h"
#include "app/signin/NorvaneIDManager.h"
#include "app/signin/R41_PlayerData.h"
#include "app/signin/UIChooseUserDataPopup.h"
#include "app/signin/ZQXFacebookManager.h"
#include "app/signin/ZQXFacebookPortraitManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/Language.h"
#include "data/MiscParams.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"
#include "engine/ui/Text.h"
#include "net/Player.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/identity/IdentityApi.h"
#include "tests/app/StartFixture.h"
#include "tests/support/Legibility.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/text/Grouped.h"

#include <thread>

using namespace StartUpKeys;
using LoginType = SQServer::LoginType;

namespace {

const char* const kConnect = "account/connectAuth/";
const char* const kRemap = "account/remapAuth/";
const char* const kTrust = "account/auth_with_trusted_device/";
const char* const kSave = "ic_multiplayer/set_client_data/";
const char* const kDisconnect = "account/disconnectAuth/";

struct Provider {
    LoginType type;
    const char *identity, *tokenField, *token, *preference;
};
const Provider kFacebook{LoginType::FACEBOOK, "fb_7", "facebook_user_token", "access", kFacebookId};
const Provider kApple{LoginType::APPLE, "app_7", "apple_user_token", "proof", kAppleId};
const Provider kNorvane{LoginType::NORVANEID, "norvane-access", "norvane_user_token", "access", kNorvaneId};
const Provider kGames{LoginType::GPGS, "gpgs_7", nullptr, "", kGameCenterId};

}

class LinkedAccountTest : public StartTest {
protected:
    LinkedAccountTest()
    {
        const AccountLogin::Answer robin{
            .success = true, .userId = "7", .email = "robin@example.org", .token = "access", .identityToken = "proof"};
        Services::Get().facebook.answer = Services::Get().apple.answer = robin;
        server.Answer("services/identity/identity/v1/auth/OKTA/authorize", R"(!{"access_token": "access", "id_token": "proof"})");
        NativeLayer::Replace("androidx.browser.customtabs.CustomTabsIntent", "launchUrl", [](const ValueList& arguments) {
            const Map<std::string, std::string> query = ParseQuery(arguments[0].Text());
            if (query.Contains("state")) Device::OpenLink(query.Get("redirect_uri") + "?code=robins&state=" + query.Get("state"));
            return Value();
        });
    }

    void BeginAtHome()
    {
        Begin();
        ASSERT_TRUE(ReachesHome());
    }
    void SignIn(const Provider& provider)
    {
        if (provider.type == LoginType::GPGS) {
            Services::Get().games.userId = "7";
            LKGameCenterManager::Instance()->Setup();
        } else {
            LinkedAccount::Find(provider.type)->Link();
        }
        Seconds(0.3);
    }
    void GiveAnotherGameTo(const Provider& provider)
    {
        const ValueMap game{{"user_id", "player-2"}, {"type", provider.type}, {"name", "Kim"}, {"level", 9}, {"total_talent_score", 1234},
            {"last_played", int64_t(1'767'312'000'000)}};
        server.Change([&](Value& player) { player["other_games"].Set(provider.identity, game); });
    }
    void Keep(const char* card)
    {
        ASSERT_TRUE(ShowsScreen(UIChooseUserDataPopup::kShortName));
        Press(card);
        Press("First");
        Press("First");
        Seconds(0.3);
    }
    static std::string PlayerId() { return Session().ThePlayer->playerId; }
};

// ---- What all have in common

class EachProvider : public LinkedAccountTest, public testing::WithParamInterface<const Provider*> {
protected:
    void SetUp() override { BeginAtHome(); }
    const Provider& provider = *GetParam();
};
INSTANTIATE_TEST_SUITE_P(LinkedAccountTest, EachProvider, testing::Values(&kFacebook, &kApple, &kNorvane, &kGames),
    [](const auto& info) { return NameOf(info.param->type); });

TEST_P(EachProvider, ANewIdentityIsLinkedOnceAndOneOfAnotherGameCanBeMovedHere)
{
    const auto gems = [] { return PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"); };
    const auto before = gems();
    SignIn(provider);
    const Value sent = server.LastRequest(kConnect);
    EXPECT_EQ(sent["connect_id"], provider.identity);
    EXPECT_EQ(sent["login_type"], std::to_string(int(provider.type)));
    if (provider.tokenField) EXPECT_EQ(sent[provider.tokenField], provider.token);
    EXPECT_NE(Preferences::GetText(provider.preference), "");
    EXPECT_TRUE(LinkedAccount::Find(provider.type)->IsLoggedIn());
    const bool isRewarded = SimplePopupController::Instance()->connectRewards->IsActive();
    EXPECT_EQ(isRewarded, provider.type != LoginType::GPGS);
    EXPECT_EQ(gems(), before + (isRewarded ? 25 : 0)) << "what the popup promises";
    if (isRewarded) SimplePopupController::Instance()->OnCloseConnectReward();

    SignIn(provider); // it belongs to this game now
    EXPECT_EQ(server.CountRequests(kConnect), 1);
    EXPECT_TRUE(IsAtHome());

    server.Change({{"links", ValueMap()}});
    GiveAnotherGameTo(provider);
    SignIn(provider);
    Keep("Device");
    EXPECT_EQ(server.LastRequest(kRemap)["connect_id"], provider.identity);
    EXPECT_TRUE(server.Player()["links"].Contains(provider.identity));
    EXPECT_EQ(PlayerId(), "player-1");
    EXPECT_EQ(server.CountRequests("account/gcAuth/"), 1);
}

TEST_P(EachProvider, TheOtherGameTakesOverOnlyWhenTheServerAgrees)
{
    const std::string device = Preferences::GetText(kDeviceId);
    NorvaneServiceFactory::GetService<AdvertisingIdProvider>()->AdvertisingId = "advertised";
    GiveAnotherGameTo(provider);
    server.Fail(kTrust, Fault::WithStatus(503), 1);
    SignIn(provider);
    Keep("Account");
    ASSERT_TRUE(ShowsPopup("!!R411_SIGN_IN_NOT_SUCCESS_BODY"));
    AnswerPopup();
    ASSERT_TRUE(ReachesHome());
    EXPECT_EQ(Preferences::GetText(kDeviceId), device);
    if (provider.type != LoginType::APPLE) EXPECT_EQ(Preferences::GetText(provider.preference), "");

    SignIn(provider);
    Keep("Account");
    ASSERT_TRUE(ComesBackToHome());
    EXPECT_EQ(server.LastRequest(kTrust)["provider_token"], provider.token);
    EXPECT_EQ(server.LastRequest(kTrust).Contains("ads_id"), provider.type == LoginType::GPGS);
    EXPECT_EQ(PlayerId(), "player-2");
    EXPECT_NE(Preferences::GetText(kDeviceId), device);
    EXPECT_EQ(Files::Read(Files::Join(Files::PersistentFolder(), kDeviceId)), Preferences::GetText(kDeviceId));
    EXPECT_EQ(Session().GetLinkID(provider.type), provider.identity);
}

// The server thanks once, and says so again when its answer was lost: at once, or when the player tries again.
TEST_F(LinkedAccountTest, TheThanksForALinkSurviveLostAnswers)
{
    BeginAtHome();
    const auto gems = [] { return PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"); };
    const auto isThanked = [] { return SimplePopupController::Instance()->connectRewards->IsActive(); };
    const auto before = gems();
    server.Fail(kConnect, Fault::Cut, 2);
    SignIn(kNorvane);
    Seconds(3);
    if (!isThanked()) SignIn(kNorvane);
    if (!isThanked()) SignIn(kNorvane);
    EXPECT_TRUE(isThanked());
    EXPECT_TRUE(LinkedAccount::Find(LoginType::NORVANEID)->IsLoggedIn());
    EXPECT_EQ(gems(), before + 25);
}

TEST_F(LinkedAccountTest, ARestoreClonesTheGameServicesAndSignsTheOthersOut)
{
    BeginAtHome();
    Preferences::SetText(kGameCenterId, "gpgs_3");
    Preferences::SetText(kFacebookId, "8");
    GiveAnotherGameTo(kNorvane);
    PlayerInfoScript::Player().UsingFacebook = true;
    SignIn(kNorvane);
    const int saves = server.CountRequests(kSave);
    Keep("Account");
    ASSERT_TRUE(ComesBackToHome());
    EXPECT_GT(server.CountRequests(kSave), saves);
    EXPECT_FALSE(PlayerInfoScript::Player().UsingFacebook);
    EXPECT_EQ(server.CountRequests(kTrust), 0);
    EXPECT_EQ(server.LastRequest("account/cloneAuth/")["origin_connect_id"], kNorvane.identity);
    EXPECT_EQ(server.LastRequest("account/cloneAuth/")["clone_connect_id"], "gpgs_3");
    EXPECT_FALSE(LKFacebookManager::Instance()->IsLoggedIn());
    EXPECT_EQ(PlayerId(), "player-2");
}

TEST_F(LinkedAccountTest, LinksAreTakenBack)
{
    server.Change({{"link_rewarded", true}});
    BeginAtHome();
    int done = 0;
    AppleSignInManager::Instance()->Unlink([&] { done++; }); // there is nothing to unlink, and no call back
    NorvaneIDManager::Instance()->Unlink();
    for (const Provider* provider : {&kFacebook, &kApple, &kNorvane, &kGames}) SignIn(*provider);
    EXPECT_EQ(server.Player()["links"].size(), 4u);
    EXPECT_EQ(server.CountRequests(kDisconnect), 0);
    EXPECT_EQ(server.CountRequests("account/preAuth/"), 1); // Apple's start has not started the game again
    EXPECT_EQ(ZQXFacebookManager::FbEmail(), "robin@example.org");
    EXPECT_TRUE(PlayerInfoScript::Player().UsingAppleSignIn);

    LKFacebookManager::Instance()->Unlink([&] { done++; });
    AppleSignInManager::Instance()->Unlink([&] { done++; });
    Seconds(0.3);
    LKGameCenterManager::Instance()->UnlinkGameCenter([&] { done++; });
    Seconds(0.3);
    EXPECT_EQ(done, 3);
    EXPECT_EQ(server.LastRequest(kDisconnect)["type"], "5");
    EXPECT_FALSE(LKFacebookManager::Instance()->IsLoggedIn() || AppleSignInManager::Instance()->IsLoggedIn());

    EXPECT_EQ(Credentials::Get("norvane_sign_in_user_id"), "access");
    NorvaneIDManager::Instance()->Unlink();
    ASSERT_TRUE(ComesBackToHome());
    EXPECT_EQ(server.Player()["links"].size(), 0u);
    EXPECT_FALSE(Credentials::Get("norvane_sign_in_user_id") || Preferences::Has(kNorvaneId));
}

TEST_F(LinkedAccountTest, AppleIsLeftOnceWhenTheServerHasLostTheLink)
{
    server.Change({{"link_rewarded", true}});
    BeginAtHome();
    SignIn(kApple);
    server.Change({{"links", ValueMap()}});
    const int checks = server.CountRequests("account/checkAuth/");
    for (int time = 0; time < 2; time++) {
        AppleSignInManager::Instance()->CheckLinkedAccount();
        Seconds(0.3);
    }
    EXPECT_FALSE(AppleSignInManager::Instance()->IsLoggedIn());
    EXPECT_EQ(server.CountRequests("account/checkAuth/"), checks + 1);
}

TEST_F(LinkedAccountTest, FailedSignInsAreToldWhereThatHelps)
{
    BeginAtHome();
    AccountLogin::Answer& answer = Services::Get().apple.answer;
    const AccountLogin::Answer good = std::exchange(answer, {.error = "cancelled"});
    SignIn(kApple);
    EXPECT_FALSE(IsAsked());

    answer.error = "net::ERR_INTERNET_DISCONNECTED";
    SignIn(kApple);
    ASSERT_TRUE(ShowsPopup("!!WARNING_CONNECTIONERROR_DESC"));
    answer = good;
    server.Fail(kConnect, Fault::WithStatus(409), 2);
    AnswerPopup(); // tries again
    ASSERT_TRUE(ShowsPopup("!!R411_SIGN_IN_NOT_SUCCESS_BODY"));
    Seconds(0.5);
    SimplePopupController::Instance()->OnClickClose();
    Seconds(0.5);
    EXPECT_FALSE(AppleSignInManager::Instance()->IsLoggedIn());

    server.Fail(kConnect, Fault::WithStatus(409), 2);
    SignIn(kNorvane);
    for (const char* press : {"Ok", "Close"}) {
        ASSERT_TRUE(ShowsPopup("!!R411_SIGN_IN_NOT_SUCCESS_BODY"));
        EXPECT_FALSE(NorvaneIDManager::Instance()->IsLoggedIn()) << "the settings would show it as linked";
        Press(press);
        Seconds(0.5);
    }
    EXPECT_FALSE(IsAsked());
    EXPECT_FALSE(Credentials::Get("norvane_sign_in_user_id"));
}

// Until the server has agreed, nothing has changed. The player hears of it, and can try again.
TEST_F(LinkedAccountTest, EachRefusedStepIsToldAndCanBeTriedAgain)
{
    server.Change({{"link_rewarded", true}});
    BeginAtHome();
    const auto tryAgain = [&] {
        ASSERT_TRUE(ShowsPopup("!!R411_SIGN_IN_NOT_SUCCESS_BODY"));
        Press("Ok");
        Seconds(0.5);
    };
    server.Fail("account/checkAuth/", Fault::WithStatus(503), 1);
    SignIn(kNorvane);
    tryAgain();
    EXPECT_TRUE(server.Player()["links"].Contains(kNorvane.identity));

    server.Change({{"links", ValueMap()}});
    GiveAnotherGameTo(kNorvane);
    server.Fail(kRemap, Fault::WithStatus(503), 1);
    SignIn(kNorvane);
    Keep("Device");
    tryAgain();
    EXPECT_TRUE(server.Player()["links"].Contains(kNorvane.identity));

    server.Fail(kDisconnect, Fault::WithStatus(503), 1);
    NorvaneIDManager::Instance()->Unlink();
    ASSERT_TRUE(ShowsPopup("!!R411_SIGN_IN_NOT_SUCCESS_BODY"));
    EXPECT_TRUE(NorvaneIDManager::Instance()->IsLoggedIn());
    Press("Ok");
    ASSERT_TRUE(ComesBackToHome());
    EXPECT_FALSE(server.Player()["links"].Contains(kNorvane.identity));
    EXPECT_FALSE(NorvaneIDManager::Instance()->IsLoggedIn());
}

TEST_F(LinkedAccountTest, ADeviceWithoutTheServicesSaysSo)
{
    Services::Reset();
    BeginAtHome();
    for (const Provider* provider : {&kFacebook, &kApple}) {
        SignIn(*provider);
        ASSERT_TRUE(ShowsPopup("!!SIGN_IN_UNAVAILABLE_BODY"));
        AnswerPopup();
    }
    LKGameCenterManager::Instance()->ShowAchievementsUI();
    EXPECT_TRUE(ShowsPopup("!!ACHIEVEMENTS_NOT_LOGGED_IN_BODY", 1));
}

TEST_F(LinkedAccountTest, ALogoutFromAnotherThreadWaitsForTheNextFrame)
{
    server.Change({{"link_rewarded", true}});
    BeginAtHome();
    for (const Provider* provider : {&kFacebook, &kApple, &kNorvane}) {
        SignIn(*provider);
        std::thread(&LinkedAccount::Logout, LinkedAccount::Find(provider->type)).join();
        EXPECT_NE(Preferences::GetText(provider->preference), "");
        Frames(1);
        EXPECT_EQ(Preferences::GetText(provider->preference), "");
    }
}

TEST_P(EachProvider, ARefusedRemapForgetsTheIdentity)
{
    GiveAnotherGameTo(provider);
    server.Fail(kRemap, Fault::WithStatus(409), 1);
    SignIn(provider);
    Keep("Device");
    EXPECT_EQ(server.CountRequests(kRemap), 1);
    EXPECT_EQ(Preferences::Has(provider.preference), provider.type == LoginType::APPLE); // its key does not decide a login
    if (provider.type == LoginType::GPGS) return;
    Press("Ok");
    Seconds(0.5);
    EXPECT_TRUE(LinkedAccount::Find(provider.type)->IsLoggedIn()) << "the second try has worked";
}

// ---- The screens

// Each of them, in each language.
class SignInLook : public LinkedAccountTest, public testing::WithParamInterface<SystemLanguage> {
protected:
    SignInLook()
    {
        Device::Facts().language = GetParam();
        Language::Restart();
    }
    ~SignInLook()
    {
        Device::Facts().language = SystemLanguage::English;
        Language::Restart();
    }
    void Look(const std::string& name)
    {
        Seconds(0.5);
        ExpectLegible(*this, name);
    }
};
INSTANTIATE_TEST_SUITE_P(LinkedAccountTest, SignInLook, testing::Values(SystemLanguage::English, SystemLanguage::German));

TEST_P(SignInLook, OnANewDevice)
{
    server.Change({{"beginner", true}});
    Begin();
    ASSERT_TRUE(ShowsScreen(CheckNewPlayerManager_R49::kShortName));
    Look("question");
    MiscParams::Instance().ActiveNorvaneID = true;
    Press("Second");
    ASSERT_TRUE(ShowsScreen(CheckLoginManager_R49::kShortName));
    Look("chooser");
    Press("First");
    ASSERT_TRUE(ShowsScreen(LoginAccountNotFound_R49::kShortName));
    Look("not_found");
}

TEST_P(SignInLook, OnARefusedDevice)
{
    Services::Reset();
    server.Change({{"distrusts_device", true}});
    Begin();
    ASSERT_TRUE(ShowsScreen(CheckLoginManager_R43::kShortName));
    Look("refused");
    Press("First");
    ASSERT_TRUE(ShowsPopup("!!SIGN_IN_UNAVAILABLE_BODY"));
    Look("unavailable");
}

TEST_P(SignInLook, WithTwoGames)
{
    BeginAtHome();
    GiveAnotherGameTo(kFacebook);
    Press("/R34TopMenuManager/Top/Panel/Settings");
    Seconds(1);
    Press("Facebook");
    ASSERT_TRUE(ShowsScreen(UIChooseUserDataPopup::kShortName));
    Look("choice");
    Press("First");
    Look("confirmation");
}

TEST_F(LinkedAccountTest, TheChoiceShowsBothGamesAndCanBeLeft)
{
    BeginAtHome();
    GiveAnotherGameTo(kFacebook);
    SignIn(kFacebook);
    ASSERT_TRUE(ShowsScreen(UIChooseUserDataPopup::kShortName));
    const UIChooseUserDataPopup& popup = *UIManager::Instance()->GetScreen<UIChooseUserDataPopup>();
    Seconds(4); // the cards have refreshed themselves
    EXPECT_EQ(popup.serverData->txtName->GetText(), "Kim");
    EXPECT_EQ(popup.serverData->txtTalent->GetText(), "1,234");
    EXPECT_EQ(popup.serverData->txtTimePlay->GetText(), "01/02/2026");
    EXPECT_EQ(popup.deviceData->txtTalent->GetText(), Grouped(PlayerInfoScript::Resources().GetTotalTalentOfAllWrestlers()));

    Press("First");
    EXPECT_FALSE(popup.deviceData->GetObject().IsActive());
    Press("Second"); // back to the choice
    EXPECT_TRUE(popup.deviceData->GetObject().IsActive());
    App::SetPaused(true);
    App::SetPaused(false);
    EXPECT_EQ(Preferences::GetText(kFacebookId), ""); // had the game ended there, it would not log in by Facebook
    Press("Second");
    EXPECT_TRUE(ReachesHome());
    EXPECT_FALSE(Services::Get().facebook.Current());
    EXPECT_EQ(server.CountRequests(kRemap) + server.CountRequests(kTrust), 0);
}

TEST_F(LinkedAccountTest, ANewDeviceFindsNoAccountAndThenOne)
{
    server.Change({{"beginner", true}});
    Begin();
    ASSERT_TRUE(ShowsScreen(CheckNewPlayerManager_R49::kShortName));
    Press("Second");
    ASSERT_TRUE(ShowsScreen(CheckLoginManager_R49::kShortName));
    Press("Privacy notice");
    EXPECT_TRUE(Logged("content/privacy"));
    Press("First");
    ASSERT_TRUE(ShowsScreen(LoginAccountNotFound_R49::kShortName));
    EXPECT_FALSE(LKFacebookManager::Instance()->IsLoggedIn());
    EXPECT_EQ(server.CountRequests(kConnect), 0);

    GiveAnotherGameTo(kFacebook);
    server.Change({{"beginner", false}});
    Press("First");
    ASSERT_TRUE(ShowsScreen(CheckLoginManager_R49::kShortName));
    Press("First"); // no question follows: this is what the player came for
    ASSERT_TRUE(ComesBackToHome());
    EXPECT_EQ(PlayerId(), "player-2");
}

TEST_F(LinkedAccountTest, WhoFindsNoAccountCanBeginAsANewPlayer)
{
    server.Change({{"beginner", true}});
    Begin();
    ASSERT_TRUE(ShowsScreen(CheckNewPlayerManager_R49::kShortName));
    Press("Second");
    ASSERT_TRUE(ShowsScreen(CheckLoginManager_R49::kShortName));
    Press("Back");
    ASSERT_TRUE(ShowsScreen(CheckNewPlayerManager_R49::kShortName));
    Press("Second");
    ASSERT_TRUE(ShowsScreen(CheckLoginManager_R49::kShortName));
    Press("First");
    ASSERT_TRUE(ShowsScreen(LoginAccountNotFound_R49::kShortName));
    Press("Second");
    EXPECT_TRUE(Until([] { return SceneManager::GetActive().GetName() == "BattleScene_R50"; }));
    EXPECT_TRUE(Until([] { return !UIManager::Instance()->TopScreen(); }));
}

TEST_F(LinkedAccountTest, ARefusedDeviceBecomesATrustedOne)
{
    server.Change({{"distrusts_device", true}});
    Begin();
    ASSERT_TRUE(ShowsScreen(CheckLoginManager_R43::kShortName));
    Press("First");
    ASSERT_TRUE(ComesBackToHome());
    EXPECT_EQ(server.LastRequest(kTrust)["user_id"], "player-1");
    EXPECT_EQ(server.LastRequest(kTrust)["provider_token"], "access");
}

// ---- The game services

TEST_F(LinkedAccountTest, ADeviceThatHasChangedHandsAsksWhoseItIs)
{
    server.Change({{"links", ValueMap{{"gpgs_3", 6}}}});
    Preferences::SetText(kGameCenterId, "gpgs_3");
    Services::Get().games.userId = "7";
    Begin();
    ASSERT_TRUE(ShowsScreen(UIChooseUserDataPopup::kShortName));
    const std::string device = Session().deviceId;
    EXPECT_EQ(server.CountRequests(kConnect), 0);
    EXPECT_FALSE(UIManager::Instance()->GetScreen<UIChooseUserDataPopup>()->serverData->GetObject().IsActive());
    Press("Second");
    ASSERT_TRUE(ComesBackToHome());
    EXPECT_NE(server.LastRequest("account/gcAuth/")["alias"], "gpgs_3");
    EXPECT_EQ(server.LastRequest("account/gcAuth/")["player_id"], device) << "a game that is linked nowhere must not be lost";
}

// Somebody else is signed in to the device's game services. Whatever the player answers, the next starts ask no more.
struct Answer {
    const char* name;
    bool hadIdentity, hasOtherGame;
    List<const char*> presses;
    const char* player;
    bool isLinked;
};
class EachAnswer : public LinkedAccountTest, public testing::WithParamInterface<Answer> {};
INSTANTIATE_TEST_SUITE_P(LinkedAccountTest, EachAnswer,
    testing::Values(Answer{"KeepWithoutOtherGame", true, false, {"First"}, "player-1", true},
        Answer{"CancelWithoutOtherGame", true, false, {"Second"}, "player-1", false},
        Answer{"Keep", true, true, {"Device", "First", "First"}, "player-1", true},
        Answer{"TakeOver", true, true, {"Account", "First", "First"}, "player-2", true},
        Answer{"Cancel", true, true, {"Second"}, "player-1", false},
        Answer{"KeepWithoutIdentity", false, true, {"Device", "First", "First"}, "player-1", true},
        Answer{"CancelWithoutIdentity", false, true, {"Second"}, "player-1", false}),
    [](const auto& info) { return info.param.name; });

TEST_P(EachAnswer, LastsForAllStartsThatFollow)
{
    const Answer& answer = GetParam();
    if (answer.hadIdentity) {
        server.Change({{"links", ValueMap{{"gpgs_3", 6}}}});
        Preferences::SetText(kGameCenterId, "gpgs_3");
    }
    if (answer.hasOtherGame) GiveAnotherGameTo(kGames);
    Services::Get().games.userId = "7";
    Begin();
    ASSERT_TRUE(ShowsScreen(UIChooseUserDataPopup::kShortName));
    for (const char* button : answer.presses) Press(button);
    for (int start = 1; start <= 3; start++) {
        Seconds(1);
        ASSERT_TRUE(ReachesHome()) << start;
        EXPECT_EQ(PlayerId(), answer.player) << start;
        EXPECT_EQ(server.Player()["links"].Contains("gpgs_7"), answer.isLinked) << start;
        LKGameCenterManager::Instance()->Setup(); // as the settings do
        Seconds(0.5);
        EXPECT_TRUE(IsAtHome()) << start;
        BeginAgain();
    }
}

TEST_F(LinkedAccountTest, AchievementsWaitForASignInButNotForEver)
{
    BeginAtHome();
    PlatformGames& games = Services::Get().games;
    games.answers = false;
    LKGameCenterManager::Instance()->ShowAchievementsUI();
    Seconds(4);
    EXPECT_TRUE(ICWaitIndicator::Instance()->Shown());
    ASSERT_TRUE(ShowsPopup("!!ACHIEVEMENTS_NOT_LOGGED_IN_BODY"));
    EXPECT_FALSE(ICWaitIndicator::Instance()->Shown());
    AnswerPopup();

    games.answers = true;
    SignIn(kGames); // no longer by itself
    EXPECT_FALSE(LKGameCenterManager::IsSignedIn());
    LKGameCenterManager::Instance()->ShowAchievementsUI();
    Seconds(0.3);
    EXPECT_TRUE(Logged("shows achievements"));
    EXPECT_EQ(Preferences::GetInt("UsingGooglePlay"), 1);
}

// ---- Facebook

TEST_F(LinkedAccountTest, FacebookIsGivenThreeSecondsToStartAndLeftWhenTheLoginWentOtherwise)
{
    server.Change({{"link_rewarded", true}});
    BeginAtHome();
    Services::Get().facebook.starts = false;
    Preferences::SetText(kFacebookId, "8"); // but the session has logged in by the device
    LKFacebookManager::Instance()->Init();
    Seconds(2.5);
    EXPECT_EQ(ZQXFacebookManager::FbUserId(), "fb_8");
    Seconds(1);
    EXPECT_FALSE(LKFacebookManager::Instance()->IsLoggedIn());
    SignIn(kFacebook);
    EXPECT_TRUE(server.Player()["links"].Contains("fb_7"));
}

TEST(FacebookBuilds, HaveTheirOwnWayBack)
{
    EXPECT_EQ(LKFacebookManager::GetURLSchemeSuffixOf("com.larkspur.game"), "live");
    EXPECT_EQ(LKFacebookManager::GetURLSchemeSuffixOf("com.larkspur.game.iap"), "iap");
    EXPECT_EQ(LKFacebookManager::GetURLSchemeSuffixOf("com.larkspur.game.other"), "");
}

TEST(FacebookPortraits, ComeThreeAtATimeAndTheLastHundredStay)
{
    Game game;
    const auto pathOf = [](int id) { return "content/portraits/" + std::to_string(id) + "/picture"; };
    const std::string picture = Texture(2, 2).EncodePng();
    for (int id = 0; id <= 100; id++) game.server.Serve(pathOf(id), picture);
    ZQXFacebookPortraitManager& portraits = *ZQXFacebookPortraitManager::Instance();
    int arrived = 0;
    std::string error;
    const auto load = [&](int id, bool unloadOldest = true) {
        const auto done = [&](const Ptr<Texture>& portrait, const std::string& failure) {
            arrived += bool(portrait);
            error = failure;
        };
        portraits.LoadPortrait(std::to_string(id), done, unloadOldest);
    };

    game.server.Fail("content/portraits", Fault::NoReply, 3);
    for (int id = 0; id < 4; id++) load(id);
    game.Frames(10);
    EXPECT_EQ(game.server.CountRequests(pathOf(3)), 0);
    portraits.CancelLoad(); // gives the places back
    load(999);
    EXPECT_TRUE(game.Until([&] { return !error.empty(); }));

    for (int id = 0; id < 100; id++) {
        load(id);
        ASSERT_TRUE(game.Until([&] { return arrived == id + 1; }));
    }
    load(100, false);
    EXPECT_EQ(error, "portrait cache is full");
    load(0); // at once, and 1 is the oldest now
    EXPECT_EQ(arrived, 101);
    load(100);
    ASSERT_TRUE(game.Until([&] { return arrived == 102; }));
    load(0);
    load(1);
    EXPECT_EQ(arrived, 103);
    portraits.CancelLoad();
}
