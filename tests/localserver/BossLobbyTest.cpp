#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/BossScouts.h"
#include "localserver/Call.h"
#include "localserver/Factions.h"
#include "localserver/Lobby.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"
#include "tests/support/TestRun.h"

#include <gmock/gmock.h>

namespace {

// The lobby of the faction's boss and the answers around it, without a game. Time passes only for what the lobby has put off.
struct BossServer : testing::Test {
    BossServer()
    {
        SetHoursAhead(RunningWeeks::HoursUntil("BossEvents.Battle") + 1);
        player.Set("faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}});
    }
    ~BossServer() override { SetHoursAhead(0); }

    void Start() // anew, as after a restart
    {
        later.clear();
        events.clear();
        lobby = std::make_unique<Lobby>(
            player, content, [this](const std::string& name, const ValueList&) { events.push_back(name); },
            [this](int milliseconds, std::function<void()> work) { later.emplace_back(milliseconds, std::move(work)); },
            [] { return false; });
        lobby->Call("GetLobbyData", {});
    }
    void PassTime(int milliseconds)
    {
        const auto due = std::exchange(later, {});
        for (const auto& [time, work] : due)
            if (time <= milliseconds) work();
    }
    Value Ask(const std::string& path, const std::string& body = "{}")
    {
        Request request;
        request.body = body;
        Call call(request, player, content);
        FindAnswer("POST", path)->Run(call);
        const Value messages = ValueMap{};
        for (const Value& message : call.messages) messages.Set(message[0].To<std::string>(), message);
        return messages;
    }
    std::string EventNow()
    {
        const Request none;
        return RunningBossEvent(Call(none, player, content))["ID"].Text();
    }

    SampleContent content;
    Value player = content.NewPlayer();
    std::unique_ptr<Lobby> lobby;
    std::vector<std::pair<int, std::function<void()>>> later;
    std::vector<std::string> events;
};

} // namespace

TEST_F(BossServer, GoesOnSearchingAfterARestart)
{
    Start();
    const Value slot = ValueMap{{"ID", player["id"]}, {"isLeader", true}, {"isReady", true}, {"factionId", Faction(7).Id()}};
    lobby->Call("CreateRoom", {ValueMap{{"bossDifficulty", 1}, {"isGlobal", false}, {"startFindAt", 0}, {"isInMatch", false}}, slot});
    lobby->Call("ChangeRoomMode", {});
    Start();
    PassTime(25000);
    EXPECT_THAT(events, testing::Contains(testing::AnyOf("Matchmaking", "MatchNotFound")));

    SetHoursAhead(RunningWeeks::HoursUntil("BossEvents.Battle") + 24 * 8);
    Start();
    EXPECT_TRUE(player["boss_room"].IsNull()) << "the next boss has rooms of his own";
}

TEST_F(BossServer, SendsMatesWithTheMovesOfTheirOwnSuperstars)
{
    Start();
    const Value slot = ValueMap{{"ID", player["id"]}, {"isLeader", true}, {"isReady", true}, {"factionId", Faction(7).Id()},
        {"battleInfo", "{}"}, {"consumables", ValueList{}}};
    lobby->Call("CreateRoom", {ValueMap{{"bossDifficulty", 1}, {"isGlobal", false}, {"startFindAt", 0}, {"isInMatch", false}}, slot});
    PassTime(40000);
    lobby->Call("StartBattleNoMin", {slot});
    int mates = 0;
    for (const auto& [id, info] : Json::Parse(player["battle"]["battle_data"].Text()).Map()) {
        if (id == player["id"].Text()) continue;
        ++mates;
        const Value superstar = info["playerWrestlersList"][0], row = content.Row("Wrestler", superstar["ID"].Text());
        EXPECT_EQ(superstar["Loadout"][0], row["C0"]) << id;
        EXPECT_EQ(superstar["Loadout"][2], row["C2"]) << id; // his finisher
        EXPECT_EQ(player["boss_room"]["slotsData"][id]["abilitiesId"][0], row["C0"]) << id;
    }
    EXPECT_GT(mates, 0);

    player.Set("battle", nullptr); // an attack in an invasion has been asked for since, and did not begin
    Start();
    EXPECT_TRUE(player["boss_room"].IsNull());
}

TEST_F(BossServer, CountsABattleThatBeganInTime)
{
    SetHoursAhead(RunningWeeks::HoursUntil("BossEvents.BattleEnd") + 1); // by now it is over
    const Request none;
    for (const int64_t seconds : {-60, 60}) {
        Call call(none, player, content);
        player.Set("battle", ValueMap{{"id", "b"}, {"quest", ""}, {"kind", "boss"},
                                 {"began", RunningWeeks::SecondsOf(RunningBossEvent(call)["BattleEnd"]) + seconds}});
        CountBossBattle(call, 100);
    }
    EXPECT_EQ(player["boss_season"]["score"].To<int>(), 100);
}

// His mates are all ready when their faction shows him the door.
TEST_F(BossServer, LetsGoWhoIsNotInTheFactionAnyMore)
{
    Ask("lk_faction_boss/get_active_boss_event");
    Start();
    const std::string room = lobby->Call("GetLobbyData", {}).Map().ValueAt(0)["Id"].Text();
    const Value slot = ValueMap{{"ID", player["id"]}, {"isLeader", false}, {"isReady", true}, {"battleInfo", "{}"}};
    lobby->Call("JoinRoom", {room, slot});
    lobby->Call("UpdatePersonalData", {slot, "Ready"});
    const Request none;
    Call call(none, player, content);
    PutOut(call);
    const Value before = player["battle"];
    PassTime(60000);
    EXPECT_EQ(player["battle"], before) << "he is not taken along";

    // Had it begun before, it would have counted.
    player.Set("battle", ValueMap{{"id", "b"}, {"quest", ""}, {"kind", "boss"}, {"began", NowSeconds()}});
    CountBossBattle(call, 100);
    EXPECT_EQ(player["boss_season"]["score"].To<int>(), 100);

    player.Set("faction", ValueMap{{"syndicate_id", Faction(8).Id()}, {"role", "Recruit"}});
    const Value rooms = lobby->Call("GetLobbyData", {});
    EXPECT_GT(rooms.Count(), 0);
    for (const auto& [id, other] : rooms.Map())
        for (const auto& [member, place] : other["slotsData"].Map())
            EXPECT_EQ(Faction::Of(Person::Find(std::string(member))).number, 8) << "of the new faction";
}

TEST_F(BossServer, LeavesEachFactionWhatItsPeopleHaveWon)
{
    Ask("lk_faction_boss/get_active_boss_event");
    player["boss_season"].Set("fellows", ValueMap{{Person(Faction(7).First() + 3).Id(), 10'000'000}});
    const auto isFirst = [&] {
        const Value reply = Ask("lk_faction_boss/get_leaderboards", Json::Write(ValueMap{{"event_id", EventNow()}}));
        return reply[std::to_string(int(Message::GET_FACTION_BOSS_LEADERBOARD))][2]["external_lb"][0]["id"] ==
               player["faction"]["syndicate_id"];
    };
    EXPECT_TRUE(isFirst());
    player.Set("faction", ValueMap{{"syndicate_id", Faction(8).Id()}, {"role", "Recruit"}});
    EXPECT_FALSE(isFirst()) << "he is in another one now";
}

TEST_F(BossServer, PaysForTheLevelsThatWereSkipped)
{
    const Value team = ValueMap{{player["id"].Text(), ValueMap{{"playerWrestlersList", ValueList{ValueMap{{"ID", "SS_1012S"}}}}}}};
    const auto win = [&](const char* boss) {
        player.Set("battle", ValueMap{{"id", boss}, {"quest", boss}, {"difficulty", 0}, {"kind", "boss"}, {"boss", boss},
                                 {"battle_data", Json::Write(team)}, {"mates", 1}});
        player.Set("battle_result", ValueMap{{"victory", true}});
        const std::string prizes =
            Ask("lk_battle/get_boss_battle_match_result", Json::Write(ValueMap{{"battle_id", boss}}))["53001"][3]["OTR"].Text();
        return prizes.empty() ? 0 : 1 + std::ranges::count(prizes, ',');
    };
    EXPECT_EQ(win("Boss_Sofa_3"), 3);
    EXPECT_EQ(win("Boss_Sofa"), 0);
    EXPECT_EQ(win("Boss_Sofa_4"), 1);
    EXPECT_EQ(win("Boss_Wardrobe_2"), 2) << "each boss has prizes of his own";
    EXPECT_EQ(win("Boss_Sofa_4"), 0);

    const auto paid = [&] {
        int highest = 0;
        for (const Value& level : Ask("lk_faction_boss/get_active_boss_event")["53006"][2]["OTR"].List())
            highest = std::max(highest, level.To<int>());
        return highest;
    };
    const int first = paid();
    SetHoursAhead(RunningWeeks::HoursUntil("BossEvents.Battle") + 24 * 4);
    EXPECT_THAT((std::set{first, paid()}), testing::ElementsAre(2, 4));
}

TEST_F(BossServer, SettlesTheLastBossAlsoAfterWeeks)
{
    Ask("lk_faction_boss/get_active_boss_event");
    player["boss_season"].Set("battles", 10);
    player["boss_season"].Set("score", 800);
    SetHoursAhead(RunningWeeks::HoursUntil("BossEvents.Battle") + 8 * 7 * 24);
    Ask("lk_faction_boss/get_active_boss_event");
    EXPECT_TRUE(player["mail"].List().Any([](const Value& mail) { return mail["subject"].Text() == "!!BOSS_RANK_MAIL"; }));
}

TEST_F(BossServer, SettlesTheLastBossWhenTheNextOneComes)
{
    Ask("lk_faction_boss/get_active_boss_event");
    const std::string last = EventNow();
    player["boss_season"].Set("battles", 10);
    player["boss_season"].Set("score", 800);
    for (int hours = 24; EventNow() == last; hours += 24) SetHoursAhead(RunningWeeks::HoursUntil("BossEvents.Battle") + hours);
    Ask("lk_faction_boss/get_active_boss_event");
    std::vector<std::string> subjects;
    for (const Value& mail : player["mail"].List()) subjects.push_back(mail["subject"].Text());
    EXPECT_THAT(subjects, testing::IsSupersetOf({"!!BOSS_RANK_MAIL", "!!BOSS_MILESTONE_MAIL"}));

    int64_t score = 0;
    for (const Value& member :
        Ask("lk_faction_boss/get_leaderboards", Json::Write(ValueMap{{"event_id", last}}))["53022"][2]["internal_lb"].List())
        if (member["id"] == player["id"]) score = member["score"].To<int64_t>();
    EXPECT_EQ(score, 800) << "in its ranking he stands as he was paid";
}
