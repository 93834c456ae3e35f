// What was earned before something ends and fetched by nobody, and matches that are won after an end.
#include "localserver/Ends.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Campaign.h"
#include "localserver/Deeds.h"
#include "localserver/Feuds.h"
#include "localserver/people/Life.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"
#include "tests/support/TestRun.h"

#include <functional>

namespace {

constexpr int64_t kMonday = 1798416000; // 28 December 2026

struct Ends : testing::Test {
    ~Ends() override { SetClock(0); }

    void Begin(double day)
    {
        GoTo(day);
        player = content.NewPlayer();
        Life::LeaveAlone(player, NowSeconds() + 60 * kSecondsPerDay);
        player.Set("contest", ValueMap{});
        player.Set("rank_xp", 1'000'000'000); // no new rank brings prizes of its own
    }
    void GoTo(double day) { SetClock((kMonday + int64_t(day * double(kSecondsPerDay))) * 1000); } // from that Monday
    // The server looks for what is over before it answers, as it does for the game.
    Value Ask(const std::string& path, const Value& fields = ValueMap())
    {
        Request request;
        request.path = path;
        request.body = Json::Write(fields);
        Call call(request, player, content);
        EndWhatIsOver(call);
        call.messages.clear();
        FindAnswer("POST", path)->Run(call);
        return call.messages.empty() ? Value() : call.messages.back();
    }
    void Do(const Deed& deed)
    {
        const Request none;
        Call call(none, player, content);
        Did(call, deed);
    }
    void ComeBack(double day)
    {
        GoTo(day);
        const Request none;
        Call call(none, player, content);
        EndWhatIsOver(call);
        FollowFeud(call);
    }
    void JoinFaction()
    {
        player.Set(
            "faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}, {"joined_at", NowSeconds() - kSecondsPerDay}});
    }
    int64_t Owned(const std::string& item) const { return AmountIn(player["currencies"], item); }
    // By mail, of all letters together.
    int64_t Mailed(const std::string& item) const
    {
        int64_t amount = 0;
        for (const Value& mail : player["mail"].List())
            if (const Value* rewards = mail.Contains("custom_data") ? mail["custom_data"].Find("rewards") : nullptr)
                for (const Value& reward : rewards->List())
                    if (reward.IsText() && Portion(reward.Text()).item == item) amount += Portion(reward.Text()).amount;
        if (player.Contains("versus_rewards"))
            for (const Value& reward : player["versus_rewards"].List()) amount += AmountIn(reward["r"], item);
        return amount;
    }
    // With the first two who may defend there.
    void JoinShowdown()
    {
        const auto id = [&](const Value& superstar) { return content.Row("WrestlerMapLTS", superstar["ID"].Text())["Short"]; };
        for (const Value& first : player["superstars"].List())
            for (const Value& second : player["superstars"].List()) {
                const std::string pair = Json::Write(ValueList{id(first), id(second)});
                if (Ask("lk_versus/battle/set_defensive", ValueMap{{"tourney_id", "Showdown"}, {"ss_ids", pair}})[1].To<int>() == 0) return;
            }
        FAIL() << "nobody may defend";
    }
    // The battle's own server notes how it has ended.
    void EndMatch(bool isVictory)
    {
        player.Set("battle_result", ValueMap{{"victory", isVictory}, {"stars", 3}, {"score", 600}, {"loot_gems", 0},
                                        {"superstars", ValueList{}}, {"foes", ValueList{}}});
    }
    Value Results() { return Ask("lk_battle/get_match_results", ValueMap{{"battle_id", player["battle"]["id"]}}); }

    SampleContent content;
    Value player;
};

} // namespace

// Each is earned, nobody fetches it, and the player comes back when it is over.
TEST_F(Ends, BringByMailWhatWasLeft)
{
    const auto row = [&](const char* table, const char* id) { return content.Row(table, id); };
    const struct {
        const char* what;
        double begin, back;            // days from Monday
        std::function<Portion()> earn; // and read what the page promises
    } cases[] = {
        {"a mission's milestone", 0.5, 1.1,
            [&] {
                Ask("lk_league/get_player_league_data");
                const Value league = row("PlayerLeague", player["league"]["id"].To<std::string>().c_str());
                for (const Value& id : league["DailyMissionIDs"].List()) player["league"]["progress"].Set(id.Text(), 99);
                return Portion(Split(league["MilestoneRewards"].List().back().Text(), ';')[1]);
            }},
        {"an odd job that nobody has looked at", 0.5, 1.1,
            [&] {
                for (int i = 0; i < 3; ++i) Do({"win"});
                return Portion(row("DailyMissions", "DM_WIN")["Reward"].Text());
            }},
        {"the month's track", 1, 4.1,
            [&] {
                Ask("lk_league/get_player_league_data");
                player["currencies"].Set("LaurelPoint", 20);
                return Portion(Split(row("LaurelRewardEvent", "Laurel_1")["NormalReward"][0].Text(), ',')[0]);
            }},
        {"the daily claim, settled and not yet in the purse", 0.99, 3,
            [&] {
                Ask("lk_userdata/claim_daily_rewards");
                return Portion(player["daily_claim"]["waiting"][0].Text());
            }},
        {"the calendar's bonus", 3, 4.1,
            [&] {
                player.Set("calendar", ValueMap{{"last", NowSeconds() - kSecondsPerDay}, {"claims", 6}, {"bonus", 0}});
                Ask("lk_userdata/claim_monthly_calendar_reward");
                return Portion("HardCurrency:50");
            }},
        {"a contest's milestone", 2, 20,
            [&] {
                for (int i = 0; i < 5; ++i) Do({"win"});
                for (const Value& record : Ask("lk_rules_events/get_progress")[2].List())
                    if (record["claimable_milestones"].Count() > 0)
                        return Portion(Split(content.Table("RBEMilestones")[0]["MilestoneRewards"].Text(), ',')[0]);
                return Portion("nothing");
            }},
        {"a showdown's week", 2, 8,
            [&] {
                JoinShowdown();
                player["versus"]["Showdown"].Set("fights", 3);
                return Portion(Split(content.Table("VersusLeagueConfiguration")[1]["WeeklyReward"].Text(), ';')[0]);
            }},
        {"a rank in the Cup", 3.5, 10.5,
            [&] {
                Ask("lk_modular_pve/get_new_pve_progress", ValueMap{{"unique_ids", "[\"Cup-1\"]"}});
                player["books"]["Cup-1"]["Chapters"]["T3"].Set("Best", 99999);
                return Portion("HardCurrency:100");
            }},
        {"the grand tour's final", 3.5, 9.6,
            [&] {
                Ask("lk_modular_pve/get_new_pve_progress", ValueMap{{"unique_ids", "[\"Hourglass-1\"]"}});
                player["books"]["Hourglass-1"]["Chapters"]["T5"].Set("Best", 99999);
                return Portion("HardCurrency:100");
            }},
        {"a task for the faction", 0.5, 1.1,
            [&] {
                JoinFaction();
                Ask("ic_syndicate/get_faction_quests");
                const Value task = content.Table("FactionSoloQuests")[0];
                player["faction_quests"]["solo"].Set(task["ID"].Text(), 999'999);
                return Portion("R47_FactionCurrency:" + task["FCRewardValue"].To<std::string>());
            }},
        {"the faction's tasks of some days", 0.5, 7.1,
            [&] {
                JoinFaction();
                Ask("ic_syndicate/get_faction_quests");
                for (const Value& task : content.Table("FactionGroupQuests").List())
                    player["faction_quests"]["done"].Set(task["ID"].Text(), 999'999'999);
                return Portion(Split(content.Table("FactionGroupQuestMilestones")[0]["RewardsByTiers"].Text(), ';')[0]);
            }},
        {"a feud's first place", 3.9, 5,
            [&] {
                JoinFaction();
                Ask("lk_ff/get_feud_state");
                player["feud"].Set("score", 999'999);
                return Portion("HardCurrency:150");
            }},
        {"an invasion", 1.5, 3,
            [&] {
                JoinFaction();
                Ask("lk_invasion/overall/get_invasion_data");
                player["invasion"].Set("chosen", true);
                GoTo(2);
                const Value data = Ask("lk_invasion/overall/get_invasion_data");
                const std::string text = Json::Write(data), key = "\"items\":\"";
                const size_t at = text.find(key);
                return at == std::string::npos
                           ? Portion("nothing")
                           : Portion(text.substr(at + key.size(), text.find_first_of(",\"", at + key.size()) - at - key.size()));
            }},
        {"what a lucky box brings for its level", 1, 2.1,
            [&] {
                Ask("lk_sbg/get_active_events");
                player["boxes"]["Box_Market"].Set("points", 60);
                return Portion(content.Table("SBGLevelUpBonuses")[0]["LevelUpBonusItems"][0].Text());
            }},
        {"tasks of who has come back after long", 1, 14,
            [&] {
                player.Set("returning", ValueMap{{"gift", "[{}]"}, {"segment", content.Table("RCSegment")[0]["ID"]},
                                            {"start", NowSeconds()}, {"progress", ValueMap()}, {"claimed", ValueList()}});
                const Value task = content.Table("RCSegment")[0]["A2"][0];
                player["returning"]["progress"].Set(task["B0"].Text(), task["B2"]);
                return Portion(task["B4"][0].Text());
            }},
        {"the boss's hardest hitters", 2, 4,
            [&] {
                JoinFaction();
                Ask("lk_faction_boss/get_active_boss_event");
                player["boss_season"].Set("score", 999'999);
                return Portion("HardCurrency:100");
            }},
        {"the same, though he has left his faction", 2, 4,
            [&] {
                JoinFaction();
                Ask("lk_faction_boss/get_active_boss_event");
                player["boss_season"].Set("score", 999'999);
                Ask("ic_syndicate/leave_syndicate");
                return Portion("HardCurrency:100");
            }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Begin(c.begin);
        const Portion prize = c.earn();
        const int64_t before = Mailed(prize.item) + Owned(prize.item);
        ComeBack(c.back);
        Ask("lk_userdata/r52/get_daily_rewards");                                               // as the game does at its start
        const std::string text = "\"" + prize.item + ":" + std::to_string(prize.amount) + "\""; // other prizes come with it
        const bool isEnclosed = Json::Write(player["mail"]).find(text) != std::string::npos;
        EXPECT_TRUE(isEnclosed || Mailed(prize.item) + Owned(prize.item) - before >= prize.amount) << text;
        EXPECT_EQ(Json::Write(player["mail"]).find("\"rewards\":[\"\""), std::string::npos) << "a letter without a present";
        const size_t letters = player["mail"].List().size();
        ComeBack(c.back + 0.1);
        EXPECT_EQ(player["mail"].List().size(), letters) << "once";
    }
}

// Each is bought shortly before the end, and asked for once more after it: the page may still be open.
TEST_F(Ends, SellNothingMore)
{
    const Value cup = content.Table("Books").List().Find([](const Value& book) { return book["b1"].Text() == "Cup-1"; });
    const Value stage = cup["ch0"].List().Find([](const Value& chapter) { return chapter["c1"].Text() == "T3"; });
    const std::string quest = stage["c12"][0]["n1"].Text();
    const struct {
        const char *what, *path;
        double begin, end; // days from Monday
        Value fields;
        std::function<void()> open;
    } cases[] = {
        {"other opponents of a showdown", "lk_versus/battle/refresh_match_making", 6.91, 6.93, ValueMap{{"tourney_id", "Showdown"}},
            [&] { JoinShowdown(); }},
        {"a prize of a lucky box", "lk_sbg/pull_box", 1.99, 2.01,
            ValueMap{{"event_id", "Box_Market"}, {"version", content.Table("SBGWeightTables")[0]["Version"]}, {"pull_count", 1},
                {"is_hc_used", 1}},
            [&] { Ask("lk_sbg/view_box_r38", ValueMap{{"event_id", "Box_Market"}}); }},
        {"new things in a faction's shop, which have just come", "ic_syndicate/refresh_faction_shop", 0.16, 0.17,
            ValueMap{{"shop_id", "Shop_Faction"}},
            [&] {
                JoinFaction();
                Ask("ic_syndicate/get_faction_shop");
            }},
        {"new things in the showdowns' shop, which have just come", "lk_versus/shop/refresh_shop", 0.32, 0.66, ValueMap(),
            [&] { Ask("lk_versus/shop/get_shop_data"); }},
        {"a match of the Cup, won by a ticket", "lk_modular_pve/auto_clear", 8.9, 9.1,
            ValueMap{{"unique_id", "Cup-1"}, {"chapter_id", "T3"}, {"difficulty", 0}, {"quest_id", quest}, {"ticket", "Autoclear_Ticket1"}},
            [&] {
                Ask("lk_modular_pve/get_new_pve_progress", ValueMap{{"unique_ids", "[\"Cup-1\"]"}});
                const Value progress = player["books"]["Cup-1"]["Chapters"]["T3"];
                progress.Set("Joined", true);
                progress["Quests"].Set(quest, ValueMap{{"Stars", 3}, {"Best", 100}});
                player["currencies"].Set("Autoclear_Ticket1", 99);
            }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Begin(c.begin);
        c.open();
        for (const bool isOver : {false, true}) {
            ComeBack(isOver ? c.end : c.begin);
            Ask("lk_sbg/view_box_r38", ValueMap{{"event_id", "Box_Market"}, {"for_badge_only", true}}); // the home's badges show no prices
            const std::string before = Json::Write(player["currencies"]);
            Ask(c.path, c.fields);
            EXPECT_EQ(Json::Write(player["currencies"]) == before, isOver);
        }
    }
}

// Each match begins before the end, and is won after it. The game hears of it at once, or only when it starts again two days later.
TEST_F(Ends, PayMatchesThatHaveBegunInTime)
{
    const struct {
        const char* what;
        double begin, end;              // days from Monday
        std::function<Portion()> start; // and read what it is for
    } cases[] = {
        {"an evening's fight card", 2.99, 3.01,
            [&] {
                player["currencies"].Set("FightCardGenericTicket", 1);
                Ask("pve/join_fight_card", ValueMap{{"fight_card_id", "Card_Ladies"}, {"total_talent", 3000}, {"wrestler_ids", "[]"}});
                ValueList quests;
                for (const Value& quest : content.Table("Quest").List())
                    if (quest["A0"].Text() == "FC_Ladies") quests.push_back(quest["QuestID"]);
                Ask("lk_battle/start_match", ValueMap{{"quest_id", quests[1]}, {"match_type", "pve"}});
                return Portion("HealthPack:5");
            }},
        {"a showdown, for the week's prize", 6.91, 6.93,
            [&] {
                JoinShowdown();
                player["versus"]["Showdown"].Set("elo", 1049); // one victory short of the next league
                const Value opponent =
                    Ask("lk_versus/overall/get_tourney_data_single", ValueMap{{"tourney_id", "Showdown"}})[2]["opponents"][2];
                Ask("lk_battle/start_versus_match", ValueMap{{"tourney_id", "Showdown"}, {"opponent_id", opponent["user_id"]}});
                return Portion("HealthPack:2");
            }},
        {"the grand tour's final", 9.49, 9.51,
            [&] {
                Ask("lk_modular_pve/get_new_pve_progress", ValueMap{{"unique_ids", "[\"Hourglass-1\"]"}});
                player["books"]["Hourglass-1"]["Chapters"]["T4"].Set("Best", 99999);
                const Value final =
                    ValueMap{{"unique_id", "Hourglass-1"}, {"chapter_id", "T5"}, {"difficulty", 0}, {"quest_id", "Q_HGF_001"}};
                EXPECT_EQ(Ask("lk_modular_pve/join_chapter", final)[1].To<int>(), 0);
                Ask("lk_battle/start_stipulation_match", final);
                return Portion("HardCurrency:100");
            }},
    };
    for (const auto& c : cases)
        for (const bool isRestart : {false, true}) {
            SCOPED_TRACE(std::string(c.what) + (isRestart ? ", after a new start" : ""));
            Begin(c.begin);
            const Portion prize = c.start();
            const int64_t before = Owned(prize.item) + Mailed(prize.item);
            ASSERT_TRUE(player["battle"].IsMap());
            GoTo(c.end);
            EndMatch(true);
            if (isRestart) GoTo(c.end + 2);
            if (isRestart) Ask("lk_userdata/get_user_data_r43");
            else Results();
            const auto tells = [](const Value& mail) { return mail["body"] == Value("!!UNSEEN_MATCH_WON"); };
            EXPECT_EQ(player["mail"].List().Any(tells), isRestart) << "only who hasn't seen the results gets a letter";
            ComeBack(c.end + 7);
            EXPECT_EQ(Owned(prize.item) + Mailed(prize.item) - before, prize.amount) << prize.item;
        }
}

// The phone dies at the results, and he comes back when the feud, the boss, the week or the season are over. However late the game asks,
// he gets what he would have got at once; so does who has left an unpaid match on an older server.
TEST_F(Ends, PayAMatchTheSameWhetherTheGameAsksOrNot)
{
    const auto begin = [&](const char* kind, const char* quest = "", const char* data = "{}") {
        player.Set("battle", ValueMap{{"id", "b"}, {"quest", quest}, {"difficulty", 0}, {"kind", kind}, {"battle_data", data}, {"boss", ""},
                                 {"mates", 0}, {"began", NowSeconds()}});
    };
    const auto feud = [&] {
        JoinFaction();
        Ask("lk_ff/get_feud_state");
        Ask("lk_ff/join_team");
        for (int minute = 0; minute < 120 && NowSeconds() < AmountIn(player["feud"]["brawl"], "begin"); ++minute)
            GoTo(3.9 + minute / 1440.0);
        for (const Value& foe : player["feud"]["brawl"]["sides"][1].List())
            if (Ask("lk_ff/claim_opponent", ValueMap{{"opponent_id", Person(foe["who"].To<int>()).Id()}})[1].To<int>() == 0) break;
        begin("ff");
    };
    const auto boss = [&] {
        JoinFaction();
        Ask("lk_faction_boss/get_active_boss_event");
        begin("boss");
    };
    const struct {
        const char* what;
        double begin, back; // days from Monday
        std::function<void()> start;
    } cases[] = {
        {"a feud", 3.9, 3.99, feud},
        {"a feud that has ended", 3.9, 6, feud},
        {"a boss", 2, 6, boss},
        {"a boss, weeks later", 2, 20, boss},
        {"a showdown", 2, 17,
            [&] {
                JoinShowdown();
                const Value opponent =
                    Ask("lk_versus/overall/get_tourney_data_single", ValueMap{{"tourney_id", "Showdown"}})[2]["opponents"][2];
                Ask("lk_battle/start_versus_match", ValueMap{{"tourney_id", "Showdown"}, {"opponent_id", opponent["user_id"]}});
            }},
        {"a contest", 2, 20,
            [&] {
                Ask("lk_rules_events/get_progress");
                for (const auto& [id, standing] : player["contests"].Map()) standing.Set("score", 299); // one victory short of a milestone
                begin("pve", "Q_QXN_001");
            }},
        {"an invasion and its season", 1.5, 9,
            [&] {
                JoinFaction();
                Ask("lk_invasion/overall/get_invasion_data");
                player["invasion"].Set("chosen", true);
                player["invasion"].Set("fight", ValueMap{{"place", "1:1:0:0"}, {"wrestlers", ValueList()}, {"loadout", ValueList()},
                                                    {"strength", 1.0}, {"reply", ValueMap{{"expected_end", NowSeconds()}}}});
                begin("pve", "PVP_Single");
            }},
    };
    enum Way { Asked, NeverAsked, LeftUnpaid };
    for (const auto& c : cases) {
        std::string expected;
        for (const Way way : {Asked, NeverAsked, LeftUnpaid}) {
            SCOPED_TRACE(std::string(c.what) + (way == Asked ? "" : way == NeverAsked ? ", never asked" : ", left unpaid"));
            Begin(c.begin);
            c.start();
            EndMatch(true);
            const Request none;
            if (Call call(none, player, content); way != LeftUnpaid) PayFinishedBattle(call);
            if (way == Asked && player["battle"].Contains("reply")) Results();
            ComeBack(c.back);
            ComeBack(c.back + 14);
            Value sums = ValueMap();
            for (const auto& [item, amount] : player["currencies"].Map()) sums.Set(item, amount.To<int64_t>() + Mailed(std::string(item)));
            sums.Set("rank_xp", player["rank_xp"]);
            if (way == Asked) expected = Json::Write(sums);
            else EXPECT_EQ(Json::Write(sums), expected);
        }
    }
}

// Whoever gives up against the boss asks for no results: his purse hears of it at once, and no letter tells what he knows.
TEST_F(Ends, PayWhoHasLeftTheMatch)
{
    for (const bool hasLeft : {false, true}) {
        Begin(2);
        player.Set("battle", ValueMap{{"id", "b"}, {"kind", "boss"}, {"battle_data", "{}"}, {"boss", ""}, {"began", NowSeconds()}});
        EndMatch(false);
        if (hasLeft) player["battle_result"].Set("has_left", true);
        const Request none;
        Call call(none, player, content);
        PayFinishedBattle(call);
        EXPECT_EQ(Json::Write(call.messages).find("SoftCurrency") != std::string::npos, hasLeft);
        Ask("lk_userdata/get_user_data_r43");
        EXPECT_EQ(player["mail"].List().Any([](const Value& mail) { return mail["body"] == Value("!!UNSEEN_MATCH_LOST"); }), !hasLeft);
    }
}

// However late he comes back, he gets what he would have got in the week after the contest, and reads what for.
TEST_F(Ends, PayTheRankInAContestAfterWeeks)
{
    std::string expected;
    for (const double back : {8.0, 15.0, 20.0, 70.0}) {
        SCOPED_TRACE(back);
        Begin(2);
        Ask("lk_rules_events/get_progress");
        const Value contest = content.Row("RBEEvents", "Contest_2026-12-28");
        player["contests"]["Contest_2026-12-28"].Set("score", 9000);
        ComeBack(back);
        if (back < 14) continue; // it waits for him there
        const Value mail = player["mail"].List().Find([](const Value& each) { return each["subject"] == Value("!!CONTEST_FORGOTTEN"); });
        ASSERT_TRUE(mail);
        const Value about = mail["custom_data"];
        EXPECT_EQ(about["rank"].To<int>(), 1);
        EXPECT_EQ(about["event_name"], contest["EventName"]);
        const std::string rewards = Json::Write(about["rewards"]);
        EXPECT_NE(rewards.find(contest["FreeCSS"].Text()), rewards.npos);
        EXPECT_NE(rewards.find("HardCurrency:100"), rewards.npos);
        EXPECT_EQ(rewards, expected.empty() ? rewards : expected);
        expected = rewards;
    }
}

// The game was closed in the middle of a match, and nobody goes on with it.
TEST_F(Ends, WaitForNoMatchThatWasLeft)
{
    Begin(6.91);
    JoinShowdown();
    player["versus"]["Showdown"].Set("fights", 3);
    Ask("lk_battle/start_match", ValueMap{{"quest_id", "Q_QXN_001"}, {"match_type", "pve"}});
    GoTo(7.01);
    Ask("lk_userdata/get_user_data_r43");
    ComeBack(7.01);
    EXPECT_EQ(player["versus_rewards"].List().size(), 1u);
    Ask("lk_rules_events/get_progress");
    EXPECT_TRUE(player["contests"].Contains("Contest_2027-01-04"));
}

// The machine's clock was a month ahead for once.
TEST_F(Ends, PayThisWeekAfterAWrongClock)
{
    Begin(2);
    JoinShowdown();
    ComeBack(35);
    ComeBack(2.1);
    player["versus"]["Showdown"].Set("fights", 3);
    ComeBack(8);
    EXPECT_EQ(player["versus_rewards"].List().size(), 1u);
}

// A machine may sleep in the middle of a match, and the week ends meanwhile.
TEST_F(Ends, PayAWeekOnceToWhoHasSleptInAMatch)
{
    Begin(6.91);
    JoinShowdown();
    player["versus"]["Showdown"].Set("fights", 3);
    const Value opponent = Ask("lk_versus/overall/get_tourney_data_single", ValueMap{{"tourney_id", "Showdown"}})[2]["opponents"][2];
    Ask("lk_battle/start_versus_match", ValueMap{{"tourney_id", "Showdown"}, {"opponent_id", opponent["user_id"]}});
    ComeBack(7.5);
    ASSERT_EQ(player["versus_rewards"].List().size(), 1u);
    EndMatch(true);
    Results();
    ComeBack(7.6);
    EXPECT_EQ(player["versus_rewards"].List().size(), 1u);
}

// ---- What the results show is what the purse gets, with all that the page before the match has promised

namespace {

// Of a reply's records: {"item_id", "amount"}, as texts or as they are, and the numbers that some kinds tell by name.
void AddShown(const Value& reply, const Value& sums)
{
    if (reply.IsText() && reply.Text().starts_with('{')) return AddShown(Json::Parse(reply.Text()), sums);
    if (reply.IsList())
        for (const Value& part : reply.List()) AddShown(part, sums);
    if (!reply.IsMap()) return;
    const bool isRecord = reply.Contains("item_id");
    if (isRecord && reply["converted_to"].Text().empty()) AddTo(sums, reply["item_id"].Text(), AmountIn(reply, "amount"));
    if (isRecord) return;
    for (const auto& [key, value] : reply.Map())
        if (key == "vsc_delta") AddTo(sums, "VSC", value.To<int64_t>());
        else if (key == "Bonus" || key == "OTR") {
            for (const std::string& prize : Split(value.Text(), ','))
                if (!prize.empty()) AddTo(sums, Portion(prize).item, Portion(prize).amount);
        } else AddShown(value, sums);
}

} // namespace

TEST_F(Ends, ShowWhatThePurseGets)
{
    const auto quest = [&](const char* id, int difficulty = 0) {
        Ask("lk_battle/start_match", ValueMap{{"quest_id", id}, {"match_type", "pve"}, {"difficulty", difficulty}});
        const Value row = content.Row(difficulty ? "Quest_1" : "Quest", id);
        return row.Contains("C0") ? row["C0"].Text() : std::string();
    };
    const auto card = [&](size_t place) {
        player["currencies"].Set("FightCardGenericTicket", 1);
        Ask("pve/join_fight_card", ValueMap{{"fight_card_id", "Card_Matinee"}, {"total_talent", 100}, {"wrestler_ids", "[]"}});
        ValueList quests;
        for (const Value& each : content.Table("Quest").List())
            if (each["A0"].Text() == "FC_Matinee") quests.push_back(each["QuestID"]);
        Ask("lk_battle/start_match", ValueMap{{"quest_id", quests[place]}, {"match_type", "pve"}});
        return content.Table("FightCardRewards")[0]["RewardTable_" + std::to_string(place + 1)].Text();
    };
    const auto cup = [&] {
        const Value place = ValueMap{{"unique_id", "Cup-1"}, {"chapter_id", "T3"}, {"difficulty", 0}, {"quest_id", "Q_CUP_001"}};
        Ask("lk_modular_pve/join_chapter", place);
        Ask("lk_battle/start_stipulation_match", place);
    };
    const struct {
        const char* match;
        std::function<std::string()> start; // answers the promise
        const char* path = "lk_battle/get_match_results";
    } cases[] = {
        {"on the road", [&] { return quest("Q_QXN_001"); }},
        {"on the road, once more",
            [&] {
                quest("Q_QXN_001");
                EndMatch(true);
                Results();
                quest("Q_QXN_001");
                return std::string(); // no prize for a first victory any more
            }},
        {"a fight card's first", [&] { return card(0); }},
        {"a fight card's second, which an older server has noted as won",
            [&] {
                const std::string promise = card(1);
                const Request none;
                DoneQuests(Call(none, player, content), 0).Set(player["battle"]["quest"].Text(), 3);
                return promise;
            }},
        {"a showdown",
            [&] {
                JoinShowdown();
                const Value opponent =
                    Ask("lk_versus/overall/get_tourney_data_single", ValueMap{{"tourney_id", "Showdown"}})[2]["opponents"][0];
                Ask("lk_battle/start_versus_match", ValueMap{{"tourney_id", "Showdown"}, {"opponent_id", opponent["user_id"]}});
                return "VSC:" + content.Table("VersusLeagueConfiguration")[1]["VSCPerAttackWin"].To<std::string>();
            }},
        {"the Cup's first",
            [&] {
                cup();
                return std::string("CupChip:40");
            }},
        {"a boss",
            [&] {
                Ask("lk_battle/start_boss_battle");
                return std::string("SoftCurrency:2000");
            },
            "lk_battle/get_boss_battle_match_result"},
    };
    for (const auto& c : cases)
        for (const bool isVictory : {true, false}) {
            SCOPED_TRACE(std::string(c.match) + (isVictory ? ", won" : ", lost"));
            Begin(3.5);
            const std::string promise = c.start();
            const Value before = Json::Parse(Json::Write(player["currencies"]));
            EndMatch(isVictory);
            const Value id = player["battle"]["id"], shown = ValueMap{};
            Request request;
            request.path = c.path;
            request.body = Json::Write(ValueMap{{"battle_id", id}});
            Call call(request, player, content);
            FindAnswer("POST", c.path)->Run(call);
            for (const Value& message : call.messages) AddShown(message, shown);
            for (const auto& [item, amount] : player["currencies"].Map())
                if (item != "LaurelPoint") EXPECT_EQ(amount.To<int64_t>() - AmountIn(before, item), AmountIn(shown, item)) << item;
            if (const Portion prize(promise); isVictory && !promise.empty())
                EXPECT_GE(AmountIn(shown, prize.item), prize.amount) << promise;
        }
}
