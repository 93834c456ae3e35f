#include "app/home/BottomMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/scene/Template.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossData.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FBBossShopBadge_R55.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/FBFindRoom_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBRoomCard_R53.h"
#include "factions/boss/lobby/FBRoomDetailSlot_R53.h"
#include "factions/boss/lobby/SlidePages.h"
#include "factions/boss/ResetBossDiffDefeated_R55.h"
#include "factions/boss/RosterBossAttributeFilter_R53.h"
#include "factions/home/FactionHomeController_r47.h"
#include "localserver/RunningWeeks.h"
#include "net/SQSettings.h"
#include "social/DeepLinkManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/factions/FactionMember.h"
#include "tests/support/SampleTables.h"
#include "tests/support/ScreenTest.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"

static FBLobbyManager_R53& Rooms() { return *FBLobbyManager_R53::Instance(); }

// The rooms are put into the model as the lobby's server would.
class BossRoomsTest : public FactionMember {
public:
    BossRoomsTest()
    {
        EXPECT_TRUE(Begins(RunningWeeks::HoursUntil("BossEvents.Quests"))); // when that is closed
        Settle();
        WaitForLeague();
        BottomMenuController::Instance()->_showWelcomePromptThisSession = true;
        Preferences::SetInt("ViewedScoutBossTutorial", 1);
        const int64_t now = TFUtils::EpochTime();
        ValueMap event{{"ID", "test"}, {"a0", ValueList{Value(BossDataManager::Instance().GetDatabase()[0]->ID)}}, {"b1", 3600}};
        int hours = -6;
        for (const char* key : {"a1", "a2", "a3", "a4", "a5", "a6"}) {
            ++hours;
            event.Set(key, now + 3600 * hours + (hours == 0 ? 7200 : 0));
        }
        BossEventManager::Instance()->ParseEventData(event);
        BossEventManager::Instance()->ParseUserData(Json::Parse(R"({"unlocked": true, "hb": [0, 0, 0, 0], "OTR": [0, 0, 0, 0]})"));
    }
    void OpenLobby()
    {
        Tap("/BottomMenuController/Bar/Tabs/Factions");
        ASSERT_TRUE(Reaches("frontEnd_allianceMain", 20));
        FindFirst<FactionHomeController_r47>()->ShowBossTab();
        Settle();
    }
    FBLobbyManager_R53::Room AddRoom(const std::string& id, std::initializer_list<const char*> members, int level = 1)
    {
        const auto room = New<FBRoomData_R53>();
        room->Id = id;
        room->bossDifficulty = level;
        room->bossItem = FBLobbyManager_R53::GetBossItem(level);
        for (const char* member : members) {
            const auto slot = New<FBRoomSlotData_R53>();
            slot->ID = member == std::string("me") ? FBLobbyManager_R53::userID() : member;
            slot->playerName = member;
            slot->factionId = FBLobbyManager_R53::factionID();
            slot->isLeader = slot->isReady = room->slotsData.empty();
            slot->joinTime = TFUtils::EpochTime();
            slot->talent = 4567;
            slot->ssID = PlayerInfoScript::Resources().Wrestlers[size_t(room->slotsData.Count())]->Form->ID;
            slot->bossbreakerID = "BB_1";
            slot->bossbreakerLevel = 3;
            room->slotsData.Set(slot->ID, slot);
        }
        Rooms().rooms.Set(id, room);
        return room;
    }
};

