#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/results/RewardManager.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/ConsumableData.h"
#include "battle/rules/GemMatchLogic_R50.h"
#include "battle/rules/StatScalingData.h"
#include "battle/RulesFixture.h"
#include "battle/session/BattleModeConfigData.h"
#include "superstars/model/AbilityItem.h"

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

TEST_F(BattleRules, AMoveChargesUntilItCanBeUsed)
{
    BeginBattle();
    AbilityState& move = *user->AbilitySet[0];
    const int cost = move.GetMaxFillAmount();
    ASSERT_GT(cost, 1);
    move.FillAbilityMeter(cost - 1);
    EXPECT_FALSE(user->CanUseAbility(move));
    move.FillAbilityMeter(INT32_MAX);
    EXPECT_EQ(move.CostFilled, cost);
    EXPECT_TRUE(user->CanUseAbility(move));
    user->pinned = true;
    EXPECT_FALSE(user->CanUseAbility(move)) << "only defensive moves";

    move.Use();
    move.freezeDuration = 1;
    move.FillAbilityMeter(5);
    EXPECT_EQ(move.CostFilled, 0);

    const int level = move.Item->AbilityLevel();
    user->abilityLevelBonus[move.Item->Form->CType()] = 1;
    PlayerState::Create(PlayerType::User, -1, false)->Init(PlayerType::User, hero, nullptr);
    EXPECT_EQ(move.Item->AbilityLevel(), level + 1) << "whatever previews are made meanwhile";
}

TEST_F(BattleRules, BuffsSuppressionAndBossesChangeItsCost)
{
    const int plain = hero->AbilitySet[0]->Cost1();
    Train(*hero, R"([{"ID": "black", "A": "SS_102", "C": 9, "E": "Move_Cost_Red_Abs", "F": "Black", "G": 2},
                     {"ID": "blue", "A": "SS_102", "C": 9, "E": "Move_Cost_Red_Abs", "F": "Blue", "G": 1}])");
    BeginBattle();
    AbilityState& move = *user->AbilitySet[0];
    const int cost = plain - 2;
    EXPECT_EQ(move.GetMaxFillAmount(), cost);

    const auto suppression = New<BuffData>();
    suppression->Value = 3;
    for (int turns : {1, 2}) {
        suppression->durationNumb = turns;
        user->AddSuppresion(move.Item->GetID(), suppression);
        move.SetTotalSuppressionEffected(turns);
    }
    for (int more : {6, 3, 0}) {
        EXPECT_EQ(move.GetMaxFillAmount(), cost + more);
        move.DeductLimitSuppression();
    }

    move.SetupBossDebuffMP({"a", "1", "4", "1", "2", "stomp"});
    move.SetupBossDebuffMP({"a", "1", "5", "1", "1", "stomp"});
    move.SetupBossDebuffMP({"short"});
    EXPECT_EQ(move.GetMaxFillAmount(), cost + 5);
    move.SetupBossDebuffMP({"a", "1", "5", "1", "0", "stomp"});
    EXPECT_EQ(move.GetMaxFillAmount(), cost);
}

