#include "app/home/ScreenQueries.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/Json.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/invasion/arena/InvasionLeaguePopups.h"
#include "factions/invasion/arena/SeasonLeaderboardController_R28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/InvasionRewardData.h"
#include "factions/invasion/map/InvasionMapCityController_R28.h"
#include "factions/invasion/map/InvasionMapController_R28.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "factions/invasion/map/InvasionMapUIStatisticController_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "tests/factions/FactionMember.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"

// A member of a faction on his home, while an invasion has come as far as the name of the phase says.
class InvasionScreens : public FactionMember {
public:
    void Begin(const char* phase) { BeginIn(RunningWeeks::HoursUntil(std::string("InvasionDetail.") + phase)); }
    void BeginIn(int hours)
    {
        ASSERT_TRUE(Begins(hours));
        WaitForLeague();
        ASSERT_TRUE(Until([] { return IsShown("Faction/Invasion"); }, 20)) << "the home tells of it";
    }
    static Camera& MapCamera() { return *FindObject("InvasionMap(Clone)/InvasionCamera")->GetComponent<Camera>(); }
    static std::string CityPath(int team, int index)
    {
        return "InvasionMap(Clone)/Map/Cities/Team" + std::to_string(team) + "/" + std::to_string(index) + "/City(Clone)";
    }
    static bool IsChosen() { return IsShown("frontEnd_invasion_map_r28(Clone)/City"); }
    // A finger that comes down, goes that far in ten frames and leaves.
    static void Drag(Vector2 from, Vector2 way)
    {
        Input::TouchDown(0, from);
        for (int i = 0; i <= 10; ++i) {
            Input::TouchMove(0, from + way * (float(i) / 10));
            Frames(1);
        }
        Input::TouchUp(0, from + way);
        Frames(2);
    }
};

TEST_F(InvasionScreens, TheChatLeadsToTheTeam)
{
    Begin("BattleStart");
    FactionChatPopupController::Open();
    ASSERT_TRUE(Reaches(FactionChatPopupController::templateName));
    Settle();
    FindOnStack<FactionChatPopupController>()->OnChangeTabClick(2);
    Seconds(1);
    Picture("invasion-chat");
    Tap("Invasion/TeamInfo");
    EXPECT_TRUE(Reaches("frontEnd_invasion_teaminfo_popup_r28"));
    Picture("invasion-team-from-chat");
}

TEST_F(InvasionScreens, WhoIsFasterThanHisLeagueComesToTheMap)
{
    Begin("BattleStart");
    bool& isLeagueAwaited = SpindleStartUpScene::Instance()->ShouldWaitForLeagueData;
    isLeagueAwaited = true; // as right after the start
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.invasion");
    Seconds(2);
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    isLeagueAwaited = false;
    EXPECT_TRUE(Reaches(InvasionMapUIController_R28::prefabName));
}

TEST_F(InvasionScreens, WhoLeavesHisTeamLeavesItsMap)
{
    Begin("PreparationStart");
    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinInvasionTeam(Faction(7).Id(), 0));
    ASSERT_TRUE(Until([] { return FactionInvasionManager_R28::IsInTeam(); }, 5));
    Tap("Faction/Invasion");
    ASSERT_TRUE(Reaches("frontEnd_invasion_map_r28", 20));
    Settle();
    FactionChatPopupController::Open();
    ASSERT_TRUE(Reaches(FactionChatPopupController::templateName));
    Settle();
    FindOnStack<FactionChatPopupController>()->OnChangeTabClick(2);
    Seconds(1);
    Tap("Invasion/TeamInfo");
    ASSERT_TRUE(Reaches("frontEnd_invasion_teaminfo_popup_r28"));
    Settle();
    Tap("Buttons/Leave");
    Tap("Buttons/Continue");
    EXPECT_TRUE(Until([] { return !IsOnStack("frontEnd_invasion_map_r28") && IsOnStack("frontEnd_allianceMain"); }, 30)) << TopScreen();
    EXPECT_FALSE(FactionInvasionManager_R28::IsInTeam());
    Settle();
    Picture("invasion-left");
}

