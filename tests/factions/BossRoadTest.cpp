#include "app/home/FightModeSelectController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/home/FactionHomeController_r47.h"
#include "localserver/RunningWeeks.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HastyPlayer.h"
#include "tests/factions/FactionMember.h"
#include "ui/popups/SimplePopupController.h"

#include <gmock/gmock.h>

// In the days of the battle, with a faction and a line-up.
class BossRoad : public FactionMember {
public:
    BossRoad()
    {
        Preferences::SetInt("ViewedScoutBossTutorial", 1);
        EXPECT_TRUE(Begins(RunningWeeks::HoursUntil("BossEvents.Battle") + 1));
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
    static void OpenRoom()
    {
        Rooms().CreateRoom(1, PlayerInfoScript::Resources().Wrestlers[0]);
        EXPECT_TRUE(Until([] { return bool(Own()); }, 5));
    }
    // Two mates at least; who dawdles has to go.
    static bool AreAllReady()
    {
        const FBLobbyManager_R53::Room room = Own();
        if (!room || room->slotsData.Count() < 3) return false;
        for (const auto& [id, slot] : room->slotsData) {
            if (slot->isReady) continue;
            if (TFUtils::EpochTime() > slot->joinTime + MiscParams::Instance().FBTimeToKickMember) Rooms().KickPlayer(room, slot);
            return false;
        }
        return true;
    }
    void CloseWarning(const char* words)
    {
        ASSERT_TRUE(Reaches("warning_popup_r53", 20));
        Settle();
        EXPECT_EQ(TextAt("Panel/Body"), words);
        GoBack();
    }
};

TEST_F(BossRoad, SLOW_LeadsWithMatesIntoTheBattle)
{
    Tap("Tabs/Fight");
    FindFirst<FightModeSelectController>()->ClickBoss(); // its row lies below the others
    ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_allianceMain" && FindFirst<FBLobbyUI_R53>(); }, 20)) << TopScreen();
    OpenRoom();
    ASSERT_TRUE(Until([] { return Own()->slotsData.Count() > 1; }, 60));
    Settle();
    Press("Info/Chat");
    Settle();
    Socket().SendChatMessage_ClientAction("Who carries the sofa?");
    Seconds(8);
    Picture("boss-chat");
    EXPECT_THAT(Socket().GetChatHistories(), testing::SizeIs(testing::Ge(2)));
    GoBack();
    ASSERT_TRUE(Until(AreAllReady, 200));

    const auto members = Own()->slotsData;
    const std::string room = Own()->Id;
    const int64_t coins = PlayerInfoScript::Resources().SoftCurrency();
    server.NextBattle(R"({"seed": 7, "health": [100, 1], "cut": 2})");
    Press("Foot/Start");
    ASSERT_TRUE(Reaches("setup_boss_battle_popup_r53", 60));
    Seconds(1);
    Picture("boss-setup");
    WaitForBattle();
    server.Push(Json::Parse(R"([53, 0, 1, {"syndicate_id": "faction-7"}])")); // news of the faction must not cost him the room
    for (const auto& [id, info] : Json::Parse(server.Player()["battle"]["battle_data"].Text()).Map())
        EXPECT_TRUE(members.Contains(id)) << id;
    ASSERT_TRUE(Until([] { return LKGame_R50::Instance()->isMatchOver && IsShown("Bar/Big"); }, 120));
    Seconds(5); // prizes and titles come one after the other
    Picture("boss-result");
    Press("Bar/Big");
    EXPECT_TRUE(Until([] { return TopScreen() == "frontEnd_allianceMain" && Socket().IsConnectionAvailable(); }, 60)) << TopScreen();
    EXPECT_GT(PlayerInfoScript::Resources().SoftCurrency(), coins);
    EXPECT_FALSE(Rooms().rooms.Contains(room));
    EXPECT_EQ(Rooms().GetHighestBossDiffDefeated(), 1);
    EXPECT_TRUE(FBLineupManager_R53::Instance()->IsPlayerSetLineUp());
}

// Wherever the network goes, there is a way on.
TEST_F(BossRoad, SLOW_OutlastsTheNetwork)
{
    OpenRoom();
    const std::string room = Own()->Id;
    Rooms().StartBattle(Own());
    CloseWarning("At least 2 players must be ready.");
    server.DropSockets("lobby");
    Seconds(0.2);
    Rooms().LeaveRoom(Own());
    CloseWarning("The connection to the lobby is lost.");
    ASSERT_TRUE(Until([] { return Socket().IsConnectionAvailable() && Own(); }, 20));
    EXPECT_EQ(Own()->Id, room);

    ASSERT_TRUE(Until(AreAllReady, 200));
    server.Fail("battle/play_boss", Fault::WithStatus(503), 99);
    Rooms().StartBattle(Own());
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 60));
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    server.Heal();
    ASSERT_TRUE(Until([] { return !Own() && Rooms().startedRoomID.empty(); }, 10)) << "that battle goes on without him";
    OpenRoom();
    EXPECT_NE(Own()->Id, room);
}

