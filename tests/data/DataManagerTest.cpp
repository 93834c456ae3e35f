#include "data/DataManager.h"
#include "engine/core/Json.h"
#include <gtest/gtest.h>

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
