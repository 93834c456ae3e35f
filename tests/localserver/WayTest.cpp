// What the way through the game promises, read from its tables: nobody stands before a closed door, and nobody gets weaker on it.
#include "localserver/Answers.h"
#include "localserver/battle/Fighter.h"
#include "localserver/people/Lineup.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

namespace {

// GoogleTest builds this anew for each test, so what one test does to the player does not reach
// the next. Ask works on the same player, which lets a test change him by hand between two
// requests.
struct Way : testing::Test {
    Value GroupOf(const std::string& superstar) const { return content.Row("SSGroup", content.Row("Wrestler", superstar)["E8"].Text()); }
    // Whether somebody of these, by the ids of their rows, may stand in each place.
    bool MayFight(const Value& quest, const std::string& suffix, std::vector<std::string> team) const
    {
        const std::string kind = quest["A2"].Text();
        // A tag team fills places 0 and 1 and therefore reads B0 and B1; a kind not named here has
        // one place.
        const int places = kind == "TagTeam" ? 2 : kind == "SixMenTagMatch" ? 3 : 1;
        for (int place = 0; place < places; ++place) {
            const Value foe = content.Row("QuestLoadouts" + suffix, quest["B" + std::to_string(place)].Text());
            // Taking the first who fits is enough. Whoever fits place 0 shares its Gt, and the
            // later places ask for nothing but Gt, so it makes no difference to them which of
            // several was taken.
            const auto fits = std::ranges::find_if(team, [&](const std::string& one) {
                const bool hasClass = place > 0 || !quest.Contains("C5") || content.Row("Wrestler", one)["A1"] == quest["C5"];
                return hasClass && GroupOf(one)["Gt"] == GroupOf(foe["A0"].Text())["Gt"];
            });
            if (fits == team.end()) return false;
            // Nobody can fill two places. The team is a copy, so the caller's list stays whole.
            team.erase(fits);
        }
        return true;
    }
    // What it takes to bring a move as far as it goes there.
    int64_t PointsForAllLevels(const Value& row) const
    {
        const std::string stars = row["A0"].To<std::string>(), cap = "AbilityLevelCapFor" + stars + "Star" + row["E9"].Text();
        int64_t points = 0;
        // The price of reaching a level stands under the level before it: a cap of 4 adds L3, L2
        // and L1, a cap of 1 adds nothing.
        for (int64_t level = std::stoll(content.Row("MiscParams", cap)["Value"].Text()); level > 1; --level)
            points += AmountIn(content.Row("TPTable", stars), "L" + std::to_string(level - 1));
        return points;
    }
    // Runs the handler directly, with every field turned to text as in a form, so 100 arrives as
    // "100". The path must be one that FindAnswer knows, as its result is used unchecked.
    Value Ask(const char* path, const ValueMap& fields)
    {
        Request request;
        for (const auto& [key, value] : fields) request.form.emplace_back(std::string(key), value.To<std::string>());
        Call call(request, player, content);
        FindAnswer("POST", path)->Run(call);
        return call.messages;
    }

    // Must be declared before the player, who is made from it.
    SampleContent content;
    Value player = content.NewBeginner();
};

} // namespace

// With nobody but those whom he had at the start, and whom the road itself has given by then.
TEST_F(Way, LetsEverybodyIn)
{
    std::vector<std::string> team;
    // Prizes that are not posters, or posters that unlock nobody, add nothing.
    const auto join = [&](const std::string& prize) {
        if (const Value poster = content.Row("Poster", prize); poster && poster.Contains("WrestlerToUnlock"))
            team.push_back(poster["WrestlerToUnlock"].Text());
    };
    // The player's superstars carry other ids than the Wrestler table, so they are translated to
    // the short ones that MayFight looks up.
    for (const Value& superstar : player["superstars"].List())
        team.push_back(content.Row("WrestlerMapLTS", superstar["ID"].Text())["Short"].Text());
    for (const Value& prize : player["first_prizes"].List()) join(prize.Text());
    // The team is kept from one table to the next, so whoever was won in the first may fight in
    // the second and third.
    for (const std::string suffix : {"", "_1", "_2"})
        for (const Value& quest : content.Table("Quest" + suffix).List()) {
            const Value chapter = content.Row("Chapters", quest["A0"].Text());
            if (!chapter || chapter.Contains("IsFightCard")) continue; // whose places say who may come
            EXPECT_TRUE(MayFight(quest, suffix, team)) << quest["QuestID"].Text() << suffix << " is closed to who comes by the road";
            // Only after the check, as the prize of a quest cannot help to win it.
            join(quest["C0"].Text());
        }
}

// As the locked chapter says, and as the game does by itself after a match.
TEST_F(Way, OpensAChapterAtHardWithAllItsStarsAtNormal)
{
    const auto win = [&](const char* key, const char* chapter, int quests, int stars) {
        const Value map = content.Row("MapNodeTemplates", chapter);
        for (int i = 1; i <= quests; ++i) player[key].Set(map["Q" + std::to_string(i)].Text(), stars);
    };
    // Gives the chapters open at hard, each followed by a space, or an empty text when hard is not
    // there at all.
    const auto open = [&] {
        const Value roads = Ask("pve/progress", {})[0][2]["books"]["Road"]["difficulties"];
        std::string chapters;
        if (roads.Contains("hard"))
            for (const auto& [chapter, progress] : roads["hard"]["leagues"].Map()) chapters += std::string(chapter) + " ";
        return chapters;
    };
    for (const char* key : {"quests", "quests_1"}) player.Set(key, ValueMap{});
    // Two stars in each of nine quests make 18 of 27, too few to open C1; the next line gives C2
    // and C3 all 27.
    win("quests", "C1", 9, 2);
    EXPECT_EQ(open(), "");
    for (const char* chapter : {"C2", "C3"}) win("quests", chapter, 9, 3);
    EXPECT_EQ(open(), "C2 C3 ");
    win("quests_1", "C1", 1, 1); // by a member
    EXPECT_EQ(open(), "C1 C2 C3 ") << "what was begun stays open";
}