TEST_F(InvasionScreens, WhoIsPutOutOfHisFactionLeavesTheMap)
{
    Begin("BattleStart");
    Tap("Faction/Invasion");
    ASSERT_TRUE(Reaches(InvasionMapUIController_R28::prefabName, 20));
    Settle();
    server.Change({{"faction", nullptr}});
    server.Push(Json::Parse(R"([223, 0, "faction-7", "", "player-1", true, 7])"));
    ASSERT_TRUE(Until([] { return IsShown("Modal/Panel/Buttons/Ok"); }, 10));
    Press("Modal/Panel/Buttons/Ok");
    EXPECT_TRUE(Until([] { return !IsOnStack(InvasionMapUIController_R28::prefabName); }, 20)) << TopScreen();
}

TEST_F(InvasionScreens, TheMapMovesUnderAFingerAndItsCitiesTakeTaps)
{
    Begin("BattleStart");
    Tap("Faction/Invasion");
    ASSERT_TRUE(Reaches("frontEnd_invasion_map_r28", 20));
    Settle();
    ToastController::Instance()->OnClickSkipAll();
    Seconds(1);
    Picture("invasion-map");

    // A finger that has moved the map chooses no city, wherever it leaves.
    const Vector3 before = MapCamera().GetTransform().GetPosition();
    const Vector2 city = ToScreenPoint(*FindObject(CityPath(1, 3)));
    Drag(city, {0, 90});
    const Vector3 after = MapCamera().GetTransform().GetPosition();
    EXPECT_LT(after.y, before.y - 1);
    EXPECT_NEAR(ToScreenPoint(*FindObject(CityPath(1, 3))).y, city.y + 90, 25) << "the ground stays under the finger";
    EXPECT_FALSE(IsChosen());
    for (int i = 0; i < 12; ++i) Drag({270, 200}, {0, 600});
    EXPECT_GE(MapCamera().GetTransform().GetPosition().y, -12.6f) << "the sea has an end";
    Drag({270, 600}, {0, -200});
    Press(CityPath(1, 3));
    Seconds(0.5);
    EXPECT_TRUE(IsChosen());
    EXPECT_EQ(MapCamera().GetOrthographicSize(), InvasionMapController_R28::kClosest);
    Picture("invasion-city");
    FindOnStack<InvasionMapUIController_R28>()->CloseCityOnClick();
    Seconds(0.5);
    EXPECT_FALSE(IsChosen());

    // What the player's land does not reach stays closed.
    const Ref<InvasionMapCityController_R28> far = FindObject(CityPath(2, 1))->GetComponent<InvasionMapCityController_R28>();
    ASSERT_FALSE(far->invasionElementData_R28->isCanAttack);
    far->OnClickCity();
    Seconds(0.5);
    Press("BottomMenu/Preparation/Buttons/Go");
    Seconds(0.5);
    EXPECT_TRUE(IsChosen());
    EXPECT_EQ(TopScreen(), "frontEnd_invasion_map_r28");

    // The way back leads through the clubhouse, and the map opens again.
    GoBack();
    ASSERT_EQ(TopScreen(), "frontEnd_allianceMain");
    EXPECT_FALSE(InvasionMapController_R28::Instance());
    Picture("invasion-panel");
    EXPECT_EQ(TextAt("Invasion/Foot/Ways/Map/Label"), "Invade");
    Press("Invasion/Foot/Ways/Map");
    EXPECT_TRUE(Reaches("frontEnd_invasion_map_r28", 20));
    Settle();

    // Into a city and out again.
    Press(CityPath(1, 3));
    Seconds(0.5);
    Press("BottomMenu/Preparation/Buttons/Go");
    EXPECT_TRUE(Reaches("frontEnd_invasion_slot_info_r28", 20));
    Settle();
    GoBack();
    EXPECT_TRUE(Reaches("frontEnd_invasion_map_r28", 5));
    Seconds(0.5);
    EXPECT_TRUE(IsChosen()) << "the map goes on at the city that the player has left";
}

