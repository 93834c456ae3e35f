#include "battle/rules/BattleScoreData.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/Enums.h"
#include "data/MiscParams.h"
#include "data/tables/Wrestler_generated.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossAttributeFilterInfo.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/WrestlerEffectDataHelper.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/SuperstarFixture.h"

namespace {

// A row that no table has.
struct MadeRow {
    using Builder = WrestlerFlatBufferDataRawBuilder;
    template <class F>
    explicit MadeRow(F fill)
    {
        auto id = buffer.CreateString("Made"), curve = buffer.CreateString("Superstar"), color = buffer.CreateString("Color_Red");
        Builder builder(buffer);
        builder.add_ID(id);
        builder.add_A6(curve);
        builder.add_A1(color);
        builder.add_A0(1);
        fill(builder);
        buffer.Finish(builder.Finish());
        row.raw = flatbuffers::GetRoot<WrestlerFlatBufferDataRaw>(buffer.GetBufferPointer());
        row.ID = "Made";
    }
    flatbuffers::FlatBufferBuilder buffer;
    WrestlerData row;
};
template <class F>
Ptr<WrestlerData> MakeRow(F fill)
{
    auto made = New<MadeRow>(fill);
    return Ptr<WrestlerData>(made, &made->row);
}

void SetServerTime(int64_t seconds) { Clock::SetDevice(seconds * 1'000'000); }

}

TEST_F(Superstars, StatsFollowTheCurveOfTheirRow)
{
    struct Case {
        int level, maxLevel, min, max;
        float growth;
        int stat;
    };
    for (const Case& c : {Case{30, 60, 100, 1000, 0.5f, 504}, {20, 40, 2000, 5000, 0, 3206}, {20, 40, 2000, 5000, 1, 3462},
             {1, 40, 2000, 5000, 1, 2000}, {40, 40, 2000, 5000, 0.3f, 5000}, {5, 1, 10, 20, 1, 20}}) {
        WrestlerItem wrestler(MakeRow([&](MadeRow::Builder& row) {
            row.add_A7(c.maxLevel);
            row.add_B0(c.min);
            row.add_B1(c.max);
            row.add_B14(c.growth);
        }),
            0);
        wrestler.SetWrestlerLevel(c.level, 0);
        EXPECT_EQ(wrestler.HP(), c.stat) << c.level << " of " << c.maxLevel;
        wrestler.scaleMaxHP = 10;
        EXPECT_EQ(wrestler.HP(), c.stat + 10);
    }
}

TEST_F(Superstars, AreBuiltFromTheirRow)
{
    Ptr<WrestlerItem> wrestler = Make("SS_KnucklesMcButter_1Star_Silver"); // by its long id
    ASSERT_TRUE(wrestler->Form);
    EXPECT_EQ(wrestler->Form->ID, "SS_1011S");
    EXPECT_EQ(wrestler->Level(), 1);
    EXPECT_EQ(wrestler->StartedTier, WrestlerTier::Silver);
    EXPECT_EQ(wrestler->CurrentHP, wrestler->HP());
    EXPECT_EQ(wrestler->GetUnlockedAbilityCount(), 6);
    EXPECT_FALSE(wrestler->AbilitySet.Contains(nullptr)) << "two moves and the finisher, as the server gives them to whoever joins";
    EXPECT_FALSE(wrestler->IsInnateCardUnlocked(*wrestler->InnateCards[3])) << "it opens at level 3";
    EXPECT_EQ(wrestler->GetMainGemType(), GemType::Black);
    EXPECT_EQ(wrestler->GetSSSubClass(), WrestlerItem::Style::Aggressive);
    EXPECT_FALSE(New<WrestlerItem>("SS_Nobody", 0)->Form);
}

