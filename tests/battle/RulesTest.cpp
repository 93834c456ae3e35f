#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/StatScalingData.h"
#include "engine/scene/SceneObject.h"
#include "superstars/AbilityData.h"
#include "superstars/AbilityItem.h"
#include "superstars/TrainerData.h"
#include "superstars/WrestlerData.h"
#include "superstars/WrestlerItem.h"
#include "support/SampleTables.h"
#include "support/TestRun.h"

namespace {

class BattleRules : public EngineTest {
protected:
    BattleRules()
    {
        LoadSampleTables();
        SceneObject::Make("player").AddComponent<PlayerInfoScript>();
        boosts = SceneObject::Make("boosts").AddComponent<BoostController>();
        wrestler = New<WrestlerItem>("SS_1013G", 0);
        wrestler->SetWrestlerLevel(10, 0);
    }
    Ptr<BuffData> Buff(BuffEffectType effect, float value, GemType gem = GemType::None, BuffType type = BuffType::Buff)
    {
        auto buff = New<BuffData>();
        buff->Effect = effect;
        buff->Type = type;
        buff->ParamType = value < 1 ? BuffParamType::Percent : BuffParamType::Absolute;
        buff->Value = value;
        buff->Gem = gem;
        return buff;
    }

    Ref<BoostController> boosts;
    Ptr<WrestlerItem> wrestler;
};

}

TEST_F(BattleRules, ScalingAddsRoundedUpShares)
{
    TableRows rows("StatScalingDataManager_R46", R"([
        {"ID": "boss", "MaxHP": "10%", "GemDmg": "0,5,0,0,0,0,0,2", "GemDef": "0,10%,0,0,0,0,0,3", "MoveDmg": "1,2,3"}, {"ID": "plain", "MaxHP": "0"}])",
        "StatScaling");
    const Ptr<StatScalingData> boss = StatScalingDataManager_R46::Instance().GetData("boss");
    for (const auto& [base, added] : {std::pair(1000, 100), {1005, 101}, {0, 0}}) EXPECT_EQ(boss->CalculateScaleMaxHP(base), added) << base;
    const PerGem<int> damage = boss->CalculateScaleGemDmg({});
    EXPECT_EQ(damage[GemType::Red], 7);
    EXPECT_EQ(damage[GemType::Loot], 2);
    PerGem<int> flat, percent;
    boss->CalculateGemDef(flat, percent);
    EXPECT_EQ(percent[GemType::Red], 10);
    EXPECT_EQ(flat[GemType::Red], 3);
    EXPECT_EQ(flat[GemType::None], 3);
    EXPECT_FALSE(boss->allMoveDmg()) << "a list of three is none";
    EXPECT_TRUE(boss->isScaling());
    EXPECT_FALSE(StatScalingDataManager_R46::Instance().GetData("plain")->isScaling());
    EXPECT_EQ(boss->allMaxHP()->ToDataString(), "10%");
}

TEST_F(BattleRules, BuffsRaiseOnlyWhatTheyAreFor)
{
    const BuffList buffs{Buff(BuffEffectType::GemDamage, 0.1f, GemType::Red), Buff(BuffEffectType::GemDamage, 0.2f),
        Buff(BuffEffectType::GemDamage, 5, GemType::Blue), Buff(BuffEffectType::GemDamage, 0.25f, GemType::None, BuffType::Debuff)};
    auto damage = [&](GemType color) { return boosts->GetBoostPreviewEffectR15(buffs, {.effect = BuffEffectType::GemDamage, .input = 100, .gem = color}); };
    EXPECT_EQ(damage(GemType::Red).value, 130);
    EXPECT_EQ(damage(GemType::Blue).value, 125);
    EXPECT_EQ(damage(GemType::Green).value, 120);
    EXPECT_EQ(damage(GemType::Red).defence, 0.25f);
    EXPECT_EQ(boosts->GetBoostPreviewEffectR15(buffs, {.effect = BuffEffectType::Health, .input = 100}).value, 100);
}

