#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "engine/core/Json.h"
#include "engine/system/Files.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutGroup.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/BuffRuneGeneratorData.h"
#include "items/belts/plates/RuneData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/tiles/ItemManager.h"
#include "pvp/LKOpponentData.h"
#include "superstars/SuperstarFixture.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using BeltRecords = Superstars;

TEST_F(BeltRecords, ABeltIsReadFromWhatItHasWritten)
{
    const Value record = Json::Parse(R"({"converted_to": "b1", "ID": "old", "Rarity": "Epic", "SuperstarID": "SS_1011B", "CreatedTime": 5,
        "Slots": {"10": [], "2": ["r1"], "1": "Locked"}, "Group": ["Male"], "Bonus": "Bonus_WideLeather", "RuneSets": {"Set_Springs": 2, "?": 1}})");
    const auto belt = New<BeltItem_R39>(record);
    EXPECT_EQ(belt->ID, "b1");
    ASSERT_EQ(belt->Slots.Count(), 3);
    EXPECT_EQ(belt->Slots[0]->SlotStatus, BeltSlotStatus::Locked);
    EXPECT_EQ(belt->Slots[1]->SlotID, "10");
    EXPECT_EQ(belt->Slots[2]->RuneID, "r1");
    EXPECT_EQ(belt->RuneSets.Count(), 1);

    const Ptr<BeltRuneManager_R39>& owned = BeltRuneManager_R39::GetBeltRuneManager();
    owned->AddRuneItem(New<RuneItem_R39>(Json::Parse(R"({"ID": "r1", "BeltID": "b1", "SlotID": "2", "Star": 2, "PriEffID": "Effect_Guard",
        "SecEffIDs": ["Effect_Moves:1:0.05", "broken"]})")),
        false, false, false);
    const Value written = belt->SerializeDataToDict();
    EXPECT_EQ(BeltItem_R39(written).SerializeDataToDict(), written);
    const Value rune = owned->GetRuneItem("r1")->SerializeDataToDict();
    EXPECT_EQ(RuneItem_R39(rune).SerializeDataToDict(), rune);
    EXPECT_EQ(rune["SecEffIDs"].Count(), 1);
}

TEST_F(BeltRecords, OnlyWhoMeetsAllOfItsGroupsMayWearABelt)
{
    const Ptr<WrestlerItem> him = Make("SS_1011B");
    auto fits = [&](const char* groups) {
        return BeltItem_R39(Json::Parse(std::string(R"({"Slots": {}, "Group": )") + groups + "}")).IsSSWearable(*him);
    };
    EXPECT_TRUE(fits("[]"));
    EXPECT_TRUE(fits(R"(["Male"])") != fits(R"(["Female"])"));
    EXPECT_FALSE(fits(R"(["Male", "Female"])"));
    EXPECT_FALSE(fits(R"(["Nobody"])"));
}

// A belt does the same for both sides, though the game keeps an opponent's as short texts.
TEST_F(BeltRecords, AnOpponentsBeltDoesWhatTheSameOneDoesForThePlayer)
{
    const Value equipment = Json::Parse(R"({"belts": [{"ID": "b", "Rarity": "Epic", "SuperstarID": "SS_1011B", "Slots": {"1": "r"},
        "Group": [], "Bonus": "Bonus_WideLeather", "RuneSets": {"Set_Springs": 2}}], "runes": [{"ID": "r", "BeltID": "b", "SlotID": "1",
        "Star": 2, "Level": 3, "PriEffID": "Effect_Guard", "SecEffIDs": ["Effect_Moves:1:0.05"]}]})");
    Value record = Json::Parse(R"({"user_id": "u", "player_name": "Rival", "elo": 5,
        "loadout": [{"ss_id": "SS_1011B", "level": 1, "badges": [], "moves": [], "talent": 700}]})");
    record.Set("br", equipment);
    const Ptr<LKOpponentData> rival = LKOpponentData::Read(record, OpponentSource::Versus);
    const auto his = New<WrestlerItem>(*rival->wrestlerData[0], 0, /*playerOwned=*/false, /*invasion=*/false);

    BeltRuneManager_R39::GetBeltRuneManager()->UpdateData(equipment, /*updateLocalCache=*/false, /*isFromServer=*/true);
    const std::string mine = BeltRuneManager_R39::GetBeltRuneBuffs_STS(*Own("SS_1011B"), false);
    EXPECT_EQ(std::ranges::count(mine, ';'), 3) << mine;
    EXPECT_EQ(BeltRuneManager_R39::GetBeltRuneBuffs_STS(*his, true), mine);
}

TEST_F(BeltRecords, NoSkillRuneCostsMoreThanOneMayHold)
{
    int filledTo = 0, most = 0;
    BeltRuneManager_R39::GetSkillRuneCurrencyConfig(filledTo, most);
    for (const Ptr<RuneData>& row : RuneDataManager_R39::Instance().GetDatabase()) EXPECT_LE(row->RemovalCost(), most) << row->ID;
}

// The player's belts, from the server to the battle and back to the next start.
class Belts : public HomeFixture {
public:
    Belts()
    {
        Until([] { return !Holdings().allBelts.empty(); }, 20);
    }
    static BeltRuneManager_R39& Holdings() { return *BeltRuneManager_R39::GetBeltRuneManager(); }
};

