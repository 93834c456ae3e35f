/*
 * Plays invasions against the test server and checks that the map, teams and points in the game
 * agree with it. A test first brings the invasion to a named phase, which also asks for the
 * player's invasion data, and then fetches a map and picks elements from it by position and index.
 * Results are read from shared singletons, so a wait stands between most requests and their
 * checks. Some tests change the player's record or publish battle messages themselves.
 */
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Json.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/invasion/InvasionChannels.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "net/RequestBuilder.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/factions/FactionMember.h"

// The player is in a faction, and an invasion has come as far as the name of the phase says.
class InvasionTest : public FactionMember {
public:
    void Begin(const char* phase)
    {
        ASSERT_TRUE(Begins(RunningWeeks::HoursUntil(std::string("InvasionDetail.") + phase)));
        FactionInvasionManager_R28::Instance()->StartCalculateInvasion();
        FactionInvasionManager_R28::Instance()->GetInvasionData();
        // In the preparation the player may not have a team yet, and a wait for the team id alone
        // would run out, so there the phase is enough. In a battle the team id is the sign that
        // the data have come.
        ASSERT_TRUE(Until(
            [] {
                return !FactionInvasionManager_R28::TeamId().empty() ||
                       FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation;
            },
            5));
    }
    static Ptr<InvasionMapData_R28> FetchMap()
    {
        // An earlier map would end the wait at once, so it is dropped before the request. If none
        // comes, the expectation fails and the result is null.
        PlayerInfoScript::Instance()->invasionMapData_R28 = nullptr;
        Multiplayer::ExecuteWithBlocking(Multiplayer::GetMapData());
        EXPECT_TRUE(Until([] { return bool(PlayerInfoScript::Instance()->invasionMapData_R28); }, 5));
        return PlayerInfoScript::Instance()->invasionMapData_R28;
    }
};

TEST_F(InvasionTest, ThePlayersTeamIsTheFirstOnHisMap)
{
    Begin("BattleStart");
    EXPECT_TRUE(FactionInvasionManager_R28::IsInTeam());
    const Ptr<InvasionMapData_R28> map = FetchMap();
    Frames(2);
    EXPECT_EQ(FindFirst<InvasionFactionChannelController>()->channelName(), "invasion_faction");
    EXPECT_EQ(map->ListTeamIDRotate.Get(1), FactionInvasionManager_R28::TeamId());
    const Ptr<InvasionElementData_R28> home = map->FindOnMap(1, 0);
    EXPECT_TRUE(home->IsHQ() && home->IsDefenseTeam() && home->isTransparent);
    EXPECT_EQ(map->GetInvasionElementData(home->ElementID()), home);
    EXPECT_FALSE(home->IsDefenseTeamEmpty());
    // The five places at position 2 and the five at position 3 add one each if they can be
    // attacked. Strictly between 0 and 10 means that some way is open, but not every one.
    int inReach = 0;
    for (int index = 0; index < 5; ++index) inReach += map->FindOnMap(2, index)->isCanAttack + map->FindOnMap(3, index)->isCanAttack;
    EXPECT_GT(inReach, 0);
    EXPECT_LT(inReach, 10);

    // A node opens when one before it has fallen.
    const Ptr<InvasionElementData_R28> city = map->FindOnMap(2, 1);
    EXPECT_TRUE(city->GetNode("0")->CanBeAttacked);
    EXPECT_FALSE(city->GetNode("1")->CanBeAttacked);
    // The same defeat by the player's team is entered in each slot of node 0, so that the whole
    // node counts as taken. The update then opens node 1 and leaves node 2 shut, because node 1
    // still stands.
    const auto attack = New<InvasionUserSlotData>("", "", InvasionSlotStatus::Defeated, Value(), 0);
    for (const auto& [id, slot] : city->GetNode("0")->Slots) slot->TeamSlotsData.Set(FactionInvasionManager_R28::TeamId(), attack);
    city->UpdateAttackStatusForAllNodes();
    EXPECT_TRUE(city->GetNode("0")->IsTakenOver());
    EXPECT_TRUE(city->GetNode("1")->CanBeAttacked);
    EXPECT_FALSE(city->GetNode("2")->CanBeAttacked);
}

