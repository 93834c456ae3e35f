/*
 * These tests check how the rows about superstars, their groups, tokens, boosts and previews are
 * read, and how short and long ids lead to them. In most tests TableRows places a few rows in a
 * named table, and the test then asks that table's manager for typed data. Group lookups also
 * search the superstar table, so both must be loaded together. Much of what is checked is the
 * value that stands in for an absent or unknown column.
 */
#include "data/MiscParams.h"
#include "data/tables/SSPreviewProtobuf.pb.h"
#include "factions/boss/PlayerBoostData.h"
#include "items/InventoryItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/RequiredWrestlerData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/SSPreviewData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

TEST(SuperstarTables, TokensFallBackOnTheUsual)
{
    TestRun run;
    // Colour names are compared with their case: "red" is unknown and gives the default colour,
    // while "Red" has one of its own.
    const TableRows rows("TokenDataManager", R"([{"TokenID": "plain", "TokenColor": "red"},
        {"TokenID": "red", "TokenName": "!!BUTTON_OK", "TokenColor": "Red", "Upsell": "Bag", "TokenTexture": "Red"}])");
    const Ptr<TokenData> plain = TokenDataManager::Instance().GetData("plain"), red = TokenDataManager::Instance().GetData("red");
    EXPECT_EQ(plain->GetTokenColorForText(), Color());
    EXPECT_EQ(plain->UpsellGrabBag(), MiscParams::Instance().GrabBagID_Token_Upsell_Default);
    EXPECT_EQ(plain->Rarity, 1);
    EXPECT_EQ(red->GetTokenColorForText(), (Color{1, 0.45f, 0.4f, 1}));
    EXPECT_EQ(red->Name, "!!BUTTON_OK");
    // The row keeps the text key as its name. The translation happens when the inventory item is
    // asked.
    EXPECT_EQ(InventoryItem(red).GetItemName(), "OK");
    EXPECT_EQ(red->UpsellGrabBag(), "Bag");
    EXPECT_EQ(red->TokenTexture, "UI/Tokens/Red");
}

TEST(SuperstarTables, BoostsOfBossesNameTheirIcon)
{
    TestRun run;
    const TableRows rows(
        "PlayerBoostDataManager", R"([{"ID": "tough", "A0": "Boost_Tough", "A1": "Shield", "A2": "!!BUTTON_OK"}])", "PlayerBoost");
    const Ptr<PlayerBoostData> boost = PlayerBoostDataManager::Instance().GetData("tough");
    // The row's ID and the boost's ID are different things. The table is searched by the first, so
    // asking it for "Boost_Tough" finds nothing.
    EXPECT_EQ(boost->BoostID(), "Boost_Tough");
    // The column holds a bare name, and the folder is put in front of it on reading.
    EXPECT_EQ(boost->Icon(), "UI/R53/Icon/BossAttributes/Shield");
    EXPECT_EQ(boost->Description(), "OK");
    EXPECT_FALSE(PlayerBoostDataManager::Instance().GetData("Boost_Tough"));
}

TEST(SuperstarTables, IdsThatNoMapKnowsStayAsTheyAre)
{
    TestRun run;
    const TableRows rows(
        "WrestlerMappingLTSDataManager", R"([{"ID": "SS_LONG", "Short": "SS_11B"}, {"ID": "SS_WITHOUT"}])", "WrestlerMapLTS");
    WrestlerMappingLTSDataManager& ids = WrestlerMappingLTSDataManager::Instance();
    EXPECT_EQ(ids.GetShortKey("SS_LONG"), "SS_11B");
    EXPECT_EQ(ids.GetShortKey("SS_11B"), "SS_11B");
    // A row that exists but lacks the short form gives an empty text. Only an id without a row is
    // returned as it came.
    EXPECT_EQ(ids.GetShortKey("SS_WITHOUT"), "");
}

TEST(SuperstarTables, TheSampleIdsTranslateBothWays)
{
    TestRun run;
    LoadSampleTables();
    const std::string superstar = WrestlerMappingSTLDataManager::Instance().GetLongKey("SS_1011B");
    const std::string group = SSGroupMappingSTLDataManager::Instance().GetLongKey("SS_101");
    // The long ids must really differ, or the lookups below would prove nothing about translation.
    EXPECT_NE(superstar, "SS_1011B");
    EXPECT_NE(group, "SS_101");
    // GetData accepts the long id and finds the row that is stored under the short one.
    EXPECT_EQ(WrestlerDataManager::Instance().GetData(superstar)->ID, "SS_1011B");
    EXPECT_EQ(SSGroupDataManager::Instance().GetData(group)->ID, "SS_101");
    EXPECT_FALSE(SSGroupDataManager::Instance().GetData(group, true)) << "this form knows only short ids";
}

