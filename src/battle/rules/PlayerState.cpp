#include "battle/rules/PlayerState.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Numbers.h"
#include "superstars/AbilityData.h"
#include "superstars/AbilityItem.h"
#include "superstars/WrestlerItem.h"

Ptr<PlayerState> PlayerState::Create(PlayerType side, int index, bool)
{
    auto state = New<PlayerState>();
    state->Type = side;
    state->allPlayersIndex = index;
    return state;
}

void PlayerState::Init(PlayerType side, Ptr<WrestlerItem> wrestler, const Ptr<BossItem>& boss)
{
    InitForPreview(*this, side, std::move(wrestler));
    if (!Wrestler) return;
    BadgeSet = Wrestler->BadgeSet;
    ATK = float(Wrestler->ATK());
    PWR = float(Wrestler->PWR());
    AGI = float(Wrestler->AGI());
    TEC = float(Wrestler->TEC());
    RES = float(Wrestler->RES());
    CHT = float(Wrestler->CHT());
    LOOT = float(Wrestler->LOOT());
    // The battle server's InitHP replaces these.
    const Ref<BoostController>& boosts = BoostController::Instance();
    const bool isOpponent = side == PlayerType::Opponent;
    MaxHP = boosts ? boosts->GetWrestlerHealthBoost(*Wrestler, true, isOpponent, true) : Wrestler->HP();
    MatchStartHP = m_hp = boosts ? boosts->GetWrestlerHealthBoost(*Wrestler, false, isOpponent, true) : Wrestler->GetCurrentHP();
    if (boss) NOT_BUILT();
}

void PlayerState::InitForPreview(PlayerState& state, PlayerType side, Ptr<WrestlerItem> wrestler)
{
    state.Wrestler = std::move(wrestler);
    state.Type = side;
    state.AbilitySet.clear();
    if (!state.Wrestler) return;
    const Ptr<PlayerState> owner = Self(&state);
    for (const Ptr<AbilityItem>& move : state.Wrestler->AbilitySet) state.AbilitySet.Add(New<AbilityState>(move, owner, true));
}

void PlayerState::Reset(bool keepHealth)
{
    if (!keepHealth) m_hp = MaxHP;
    ShieldVal = TurnCount = pinnedCounter = origPinnedCounter = pinnedGemCount = origPinnedGemCount = increasedDamageWhilePinned = 0;
    ShieldProgress = 0;
    isDefeated = pinned = inSubmission = false;
    pinnedGemType = GemType::None;
    submissionReplaceGemModifier = GemModifier::None;
    submissionReplaceGemModifierParam1 = submissionReplaceGemModifierParam2 = {};
    damageBoostList.clear();
    onTurnDamageBoostInfoTemp.clear();
    bleedList.clear();
    recurringEffectList.clear();
    suppressionList.clear();
}

void PlayerState::SetHP(int hp)
{
    m_hp = hp;
    if (pinned) PinMeterEvent::onPlayerHPChange(Type, HPAndShield());
}

int PlayerState::TotalCritGemChance() const { return (Wrestler ? Wrestler->CritGemChance() : 0) + StatsBuffBonus.critGemChance; }
int PlayerState::TotalCritMoveChance() const { return (Wrestler ? Wrestler->CritMoveChance() : 0) + StatsBuffBonus.critMoveChance; }
int PlayerState::TotalCritGemDmg() const { return (Wrestler ? Wrestler->CritGemDmg() : 0) + StatsBuffBonus.critGemDmg; }
int PlayerState::TotalCritMoveDmg() const { return (Wrestler ? Wrestler->CritMoveDmg() : 0) + StatsBuffBonus.critMoveDmg; }
int PlayerState::TotalDodgeGemChance() const { return (Wrestler ? Wrestler->DodgeGemChance() : 0) + StatsBuffBonus.dodgeGemChance; }
int PlayerState::TotalDodgeMoveChance() const { return (Wrestler ? Wrestler->DodgeMoveChance() : 0) + StatsBuffBonus.dodgeMoveChance; }

// ---- Moves

