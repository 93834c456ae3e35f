/*
 * These tests load settings into the one MiscParams object and check how texts become values, what
 * an absent or bad setting does, and what the object answers from them. Load builds a protobuf
 * table, stores it as a zip in the blueprints cache, reloads the table entry and returns the
 * shared object. A reference from an earlier Load therefore shows the values of the latest one.
 * SettingsRun copies the object at the start of a test and puts it back at the end.
 */
#include "data/MiscParams.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "campaign/ChapterData.h"
#include "data/DataManager.h"
#include "data/GameConstants.h"
#include "data/tables/MiscParamsProtobuf.pb.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

// Other tests want the settings of the sample content.
struct SettingsRun : TestRun {
    // Restores the values first, then unloads the table that the test put in place.
    ~SettingsRun()
    {
        MiscParams::Instance() = before;
        TableEntry::Find("MiscParamsTable").Unload();
    }
    // The copy is taken on construction, so the run must be created before the test changes a
    // setting.
    const MiscParams before = MiscParams::Instance();
};

// Writes a table with the given settings and reads it into the shared object. The reader stops
// when a required key is missing, so a usable set of values is always written first.
static const MiscParams& Load(std::initializer_list<std::pair<const char*, const char*>> settings)
{
    MiscParamsProto file;
    auto add = [&](const char* key, const char* value) {
        auto* item = file.add_items();
        item->set_parameter(key);
        item->set_value(value);
    };
    for (auto [key, value] : {std::pair{"BattlePrepHealthWarning", "0.5"}, {"BattlePrepTalentWarning", "0.2"},
             {"ShardAmountToRecruitSS", "10,x,30"}, {"SSTPToShardExchangeRate", "4"}, {"StarFillCurrencyRequirements", "1,2"}})
        add(key, value);
    // These follow the fixed rows, so a test may name one of those keys again to put another
    // value, even a bad one, after the good one.
    for (auto [key, value] : settings) add(key, value);
    Files::Write(SpindleLoadingUtils::BlueprintsCachePath(), MakeZip({{"blueprints/db_MiscParams.data", file.SerializeAsString()}}));
    // An open zip would still be the previous file, so it is closed before the table is loaded
    // again.
    SpindleLoadingUtils::CloseZips();
    TableEntry::Find("MiscParamsTable").Load();
    return MiscParams::Instance();
}