TEST(SuperstarTables, GroupsReadTheirColumnsAndFindTheirRungs)
{
    TestRun run;
    // The second group leaves most columns out to show the defaults. "Huge" is no known body group
    // and becomes Small, and "unknown" in lower case is not the state Unknown but falls back to
    // Grey.
    const TableRows groups("SSGroupDataManager",
        R"([{"ID": "SS_30", "B0": "Large", "C4": "Unknown", "D3": 8}, {"ID": "SS_31", "B0": "Huge", "C4": "unknown"}])", "SSGroup");
    // Column E8 ties a superstar to its group, A0 is its rarity and E9 its tier. A row without E9
    // counts as Bronze, which is how SS_301T is found below.
    const TableRows superstars("WrestlerDataManager",
        R"([{"ID": "SS_301T", "E8": "SS_30", "A0": 1}, {"ID": "SS_303G", "E8": "SS_30", "A0": 3, "E9": "Gold"},
            {"ID": "SS_311B", "E8": "SS_31", "A0": 1}])",
        "Wrestler");
    const TableRows required("RequiredWrestlerDataManager",
        R"([{"WrestlerIDPrefix": "SS_30", "BundleType": "Character"}, {"WrestlerIDPrefix": "SS_31", "BundleType": "Poster"}])");

    const Ptr<SSGroupData> large = SSGroupDataManager::Instance().GetData("SS_30"), bare = SSGroupDataManager::Instance().GetData("SS_31");
    EXPECT_EQ(large->BodyGroup(), BodyGroup::Large);
    EXPECT_EQ(large->InventoryPortraitState(), SSGroupData::PortraitState::Unknown);
    EXPECT_EQ(large->GetWrestlerIDWithTargetShardRarity(), "SS_303G");
    EXPECT_EQ(bare->BodyGroup(), BodyGroup::Small);
    EXPECT_EQ(bare->InventoryPortraitState(), SSGroupData::PortraitState::Grey);
    EXPECT_EQ(bare->SizeScale(), 1);
    EXPECT_EQ(bare->GetTierClassPriority(), -1);
    EXPECT_EQ(bare->PortraitTexture(), "");
    // The id can be looked up even though the next call withholds the row itself.
    EXPECT_EQ(SSGroupData::GetWrestlerIDWithSSGroupTierRarity("SS_30", 1, WrestlerTier::Bronze), "SS_301T");
    EXPECT_FALSE(SSGroupData::GetWrestlerDataWithSSGroupTierRarity("SS_30", 1, WrestlerTier::Bronze)) << "it belongs to the tutorial";

    WrestlerDataManager& rows = WrestlerDataManager::Instance();
    EXPECT_EQ(rows.GetData("SS_311B")->GrowthFactor(), 1);
    EXPECT_EQ(rows.GetData("SS_311B")->EvoMaxRarity(), 4);
    // Both superstars match a prefix, but the bundle type decides as well: Character makes one
    // required, Poster does not.
    EXPECT_TRUE(RequiredWrestlerDataManager::Instance().IsRequiredWrestler(rows.GetData("SS_303G")));
    EXPECT_FALSE(RequiredWrestlerDataManager::Instance().IsRequiredWrestler(rows.GetData("SS_311B")));
}

TEST(SuperstarTables, PreviewsEndAtADateOfAnotherForm)
{
    TestRun run;
    SSPreviewProto file;
    // Dates are month first with a twelve-hour clock. The fourth row uses another form and ends
    // the table, so "d" is not read. With "a" counted once, two rows remain.
    const std::pair<const char*, const char*> previews[] = {
        {"a", "03/05/2024 01:30:00 PM"}, {"a", ""}, {"b", ""}, {"c", "03/05/2024 13:30:00"}, {"d", ""}};
    for (const auto& [id, end] : previews) {
        SSPreviewDataRaw* item = file.add_items();
        item->set_id(id);
        item->set_endtime(end);
    }
    const TableRows rows("SSPreviewDataManager", file.SerializeAsString());
    run.ExpectError("SSPreviewDataManager");
    SSPreviewDataManager& table = SSPreviewDataManager::Instance();
    EXPECT_EQ(table.GetDataCount(), 2);
    // The second "a" has an empty end, yet the date of the first is kept: 01:30 PM is 13:30.
    EXPECT_EQ(table.GetData("a")->EndTime, DateTime(2024, 3, 5, 13, 30));
    EXPECT_FALSE(table.GetData("b")->EndTime.IsSet());

    // Fills a row directly from a record with nothing but an ID, which shows the defaults without
    // loading a table.
    const Value record = ValueMap{{"ID", "own"}};
    SSPreviewData own;
    own.Populate(Record(record));
    EXPECT_EQ(own.SetID, "DefaultSet");
    EXPECT_EQ(own.Tier, 3);
}
