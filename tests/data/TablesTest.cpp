/*
 * These tests check the smaller data tables: which zip a table is read from, where reading stops,
 * and what the managers answer for tips, bad words, feature switches, pictures and the order of
 * moves. The last test covers how a portal address is built from an id. TableRows or a zip in the
 * cache supplies the rows, and the shared managers are then asked directly.
 */
#include "app/startup/SpindleLoadingUtils.h"
#include "data/GameConstants.h"
#include "data/GateSettingsData.h"
#include "data/LiveOpsSettingsData.h"
#include "data/ODLMiscData.h"
#include "data/ProfanityFilterData.h"
#include "data/TipsData.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"
#include "pvp/PVPConfigData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

TEST(Tables, AreReadFromTheZipOfTheirVariant)
{
    TestRun run;
    const TableRows base("TipsDataManager", R"([{"TipID": "base", "Title": "Café"}])");
    TipsDataManager& tips = TipsDataManager::Instance();
    // The é takes two bytes in UTF-8, and each of them is read as one question mark.
    EXPECT_EQ(tips.GetData("base")->Title, "Caf??");

    const std::string other = MakeZip({{"blueprints/db_Tips.json", R"([{"TipID": "other"}])"}});
    Files::Write(SpindleLoadingUtils::BlueprintsCachePath("B"), other);
    // With this folder and outside.zip in place, the path made from "x/../outside" would lead to a
    // real file. The table must still come from the base zip.
    Files::MakeFolder(SpindleLoadingUtils::GetPersistentAssetPath() + "/blueprints@x");
    Files::Write(SpindleLoadingUtils::GetPersistentAssetPath() + "/outside.zip", other);
    // A variant without a zip of its own also falls back to the base.
    const std::pair<const char*, const char*> cases[] = {{"B", "other"}, {"Deleted", "base"}, {"x/../outside", "base"}};
    for (const auto& [variant, tip] : cases) {
        // The lookup is consulted during Load, so the variant has to be set before it.
        SpindleLoadingUtils::BlueprintsVariantLookup.Set("blueprints/db_Tips.json", variant);
        tips.Load();
        EXPECT_EQ(tips.GetDataCount(), 1);
        EXPECT_TRUE(tips.GetData(tip)) << variant;
    }
    // The lookup is shared, and an entry left behind would redirect later loads of this table.
    SpindleLoadingUtils::BlueprintsVariantLookup.clear();
}

TEST(Tables, ATipOfAnUnknownTypeIsTheEndOfItsTable)
{
    TestRun run;
    // The unknown type in "c" ends the reading, so "d" is missing, but the table still counts as
    // loaded with the rows before it.
    const TableRows rows("TipsDataManager", R"([{"TipID": "a"}, {"TipID": "b", "TipsType": "AfterFTUE"},
        {"TipID": "c", "TipsType": "Later"}, {"TipID": "d"}])");
    run.ExpectError("Later");
    TipsDataManager& tips = TipsDataManager::Instance();
    EXPECT_TRUE(tips.IsLoaded());
    // The two tips are "a" and "b": a tip for after the first steps is listed among the common
    // ones as well.
    EXPECT_EQ(tips.GetTipsList(TipsType::Common).Count(), 2);
    EXPECT_EQ(tips.GetTipsList(TipsType::AfterFTUE), List<Ptr<TipsData>>{tips.GetData("b")});
}

TEST(Tables, BadWordsAreFoundAnywhereAndMaskedWhereTheyStandAlone)
{
    TestRun run;
    const TableRows rows("ProfanityFilterDataManager", R"([{"Index": "1", "BadWord": "Blarg"}, {"Index": "2", "BadWord": ""}])");
    const ProfanityFilterDataManager& filter = ProfanityFilterDataManager::Instance();
    // The search ignores case and also finds the word inside a longer one.
    EXPECT_TRUE(filter.ContainsProfanity("Oblargs"));
    EXPECT_FALSE(filter.ContainsProfanity("Hello")) << "an empty word stands in every text";
    // Masking needs a whole word and writes one star per letter, so "Oblarg" stays. The ä before
    // the last word must not shift the place of the mask, although it takes more than one byte.
    EXPECT_EQ(filter.ReplaceProfanity(" BLARG! Oblarg, ä blarg"), "*****! Oblarg, ä *****");
}

TEST(Tables, SwitchesAndPicturesOfTheLiveGame)
{
    TestRun run;
    // Version 1.0.0 stands in the first two rows, and the second one answers. A row may list
    // several versions.
    const TableRows gates("GateSettingsDataManager", R"([{"versions": "1.0.0", "gates": "early"},
        {"versions": "0.9.0,1.0.0", "gates": "late"}, {"versions": "2.0.0", "gates": "future"}])");
    EXPECT_EQ(GateSettingsDataManager::Instance().FeatureGates(), "late");

    const TableRows switches(
        "LiveOpsSettingsDataManager", R"([{"Variables": "enable_Korean,disable_hell_mode_all"}, {"Variables": "enable_Japanese"}])");
    EXPECT_TRUE(LiveOpsSettingsDataManager::IsEnableKO());
    // This switch works the other way round: its name in the list turns the mode off.
    EXPECT_FALSE(LiveOpsSettingsDataManager::IsEnableHellModeAll());
    EXPECT_FALSE(LiveOpsSettingsDataManager::IsEnableJA()) << "only the first row counts";

    const TableRows pictures("ODLMiscDataManager", R"([{"ID": "rules", "ODLTexturePath": "Rules/One"}])");
    EXPECT_EQ(ODLMiscDataManager::Instance().GetODLPath("rules"), "UI/Rules/One");
    EXPECT_EQ(ODLMiscDataManager::Instance().GetODLPath("other"), "");
}

TEST(Tables, TheOrderOfMovesChangesOnlyWithASoundFile)
{
    TestRun run;
    // The rows live only inside this lambda, so the positions are copied into a list before they
    // go.
    auto load = [](const char* json) {
        const TableRows rows("PVPConfigDataManager", json);
        const PVPConfigDataManager& config = PVPConfigDataManager::Instance();
        return List<int>{config.MoveTrayPos1, config.MoveTrayPos2, config.MoveTrayPos3};
    };
    // The first two come from the file, one as a number and one as text. The third is absent there
    // and keeps its 300.
    const List<int> order = {0, 7, 300};
    EXPECT_EQ(load(R"([{"Key": "MoveTrayPos1", "Value": 0}, {"Key": "MoveTrayPos2", "Value": "7"}])"), order);
    EXPECT_EQ(load("[]"), order);
    // A repeated key spoils the whole file, so neither 1 nor 2 is taken and the earlier order
    // stays.
    EXPECT_EQ(load(R"([{"Key": "MoveTrayPos1", "Value": 1}, {"Key": "MoveTrayPos1", "Value": 2}])"), order);
    run.ExpectError("MoveTrayPos1");
}

TEST(GameConstants, AnIdCannotLeadAwayFromItsPageOfThePortal)
{
    TestRun run;
    EXPECT_EQ(GameConstants::FactionProfileUrl("a"), "") << "without a portal";
    Files::Write(Files::TemporaryFolder() + "/global_settings.json", R"({"portal_url": "https://portal.example/"})");
    Files::SetSettingsFolder(Files::TemporaryFolder());
    // The slash and the question mark of the id are escaped, so it remains a single part of the
    // path and cannot begin a query.
    EXPECT_EQ(GameConstants::FactionProfileUrl("../a?b"), "https://portal.example/faction/..%2Fa%3Fb");
}