// Its points carry the player on. Until then he must have had the time for all that it asks.
TEST_F(Way, LeavesTimeForTheGoalsOfEachLeague)
{
    // Not read from the tables, so it has to be kept in step with what a win brings.
    constexpr int64_t kPointsOfWin = 15;
    const ValueList leagues = content.Table("PlayerLeague").List();
    // The last league has no next one to carry the player away, so its goals are not checked.
    for (size_t i = 0; i + 1 < leagues.size(); ++i) {
        // With 100 points between two leagues, a goal of 6 wins fits (90 points) and one of 7 does
        // not (105).
        const int64_t points = AmountIn(leagues[i + 1], "LeaguePoint") - AmountIn(leagues[i], "LeaguePoint");
        for (const Value& id : leagues[i]["ObjID"].List()) {
            const Value goal = content.Row("LeagueObjective", id.Text());
            const std::string what = goal["Condition"].Text();
            if (what == "win") EXPECT_LE(AmountIn(goal, "ReqAmount") * kPointsOfWin, points) << id.Text();
            if (what == "earnLP") EXPECT_LE(AmountIn(goal, "ReqAmount"), points) << id.Text();
        }
    }
}

TEST_F(Way, NeverWeakensWhoStepsUp)
{
    // Plenty of everything, so that no step fails for want of means.
    player["currencies"].Set("SoftCurrency", 100'000'000);
    for (const Value& price : content.Table("EvoTable").List())
        for (const char* token : {"Main_1_TokenType", "Secondary_1_TokenType"}) player["tokens"].Set(price[token].Text(), 10'000);
    const Request none;
    const Call call(none, player, content);
    const auto talent = [&](const Value& superstar) { return FighterOf(call, superstar).talent; };
    for (const Value& superstar : player["superstars"].List()) {
        superstar.Set("SS_TP_Pool", 10'000);
        // Each round compares the talent right after a step up with that of the fully trained
        // superstar before it. The first round has only 0 to compare with.
        for (int before = 0;;) {
            const std::string id = RowOf(call, superstar)["ID"].Text();
            EXPECT_GE(talent(superstar), before) << id << " is weaker than before the step";
            Ask("lk_superstars/superstar/level_up", {{"wrestler_id", id}, {"multi_levels", 100}});
            // Reckoned anew in each round, since the cap and prices go by the row, which changes
            // with the step.
            for (const Value& card : superstar["InnateCards"].List()) card.Set("Xp", PointsForAllLevels(RowOf(call, superstar)));
            before = talent(superstar);
            if (!content.Row("EvoTable", RowOf(call, superstar)["E6"].Text()) || id.ends_with("6G")) break;
            Ask("lk_superstars/superstar/evo", {{"wrestler_id", id}, {"shards", "{}"}});
            // Has to stop the test: without a step up the loop would never end.
            ASSERT_NE(RowOf(call, superstar)["ID"].Text(), id) << "no step up";
        }
    }
}

// A week of each season ticket: what its page promises, and what has come when the week is over.
TEST_F(Way, GivesMembersTheirWholeWeek)
{
    // Unix time in seconds, 20,815 whole days. That is 2,973 weeks and 4 days after a Thursday, so
    // a Monday at midnight UTC.
    constexpr int64_t kMonday = 1'798'416'000;
    for (const Value& package : content.Table("StoreData").List()) {
        if (!package.Contains("SubsGroupID") || package["BillingPeriod"].Text() == "Yearly") continue;
        // A new player for each ticket, so that earlier ones do not pay into this week.
        player = content.NewPlayer();
        SetClock(kMonday * 1000);
        const Request none;
        Call buying(none, player, content);
        ValueMap credit;
        Subscribe(buying, package, credit);
        const Value group = content.Row("SubsGroup", package["SubsGroupID"].Text());
        const Value promise = content.Row("SubsScheduledRewards", group["ScheduledRewardIDs"].Text());
        const Portion bag(promise["Rewards"].Text());
        int64_t received = 0;
        for (int day = 0; day < 7; ++day) {
            // One hour past midnight on each day, from Monday to Sunday, so all seven visits lie
            // in the same week.
            SetClock((kMonday + day * kSecondsPerDay + 3600) * 1000);
            // Counted day by day from here on, so whatever the purchase itself brought is left
            // out.
            const int64_t before = buying.BalanceOf(bag.item);
            Ask("lk_userdata/claim_daily_rewards", {});
            Ask("lk_userdata/r52/get_daily_rewards", {});
            received += buying.BalanceOf(bag.item) - before;
        }
        // The clock is not part of the fixture and would otherwise stay set for later tests.
        SetClock(0);
        // A portion of 50 must come to 50 on a weekly schedule and to 350 on any other.
        EXPECT_EQ(received, bag.amount * (promise["Schedule"].Text() == "weekly" ? 1 : 7)) << group["ID"].Text();
    }
}