TEST_F(InvasionScreens, OnlyTheRulesLeaveTheMapAsItIs)
{
    Begin("BattleStart");
    Tap("Faction/Invasion");
    ASSERT_TRUE(Reaches("frontEnd_invasion_map_r28", 20));
    Settle();
    ToastController::Instance()->OnClickSkipAll();
    if (TopScreen() != "frontEnd_invasion_map_r28") GoBack(); // the first lesson
    Seconds(1);
    Drag(ToScreenPoint(*FindObject(CityPath(1, 3))), {0, 90});
    const float dragged = MapCamera().GetTransform().GetPosition().y;
    const auto lookAt = [](const char* button, const char* screen) {
        Press(button);
        ASSERT_TRUE(Reaches(screen));
        Settle();
        Picture(std::string("invasion-below-") + screen);
        GoBack();
        ASSERT_TRUE(Reaches("frontEnd_invasion_map_r28"));
        Seconds(1);
    };
    lookAt("Doors/Rules", "frontEnd_invasion_rule_popup_r28");
    EXPECT_EQ(MapCamera().GetTransform().GetPosition().y, dragged);
    lookAt("Doors/BattleLog", "frontEnd_invasion_battlelogs_popup_r28");
    EXPECT_NE(MapCamera().GetTransform().GetPosition().y, dragged);
}

TEST_F(InvasionScreens, WhoPreparesSeesHisOwnLandOnly)
{
    Begin("PreparationStart");
    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinInvasionTeam(Faction(7).Id(), 0));
    ASSERT_TRUE(Until([] { return FactionInvasionManager_R28::IsInTeam(); }, 5));
    EXPECT_TRUE(Until([] { return TextAt("Faction/Invasion/Words/Row/Team") == "Team 1"; }, 5))
        << TextAt("Faction/Invasion/Words/Row/Team");
    Tap("Faction/Invasion");
    ASSERT_TRUE(Reaches("frontEnd_invasion_map_r28", 20));
    Settle();
    EXPECT_TRUE(IsShown("InvasionMap(Clone)/Map/Fog"));
    Picture("invasion-preparation");
    Press(CityPath(1, 3));
    Seconds(0.5);
    EXPECT_EQ(TextAt("BottomMenu/Preparation/Buttons/Go/Label"), "View City");

    // Nothing that the server says anew leaves the map with what it said before.
    const Ref<InvasionMapCityController_R28> city = FindObject(CityPath(1, 3))->GetComponent<InvasionMapCityController_R28>();
    const Ptr<InvasionElementData_R28> before = city->invasionElementData_R28;
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetMapData());
    EXPECT_TRUE(Until([&] { return city->invasionElementData_R28 != before; }, 5));
    EXPECT_EQ(city->invasionElementData_R28, PlayerInfoScript::Instance()->invasionMapData_R28->FindOnMap(1, 3));
}

TEST_F(InvasionScreens, TheSecondOfTwoQuickTapsOpensNobodysProfile)
{
    constexpr const char *kJoin = "Invasion/Foot/Ways/Join", *kTeams = "frontEnd_invasion_teaminfo_popup_r28";
    Begin("PreparationStart");
    Tap("Faction/Invasion");
    ASSERT_TRUE(Until([] { return IsShown(kJoin); }, 20)) << TopScreen();
    Settle();
    const Vector2 finger = ToScreenPoint(*FindObject(kJoin));
    Press(kJoin);
    ASSERT_TRUE(Reaches(kTeams));
    for (int i = 0; i < 3; ++i) Drag(finger, {}); // the first ones while it comes in
    Seconds(1);
    EXPECT_EQ(TopScreen(), kTeams);
    Drag(finger, {});
    Seconds(1);
    EXPECT_NE(TopScreen(), kTeams) << "later it does";
}

TEST_F(InvasionScreens, PrizesAreClaimedOnceWhateverGetsLost)
{
    constexpr const char* kClaim = "lk_invasion/overall/claim_invasion_reward/";
    Begin("BattleEnd");
    server.Change([&](Value& player) { player["invasion"].Set("chosen", true); }); // his team, before the battle
    FactionInvasionManager_R28::Instance()->GetInvasionDataWithoutBlock();
    Tap("Faction/Invasion");
    ASSERT_TRUE(Reaches("frontEnd_allianceMain", 20));
    ASSERT_TRUE(Until([] { return IsShown("Invasion/Claim"); }, 120)) << "the points are counted";
    Picture("invasion-claim");
    const auto coins = [&] { return server.Player()["currencies"]["SoftCurrency"].To<int>(); };
    const int before = coins();
    server.Fail(kClaim, Fault::Cut, 1);
    Press("Invasion/Claim/Claim");
    Seconds(5);
    EXPECT_GT(coins(), before) << "only the reply was lost";
    Press("Buttons/Ok"); // "Try Again"
    ASSERT_TRUE(Until([] { return !IsShown("Invasion/Claim"); }, 60));
    const int paid = coins();
    FactionInvasionManager_R28::Instance()->ClaimInvasionReward();
    Seconds(2);
    EXPECT_EQ(coins(), paid);

    // With the season the player gets his share of what his faction has won.
    server.Change([&](Value& player) { player["invasion_season"].Set("points", 40); });
    const int mails = server.Player()["mail"].Count();
    server.GoAhead(RunningWeeks::HoursUntil("InvasionDetail.BattleEnd") + 8 * 24);
    FactionInvasionManager_R28::Instance()->GetInvasionDataWithoutBlock();
    Seconds(2);
    EXPECT_EQ(server.Player()["invasion_season"]["points"].To<int>(), 0);
    EXPECT_GT(server.Player()["mail"].Count(), mails);
}

