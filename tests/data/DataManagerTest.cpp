#include "data/DataManager.h"
#include "engine/core/Json.h"
#include "support/Game.h"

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
    COLUMN("hat_id", ID)
    COLUMN("price", price, 5)
    COLUMN("funny", funny)
}

TEST(DataManager, RowsAreFoundAndOutliveTheirTable)
{
    HatDataManager& hats = HatDataManager::Instance();
    hats.Unload();
    hats.Add(R"({"hat_id": "bowler", "price": "12", "funny": "1"})");
    hats.Add(R"({"hat_id": "bowler", "price": 2.5})");
    hats.Add(R"({"price": "much"})");
    EXPECT_EQ(hats.GetDataCount(), 3);
    Ptr<HatData> bowler = hats.GetData("bowler");
    EXPECT_EQ(bowler->price, 12);
    EXPECT_TRUE(bowler->funny);
    EXPECT_EQ(hats.GetData(1)->price, 3);
    EXPECT_EQ(hats.GetData(2)->price, 5);
    EXPECT_FALSE(hats.GetData(""));
    EXPECT_FALSE(hats.GetData(3));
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
    const CsvHeader header({"price", "hat_id"}), later({"hat_id"});
    EXPECT_EQ(Record(header, fields).Text("hat_id"), "cap");
    EXPECT_EQ(Record(header, fields).Text("size", "M"), "M");
    EXPECT_TRUE(Record(later, fields).Find("price").IsNull());
}

class ScarfDataManager : public DataManager<HatData> {
    TABLE_MANAGER(ScarfDataManager)
};
TABLE(ScarfDataManager, "db_Scarves.json", TableFormat::Csv)

TEST(DataManager, ATableThatFailsAtItsFirstUseIsNotTriedAgain)
{
    Game game("front end");
    game.ExpectError("db_Scarves.csv");
    for (int i = 0; i < 3; i++) EXPECT_EQ(ScarfDataManager::Instance().GetDataCount(), 0);
    const auto isComplaint = [](const std::string& line) { return line.find("db_Scarves.csv cannot be read") != line.npos; };
    EXPECT_EQ(std::ranges::count_if(game.Log(), isComplaint), 1);
}