Ptr<AbilityState> PlayerState::GetAbilityState(std::string_view moveID) const
{
    for (const Ptr<AbilityState>& move : AbilitySet)
        if (move->Item && move->Item->GetID() == moveID) return move;
    return nullptr;
}
int PlayerState::GetFinisherAbilityIndex() const
{
    for (int i = 0; i < AbilitySet.Count(); ++i)
        if (AbilitySet[size_t(i)]->IsFinisher()) return i;
    return -1;
}
static bool IsDefensive(const AbilityState& move) { return move.Item && move.Item->Form && move.Item->Form->Defensive(); }
bool PlayerState::HasDefensiveAbility() const
{
    return std::any_of(AbilitySet.begin(), AbilitySet.end(), [](const Ptr<AbilityState>& move) { return IsDefensive(*move); });
}
bool PlayerState::IsAbilityEligible(const AbilityState& move) const
{
    return !move.isFreezeMove && IsDefensive(move) == (pinned || inSubmission);
}
bool PlayerState::CanUseAbility(const AbilityState& move) const { return const_cast<AbilityState&>(move).CanBeUsed() && IsAbilityEligible(move); }

void PlayerState::AddDamageBoostR50(GemType color, float percent, int turns)
{
    damageBoostList.Add({.color = color, .damageBoostPercent = percent, .turnsLeft = turns});
}
void PlayerState::AddSuppresion(std::string_view moveID, const Ptr<BuffData>& buff)
{
    if (!buff) return;
    if (!suppressionList.Contains(moveID)) suppressionList.Set(moveID, {});
    suppressionList.Find(moveID)->Add({.buffData = buff, .turnsLeft = buff->durationNumb, .value = ToInt(buff->Value)});
    if (const auto& messages = BattleBoostMessageController_R50::Instance()) messages->UpdateSuppressionStatus(*this);
}
void PlayerState::SetShieldToZero()
{
    ShieldVal = 0;
    ShieldProgress = 0;
}
int PlayerState::GetAbilityLevelBonus(GemType) const { return 0; } // nothing in a battle raises moves by their colour yet

// ---- Damage

float PlayerState::GetStatForGemType(GemType color) const
{
    switch (color) {
    case GemType::Black: return ATK;
    case GemType::Red: return PWR;
    case GemType::Blue: return AGI;
    case GemType::Green: return TEC;
    case GemType::Yellow: return RES;
    case GemType::Purple: return CHT;
    case GemType::Loot: return LOOT;
    default: return 0;
    }
}
WrestlerStat PlayerState::GetWrestlerStatForGemType(GemType color) { return StatOfColor(color); }
int PlayerState::GetDamageBonusWhilePinned() const { return LKGame_R50::Instance() ? increasedDamageWhilePinned : 0; }
float PlayerState::CalculateDamageBoostPercent(GemType color) const
{
    float percent = 0;
    for (const DamageBoostInfo& boost : damageBoostList)
        if (boost.turnsLeft > 0 && (color == GemType::None || Overlap(boost.color, color))) percent += boost.damageBoostPercent;
    return percent;
}
float PlayerState::CalculateDamagePlusBerserkerBonus(float damage) const
{
    const Ref<BoostController>& boosts = BoostController::Instance();
    const std::optional<BuffList> buffs = boosts ? boosts->GetCurrentBuffsInBattle(-Type) : std::nullopt;
    if (buffs)
        for (const Ptr<BuffData>& buff : *buffs)
            if (buff->Effect == BuffEffectType::Berserker && buff->durationLeftInBattle > 0) return damage * (1 + buff->Value3);
    return damage;
}
int PlayerState::CalculateSubmissionMoveDurationAfterReduce(int turns, const BuffData& buff)
{
    return std::max(1, ToInt(float(turns) - buff.Value3));
}
int PlayerState::CalculateMoveSCGTurnAfterChange(int turns, const BuffData& buff)
{
    const bool longer = buff.Effect == BuffEffectType::IncMoveSCGTurn_Self || buff.Effect == BuffEffectType::IncMoveSCGTurn_Opp;
    return std::max(1, ToInt(float(turns) + (longer ? buff.Value : -buff.Value)));
}
