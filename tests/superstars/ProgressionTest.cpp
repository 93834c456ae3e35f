/*
 * Checks the figures that row classes derive from small tables written as JSON into the tests:
 * levels, training prices, evolution costs, stipulations by difficulty and the traits of
 * superstars. A TestRun or the Superstars fixture comes first, then TableRows fills the data
 * manager it names, and the test asks that manager's singleton for its rows. Many cells are empty,
 * missing or unreadable, so the tests also settle what a row answers when its table is of no use.
 */
#include "battle/rules/Enums.h"
#include "battle/rules/GemModSpawnData.h"
#include "battle/rules/SurvivalMatchData.h"
#include "engine/core/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/EvoParams.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/TPTableData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/SuperstarFixture.h"

TEST(Progression, LevelsFollowFromExperience)
{
    TestRun run;
    // Has to be announced before the rows are loaded, since the cell with "lots" is what raises
    // it.
    run.ExpectError("Unreadable experience in the curve Broken");
    TableRows rows("XPTableDataManager", R"([{"Level": "1", "Good": "0", "Short": "0", "Broken": "0"},
        {"Level": "2", "Good": "100", "Short": "", "Broken": "lots"}, {"Level": "3", "Good": "250", "Short": "", "Broken": "300"}])");
    // A curve ends before its first empty or unreadable cell. Broken has 300 again at level 3, but
    // the gap at level 2 keeps even 999 points at level 1.
    for (const char* ended : {"Short", "Broken"})
        EXPECT_EQ(XPTableDataManager::Instance().GetData(ended)->GetCurrentLevel(999, -1), 1) << ended;

    const Ptr<XPTableData> curve = XPTableDataManager::Instance().GetData("Good");
    // The thresholds are 0, 100 and 250. A cap of -1 means none, a cap of 2 holds 1000 points at
    // level 2, and a cap of 0 gives 0, below the first level. Negative experience still counts as
    // level 1.
    for (const auto& [xp, cap, level] : {std::tuple(99, -1, 1), {100, -1, 2}, {1000, -1, 3}, {1000, 2, 2}, {-5, -1, 1}, {50, 0, 0}})
        EXPECT_EQ(curve->GetCurrentLevel(xp, cap), level) << xp << " up to " << cap;
    // Coins add to the 50 points already there: 50 + 60 = 110 reaches level 2 and 50 + 200 = 250
    // level 3. With a cap of 5 that same 250 gives 5, the cap itself, though the curve has three
    // rows.
    for (const auto& [coins, cap, level] : {std::tuple(60, 3, 2), {200, 3, 3}, {0, 3, 1}, {200, 5, 5}})
        EXPECT_EQ(curve->GetMaxLevelWithCurrentInventory(50, coins, cap), level) << coins << " up to " << cap;

    Text &level = SceneObject::MakeUI("level").AddComponent<Text>(), &count = SceneObject::MakeUI("count").AddComponent<Text>();
    Text& percent = SceneObject::MakeUI("percent").AddComponent<Text>();
    Image& bar = SceneObject::MakeUI("bar").AddComponent<Image>();
    // 175 points are 75 into the step from 100 to 250, which is 150 wide, so half of it is done
    // and 75 are missing.
    const Ptr<XPLevelData> halfWay = curve->GetLevelData(175, 99), top = curve->GetLevelData(300, -1);
    halfWay->PopulateUI(false, &level, &count, &percent, &bar);
    EXPECT_EQ(level.GetText() + " " + count.GetText() + " " + percent.GetText(), "2 75/150 50%");
    EXPECT_EQ(bar.GetFillAmount(), 0.5f);
    EXPECT_EQ(halfWay->mXPToReachMaxLevel, 75);
    // Labels may be null when a screen has none. Past the last threshold the count is empty and
    // the bar full, and the points within the level are the 150 of the last step, not the 50
    // beyond 250.
    top->PopulateUI(false, nullptr, &count, nullptr, &bar);
    EXPECT_EQ(count.GetText(), "");
    EXPECT_EQ(bar.GetFillAmount(), 1);
    EXPECT_EQ(top->mXPEarnedWithinCurrentLevel, 150);
}

TEST(Progression, TrainingPointsEndAtTheFirstGap)
{
    TestRun run;
    TableRows rows(
        "TPTableDataManager", R"([{"WrestlerRarity": "1", "L1": 10, "L2": "20", "L3": 29.5, "L5": 50}, {"WrestlerRarity": "2"}])");
    const Ptr<TPTableData> prices = TPTableDataManager::Instance().GetData("1");
    // L4 is missing, so the 50 of L5 doesn't count and the prices are 10, 20 and 30, the last
    // rounded from 29.5. Levels past the end use what is there: the whole sum of 60, or the last
    // price of 30.
    EXPECT_EQ(TPTableDataManager::Instance().MAX_LEVEL, 3);
    EXPECT_EQ(prices->GetSpentTP(3), 30);
    EXPECT_EQ(prices->GetSpentTP(9), 60);
    EXPECT_EQ(prices->GetCost(7), 30);
    EXPECT_EQ(prices->GetXPToMaxLevel(1, 5), 35);
    int level, points;
    // From level 0, 35 points pay 10 + 20 and leave 5 at level 2. From level 1, 100 points pay 20
    // + 30 and reach the end, which the result true tells; of the 50 left over no more than the
    // last price, 30, is reported.
    EXPECT_FALSE(prices->GetPreviewLevel(0, 35, level, points));
    EXPECT_EQ(std::pair(level, points), std::pair(2, 5));
    EXPECT_TRUE(prices->GetPreviewLevel(1, 100, level, points));
    EXPECT_EQ(std::pair(level, points), std::pair(3, 30));
    // A row without prices must not look free, so its cost is the largest int.
    EXPECT_EQ(TPTableDataManager::Instance().GetData("2")->GetCost(0), INT32_MAX);
}

