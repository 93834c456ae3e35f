// Who leads a faction of his own: people come, go and help him for weeks.
#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Factions.h"
#include "localserver/InvasionSeason.h"
#include "localserver/InvasionWar.h"
#include "localserver/Outings.h"
#include "localserver/people/Club.h"
#include "localserver/people/Life.h"
#include "localserver/SampleContent.h"
#include "tests/support/Ask.h"
#include "tests/support/TestRun.h"

namespace {

constexpr int64_t kBegin = 1798534800; // a Tuesday morning

struct Founders : testing::Test {
    Founders()
    {
        GoTo(0);
        player = content.NewPlayer();
        player.Set("faction", ValueMap{{"syndicate_id", "own-1"}, {"syndicate_display_name", "Night Owls"}, {"role", "Leader"},
                                  {"recruitment_status", "open"}, {"joined_at", kBegin}, {"founded_at", kBegin}, {"arrived", 8}});
    }
    ~Founders() override { SetClock(0); }
    static void GoTo(int64_t minutes) { SetClock((kBegin + minutes * 60) * 1000); }
    Value Ask(const std::string& path, const Value& fields = ValueMap()) { return AskFor(player, content, path, fields); }
    bool HasMail(const std::string& key) const
    {
        return player.Contains("mail") && Json::Write(player["mail"]).find(key) != std::string::npos;
    }
    void Found(const std::string& name)
    {
        player["currencies"].Set("SoftCurrency", 1'000'000);
        Ask("ic_syndicate/create_syndicate", ValueMap{{"name", name}, {"recruitment_status", "open"}, {"league_req", 1}});
    }
    // Who is out with each outing, in which state, and for how long.
    std::string Outings()
    {
        const Request none;
        Call call(none, player, content);
        return Json::Write(OutingsOf(call));
    }

