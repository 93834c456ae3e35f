/*
 * Checks that the rows of the game's tables become the right objects, with sensible results for
 * cells that are empty, unknown or misspelt. The StarTables tests read the sample tables, while
 * the others mostly put a few rows of their own in place through TableRows and then ask the
 * table's manager for them. The managers are shared and reached through Instance(), so rows have
 * to be in place before the first question about them. The last test goes a level deeper and feeds
 * whole binary files through the zip cache to the loader.
 */
#include "app/startup/SpindleLoadingUtils.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/TriggerScriptData.h"
#include "campaign/QuestData.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"
#include "items/CurrencyData.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

class StarTables : public EngineTest {
protected:
    StarTables() { LoadSampleTables(); }
};

TEST_F(StarTables, LongAndShortIdsFindTheSame)
{
    Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetDatabase()[0];
    // The rows carry short ids, and the mapping table leads from these to the long ones.
    const std::string longID = SSGroupMappingSTLDataManager::Instance().GetLongKey(group->ID);
    EXPECT_NE(longID, group->ID);
    EXPECT_EQ(SSGroupDataManager::Instance().GetData(longID), group);
    // With true as the second argument the id is not translated, so the long one finds nothing.
    EXPECT_FALSE(SSGroupDataManager::Instance().GetData(longID, true));
    EXPECT_FALSE(SSGroupDataManager::Instance().GetData("SS_Nobody"));

    Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(5);
    const std::string longStar = WrestlerMappingSTLDataManager::Instance().GetLongKey(superstar->ID);
    EXPECT_EQ(WrestlerMappingLTSDataManager::Instance().GetShortKey(longStar), superstar->ID);
    // An id that the mapping does not need to shorten comes back as it is, so callers may pass
    // either kind.
    EXPECT_EQ(WrestlerMappingLTSDataManager::Instance().GetShortKey(superstar->ID), superstar->ID) << "already short";
}

TEST_F(StarTables, AGroupKnowsItsLooksPlacesAndPosters)
{
    Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetDatabase()[0];
    ASSERT_EQ(group->SkinVisuals().Count(), 3);
    // The first look is the group's own, the default; the others are skins that can be bought.
    Ptr<SkinVisualData> own = group->SkinVisuals()[0], pyjamas = group->SkinVisuals()[1];
    EXPECT_EQ(own, group->DefaultSkinData());
    EXPECT_EQ(group->GetSkinVisualData(pyjamas->ID), pyjamas);
    // An unknown or empty id falls back to the default look instead of null, so a caller can
    // always draw something.
    EXPECT_EQ(group->GetSkinVisualData("unknown"), own);
    EXPECT_EQ(group->GetSkinVisualData(""), own);
    // The default look has no SkinData and so no price. Code that goes through all the looks has
    // to check for null here.
    EXPECT_FALSE(own->GetSkinData());
    EXPECT_EQ(pyjamas->GetSkinData()->Cost(), 150);
    EXPECT_EQ(pyjamas->GetSkinData()->Currency()->ID, "HardCurrency");
    EXPECT_EQ(own->GetSSGroupData(), group);
    EXPECT_EQ(pyjamas->GetSSGroupData(), group);
    // The default look sorts first, even though it has no SkinData.
    EXPECT_TRUE(SkinDataManager::SortByDisplayOrder(own, pyjamas));
    EXPECT_TRUE(pyjamas->GetSSVariantAssetBundleName().ends_with("_tex.pyjamas"));

    ASSERT_EQ(group->TrainerSlotsMax(), 5);
    // The index runs through the slots of the whole group, not through those of one kind: mentor 2
    // sits at 4, the last of the five.
    EXPECT_EQ(group->GetTrainerSlotIndex(EntourageKind::Mentor, 2), 4);
    EXPECT_EQ(group->Entourages()[3].TrainerSlotTier, WrestlerTier::Silver);

    // A poster for each star count in bronze.
    Ptr<PosterData> rarest = PosterDataManager::Instance().GetMostRarePoster(group->ID);
    // The rarest poster is the one with the most stars, and it can be found again by its wrestler
    // id.
    ASSERT_TRUE(rarest);
    EXPECT_EQ(rarest->Rarity(), 6);
    EXPECT_EQ(PosterDataManager::Instance().GetPoster(rarest->WrestlerID()), rarest);
    EXPECT_FALSE(PosterDataManager::Instance().GetPoster("SS_Nobody"));
}