TEST_F(Belts, ABeltWithAPlateMakesItsWearerStronger)
{
    const Ptr<BeltItem_R39> belt = Holdings().GetBeltItemById("belt-1");
    const Ptr<RuneItem_R39> rune = Holdings().GetRuneItem("rune-1");
    ASSERT_TRUE(belt && rune);
    const Ptr<WrestlerItem> wearer = PlayerInfoScript::Resources().Wrestlers.Find(
        [&](const auto& one) { return BeltRuneManager_R39::isSsCanEquipBelt(*one, belt.get()); });
    ASSERT_TRUE(wearer);
    EXPECT_TRUE(BeltRuneManager_R39::GetBeltRuneBuffs(*wearer, false).empty());

    EXPECT_TRUE(Holdings().EquipOrUnEquipBelt(belt, wearer, nullptr));
    ASSERT_TRUE(Until([&] { return belt->IsBeltEquipped(); }));
    Holdings().EquipRune(rune, nullptr, belt);
    ASSERT_TRUE(Until([&] { return rune->IsEquiped(); }));
    EXPECT_EQ(Holdings().GetSsBelt(*wearer), belt);
    EXPECT_FALSE(BeltRuneManager_R39::GetBeltRuneBuffs(*wearer, false).empty());
    EXPECT_GT(belt->TotalTalentBoost, 0);
    Holdings().DustingBelts({belt}, [](bool success, const Value&) { EXPECT_FALSE(success) << "it is worn"; });

    // The next start finds it without the server, unless somebody has written into the file.
    const Ptr<BeltSlot_R39> place = belt->GetSlot(rune->data->SlotID);
    Frames(1); // it is written on another thread
    EXPECT_TRUE(Holdings().LoadDataFromLocalCache());
    EXPECT_EQ(Holdings().GetBeltItemById("belt-1"), belt) << "screens keep what they show";
    EXPECT_EQ(belt->GetSlot(rune->data->SlotID), place);
    EXPECT_TRUE(belt->IsBeltEquipped() && rune->IsEquiped());
    const std::string file = Files::PersistentFolder() + "/LocalCached/BeltRune";
    Files::Write(file, Files::Read(file) + " ");
    EXPECT_FALSE(Holdings().LoadDataFromLocalCache());
}

TEST_F(Belts, TilesShowWhatThereIsAndWhatMayCome)
{
    const Ref<SceneObject> shelf = &SceneObject::MakeUI("shelf");
    Canvas& canvas = shelf->AddComponent<Canvas>();
    canvas.SetSortingLayer("UI Menus");
    canvas.SetSortingOrder(500);
    CanvasScaler& scaler = shelf->AddComponent<CanvasScaler>(); // as pages have it
    scaler.scaleMode = CanvasScaler::ScaleMode::ScaleWithScreenSize;
    scaler.referenceResolution = {768, 1365};
    GridLayoutGroup& grid = shelf->AddComponent<GridLayoutGroup>();
    grid.SetCellSize({132, 148});
    grid.SetSpacing({12, 12});
    auto belt = [&] {
        return Instantiate(ZQXResourceManager::LoadTemplate(std::string(ItemManager::BELT_TILE_PREFAB_PATH)), shelf)
            ->GetComponent<BeltItemDisplayController_R39>();
    };
    auto rune = [&] {
        return Instantiate(ZQXResourceManager::LoadTemplate(std::string(ItemManager::RUNE_TILE_PREFAB_PATH)), shelf)
            ->GetComponent<RuneTileScript_R39>();
    };
    belt()->Populate(Holdings().GetBeltItemById("belt-1"), nullptr);
    for (const auto& row : BeltGeneratorDataManager_R39::Instance().GetDatabase()) belt()->PopulateGenerator(row, nullptr);
    for (const auto& [id, one] : Holdings().runeDict) rune()->Populate(one, nullptr, "", RuneTileMode::Inventory);
    for (const auto& row : BuffRuneGeneratorDataManager_R39::Instance().GetDatabase()) rune()->PopulateGenerator(row, nullptr);
    for (const auto& row : RuneDataManager_R39::Instance().GetDatabase()) rune()->Populate(row, nullptr);
    Seconds(1);
    Picture("belt-tiles");

    // What comes out of a bag lights up, once.
    Empty(shelf);
    const auto reveal = [&](const char* path) { return Instantiate(ZQXResourceManager::LoadTemplate(path), shelf); };
    const auto shownBelt = reveal("Prefabs/Belts/Reveal")->GetComponent<BeltItemDisplayController_R39>();
    const auto shownRune = reveal("Prefabs/Runes/Reveal")->GetComponent<RuneTileScript_R39>();
    shownBelt->Populate(Holdings().GetBeltItemById("belt-2"), nullptr, "x1", BeltDisplayType::GrabbagRevealAnim);
    shownRune->Populate(Holdings().GetRuneItem("rune-2"), nullptr, "", RuneTileMode::GrabbagRevealAnim);
    Seconds(0.5);
    int ends = 0;
    for (int i = 0; i < 2; ++i) {
        shownBelt->PlayRevealAnim([&] { ++ends; });
        shownRune->PlayRevealAnim([&] { ++ends; });
    }
    Seconds(0.8);
    Picture("belt-reveal");
    Seconds(5);
    Picture("belt-revealed");
    EXPECT_EQ(ends, 2);
}