    TestRun run;
    const SampleContent content;
    Value player;
};

TEST_F(Founders, NeverTurnTheLastOneAway)
{
    Club club(player);
    for (int i = 0; i < 100; ++i) {
        const std::optional<Person> person = club.FindNewcomer();
        ASSERT_TRUE(person) << i;
        club.LetWait(*person);
        EXPECT_NE(club.FindNewcomer()->number, person->number) << "he waits already";
        club.Dismiss(*person);
    }
    while (const std::optional<Person> person = club.FindNewcomer()) club.Admit(*person);
    EXPECT_EQ(club.Members().size(), 29);
}

TEST_F(Founders, LoseNoOutingWhenSomebodyComesOrGoes)
{
    Outings();
    for (int minutes = 15; minutes < 240; minutes += 15) {
        GoTo(minutes);
        Club club(player);
        const bool isKick = minutes % 2 == 1;
        const Person person = isKick ? club.Members().front() : *club.FindNewcomer();
        if (!isKick) club.LetWait(person);
        const std::string before = Outings();
        Ask(isKick ? "ic_syndicate/kick_member" : "ic_syndicate/approve_application", ValueMap{{"target_user_id", person.Id()}});
        EXPECT_EQ(Outings(), before) << minutes;
    }
}

TEST_F(Founders, KeepWhatWasWonWithSomebodyWhoIsGone)
{
    const Request none;
    const auto points = [&] {
        Call call(none, player, content);
        const Invasion invasion = FindInvasion(call);
        const Sides sides = FindSides(call, invasion, OwnInvasionTeam(call, invasion));
        return PlayWar(call, invasion, sides, NowSeconds()).points[size_t(sides.own)];
    };
    player["faction"].Set("arrived", 20);
    player.Set("invasion", nullptr);
    const auto together = [&] { // what the group quests have come to, and the talent of each day's scouts
        std::vector<int64_t> sums;
        for (const char* path : {"ic_syndicate/get_faction_quests", "lk_faction_boss/get_event_scout_mission_data"}) {
            Call call(none, player, content);
            FindAnswer("POST", path)->Run(call);
            const Value reply = call.messages.back()[2];
            if (const Value* quests = reply.Find("side_quest_data"))
                for (const Value& quest : quests->List()) sums.push_back(AmountIn(quest, "current_progress"));
            else
                for (const char* mission : {"Scout_Keyhole", "Scout_Attic"}) sums.push_back(AmountIn(reply[mission], "total_talent"));
        }
        return sums;
    };
    GoTo(27 * 60); // in the next day's invasion
    const Race race{.seed = 5, .begin = kBegin, .end = kBegin + 3 * kSecondsPerDay, .goodDay = 1000};
    const int64_t won = points(), raced = Club(player).PlaceIn(race, NowSeconds(), 0).points;
    std::vector<int64_t> done = together();
    EXPECT_GT(won, 0);
    EXPECT_GT(done.back(), 0);
    for (int i = 0; i < 12; ++i) {
        Ask("ic_syndicate/kick_member", ValueMap{{"target_user_id", Club(player).Members().front().Id()}});
        EXPECT_EQ(points(), won);
        const std::vector<int64_t> before = std::exchange(done, together());
        for (size_t each = 0; each < done.size(); ++each) EXPECT_GE(done[each], before[each]) << each;
        EXPECT_EQ(Club(player).PlaceIn(race, NowSeconds(), 0).points, raced);
    }
}

TEST_F(Founders, WinWithANewcomerFromTheDayThatHeComes)
{
    const Race race{.seed = 5, .begin = kBegin, .end = kBegin + 3 * kSecondsPerDay, .goodDay = 1000};
    const auto points = [&] { return Club(player).PlaceIn(race, NowSeconds(), 0).points; };
    GoTo(36 * 60);
    Club club(player);
    const int64_t before = points();
    std::vector<Person> newcomers;
    for (int i = 0; i < 5; ++i) newcomers.push_back(*club.FindNewcomer()), club.Admit(newcomers.back());
    EXPECT_EQ(points(), before);
    for (const Person& newcomer : newcomers) club.Dismiss(newcomer), club.Admit(newcomer);
    EXPECT_EQ(points(), before);
    GoTo(60 * 60);
    int64_t sum = 0;
    for (const Ladder::Place& place : Club(player).RanksIn(race, NowSeconds(), 0).Top(40)) sum += place.points;
    EXPECT_GT(points(), before);
    EXPECT_EQ(sum, points()) << "the members' list adds up";
}

TEST_F(Founders, FindNoFullHouseAfterAnAfternoon)
{
    player.Set("faction", nullptr);
    Found("Night Owls");
    const Request none;
    Life life;
    for (const int minutes : {0, 4 * 60}) {
        GoTo(minutes);
        Call call(none, player, content);
        life.GoOn(call, NowSeconds());
    }
    EXPECT_GE(Club(player).Members().size(), 7u);
    EXPECT_LE(Club(player).Members().size(), 12u) << "the others come one by one";
}

TEST_F(Founders, GetTheLeadBackThatTheyHaveHandedOver)
{
    const Person other = Club(player).Members()[3];
    Ask("ic_syndicate/transfer_leadership", ValueMap{{"new_user_id", other.Id()}});
    EXPECT_EQ(Club(player).OwnRole(), "CoLeader");
    Ask("ic_syndicate/kick_member", ValueMap{{"target_user_id", other.Id()}});
    EXPECT_TRUE(Club(player).Has(other.number)) << "nobody shows the leader the door";
    const Request none;
    Life life;
    for (int hours = 0; hours <= 5 * 24; hours += 8) {
        GoTo(hours * 60);
        Call call(none, player, content);
        life.GoOn(call, NowSeconds());
        if (hours == 24) EXPECT_EQ(Club(player).OwnRole(), "CoLeader");
    }
    EXPECT_EQ(Club(player).OwnRole(), "Leader");
    EXPECT_EQ(Club(player).RoleOf(other.number), "CoLeader");
}

// Whenever he leaves, and whatever he founds then.
TEST_F(Founders, TakeTheirShareOfAnInvasionAlong)
{
    constexpr int kPreparation = 36, kInBattle = 51, kAfterIt = 60, kInTheNext = 84; // hours
    for (const int left : {kInBattle, kAfterIt})
        for (const bool foundsAnew : {false, true}) {
            player.Set("invasion", nullptr);
            player.Set("mail", ValueList());
            player.Set("faction", ValueMap{{"syndicate_id", "own-1"}, {"syndicate_display_name", "Night Owls"}, {"role", "Leader"},
                                      {"joined_at", kBegin}, {"founded_at", kBegin}, {"arrived", 20}});
            GoTo(kPreparation * 60);
            const std::string invasion = Ask("lk_invasion/team/join_team", ValueMap{{"faction_id", "own-1"}})[2]["invasion_id"].Text();
            GoTo(kInBattle * 60);
            Ask("lk_invasion/overall/get_invasion_data");
            GoTo(left * 60);
            Ask("ic_syndicate/leave_syndicate");
            if (foundsAnew) Found("Early Birds");
            EXPECT_EQ(HasMail("INVASION_MAIL"), left == kAfterIt) << invasion << " " << left << " " << foundsAnew;
            GoTo(kInTheNext * 60);
            Ask("lk_invasion/overall/get_invasion_data");
            EXPECT_TRUE(HasMail("INVASION_MAIL")) << invasion << " " << left << " " << foundsAnew;
        }
}

// In the season's last invasion, with which their faction has come far.
TEST_F(Founders, WinInTheLeagueOfTheFactionThatTheyFoughtFor)
{
    constexpr int kPreparation = 85, kInBattle = 99, kInTheNext = 156; // hours
    const Value old = ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}, {"joined_at", kBegin - 1'000'000}};
    const Value own = player["faction"];
    own.Set("arrived", 20);
    const auto prizeOf = [&](const Value& first, const char* next, bool goes) {
        for (const char* key : {"invasion", "invasion_season", "faction_left"}) player.Set(key, nullptr);
        player.Set("mail", ValueList());
        player.Set("faction", Json::Parse(Json::Write(first)));
        GoTo(kPreparation * 60);
        Ask("lk_invasion/team/join_team", ValueMap{{"faction_id", first["syndicate_id"]}});
        GoTo(kInBattle * 60);
        Ask("lk_invasion/overall/get_invasion_data");
        const Request none;
        Call call(none, player, content);
        if (goes) PutOut(call);
        if (*next) player.Set("faction", ValueMap{{"syndicate_id", next}, {"role", "Recruit"}, {"joined_at", NowSeconds()}});
        GoTo(kInTheNext * 60);
        Ask("lk_invasion/overall/get_invasion_data");
        for (const Value& mail : player["mail"].List())
            if (mail["subject"] == Value("!!INVASION_MAIL")) return Json::Write(mail["custom_data"]["rewards"]);
        return std::string();
    };
    for (const Value& first : {old, own}) {
        const std::string prize = prizeOf(first, "", false);
        EXPECT_NE(prize, "");
        EXPECT_EQ(prizeOf(first, "", true), prize) << first["syndicate_id"].Text();
        for (int other = 8; other < 12; ++other) EXPECT_EQ(prizeOf(first, Faction(other).Id().c_str(), true), prize) << other;
    }
}