TEST_F(Superstars, RegainHealthAndRecoverFromInjuries)
{
    auto wrestler = New<WrestlerItem>(MakeRow([](MadeRow::Builder& row) {
        row.add_A7(10);
        row.add_B0(1000);
        row.add_B1(1000);
        row.add_E4(0.5f);
    }),
        0);
    MiscParams& settings = MiscParams::Instance();
    const List<int> injuries = settings.InjuryMinute;
    settings.InjuryMinute = {60};
    const int64_t start = 1'700'000'000;

    SetServerTime(start);
    EXPECT_FALSE(wrestler->SetCurrentHP(400));
    SetServerTime(start + 600);
    EXPECT_EQ(wrestler->GetCurrentHP(), 700);
    EXPECT_EQ(wrestler->CurrentHP, 400);
    EXPECT_EQ(wrestler->GetTimeUntilFullHealth(), 600);
    wrestler->InFightCard = true;
    EXPECT_EQ(wrestler->GetCurrentHP(), 400);
    wrestler->InFightCard = false;
    SetServerTime(start + 1300);
    EXPECT_EQ(wrestler->GetCurrentHP(), 1000);
    EXPECT_EQ(wrestler->HPUpdatedTime, 0u);

    SetServerTime(start);
    EXPECT_FALSE(wrestler->SetCurrentHP(0));
    SetServerTime(start + 3000);
    EXPECT_EQ(wrestler->GetCurrentHP(), 0);
    EXPECT_EQ(wrestler->GetTimeUntilFullHealth(), 2600);
    SetServerTime(start + 3600);
    EXPECT_TRUE(wrestler->IsInjured());
    SetServerTime(start + 3700);
    EXPECT_FALSE(wrestler->IsInjured());
    EXPECT_EQ(wrestler->CurrentHP, 50);

    wrestler->SetCurrentHP(400); // by a clock ahead of the server's
    SetServerTime(start);
    EXPECT_EQ(wrestler->GetCurrentHP(), 400);
    EXPECT_EQ(wrestler->HPUpdatedTime, uint32_t(start));
    EXPECT_TRUE(wrestler->SetCurrentHP(1000));
    settings.InjuryMinute = injuries;
}

TEST_F(Superstars, ClimbTheLadder)
{
    EXPECT_EQ(WrestlerDataManager::TierRarityToInt(6, WrestlerTier::Silver), 16);
    EXPECT_EQ(WrestlerDataManager::TierRarityToStringForSCS(5, WrestlerTier::Silver), "5_star_silver");
    WrestlerTier tier;
    int rarity;
    Ptr<WrestlerItem> gold = Make("SS_1013G", 40);
    EXPECT_TRUE(gold->CanEvolve());
    EXPECT_FALSE(gold->CanAwakening());
    EXPECT_FALSE(gold->GetNextTierAndRarity(tier, rarity));
    EXPECT_EQ(WrestlerDataManager::TierRarityToInt(rarity, tier), 9);
    EXPECT_EQ(gold->CreateNextSS(false)->Form->ID, "SS_1014B");
    EXPECT_EQ(WrestlerItem::GetLowestWrestlerIDOnSSGroup("SS_101"), "SS_1011B");
    EXPECT_EQ(WrestlerItem::GetHighestWrestlerIDOnSSGroup("SS_101"), "SS_1016G");
    Ptr<WrestlerItem> highest = Make("SS_1016G");
    EXPECT_FALSE(highest->CanEvolve());
    EXPECT_TRUE(highest->GetNextTierAndRarity(tier, rarity));
    gold->SetEvoLevel();
    highest->SetEvoLevel();
    EXPECT_EQ(gold->Form->ID, "SS_1014B");
    EXPECT_EQ(highest->Form->ID, "SS_1016G");

    // Evolved from two stars: two hollow ones, at 20 and 40.
    Ptr<WrestlerItem> evolved = Make("SS_1014B");
    evolved->StartedRarity = 2;
    EXPECT_EQ(evolved->GetOriginalWrestlerID(), "SS_1012B");
    EXPECT_EQ(evolved->HollowRarity(), 2);
    EXPECT_EQ(evolved->HSF_RequirementToFillUp(2), 60);
    EXPECT_EQ(evolved->HSF_RequirementToFillUp(0), 0);
    evolved->StartedRarity = 6;
    EXPECT_EQ(evolved->HSF_RequirementToFillUp(2), 320); // the list ends there

    EvoParams& prices = EvoParams::Instance();
    EXPECT_EQ(prices.EvoCostInSoftCurrency(0, WrestlerTier::Gold), 3600);
    EXPECT_EQ(prices.EvoCostInSoftCurrency(9, WrestlerTier::Gold), 0);
    EXPECT_EQ(prices.EvoCostInSoftCurrency(10, WrestlerTier::Gold), EvoParams::kUnaffordable);
    EXPECT_EQ(prices.FuseUpCostInSoftCurrency(0, WrestlerTier::Gold), EvoParams::kUnaffordable);
    EXPECT_EQ(EvoTableDataManager::Instance().GetEvoRequiredTokenInfo("Evo_Black_1B").GetRequiredTokenAmounts().Get("Token_Black"), 2);
    EXPECT_EQ(EvoTableDataManager::Instance().GetEvoRequiredTokenInfo("").MainToken[0].Amount, 999);
}

