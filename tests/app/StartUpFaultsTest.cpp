// Whatever goes wrong, the game arrives at the home or tells the player something whose button helps.

#include "app/profile/PlayerRequests.h"
#include "app/startup/GotoFrontEnd.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "data/DataManager.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Canvas.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "tests/app/StartFixture.h"
#include "tests/support/Holdings.h"
#include "tests/support/Spoil.h"

#include <cstdio>
#include <filesystem>

static constexpr int kForGood = 1'000'000; // times that a fault strikes

TEST_F(StartTest, AServerThatIsAwayIsWaitedFor)
{
    server.ShutDown();
    Begin();
    ASSERT_TRUE(Until(IsAsked));
    Picture("unreachable");
    AnswerPopup(); // in vain
    ASSERT_TRUE(Until(IsAsked));
    server.Restart();
    AnswerPopup();
    EXPECT_TRUE(ReachesHome());
}

TEST_F(StartTest, AServerThatRestartsDuringTheStartCostsOnePress)
{
    Begin();
    ASSERT_TRUE(Until([] { return SpindleStartUpScene::HasAll(SpindleStartUpScene::LoadingState::LoginDone); }));
    server.Restart();
    ASSERT_TRUE(ShowsPopup("!!SESSION_UNAUTHORIZED_ERROR"));
    Picture("restarted_at_start");
    AnswerPopup();
    EXPECT_TRUE(ReachesHome());
}

TEST_F(StartedTest, AServerThatRestartsAtTheHomeIsToldAndLoggedInToAgain)
{
    server.ShutDown();
    Multiplayer::ExecuteWithBlocking(ICMPMessageType::GET_ALL_WRESTLERS, Multiplayer::GetWrestlers());
    Clock::StepBy(0.25);
    ASSERT_TRUE(Until(IsAsked, 100));
    Picture("away_at_home");

    server.Restart();
    AnswerPopup();
    ASSERT_TRUE(ShowsPopup("!!SESSION_UNAUTHORIZED_ERROR", 60));
    Picture("restarted_at_home");
    AnswerPopup();
    EXPECT_TRUE(ComesBackToHome());
}

TEST_F(StartTest, WrongSettingsAreNamedAndReadAgain)
{
    const std::string folder = Files::TemporaryFolder() + "/settings";
    const auto with = [&](const char* file, const char* key, const char* value) {
        const Value settings = Json::Parse(server.Settings(file));
        settings.Set(key, value);
        return Json::Write(settings);
    };
    const struct {
        const char* file;
        std::string content;
        const char* named;
    } kMistakes[] = {
        {"server_settings.json", "{\"server_url\": ", "server_settings.json is no JSON"},
        {"server_settings.json", with("server_settings.json", "server_url", "somewhere"), "\"server_url\" is no address"},
        {"asset_bundle_settings.json", "{}", "\"asset_bundle_url\" is no address"},
        {"global_settings.json", "{}", "save_interval"},
        {"server_settings.json", with("server_settings.json", "client_key", "d3Jvbmc="), "client_key"},
    };
    for (const auto& [file, content, named] : kMistakes) {
        server.WriteSettings(folder);
        Files::Write(folder + "/" + file, content);
        if (IsAsked()) AnswerPopup();
        else Begin();
        ASSERT_TRUE(ShowsPopup("!!START_SETTINGS_BODY")) << named;
        EXPECT_NE(PopupBody().find(named), std::string::npos) << PopupBody();
    }
    Picture("wrong_settings");
    server.WriteSettings(folder);
    AnswerPopup();
    EXPECT_TRUE(ReachesHome());
}

TEST_F(StartTest, AFolderThatTakesNothingIsNamed)
{
    Preferences::SetText("lastClientVersion", ""); // else the first thing a start does is to clear the folder
    const std::string folder = SpindleLoadingUtils::GetPersistentAssetPath();
    Files::Write(folder, "in the way"); // rights would not hinder a test that runs as root
    Begin();
    ASSERT_TRUE(ShowsPopup("!!START_READ_ONLY_BODY"));
    EXPECT_NE(PopupBody().find(Files::PersistentFolder()), std::string::npos);
    Picture("read_only");
    Files::Delete(folder);
    AnswerPopup();
    EXPECT_TRUE(ReachesHome());
}

