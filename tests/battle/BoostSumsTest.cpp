/*
 * Checks how buffs change a base number such as damage, health, a cost or a turn count. Some tests
 * build buffs by hand and pass them straight to the preview functions; others write table rows for
 * the hero or the foe and let Preview or BeginBattle come after them, before they ask for a
 * boosted value. The expected numbers fix the order of the arithmetic: what is added, what is
 * multiplied, and where rounding and limits come in.
 */
#include "app/profile/GameStateData.h"
#include "battle/rules/TriggerScriptData.h"
#include "battle/RulesFixture.h"

using enum BuffEffectType;

// The strength is text, as in a table, and a percentage is written whole here: "10" means ten
// percent. Without a target the buff holds for all colours.
static Ptr<BuffData> Buff(std::string_view id, std::string_view strength, std::string_view target = {})
{
    auto buff = New<BuffData>();
    buff->Register(id, strength, target);
    return buff;
}

TEST_F(BattleRules, BuffsRaiseOnlyWhatTheyAreFor)
{
    const BuffList buffs{Buff("Gem_Dmg_Perc", "10", "Red"), Buff("Gem_Dmg_Perc", "20"), Buff("Gem_Dmg_Abs", "5", "Blue"),
        Buff("Gem_Def_Perc", "25"), Buff("Gem_Dmg_Perc", "50", "SmokeAll"), Buff("Gem_Dmg_Snowfall_Abs", "7"),
        Buff("Move_Dmg_Perc", "10", "Red"), Buff("Move_Bonus_Dmg_Fshr_Abs", "40"), Buff("Move_Cost_Red_Abs", "3"),
        Buff("HP_Perc", "1.5", "Red"), Buff("Nonsense_Perc", "99")};
    // Percentages add up before they are applied: red gets 10 + 20, so 130 and not 132. Flat
    // amounts come after them: blue is 100 * 1.2 + 5 = 125, not 126. Gem damage looks at the gem's
    // colour and moves at the move's colour, each ignoring the other. Fractions go up, so 1.5
    // percent more health makes 102 out of 101.5. The unknown effect changes nothing.
    const struct {
        BoostQuery query;
        float expected;
    } cases[] = {
        {{.effect = GemDamage, .gem = GemType::Green}, 120}, // and not 121
        {{.effect = GemDamage, .gem = GemType::Red}, 130},
        {{.effect = GemDamage, .gem = GemType::Blue}, 125},
        {{.effect = GemDamage, .gem = GemType::Green, .moveColor = GemType::Red}, 120},
        {{.effect = GemDamage, .gem = GemType::Green, .modifier = GemModifier::SmokeRed}, 170},
        {{.effect = GemDamage, .gem = GemType::Green, .snowfall = true}, 127},
        {{.effect = MoveEffectImprove, .gem = GemType::Blue, .moveColor = GemType::Red}, 110},
        {{.effect = MoveEffectImprove, .moveColor = GemType::Red, .moveType = AbilityType::Finisher}, 150},
        {{.effect = MoveEffectImprove, .gem = GemType::Red, .moveColor = GemType::Blue}, 100},
        {{.effect = MoveCostReduce}, 97},
        {{.effect = Health}, 102},
        {{.effect = Droprate}, 100},
    };
    for (auto [query, expected] : cases) {
        // The query is a copy of the table's row, so the common input can be filled in here.
        query.input = 100;
        const BoostEffect effect = BoostController::GetBoostPreviewEffectR15(buffs, query);
        EXPECT_EQ(effect.value, expected) << NameOf(query.effect);
        // Defence is told beside the value and not taken off it, as a fraction: 25 percent is
        // 0.25.
        EXPECT_EQ(effect.defence, query.effect == GemDamage ? 0.25f : 0);
    }

    // Buffs of the new formula work on the result of the old ones: 100 * 1.5 + 10 = 160, then 160
    // * 1.1 + 1 = 177. In a single sum it would be 171.
    const BuffList onTop{Buff("HP_Perc", "50"), Buff("HP_Abs", "10"), Buff("HP_Perc", "10"), Buff("HP_Abs", "1")};
    onTop[2]->isNewFormula = onTop[3]->isNewFormula = true;
    EXPECT_EQ(BoostController::GetBoostPreviewEffectR15(onTop, {.effect = Health, .input = 100}).value, 177);
}

