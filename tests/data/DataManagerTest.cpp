/*
 * Checks how tables are filled, searched and named, using a small hat table beside the real ones.
 * Rows come either from Add, which passes one JSON object straight to ReadRecord, or from files in
 * a zip. The managers are shared instances, so tests that fill one directly unload it again.
 * Further tests cover which zip paths may be read and what a failed load leaves behind.
 */
#include "data/DataManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "data/CsvHeader.h"
#include "data/SampleData.h"
#include "engine/core/Json.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"
#include "tests/support/Game.h"
#include "tests/support/SampleTables.h"

class HatData {
public:
    std::string ID;
    int price = 0;
    bool funny = false;
    void Populate(const Record& record);
};
class HatDataManager : public DataManager<HatData> {
    TABLE_MANAGER(HatDataManager)
public:
    void Add(const char* json) { ReadRecord(Record(Json::Parse(json))); }
};
TABLE(HatDataManager, "db_Hats.json", TableFormat::OldJson)
COLUMNS(HatData)
{
    // The key in the file may differ from the member it fills. A third argument is the value used
    // when the cell is missing or cannot be read.
    COLUMN("hat_id", ID)
    COLUMN("price", price, 5)
    COLUMN("funny", funny)
}

TEST(DataManager, RowsAreFoundAndOutliveTheirTable)
{
    HatDataManager& hats = HatDataManager::Instance();
    hats.Unload();
    hats.Add(R"({"hat_id": "bowler", "price": "12", "funny": "1"})");
    // The id is a duplicate: the row is kept and counted, but GetData("bowler") goes on finding
    // the first one, with price 12. The price 2.5 is rounded to 3.
    hats.Add(R"({"hat_id": "bowler", "price": 2.5})");
    // Without an id the row can be reached only by its index, and "much" is no number, so the
    // price falls back to 5.
    hats.Add(R"({"price": "much"})");
    EXPECT_EQ(hats.GetDataCount(), 3);
    Ptr<HatData> bowler = hats.GetData("bowler");
    EXPECT_EQ(bowler->price, 12);
    EXPECT_TRUE(bowler->funny);
    EXPECT_EQ(hats.GetData(1)->price, 3);
    EXPECT_EQ(hats.GetData(2)->price, 5);
    EXPECT_FALSE(hats.GetData(""));
    EXPECT_FALSE(hats.GetData(3));
    // The prices are 12, 3 and 5, so only the row at index 1 is below 5.
    EXPECT_EQ(hats.Find([](HatData& hat) { return hat.price < 5; }), hats.GetData(1));
    hats.Unload();
    EXPECT_EQ(hats.GetDataCount(), 0);
    EXPECT_EQ(bowler->price, 12);
}

TEST(DataManager, FindsEachOfManyRows)
{
    HatDataManager& hats = HatDataManager::Instance();
    for (int i = 0; i < 1000; ++i) hats.Add(Json::Write(ValueMap{{"hat_id", std::to_string(i)}, {"price", i}}).c_str());
    for (int i = 0; i < 1000; ++i) ASSERT_EQ(hats.GetData(std::to_string(i))->price, i);
    EXPECT_FALSE(hats.ContainsKey("1000"));
    hats.Unload();
}

TEST(DataManager, ColumnsOfACsvFileAreFoundByItsOwnHeader)
{
    const List<std::string> fields = {"7", "cap"};
    // In the first header hat_id is the second column and so reads "cap". The other header has no
    // price, and the lookup gives null although the fields are the same.
    const CsvHeader header({"price", "hat_id"}), later({"hat_id"});
    EXPECT_EQ(Record(header, fields).Text("hat_id"), "cap");
    EXPECT_EQ(Record(header, fields).Text("size", "M"), "M");
    EXPECT_TRUE(Record(later, fields).Find("price").IsNull());
}

TEST(DataManager, TheNameOfAFileDecidesItsFormat)
{
    // The extension alone does not decide: db_Currency.json is read as csv. Case matters, since
    // db_currency.json is not recognised, and where a name contains two known parts, the Currency
    // one wins here.
    const std::pair<const char*, TableFormat> cases[] = {{"db_Currency.json", TableFormat::Csv}, {"db_Flags.json", TableFormat::NewJson},
        {"db_MiscParams.data", TableFormat::Protobuf}, {"db_Wrestler.bin", TableFormat::Flat},
        {"db_MomentPosterLevel.bin", TableFormat::Flat}, {"db_Samples.json", TableFormat::OldJson},
        {"db_currency.json", TableFormat::OldJson}, {"db_MomentPosterLevel_db_Currency.json", TableFormat::Csv}};
    for (const auto& [file, format] : cases) EXPECT_EQ(DataTable::FormatOf(std::string("Blueprints/") + file), format) << file;

    for (const TableEntry& entry : TableEntry::All()) EXPECT_NO_THROW(entry.instance()) << entry.name;
    HatDataManager hats;
    // HatDataManager is declared with OldJson for this file, so naming it with Csv is a
    // contradiction and throws.
    EXPECT_THROW(TableEntry::Name(hats, "HatDataManager", "db_Hats.json", TableFormat::Csv), std::logic_error);
}

