#include "battle/RulesFixture.h"
#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "events/contests/superstars/CSSTourData_R44.h"
#include "events/contests/superstars/CSSTourData_R48.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"
#include "superstars/rows/SSGroupData.h"

// A window that is open now, and the next one.
static std::string Windows()
{
    const int now = TFUtils::EpochTime();
    return Format("{0}:{1};{1}:{2}", now - 10, now + 100, now + 200);
}

TEST_F(BattleRules, ATourKnowsItsWindowsAndWhoCountsInThem)
{
    CSSTourData_R48 tour("event", nullptr, -1);
    const std::string group(hero->Form->SSGroup()->ID);
    tour.SetCSSList(group + ";nobody");
    tour.SetCSSSchedules(Windows());
    EXPECT_FALSE(tour.IsValid()) << "without terms only a quest can be a tour";
    tour.SetCSSBonus_R48(group + ",nobody;" + group, "Point:5,Point:0;Point:8,Point:9");
    tour.SetCSSAttemptNumber_R48("2;much");
    tour.SetCSSCondition_R48("win:3star_silver;complete");
    EXPECT_TRUE(tour.IsValid());

    const Ptr<CSSTourDataSchedule_R44> now = tour.GetCurrentSchedule();
    ASSERT_TRUE(now);
    EXPECT_EQ(tour.GetCSSListActive(now), (List<std::string>{group}));
    now->bonuses.Insert(0, CSSTourDataBonus_R44("Point:0", "nobody"));
    EXPECT_TRUE(tour.GetCSSListActive(now).empty()) << "as many are looked at as bring something";
    now->bonuses.RemoveAt(0);
    EXPECT_EQ(tour.GetSchedule(now->endTime)->GetHighestBonus("Point"), 8) << "one superstar, one bonus";
    EXPECT_FALSE(tour.GetSchedule(now->endTime + 100));
    EXPECT_EQ(tour.GetCSSIDsOf(*hero), (List<std::string>{group}));
    EXPECT_FALSE(tour.IsCSSAndActive(*foe));

    EXPECT_TRUE(tour.IsUnlimitedBonus()) << "what is no number limits nothing";
    EXPECT_FALSE(tour.IsCompletedForCurrentSchedule(now));
    tour.SetAttemptedNumber(group, 5);
    EXPECT_EQ(tour.GetAttemptedNumber(group), 2);
    EXPECT_TRUE(tour.IsCompletedForCurrentSchedule(now));
    EXPECT_FALSE(tour.IsCompleted());
    EXPECT_EQ(tour.GetConditionParam_2(group), "3star_silver");
    EXPECT_EQ(tour.GetConditionParam_1("nobody"), "complete");
}

TEST_F(BattleRules, AnOlderTourPaysAllItsSuperstarsTheSame)
{
    CSSTourData_R44 tour("event", nullptr, -1);
    tour.SetCSSList("a;b");
    tour.SetCSSSchedules(Windows());
    tour.SetCSSBonusBaseOnSchedule_R44("Point:5;Point;Point:9");
    tour.SetCSSAttemptNumber_R44(3);
    const Ptr<CSSTourDataSchedule_R44> now = tour.GetCurrentSchedule();
    EXPECT_TRUE(now->IsGiveReward());
    EXPECT_FALSE(tour.GetSchedule(now->endTime)->IsGiveReward()) << "no amount";
    EXPECT_EQ(tour.GetCSSListActive(now).Count(), 2);
    for (int i = 0; i < 4; ++i) tour.IncreaseAttemptedNumber("a");
    EXPECT_EQ(tour.GetAttemptedNumber("b"), 3);
    EXPECT_TRUE(tour.IsCompleted());
}