TEST_F(BattleRules, CapsStopSumsAndAreNoted)
{
    // Blue gets only the share for all colours, 15 percent, which is just its cap. Red gets 15 +
    // 15 and is held at 20, to which the class advantage of 20 is added. Strengths in these rows
    // are fractions, unlike those given to Buff.
    Train(*hero, R"([{"ID": "red", "A": "SS_102", "C": 9, "E": "Gem_Dmg_Perc", "F": "Red", "G": 0.15},
                     {"ID": "all", "A": "SS_102", "C": 9, "E": "Gem_Dmg_Perc", "F": "Rainbow", "G": 0.15}])");
    Rows("BuffEffectCapDataManager",
        R"([{"ID": "GemDamage_Red_Buff", "BuffEffectType": "GemDamage", "CapType": "Percent", "CapValue": 20},
            {"ID": "GemDamage_Blue_Buff", "BuffEffectType": "GemDamage", "CapType": "Percent", "CapValue": 15}])");
    Preview();
    EXPECT_EQ(boosts->GetWrestlerDamageBoost(*hero, 100, 0, false, {.gem = GemType::Blue}), 115);
    // This has to be asked before the red query, which does pass its cap.
    EXPECT_FALSE(hero->IsBeenCap()) << "reaching a cap is not passing it";
    EXPECT_EQ(boosts->GetWrestlerDamageBoost(*hero, 100, 20, false, {.gem = GemType::Red}), 140) << "the class advantage comes on top";
    EXPECT_TRUE(hero->effectCapDesDic.Contains("GemDamage_Red_Buff"));
}

TEST_F(BattleRules, TheDefenderTakesItsShareInBattle)
{
    // The foe is played by the AI, so the row for "User" never counts. The flat part goes first:
    // (100 - 20) * 0.5 = 40 for red, while blue loses only the 20. Damage that the defence would
    // swallow whole still comes to 1, as with the 5 below.
    Train(*foe, R"([{"ID": "flat", "A": "SS_102", "C": 9, "D": "AI", "E": "Gem_Def_Abs", "G": 20},
                    {"ID": "half", "A": "SS_102", "C": 9, "E": "Gem_Def_Perc", "F": "Red", "G": 0.5},
                    {"ID": "ofPeople", "A": "SS_102", "C": 9, "D": "User", "E": "Gem_Def_Abs", "G": 50}])");
    BeginBattle();
    EXPECT_EQ(boosts->ApplyDamage(PlayerType::User, 100, 0, {.gem = GemType::Red}), 40);
    EXPECT_EQ(boosts->ApplyDamage(PlayerType::User, 100, 0, {.gem = GemType::Blue}), 80);
    EXPECT_EQ(boosts->ApplyDamage(PlayerType::User, 100, 0, {.gem = GemType::Red, .ignoreDamageReduction = true}), 100);
    EXPECT_EQ(boosts->ApplyDamage(PlayerType::User, 5, 0, {.gem = GemType::Red}), 1);
    EXPECT_EQ(boosts->ApplyDamage(PlayerType::Opponent, 100, 0, {.gem = GemType::Red}), 100);

    // It weakens the reduction as a whole: of the 60 taken from red damage half remains, so 70
    // gets through. Halving each buff by itself would give 90 * 0.75 = 67.5.
    boosts->UpdateBossBreakerReduceDebuffEffect("0,50");
    EXPECT_EQ(boosts->ApplyDamage(PlayerType::User, 100, 0, {.gem = GemType::Red}), 70);
}