TEST(Tables, ScriptsTellWhatTheyDoToGems)
{
    TestRun run;
    // Buff types are looked up by the script's A0. Only ModifyRandomGems has a row here, so the
    // other scripts get the default row with Health.
    TableRows buffs("TriggerScriptBuffTableDataManager", R"([
        {"ID": "ModifyRandomGems", "A0": "max1", "A1": "min2", "B0": "GemDamage", "B2": "3", "B7": "unread"}, {"ID": "default", "B0": "Health"}])",
        "AbilityTriggerBuffTable");
    // One modifier aims at a kind of gem, Strike, the other at a colour, Red. The cases below
    // depend on this difference.
    TableRows modifiers("GemModifierDataManager", R"([
        {"GemModifierID": "SnowfallStrike", "TargetGemID": "Strike"}, {"GemModifierID": "SmokeRed", "TargetGemID": "Red"}])");
    // "other" names Strike in B2 just as "strike" does, but its A0 is Rest, so the cell must have
    // no effect.
    TableRows scripts("TriggerScriptDataManager", R"([
        {"ID": "strike", "A0": "ModifyRandomGems", "B0": "2", "B1": "Red", "B2": "Strike", "C0": "TRUE", "B11": "True"},
        {"ID": "snow", "A0": "GenericSubmission", "B7": "SnowfallStrike"},
        {"ID": "smoke", "A0": "ModifyAllGemsOfColor", "B2": "SmokeRed"},
        {"ID": "countdown", "A0": "ChooseAreaAndModify", "B4": "SuperCountdown"},
        {"ID": "other", "A0": "Rest", "B2": "Strike"}])",
        "AbilityTriggerScript");
    // One row for each script, with the answers expected from it.
    struct Case {
        const char* id;
        bool countdown, secondCountdown;
        bool weakenedAny, weakenedStrike, weakenedHeal;
        BuffEffectType damageBuff;
        GemModifier modifier;
    };
    const Case cases[] = {
        {"strike", false, true, true, true, false, BuffEffectType::GemDamage, GemModifier::Strike},
        {"snow", false, false, false, true, false, BuffEffectType::Health, GemModifier::None},
        {"smoke", false, false, false, false, false, BuffEffectType::Health, GemModifier::None},
        {"countdown", true, false, false, false, false, BuffEffectType::Health, GemModifier::None},
        {"other", false, false, false, false, false, BuffEffectType::Health, GemModifier::None},
    };
    for (const Case& c : cases) {
        Ptr<TriggerScriptData> script = TriggerScriptDataManager::Instance().GetData(c.id);
        ASSERT_TRUE(script) << c.id;
        EXPECT_EQ(script->IsSCGAbilityScript(), c.countdown) << c.id;
        EXPECT_EQ(script->isSCG2ndEffect(), c.secondCountdown) << c.id;
        // None asks whether gems of a modifier are weakened at all. Only "strike" says yes: "snow"
        // reaches Strike by way of its GemModifier row, and that counts only when Strike itself is
        // asked for.
        EXPECT_EQ(script->IsAffectByReduceModGemStrengBuff(GemModifier::None), c.weakenedAny) << c.id;
        EXPECT_EQ(script->IsAffectByReduceModGemStrengBuff(GemModifier::Strike), c.weakenedStrike) << c.id;
        EXPECT_EQ(script->IsAffectByReduceModGemStrengBuff(GemModifier::Heal), c.weakenedHeal) << c.id;
        TriggerScriptData::BoostTypes types = script->GetBoostTypeArray();
        EXPECT_EQ(types.effects[0], c.damageBuff) << c.id;
        EXPECT_EQ(types.modifier, c.modifier) << c.id;
    }
    Ptr<TriggerScriptData> strike = TriggerScriptDataManager::Instance().GetData("strike");
    EXPECT_EQ(strike->GetBoostTypeArray().gem, GemType::Red);
    // B2 of the buff row is the text "3", which is taken as the value of the enum.
    EXPECT_EQ(strike->GetBoostTypeArray().effects[2], BuffEffectType(3)) << "types may be numbers";
    // The row has no B3, and a missing cell gives None.
    EXPECT_EQ(strike->GetBoostTypeArray().effects[3], BuffEffectType::None);
    EXPECT_FALSE(strike->GetTargetObject("min7"));
    EXPECT_FALSE(strike->GetTargetObject("MIN1"));
    EXPECT_EQ(strike->GetSnowfallTargetGemName(), "");
    // SmokeRed leads to its GemModifier row, whose TargetGemID is Red, and the result is the name
    // of that gem. "strike" names its modifier directly and has no such target.
    EXPECT_EQ(TriggerScriptDataManager::Instance().GetData("smoke")->GetSnowfallTargetGemName(), GetGemName(GemType::Red));
}