TEST_F(InvasionTest, WhoeverGuardsACityCannotDoAnythingElse)
{
    Begin("PreparationStart");
    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinInvasionTeam(Faction(7).Id(), 0));
    ASSERT_TRUE(Until([] { return FactionInvasionManager_R28::IsInTeam(); }, 5));
    const Ptr<InvasionMapData_R28> map = FetchMap();
    const Ptr<InvasionElementData_R28> home = map->FindOnMap(1, 0);
    Ptr<WrestlerItem> man = PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_101");
    std::string refused;
    ICMultiplayerEvent::onWrestlerIsInAnotherSlot += [&] { refused += "elsewhere "; };
    // Puts the man into a slot of node 0 at home and leaves time for the answer. It reads man when
    // called, so after his awakening it sends the new id.
    const auto guard = [&](int slot) {
        Multiplayer::ExecuteWithBlocking(
            Multiplayer::SetInvasionDefenseSlot(home->team_position, home->element_index, 0, slot, {std::string(man->Form->ID)}));
        Seconds(1);
    };
    guard(0);
    EXPECT_TRUE(FactionInvasionManager_R28::IsWrestlerUsedInInvasion(*man));
    EXPECT_TRUE(home->GetDefenseSlotData("0", "0")->DefenseSlot()->IsOwner());
    guard(1);
    EXPECT_EQ(refused, "elsewhere ");

    // A phone that has not asked about the invasion yet lets him awaken, which gives him another id.
    const std::string group(man->Form->GroupID()), before(man->Form->ID);
    server.Change([](Value& player) {
        player["currencies"].Set("SoftCurrency", 500'000);
        for (const Value& superstar : player["superstars"].List()) superstar.Set("SS_TP_Pool", 100);
    });
    Multiplayer::ExecuteWithBlocking(Multiplayer::EvoWrestler(before));
    Seconds(1);
    man = PlayerInfoScript::Resources().GetWrestlerFromGroupId(group);
    ASSERT_NE(man->Form->ID, before);
    // He still guards slot 0 under his former id, and is refused under the new one all the same.
    guard(1);
    EXPECT_EQ(refused, "elsewhere elsewhere ");
    // With the invasion data asked for again, the game counts him as used under his new id too.
    // The map below is fetched anew, so its flag comes from the server and not from the older
    // copy.
    FactionInvasionManager_R28::Instance()->GetInvasionData();
    Seconds(1);
    EXPECT_TRUE(FactionInvasionManager_R28::IsWrestlerUsedInInvasion(*man));
    EXPECT_TRUE(FetchMap()->FindOnMap(1, 0)->isThisPlayerSetDefenseHere()) << "the server remembers";
    Multiplayer::ExecuteWithBlocking(Multiplayer::RemoveInvasionDefenseSlot(home->team_position, home->element_index, 0, 0));
    Seconds(1);
    EXPECT_FALSE(FactionInvasionManager_R28::IsWrestlerUsedInInvasion(*man));
}

TEST_F(InvasionTest, APlaceThatWasLeftIsNotEmptyForItsNextOwner)
{
    Begin("BattleStart");
    const auto place = [] { return FetchMap()->FindOnMap(2, 1)->GetDefenseSlotData("0", "0"); };
    const std::string city = FetchMap()->FindOnMap(2, 1)->ElementID();
    // The key joins element, node and slot by colons. It names the same place that the lambda
    // above fetches, with a new map at each call.
    server.Change([&](Value& player) { player["invasion"].Set("free", ValueMap{{city + ":0:0", 0}}); });
    EXPECT_TRUE(place()->HasDefenders()) << "nobody could take the city any more";
}

TEST_F(InvasionTest, EachTeamHasItsOwnBattles)
{
    Begin("BattleStart");
    std::string teams;
    // It has a name because the same callback must be taken off again below. It writes into a
    // local string, so it may not stay on the event after the test.
    const Callback<const Value&> hear = [&](const Value& logs) {
        for (const Value& team : logs["teams_info"].List()) teams += team["team_id"].Text() + " ";
    };
    ICMultiplayerEvent::onGetBattleLogsSuccess += hear;
    const std::string other = Faction(40).Id() + ":0";
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetInvasionBattleLogs(other));
    Seconds(1);
    ICMultiplayerEvent::onGetBattleLogsSuccess -= hear;
    EXPECT_NE(teams.find(other), teams.npos) << teams;
}

// What comes late takes its place in time, and nothing counts twice.
TEST_F(InvasionTest, LateNewsOfTheBattleCountOnce)
{
    Begin("BattleStart");
    const Ptr<InvasionMapData_R28> map = FetchMap();
    const Ptr<InvasionTeamData_R28> team = map->GetTeamByTeamId(FactionInvasionManager_R28::TeamId());
    const int before = team->invasionPoint;
    Seconds(1);
    const std::string city = map->FindOnMap(2, 1)->ElementID(), own = FactionInvasionManager_R28::TeamId();
    // Sends a log to the channel of the player's own battle: person-5 of his team has attacked
    // slot 0 of node 0. The time gives its place among the other logs.
    const auto publish = [&](int time, const char* result, int points) {
        server.Publish("invasion_battle_" + FactionInvasionManager_R28::Instance()->userInvasion->userTeam->battleID,
            Json::Write(ValueMap{{"timetoken", time}, {"code", 28352},
                {"data", ValueMap{{"log", ValueMap{{"element_id", city}, {"node_id", "0"}, {"slot_id", "0"}, {"result", result},
                                              {"attack", ValueMap{{"team_id", own}, {"user_id", "person-5"}, {"point", ValueList{points}},
                                                             {"multiplier", 1}, {"loadout", ValueList()}}}}}}}}));
        Seconds(0.5);
    };
    publish(100, "Defeat", 1);
    EXPECT_EQ(map->GetInvasionElementData(city)->owner_team_id_tmp, "") << "who has lost there does not get the city";
    // The win of time 300 comes before the defeat of time 200, and then once more. The points are
    // 1 + 10 + 2 = 13; a win counted twice would make them 23.
    publish(300, "Win", 10);
    publish(200, "Defeat", 2);
    publish(300, "Win", 10);
    EXPECT_EQ(team->invasionPoint - before, 13);
    // The win at 300 is the latest in time, so the defeat from 200 adds its points but does not
    // give the slot back.
    EXPECT_EQ(map->GetInvasionElementData(city)->GetDefenseSlotData("0", "0")->CurrentOwnerSlot()->Status, InvasionSlotStatus::Defeated);
}