TEST_F(BattleRules, CountdownsAndEdgesFollowTheirBuffs)
{
    Rows("TriggerScriptDataManager",
        R"([{"ID": "bomb", "A0": "ModifyRandomGems", "B2": "SuperCountdown", "B4": "3", "B6": "1,0,6,0"},
            {"ID": "plain", "A0": "ModifyRandomGems", "B2": "Strike"}])",
        "AbilityTriggerScript");
    Train(*hero, R"([{"ID": "sooner", "A": "SS_102", "C": 9, "E": "ReduceMoveSCGTurn_Self_Abs", "G": 1},
                     {"ID": "more", "A": "SS_102", "C": 9, "E": "Move_Generate_Abs", "G": 2, "Sc": 1},
                     {"ID": "up", "A": "SS_102", "C": 9, "E": "ModifyRestrictedRandom_Abs", "F": "-3,1,4,0"},
                     {"ID": "back", "A": "SS_102", "C": 9, "E": "ModifyRestrictedRandom_Abs", "F": "3,0,0,0"}])");
    BeginBattle();
    const BuffList buffs = *boosts->GetCurrentBuffsInBattle(PlayerType::User);
    const auto bomb = TriggerScriptDataManager::Instance().GetData("bomb"), plain = TriggerScriptDataManager::Instance().GetData("plain");

    // Of these two slots only 3 is shortened, by the one turn of "sooner". The flag starts as
    // false in each round, so it tells of this call alone.
    for (int slot : {2, 3}) {
        bool reduces = false;
        EXPECT_EQ(boosts->GetBoostPreviewEffectR15(buffs, {.input = 3, .script = bomb.get()}, slot, &reduces).value, slot == 3 ? 2 : 3);
        EXPECT_EQ(reduces, slot == 3);
    }
    // The two extra gems are only for the script that makes countdowns: 1 + 2 = 3 for the bomb,
    // while the one with Strike stays at 1.
    EXPECT_EQ(boosts->GetBoostPreviewEffectR15(buffs, {.effect = Generate, .input = 1, .script = bomb.get()}).value, 3);
    EXPECT_EQ(boosts->GetBoostPreviewEffectR15(buffs, {.effect = Generate, .input = 1, .script = plain.get()}).value, 1);
    EXPECT_EQ(boosts->ApplyModTurnCount(PlayerType::User, 3, {.modifier = GemModifier::SuperCountdown}), 2);
    // A countdown is not shortened below one turn.
    EXPECT_EQ(boosts->ApplyModTurnCount(PlayerType::User, 1, {.modifier = GemModifier::SuperCountdown}), 1);
    EXPECT_EQ(boosts->ApplyModTurnCount(PlayerType::User, 3, {.modifier = GemModifier::SuperCountdown, .ignoreTurnReduction = true}), 3);
    // The buffs are summed before any limit applies: -3 and 3 cancel out in the first place, where
    // a stop at 0 in between would have left 3. In the third, 6 + 4 is held at 7. Without buffs
    // the numbers pass untouched, even a 9.
    EXPECT_EQ(boosts->ApplyModifyRestrictedRandomForPreview(buffs, {1, 0, 6, 0}, {}), (std::array{1, 1, 7, 0}));
    EXPECT_EQ(boosts->ApplyModifyRestrictedRandomForPreview({}, {9, 0, 0, 0}, {}), (std::array{9, 0, 0, 0}));
}

TEST_F(BattleRules, PerksAreWhatTrainersDoNotGive)
{
    const BuffList buffs{Buff("Move_Dmg_Perc", "10"), Buff("Move_Dmg_Perc", "30"), Buff("MoveGenerate_Opp_Abs", "2")};
    buffs[0]->Source = BuffSource::Trainer;
    std::optional<GeneratePerkDetail> detail;
    // With false only the trainer's 10 percent counts and no detail is filled in. With true the 30
    // percent of the other source joins it, and the extra gems for the opponent are told in the
    // detail.
    EXPECT_EQ(boosts->GetBoostEffectR15(*hero, buffs, {.effect = MoveEffectImprove, .input = 100}, false, detail).value, 110);
    EXPECT_FALSE(detail);
    EXPECT_EQ(boosts->GetBoostEffectR15(*hero, buffs, {.effect = MoveEffectImprove, .input = 100}, true, detail).value, 140);
    EXPECT_TRUE(detail && detail->opponent && detail->opponentValue == 2 && !detail->self);
}

TEST_F(BattleRules, HealthIsBoostedButForAHurtFoeInAFeud)
{
    Train(*foe, R"([{"ID": "more", "A": "SS_102", "C": 9, "E": "HP_Abs", "G": 100}])");
    const int full = foe->HP();
    foe->CurrentHP = 50;
    PlayerInfoScript::State().IsFactionFeud = true;
    Preview();
    EXPECT_EQ(boosts->GetWrestlerHealthBoost(*foe, true, true, false), full + 100);
    // In a feud the foe keeps the 50 that it was left with; outside of one the 100 are added to
    // the current health as well.
    EXPECT_EQ(boosts->GetWrestlerHealthBoost(*foe, false, true, false), 50);
    PlayerInfoScript::State().IsFactionFeud = false;
    EXPECT_EQ(boosts->GetWrestlerHealthBoost(*foe, false, true, false), 150);

    int current = 0, maximum = 0;
    BoostController::GetWrestlerHealthWithTrainerBuffR15(*foe, current, maximum, true);
    EXPECT_EQ(std::pair(current, maximum), std::pair(150, full + 100));
    BeginBattle();
    EXPECT_EQ(opponent->MaxHP, full + 100) << "known before the entrance";
}