TEST(MiscParams, ReadsEachKindOfSetting)
{
    SettingsRun run;
    const MiscParams& m = Load({{"WrestlerRarityMax", "3"}, {"ResurrectCost_1Star", "50"}, {"ResurrectCostIncrease_1Star", "25"},
        {"SellPercentageofXP", "33.5"}, {"PVPAILevel", "8"}, {"TermOfUseToastDuration", "2.5"}, {"GlobalToastTimer", "x"},
        {"HPRecoveryScalingWithHP", " TRUE "}, {"AllowAppleConnect", "0"}, {"SearchTeamCooldown", "-5"}, {"QABL1", "A"}, {"QABL2", "B"},
        {"QABL4", "D"}, {"SubsGoldPriority", "2"}, {"SubsSilverPriority", "1"}, {"DailyRewardResetTime", "6:30"},
        {"InvasionMemberAmountOfUnlockTeam", "1,26.5,51"}, {"SRC", R"({"A": [1, 2], "B": [3]})"}, {"DifficultyTypeMax", "2"},
        {"Difficulty_1_PVE_Mission", "true"}, {"ChatIcon", "speech"}, {"GrabBagUpSell_TP_Red", "Bag"}, {"TBoost_ID_List", "a , b"},
        {"DailyStreakAnimNumber", "1, 2"}, {"ShowSBGOdds", "1"}, {"IsHideSkillRune", "1"}, {"FreeBagTPs", ""},
        {"AbilityLevelCapFor2StarSilver", "7"}, {"FactionSoloQuestReward", "Gems:50"}, {"BossResurrectCost", "null"}});
    // The one-star price of 50 and two increases of 25 make 100.
    EXPECT_EQ(m.GetResurrectionCost(1, 2), 100);
    EXPECT_EQ(m.GetResurrectionCost(2, 3), INT_MAX); // not a negative price
    // A star count without a configured price costs INT_MAX, which keeps it out of reach.
    EXPECT_EQ(m.GetResurrectionCost(4, 1), INT_MAX);
    EXPECT_EQ(m.GetInjuryMinute(1), 10000);
    // The percentage is rounded to a whole number before it is divided: 33.5 becomes 34, then
    // 0.34.
    EXPECT_EQ(m.SellPercentageofXP, 0.34f);
    // Without AILevelToUsePriorityScore the level is held at 5. The last check of this test
    // supplies that setting, and 8 is kept.
    EXPECT_EQ(m.PVPAILevel, 5);
    EXPECT_EQ(m.TermOfUseToastDuration, 2.5f);
    // A text that is no number reads as zero for this setting instead of ending the table.
    EXPECT_EQ(m.GlobalToastTimer, 0);
    EXPECT_TRUE(m.HPRecoveryScalingWithHP);
    EXPECT_FALSE(m.AllowAppleConnect);
    // A negative number does not fit this unsigned field and must not wrap round to a huge one, so
    // 600 stands.
    EXPECT_EQ(m.SearchTeamCooldown, 600u);
    // QABL3 is absent, and the numbered list ends at the gap: "D" under QABL4 is not reached.
    EXPECT_EQ(m.QuickAccessBarConfig, (List<std::string>{"A", "B"}));
    // The entries are sorted by priority, so Silver with 1 comes before Gold with 2.
    EXPECT_EQ(m.homeScreenVipSettings[0].name, "Silver");
    // The seconds are missing from "6:30" and are filled in with 0.
    EXPECT_EQ(m.DailyRewardResetTime, (List<int>{6, 30, 0}));
    // Halves go up in whole-number lists: 26.5 becomes 27.
    EXPECT_EQ(m.InvasionMemberAmountOfUnlockTeam, (List<int>{1, 27, 51}));
    EXPECT_EQ(m.SkillRuneCurrencyOpts["A"], (List<int>{1, 2}));
    // An unreadable item counts as 0 and keeps its place, so the items after it do not shift.
    EXPECT_EQ(m.ShardAmountToRecruitSS, (List<int>{10, 0, 30}));
    EXPECT_TRUE(m.DifficultyAvailabilityPVEMission[1]);
    EXPECT_FALSE(m.DifficultyAvailabilityPVEMain[1]);
    EXPECT_EQ(m.featureIconDict[FeatureGating::Chat], "speech");
    EXPECT_EQ(m.AbilityLevelCapByTier[17], 10);
    EXPECT_EQ(m.MaxSecondToShowTimer, 21 * 86400);
    // Two-star silver sits at index 4: the three tiers of one star come first, and silver is
    // number 1 counted from zero.
    EXPECT_EQ(m.AbilityLevelCapByTier[4], 7);
    EXPECT_EQ(m.GrabBagID_TP_Upsell[1], "Bag");
    EXPECT_EQ(m.LT_Boost_ID_List_In_Roster, (List<std::string>{"a", "b"}));
    // Unlike the boost list above, this one keeps the space after the comma.
    EXPECT_EQ(m.DailyStreakAnimNumber, (List<std::string>{"1", " 2"}));
    // An empty setting still yields one empty item, placed behind the fixed first entry.
    EXPECT_EQ(m.FreeBagTPs, (List<std::string>{"TP_Color_None", ""}));
    EXPECT_EQ(m.IDFALocationCap, List<int>(7, 1));
    EXPECT_EQ(m.featureIconDict.size(), 24u);
    // Whether "1" means true depends on the setting: it does not here, but it does for the next
    // one.
    EXPECT_FALSE(m.ShowSBGOdds);
    EXPECT_TRUE(m.IsHideSkillRune);
    EXPECT_EQ(m.FactionSoloQuestRewardId + " " + m.FactionSoloQuestRewardAmount, "Gems 50");
    // An index outside the list takes the nearest end, 100 below and 500 above. The text "null"
    // has left the usual costs in place.
    EXPECT_EQ(m.GetBossBattleResurrectCost(-1) + m.GetBossBattleResurrectCost(99), 100 + 500);
    EXPECT_EQ(m.GetBossResurrectMaxTimeLimit(), 0);
    EXPECT_EQ(m.LeaderboardHistoryURL, "") << "there is no website";
    EXPECT_EQ(m.TermOfUseToastUrl, GameConstants::TermsOfServiceUrl());
    EXPECT_EQ(Load({{"PVPAILevel", "8"}, {"AILevelToUsePriorityScore", "6"}}).PVPAILevel, 8);
}

