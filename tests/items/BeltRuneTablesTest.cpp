#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/BeltTemplateData.h"
#include "items/belts/plates/BuffRuneGeneratorData.h"
#include "items/belts/plates/BuffRuneLevelUpDescData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneLevelData.h"
#include "items/belts/plates/RuneRarityData.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/belts/plates/RuneTalentBoostData.h"
#include "items/belts/plates/RuneTemplateData.h"
#include "items/RewardEntry.h"
#include "superstars/SuperstarFixture.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

using BeltRuneTables = Superstars;

TEST_F(BeltRuneTables, ARarityCountsItsSlots)
{
    TableRows rows("BeltRarityDataManager_R39", "ID,AvaiSlNum,UnlockCost\nEpic,\"4,2\",\"5,9\"\nRare,4,\nrare,,\n");
    const struct {
        const char* id;
        BeltRarity rarity;
        int buffSlots, allSlots, prices;
    } cases[] = {{"Epic", BeltRarity::Epic, 4, 6, 2}, {"Rare", BeltRarity::Rare, 4, 4, 0}, {"rare", BeltRarity::Count, 0, 0, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.id);
        const Ptr<BeltRarityData> row = BeltRarityDataManager_R39::Instance().GetData(c.id);
        EXPECT_EQ(row->beltRarity, c.rarity);
        EXPECT_EQ(row->AvailableBuffSlot, c.buffSlots);
        EXPECT_EQ(row->AllAvailableSlot(), c.allSlots);
        EXPECT_EQ(row->UnlockCost.Count(), c.prices);
    }
}

TEST_F(BeltRuneTables, AGeneratorKnowsWhoMayWearItsBelts)
{
    const struct {
        const char* groups;
        int count;
        bool isRandom;
    } cases[] = {
        {R"(["A:Male", "B:", ":x", "C"])", 1, false},
        {R"(["A:x,y", "B:x,y"])", 2, false},
        {R"(["A:x,y", "B:x,y", "C:x,y"])", 3, true},
        {R"(["A:x,y", "B:x,y", "C:x,,"])", 3, false},
    };
    for (const auto& c : cases) {
        TableRows rows("BeltGeneratorDataManager_R39", std::string(R"([{"ID": "g", "Group": )") + c.groups + "}]");
        const Ptr<BeltGeneratorData> row = BeltGeneratorDataManager_R39::Instance().GetData("g");
        EXPECT_EQ(row->Groups.Count(), c.count) << c.groups;
        EXPECT_EQ(row->isRandomGroups(), c.isRandom) << c.groups;
    }
}

TEST_F(BeltRuneTables, ATemplateCountsOnlyWholeSets)
{
    TableRows rows("BeltTemplateDataManager_R41", R"([
        {"ID": "1", "b2": "NONE", "b3": ["Rune_Left", "Skill_Dizzy"]},
        {"ID": "3", "b2": "Bonus_WideLeather", "b3": ["Rune_Left", "Rune_Right", "Rune_Left", "", "Skill_Dizzy"]},
        {"ID": "4", "b3": ["Rune_Left", "Rune_Right", "Rune_Left", "Rune_Right"]}])");
    BeltTemplateDataManager_R41& belts = BeltTemplateDataManager_R41::Instance();
    using Sets = List<std::pair<Ptr<RuneSetData>, int>>;
    const Ptr<RuneSetData> padding = RuneSetDataManager_R39::Instance().GetData("Set_Padding"); // of two runes
    EXPECT_EQ(belts.GetData("1")->GetListRuneSet(), Sets());
    EXPECT_EQ(belts.GetData("3")->GetListRuneSet(), (Sets{{padding, 1}}));
    EXPECT_EQ(belts.GetData("4")->GetListRuneSet(), (Sets{{padding, 2}}));
    EXPECT_FALSE(belts.GetData("1")->BeltBonus());
    EXPECT_EQ(belts.GetData("3")->BeltBonus()->ID, "Bonus_WideLeather");
}

TEST_F(BeltRuneTables, ARuneTemplateGivesBuffsAndBecomesARune)
{
    TableRows rows("RuneTemplateDataManager_R41", R"([
        {"ID": "buff", "r1": "Rare", "r3": 2, "r4": "Gone", "r5": 15, "r6": 1, "r7": "Effect_Gem", "r8": ["Effect_Gem:0.5", "Gone:1", "Effect_Gem"]},
        {"ID": "skill", "r1": "rare", "r6": 7}])");
    const Ptr<RuneTemplateData> buff = RuneTemplateDataManager_R41::Instance().GetData("buff");
    EXPECT_EQ(buff->Type, RuneType::Buff);
    const Ptr<BuffRuneEffectData> effect = BuffRuneEffectDataManager_R39::Instance().GetData("Effect_Gem");
    EXPECT_EQ(buff->GetPrimaryEffects()[0]->Value, BuffData(effect, 0.2f).Value);
    ASSERT_EQ(buff->GetSecondaryEffects().Count(), 1);
    EXPECT_EQ(buff->GetSecondaryEffects()[0]->Value, BuffData(effect, 0.5f).Value);

    const Ptr<RuneData> rune = RuneData::CreateBuffRune(*buff);
    EXPECT_EQ(rune->PrimaryEffect(), effect);
    EXPECT_EQ(rune->RuneSetID(), "");
    EXPECT_EQ(rune->ParseSecondEffectsToList(), (List<std::string>{"Effect_Gem:1:0.5", "Gone:1:1"}));

    const Ptr<RuneTemplateData> skill = RuneTemplateDataManager_R41::Instance().GetData("skill");
    EXPECT_EQ(skill->Type, RuneType::Skill);
    EXPECT_EQ(skill->Rarity, RuneRarity::Common);
    EXPECT_TRUE(skill->GetPrimaryEffects().empty());
}

