/*
 * Checks the numbers and texts of single moves: how table text becomes typed parameters, how a
 * level sets cost, damage and gems, how points turn into levels, and how tokens in a description
 * are filled in. Most tests make an AbilityItem straight from the JawJab row. Those about scripts
 * first put their own rows in place with TableRows and then call MoveWith, which looks the script
 * up by its ID. The last test compares two lists of buffs on such a move.
 */
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/TriggerScriptData.h"
#include "core/ZQXLocalization.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/TPTableData.h"
#include "superstars/SuperstarFixture.h"

class Moves : public Superstars {
protected:
    // A move of 15 levels that runs one of the test's scripts.
    static AbilityItem MoveWith(std::string_view script)
    {
        // Works on a copy, since setting the script on the row from the manager would change
        // JawJab for whoever else reads it.
        const auto row = New<AbilityData>(*AbilityDataManager::Instance().GetData("JawJab"));
        row->SetTriggerScriptData(TriggerScriptDataManager::Instance().GetData(script));
        return AbilityItem(row, false, false);
    }
    static Ptr<BuffData> Buff(BuffEffectType effect, float amount)
    {
        auto buff = New<BuffData>();
        buff->Effect = effect;
        // Absolute means that the amount is added as it is: 20 on 100 gives 120.
        buff->ParamType = BuffParamType::Absolute;
        buff->Value = amount;
        return buff;
    }
};

TEST_F(Moves, ParametersAreNumbersNamesOrTexts)
{
    struct Case {
        const char* text;
        ParamValue value;
        bool damage = false;
    };
    // Spaces around a value are cut off, and names must match in case, so "red" stays a text. The
    // prefix "Damage:" sets the flag and the rest is read by the same rules; in "Damage: Blue:5"
    // the part after the second colon is ignored. Without the colon, or in small letters, the
    // prefix is plain text.
    const Case cases[] = {
        {" 7 ", 7},
        {" Red ", GemType::Red},
        {"red", "red"},
        {"Strike", GemModifier::Strike},
        {"SmokeRed", GemModifier::SmokeRed},
        {"Owner", AffectedPlayer::Owner},
        {"Random", GemSelectionType::Random},
        {"", ""},
        {"Damage:120", 120, true},
        {"Damage: Blue:5", GemType::Blue, true},
        {"damage:3", "damage:3"},
        {"Damage", "Damage"},
    };
    for (const Case& c : cases) {
        // Has no starting value, so ParseValData must write the flag for each text, also when it
        // is false.
        bool damage;
        EXPECT_EQ(AbilityData::ParseValData(c.text, damage), c.value) << c.text;
        EXPECT_EQ(damage, c.damage) << c.text;
    }
    MinMaxVal mixed(GemType::Red, 5);
    // A bound that is no number counts as 0.
    EXPECT_EQ(mixed.Min(), 0);
    EXPECT_EQ(mixed.Max(), 5);
}

TEST_F(Moves, GrowWithTheirLevel)
{
    // JawJab: 15 levels, cost 8 to 6, damage 240 to 1440, 2 to 4 gems.
    AbilityItem move("JawJab", false);
    struct Case {
        int level, cost, damage, gems, talent;
    };
    // Values run evenly over the 14 steps from level 1 to 15. At level 8, 7 steps are done: 240 +
    // 1200 * 7 / 14 = 840. Level 14 shows the rounding: damage 1354.3 becomes 1354 and 3.86 gems
    // become 3, but a cost of 6.14 becomes 7. Talent is 10 for each level.
    for (const Case& c : {Case{1, 8, 240, 2, 10}, {8, 7, 840, 3, 80}, {14, 7, 1354, 3, 140}, {15, 6, 1440, 4, 150}}) {
        move.SetAbilityLevel(c.level);
        EXPECT_EQ(move.Cost1(), c.cost) << c.level;
        EXPECT_EQ(move.Damage(), c.damage) << c.level;
        EXPECT_EQ(move.TriggerVal(1), c.gems) << c.level;
        EXPECT_EQ(move.TriggerVal(2), 0) << "a modifier is no number";
        EXPECT_EQ(move.TalentScoreAbility(), c.talent) << c.level;
    }
    // Added on top of the damage for the level, not multiplied with it.
    move.scaleDamage = 7;
    EXPECT_EQ(move.Damage(), 1447);
    // A move without a row still has a cost, 1.
    EXPECT_EQ(AbilityItem("NoSuchMove", false).Cost1(), 1);

    int bonus = 2;
    // Holds bonus by reference, so the change to -99 below counts without setting the callback
    // again. The bonus is added when the level is asked for and the sum is kept within 1 to 15: 14
    // + 2 gives 15, 14 - 99 gives 1. The stored level stays at 14.
    move.getAbilityLevelBonusCallback = [&bonus](GemType) { return bonus; };
    move.SetAbilityLevel(14);
    EXPECT_EQ(move.AbilityLevel(), 15);
    bonus = -99;
    EXPECT_EQ(move.AbilityLevel(), 1);
    EXPECT_EQ(move.StoredLevel(), 14);
}