// What the last mail with that subject brings.
static std::string MailedPrize(const Value& player, const char* subject)
{
    std::string prize;
    for (const Value& mail : player["mail"].List())
        if (mail["subject"] == Value(subject)) prize = mail["custom_data"]["rewards"][0].Text();
    return prize;
}

TEST_F(InvasionScreens, TheSeasonPaysWhatItsPageSaysHoweverLateOneLooks)
{
    constexpr int kThreeWeeks = 3 * 7 * 24;
    const auto invasion = [] { return FactionInvasionManager_R28::Instance(); };
    const int end = RunningWeeks::HoursUntil("InvasionSeason.End");
    BeginIn(end - 2); // an hour before it at least, also when the clock is about to strike
    server.Change([](Value& player) { player["invasion_season"].Set("points", 40); });
    Tap("Faction/Invasion");
    ASSERT_TRUE(Reaches("frontEnd_allianceMain", 20));
    Settle();
    invasion()->GetLeaderboardTopLeague(); // its button is farther down
    ASSERT_TRUE(Reaches("frontEnd_invasion_leaderboard_r28"));
    Settle();
    Picture("invasion-season");
    const std::string shown = TextAt("Top/Prize/Prizes/Reward(Clone)/Tile/Amount"); // "x180"
    ASSERT_GT(shown.size(), 1u);
    server.Fail("lk_invasion/leaderboard/get_top_100_my_league/", Fault::Cut, 1);
    const auto ranks = [] {
        return FindOnStack<SeasonLeaderboardController_R28>()->GetComponentsBelow<InvasionLeaderboardTileScript_R28>();
    };
    Tap("Tabs/Own");
    Seconds(3);
    GoBack(); // there is no connection
    EXPECT_TRUE(ranks().empty()) << "those of the other league don't stay";
    Tap("Tabs/Top");
    Seconds(1);
    Tap("Tabs/Own");
    EXPECT_TRUE(Until([&] { return !ranks().empty(); }, 5));
    Tap("Doors/Leagues");
    Settle();
    Picture("invasion-leagues");
    GoBack();
    Tap("Doors/Prizes");
    Settle();
    Picture("invasion-best-prizes");
    Tap("Tabs/Others");
    Seconds(1);
    Picture("invasion-other-prizes");
    EXPECT_TRUE(UIManager::Instance()->TopScreen()->GetComponentsBelow<LeagueRankTileScript_R28>().Any(
        [](const Ref<LeagueRankTileScript_R28>& row) { return FindBelow(row->GetObject(), "You")->IsActiveItself(); }))
        << "it marks what the faction would win";

    server.GoAhead(end + kThreeWeeks);
    invasion()->GetInvasionDataWithoutBlock();
    Seconds(2);
    EXPECT_EQ(MailedPrize(server.Player(), "!!INVASION_SEASON_MAIL"), "HardCurrency:" + shown.substr(1));
}

TEST_F(InvasionScreens, WhoLeavesHisFactionKeepsHisShareOfTheSeason)
{
    Begin("BattleStart");
    server.Change([](Value& player) {
        player["invasion_season"].Set("points", 40);
        player["invasion_season"].Set("faction", 7);
        player.Set("faction", nullptr);
    });
    server.GoAhead(RunningWeeks::HoursUntil("InvasionSeason.End") + 7 * 24);
    FactionInvasionManager_R28::Instance()->GetInvasionDataWithoutBlock();
    Seconds(2);
    EXPECT_NE(MailedPrize(server.Player(), "!!INVASION_SEASON_MAIL"), "");
}

