#include "localserver/Deeds.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Call.h"
#include "localserver/League.h"
#include "localserver/SampleContent.h"
#include "tests/support/TestRun.h"

namespace {

struct Deeds : testing::Test {
    // Answers the reply's messages by their type.
    Value Ask(const std::string& path, const std::string& body = "{}")
    {
        Request request;
        request.body = body;
        Call call(request, player, content);
        FindAnswer("POST", path)->Run(call);
        return ByType(call);
    }
    Value Do(const Deed& deed)
    {
        const Request none;
        Call call(none, player, content);
        Did(call, deed);
        return ByType(call);
    }
    static Value ByType(const Call& call)
    {
        const Value messages = ValueMap{};
        for (const Value& message : call.messages) messages.Set(message[0].To<std::string>(), message);
        return messages;
    }

    SampleContent content;
    Value player = content.NewPlayer();
};

} // namespace

TEST_F(Deeds, CountForMissionsAndObjectives)
{
    const Value news = Do({"win", {}, 2});
    EXPECT_EQ(Json::Write(news["42150"][2]["M1"]["progress_data"]), R"({"progress":1,"total":1,"claimed":false,"claimed_by":0})");
    EXPECT_EQ(news["42150"][2]["M2"]["progress_data"]["progress"].To<int>(), 2);
    EXPECT_FALSE(news["42150"][2].Contains("DM_Bag"));
    EXPECT_EQ(news["42050"][2]["league_objective"]["O3"]["point"].To<int>(), 10);
    EXPECT_TRUE(Do({"sneeze"}).Map().empty());
}

TEST_F(Deeds, ArePaidOnce)
{
    const std::string mission = R"({"daily_mission_id": "M1"})", milestone = R"({"ms_idx": 0})";
    EXPECT_LT(Ask("lk_league/claim_daily_missions_r42", mission)["42101"][1].To<int>(), 0);
    EXPECT_LT(Ask("lk_league/claim_daily_milestones_rewards", milestone)["42102"][1].To<int>(), 0);
    Do({"win"});
    EXPECT_EQ(Ask("lk_league/claim_daily_missions_r42", mission)["42101"][1].To<int>(), 0);
    EXPECT_LT(Ask("lk_league/claim_daily_missions_r42", mission)["42101"][1].To<int>(), 0);

    const Value reply = Ask("lk_league/claim_daily_milestones_rewards", milestone);
    EXPECT_EQ(reply["42102"][1].To<int>(), 0);
    EXPECT_EQ(reply["42000"][2]["laurel_point"].To<int>(), 5); // which lead along the track
}

TEST_F(Deeds, OfYesterdayCountNoMore)
{
    Do({"win"});
    Ask("lk_league/claim_daily_missions_r42", R"({"daily_mission_id": "M1"})");
    SetHoursAhead(24);
    const Value league = Ask("lk_league/get_player_league_data")["42000"][2];
    SetHoursAhead(0);
    EXPECT_EQ(league["mission_point"].To<int>(), 0);
    EXPECT_EQ(league["dm_list"]["list"]["M1"]["progress_data"]["progress"].To<int>(), 0);
    EXPECT_GT(league["dm_list"]["reset_time"].To<int64_t>(), NowSeconds() + kSecondsPerDay);
}

TEST_F(Deeds, BringTheContestItsPoints)
{
    const int before = player["contest"]["score"].To<int>();
    const Value news = Do({"win", {}, 2});
    EXPECT_EQ(news["3414"][2][0]["score"].To<int>(), before + 20);
    EXPECT_EQ(news["3414"][2][0]["event_points"]["Tidy_Win"].To<int>(), 2); // times
    for (const Value& record : news["3414"][2].List()) EXPECT_FALSE(record["eventID"].Text().starts_with("Gala")) << "it is for VIPs";

    EXPECT_EQ(Do({"gacha", {}, 5})["3414"][2][0]["score"].To<int>(), before + 40); // it pays twice
    EXPECT_FALSE(Do({"gacha"}).Contains("3414"));
}