TEST_F(Superstars, MayEnterWhatTheirRequirementsAllow)
{
    Ptr<WrestlerItem> wrestler = Make("SS_1014S");
    struct Case {
        const char* requirement;
        bool exact, may;
    };
    for (const Case& c : {Case{"", false, true}, {"Rarity_4", false, true}, {"Rarity_3", false, true}, {"Rarity_3", true, false},
             {"Rarity_5", false, false}, {"Rarity_x", false, false}, {"Rarity", false, true}, {"Tier_silver", true, true},
             {"Tier_Gold", false, false}, {"Color_Black", false, true}, {"Color_Red", false, false}, {"SS_1014S", false, true}})
        EXPECT_EQ(wrestler->CanHeFightThisMatch(c.requirement, GenderType::Universal, c.exact), c.may) << c.requirement;
    EXPECT_FALSE(wrestler->CanHeFightThisMatch("", GenderType::Female, false));
    EXPECT_TRUE(wrestler->CanHeFightThisMatch(List<std::string>{"Color_Black", "Rarity_3", "Tier_Silver"}, true));
    EXPECT_FALSE(wrestler->CanHeFightThisMatch(List<std::string>{"Rarity_3", "Tier_Gold"}, true)) << "the tier counts on its own";
    EXPECT_TRUE(wrestler->CanHeFightThisMatch(List<std::string>{"Color_Red", "Color_Black"}, false));
}

TEST_F(Superstars, ReadTheServersRecord)
{
    Value record = ValueMap{
        {"ID", "SS_KnucklesMcButter_3Star_Gold"},
        {"UniqueID", "17"},
        {"Xp", 1000},
        {"StartedTier", "gold"},
        {"Favorite", 1},
        {"InnateCards", ValueList{ValueMap{{"ID", "JawJab"}, {"Xp", 25}}, Value(), ValueMap{{"ID", "PaperCut"}}}},
        {"Loadout", ValueList{"PaperCut", "", "Unknown", "JawJab", "", "one too many"}},
        {"BadgeLoadout", "no list"},
        {"PassiveAbility", ValueMap()},
        {"TrainingID", "SS_KnucklesMcButter_1Star_Silver,,SS_1021B"},
        {"SkinsOwned", ValueList{"Pyjamas_101"}},
        {"TalentBoost", 4},
    };
    auto wrestler = New<WrestlerItem>(record, true);
    EXPECT_EQ(wrestler->Form->ID, "SS_1013G");
    EXPECT_EQ(wrestler->UniqueId, 17);
    EXPECT_EQ(wrestler->StartedRarity, 1);
    EXPECT_EQ(wrestler->StartedTier, WrestlerTier::Bronze);
    EXPECT_TRUE(wrestler->Favorite);
    EXPECT_EQ(wrestler->GetAbilityLevel("JawJab"), 2);
    EXPECT_EQ(wrestler->AbilitySet[0], wrestler->InnateCards[2]);
    EXPECT_FALSE(wrestler->AbilitySet[2]);
    EXPECT_EQ(wrestler->AbilitySet[3], wrestler->InnateCards[0]);
    EXPECT_FALSE(wrestler->PassiveAbility);
    EXPECT_EQ(wrestler->traineeIds, (List<std::string>{"SS_1011S", "SS_1021B"}));
    EXPECT_EQ(wrestler->TalentBoost, 4) << "read behind what was bad";

    int talent = wrestler->Talent();
    EXPECT_TRUE(
        wrestler->UpdateWrestler(ValueMap{{"ID", "SS_KnucklesMcButter_3Star_Gold"}, {"Xp", 200000}, {"UniqueID", 0}, {"TrainingID", ""}}));
    EXPECT_GT(wrestler->Talent(), talent);
    EXPECT_EQ(wrestler->UniqueId, 17);
    EXPECT_TRUE(wrestler->traineeIds.empty());

    Value battle = wrestler->SaveToDictR50(false, false, 0);
    EXPECT_EQ(battle["Loadout"], Value(ValueList{"PaperCut", "", "", "JawJab", ""}));
    EXPECT_EQ(battle["InnateCards"][0]["Xp"], Value(25));
    EXPECT_EQ(battle["StartedTier"], Value("Bronze"));

    ExpectError("SS_Nobody");
    EXPECT_FALSE(New<WrestlerItem>(Value(ValueMap{{"ID", "SS_Nobody"}, {"Xp", 5}}), true)->Form);
}