TEST_F(BattleRules, TrainersAndCapsCountBeforeABattle)
{
    TableRows trainers("TrainerDataManager", R"([{"ID": "t", "A": "SS_102", "B": 0, "C": 2147483647, "D": "Both", "E": "Gem_Dmg_Perc", "F": "Red", "G": 0.5}])", "Trainer");
    TableRows caps("BuffEffectCapDataManager", R"([{"ID": "GemDamage_Red_Buff", "BuffEffectType": "GemDamage", "CapType": "Percent", "CapValue": 20, "Description": "Enough"}])");
    BuffData buff(*TrainerDataManager::Instance().GetData("t"));
    EXPECT_EQ(buff.Effect, BuffEffectType::GemDamage);
    EXPECT_EQ(buff.Gem, GemType::Red);
    EXPECT_EQ(buff.ParamType, BuffParamType::Percent);
    EXPECT_NE(buff.Desc.find("50"), std::string::npos) << buff.Desc;
}

TEST_F(BattleRules, AMoveChargesUntilItCanBeUsed)
{
    const Ptr<PlayerState> state = PlayerState::Create(PlayerType::User, 0, true);
    state->Init(PlayerType::User, wrestler, nullptr);
    EXPECT_EQ(state->HP(), state->MaxHP);
    EXPECT_GT(state->GetStatForGemType(GemType::Red), 0);
    ASSERT_FALSE(state->AbilitySet.empty());
    AbilityState& move = *state->AbilitySet[0];
    const int cost = move.GetMaxFillAmount();
    ASSERT_GT(cost, 1);
    move.FillAbilityMeter(cost - 1);
    EXPECT_FALSE(move.CanBeUsed());
    move.FillAbilityMeter(1000);
    EXPECT_EQ(move.CostFilled, cost);
    EXPECT_TRUE(move.CanBeUsed());

    const Ptr<BuffData> suppression = Buff(BuffEffectType::Suppression, 3);
    suppression->durationNumb = 1;
    state->AddSuppresion(move.Item->GetID(), suppression);
    move.SetTotalSuppressionEffected(1);
    EXPECT_EQ(move.GetMaxFillAmount(), cost + 3);
    move.DeductLimitSuppression();
    EXPECT_EQ(move.GetMaxFillAmount(), cost);

    move.Use();
    EXPECT_EQ(move.CostFilled, 0);
    move.isFreezeMove = true;
    move.FillAbilityMeter(5);
    EXPECT_EQ(move.CostFilled, 0);

    state->AddDamageBoostR50(GemType::Red, 20, 2);
    state->AddDamageBoostR50(GemType::Rainbow, 5, 1);
    EXPECT_EQ(state->CalculateDamageBoostPercent(GemType::Red), 25);
    EXPECT_EQ(state->CalculateDamageBoostPercent(GemType::Blue), 5);
}

TEST_F(BattleRules, ABoostIsItsRow)
{
    TableRows rows("BoostDataManager", R"([
        {"ID": "a", "Type": "Persistent", "BoostResultType": "ColorDamage", "BoostResultValue1": "Red", "BoostResultValue2": "0.1", "BuffType": "Gem_Dmg_Perc", "dt": "Turn", "dn": 3},
        {"ID": "b", "Type": "TimeLimited", "BoostType": "week", "WrestlerGroupID": "SS_1", "BuffType": "Gem_Dmg_Perc", "BoostResultValue2": "0.1",
            "StartTime": "2001-01-01T00:00:00", "EndTime": "2001-01-02T00:00:00"}])");
    const BoostItem a(BoostDataManager::Instance().GetData("a")), b(BoostDataManager::Instance().GetData("b"));
    EXPECT_EQ(std::get<GemType>(a.value1), GemType::Red);
    EXPECT_EQ(a.durationType, BuffDurationType::Turn);
    EXPECT_EQ(a.durationNumb, 3);
    EXPECT_TRUE(a.IsTheSameBoost(b));
    EXPECT_FLOAT_EQ(BuffData(a).Value, 0.1f);
    EXPECT_TRUE(BoostDataManager::Instance().CheckActiveLTBoost("week")->empty());
    EXPECT_FALSE(BoostDataManager::Instance().CheckActiveLTBoost("month"));

    boosts->InitLegalBoosts();
    ASSERT_EQ(boosts->legal_boosts.Count(), 1) << "the other one ran out long ago";
    const BoostItem saved(a.SaveToDict());
    EXPECT_EQ(saved.ID, "a");
    EXPECT_EQ(saved.Start, a.Start);
}