TEST(Tables, AnUnknownBuffTypeIsTakenForNone)
{
    TestRun run;
    TableRows buffs("TriggerScriptBuffTableDataManager", R"([{"ID": "default", "B0": "Health", "B1": "gemdamage", "B2": "Charge"}])",
        "AbilityTriggerBuffTable");
    // A row with an empty id is there on purpose: asking for an empty id must give null even so.
    TableRows scripts("TriggerScriptDataManager", R"([{"ID": ""}, {"ID": "rest", "A0": "Rest"}])", "AbilityTriggerScript");
    EXPECT_FALSE(TriggerScriptDataManager::Instance().GetData("")) << "a move without a script";
    const Ptr<TriggerScriptData> script = TriggerScriptDataManager::Instance().GetData("rest");
    EXPECT_EQ(script->GetGemModifierUsedInScript(), GemModifier::None);
    // Type names are matched by exact case, so gemdamage is reported and not read as GemDamage.
    // The error has to be announced before the types are asked for.
    run.ExpectError("unknown buff type gemdamage");
    // The bad name becomes None in its own place, and Charge after it is still read and keeps its
    // position.
    const TriggerScriptBuffTableData::Types types = {BuffEffectType::Health, BuffEffectType::None, BuffEffectType::Charge};
    EXPECT_EQ(script->GetBoostTypeArray().effects, types);
}

TEST(Tables, ScriptsNameTheEdgesOfTheBoardThatTheyUse)
{
    TestRun run;
    LoadSampleTables();
    const SampleTexts texts;
    // All four rows have the same B6, so the differences in the answers come from A0 and the cells
    // that go with it.
    TableRows scripts("TriggerScriptDataManager", R"([
        {"ID": "edges", "A0": "ModifyRandomGems", "B2": "Strike", "B6": "2,1,0,0"},
        {"ID": "none", "A0": "ModifyRandomGemsByModifier", "B3": "Strike", "B6": "2,1,0,0"},
        {"ID": "other", "A0": "Rest", "B6": "2,1,0,0"},
        {"ID": "colour", "A0": "ModifyRandomGemsByColor", "B3": "Red", "B6": "2,1,0,0"}])",
        "AbilityTriggerScript");
    const auto display = [](const char* id) { return TriggerScriptDataManager::Instance().GetData(id)->GetRestrictedRandomDisplay({}); };
    // Of the four numbers in 2,1,0,0 the first is for the top and the second for the bottom. Edges
    // with 0 are left out of the text.
    EXPECT_EQ(display("edges"), "<color=green>2</color> at the top,<color=green>1</color> at the bottom");
    EXPECT_EQ(display("none"), "");
    EXPECT_EQ(display("other"), "");
    // For this A0 the word in B3 is a failed conversion, which reaches the caller as an exception
    // and not as an empty text.
    EXPECT_THROW(display("colour"), InvalidConversion);
}