TEST_F(BossRoomsTest, ShowTheirMembersAndLeadInside)
{
    AddRoom("waiting", {"Alma", "Bo"});
    AddRoom("full", {"Cleo", "Dan", "Eve", "Finn"});
    AddRoom("fighting", {"Gus"})->isInMatch = true;
    OpenLobby();
    Picture("boss-rooms");
    Open("fb_lineup");
    Picture("boss-lineup");
    GoBack();
    const Ref<FBLobbyUI_R53> lobby = FindFirst<FactionHomeController_r47>()->m_FBLobby;
    lobby->ShowRoomDetailPart(Rooms().rooms["waiting"]);
    Settle();
    Picture("boss-room-visitor");
    lobby->ShowRoomDetailPart(AddRoom("mine", {"me", "Hal", "Ida"}));
    Settle();
    Picture("boss-room-leader");
    for (const char* const slide : {"moves", "scouts"}) {
        FindFirst<SlidePages>()->OnClickNext();
        Settle();
        Picture(std::string("boss-room-") + slide);
    }
    lobby->ShowRoomDetailPart(AddRoom("theirs", {"Jo", "me"}));
    Settle();
    Picture("boss-room-member");
    lobby->ShowCreateRoomPart();
    Settle();
    Picture("boss-new-room");

    lobby->ShowFindRoomPart();
    Tap("Foot/Create");
    EXPECT_EQ(lobby->currentOpenPart, FBLobbyPart::RoomDetail) << "who has a room needs no other";
}

// Whoever has gone elsewhere hears nothing of it, and is free again.
TEST_F(BossRoomsTest, EndWithTheTimeToFight)
{
    const auto room = AddRoom("mine", {"me", "Hal"});
    const Ptr<WrestlerItem> waiting = PlayerInfoScript::Resources().Wrestlers[0];
    waiting->InFactionBossLobby = true;
    room->slotsData["Hal"]->isReady = true;

    // He has looked at another battle meanwhile, and comes back.
    PlayerInfoScript::State().SetPveBattleMode(true);
    PlayerInfoScript::State().PlayerWrestlers[0] = PlayerInfoScript::Resources().Wrestlers[5];
    Rooms().StartBattle(room);
    EXPECT_EQ(Json::Parse(Rooms().GetPlayerSlot(room)->battleInfo)["playerWrestlersList"][0]["ID"].Text(), std::string(waiting->Form->ID));
    ASSERT_TRUE(Reaches("warning_popup_r53", 5)) << "there is no lobby";
    GoBack();

    constexpr const char* kAsk = "lk_faction_boss/get_active_boss_event/";
    const int asked = server.CountRequests(kAsk);
    BossEventManager::Instance()->currentBossEvent->Phase3EndTime = TFUtils::EpochTime() + 2;
    BossEventManager::Instance()->currentBossEvent->EventEndTime = TFUtils::EpochTime() + 20;
    Seconds(15);
    EXPECT_FALSE(Rooms().IsPlayerJoinedRoom()) << "other battles are closed to him otherwise";
    EXPECT_FALSE(waiting->InFactionBossLobby);
    Seconds(20);
    EXPECT_EQ(server.CountRequests(kAsk), asked + 1) << "the next boss comes to town";
}

TEST_F(BossRoomsTest, AskWhoFights)
{
    OpenLobby();
    Open("fb_lineup");
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers)
        if (superstar->GetSSSubClass() == SuperstarStyleType::Focused) {
            superstar->CurrentHP = 1;
            superstar->HPUpdatedTime = TFUtils::EpochTimeUint();
        }
    Tap("Foot/Buttons/Best"); // one of them is hurt
    EXPECT_EQ(TopScreen(), "frontEnd_heal_modals");
    Tap("Buttons/Heal");
    Picture("boss-lineup-best");
    Tap("Places/1");
    Picture("boss-lineup-manage");
    Tap("Manage/Panel/Replace");
    Picture("boss-lineup-roster");
    GoBack();
    Tap("Foot/Buttons/Save");
    EXPECT_EQ(TopScreen(), "frontEnd_allianceMain");
    EXPECT_TRUE(FBLineupManager_R53::Instance()->IsPlayerSetLineUp());
    FBLineupManager_R53& lineup = *FBLineupManager_R53::Instance();
    server.Fail("lk_faction_boss/set_lineup/", Fault::Cut, 1);
    lineup.SaveLineup();
    EXPECT_FALSE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 5)) << "it was saved";
    server.Fail("lk_faction_boss/set_lineup/", Fault::NoReply);
    lineup.RemoveSSFromLineup(lineup.GetWrestlerBySubClass(SuperstarStyleType::Focused));
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 90)) << "it was not";
    Tap("Ok");
    const auto room = AddRoom("mine", {"me", "Hal"});
    FindFirst<FactionHomeController_r47>()->m_FBLobby->ShowRoomDetailPart(room);
    Settle();
    Tap("Members/1");
    Picture("boss-room-manage");
    Tap("Manage/Replace");
    Picture("boss-who-fights");
    GoBack();
    Tap("Slides/Boss/Mine");
    Picture("boss-my-strength");
    GoBack();
    Open("ufe_fb_kick_player_r53", {{"room_data", room}, {"slot_data", room->slotsData["Hal"]}});
    Picture("boss-kick");
    GoBack();
    Rooms().onUnavailablePlayers({});
    Settle();
    Picture("boss-invite");
}