TEST_F(Moves, PointsBecomeLevelsAndBack)
{
    // 15, 30, 45, ... 210.
    struct Case {
        int total, level, points;
    };
    // The prices are paid off one after the other. 55 pays 15 and 30, which makes level 3 with 10
    // left. All 14 prices add up to 1575, so 1675 is the top level with 100 left over, and these
    // must survive the way back.
    for (const Case& c : {Case{0, 1, 0}, {14, 1, 14}, {15, 2, 0}, {55, 3, 10}, {90, 4, 0}, {1675, 15, 100}}) {
        AbilityItem move("JawJab", false);
        move.TotalXP = c.total;
        move.ConvertTotalTPToLevelAndTP(3);
        EXPECT_EQ(move.AbilityLevel(), c.level) << c.total;
        EXPECT_EQ(move.XP, c.points) << c.total;
        // Cleared so that the total below can come from nothing but the level and the points left.
        move.TotalXP = 0;
        move.ConvertLevelAndTPToTotalTP(3);
        EXPECT_EQ(move.TotalXP, c.total);
    }
    AbilityItem move("JawJab", false);
    move.TotalXP = 50;
    move.ConvertTotalTPToLevelAndTP(99); // a rarity without prices
    EXPECT_EQ(move.AbilityLevel(), 1);
    EXPECT_EQ(move.XP, 50);

    Value record = ValueMap();
    move.SaveToDict(record);
    // The record holds no level, just the ID and the points.
    EXPECT_EQ(record, Value(ValueMap({{"ID", "JawJab"}, {"Xp", 50}})));
}

TEST_F(Moves, HaveAnIdForEachStarCount)
{
    // Each part made of one digit and "Star" is replaced, wherever it stands. Two digits, or no
    // such part, leave the ID as it is.
    EXPECT_EQ(AbilityItem::GetAbilityIdWithRarity("Jab_3Star_x_1Star", 5), "Jab_5Star_x_5Star");
    EXPECT_EQ(AbilityItem::GetAbilityIdWithRarity("Jab_33Star", 5), "Jab_33Star");
    EXPECT_EQ(AbilityItem::GetAbilityIdWithRarity("Jab_", 5), "Jab_");
}

TEST_F(Moves, DescribeThemselves)
{
    AbilityItem move("JawJab", false); // 2 to 4 gems, 240 to 1440 damage
    struct Case {
        const char* text;
        const char* result;
    };
    // The move is at level 1, so val1 is 2 and damage 240, while TriggerMaxVal1 is 4, the value at
    // the top level. Sum counts an unknown name as 0: 240 + 2 + 4 + 0 = 246. Words gives nothing
    // for TriggerMaxVal1, which is why that result ends in a space. Wrong calls put their error
    // into the text, and a token that is not closed stays as written.
    const Case cases[] = {
        {"No tokens > here", "No tokens > here"},
        {"<damage> and <val1>, at best <TriggerMaxVal1>, <-val1>", "240 and 2, at best 4, -2"},
        {"<Sum(val1, 3)> <Sum(Damage,val1,TriggerMaxVal1,what)>", "5 246"},
        {"<Sum(val1)>", "[Sum error - too few parameters (requires at least 2)]"},
        {"<val1> <Words(val1, gem, gems)> <Words(TriggerMaxVal1, a, b)>", "2 gems "},
        {"<GetTriggerScriptParam(TriggerMinVal1)>!", "[GetTriggerScriptParam error - too few parameters (requires 2)]!"},
        {"<GetTriggerScriptParam(a,b,c)>", "[GetTriggerScriptParam error - too many parameters (requires 2)]"},
        {"<GetTriggerScriptParam(val1, val1)>", "[GetTriggerScriptParam error - invalid parameter 1: val1]"},
        {"<GetTriggerScriptParam(TriggerMinVal1, damage)>", "[GetTriggerScriptParam error - invalid parameter 2: damage]"},
        {"a<GetTriggerScriptParam(TriggerMinVal1, val1)>b", "ab"}, // no script is called 2
        {"<Sum(val1", "<Sum(val1"},
    };
    for (const Case& c : cases) EXPECT_EQ(move.ReplaceTokens(c.text), c.result) << c.text;
    // The level passed in replaces the move's own for this text, so these are the values of level
    // 8 although the move is still at level 1.
    EXPECT_EQ(move.ReplaceTokens("<damage>, <val1>", 8, "green"), "<color=green>840</color>, <color=green>3</color>");
    EXPECT_EQ(move.ReplaceTokens("<val1>", 15), "4");
    EXPECT_EQ(AbilityItem("NoSuchMove", false).ReplaceTokens("text"), "");
}