TEST_F(Deeds, SpeakUpForTheContestWhenItMatters)
{
    player.Set("contest", ValueMap{});
    std::string told;
    for (int win = 1; win <= 15; win++) {
        const Value news = Do({"win"});
        for (const Value& toast : news.Contains("3413") ? news["3413"][2].List() : ValueList())
            if (toast["event_id"].Text().starts_with("Contest")) told += Format("{0}/{1} ", toast["current"], toast["max"]);
    }
    EXPECT_EQ(told, "10/50 30/50 50/50 100/150 150/150 ");
}

// Whoever rises by points gets what those get who have met all goals, and what he has not claimed of the last league.
TEST_F(Deeds, LeadIntoTheNextLeagueWithItsPrizes)
{
    player["league"]["objectives"]["O3"].Set("point", 10);
    const Request none;
    Call call(none, player, content);
    const int64_t cash = call.BalanceOf("HardCurrency"), tokens = call.BalanceOf("GachaToken");
    EarnLeaguePoints(call, 230);
    EXPECT_EQ(player["league"]["id"].To<int>(), 3);
    EarnLeaguePoints(call, 640); // through the fourth into the fifth
    EXPECT_EQ(player["league"]["id"].To<int>(), 5);
    EXPECT_EQ(call.BalanceOf("HardCurrency"), cash + 30 + 40);
    EXPECT_EQ(call.BalanceOf("GachaToken"), tokens + 5);
    EXPECT_EQ(Json::Write(player["mail"].List().back()["custom_data"]["rewards"]), R"(["GachaToken:2"])");
    EXPECT_TRUE(ByType(call)["42050"][2]["league_up_history"].Contains("5")) << "or the game celebrates nothing";
}

// Whoever has trained everybody to the top is not asked to train; one level short of it is too little for a mission that wants two.
TEST_F(Deeds, AreAskedOfThoseWhoCanDoThem)
{
    const struct {
        int levelsLeft;
        bool isAsked;
    } cases[] = {{0, false}, {1, false}, {2, true}};
    const Value levels = content.Table("XPTables");
    for (const auto& c : cases) {
        int left = c.levelsLeft;
        for (const Value& superstar : player["superstars"].List()) {
            const std::string row = content.Row("WrestlerMapLTS", superstar["ID"].Text())["Short"].Text();
            const int top = content.Row("Wrestler", row)["A7"].To<int>();
            superstar.Set("Xp", levels[top - 1 - std::exchange(left, 0)]["Superstar"]);
        }
        player["league"].Map().Remove("day"); // a new one begins
        player.Map().Remove("older_missions");
        player["league"].Set("id", 2);
        player["league"].Set("objectives", ValueMap());
        const Value league = Ask("lk_league/get_player_league_data")["42000"][2],
                    mission = league["dm_list"]["list"]["M4"]["progress_data"];
        EXPECT_EQ(mission["progress"] != mission["total"], c.isAsked) << c.levelsLeft;
        EXPECT_EQ(league["league_objective"].Contains("O2b"), c.levelsLeft == 0) << "who can train at all has time for it";
        Ask("daily_mission/get_daily_missions");
        EXPECT_EQ(player["older_missions"]["list"].List().Contains("DM_LEVEL"), c.isAsked) << c.levelsLeft;
    }
}

// From the sixth league on the day's bags come by themselves, and the faction's quest for the last one is done with them.
TEST_F(Deeds, CountTheBagsThatComeByThemselves)
{
    player.Set("faction", Json::Parse(R"({"syndicate_id": "faction-7", "role": "Officer", "syndicate_level": 6, "syndicate_xp": 0})"));
    player["league"].Set("id", 6);
    player["league"].Map().Remove("day"); // a new one begins
    Ask("lk_userdata/claim_daily_rewards");
    EXPECT_EQ(player["faction_quests"]["solo"]["ClaimFinalDailyBag"].To<int>(), 1);
}