TEST(DataManager, OnlyFilesOfTheBlueprintFolderAreRead)
{
    TestRun run;
    Files::Write(SpindleLoadingUtils::BlueprintsCachePath(), MakeZip({{"blueprints/a.json", "[1]"}, {"blueprints/sub/a.json", "[1]"}}));
    // Closes what may still be open, so that the next read takes the archive just written. The
    // call at the end keeps this archive from later tests.
    SpindleLoadingUtils::CloseZips();
    EXPECT_EQ(SpindleLoadingUtils::GetByteArrayFromZip("Blueprints/a.json"), "[1]");
    // Only the exact prefix "Blueprints/" with the file directly below it is accepted. Other paths
    // read as empty, even where the zip has such an entry.
    for (const char* path : {"Blueprints/sub/a.json", "blueprints/a.json", "a.json"}) {
        EXPECT_EQ(SpindleLoadingUtils::GetByteArrayFromZip(path), "") << path;
        EXPECT_TRUE(SpindleLoadingUtils::GetJsonAssetFromZipNewJson(path).empty()) << path;
    }
    EXPECT_EQ(SpindleLoadingUtils::GetByteArrayFromZip("Blueprints/b.json", false), "");
    EXPECT_THROW(SpindleLoadingUtils::GetJsonAssetFromZip("Blueprints/b.json"), TableError);
    SpindleLoadingUtils::CloseZips();
}

TEST(DataManager, ATableOfTheOldKindSurvivesBadRowsAndBadJson)
{
    TestRun run;
    // Reading stops at the 7, which is no object: "cap" stays and "fez" after it is never reached,
    // so the count is 1. Broken JSON gives 0 rows, and the table still counts as loaded.
    const std::pair<const char*, int> cases[] = {{R"([{"hat_id": "cap"}, 7, {"hat_id": "fez"}])", 1}, {"[{", 0}};
    for (const auto& [file, count] : cases) {
        const TableRows rows("HatDataManager", file);
        EXPECT_TRUE(HatDataManager::Instance().IsLoaded()) << file;
        EXPECT_EQ(HatDataManager::Instance().GetDataCount(), count) << file;
    }
    run.ExpectError("one of its records is no object");
    run.ExpectError("db_Hats.json counts as empty: it is no JSON");
}

TEST(DataManager, APlainTableWaitsForItsLoad)
{
    Game game("front end");
    SampleDataManager::Instance().Unload();
    EXPECT_FALSE(SampleDataManager::Instance().IsLoaded());
    RunToEnd(SampleDataManager::Instance().LoadCoroutine());
    EXPECT_TRUE(SampleDataManager::Instance().IsParsedData());
}

// Reuses HatData and its columns. The table's file is not in the zip, so its first use has to
// fail.
class ScarfDataManager : public DataManager<HatData> {
    TABLE_MANAGER(ScarfDataManager)
};
TABLE(ScarfDataManager, "Scarves_db_Currency.json", TableFormat::Csv)

TEST(DataManager, ATableThatFailsAtItsFirstUseSaysWhy)
{
    Game game("front end");
    // The tag is read before the failure to show that a table the zip lacks does not cost the
    // cached zip its tag.
    const std::string zip = SpindleLoadingUtils::BlueprintsCachePath(), tag = SpindleSessionManager::ReadAssetETag(zip).value();
    try {
        ScarfDataManager::Instance();
        ADD_FAILURE() << "its first user is told";
    } catch (const TableError& error) {
        const std::string text = error.what();
        EXPECT_TRUE(text.starts_with("The table Scarves_db_Currency.csv cannot be read") && text.ends_with("the zip lacks it")) << text;
    }
    // The first call threw, but this one returns an empty table, so later users get no rows
    // instead of an exception.
    EXPECT_EQ(ScarfDataManager::Instance().GetDataCount(), 0) << "it is not tried again";
    EXPECT_EQ(SpindleSessionManager::ReadAssetETag(zip), tag) << "the same zip would come again with each start";
}