TEST_F(StartTest, AFullDiskIsSaid)
{
    // The download that the first attempt has begun goes on in a file that takes no byte.
    server.Fail(kTables, Fault::CutAfter(100), 1);
    server.Fail(kTables, Fault::WithStatus(503), 1);
    Begin();
    ASSERT_TRUE(Until(IsAsked));
    const std::string part = Files::Find(SpindleLoadingUtils::GetPersistentAssetPath(), "blueprints.zip.*.part")[0];
    Files::Delete(part);
    std::filesystem::create_symlink("/dev/full", part);
    AnswerPopup();
    ASSERT_TRUE(ShowsPopup("!!ERROR_LOADING_ASSETS_BODY_NO_SPACE"));
    Picture("disk_full");
    std::filesystem::remove(part);
    AnswerPopup();
    EXPECT_TRUE(ReachesHome());
}

// ---- Every request under every fault

namespace {

struct StartRequest {
    std::string path;
    int number;         // among those to this path, from 0
    std::string answer; // a good one, if it is JSON
};

std::string GoodAnswer(const LocalServer& server, const std::string& path)
{
    const Request request = server.LastRequestAsSent(path);
    const Answer* answer = FindAnswer(request.method, path);
    if (!answer) return "";
    static const SampleContent content;
    Call call(request, server.Player(), content);
    answer->Run(call);
    call.Finish();
    return Json::Parse(call.reply.body).IsMap() ? call.reply.body : "";
}

// As a first start without faults sends them, up to the moment at which the front end shows.
List<StartRequest> RecordRequests()
{
    Start game;
    game.Begin();
    EXPECT_TRUE(game.ReachesFrontEnd(10));
    List<StartRequest> requests;
    for (const std::string& path : game.server.RequestedPaths())
        for (int number = 0; number < game.server.CountRequests(path); number++)
            requests.Add({path, number, path.starts_with("content/") ? "" : GoodAnswer(game.server, path)});
    return requests;
}

Fault Body(const std::string& body)
{
    return Fault::Raw("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
}

// The fault stays until the player has been asked.
const char* OutcomeOf(const StartRequest& request, const Fault& fault, bool isHostile = false)
{
    Start game;
    game.comparesPurse = false; // one request never gets its answer
    if (isHostile) {
        game.ExpectError(""); // a word in the log for what cannot be read
        LogError("From here on the server is hostile.");
    }
    Clock::StepBy(0.25); // long frames pass the time-outs quickly
    if (request.number > 0) game.server.Fail(request.path, Fault::After(0), request.number);
    game.server.Fail(request.path, fault, kForGood);
    game.Begin();
    const auto isOver = [] { return Start::IsAtHome() || Start::IsAsked(); };
    if (!game.Until(isOver, 200)) return ADD_FAILURE() << game.ReachesHome(0).message(), "STANDS";
    if (!Start::IsAsked()) return "home";

    game.server.Heal();
    for (int presses = 0; presses < 3 && Start::IsAsked(); presses++) {
        game.AnswerPopup();
        game.Until(isOver, 200);
    }
    if (!Start::IsAtHome()) return ADD_FAILURE() << game.ReachesHome(0).message(), "NO HELP";
    return "asks";
}

}

// The requests are dealt out in shares, which can run side by side.
static constexpr int kShares = 6;
class StartFaults : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Share, StartFaults, testing::Range(0, kShares));