TEST_F(Moves, EmbedOtherScripts)
{
    // The first script names the others in B0 and B1, so TriggerMinVal1 leads to inner and
    // TriggerMaxVal1 to echo.
    TableRows scripts("TriggerScriptDataManager", R"([
        {"ID": "outer", "A0": "Rest", "B0": "inner", "B1": "echo", "B2": "7", "B4": "Owner"},
        {"ID": "inner", "A0": "Rest", "A1": "<damage> more", "A3": "10", "A4": "150", "B0": "0", "B1": "28"},
        {"ID": "echo", "A0": "Rest", "A1": "e<GetTriggerScriptParam(TriggerMaxVal1,Description)>", "B1": "echo"},
        {"ID": "hush", "A0": "ApplySuppressionEffect", "A1": "<nt>  <mn> by <g>. ", "B0": "2", "B1": "None", "B4": "AllMoveName", "B5": "3", "B6": "0"}])",
        "AbilityTriggerScript");
    AbilityItem move = MoveWith("outer");
    // Halfway from 1 to 15, and the embedded script follows the level of this move: val1 of inner
    // is 28 * 7 / 14 = 14, and its damage is 10 + 140 * 7 / 14 = 80.
    move.SetAbilityLevel(8);
    EXPECT_EQ(move.ReplaceTokens("<GetTriggerScriptParam(TriggerMinVal1, val1)> of <GetTriggerScriptParam(TriggerMinVal1,TriggerMaxVal1)>"),
        "14 of 28");
    EXPECT_EQ(move.ReplaceTokens("<GetTriggerScriptParam(TriggerMinVal1,Description)>"), "<color=@white>80</color> more");
    EXPECT_EQ(move.ReplaceTokens("<GetTriggerScriptParam(TriggerMaxVal1,Description)>"), "eeee") << "one that embeds itself ends";
    EXPECT_EQ(move.ReplaceTokens("<TriggerMinVal2> <-TriggerMinVal2>"), "0 -7") << "the second parameter is meant to name a gem";
    EXPECT_EQ(move.ReplaceTokens("<TriggerMinVal3>"), ZQXLocalization::Get("!!OWNER"));
    // The text passed in is ignored in favour of the script's own. Here <nt> is empty, and the two
    // spaces after it are gone too.
    EXPECT_EQ(MoveWith("hush").ReplaceTokens("whatever"), "3 by 2. ");
}

TEST_F(Moves, ShowWhatOtherBuffsWouldChange)
{
    SceneObject::Make("boosts").AddComponent<BoostController>();
    // Ties buffs to the values of a Rest script: in this test the first one raises the damage and
    // the second one val1.
    TableRows effects("TriggerScriptBuffTableDataManager", R"([{"ID": "Rest", "B0": "MoveEffectImprove", "B1": "MoveHealImprove"}])",
        "AbilityTriggerBuffTable");
    TableRows scripts("TriggerScriptDataManager",
        R"([{"ID": "nap", "A0": "Rest", "A1": "<damage> <val1> <val2>", "A3": "100", "B0": "5", "B2": "2"}])", "AbilityTriggerScript");
    AbilityItem move = MoveWith("nap");
    const BuffList harder{Buff(BuffEffectType::MoveEffectImprove, 20)}, healing{Buff(BuffEffectType::MoveHealImprove, 3)};
    AbilityPreviewState state;
    // Now is 100 damage and 5 + 3 = 8 for val1; next is 120 and 5. One value rises and one falls,
    // hence BOTH. The text shows the next values, and val2, which no buff touches, keeps the
    // neutral colour.
    EXPECT_EQ(move.GetParsedPreviewDescription({.now = &healing, .next = &harder, .upColor = "up", .downColor = "down"}, state),
        "<color=up>120</color> <color=down>5</color> <color=@white>2</color>");
    EXPECT_EQ(state, AbilityPreviewState::BOTH);
    // The same buffs on both sides leave no difference, however strong they are.
    move.GetParsedPreviewDescription({.now = &harder, .next = &harder}, state);
    EXPECT_EQ(state, AbilityPreviewState::NO_CHANGE);

    move.GetParsedPreviewDescriptionR15(&healing, *Make("SS_1011B"), false, 0);
    EXPECT_EQ(move.MoveValue[0], 100);
    // The values can also be read as numbers: 5 from the script and 3 from the buff.
    EXPECT_EQ(move.MoveValue[1], 8);
}