// Others wait for a member who isn't ready: he is told so before he goes.
TEST_F(BossRoomsTest, KeepWhoIsNotReady)
{
    const auto room = AddRoom("theirs", {"Jo", "me"});
    OpenLobby();
    FBLobbyUI_R53& lobby = *FindFirst<FactionHomeController_r47>()->m_FBLobby;
    lobby.ShowRoomDetailPart(room);
    Settle();
    EXPECT_FALSE(lobby.CanLeave());
    Settle();
    EXPECT_EQ(TopScreen(), "warning_popup_r53");
    GoBack();
    GoBack();
    EXPECT_EQ(TopScreen(), "warning_popup_r53");
    GoBack();
    EXPECT_EQ(lobby.currentOpenPart, FBLobbyPart::RoomDetail);

    Rooms().GetPlayerSlot(room)->isReady = true;
    Rooms().onRoomMemberUpdate(room, Rooms().GetPlayerSlot(room), FBLobbyManager_R53::PlayerAction::Ready, false);
    GoBack();
    EXPECT_EQ(lobby.currentOpenPart, FBLobbyPart::FindRoom);
    EXPECT_EQ(TopScreen(), "frontEnd_allianceMain");
    GoBack();
    EXPECT_NE(TopScreen(), "frontEnd_allianceMain");
}

// The event was read while its scouting was over already.
TEST_F(BossRoomsTest, OpenWhileThePlayerWaits)
{
    const int64_t now = TFUtils::EpochTime();
    const auto begun = New<int>(0);
    BossEventManager::Instance()->OnBattleBossPhaseStart += [begun] { ++*begun; };
    FBBossShopBadge_R55& shop = *BossEventManager::Instance()->bossShopBadge;
    shop.OnViewFactionShop();
    shop.OnViewFactionBossShop();
    EXPECT_FALSE(shop.ShouldShowBadgeOnFactionShopButton());
    BossEventManager::Instance()->ParseEventData(ValueMap{
        {"ID", "next"}, {"a1", now - 400}, {"a2", now - 300}, {"a3", now - 200}, {"a4", now - 100}, {"a5", now + 2}, {"a6", now + 600}});
    EXPECT_TRUE(shop.ShouldShowBadgeOnFactionShopButton()) << "also for who was away when the last event ended";
    EXPECT_FALSE(BossEventManager::Instance()->InBattleBossPhase());
    EXPECT_TRUE(Until([&] { return *begun == 1; }, 20));
}

TEST_F(BossRoomsTest, CloseWhenTheyAreGone)
{
    AddRoom("full", {"Cleo", "Dan", "Eve", "Finn"});
    AddRoom("waiting", {"Alma", "Bo"});
    OpenLobby();
    FBLobbyUI_R53& lobby = *FindFirst<FactionHomeController_r47>()->m_FBLobby;
    const auto cards = [] { return FindEvery<FBRoomCardSlot_R53>().Count() / FBRoomData_R53::kSlots; }; // those that are unfolded
    EXPECT_EQ(cards(), 1);
    Tap("Cards/fb_room_card_folded_r53(Clone)"); // nobody can enter, but one may look
    EXPECT_EQ(cards(), 2);

    const auto link = [&](const char* end) {
        DeepLinkManager::Instance()->HandleOnDeepLinkRequested(std::string(FBLobbyManager_R53::DEEP_LINK_URL) + end);
        Seconds(8);
        Settle();
    };
    link("waiting/new_invitation");
    EXPECT_EQ(lobby.currentOpenPart, FBLobbyPart::RoomDetail);
    EXPECT_TRUE(Rooms().IsShown("waiting"));
    Rooms().rooms.Remove("waiting");
    Rooms().onRoomDelete("waiting");
    EXPECT_EQ(lobby.currentOpenPart, FBLobbyPart::FindRoom);
    link("waiting/new_invitation");
    EXPECT_EQ(TopScreen(), "warning_popup_r53"); // it has closed
}