TEST_F(InvasionScreens, PrizesComeByMailAfterWeeks)
{
    Begin("BattleStart");
    ASSERT_TRUE(Until([] { return FactionInvasionManager_R28::IsInTeam(); }, 10));
    server.Change([&](Value& player) { player["invasion"].Set("chosen", true); });
    server.GoAhead(RunningWeeks::HoursUntil("InvasionDetail.BattleStart") + 3 * 7 * 24);
    FactionInvasionManager_R28::Instance()->GetInvasionDataWithoutBlock();
    Seconds(2);
    EXPECT_NE(MailedPrize(server.Player(), "!!INVASION_MAIL"), "");
}

TEST_F(InvasionScreens, OnlyWhoWasThereHasAPartInIt)
{
    const auto invasion = [] { return FactionInvasionManager_R28::Instance(); };
    const auto ask = [&] {
        invasion()->GetInvasionDataWithoutBlock();
        Seconds(2);
    };
    Begin("BattleStart");
    ask();
    EXPECT_TRUE(FactionInvasionManager_R28::IsInTeam()) << "members fight with the first team unless they choose another";
    // The defender of a city that has changed hands since is free for others.
    const auto guard = [&](int64_t since) {
        server.Change([since](Value& player) {
            const ValueMap guard{{"loadout", ValueList{ValueMap{{"ss_id", "Knuckles"}}}}, {"since", since}};
            player["invasion"]["guards"].Set(std::to_string(InvasionMapData_R28::playerPosition) + ":0:0:0", guard);
        });
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetMapData());
    Seconds(1);
    guard(0);
    ask();
    EXPECT_EQ(invasion()->userInvasion->usedWrestlers.size(), 1u);
    guard(5);
    ask();
    EXPECT_EQ(invasion()->userInvasion->usedWrestlers.size(), 0u);

    // Whoever joins a faction later sees how it did, and wins nothing.
    server.Change([&](Value& player) {
        player["faction"].Set("joined_at", int64_t(4'000'000'000));
        player["invasion"].Set("team", "");
    });
    ask();
    EXPECT_FALSE(FactionInvasionManager_R28::IsInTeam());
    server.GoAhead(RunningWeeks::HoursUntil("InvasionDetail.BattleEnd") + 1);
    ask();
    EXPECT_FALSE(invasion()->rewardNotReceive());
    EXPECT_GT(invasion()->factionInvasion->listInvasionTeamResults.size(), 0u);

    // Nor does a member who neither chose a team nor fought, or whose team was too small: nothing is counted for them.
    for (const auto& [team, hasChosen] : {std::pair(":0", false), {":1", true}}) {
        server.Change([&](Value& player) {
            player["faction"].Set("joined_at", 0);
            player["invasion"].Set("team", player["faction"]["syndicate_id"].Text() + team);
            player["invasion"].Set("chosen", hasChosen);
        });
        ask();
        EXPECT_FALSE(invasion()->isCalculatingReward() || invasion()->rewardNotReceive()) << team;
    }
}

TEST_F(InvasionScreens, ThePlayerLooksOnWhileItBegins)
{
    const auto hoursUntil = [](const char* phase) { return RunningWeeks::HoursUntil(std::string("InvasionDetail.") + phase); };
    int now = hoursUntil("PreparationStart"), then = hoursUntil("BattleStart");
    if (then < now) then += 7 * 24; // that one belongs to the invasion before
    Begin("PreparationStart");
    ASSERT_FALSE(FactionInvasionManager_R28::IsInTeam());
    server.GoAhead(then);
    Clock::SetDevice(Clock::DeviceMicroseconds() + (then - now) * 3'600'000'000ll);
    EXPECT_TRUE(Until([] { return FactionInvasionManager_R28::IsInTeam(); }, 90)) << "the server has put him into the first one";
}

TEST(InvasionNames, AreShortenedBetweenWords)
{
    const struct {
        const char *name, *shown;
    } cases[] = {{"Wolves", "Wolves"}, {"Nine Cats", "Nine Cats"}, {"Ten Wolves", "Ten ..."}, {"The Iron Fists", "Iron ..."},
        {"The Late Owls", "Late Owls"}, {"Stormbreakers", "Stormbre..."}, {"Northern Lights", "Northern..."}};
    for (const auto& c : cases) EXPECT_EQ(InvasionMapUIStatisticController_R28::ShortenName(c.name), c.shown) << c.name;
}
