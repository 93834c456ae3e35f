/*
 * Tracks the charge of one move and decides when it can be used. The cost starts from the item,
 * passes through boosts, suppressions, boss debuffs and the survival reduction, and is then cached
 * in m_maxFill. Filling, clamping, CanBeUsed and Use all measure against that cached value, so a
 * change to the suppressions or debuffs has to reset it. The combatant is held weakly and may be
 * gone at any call.
 */
#include "battle/rules/AbilityState.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/SurvivalMatchData.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "factions/boss/BossAbilityData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"

AbilityState::AbilityState(Ptr<AbilityItem> item, const Ptr<PlayerState>& combatant, bool isUsedForEffectChanceCreateGemMod)
    : Item(std::move(item)), isUsedForEffectChanceCreateGemMod(isUsedForEffectChanceCreateGemMod), m_combatant(combatant)
{
    if (!combatant) return;
    Owner = combatant->Type;
    // A preview that is made during a battle must not take the move away from the real combatant.
    if (!Item || (combatant->allPlayersIndex < 0 && LKGame_R50::HasInstance())) return;
    // The callback holds the combatant weakly, so the item doesn't keep it alive; once it is gone
    // the bonus is 0.
    Item->getAbilityLevelBonusCallback = [weak = m_combatant](GemType color) {
        const Ptr<PlayerState> fighter = weak.Lock();
        return fighter ? fighter->GetAbilityLevelBonus(color) : 0;
    };
}

void AbilityState::Reset()
{
    CostFilled = CooldownLeft = freezeDuration = m_suppressions = 0;
    isSuppression = false;
    bossDebuffs.clear();
    m_maxFill.reset();
}

bool AbilityState::IsFinisher() const { return Item && Item->Form && Item->Form->AutomaticPin(); }

// ---- The meter

// In a survival match the player's finishers cost less.
static int SurvivalReduction(const AbilityState& move)
{
    if (!LKGame_R50::HasInstance() || !LKGame_R50::Instance()->isSurvivalMatch) return 0;
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (!quest || move.Owner != PlayerType::User || !move.IsFinisher()) return 0;
    const auto match = SurvivalMatchDataManager::GetDataWithDifficulty(quest->ID, PlayerInfoScript::Player().GameDifficulty);
    return match ? match->SignatureMoveMPReducedAmount() : 0;
}

int AbilityState::GetLinkBasedCost() const
{
    if (!Item || !Item->Form) return 0;
    double cost = Item->Cost1();
    if (const Ptr<PlayerState> combatant = m_combatant.Lock()) {
        // This replaces the base cost instead of adding to it, so it has to come before the
        // suppressions and debuffs.
        if (combatant->Wrestler && BoostController::HasInstance())
            cost = BoostController::Instance()->ApplyAbilityCostReduce(*combatant->Wrestler, Owner, Item->Cost1(), Item->Form->CType());
        for (const PlayerState::SuppressionInfo& entry : combatant->suppressionList.Get(Item->GetID()))
            if (entry.turnsLeft > 0) cost += entry.value;
    }
    for (const BossDebuffMPScript& debuff : bossDebuffs) cost += debuff.debuffMPAmount;
    // A cost of 10 with a suppression of 3, a debuff of 4 and a reduction of 5 gives 12. A
    // reduction of 20 gives 0 instead of -3, and then the move needs no charge at all.
    return std::max(ToInt(cost - SurvivalReduction(*this)), 0);
}

int AbilityState::GetMaxFillAmount() const
{
    if (!m_maxFill) m_maxFill = GetLinkBasedCost();
    return *m_maxFill;
}

int AbilityState::ClampCostFilled(int filled) const { return std::clamp(filled, 0, GetMaxFillAmount()); }

void AbilityState::FillAbilityMeter(int points)
{
    // A frozen meter takes no points. The sum is made in double because two ints could overflow;
    // with a maximum of 12, 9 filled and 5 more end at 12.
    if (!isFreezeMove()) CostFilled = ClampCostFilled(ToInt(double(CostFilled) + points));
}