TEST_F(Superstars, ListTheMovesOfMoreStarsOnce)
{
    Ptr<WrestlerItem> wrestler = Make("SS_1013G");
    wrestler->InnateCards[0]->SetAbilityLevel(4);
    List<WrestlerItem::AbilityResult> all = wrestler->GetAllAbilities();
    ASSERT_GE(all.size(), 6u);
    EXPECT_EQ(all[0].ability, wrestler->InnateCards[0]);
    EXPECT_TRUE(all[5].unlocked);
    for (size_t i = 6; i < all.size(); ++i) EXPECT_GT(all[i].unlock_rarity, 3);
    EXPECT_EQ(wrestler->GetAllAbilities(2).size(), 6u) << "its own are never hidden";
    EXPECT_EQ(wrestler->GetUnlockedAbilities().size(), 6u);

    // 60 points from level 4 to 5.
    PlayerInfoScript::Resources().Color_TP_Pools.Set("Black", 50);
    wrestler->SS_TP_Pool = 9;
    EXPECT_FALSE(wrestler->IsMoveUpgradeAvailable(wrestler->InnateCards[0]));
    wrestler->SS_TP_Pool = 10;
    EXPECT_TRUE(wrestler->IsMoveUpgradeAvailable(wrestler->InnateCards[0]));
    EXPECT_TRUE(wrestler->IsMoveUpgradeAvailable(wrestler->InnateCards[1]));
    wrestler->InnateCards[1]->SetAbilityLevel(6);
    EXPECT_FALSE(wrestler->IsMoveUpgradeAvailable(wrestler->InnateCards[1])) << "the highest level with three stars";

    wrestler->InnateCards[0]->getAbilityLevelBonusCallback = [](GemType) { return 3; };
    wrestler->GetAllAbilities();
    EXPECT_EQ(wrestler->InnateCards[0]->StoredLevel(), 4) << "a battle's bonus must not stick";
}

TEST_F(Superstars, RaiseDefencesByTheirScaling)
{
    Ptr<WrestlerItem> wrestler = Make("SS_1013G");
    wrestler->scaleGemDefPercentValue[GemType::Blue] = 10;
    wrestler->scaleGemDefPercentValue[GemType::None] = 50;
    wrestler->scaleGemDefFlatValue[GemType::Blue] = 3;
    float value = 100;
    wrestler->ApplyScaleGemDefValue(value, GemType::Blue, true);
    EXPECT_FLOAT_EQ(value, 110);
    wrestler->ApplyScaleGemDefValue(value, GemType::Rainbow, true);
    EXPECT_FLOAT_EQ(value, 165);
    value = 0;
    wrestler->ApplyScaleGemDefValue(value, GemType::Blue, false);
    EXPECT_EQ(value, 0);
    BuffData buff;
    buff.Gem = GemType::Blue;
    buff.ParamType = BuffParamType::Percent;
    buff.Value = 0.2f;
    wrestler->ApplyScaleGemDefValue(buff);
    EXPECT_FLOAT_EQ(buff.Value, 0.3f);
}