// He who makes others wait has to go, and waits himself then. Later they take him along.
TEST_F(BossRoad, SLOW_MatesLeadThoseWhoAreReady)
{
    const auto join = [] {
        for (const auto& [id, room] : Rooms().rooms)
            if (!room->isInMatch && room->status() != FBLobbyStatus::Full && !Rooms().IsRoomKicked(*room))
                return Rooms().JoinRoom(room, PlayerInfoScript::Resources().Wrestlers[0]);
    };
    join();
    ASSERT_TRUE(Until([] { return bool(Own()); }, 20));
    Seconds(40);
    CloseWarning("You were removed from the room. Join again in 1 min.");
    EXPECT_FALSE(Own());
    join();
    CloseWarning("After being removed you have to wait 1 min.");
    Seconds(61);
    join();
    ASSERT_TRUE(Until([] { return bool(Own()); }, 20));
    Rooms().PlayerReady(Own());
    ASSERT_TRUE(Reaches("warning_popup_r53", 60)) << "he looks elsewhere, so he is warned";
    ASSERT_TRUE(Reaches("setup_boss_battle_popup_r53", 60));
    WaitForBattle();

    // Who walks out of it is paid for what he has done, and finds nobody for a while.
    const int64_t coins = PlayerInfoScript::Resources().SoftCurrency();
    BattleConnectionManager_R50::Instance()->SendEventMessage(UserActions::GiveUpBossBattle, std::string());
    ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_allianceMain" && Rooms().IsAbandoned(); }, 60)) << TopScreen();
    EXPECT_GT(PlayerInfoScript::Resources().SoftCurrency(), coins);
    EXPECT_FALSE(Rooms().CanCreateRoom());
}

TEST_F(BossRoad, SLOW_StrangersComeToAnOpenRoom)
{
    OpenRoom();
    Rooms().ChangeRoomMode(Own(), true);
    for (int attempt = 0; attempt < 20 && Own() && !FBLobbyManager_R53::IsMatchMakingFinished(*Own()); ++attempt) {
        ASSERT_TRUE(Until([] { return FBLobbyManager_R53::IsMatchMakingFinished(*Own()) || TopScreen() == "warning_popup_r53"; }, 60));
        if (TopScreen() != "warning_popup_r53") break;
        Settle();
        Press("Buttons/Right"); // to go on searching
        Settle();
    }
    ASSERT_TRUE(Own());
    EXPECT_TRUE(std::ranges::any_of(Own()->slotsData, [](const auto& entry) { return Rooms().IsGlobalSlot(entry.value); }));
    Rooms().ChangeRoomMode(Own(), false);
    ASSERT_TRUE(Until([] { return Own() && !Own()->isGlobal; }, 10));
    EXPECT_TRUE(std::ranges::none_of(Own()->slotsData, [](const auto& entry) { return Rooms().IsGlobalSlot(entry.value); }));
}

// Somebody presses everything there is in the lobby, also twice, and comes back to it wherever that leads.
TEST_F(BossRoad, SLOW_StandsAHastyPlayer)
{
    const auto isInside = [] { return TopScreen() == FactionHomeController_r47::templateName && FindFirst<FBLobbyUI_R53>(); };
    HastyPlayer player;
    for (int seed = 1; seed <= 6; ++seed) {
        SCOPED_TRACE(seed);
        Random::Seed(uint64_t(seed));
        int elsewhere = 0;
        for (const double end = Clock::Real() + 60; Clock::Real() < end && !SceneFlowManager::InBattleScene();) {
            player.Act();
            elsewhere = isInside() ? 0 : elsewhere + 1;
            if (MainMenuStackRoot::isTop()) {
                Open(FactionHomeController_r47::templateName);
                if (const auto faction = FindFirst<FactionHomeController_r47>()) faction->ShowBossTab();
            } else if (elsewhere > 12) player.PressBack();
        }
        player.Rest();
        if (!SceneFlowManager::InBattleScene()) continue;
        WaitForBattle();
        BattleConnectionManager_R50::Instance()->SendEventMessage(UserActions::GiveUpBossBattle, std::string());
        ASSERT_TRUE(Until([] { return !SceneFlowManager::InBattleScene() && TopScreen() == "frontEnd_allianceMain"; }, 60)) << TopScreen();
    }
}

// ---- Rooms

TEST(BossRooms, KeepTheirObjectsAndTheirOrder)
{
    TestRun run;
    const auto read = [](const char* text) { return FBRoomData_R53::Read(Json::Parse(text)); };
    const auto room =
        read(R"({"Id": "a", "slotsData": {"x": {"ID": "x", "joinTime": 5}, "y": {"ID": "y", "joinTime": 9, "isLeader": true}}})");
    const auto x = room->slotsData["x"];
    room->Clone(
        *read(R"({"Id": "a", "bossDifficulty": 3, "slotsData": {"x": {"ID": "x", "talent": 7}, "z": {"ID": "z", "joinTime": 1}}})"));
    EXPECT_EQ(room->slotsData["x"], x) << "screens hold it";
    EXPECT_EQ(std::tuple(x->talent, room->bossDifficulty, room->slotsData.Count()), std::tuple(7, 3, 2));
    room->UpdateInviteUser("me", 4);
    room->UpdateInviteUser("me", 6);
    EXPECT_EQ(std::tuple(room->InviteUserInfos.Count(), room->invitedTime), std::tuple(1, 6));
    for (const char* id : {"v", "w"})
        room->slotsData.Set(id, New<FBRoomSlotData_R53>(FBRoomSlotData_R53{.ID = id, .isLeader = *id == 'w'}));
    room->SortSlots();
    EXPECT_EQ(room->slotsData.begin()->key, "w");
    room->OnPlayerJoinRoom();
    EXPECT_TRUE(room->InviteUserInfos.empty()) << "a full room invites nobody";
    EXPECT_EQ(FBRoomData_R53::Read(room->Write())->Write(), room->Write());
}