bool AbilityState::CanBeUsed() const
{
    if (!Item || !Item->Form) return false;
    // A consumable needs neither a full meter nor an ended cooldown.
    return Item->isConsumable || (CooldownLeft <= 0 && CostFilled >= GetMaxFillAmount());
}

void AbilityState::Use()
{
    if (!CanBeUsed()) return;
    // A consumable may be used with less than the cost in its meter, hence the floor: 3 filled at
    // a cost of 8 leaves 0. If the cost has dropped since the meter filled, the rest stays: 12 at
    // a cost of 8 leaves 4.
    CostFilled = std::max(0, CostFilled - GetMaxFillAmount());
    CooldownLeft = Item->CoolDown();
    if (Item->Form->FreezePinMeter() && PinMeterUI_R50::Instance()) PinMeterUI_R50::Instance()->FreezeForAbilityUsage();
}

// ---- What makes it cost more

void AbilityState::SetTotalSuppressionEffected(int count)
{
    if (count != m_suppressions) m_maxFill.reset();
    m_suppressions = count;
}

void AbilityState::DeductLimitSuppression()
{
    const Ptr<PlayerState> combatant = m_combatant.Lock();
    List<PlayerState::SuppressionInfo>* entries = combatant && Item ? combatant->suppressionList.Find(Item->GetID()) : nullptr;
    if (!entries) return;
    // Entries in their last turn go before the others count down; the other way round, an entry at
    // 2 would drop to 1 and vanish in the same call. Turns of 1, 2 and 3 become 1 and 2, and the
    // total falls by one, which also resets the cached cost.
    const size_t ended = entries->RemoveIf([](const PlayerState::SuppressionInfo& entry) { return entry.turnsLeft == 1; });
    SetTotalSuppressionEffected(m_suppressions - int(ended));
    for (PlayerState::SuppressionInfo& entry : *entries)
        if (entry.turnsLeft > 1) entry.turnsLeft--;
    if (entries->empty()) isSuppression = false;
    if (const auto& messages = BattleBoostMessageController_R50::Instance()) messages->UpdateSuppressionStatus(*combatant);
}

void AbilityState::SetupBossDebuffMP(const List<std::string>& step)
{
    // The order is that of the pieces in the step. kFields is their number, so a shorter step is
    // ignored and further pieces aren't read.
    enum Field { kIdStart, kIdEnd, kAmount, kRemovable, kTurns, kBossMove, kFields };
    if (step.size() < kFields) return;
    BossDebuffMPScript debuff{.ID = step[kIdStart] + "_" + step[kIdEnd], .debuffMPId = step[kBossMove]};
    TryParseNumber(step[kAmount], debuff.debuffMPAmount);
    debuff.debuffMPRemovable = step[kRemovable] == "1" || EqualIgnoringCase(step[kRemovable], "true");
    TryParseNumber(step[kTurns], debuff.debuffMPDuration);
    // A debuff with the same id is replaced, not stacked; with 0 turns it is only removed.
    bossDebuffs.RemoveIf([&](const BossDebuffMPScript& known) { return known.ID == debuff.ID; });
    if (debuff.debuffMPDuration != 0) bossDebuffs.Add(debuff);
    // Reset before the display part, which may return early: the cost changes even if no icon can
    // be shown.
    m_maxFill.reset();

    const Ref<BattleBoostMessageController_R50>& messages = BattleBoostMessageController_R50::Instance();
    const Ptr<BossAbilityData> cause = BossAbilityDataManager::Instance().GetData(debuff.debuffMPId);
    if (!messages || !cause || !Item || !Item->Form) return;
    const Ptr<BossTriggerScriptData> script = cause->bossScript();
    messages->ShowBoostIcon_R41({.id = debuff.ID,
        .side = PlayerType::User,
        .turnLeft = debuff.debuffMPDuration,
        .iconName = cause->Icon,
        .desc = script ? script->BMKey : "",
        .descValue = NumberText(debuff.debuffMPAmount) + ":" + Item->Form->GetColorName(),
        .forceInstantiate = true,
        .isBuff = false,
        .isBossBuff = true});
}