TEST(MiscParams, SomeSettingsOutlastALoadThatLacksThem)
{
    SettingsRun run;
    const MiscParams& m = Load({{"FightCardTicketMax", "6"}, {"CashOffers", "a,b"}, {"IsSSManageEnable", "true,x,Era_Modern"},
        {"DailyChanceMultipliers", "3:10,4:5"}, {"FactionGroupQuestTierRanges", "1,2"}, {"XPRatio", "1"}});
    // This changes the object that m already refers to. The shard list is written twice, first by
    // Load and then empty, and the empty text does not clear it.
    Load({{"IsSSManageEnable", "false,Era_Old"}, {"DailyChanceMultipliers", "9:1"}, {"ShardAmountToRecruitSS", ""}});
    EXPECT_EQ(m.XPRatio, 150) << "most go back to their default";
    EXPECT_EQ(m.FightCardTicketMax, 6);
    EXPECT_EQ(m.CashOffers, (List<std::string>{"a", "b"}));
    // The first part is the switch and the last one the era. Once read, they are not replaced by
    // the second file.
    EXPECT_TRUE(m.IsSSManageEnable && m.EraIsSSManageEnable == "Era_Modern");
    // The parts before the colons are kept: "3:10,4:5" gives 3 and 4. The later "9:1" changes
    // nothing.
    EXPECT_EQ(m.DailyChanceMultipliers, (List<std::string>{"3", "4"}));
    EXPECT_EQ(m.FactionGroupQuestTierRangers, (List<int>{1, 2}));
    EXPECT_EQ(m.ShardAmountToRecruitSS, (List<int>{10, 0, 30}));
}

TEST(MiscParams, ABadSettingEndsTheTableThere)
{
    SettingsRun run;
    const std::pair<const char*, const char*> bad[] = {{"BattlePrepTalentWarning", ""}, {"FightCardTicketMax", ""},
        {"DifficultyTypeMax", "0"}, {"GenericSubmissionDefaultReplacementGemModifier", "injured"}, {"ForceRefreshApplicationTime", "-1"},
        {"InvasionMemberAmountOfUnlockTeam", "1,,51"}, {"SSTPToShardExchangeRate", "x"}, {"SubsBronzeDurationShouldBeHidden", "monthly"},
        {"SubsGoldPriority", "high"}, {"StarFillCurrencyRequirements", ""}, {"SRC", "[1]"}, {"NotiOptInFirstTimeReward", "Gems:"},
        {"NotiSchedule", ""}, {"DailyRewardResetTime", "1:2:3:4"}, {"BossResurrectCost", "[1,"}};
    for (const auto& setting : bad) {
        // Plants a known value, so that AutoPlayDelay shows how far the next load gets: 12 would
        // mean that reading went past the bad setting, while 9 means it stopped before.
        Load({{"AutoPlayDelay", "9"}});
        const MiscParams& m = Load({{"WrestlerRarityMax", "4"}, setting, {"AutoPlayDelay", "12"}});
        // What was read before the bad setting is kept. Nothing is rolled back.
        EXPECT_EQ(m.WrestlerRarityMax, 4) << setting.first;
        EXPECT_EQ(m.AutoPlayDelay, 9) << setting.first;
    }
    EXPECT_TRUE(run.Logged("The settings are read only up to NotiSchedule"));
}