TEST_F(Founders, LeaveAFactionWhatItHasWon)
{
    constexpr int kPreparation = 36, kInBattle = 51; // hours
    player["faction"].Set("arrived", 20);
    GoTo(kPreparation * 60);
    Ask("lk_invasion/team/join_team", ValueMap{{"faction_id", "own-1"}});
    GoTo(kInBattle * 60);
    Ask("lk_invasion/overall/get_invasion_data");
    const Request none;
    Call call(none, player, content);
    CountInvasionPoints(call, 40);
    const auto season = [&] { return Ask("lk_invasion/leaderboard/get_top_100_my_league")[2]; };
    const int64_t won = AmountIn(season()["my_rank"], "point");
    EXPECT_GT(won, 0);
    Ask("ic_syndicate/leave_syndicate");
    EXPECT_EQ(AmountIn(season()["my_rank"], "point"), won) << "he keeps his share";
    EXPECT_NE(Json::Write(season()["my_league"]).find("Night Owls"), std::string::npos);
    Found("Early Birds");
    EXPECT_EQ(AmountIn(season()["my_rank"], "point"), 0);
    EXPECT_EQ(AmountIn(season()["my_rank"], "prize_point"), won);
    Ask("ic_syndicate/leave_syndicate");
    Ask("ic_syndicate/join_syndicate", ValueMap{{"syndicate_id", "own-1"}});
    EXPECT_EQ(AmountIn(season()["my_rank"], "point"), won);
}

