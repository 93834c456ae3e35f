// An invasion's attacks whose answers get lost, or that end when something else has ended already.
#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Campaign.h"
#include "localserver/InvasionWar.h"
#include "localserver/people/Life.h"
#include "localserver/people/Person.h"
#include "localserver/SampleContent.h"
#include "tests/support/Ask.h"
#include "tests/support/TestRun.h"

#include <algorithm>

namespace {

constexpr int64_t kEnd = 1798570800; // of the battle on Tuesday, 29 December 2026

struct Attacks : testing::Test {
    ~Attacks() override { SetClock(0); }

    void Begin(int64_t time)
    {
        SetClock(time * 1000);
        player = content.NewPlayer();
        Life::LeaveAlone(player, time + 60 * kSecondsPerDay);
        player.Set("faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}, {"joined_at", time - 2 * kSecondsPerDay}});
        player["currencies"].Set("InvasionEnergy", 5);
        Ask("lk_invasion/overall/get_invasion_data");
    }
    Value Ask(const std::string& path, const Value& fields = ValueMap()) { return AskFor(player, content, path, fields); }
    // At the first place that he may attack. Answers the number of the match.
    std::string Attack()
    {
        const Value first = content.Row("WrestlerMapLTS", player["superstars"][0]["ID"].Text());
        for (int position = 1; position <= City::kNeutral; ++position)
            for (int index = 0; index < 5; ++index)
                for (int node = 0; node < 5; ++node) {
                    const Value reply = Ask("lk_invasion/match/start_match",
                        ValueMap{{"element_id", std::to_string(position) + ":" + std::to_string(index)}, {"node_id", node}, {"slot_id", 0},
                            {"wrestlers", Json::Write(ValueList{first["Short"]})}});
                    if (reply[1].To<int>() == 0) return reply[2]["match"].Text();
                }
        return "";
    }
    void BeginBattle(const char* quest) { Ask("lk_battle/start_match", ValueMap{{"quest_id", quest}, {"match_type", "pve"}}); }
    void WinBattle()
    {
        player.Set("battle_result", ValueMap{{"victory", true}, {"stars", 3}, {"score", 600}, {"loot_gems", 0}, {"superstars", ValueList{}},
                                        {"foes", ValueList{}}});
        const Request none;
        Call call(none, player, content);
        PayFinishedBattle(call);
    }
    void CallOff(const std::string& match) { Ask("lk_invasion/match/disrupt_match", ValueMap{{"match_id", match}}); }
    int Fought() const { return int(player["invasion"]["attacks"].size()); }
    int64_t Energy() const { return AmountIn(player["currencies"], "InvasionEnergy"); }

    SampleContent content;
    Value player;
};

} // namespace

// The game gives up an attack whose start it never hears of, and the player tries again before the server knows.
TEST_F(Attacks, CountAlthoughTheFirstAttemptIsCalledOffLate)
{
    for (const bool isNumberKnown : {false, true}) {
        SCOPED_TRACE(isNumberKnown);
        Begin(kEnd - 8 * 3600);
        const std::string first = Attack();
        if (isNumberKnown) BeginBattle("PVP_Single");
        EXPECT_NE(Attack(), first);
        BeginBattle("PVP_Single");
        CallOff(isNumberKnown ? first : "");
        WinBattle();
        EXPECT_EQ(Fought(), 1);
        EXPECT_EQ(Energy(), 4);
    }
}

TEST_F(Attacks, ThatNeverBeganCostNothingAndAreNotWonElsewhere)
{
    Begin(kEnd - 8 * 3600);
    ASSERT_NE(Attack(), "");
    BeginBattle("Q_QXN_001");
    WinBattle();
    EXPECT_EQ(Fought(), 0);
    Ask("lk_userdata/get_user_data_r43");
    EXPECT_EQ(Fought(), 0);
    EXPECT_EQ(Energy(), 5);
}

// The game asks for the prize half a minute after the end, also while the player is in the ring.
TEST_F(Attacks, OutlastTheBattleAndStillRaiseTheTeam)
{
    std::string expected;
    for (const bool hasAsked : {false, true}) {
        Begin(kEnd - 60);
        player["invasion"].Set("chosen", true);
        ASSERT_NE(Attack(), "");
        BeginBattle("PVP_Single");
        SetClock((kEnd + 40) * 1000);
        if (hasAsked) Ask("lk_invasion/overall/get_invasion_data");
        SetClock((kEnd + 120) * 1000);
        WinBattle();
        const Value data = Ask("lk_invasion/overall/get_invasion_data")[2];
        EXPECT_FALSE(player["invasion"]["prize"].Text().empty());
        const std::string standing = Json::Write(data["faction_point_data"]) + Json::Write(data["invasion_result"]);
        EXPECT_EQ(standing, expected.empty() ? standing : expected);
        expected = standing;
    }
}

// A machine sleeps in the middle of one.
TEST_F(Attacks, BringTheSameWhenTheNextInvasionHasBegunMeanwhile)
{
    const auto lookAt = [&](int64_t time) {
        SetClock(time * 1000);
        for (const char* page : {"overall/get_invasion_data", "leaderboard/get_top_100_my_league"}) Ask(std::string("lk_invasion/") + page);
    };
    std::string expected;
    for (const int64_t sleep : {int64_t(10), 2 * kSecondsPerDay, 9 * kSecondsPerDay}) {
        SCOPED_TRACE(sleep);
        Begin(kEnd - 60);
        lookAt(kEnd - 60);
        ASSERT_NE(Attack(), "");
        BeginBattle("PVP_Single");
        lookAt(kEnd + sleep);
        WinBattle();
        EXPECT_EQ(Fought(), 1);
        std::string earned = player["invasion_season"]["points"].To<std::string>();
        EXPECT_NE(earned, "0");
        lookAt(kEnd + 10 * kSecondsPerDay);
        EXPECT_EQ(Fought(), 0) << "the next one";
        for (const Value& mail : player["mail"].List())
            if (mail["subject"].Text().starts_with("!!INVASION"))
                earned += mail["subject"].Text() + Json::Write(mail["custom_data"]["rewards"]);
        EXPECT_EQ(earned, expected.empty() ? earned : expected);
        expected = earned;
    }
}

// Mates take the city while the player fights there.
TEST_F(Attacks, TakeACityOnceForTheTeam)
{
    Begin(kEnd - 60);
    const Request none;
    Call call(none, player, content);
    const Invasion invasion = FindInvasion(call);
    const Sides sides = FindSides(call, invasion, OwnInvasionTeam(call, invasion));
    const auto pointsNow = [&] { return PlayWar(call, invasion, sides, kEnd - 60).points[size_t(sides.own)]; };
    const War war = PlayWar(call, invasion, sides, kEnd - 60);
    const auto taken = std::ranges::find_if(war.attacks.rbegin(), war.attacks.rend(),
        [&](const auto& attack) { return attack.side == sides.own && attack.cityPoints > 0 && attack.time < kEnd - 1200; });
    ASSERT_NE(taken, war.attacks.rend());
    const int before = pointsNow();
    for (const int later : {60, 400}) { // while others may still win it back, and when it is his team's
        player["invasion"].Set("attacks", ValueList{ValueMap{{"time", taken->time + later}, {"element", taken->city->Id()},
                                              {"node", taken->node}, {"slot", taken->slot}, {"won", true}}});
        EXPECT_GT(pointsNow(), before);
        EXPECT_LT(pointsNow(), before + taken->points + taken->cityPoints);
    }
}