TEST_F(BattleRules, ACombatantKnowsWhatTheOtherSideHolds)
{
    Train(*foe, R"([{"ID": "fury", "A": "SS_102", "C": 9, "E": "Berserker_Perc", "I": 0.5, "Dn": 2},
        {"ID": "otherClass", "A": "SS_102", "C": 9, "E": "ReduceModifiedGemStrength_Perc", "K": "Black"},
        {"ID": "smoke", "A": "SS_102", "C": 9, "E": "ReduceModifiedGemStrength_Perc", "F": "SmokeAll", "K": "Red"},
        {"ID": "hold", "A": "SS_102", "C": 9, "E": "ReduceSubmissionDuration_Abs", "I": 2, "K": "Red"},
        {"ID": "crit", "A": "SS_102", "C": 9, "E": "CritChance_Perc", "F": "Move", "G": 0.07},
        {"ID": "shield", "A": "SS_102", "C": 9, "E": "MaxHPToShield_Perc", "G": 1},
        {"ID": "awake", "A": "SS_102", "C": 9, "E": "StunImmunity"}])");
    BeginBattle();
    EXPECT_EQ(boosts->GetOpponentReduceModifiedGemStrengthBuff(*user, GemModifier::SmokeRed, false)->BuffID, "smoke");
    EXPECT_FALSE(boosts->GetOpponentReduceModifiedGemStrengthBuff(*user, GemModifier::Strike, false));
    EXPECT_TRUE(boosts->GetOpponentReduceModifiedGemStrengthBuff(*user, GemModifier::Strike, true));
    EXPECT_EQ(PlayerState::CalculateSubmissionMoveDurationAfterReduce(2, *boosts->GetOpponentReduceSubmissionMoveDurationhBuff(*user)), 1);
    EXPECT_TRUE(boosts->ApplyStunImmunity(PlayerType::Opponent));
    EXPECT_FALSE(boosts->ApplyBleedImmunity(PlayerType::Opponent));
    EXPECT_EQ(opponent->TotalCritMoveChance(), foe->CritMoveChance() + 7);
    EXPECT_EQ(opponent->TotalCritGemChance(), foe->CritGemChance());
    EXPECT_EQ(opponent->MaxShield, foe->HP());
    EXPECT_EQ(user->CalculateDamagePlusBerserkerBonus(10), 15);
    boosts->GetSCGTurnChangeAfterOpponentBuff(*user, BuffEffectType::Berserker)->durationLeftInBattle = 0;
    boosts->UpdateFightBoosts();
    EXPECT_EQ(user->CalculateDamagePlusBerserkerBonus(10), 10) << "a tag does not renew it";

    AddGem(GemType::Red);
    PZGameBoardUI_R50::Instance()->isProcessingCountdownGem = true;
    opponent->AddDamageBoostR50(GemType::Red, 20, 2);
    opponent->AddDamageBoostR50(GemType::Rainbow, -5, 1);
    user->AddDamageBoostR50(GemType::Red, 1, 0);
    EXPECT_EQ(opponent->CalculateDamageBoostPercent(GemType::Red), 15);
    EXPECT_EQ(opponent->CalculateDamageBoostPercent(GemType::Blue), -5);
    EXPECT_EQ(user->CalculateDamageBoostPercent(GemType::None), 0);
    EXPECT_EQ(std::pair(user->onTurnDamageBoostInfoTemp.Count(), opponent->onTurnDamageBoostInfoTemp.Count()), std::pair(0, 2));
}

TEST_F(BattleRules, AMatchFillsMetersByItsGems)
{
    BeginBattle();
    const GemMatchLogic_R50 match({AddGem(GemType::Red), AddGem(GemType::Red, GemModifier::Multiplier), AddGem(GemType::Blue),
        AddGem(GemType::Red, GemModifier::Silenced), AddGem(GemType::Rainbow), nullptr});
    match.matches[1]->block->counter = 3;
    EXPECT_EQ(match.CalcAbilityFillAmount(GemType::Red), 5);
    EXPECT_EQ(match.CalcAbilityFillAmount(GemType::Red, 1), 3);
    user->inSubmission = true;
    user->pinnedGemType = GemType::Blue;
    EXPECT_EQ(match.CalcAbilityFillAmount(GemType::Red), 1) << "only the wild gem counts as blue";
}

