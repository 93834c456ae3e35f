#include "app/startup/CheckNewPlayerManager_R49.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Find.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "tests/support/Game.h"
#include "ui/SimplePopupController.h"
#include "ui/UIManager.h"

#include <filesystem>
#include <iomanip>
#include <iostream>

static bool IsAtFrontEnd() { return SceneManager::GetActive().GetName() == "FrontEndScene"; }
static bool IsAsked()
{
    return SimplePopupController::HasInstance() && SimplePopupController::Instance()->GetPopupPriority() != SimplePopupController::PopupPriority::None;
}

TEST(StartUp, BringsTheTablesAndThenOnlyAsksForThem)
{
    Game game("SpindleStartUpScene");
    ASSERT_TRUE(game.Until(IsAtFrontEnd)) << SpindleStartUpScene::GetAllUnfinishLoadingState();
    EXPECT_TRUE(SpindleStartUpScene::IsReady());
    const int downloads = game.server.CountRequests("content/blueprints/Default.zip");
    EXPECT_EQ(downloads, 1);

    SpindleStartUpScene::Instance()->ReloadGame();
    game.Frames(5);
    EXPECT_FALSE(IsAtFrontEnd());
    ASSERT_TRUE(game.Until(IsAtFrontEnd)) << SpindleStartUpScene::GetAllUnfinishLoadingState();
    EXPECT_EQ(game.server.CountRequests("content/blueprints/Default.zip"), downloads);
    EXPECT_TRUE(game.server.Complaints().empty()) << game.server.Complaints()[0];
}

TEST(StartUp, ANewPlayerIsAskedAndThenFights)
{
    Game game;
    game.server.player.Set("beginner", true);
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(game.Until([] { return bool(UIManager::Instance() && UIManager::Instance()->GetScreen<CheckNewPlayerManager_R49>()); }));
    game.Press("First");
    EXPECT_TRUE(game.Until([] { return SceneManager::GetActive().GetName() == "BattleScene_R50"; }));

    // A start in between asks no more.
    SpindleStartUpScene::Instance()->ReloadGame();
    game.Frames(5);
    EXPECT_TRUE(game.Until([] { return SceneManager::GetActive().GetName() == "BattleScene_R50"; }));
}

TEST(StartUp, SaysThatNothingCanBeSaved)
{
    Game game;
    Preferences::SetText("lastClientVersion", ""); // else the first thing a start does is to clear the folder
    const std::string folder = SpindleLoadingUtils::GetContentFolder();
    Files::Write(folder, "in the way");
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(game.Until(IsAsked));
    EXPECT_EQ(SimplePopupController::Instance()->Body->GetText(), ZQXLocalization::Get("!!ERROR_LOADING_ASSETS_BODY_NO_SPACE"));
    Files::Delete(folder);
    game.Press("Ok");
    EXPECT_TRUE(game.Until(IsAtFrontEnd)) << SpindleStartUpScene::GetAllUnfinishLoadingState();
}

// Whatever happens to a request of the start, the game arrives, or asks the player something whose answer helps.
TEST(StartUp, SLOW_ArrivesOrAsksAfterEveryFault)
{
    static const char* const kRequests[] = {
        "content/version.json", "account/preAuth/", "account/gcAuth/", "account/checkAuth/", "ic_blueprint/get_blueprints_zip_url/", "content/blueprints/Default.zip",
        "content/blueprints/localization_EN.zip", "ic_multiplayer/multiplayer_game/", "lk_userdata/get_user_data_r43/", "ic_multiplayer/settings/", "ic_multiplayer/gates/"};
    const std::pair<const char*, Fault> kFaults[] = {{"no reply", Fault::NoReply}, {"closed", Fault::Closed}, {"cut", Fault::Cut},
        {"404", Fault::WithStatus(404)}, {"500", Fault::WithStatus(500)}, {"503", Fault::WithStatus(503)}, {"late", Fault::After(5000)},
        {"garbage", Fault::Raw("HTTP/1.1 200 OK\r\nContent-Length: 7\r\n\r\n{\"a\":[}")}};

    std::cout << std::left << std::setw(40) << "request";
    for (const auto& [name, fault] : kFaults) std::cout << std::setw(10) << name;
    std::cout << std::endl;
    for (const char* request : kRequests) {
        std::cout << std::setw(40) << request;
        for (const auto& [name, fault] : kFaults) {
            SCOPED_TRACE(std::string(request) + ", " + name);
            Game game;
            game.server.Fail(request, fault);
            SceneManager::Load("SpindleStartUpScene");
            bool arrives = game.Until([] { return IsAtFrontEnd() || IsAsked(); }, 100);
            const bool isAsked = !IsAtFrontEnd();
            if (arrives && isAsked) {
                game.server.Heal();
                game.Press("Ok");
                arrives = game.Until(IsAtFrontEnd, 100);
            }
            EXPECT_TRUE(arrives) << SpindleStartUpScene::GetAllUnfinishLoadingState();
            std::cout << std::setw(10) << (!arrives ? "STANDS" : isAsked ? "asks" : "arrives") << std::flush;
        }
        std::cout << std::endl;
    }
}

TEST(StartUp, SLOW_FiftyReloadsLeaveNothingBehind)
{
    Game game("SpindleStartUpScene");
    ASSERT_TRUE(game.Until(IsAtFrontEnd));
    auto countFiles = [] { return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {}); };
    int objects = 0;
    long files = 0;
    for (int i = 0; i < 50; i++) {
        SpindleStartUpScene::Instance()->ReloadGame();
        game.Frames(i); // and once more from every point of the start
        SpindleStartUpScene::Instance()->ReloadGame();
        game.Frames(5);
        ASSERT_TRUE(game.Until(IsAtFrontEnd)) << i << ": " << SpindleStartUpScene::GetAllUnfinishLoadingState();
        game.Frames(30);
        if (i == 1) {
            objects = FindEveryObject().Count();
            files = countFiles();
        }
    }
    EXPECT_EQ(FindEveryObject().Count(), objects);
    EXPECT_LE(countFiles(), files + 5); // connections close a moment later
}