TEST(Progression, HalvesOfPricesGoToTheEvenNeighbour)
{
    TestRun run;
    TableRows rows("EvoParams", R"([{"Parameter": "EvoCost_r2_gold_to_r3_bronze_in_SoftCurrency", "Value": 2.5},
        {"Parameter": "Shard_FuseUpCost_r6_gold", "Value": 3.5}, {"Parameter": "EvoModifier_r2_to_r5", "Value": 1.25}])");
    const EvoParams& prices = EvoParams::Instance();
    // The first argument is one below the number in the key: 1 reads the price of r2_gold. The
    // fuse-up cost takes its number as it stands. Rounding goes to the even neighbour, so 2.5
    // gives 2 where rounding up would give 3.
    EXPECT_EQ(prices.EvoCostInSoftCurrency(1, WrestlerTier::Gold), 2);
    EXPECT_EQ(prices.FuseUpByShardCostInSoftCurrency(6, WrestlerTier::Gold), 4);
    EXPECT_EQ(prices.EvoModifier(2, 5), 1.25f);
    EXPECT_EQ(prices.EvoModifier(-1, 5), 0);
}

TEST(Stipulations, EachDifficultyKeepsItsOwnTable)
{
    TestRun run;
    // The table between the two has not loaded.
    SurvivalMatchDataManager_1::Instance().Unload();
    TableRows normal("SurvivalMatchDataManager", R"([{"QuestID": "q", "A1": 5}])", "SurvivalMatch");
    TableRows hardest("SurvivalMatchDataManager_2", R"([{"QuestID": "q", "A1": 12, "C1": 3}])", "SurvivalMatch");
    // Difficulties 0 and 2 have rows of their own. The others must find nothing, rather than fall
    // back on a neighbour's table, and a missing row counts as 0 turns here.
    for (const auto& [difficulty, turns] : {std::pair(-1, 0), {0, 5}, {1, 0}, {2, 12}, {3, 0}}) {
        const Ptr<SurvivalMatchData> row = SurvivalMatchDataManager::GetDataWithDifficulty("q", difficulty);
        EXPECT_EQ(row ? row->TurnCount() : 0, turns) << difficulty;
    }
    EXPECT_EQ(SurvivalMatchDataManager::GetDataWithDifficulty("q", 2)->SignatureMoveMPReducedAmount(), 3);

    TableRows spawns(
        "GemModSpawnDataManager_1", R"([{"QuestID": "q", "A1": "Blast", "C1": "15", "D1": "often", "D2": "2"}])", "GemModSpawn");
    const Ptr<GemModSpawnData> spawn = GemModSpawnDataManager::GetDataWithDifficulty("q", 1);
    EXPECT_EQ(spawn->NewGemModPerc(), 15);
    EXPECT_EQ(spawn->ConvertGemInterval(), 0);
    EXPECT_EQ(spawn->GemModStrength(), -1);
}

TEST_F(Superstars, OddRowsGiveHarmlessAnswers)
{
    TableRows rows("WrestlerDataManager", R"([
        {"ID": "odd", "A0": 1, "E9": "gold", "A1": "Color_Loot", "A9": "SoftCurrency:1:2", "E8": "Nobody", "B15": 99, "C0": "JawJab", "C2": "PaperCut", "D0": -1},
        {"ID": "plain", "A9": "SoftCurrency:250", "A1": "Color_Green", "A8": "Era_Neon"}])",
        "Wrestler");
    const Ptr<WrestlerData> odd = WrestlerDataManager::Instance().GetData("odd"), plain = WrestlerDataManager::Instance().GetData("plain");
    EXPECT_EQ(odd->Tier(), WrestlerTier::Bronze);
    EXPECT_EQ(odd->GetWrestlerClass(), GemType::Black);
    // A price has two parts, as in SoftCurrency:250 below. One with three parts counts as no price
    // at all.
    EXPECT_EQ(odd->ContractBreakCost(), 0);
    EXPECT_EQ(odd->Name(), "");
    EXPECT_EQ(WrestlerData::GetIntValue("1x", 7), 7);
    EXPECT_EQ(odd->GetTrainerSlotCountForWrestler(), 0);
    EXPECT_TRUE(odd->InnateCards()[2]) << "a gap keeps its place";
    EXPECT_FALSE(odd->LoadCharacterAssetBundle());
    RunToEnd(odd->LoadRosterAssetBundleRoutine());
    const WrestlerItem wrestler(odd, 0);
    // The innate cards have a gap at place 1. The list of cards keeps it, so PaperCut stays at
    // place 2, but counting stops there and leaves JawJab as the one unlocked move.
    EXPECT_EQ(wrestler.GetUnlockedAbilityCount(), 1) << "but a superstar's moves end there";
    EXPECT_EQ(wrestler.AbilitySet, (List<Ptr<AbilityItem>>{wrestler.InnateCards[0], nullptr, nullptr, nullptr, nullptr}));

    EXPECT_EQ(plain->ContractBreakCost(), 250);
    EXPECT_EQ(plain->EvoMaxRarity(), 4);
    EXPECT_EQ(plain->Stables()[5]->ID, "Era_Neon");
    EXPECT_EQ(plain->GetWrestlerClass(), GemType::Green);
}
