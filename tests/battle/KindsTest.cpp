#include "app/home/MainMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "tests/app/HomeFixture.h"

#include <chrono>
#include <thread>

// Every kind of match as a player meets it: from the preparation, fought by auto-play, through the results to the home.
class Kinds : public HomeFixture {
protected:
    Kinds()
    {
        for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
    }
    void Prepare(const std::string& questId, const char* setup)
    {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(questId);
        ASSERT_TRUE(quest);
        server.NextBattle(setup);
        PlayerInfoScript::State().SetActiveQuest(quest, quest->Chapter());
        Push("frontEnd_event");
        Settle();
    }
    // In the server's own books, which want an entry and tell the game more than the tables do.
    void PrepareInBook(const std::string& questId, const char* setup)
    {
        server.NextBattle(setup);
        const Ref<MainMenuController> home = MainMenuController::Instance();
        home->StartRoutine(home->GoToMapDirectlyAfterBattle(questId, /*openPreparation=*/true));
        ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_event"; }, 30)) << TopScreen();
        Settle();
    }
    void Begin(const std::string& name)
    {
        Picture(name + "-1-preparation");
        Press("Foot/Buttons/Fight");
        ASSERT_TRUE(Until([] { return LKGame_R50::Instance() && BattleConnectionManager_R50::Instance()->IsBattleRunning(); }, 60));
        Seconds(8); // a match for points begins with its rules
        Picture(name + "-2-fight");
        if (!LKGame_R50::Instance()->isAutoPlay) Press("AutoPlayUI_R58_IconButton"); // it stays on for the next match
    }
    void End(const std::string& name)
    {
        const bool isOver = Until([] { return IsShown("Bar/Big") && TextAt("Bar/Big/Label") == "Continue"; }, 400);
        Picture(name + "-3-result");
        ASSERT_TRUE(isOver);
        EXPECT_TRUE(BattleConnectionManager_R50::Instance()->HasVictoryStep());
        Press("Bar/Big");
        ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_main_menu_root"; }, 60));
        Settle();
    }
    void Fight(const std::string& questId)
    {
        SCOPED_TRACE(questId);
        Prepare(questId, R"({"seed": 7, "health": [100, 8]})");
        Begin(questId);
        End(questId);
    }
    void FightInBook(const std::string& questId)
    {
        SCOPED_TRACE(questId);
        PrepareInBook(questId, R"({"seed": 7, "health": [100, 8]})");
        if (!HasFailure()) Begin(questId);
        if (!HasFailure()) End(questId);
    }
};

TEST_F(Kinds, SLOW_AutoPlayWinsEach)
{
    // Tag team, changed gems, other gems, hardcore, survival, gauntlet, three a side, triple threat, four-way
    for (const char* quest :
        {"Q_QXN_005", "Q_HRB_001", "Q_MKT_001", "Q_MKT_004", "Q_RLW_002", "Q_RLW_006", "Q_RLW_008", "Q_STD_002", "Q_STD_006"})
        if (Fight(quest); HasFailure()) break;
}

// After each of them the game goes back to its map.
TEST_F(Kinds, SLOW_ACupCountsPoints) { FightInBook("Q_CUP_001"); }
TEST_F(Kinds, SLOW_AGrandTourCountsTheTime) { FightInBook("Q_HGL_001"); }

// The last superstar of a player gets up again for cash, once.
TEST_F(Kinds, SLOW_TheBeatenHaveALastChance)
{
    const auto cash = [] { return PlayerInfoScript::Resources().HardCurrency(); };
    const int64_t before = cash();
    Prepare("Q_HRB_005", R"({"seed": 7, "health": [3, 100]})");
    Begin("last-chance");
    ASSERT_TRUE(Until([] { return IsShown("Content/Yes"); }, 200));
    Seconds(1);
    Picture("last-chance-offer");
    Press("Content/Yes");
    ASSERT_TRUE(Until([] { return LKGame_R50::InRing(PlayerType::User)->HP() > 0; }, 20));
    Seconds(2);
    Picture("last-chance-risen");
    EXPECT_LT(cash(), before);
    ASSERT_TRUE(Until([] { return IsShown("Bar/Small") || IsShown("Bar/Big"); }, 400));
    Seconds(3);
    Picture("last-chance-result");
}

TEST_F(Kinds, SLOW_TheBossFallsToATeamAndPays)
{
    server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
    const int64_t coins = PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency");
    Press("Tabs/Fight");
    Settle();
    Press("List/Boss");
    ASSERT_TRUE(Until([] { return TopScreen() == "setup_boss_battle_popup_r53"; }, 60));
    Seconds(1.5); // until the loading screen has gone
    Picture("boss-setup");
    ASSERT_TRUE(Until([] { return LKGame_R50::Instance() && BattleConnectionManager_R50::Instance()->IsBattleRunning(); }, 60));
    Seconds(3);
    Picture("boss");
    // The companions strike by themselves, by the clock on the wall.
    const auto isOver = [] { return IsShown("Bar/Big") && TextAt("Bar/Big/Label") == "Continue"; };
    for (int wait = 0; wait < 400 && !Until(isOver, 0.2); wait++) std::this_thread::sleep_for(std::chrono::milliseconds(50));
    ASSERT_TRUE(isOver());
    Seconds(1);
    Picture("boss-result");
    Press("Bar/Big");
    EXPECT_TRUE(Until([] { return TopScreen() == "frontEnd_main_menu_root"; }, 60));
    EXPECT_GT(PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency"), coins);
}
