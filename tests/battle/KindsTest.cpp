#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "tests/app/HomeFixture.h"

// Every kind of match as a player meets it: from the preparation, fought by auto-play, through the results to the home.
class Kinds : public HomeFixture {
protected:
    Kinds()
    {
        for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
    }
    void Fight(const std::string& questId)
    {
        SCOPED_TRACE(questId);
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(questId);
        ASSERT_TRUE(quest);
        server.NextBattle(R"({"seed": 7, "health": [100, 8]})");
        PlayerInfoScript::State().SetActiveQuest(quest, quest->Chapter());
        Push("frontEnd_event");
        Settle();
        Picture(questId + "-1-preparation");
        Press("Foot/Buttons/Fight");
        ASSERT_TRUE(Until([] { return LKGame_R50::Instance() && BattleConnectionManager_R50::Instance()->IsBattleRunning(); }, 60));
        Seconds(4);
        Picture(questId + "-2-fight");
        if (!LKGame_R50::Instance()->isAutoPlay) Press("AutoPlayUI_R58_IconButton"); // it stays on for the next match
        ASSERT_TRUE(Until([this] { return IsShown("Bar/Big") && TextAt("Bar/Big/Label") == "Continue"; }, 400));
        EXPECT_TRUE(BattleConnectionManager_R50::Instance()->HasVictoryStep());
        Press("Bar/Big");
        ASSERT_TRUE(Until([this] { return TopScreen() == "frontEnd_main_menu_root"; }, 60));
        Settle();
    }
};

TEST_F(Kinds, SLOW_AutoPlayWinsEach)
{
    // Tag team, changed gems, other gems, hardcore, survival, gauntlet, three a side, triple threat, four-way
    for (const char* quest :
        {"Q_QXN_005", "Q_HRB_001", "Q_MKT_001", "Q_MKT_004", "Q_RLW_002", "Q_RLW_006", "Q_RLW_008", "Q_STD_002", "Q_STD_006"})
        if (Fight(quest); HasFailure()) break;
}

TEST_F(Kinds, SLOW_TheBossFallsToATeamAndPays)
{
    server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
    const int64_t coins = PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency");
    Press("Tabs/Fight");
    Settle();
    Press("List/Boss");
    ASSERT_TRUE(Until([] { return LKGame_R50::Instance() && BattleConnectionManager_R50::Instance()->IsBattleRunning(); }, 60));
    Seconds(3);
    Picture("boss");
    // The companions strike by themselves.
    ASSERT_TRUE(Until([this] { return IsShown("Bar/Big") && TextAt("Bar/Big/Label") == "Continue"; }, 100));
    Seconds(1);
    Picture("boss-result");
    Press("Bar/Big");
    EXPECT_TRUE(Until([this] { return TopScreen() == "frontEnd_main_menu_root"; }, 60));
    EXPECT_GT(PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency"), coins);
}
