#include "app/startup/SpindleLoadingUtils.h"
#include "core/ZQXLocalization.h"
#include "data/DataManager.h"
#include "data/GameConstants.h"
#include "data/ProfanityFilterData.h"
#include "data/SpindleDataLoadingManager.h"
#include "data/TipsData.h"
#include "engine/core/readers/Zip.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Files.h"
#include "support/SampleTables.h"
#include "support/TestRun.h"

static void Ship(const List<std::pair<std::string, std::string>>& entries, const std::string& variant = {})
{
    Files::Write(SpindleLoadingUtils::GetBlueprintsZipPath(variant), MakeZip(entries));
    SpindleLoadingUtils::CloseZips();
}

TEST(Tables, AreReadFromTheZipOfTheirVariant)
{
    TestRun run;
    const std::string kTips = R"([{"TipID": "t1", "TipNum": 2, "Title": "Pin early"}])";
    Ship({{"blueprints/db_Tips.json", kTips},
        {"blueprints/db_Profanity.json", R"([{"Index": "1", "BadWord": "Blarg"}, {"Index": "2", "BadWord": ""}])"}});
    Ship({{"blueprints/db_Tips.json", R"([{"TipID": "t2", "TipsType": "AfterFTUE"}])"}}, "B");
    TipsDataManager& tips = TipsDataManager::Instance();
    tips.Load();
    EXPECT_EQ(tips.GetData("t1")->TipNum, 2);
    SpindleLoadingUtils::BlueprintsVariantLookup.Set("blueprints/db_Tips.json", "B");
    tips.Load();
    EXPECT_FALSE(tips.GetData("t1"));
    EXPECT_EQ(tips.GetTipsList(TipsType::AfterFTUE).Count(), 1);
    Files::Delete(SpindleLoadingUtils::GetBlueprintsZipPath("B"));
    SpindleLoadingUtils::CloseZips();
    tips.Load();
    EXPECT_TRUE(tips.GetData("t1"));
    SpindleLoadingUtils::BlueprintsVariantLookup.clear();

    ProfanityFilterDataManager& filter = ProfanityFilterDataManager::Instance();
    filter.Load();
    EXPECT_TRUE(filter.ContainsProfanity("Oblargs"));
    EXPECT_FALSE(filter.ContainsProfanity("Hello"));
    EXPECT_EQ(filter.ReplaceProfanity(" BLARG! Oblarg, ä blarg"), "*****! Oblarg, ä *****");
    filter.Unload();
    Files::Delete(SpindleLoadingUtils::GetBlueprintsZipPath());
    SpindleLoadingUtils::CloseZips();
    EXPECT_THROW(filter.Load(), TableError);
    tips.Load(); // an old file may be missing
    EXPECT_EQ(tips.GetDataCount(), 0);
    tips.Unload();
}

TEST(Tables, AMissingFileIsToldToStartUp)
{
    TestRun run;
    auto& manager = SceneObject::Make("tables").AddComponent<SpindleDataLoadingManager>();
    Promise<LoadingResult> texts = manager.LoadDataLOC();
    ASSERT_TRUE(run.Until([&] { return !texts.IsPending(); }));
    EXPECT_EQ(texts.Get(), LoadingResult::LoadFailDueToCouldNotExtractBP);
}

TEST(Tables, AReloadEndsTheBatch)
{
    TestRun run;
    ShipSampleTables();
    auto& manager = SceneObject::Make("tables").AddComponent<SpindleDataLoadingManager>();
    GameConstants::isReloadingGame = true;
    Promise<LoadingResult> tables = manager.LoadDataBluePrints();
    ASSERT_TRUE(run.Until([&] { return !tables.IsPending(); }));
    EXPECT_EQ(tables.Get(), LoadingResult::LoadCancelled);
    EXPECT_FALSE(manager.IsLoadingData());
    GameConstants::isReloadingGame = false;
}

TEST(Tables, TheWholeBatchLoads)
{
    TestRun run;
    ShipSampleTables();
    auto& manager = SceneObject::Make("tables").AddComponent<SpindleDataLoadingManager>();
    Promise<LoadingResult> tables = manager.LoadDataBluePrints();
    ASSERT_TRUE(run.Until([&] { return !tables.IsPending(); }));
    EXPECT_EQ(tables.Get(), LoadingResult::LoadSuccess);
    for (const TableEntry& entry : TableEntry::All())
        if (entry.place) EXPECT_TRUE(entry.instance().IsLoaded()) << entry.name;
}