TEST_P(StartFaults, SLOW_EveryRequestUnderEveryFault)
{
    const std::pair<const char*, Fault> kFaults[] = {{"no reply", Fault::NoReply}, {"closed", Fault::Closed}, {"cut", Fault::Cut},
        {"late", Fault::After(5000)}, {"401", Fault::WithStatus(401)}, {"404", Fault::WithStatus(404)}, {"500", Fault::WithStatus(500)},
        {"garbage", Body("{\"a\":[}")}, {"empty", Body("{}")}};

    const std::pair<Spoilt, const char*> kHostile[] = {{Spoilt::Types, "types"}, {Spoilt::Huge, "huge"}, {Spoilt::Missing, "missing"}};

    std::printf("%-75s", "request");
    for (const auto& [name, fault] : kFaults) std::printf("%-9s", name);
    for (const auto& [how, name] : kHostile) std::printf("%-9s", name);
    for (const StartRequest& request : RecordRequests()) {
        if (std::hash<std::string>()(request.path) % kShares != size_t(GetParam())) continue;
        const std::string name = request.path + (request.number > 0 ? " #" + std::to_string(request.number + 1) : "");
        std::string line;
        for (const auto& [faultName, fault] : kFaults) {
            SCOPED_TRACE(name + ", " + faultName);
            line += OutcomeOf(request, fault);
            line.resize((line.size() / 9 + 1) * 9, ' ');
        }
        for (const auto& [how, howName] : kHostile) {
            SCOPED_TRACE(name + ", " + howName);
            line += request.answer.empty() ? "-" : OutcomeOf(request, Body(SpoilReply(request.answer, how)), true);
            line.resize((line.size() / 9 + 1) * 9, ' ');
        }
        std::printf("\n%-75s%s", name.c_str(), line.c_str());
        std::fflush(stdout);
    }
    std::printf("\nhome: arrives by itself; asks: shows a popup, and arrives after its button\n");
}

// With tables and texts on the device the steps run side by side, and any of them may be the last.
TEST_F(StartedTest, SLOW_ALaterStartIsCompleteWhicheverAnswerComesLast)
{
    const char* const kGates = "ic_multiplayer/gates/";
    const std::vector<std::string> paths = server.RequestedPaths();
    Clock::StepBy(0.1);
    for (const std::string& path : paths) {
        if (path.starts_with("content/") && !path.ends_with(".json")) continue; // zips and bundles are not asked for again
        SCOPED_TRACE(path);
        const int gates = server.CountRequests(kGates);
        server.Fail(path, Fault::After(3000), 2);
        ASSERT_TRUE(ReloadsToHome());
        EXPECT_GT(server.CountRequests(kGates), gates);
        EXPECT_FALSE(StartUp().ShouldForceUpdateOffers);
        server.Heal();
    }
    EXPECT_EQ(server.Complaints(), std::vector<std::string>());
}

TEST_F(StartedTest, NoLoaderHidesWhatItMakes)
{
    int loaders = 0;
    for (const Ref<SceneObject>& object : FindEveryObject()) {
        if (!object->GetName().ends_with("Loader")) continue;
        loaders++;
        const Ref<Canvas> canvas = object->GetComponentAbove<Canvas>(Inactive::Include);
        EXPECT_TRUE(!canvas || canvas->IsComponentRunning()) << object->GetPath();
    }
    EXPECT_GT(loaders, 0);
}

// ---- Reloads

TEST_F(StartedTest, SLOW_FiftyReloadsFromAnywhereLeaveNothingBehind)
{
    // Each leads somewhere and stops so many frames on the way.
    const std::function<void()> kWays[] = {
        [] { StartUp().ReloadGame(); },
        [] { SceneFlowManager::LoadBattleScene(); },
        [] { GotoFrontEnd::To(SceneFlowManager::ReturnLocation::MainMenu); },
    };
    Clock::StepBy(0.05);
    const auto reloadAfter = [&](int way, int frames) {
        kWays[way]();
        Frames(frames);
        ASSERT_TRUE(ReloadsToHome()) << "way " << way << ", frame " << frames;
    };
    const auto measure = [&] {
        Seconds(20); // what a battle was still loading when it was left is closed in its turn
        return Holdings();
    };
    // What is made once must be there before we count.
    for (int i = 0; i < 15 && !HasFatalFailure(); i++) reloadAfter(i % 3, 50);
    const auto reloadFromEverywhere = [&] {
        for (int i = 0; i < 50 && !HasFatalFailure(); i++) reloadAfter(i % 2 ? 1 + i / 2 % 2 : 0, i % 2 ? i / 2 + 8 : i / 2);
    };
    const Holdings before = measure();
    reloadFromEverywhere();
    const Holdings after = measure();

    before.Print("before");
    after.Print("after 50 reloads");
    after.ExpectNoMoreThan(before);
}