TEST(BossFilter, AsksForTheMovesThatHisAttributesReward)
{
    using Type = BossAttributeFilterInfo::FilterType;
    const struct {
        const char *effect, *gems;
        std::vector<Type> toggles; // by category, in the order of their first toggle
    } cases[] = {
        {"Move_Destroy_Perc", "Red", {Type::BreakGemColor}},
        {"Move_Destroy_Perc", "Blast", {Type::BreakGemModifier}},
        {"Move_Destroy_Perc", "Nonsense", {}},
        {"Move_Generate_Abs", "Allgemtypes", {Type::GenerateGemColor, Type::GenerateGemModifier}},
        {"Gem_Dmg_Perc", "Blue", {Type::BreakGemColor, Type::GenerateGemColor}},
        {"Move_Cost_Red_Abs", "", {Type::ColorMove}},
        {"Move_Dmg_Perc", "Rainbow", {}},
        {"ModGem_Effect_Heal_Abs", "", {Type::BreakGemModifier, Type::GenerateGemModifier}},
        {"Move_Bleed_Perc", "", {Type::Bleed}},
        {"Health_Perc", "Red", {}},
    };
    TestRun run;
    TableRows attributes("PlayerBoostDataManager", R"([{"ID": "a", "A0": "b"}])", "PlayerBoost");
    for (const auto& c : cases) {
        TableRows boosts("BoostDataManager",
            Format(R"([{{"ID": "b", "BuffType": "{0}", "BoostResultValue1": "0.2", "BoostResultValue2": "{1}"}}])", c.effect, c.gems));
        const auto row = New<BossData>();
        row->Attributes = {"a"};
        std::vector<Type> found;
        for (const auto& [category, toggles] : RosterBossAttributeFilter_R53::TogglesOf(BossItem(row)))
            for (const BossAttributeFilterInfo& toggle : toggles) found.push_back(toggle.filterType);
        EXPECT_EQ(found, c.toggles) << c.effect << " " << c.gems;
    }
}

// No event sets levels back yet; one that does notes its id.
TEST_F(BossRoomsTest, TellOnceThatLevelsWereSetBack)
{
    using Warning = FBLobbyManager_R53::ResetBossDiffDefeteadWarning;
    EXPECT_FALSE(Warning::ShouldShow(Warning::Location::FindRoom));
    Warning::SetLastEventId("test");
    OpenLobby();
    ASSERT_EQ(TopScreen(), "reset_boss_diff_defeated_r55");
    EXPECT_TRUE(FindFirst<ResetBossDiffDefeated_R55>()->warningImg->GetSprite());
    Picture("boss-levels-reset");
    GoBack();
    FBLobbyUI_R53& lobby = *FindFirst<FactionHomeController_r47>()->m_FBLobby;
    lobby.ShowFindRoomPart();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_allianceMain") << "he knows";
    lobby.ShowCreateRoomPart();
    Settle();
    EXPECT_EQ(TopScreen(), "reset_boss_diff_defeated_r55") << "but not yet there";
}