// Whenever he founds one, and whomever he fights for then.
TEST_F(Founders, TakeTheirShareOfASeasonAlong)
{
    constexpr int kInBattle = 99, kInTheNext = 123, kLater = 150, kAfterTheEnd = 160; // hours
    enum Deed { Fights, Founds };
    const auto prizeOf = [&](const std::vector<std::pair<int, Deed>>& deeds) {
        for (const char* key : {"invasion", "invasion_season", "faction_left"}) player.Set(key, nullptr);
        player.Set("mail", ValueList());
        player.Set("faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}, {"joined_at", kBegin - 1'000'000}});
        for (const auto& [hours, deed] : deeds) {
            GoTo(hours * 60);
            Ask("lk_invasion/overall/get_invasion_data");
            const Request none;
            Call call(none, player, content);
            if (deed == Fights) CountInvasionPoints(call, 40);
            else Ask("ic_syndicate/leave_syndicate"), Found("Early Birds");
        }
        GoTo(kAfterTheEnd * 60);
        Ask("lk_invasion/leaderboard/get_top_100_my_league");
        for (const Value& mail : player["mail"].List())
            if (mail["subject"] == Value("!!INVASION_SEASON_MAIL")) return Json::Write(mail["custom_data"]["rewards"]);
        return std::string();
    };
    const std::string prize = prizeOf({{kInBattle, Fights}});
    EXPECT_NE(prize, "");
    EXPECT_EQ(prizeOf({{kInBattle, Fights}, {kLater, Founds}}), prize);
    EXPECT_EQ(prizeOf({{kInBattle, Founds}, {kInBattle, Fights}}), prize) << "he still fights for those whom he has just left";
    EXPECT_EQ(prizeOf({{kInBattle, Fights}, {kInBattle + 1, Founds}, {kInTheNext, Fights}}), prize) << "another fight takes nothing away";
}

TEST_F(Founders, AlwaysFindTheirWayBack)
{
    player["faction"].Set("recruitment_status", "closed");
    player["faction"].Set("league_req", 10);
    player["faction"].Set("logos", ValueList{"ALLIANCELOGOS_L7"});
    Ask("ic_syndicate/leave_syndicate");
    for (int number = 0, joined = 0; joined < 7; ++number) // he sees the world first
        if (Ask("ic_syndicate/join_syndicate", ValueMap{{"syndicate_id", Faction(number).Id()}})[1].To<int>() == 0 && ++joined)
            Ask("ic_syndicate/leave_syndicate");
    const Value shown = Ask("ic_syndicate/get_syndicate", ValueMap{{"syndicate_id", "own-1"}})[2];
    EXPECT_NE(shown.Text().find(R"("recruitment_status":"open")"), std::string::npos) << "the game asks before the server does";
    Ask("ic_syndicate/join_syndicate", ValueMap{{"syndicate_id", "own-1"}});
    ASSERT_FALSE(player["faction"].IsNull());
    EXPECT_EQ(player["faction"]["recruitment_status"].Text(), "closed") << "for everybody else";
    Ask("ic_syndicate/leave_syndicate");
    Found("Night Owls");
    EXPECT_TRUE(player["faction"].IsNull()) << "its name is taken";
    for (const char* emblem : {"ALLIANCELOGOS_L8", "ALLIANCELOGOS_L9"}) { // each ends with him, its last member
        Found("Early Birds");
        EXPECT_TRUE(player["faction"]["logos"].List().Contains(Value("ALLIANCELOGOS_L7"))) << "what he has paid for";
        player["faction"]["logos"].List().push_back(emblem);
        Ask("ic_syndicate/leave_syndicate");
    }
    Ask("ic_syndicate/join_syndicate", ValueMap{{"syndicate_id", "own-1"}});
    EXPECT_EQ(Club(player).Members().size(), 8u) << "the first one goes on without him";
    EXPECT_EQ(player["faction"]["logos"].Count(), 3);
}

// A young faction would let him wait: he is a member of an old one, which shows him the door while his superstars are away.
TEST_F(Founders, GetBackWhatTheyPaidToRushAnOuting)
{
    player.Set("faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}, {"joined_at", kBegin}, {"outings_done", 1}});
    player["currencies"].Set("HardCurrency", 1000);
    Outings();
    Ask("lk_enterprise/join_mission", ValueMap{{"slot_index", 0}, {"ss_ids", Json::Write(ValueList{player["superstars"][0]["ID"]})}});
    for (int minutes = 0; minutes < 24 * 60 && AmountIn(player["currencies"], "HardCurrency") == 1000; minutes += 5) {
        GoTo(minutes);
        Ask("lk_enterprise/rush_mission", ValueMap{{"slot_index", 0}, {"rush_type", 2}});
    }
    const int64_t price = 1000 - AmountIn(player["currencies"], "HardCurrency");
    ASSERT_GT(price, 0);
    const Request none;
    Call call(none, player, content);
    PutOut(call);
    EXPECT_TRUE(HasMail("HardCurrency:" + std::to_string(price)));
}

// While he chose an emblem for it, another faction has let him in.
TEST_F(Founders, FindTheEmblemThatTheyBoughtBeforehand)
{
    player.Set("faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}, {"joined_at", kBegin}});
    player["currencies"].Set("HardCurrency", 1000);
    Ask("ic_syndicate/purchase_logo", ValueMap{{"logo_id", "L12"}});
    EXPECT_LT(AmountIn(player["currencies"], "HardCurrency"), 1000);
    Ask("ic_syndicate/leave_syndicate");
    Found("Early Birds");
    EXPECT_TRUE(player["faction"]["logos"].List().Contains(Value("L12")));
}

// The answer to his founding got lost, so he tries another one.
TEST_F(Founders, HearThatTheyAreInOneAlready)
{
    for (int number = 0; number < 5; ++number) {
        const Value faction = Ask("ic_syndicate/join_syndicate", ValueMap{{"syndicate_id", Faction(number).Id()}});
        EXPECT_EQ(faction[2].Text(), "own-1") << "where he is";
        EXPECT_EQ(Club(player).Name(), "Night Owls");
    }
}

TEST_F(Founders, HaveNobodyInTwoFactions)
{
    constexpr int kDays = 10;
    const Request none;
    Life life;
    int64_t begin = 0;                 // hours
    for (const int before : {8, 29}) { // of a full house some follow him to the next one
        GoTo(begin * 60);
        player.Set("faction_left", ValueList());
        player.Set("faction", ValueMap{{"syndicate_id", "own-1"}, {"syndicate_display_name", "Night Owls"}, {"role", "Leader"},
                                  {"joined_at", kBegin}, {"arrived", before}});
        Ask("ic_syndicate/leave_syndicate");
        Found("Early Birds");
        for (const int64_t end = begin + kDays * 24; begin < end; begin += 8) {
            GoTo(begin * 60);
            Call call(none, player, content);
            life.GoOn(call, NowSeconds());
        }
        const Club first = Club::LeftBehind(player).front(), second(player);
        EXPECT_GE(first.Members().size(), std::min<size_t>(size_t(before), 14)) << "it goes on without him";
        EXPECT_GE(second.Members().size(), 14u);
        for (const Person& member : second.Members()) EXPECT_FALSE(first.Has(member.number)) << member.Name();
        EXPECT_TRUE(std::ranges::any_of(first.Members(), [&](const Person& each) { return first.RoleOf(each.number) == "Leader"; }));
        const Race race{.seed = 5, .begin = kBegin, .end = kBegin + 60 * kSecondsPerDay, .goodDay = 1000};
        EXPECT_EQ(second.RanksIn(race, NowSeconds(), 0).Top(40).size(), second.Members().size() + 1) << "no strangers";
    }
}

TEST_F(Founders, MeetOnlyThoseWhoAreGoodEnough)
{
    player["faction"].Set("arrived", 0);
    player["faction"].Set("league_req", 8);
    Club club(player);
    while (const std::optional<Person> person = club.FindNewcomer()) club.Admit(*person);
    EXPECT_GT(club.Members().size(), 2);
    for (const Person& member : club.Members()) EXPECT_GE(member.League(), 8) << member.Name();
    player["faction"].Set("league_req", 1);
    while (const std::optional<Person> person = club.FindNewcomer()) club.Admit(*person);
    EXPECT_EQ(club.Members().size(), 29) << "the others come once they may";
}

// An altered request changes nothing, and spoils nothing for later.
TEST_F(Founders, AreNotHarmedByRequestsThatNobodyShouldSend)
{
    Ask("ic_syndicate/reject_application", ValueMap{{"target_user_id", "nobody"}});
    EXPECT_FALSE(player["faction"].Contains("gone"));
    const Value faction = player["faction"];
    player.Set("faction", nullptr);
    for (const char* claim : {"claim_solo_quest_reward", "claim_solo_quest_reward_all", "claim_group_points", "claim_milestone_reward"})
        Ask(("ic_syndicate/" + std::string(claim)).c_str(), ValueMap{{"quest_id", "x"}, {"milestone_id", "x"}});
    EXPECT_FALSE(player.Contains("faction_quests"));
    player.Set("help_calls", ValueList{ValueMap{{"UserId", "person-1"}, {"wrestlerId", "SS_1"}, {"timeExpire", kBegin + 60},
                                 {"progressCurrent", 0}, {"progressMax", 5}}}); // of a mate whom he has left
    const Value help = ValueMap{{"otherPlayerId", "person-1"}, {"wrestlerId", "SS_1"}};
    for (const Value& present : {Value(), faction}) {
        player.Set("faction", present);
        EXPECT_LT(Ask("lk_healtask/accept_heal_request", help)[1].To<int>(), 0) << "and no plaster is gone";
    }
    player.Set("faction_quests", ValueMap{{"day", 1}, {"period", 1}, {"solo", ValueMap()}, {"solo_claimed", ValueList()},
                                     {"is_grand_claimed", false}, {"presents", ValueList()}}); // as an older server has left it
    EXPECT_EQ(Ask("ic_syndicate/get_faction_quests")[1].To<int>(), 0);
}

} // namespace