TEST_F(Superstars, AreFilteredByWhatTheirMovesDo)
{
    // JawJab makes strike gems, ElbowGrease turns red ones black, PaperCut breaks purple ones.
    Ptr<WrestlerItem> wrestler = Make("SS_1013G");
    using Type = BossAttributeFilterInfo::FilterType;
    const struct {
        BossAttributeFilterInfo filter;
        bool can;
    } cases[] = {
        {{.filterType = Type::GenerateGemColor, .gemType = GemType::Black}, true},
        {{.filterType = Type::GenerateGemColor, .gemType = GemType::Red}, false},
        {{.filterType = Type::GenerateGemColor, .gemType = GemType::Rainbow}, false},
        {{.filterType = Type::GenerateGemColor}, true},
        {{.filterType = Type::BreakGemColor, .gemType = GemType::Purple}, true},
        {{.filterType = Type::BreakGemColor, .gemType = GemType::Blue}, false},
        {{.filterType = Type::BreakGemColor, .gemType = GemType::Rainbow}, true},
        {{.filterType = Type::GenerateGemModifier, .gemModifier = GemModifier::Strike}, true},
        {{.filterType = Type::GenerateGemModifier, .gemModifier = GemModifier::Blast}, false},
        {{.filterType = Type::ColorMove, .moveColor = GemType::Rainbow}, false},
        {{.filterType = Type::Finisher, .moveColor = GemType::Rainbow}, true},
        {{.filterType = Type::None}, false},
    };
    for (const auto& c : cases)
        EXPECT_EQ(wrestler->CanTriggerMove(c.filter), c.can) << NameOf(c.filter.filterType) << " " << NameOf(c.filter.gemType);
    EXPECT_TRUE(wrestler->CanTriggerMove(List<BossAttributeFilterInfo>()));
    EXPECT_FALSE(wrestler->CanTriggerMove(List<BossAttributeFilterInfo>{cases[0].filter, cases[1].filter}));

    auto rule = New<BattleScoreData>();
    rule->Rule = BattleScoreRule::ColorGemCreated;
    auto won = New<BattleScoreData>();
    won->Rule = BattleScoreRule::MatchWon;
    EXPECT_TRUE(wrestler->CanTriggerBattleScoring({rule}));
    EXPECT_FALSE(wrestler->CanTriggerBattleScoring({rule, won}));
}

TEST(OpponentEffects, AreShortTexts)
{
    struct Case {
        EffectSource source;
        const char *text, *id;
        float value;
        int star, level;
        const char* back;
    };
    for (const Case& c :
        {Case{EffectSource::BeltBonus, "a:b:c", "a:b:c", 0, 0, 0, "a:b:c"}, {EffectSource::RuneSet, "set", "set", 1, 0, 0, "set:1"},
            {EffectSource::RuneSet, "set:x", "set", 0, 0, 0, "set:1"}, {EffectSource::RuneSet, "set:2.5", "set", 2.5f, 0, 0, "set:2.5"},
            {EffectSource::BuffRunePrimary, "rune:3:10", "rune", 0, 3, 10, "rune:3:10"},
            {EffectSource::BuffRunePrimary, "rune:3", "rune", 0, 3, 0, "rune:3:0"},
            {EffectSource::BuffRuneSecondary, "rune", "rune", 0, 0, 0, "rune:0"}}) {
        WrestlerEffectDataHelper effect(c.text, c.source);
        EXPECT_EQ(effect.effectID, c.id);
        EXPECT_EQ(effect.value, c.value) << c.text;
        EXPECT_EQ(effect.runeStar, c.star) << c.text;
        EXPECT_EQ(effect.runeLevel, c.level) << c.text;
        EXPECT_EQ(effect.ToString(), c.back);
    }
}