TEST(MiscParams, AFileWithoutRowsOrWithoutARequiredKeyLeavesTheRestAlone)
{
    SettingsRun run;
    MiscParams& m = MiscParams::Instance();
    // Starts from a freshly constructed object, so that untouched fields can be told from those
    // the reader has set.
    m = MiscParams();
    MiscParamsProto file;
    file.add_items()->set_parameter("Unknown");
    const std::string withoutRows = "\x10\x01"; // a field that the message does not know, since an empty file counts as missing
    // Without rows nothing is read and the quest count stays 0. With one unknown row reading
    // begins and gives the count its default of 4, then stops at the first required key, before
    // the heal amount.
    for (const auto& [bytes, questCount] : {std::pair{withoutRows, 0}, {file.SerializeAsString(), 4}}) {
        const TableRows rows("MiscParamsTable", bytes);
        EXPECT_EQ(m.DailyPvEQuestCount, questCount);
        EXPECT_EQ(m.HealthPackHealAmount, 0);
        EXPECT_EQ(m.TimeToSavePlayerLog, 10);
    }
    EXPECT_TRUE(run.Logged("only up to BattlePrepHealthWarning: it is missing"));
}

TEST(MiscParams, AnswersFromWhatItHasRead)
{
    SettingsRun run;
    Load({{"HealthPackHealAmount", "4001"}, {"InjuryCost_2Star", "7"}, {"Difficulty_2_PVE_Regular", "1"}});
    MiscParams& m = MiscParams::Instance();
    // 4001 * 0.5 is 2000.5, and the half point is dropped.
    EXPECT_EQ(m.GetHealthPackageValueByRatio(0.5f), 2000);
    EXPECT_EQ(m.GetRecoveryFromInjuryCost(2), 7);
    EXPECT_EQ(m.GetRecoveryFromInjuryCost(11), INT_MAX);

    const Ptr<ChapterData> mainRoad = New<ChapterData>();
    // Difficulty 0 is open without any setting, 1 has none and stays closed, and 2 is opened by
    // its regular PVE setting.
    EXPECT_TRUE(m.IsDifficultyOpen(0, *mainRoad));
    EXPECT_FALSE(m.IsDifficultyOpen(1, *mainRoad));
    EXPECT_TRUE(m.IsDifficultyOpen(2, *mainRoad));
    EXPECT_FALSE(m.CanLeagueUnlock(3, mainRoad));
    // A chapter name that cannot be found counts as locked.
    EXPECT_FALSE(m.CanLeagueUnlock(0, "no such chapter"));

    m.SetIsSSManageEnable(true);
    EXPECT_EQ(m.EraIsSSManageEnable + " " + m.BattleEnvName, "Era_Modern ZOMB");
}

TEST(MiscParams, TicketsComeBackOnTheirDay)
{
    SettingsRun run;
    Clock::SetDevice(DateTime(2024, 3, 6, 12).ToUnix() * 1'000'000); // a Wednesday
    // A future date is taken as it is. A past one moves on by weeks: 1 March becomes 8 March, the
    // first such day after the 6th. A weekday means its next occurrence, the 11th for Monday.
    // Malformed or empty texts give the coming Sunday, the 10th.
    const std::pair<const char*, int> cases[] = {{"2024-03-20T00:00:00", 20}, {"2024-03-01T00:00:00", 8}, {"Monday,10:30", 11},
        {"Monday,25:00", 10}, {"Monday,10:30:x", 10}, {"", 10}};
    for (const auto& [text, day] : cases)
        EXPECT_EQ(Load({{"TicketRestoreDate", text}}).FightCardTicketRestoreDate(), DateTime(2024, 3, day)) << text;
}

TEST(MiscParams, ReadsColoursAndTiers)
{
    // Both prefixes are accepted and the alpha digits may be left out. Hex c6 is 198. A text that
    // is too short gives the default colour.
    EXPECT_EQ(MiscParams::HexToColor("#09c600ff"), Color::FromBytes(9, 198, 0));
    EXPECT_EQ(MiscParams::HexToColor("0x00FF00"), Color::FromBytes(0, 255, 0));
    EXPECT_EQ(MiscParams::HexToColor("#12"), Color());
    int rarity, tier;
    MiscParams::ParseRarityTier("4_Silver", rarity, tier);
    // Checks both results in one number: rarity 4 and tier 1 make 41.
    EXPECT_EQ(rarity * 10 + tier, 41);
}