TEST(Tables, SkinsCostWhatTheirTextSays)
{
    TestRun run;
    LoadSampleTables();
    // The sample skins are already loaded and must go first, so that the rows below are read
    // instead. The other sample tables stay, since costs refer to currencies.
    SkinDataManager::Instance().Unload();
    TableRows skins("SkinDataManager", R"([
        {"SkinID": "a", "Cost": "HardCurrency:250:7", "DuplicateConversionCurrency": "SoftCurrency"}, {"SkinID": "b"}, {"SkinID": "c", "Cost": "Beans:x"}])",
        "Skins");
    Ptr<SkinData> a = SkinDataManager::Instance().GetData("a"), b = SkinDataManager::Instance().GetData("b"),
                  c = SkinDataManager::Instance().GetData("c");
    // The text is split at the colons: HardCurrency is the currency and 250 the cost, and the
    // third part does not change either.
    EXPECT_EQ(a->Cost(), 250);
    EXPECT_EQ(a->DuplicateRewardCurrency()->ID, "SoftCurrency");
    // The row names a currency for duplicates but no amount, and then the amount is 1.
    EXPECT_EQ(a->DuplicateRewardValue(), 1);
    EXPECT_FALSE(b->Currency());
    EXPECT_EQ(b->Cost(), 0);
    // Beans is no known currency and x is no number. This gives the same null and 0 as a skin
    // without any cost, so Currency() has to be checked before use.
    EXPECT_FALSE(c->Currency());
    EXPECT_EQ(c->Cost(), 0);
}

TEST(Tables, BadgesGrowAndAskForAStat)
{
    TestRun run;
    TableRows badges(
        "BadgeDataManager", R"([{"BadgeID": "fist", "MaxLevel": 5, "RequiredStat": "Red", "RequiredStatMin": 100, "RequiredStatMax": 200,
        "EffectScript1": "GemWeight", "EffectType1": "Red", "EffectMin1": 2, "EffectMax1": 6, "ScriptType1": "GemWeight",
        "EffectScript2": "SaveToDict", "EffectType2": "Red", "ScriptType2": "GemWeight"}])");
    BadgeItem badge("fist", 3);
    // Values grow evenly from level 1 to the highest level. Level 3 of 5 is half way, so 100 to
    // 200 gives 150, and the effect from 2 to 6 gives 4.
    EXPECT_EQ(badge.RequiredStatValue(), 150);
    EXPECT_EQ(badge.GetEffectValue(0), 4);
    // An index beyond the badge's effects gives 0.
    EXPECT_EQ(badge.GetEffectValue(3), 0);
    // A bonus counts only if both the script type and the gem match, as the two checks after this
    // one show.
    EXPECT_EQ(badge.GetGemBonus(BadgeItem::ScriptType::GemWeight, GemType::Red), 4);
    EXPECT_EQ(badge.GetGemBonus(BadgeItem::ScriptType::GemWeight, GemType::Blue), 0);
    EXPECT_EQ(badge.GetGemBonus(BadgeItem::ScriptType::Energy, GemType::Red), 0);
    EXPECT_EQ(badge.CallScriptFunction(0, {.gem = GemType::Red, .val = 9}), 9);
    // SaveToDict is a real method of the badge, but naming it as an effect script in a table must
    // not run it.
    EXPECT_FALSE(badge.CallScriptFunction(1, {})) << "tables call nothing but effects";

    // SaveToDict writes into the value it is given, which therefore starts as a map.
    Value saved = ValueMap();
    badge.UniqueId = 40;
    badge.SaveToDict(saved);
    EXPECT_EQ(BadgeItem(saved).BadgeLevel, 3);
    badge.AssignUniqueId();
    // 40 has been in use, so the next id handed out is 41.
    EXPECT_EQ(badge.UniqueId, 41);
}

