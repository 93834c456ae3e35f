#include "tests/app/HomeFixture.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "core/Language.h"
#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "tests/support/BossPractice.h"
#include "tests/support/Picture.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenCheck.h"
#include "ui/stack/UIManager.h"

#include <iostream>

// The page of events introduces the tours with points to whoever has not been there yet.
static void KnowEvents() { Preferences::SetInt("ViewedStipulationTutorial", 1); }

HomeFixture::HomeFixture(const Value& player) : Game("front end", player)
{
    KnowEvents();
    EXPECT_TRUE(Reaches("frontEnd_main_menu_root")) << "The home does not come.";
    Settle();
}

HomeFixture::HomeFixture(SystemLanguage language, int hoursAhead)
{
    KnowEvents();
    server.GoAhead(hoursAhead);
    if (hoursAhead == 24) server.Change({{"hears_makers_from", 0}});
    Device::Facts().language = language;
    Language::Restart();
    SceneManager::Load("SpindleStartUpScene");
    EXPECT_TRUE(Until([] { return MainMenuStackRoot::isTop(); }, 60)) << "The home does not come.";
    Settle();
}

HomeFixture::~HomeFixture()
{
    if (std::exchange(Device::Facts().language, SystemLanguage::English) != SystemLanguage::English) Language::Restart();
}

void HomeControls::Settle()
{
    Frames(2);
    UIManager& stack = *UIManager::Instance();
    EXPECT_TRUE(Until([&] { return stack.IsIdle() && !InputLock::IsLocked(); })) << TopScreen();
    Seconds(0.5);
}

void HomeControls::Tap(std::string_view path)
{
    Press(path);
    Settle();
}

void HomeControls::PressKey(Key key)
{
    Until([] { return !ReadingPause::IsOn(); });
    Input::KeyDown(key);
    Frames(1);
    Input::KeyUp(key);
}

void HomeControls::GoBack()
{
    PressKey(Key::Escape);
    Settle();
}

void HomeControls::Open(const std::string& shortName, ScreenInfo info)
{
    UIManager::Instance()->QueuePush(shortName, New<ScreenInfo>(std::move(info)));
    BottomMenuController::Instance()->HideBottomMenuButtons(); // as everywhere but at home
    Settle();
}

void HomeControls::WaitForLeague()
{
    EXPECT_TRUE(Until([] { return !SpindleStartUpScene::Instance()->ShouldWaitForLeagueData; }));
    Settle();
}

std::string HomeControls::TopScreen()
{
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    return top ? top->m_PrefabShortName : "";
}

testing::AssertionResult HomeControls::Reaches(std::string_view screen, double seconds)
{
    if (Until([&] { return TopScreen() == screen; }, seconds)) return testing::AssertionSuccess();
    return testing::AssertionFailure() << TopScreen() << " in place of " << screen;
}

bool HomeControls::IsShown(std::string_view path) { return bool(FindObject(path)); }

std::string HomeControls::TextAt(std::string_view path)
{
    const Ref<SceneObject> object = FindObject(path);
    return object ? object->GetComponent<Text>()->GetText() : "";
}

void HomeControls::Picture(const std::string& name)
{
    if (!ArePicturesWanted()) return;
    for (const auto& [width, height] : kScreenSizes) {
        App::SetSize(width, height);
        Frames(2);
        KeepPicture(name + std::to_string(width));
        for (const std::string& fault : FindScreenFaults()) std::cout << name << width << ": " << fault << std::endl;
    }
}

void HomeControls::WaitForBattle()
{
    EXPECT_TRUE(Until([] { return LKGame_R50::Instance() && BattleConnectionManager_R50::Instance()->IsBattleRunning(); }, 90))
        << TopScreen();
}

void HomeControls::PlayMatch()
{
    const auto isOver = [] {
        const Ref<LKGame_R50>& game = LKGame_R50::Instance();
        const Ref<BattleConnectionManager_R50> session = BattleConnectionManager_R50::Instance();
        if (!game || game->isMatchOver) return true;
        if (TopScreen() == "frontEnd_vip_loot_box_boost") UIManager::Instance()->TopScreen()->Back(); // one gem short of a box
        if (!std::exchange(game->isAutoPlay, true) && session->MayPlayForUser() && session->isFinishedProcessAllAction)
            session->SendEventMessage(UserActions::UseAutoPlay, std::string());
        return false;
    };
    ASSERT_TRUE(Until([&] { return isOver() || IsShown("Buttons/No"); }, 200));
    if (IsShown("Buttons/No")) Press("Buttons/No"); // nobody needs smelling salts
}

ValueList HomeControls::MailedPrizes(const LocalServer& server, std::string_view subject)
{
    ValueList prizes;
    for (const Value& mail : server.Player()["mail"].List())
        if (mail["subject"].Text().starts_with(subject)) prizes.AddAll(mail["custom_data"]["rewards"].List());
    return prizes;
}

void HomeControls::BeginBossBattle() { BeginBossPractice(); }

void HomeControls::MeetBoss()
{
    BeginBossBattle();
    WaitForBattle();
}

std::string HomeControls::WhereLeads(std::string_view path)
{
    Tap(path);
    if (!SimplePopupController::Instance()->IsActive()) return TopScreen();
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    return "popup";
}

void HomeSuite::SetUpTestSuite()
{
    OneGame::SetUpTestSuite();
    KnowEvents();
    EXPECT_TRUE(Reaches("frontEnd_main_menu_root")) << "The home does not come.";
    Settle();
    WaitForLeague();
}

void HomeSuite::SetUp()
{
    server.Heal();
    server.Answer(
        "lk_invasion/overall/get_invasion_state/", R"([28003, 0, {"invasion_state": "InSeason"}])"); // its toast covers the title bar
    UIToolTipController::CloseIfOpen();
    ToastController::Instance()->OnClickSkipAll();
    for (const Ref<SimplePopupController> popup = SimplePopupController::Instance(); popup->IsActive(); Settle()) popup->OnClickNo();
    if (TopScreen() != "frontEnd_main_menu_root") BottomMenuController::Instance()->BackToHomeMenu();
    if (!TutorialController::Instance()->IsBlockComplete("NewPlayerDailyMissionR42")) // a test has begun the profile anew
        TutorialDataManager::Instance().DebugCompleteAllTutorials(/*ftueOnly=*/false);
    Announce(R"([42050, 0, {"league_id": 3}])");
    Settle();
}

void HomeSuite::Announce(const std::string& message) { server.Push(Json::Parse(message)); }
