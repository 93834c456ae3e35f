#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/Preferences.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/FBLobbyManager_R53.h"
#include "factions/boss/FBLobbySocketManager.h"
#include "factions/boss/FBLobbyUI_R53.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"

#include <gmock/gmock.h>

// In the days of the battle, with a faction and a line-up.
class BossRoad : public testing::Test, public Game, public HomeControls {
public:
    BossRoad()
    {
        server.GoAhead(RunningWeeks::HoursUntil("BossEvents.Battle") + 1);
        server.player.Set("faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}});
        SceneManager::Load("SpindleStartUpScene");
        EXPECT_TRUE(ReachesFrontEnd());
        Settle();
        WaitForLeague();
        EXPECT_TRUE(Until([] { return Socket().IsConnectionAvailable(); }, 20)) << "no lobby";
        for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers)
            if (const auto style = Parse<SuperstarStyleType>(superstar->Form->SSGroup()->SuperstarStyle()))
                FBLineupManager_R53::Instance()->SetLineup(superstar, *style);
        FBLineupManager_R53::Instance()->SaveLineup();
        EXPECT_TRUE(FBLineupManager_R53::Instance()->IsPlayerSetLineUp());
    }
    static FBLobbySocketManager& Socket() { return *FBLobbySocketManager::Instance(); }
    static FBLobbyManager_R53& Rooms() { return *FBLobbyManager_R53::Instance(); }
    static FBLobbyManager_R53::Room Own() { return Rooms().GetRoomData(false); }
};

TEST_F(BossRoad, SLOW_LeadsWithMatesIntoTheBattle)
{
    Preferences::SetInt("ViewedScoutBossTutorial", 1);
    Tap("Tabs/Fight");
    Press("List/Boss");
    ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_allianceMain" && FindFirst<FBLobbyUI_R53>(); }, 20)) << TopScreen();
    Settle();
    Picture("lobby-1");
    Rooms().CreateRoom(1, PlayerInfoScript::Resources().Wrestlers[0]);
    ASSERT_TRUE(Until([] { return bool(Own()); }, 5));
    Seconds(2);
    Picture("lobby-2");
    const auto everybody = [] {
        const auto room = Own();
        if (!room || room->slotsData.Count() < 3) return false;
        for (const auto& [id, slot] : room->slotsData) {
            if (slot->isReady) continue;
            if (TFUtils::EpochTime() > slot->joinTime + 31) Rooms().KickPlayer(room, slot); // one who dawdles
            return false;
        }
        return true;
    };
    ASSERT_TRUE(Until(everybody, 200));
    Picture("lobby-3");
    const int mates = Own()->slotsData.Count();
    const std::string room = Own()->Id;
    server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
    const int64_t coins = PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency");
    Rooms().StartBattle(Own());
    ASSERT_TRUE(Until([] { return TopScreen() == "setup_boss_battle_popup_r53"; }, 60)) << TopScreen();
    Seconds(1.5);
    Picture("lobby-4");
    WaitForBattle();
    EXPECT_EQ(server.player["battle"]["mates"].To<int>(), mates - 1);
    Seconds(3);
    Picture("lobby-5");
    ASSERT_TRUE(Until([] { return LKGame_R50::Instance()->isMatchOver && IsShown("Bar/Big"); }, 120));
    Seconds(2);
    Picture("lobby-6");
    Press("Bar/Big");
    EXPECT_TRUE(Until([] { return !SceneFlowManager::InBattleScene() && !TopScreen().empty(); }, 60)) << TopScreen();
    Seconds(6);
    Picture("lobby-7");
    EXPECT_GT(PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency"), coins);
    EXPECT_FALSE(Rooms().rooms.Contains(room));
    EXPECT_EQ(Rooms().GetHighestBossDiffDefeated(), 1);
    EXPECT_TRUE(Until([] { return Socket().IsConnectionAvailable(); }, 20));
    EXPECT_TRUE(FBLineupManager_R53::Instance()->IsPlayerSetLineUp());
}