TEST(Tables, CurrenciesComeInAnyOrderOfColumns)
{
    TestRun run;
    // The header line decides which cell belongs to which field, and the order here is
    // deliberately an unusual one.
    TableRows rows("CurrencyDataManager",
        "Max,CurrencyID,CurrencyCategory,IconTexture,Hidden,CanRecycle,AlternateCurrency,AlternateCurrencyCost,LinkedRBEIDs\n"
        ",Coins,NormalCurrency,Coins,,true,Later,2.5,\n"
        "12,Later,gachaToken,UI/Currency/Later,YES,1,Coins,,a\n"
        "x,Token,GachaToken,,no,0,,,\"a,,b\"\n");
    CurrencyDataManager& table = CurrencyDataManager::Instance();
    Ptr<CurrencyData> coins = table.GetData("Coins"), token = table.GetData("Token"), later = table.GetData("Later");
    // A bare name gets the folder put before it, while Later's full path below is left alone and
    // does not get it twice.
    EXPECT_EQ(coins->IconTexture, "UI/Currency/Coins");
    // Alternates are resolved while the rows load, from top to bottom. Coins asks for Later too
    // early and gets null; Later finds Coins, which is above it.
    EXPECT_FALSE(coins->AlternateCurrency()) << "stands further down";
    // The cell says 2.5, which is rounded to a whole number.
    EXPECT_EQ(coins->AlternateCurrencyCost, 3);
    // This column takes 1 as yes, but not the word true.
    EXPECT_FALSE(coins->CanRecycle);
    EXPECT_EQ(coins->RegenerationMax, 0) << "an empty cell must not end the load";
    EXPECT_EQ(later->AlternateCurrency(), coins);
    // gachaToken differs from GachaToken in one letter's case, which is enough to fall back to
    // NormalCurrency.
    EXPECT_EQ(later->CurrencyCategory, CurrencyCategoryEnum::NormalCurrency) << "names are exact";
    EXPECT_TRUE(later->isHidden);
    EXPECT_TRUE(later->CanRecycle);
    EXPECT_EQ(later->IconTexture, "UI/Currency/Later");
    EXPECT_EQ(token->CurrencyCategory, CurrencyCategoryEnum::GachaToken);
    // The quotes keep the commas inside one cell. Splitting a,,b then keeps the empty part in the
    // middle, which makes three.
    EXPECT_EQ(token->LinkedRBEIDs.Count(), 3);
}

TEST(Tables, ADamagedBinaryFileIsRefused)
{
    TestRun run;
    const std::string sound = MakeFlatTable(R"([{"PosterID": "p", "TPReward": 5}])", "Poster");
    std::string forged = sound;
    forged[0] = '\x7f'; // the root lies outside the file
    DataTable& table = TableEntry::Find("PosterDataManager");
    struct Case {
        const char* name;
        std::string bytes;
        bool loads;
    };
    for (const Case& c :
        {Case{"sound", sound, true}, {"cut", sound.substr(0, sound.size() / 2), false}, {"forged", forged, false}, {"text", "[]", false}}) {
        // The loader looks for the table inside this cached archive, so each case replaces the
        // whole archive.
        Files::Write(SpindleLoadingUtils::BlueprintsCachePath(), MakeZip({{"blueprints/db_Poster.bin", c.bytes}}));
        // An archive that is still open would go on serving the bytes of the case before.
        SpindleLoadingUtils::CloseZips();
        if (c.loads) EXPECT_NO_THROW(table.Load()) << c.name;
        else EXPECT_THROW(table.Load(), TableError) << c.name;
        // A table that stays loaded would leave the next case with nothing to read.
        table.Unload();
    }
    // The cache lies on disk and outlives this test, so a damaged archive left here could be
    // picked up by later ones.
    Files::Delete(SpindleLoadingUtils::BlueprintsCachePath());
    SpindleLoadingUtils::CloseZips();
}