TEST_F(BattleRules, AConsumableTellsWhyItWouldDoNothing)
{
    using enum ConsumableData::UsefulReason;
    const struct {
        const char* script;
        ConsumableData::UsefulReason before, inBattle;
    } cases[] = {
        {R"("A0": "Heal")", USEFUL, NOT_USEFUL_FULL_HEALTH},
        {R"("A0": "FillAbility", "B2": "Black")", USEFUL, NOT_USEFUL_ABILITY_ALREADY_FULL},
        {R"("A0": "FillAbility", "B2": "Loot")", NOT_USEFUL_NO_ABILITIES_OF_TYPE_EQUIPPED, NOT_USEFUL_NO_ABILITIES_OF_TYPE_EQUIPPED},
        {R"("A0": "ImproveGemModifier", "B2": "Freeze")", NOT_USEFUL_NO_ABILITIES_GENERATE_MODIFIER_TYPE,
            NOT_USEFUL_NO_ABILITIES_GENERATE_MODIFIER_TYPE},
        {R"("A0": "ChangeAbilityLevel", "B0": "-1", "B2": "Black")", NOT_USEFUL_ABILITY_AT_MIN_LEVEL, NOT_USEFUL_ABILITY_AT_MIN_LEVEL},
        {R"("A0": "ChangeAbilityLevel", "B0": "1", "B2": "Black")", USEFUL, USEFUL},
        {R"("A0": "DepleteAbility", "B2": "Rainbow")", USEFUL, NOT_USEFUL_NO_POINTS_TO_DRAIN},
        {R"("A0": "DestroyNumColorGems", "B2": "Red")", USEFUL, USEFUL},
        {R"("A0": "DestroyNumColorGems", "B2": "Blue")", USEFUL, NOT_USEFUL_NO_GEMS_OF_TYPE_ON_BOARD},
        {R"("A0": "DestroyModifiedGems", "B2": "Trap")", USEFUL, NOT_USEFUL_NO_MODIFERS_OF_TYPE_ON_BOARD},
        {R"("A0": "KickoutAndSwapRandomGems")", USEFUL, NOT_USEFUL_NOT_PINNED},
    };
    for (const Ptr<AbilityItem>& move : hero->AbilitySet)
        if (move) move->SetAbilityLevel(1);
    BeginBattle();
    AddGem(GemType::Red, GemModifier::Strike);
    for (const Ptr<AbilityState>& move : user->AbilitySet) move->FillAbilityMeter(1000);
    const Ptr<ConsumableData> salts = ConsumableDataManager::Instance().GetFromCurrencyId("Smelling_Salts");
    for (const auto& [script, before, inBattle] : cases) {
        TableRows row(
            "ConsumableTriggerScriptDataManager", std::string(R"([{"ID": "SmellingSalts", )") + script + "}]", "AbilityTriggerScript");
        salts->ConsumableAbility()->SetTriggerScriptData(nullptr);
        ConsumableData::UsefulReason reason;
        EXPECT_EQ(salts->IsUsefulUniversal(PlayerInfoScript::State(), reason), before == USEFUL) << script;
        EXPECT_EQ(reason, before) << script;
        EXPECT_EQ(salts->IsUseful(PlayerInfoScript::State(), reason), inBattle == USEFUL) << script;
        EXPECT_EQ(reason, inBattle) << script;
    }
    salts->ConsumableAbility()->SetTriggerScriptData(nullptr);
}

TEST_F(BattleRules, ABossGemTakesMoveAndScriptFromItsOwnTables)
{
    Rows("BossModGemsDataManager", R"([{"ID": "ice", "AbilityID": "SmellingSalts"}])");
    Rows("BossModGemAbilityDataManager", R"([{"ID": "SmellingSalts", "B4": "SmellingSalts"}])", "Ability");
    Rows("BossModGemAbilityTSDataManager", R"([{"ID": "SmellingSalts", "A0": "ModifyRandomGems"}])", "AbilityTriggerScript");
    const Ptr<ConsumableData> ice = BossModGemsDataManager::Instance().GetData("ice");
    EXPECT_EQ(ice->ConsumableAbility()->TriggerScript(), "Heal");
    ice->OverrideConsumableAbility();
    EXPECT_EQ(ice->ConsumableAbility()->TriggerScript(), "ModifyRandomGems");
}

TEST_F(BattleRules, LootGemsFillBoxes)
{
    EXPECT_EQ(RewardManager::GetLootCount(), 0) << "without a battle";
    BeginBattle();
    const List<int> needed = RewardManager::GetListOfRequiredGemCount();
    ASSERT_GT(needed[0], 0);
    for (const auto& [gems, boxes] : {std::pair(needed[0] - 1, 0), {needed[1], 2}, {1000, 3}}) {
        battle->Teams = {{.lootGemCount = gems}};
        EXPECT_EQ(RewardManager::GetLootCount(), boxes) << gems;
    }
}

TEST_F(BattleRules, ZeroSwitchesAFeatureOfAModeOff)
{
    Rows("BattleModeConfigDataManager_R58", R"([{"ID": "Versus", "B0": 1.5, "C0": 3}, {"ID": "7", "A0": 2}])", "BattleModeConfig");
    BattleModeConfigDataManager_R58& modes = BattleModeConfigDataManager_R58::Instance();
    const Ptr<BattleModeConfigData> versus = modes.GetBattleModeConfig(BattleModeSpecific::Versus);
    EXPECT_FALSE(versus->isAutoPlayEnable());
    EXPECT_EQ(versus->speedUpLimit, 1.5f);
    EXPECT_TRUE(versus->IsExceedBattleAmountThreshold(3));
    EXPECT_TRUE(modes.GetBattleModeConfig(BattleModeSpecific::Stipulation)->isAutoPlayEnable());
    EXPECT_FALSE(modes.GetBattleModeConfig(BattleModeSpecific::FactionFeud));
}