// His moves are more than fit: a finger that goes up shows the others, one that goes aside turns the page.
TEST_F(BossRoomsTest, TurnTheirPagesUnderAFinger)
{
    OpenLobby();
    FindFirst<FactionHomeController_r47>()->m_FBLobby->ShowRoomDetailPart(AddRoom("mine", {"me", "Hal"}));
    Settle();
    const Vector2 start = PlaceOf(*FindObject("Slides")).Center();
    const auto swipe = [&](Vector2 way) {
        Input::TouchDown(0, start);
        for (float part : {0.3f, 0.7f, 1.0f}) {
            Frames(1);
            Input::TouchMove(0, start + way * part);
        }
        Frames(1);
        Input::TouchUp(0, start + way);
        Settle();
    };
    swipe({-120, 20});
    ASSERT_TRUE(IsShown("Slides/Moves"));
    const Ref<SceneObject> moves = FindObject("Slides/Moves/Content");
    const float before = PlaceOf(*moves).y;
    swipe({40, 100});
    EXPECT_TRUE(IsShown("Slides/Moves"));
    EXPECT_GT(PlaceOf(*moves).y, before + 50);
    swipe({120, 0});
    EXPECT_TRUE(IsShown("Slides/Boss"));
}

// Whoever has opened the buttons of his own place does not lose them.
TEST_F(BossRoomsTest, KeepThePlacesOfThoseWhoStay)
{
    const auto room = AddRoom("mine", {"Jo", "Hal", "me", "Ida"});
    OpenLobby();
    FindFirst<FactionHomeController_r47>()->m_FBLobby->ShowRoomDetailPart(room);
    Settle();
    const auto names = [] {
        std::string all;
        for (const Ref<SceneObject>& place : FindObject("Members")->Children()) {
            const FBLobbyManager_R53::Slot member = place->GetComponent<FBRoomDetailSlot_R53>()->data;
            all += (member ? member->playerName : "-") + " ";
        }
        return all;
    };
    EXPECT_EQ(names(), "Jo Hal me Ida ");
    Tap("Members/3");
    const Value left = room->Write(), leader = room->slotsData["Hal"]->Write();
    left["slotsData"].Map().Remove("Jo");
    Rooms().OnRoomMemberLeave_Listener(left, "Jo", leader);
    EXPECT_EQ(names(), "Hal me Ida - ");
    EXPECT_TRUE(FindObject("Manage/Replace")) << "the buttons stay open";
    const Value newcomer = room->slotsData["Hal"]->Write();
    newcomer.Set("ID", "Kim");
    newcomer.Set("playerName", "Kim");
    newcomer.Set("isLeader", false);
    newcomer.Set("joinTime", TFUtils::EpochTime() + 5);
    Rooms().OnRoomMemberUpdate_Listener(ValueMap{{"mine", ValueMap{{"Kim", newcomer}}}}, left, "JoinRoom");
    EXPECT_EQ(names(), "Hal me Ida Kim ");
}

// The lobby only tells the others where it is.
TEST_F(BossRoomsTest, LeadIntoABattleOnADevelopersMachine)
{
    const auto room = AddRoom("mine", {"me", "Hal"});
    room->slotsData["Hal"]->isReady = true;
    BattleConnectionManager_R50& session = *BattleConnectionManager_R50::Instance();
    session.SetIsUsingLocalServer(true);
    session.SetLocalDomainAddress("ws" + SQSettings::SERVER_URL().substr(4));
    const Ptr<WrestlerItem> own = Rooms().GetJoinedWrestler(room);
    own->HPInjuredTime = TFUtils::EpochTimeUint();
    Rooms().StartBattle(room);
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 5)) << "he is hurt";
    GoBack();
    own->HPInjuredTime = 0;
    Rooms().StartBattle(room);
    EXPECT_TRUE(Until([] { return SceneFlowManager::InBattleScene(); }, 60));
    EXPECT_EQ(server.CountRequests("battle/boss"), 1);
}

TEST_F(BossRoomsTest, ShowTheFaceOfTheBossInABubble)
{
    OpenLobby();
    UIToolTipController::Instance()->Show(FindObject("Foot/Create"), {}, Template::Load("Prefabs/Boss/Tip"), New<ScreenInfo>());
    Settle();
    Picture("boss-tip");
    EXPECT_TRUE(FindObject("Tip(Clone)/Face")->GetComponent<Image>()->GetSprite());
}