TEST(BeltRuneNames, ABonusIsWrittenAsItCounts)
{
    const struct {
        float value;
        BuffParamType type;
        const char* text;
    } cases[] = {
        {0.15f, BuffParamType::Percent, "+15%"},
        {0.29f, BuffParamType::Percent, "+29%"},
        {0.1234f, BuffParamType::Percent, "+12.34%"},
        {-0.05f, BuffParamType::Percent, "-5%"},
        {2.2f, BuffParamType::Absolute, "+3"},
    };
    for (const auto& c : cases) EXPECT_EQ(BuffRuneEffectData::ParseEffectValueToStr(c.value, c.type, true, true), c.text);
}

TEST_F(BeltRuneTables, ABuffRuneIsPricedByRarityAndStars)
{
    const struct {
        const char *record, *tracked;
        int price, removal;
    } cases[] = {
        {R"({"Rarity": "Rare", "Star": 2, "SetID": "Set_Padding"})", "2star_rare_Set_Padding_medal", 100, 50},
        {R"({"Rarity": "Rare", "Star": 3, "SetID": "Gone"})", "3star_rare_nullset_medal", 0, 0},
        {R"({"Rarity": "Rare", "Star": 0})", "0star_rare_nullset_medal", 0, 0},
        {R"({"Rarity": "Epic", "Star": 1})", "1star_epic_nullset_medal", 0, 0},
        {R"({"Rarity": "Shiny"})", "1star_common_nullset_medal", 10, 5},
    };
    for (const auto& c : cases) {
        const Ptr<RuneData> rune = RuneData::CreateBuffRune(Json::Parse(c.record), "Rune_Plain");
        EXPECT_EQ(rune->NameForAnalytic(), c.tracked);
        EXPECT_EQ(rune->SellingPrice(), c.price) << c.record;
        EXPECT_EQ(rune->RemovalCost(), c.removal) << c.record;
    }
    const Ptr<RuneData> rune = RuneData::CreateBuffRune(Json::Parse(R"({"SlotID": "5", "SecEffIDs": ["a:2:0.25", "b:1", "c:x:y"]})"), "");
    EXPECT_EQ(rune->ParseSecondEffectsToList(), (List<std::string>{"a:2:0.25", "c:0:0"}));
    EXPECT_EQ(rune->SlotData()->Type, BeltSlotData::BeltSlotType::Skill);
}

TEST_F(BeltRuneTables, LevelsBringEffectsAndTalent)
{
    const Ptr<RuneRarityData> rare = RuneRarityDataManager_R39::Instance().GetDataByRarity(RuneRarity::Rare);
    EXPECT_EQ(rare->GetLevelUnlockSecondaryEffect(), (List<int>{9, 12}));
    EXPECT_EQ(rare->MilestoneLeftToUnlockEffect(9), List<int>{12});

    const Ptr<RuneLevelData> level = RuneLevelDataManager_R39::Instance().GetData("4");
    EXPECT_EQ(level->PercentSuccess(), 50);
    EXPECT_EQ(level->GetCostUpgrade(2), 60);
    EXPECT_EQ(level->Desc(), BuffRuneLevelUpDescDataManager_R39::Instance().GetData("Risky")->Desc()) << "the earlier of two ranges";
    EXPECT_EQ(BuffRuneLevelUpDescDataManager_R39::GetDesc(101), "");

    RuneTalentBoostDataManager_R39& talent = RuneTalentBoostDataManager_R39::Instance();
    RuneItem_R39 rune{Value(ValueMap())};
    rune.data = RuneData::CreateBuffRune(Json::Parse(R"({"SlotID": "1", "Star": 2})"), "");
    rune.Level = 4;
    EXPECT_EQ(talent.GetTalentBoost(rune), 16);
    rune.Level = 16;
    EXPECT_EQ(talent.GetTalentBoost(rune), 0);
    EXPECT_EQ(talent.GetTalentBoost("1", 16, 2), 10);
    for (const char* slot : {"1", "2", "3", "4"})
        for (int star = 1; star <= 2; ++star)
            for (int next = 2; RuneLevelDataManager_R39::Instance().GetData(std::to_string(next)); ++next)
                EXPECT_GT(talent.GetTalentBoost(slot, next, star), talent.GetTalentBoost(slot, next - 1, star)) << slot << " " << next;
    rune.data = RuneDataManager_R39::Instance().GetData("Skill_Dizzy");
    rune.Type = RuneType::Skill;
    EXPECT_EQ(talent.GetTalentBoost(rune), 50);
}

TEST(BeltRuneNames, ARewardTellsWhatIsCertain)
{
    TestRun run;
    LoadSampleTables();
    const SampleTexts texts;
    const std::pair<const char*, const char*> cases[] = {
        {"Belt_Plain", "Rare Belt"}, {"Belt_Surprise", "Belt"}, {"Rune_Plain", "Rare Plate"}, {"Rune_Padded", "Tier 2 Padding Plate"}};
    for (const auto& [id, name] : cases) EXPECT_EQ(RewardEntry(id, 1).DisplayName(), name);
}
