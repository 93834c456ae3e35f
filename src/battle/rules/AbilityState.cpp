#include "battle/rules/AbilityState.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BossDebuffMPScript.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/StipulationTables.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/AbilityData.h"
#include "superstars/AbilityItem.h"
#include "superstars/WrestlerItem.h"

AbilityState::AbilityState(Ptr<AbilityItem> item, const Ptr<PlayerState>& owner, bool isUsedForEffectChanceCreateGemMod)
    : Item(std::move(item)), m_owner(owner)
{
    if (!Item || !owner || !isUsedForEffectChanceCreateGemMod) return;
    Item->getAbilityLevelBonusCallback = [owner = m_owner](GemType color) {
        const Ptr<PlayerState> combatant = owner.Lock();
        return combatant ? combatant->GetAbilityLevelBonus(color) : 0;
    };
}

void AbilityState::SetTotalSuppressionEffected(int count)
{
    if (count != m_suppressions) m_maxFill = {};
    m_suppressions = count;
}

// In a survival match the player's finishers cost less.
static int SurvivalReduction(const AbilityItem& move, const PlayerState& owner)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game || !game->isSurvivalMatch || owner.Type != PlayerType::User || move.Type != AbilityType::Finisher) return 0;
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    const Ptr<SurvivalMatchData> match = quest ? SurvivalMatchDataManager::GetDataWithDifficulty(quest->ID, PlayerInfoScript::Player().GameDifficulty) : nullptr;
    return match ? match->SignatureMoveMPReducedAmount() : 0;
}

int AbilityState::GetLinkBasedCost()
{
    if (!Item || !Item->Form) return 0;
    int cost = Item->Cost1();
    if (const Ptr<PlayerState> owner = GetOwner()) {
        if (owner->Wrestler && BoostController::Instance())
            cost = BoostController::Instance()->ApplyAbilityCostReduce(*owner->Wrestler->Form, cost);
        if (const List<SuppressionInfo>* entries = owner->suppressionList.Find(Item->GetID()))
            for (const SuppressionInfo& entry : *entries)
                if (entry.turnsLeft > 0) cost += entry.value;
        cost -= SurvivalReduction(*Item, *owner);
    }
    for (const Ptr<BossDebuffMPScript>& debuff : bossDebuffs) cost += debuff->debuffMPAmount;
    return std::max(cost, 0);
}
int AbilityState::GetMaxFillAmount()
{
    if (!m_maxFill) m_maxFill = GetLinkBasedCost();
    return *m_maxFill;
}
int AbilityState::ClampCostFilled(int filled) { return std::clamp(filled, 0, GetMaxFillAmount()); }
void AbilityState::FillAbilityMeter(int points)
{
    if (!isFreezeMove) CostFilled = ClampCostFilled(CostFilled + points);
}
bool AbilityState::CanBeUsed()
{
    return Item && (Item->isConsumable || (CooldownLeft <= 0 && CostFilled >= GetMaxFillAmount()));
}
void AbilityState::Use()
{
    if (!CanBeUsed()) return;
    CostFilled = ClampCostFilled(CostFilled - GetMaxFillAmount());
    CooldownLeft = Item->CoolDown();
    if (Item->Form && Item->Form->FreezePinMeter() && PinMeterUI_R50::Instance()) PinMeterUI_R50::Instance()->FreezeForAbilityUsage();
}

void AbilityState::DeductLimitSuppression()
{
    const Ptr<PlayerState> owner = GetOwner();
    List<SuppressionInfo>* entries = owner && Item ? owner->suppressionList.Find(Item->GetID()) : nullptr;
    if (!entries) return;
    for (size_t i = entries->size(); i-- > 0;) {
        int& turns = (*entries)[i].turnsLeft;
        if (turns == 1) {
            entries->RemoveAt(i);
            SetTotalSuppressionEffected(m_suppressions - 1);
        } else if (turns > 1) --turns;
    }
    if (entries->empty()) isSuppression = false;
    if (const auto& messages = BattleBoostMessageController_R50::Instance()) messages->UpdateSuppressionStatus(*owner);
}

bool AbilityState::IsFinisher() const { return Item && Item->Form && Item->Form->AutomaticPin(); }

// Two pieces make the id, then follow amount, whether it can be taken away, turns and the boss's move.
void AbilityState::SetupBossDebuffMP(const List<std::string>& step)
{
    if (step.size() < 6) return;
    const std::string id = step[0] + "_" + step[1];
    Ptr<BossDebuffMPScript> debuff;
    for (const Ptr<BossDebuffMPScript>& known : bossDebuffs)
        if (known->ID == id) debuff = known;
    if (!debuff) bossDebuffs.Add(debuff = New<BossDebuffMPScript>());
    debuff->ID = id;
    TryParseNumber(step[2], debuff->debuffMPAmount);
    debuff->debuffMPRemovable = step[3] == "1" || EqualIgnoringCase(step[3], "true");
    TryParseNumber(step[4], debuff->debuffMPDuration);
    debuff->debuffMPId = step[5];
    m_maxFill = {};
}
