/*
 * Keeps one combatant through a battle: health and shield, moves, timed effects, buffs and the
 * totals that follow from them. Create makes a bare state, Init fills it from a superstar and
 * perhaps a boss, and Reset takes it back to the start of the match. TakeBuffs, TriggerEffect and
 * CountDownTriggeredEffects change the buffs or their conditions and then have
 * UpdateStatsBuffBonus rebuild StatsBuffBonus and MaxShield, which the Total methods and others
 * read. Displays and the running game are used where they exist, so that a state can also be built
 * outside a battle.
 */
#include "battle/rules/PlayerState.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/hud/StatusDisplayController.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/EffectCondition_R41.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Numbers.h"
#include "factions/boss/BossItem.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"

Ptr<PlayerState> PlayerState::Create(PlayerType side, int index, bool firstInTeam)
{
    auto state = New<PlayerState>();
    state->Type = side;
    state->allPlayersIndex = index;
    state->isFirstInTeam = firstInTeam;
    return state;
}

void PlayerState::Init(PlayerType side, Ptr<WrestlerItem> wrestler, const Ptr<BossItem>& boss)
{
    // The superstar is moved on here, so from this line on only the member Wrestler may be used,
    // not the parameter.
    InitForPreview(*this, side, std::move(wrestler));
    if (boss && side == PlayerType::Opponent) {
        Boss = boss;
        BossAbilitySet = boss->BossAbilityStateTurnList;
        UniqueBossAbilitySet = boss->UniqueBossAbilityItems;
    }
    // Without a superstar the stats and health stay as they are, the boss's health included.
    if (!Wrestler) return;
    BadgeSet = Wrestler->BadgeSet;
    ATK = float(Wrestler->ATK());
    PWR = float(Wrestler->PWR());
    AGI = float(Wrestler->AGI());
    TEC = float(Wrestler->TEC());
    RES = float(Wrestler->RES());
    CHT = float(Wrestler->CHT());
    LOOT = float(Wrestler->LOOT());

    // Until the battle server tells the health.
    if (BoostController::HasInstance()) {
        BoostController& boosts = *BoostController::Instance();
        const bool isOpponent = side == PlayerType::Opponent;
        MaxHP = boosts.GetWrestlerHealthBoost(*Wrestler, /*max=*/true, isOpponent, /*useFunction=*/true);
        m_hp = boosts.GetWrestlerHealthBoost(*Wrestler, /*max=*/false, isOpponent, /*useFunction=*/true);
    } else {
        MaxHP = Wrestler->HP();
        m_hp = Wrestler->GetCurrentHP();
    }
    // A boss's own health replaces what was reckoned from the superstar, and the boss starts with
    // all of it.
    if (Boss) m_hp = MaxHP = Boss->Form->HP;
    // Reset goes back to this value, so it has to be taken after the last change to m_hp.
    MatchStartHP = m_hp;
}

void PlayerState::InitForPreview(PlayerState& state, PlayerType side, Ptr<WrestlerItem> wrestler)
{
    state.Wrestler = std::move(wrestler);
    state.Type = side;
    // Cleared before the check for a superstar, so that passing none leaves no moves of the former
    // one.
    state.AbilitySet.clear();
    if (!state.Wrestler) return;
    for (const Ptr<AbilityItem>& move : state.Wrestler->AbilitySet)
        state.AbilitySet.Add(New<AbilityState>(move, Self(&state), /*isUsedForEffectChanceCreateGemMod=*/true));
}

void PlayerState::Reset(bool keepHealth)
{
    // With keepHealth the current health survives while everything below is still cleared.
    if (!keepHealth) m_hp = MatchStartHP;
    TurnCount = ShieldVal = 0;
    ShieldProgress = 0;
    isDefeated = pinned = inSubmission = false;
    pinnedCounter = origPinnedCounter = pinnedGemCount = origPinnedGemCount = increasedDamageWhilePinned = 0;
    pinnedGemType = GemType::None;
    submissionReplaceGemModifier = GemModifier::None;
    submissionReplaceGemModifierParam1 = submissionReplaceGemModifierParam2 = {};
    abilityLevelBonus = {};
    suppressionList.clear();
    for (const Ptr<AbilityState>& move : AbilitySet) move->Reset();
    damageBoostList.clear();
    onTurnDamageBoostInfoTemp.clear();
    bleedList.clear();
    recurringEffectList.clear();
    m_buffs.clear();
    // With the list empty this sets StatsBuffBonus and MaxShield back to zero. A later TakeBuffs
    // then finds no former buffs to carry turns or conditions over from.
    UpdateStatsBuffBonus();
}

// ---- Health

void PlayerState::SetHP(int hp)
{
    m_hp = hp;
    // The meter is told health and shield together, so m_hp must be set first.
    if (pinned) PinMeterEvent::onPlayerHPChange(Type, HPAndShield());
}

// Added as double, because the sum of two large ints could overflow before the conversion.
int PlayerState::HPAndShield() const { return ToInt(double(m_hp) + ShieldVal); }

void PlayerState::SetShieldToZero()
{
    ShieldVal = 0;
    ShieldProgress = 0;
    if (const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance())
        hud->UpdateShieldProgressBar(allPlayersIndex, /*animate=*/true);
}

// ---- Moves

static bool IsDefensive(const AbilityState& move) { return move.Item && move.Item->Form && move.Item->Form->Defensive(); }

Ptr<AbilityState> PlayerState::GetAbilityState(std::string_view moveID) const
{
    // Moves without an Item are passed over; the result is null when no id fits.
    return AbilitySet.Find([&](const Ptr<AbilityState>& move) { return move->Item && move->Item->GetID() == moveID; });
}

int PlayerState::GetFinisherAbilityIndex() const
{
    return AbilitySet.FindIndex([](const Ptr<AbilityState>& move) { return move->IsFinisher(); });
}

bool PlayerState::HasDefensiveAbility() const
{
    return AbilitySet.Any([](const Ptr<AbilityState>& move) { return IsDefensive(*move); });
}

bool PlayerState::IsAbilityEligible(const AbilityState& move) const
{
    if (move.isFreezeMove()) return false;
    const bool isHeld = pinned || inSubmission;
    // A held combatant may use defensive moves alone, a free one everything but those. Frozen
    // moves are out in both cases.
    return isHeld ? IsDefensive(move) : !IsDefensive(move);
}

bool PlayerState::CanUseAbility(const AbilityState& move) const { return move.CanBeUsed() && IsAbilityEligible(move); }

int PlayerState::GetAbilityLevelBonus(GemType color) const { return LKGame_R50::HasInstance() ? abilityLevelBonus[color] : 0; }

void PlayerState::AddSuppresion(std::string_view moveID, const Ptr<BuffData>& buff)
{
    // The buff must not be null here, although the entry itself allows none. Each call adds an
    // entry of its own, so several suppressions of one move run side by side.
    suppressionList.Make(moveID).Add({.buffData = buff, .turnsLeft = buff->durationNumb, .value = ToInt(buff->Value)});
    if (const auto& messages = BattleBoostMessageController_R50::Instance()) messages->UpdateSuppressionStatus(*this);
}

// What a countdown gem does to the waiting side is announced when that side's turn comes.
void PlayerState::AddDamageBoostR50(GemType color, int percent, int turns)
{
    const DamageBoostInfo boost{.color = color, .damageBoostPercent = percent, .turnsLeft = turns};
    // The boost enters the list at once and counts in CalculateDamageBoostPercent from now on;
    // only its announcement may wait.
    damageBoostList.Add(boost);
    const bool isWaiting = LKGame_R50::HasInstance() && LKGame_R50::Instance()->currentPlayer.get() != this;
    const bool isDeferred = isWaiting && PZGameBoardUI_R50::HasInstance() && PZGameBoardUI_R50::Instance()->isProcessingCountdownGem;
    // Queued before the check for a display, so a deferred boost is remembered even when there is
    // nothing to show it on.
    if (isDeferred) onTurnDamageBoostInfoTemp.Add(boost);
    if (!StatusDisplayController::HasInstance()) return;
    if (isDeferred) StatusDisplayController::Instance()->shouldShowDamageModStackForOpp = true;
    else StatusDisplayController::Instance()->ShowDamageBoostStatus(boost, Type);
}

// ---- Buffs

void PlayerState::TakeBuffs(const BuffList& buffs)
{
    // The former list is kept aside to look up what had already run. The new list shares its
    // BuffData objects with the caller, who therefore sees the turns and conditions written below.
    BuffList before = std::exchange(m_buffs, buffs);
    for (const Ptr<BuffData>& buff : m_buffs) {
        const Ptr<BuffData> same =
            before.Find([&](const Ptr<BuffData>& old) { return old->BuffID == buff->BuffID && old->Source == buff->Source; });
        if (!same) continue;
        buff->durationLeftInBattle = same->durationLeftInBattle;
        buff->condition = same->condition;
        // Each former buff is used up by one match. Of two equal buffs with 3 and 1 turns left,
        // the first new one takes 3 and the second 1; without the removal both would take 3.
        before.Remove(same);
    }
    UpdateStatsBuffBonus();
}

bool PlayerState::TriggerEffect(std::string_view conditionID)
{
    // Only the first buff whose condition has this id is triggered.
    const Ptr<BuffData> buff = m_buffs.Find([&](const Ptr<BuffData>& one) { return one->condition && one->condition->Id == conditionID; });
    if (!buff) return false;
    EffectCondition_R41& condition = *buff->condition;
    condition.timesTriggered++;
    // Triggering again starts the turns afresh instead of adding to those left.
    condition.currentTurn = condition.turns;
    UpdateStatsBuffBonus();
    return true;
}

Ptr<EffectCondition_R41> PlayerState::FindTriggeredEffect(std::string_view conditionID) const
{
    for (const Ptr<BuffData>& buff : m_buffs)
        if (buff->condition && buff->condition->IsTriggered() && buff->condition->Id == conditionID) return buff->condition;
    return nullptr;
}

List<Ptr<EffectCondition_R41>> PlayerState::CountDownTriggeredEffects()
{
    List<Ptr<EffectCondition_R41>> counted;
    for (const Ptr<BuffData>& buff : m_buffs) {
        const Ptr<EffectCondition_R41>& condition = buff->condition;
        // Permanent conditions are left out, as they lose no turns.
        if (!condition || !condition->IsTriggered() || condition->IsPermanent()) continue;
        // With currentTurn at 2, the first call leaves 1 and the second reaches 0, which wipes
        // timesTriggered. The condition is still returned that time, so the caller learns of its
        // end.
        if (--condition->currentTurn <= 0) condition->timesTriggered = 0;
        counted.Add(condition);
    }
    UpdateStatsBuffBonus();
    return counted;
}

void PlayerState::UpdateStatsBuffBonus()
{
    // Built anew from zero each time, so that repeated calls don't count a buff twice.
    StatsBuffBonus = {};
    double shield = 0;
    for (const Ptr<BuffData>& buff : m_buffs) {
        if (!buff->IsInForce()) continue;
        StatsBuffBonus.Add(*buff);
        // Needs a Wrestler as soon as such a buff is in force, since the shield is a share of that
        // superstar's health.
        if (buff->Effect == BuffEffectType::MaxHPToShield) shield += buff->Strength() * Wrestler->BaseHPToCalculateShield();
    }
    // Rounded once over the sum, so that several small shares don't each gain from rounding.
    MaxShield = RoundUpBoosted(shield);
}

void PlayerStatsModified::Add(const BuffData& buff)
{
    const bool isPercent = buff.ParamType == BuffParamType::Percent;
    auto addTo = [&](Pair& stat) {
        // A percent strength is a fraction: 0.15 becomes 15 points. Other kinds are added as they
        // stand.
        const double points = RoundHalfEven(buff.Strength() * (isPercent ? 100 : 1));
        // Each test excludes the opposite target, so a buff aimed at neither gems nor moves alone
        // raises both figures.
        if (buff.buffTargetType != BuffTargetType::Move) stat.gem = ToInt(stat.gem + points);
        if (buff.buffTargetType != BuffTargetType::Gem) stat.move = ToInt(stat.move + points);
    };
    // Screens add up the standing defences themselves; the bonus is what has triggered on top of them.
    auto defend = [&](Defence& defence) {
        if (buff.Type != BuffType::Debuff || !buff.condition) return;
        // None stands for all six colours, and a value of several bits reaches each of its own: 6
        // is Red and Blue. Unlike the chances above, the strength stays a fraction here.
        for (GemType color : kColors)
            if (buff.Gem == GemType::None || Overlap(buff.Gem, color))
                (isPercent ? defence.percent : defence.flat)[color] += float(buff.Strength());
    };
    switch (buff.Effect) {
    case BuffEffectType::CritChance: return addTo(critChance);
    case BuffEffectType::CritDamage: return addTo(critDamage);
    case BuffEffectType::DodgeChance: return addTo(dodgeChance);
    case BuffEffectType::GemDamage: return defend(m_gem);
    case BuffEffectType::MoveEffectImprove: return defend(m_move);
    default: return;
    }
}

// ---- Stats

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
    // None, Rainbow and mixed colours have no stat of their own.
    default: return 0;
    }
}

WrestlerStat PlayerState::GetWrestlerStatForGemType(GemType color) { return StatOfColor(color); }

static int Total(const Ptr<WrestlerItem>& wrestler, WrestlerStat stat, int bonus)
{
    // Without a superstar the bonus from buffs stands alone.
    return (wrestler ? wrestler->GetStat(stat) : 0) + bonus;
}

int PlayerState::TotalCritGemChance() const { return Total(Wrestler, WrestlerStat::CritGemChance, StatsBuffBonus.critChance.gem); }
int PlayerState::TotalCritMoveChance() const { return Total(Wrestler, WrestlerStat::CritMoveChance, StatsBuffBonus.critChance.move); }
int PlayerState::TotalCritGemDmg() const { return Total(Wrestler, WrestlerStat::CritGemDmg, StatsBuffBonus.critDamage.gem); }
int PlayerState::TotalCritMoveDmg() const { return Total(Wrestler, WrestlerStat::CritMoveDmg, StatsBuffBonus.critDamage.move); }
int PlayerState::TotalDodgeGemChance() const { return Total(Wrestler, WrestlerStat::DodgeGemChance, StatsBuffBonus.dodgeChance.gem); }
int PlayerState::TotalDodgeMoveChance() const { return Total(Wrestler, WrestlerStat::DodgeMoveChance, StatsBuffBonus.dodgeChance.move); }

// ---- Damage

int PlayerState::GetDamageBonusWhilePinned() const { return LKGame_R50::HasInstance() ? increasedDamageWhilePinned : 0; }

int PlayerState::CalculateDamageBoostPercent(GemType color) const
{
    double percent = 0;
    // GemType::None asks for the sum of all boosts still running, whatever their colour. With +20
    // on Red and -5 on Rainbow, Red gets 15 and Blue -5. Boosts with no turns left are ignored
    // even while they are still listed.
    for (const DamageBoostInfo& boost : damageBoostList)
        if (boost.turnsLeft > 0 && (color == GemType::None || Overlap(boost.color, color))) percent += boost.damageBoostPercent;
    return ToInt(percent);
}

float PlayerState::CalculateDamagePlusBerserkerBonus(float damage) const
{
    const Ptr<PlayerState> foe = LKGame_R50::InRing(-Type);
    if (!foe) return damage;
    // The buff is looked for on the other side, and only the first of its kind counts. With a
    // Value3 of 0.25, damage of 100 becomes 125 while the buff has turns left; without an opponent
    // in the ring the damage is unchanged.
    const Ptr<BuffData> berserker = foe->m_buffs.Find([](const Ptr<BuffData>& buff) { return buff->Effect == BuffEffectType::Berserker; });
    return berserker && berserker->durationLeftInBattle > 0 ? damage * (1 + berserker->Value3) : damage;
}

int PlayerState::CalculateSubmissionMoveDurationAfterReduce(int turns, const BuffData& buff)
{
    // At least one turn remains: 3 turns reduced by 5 still give 1.
    return std::max(1, ToInt(float(turns) - buff.Value3));
}

int PlayerState::CalculateMoveSCGTurnAfterChange(int turns, const BuffData& buff)
{
    // Every effect other than these two shortens the count, so callers should pass only buffs that
    // concern these turns.
    const bool longer = buff.Effect == BuffEffectType::IncMoveSCGTurn_Self || buff.Effect == BuffEffectType::IncMoveSCGTurn_Opp;
    // 4 turns with a Value of 2 become 6 or 2; 2 turns shortened by 3 stop at 1.
    return std::max(1, ToInt(float(turns) + (longer ? buff.Value : -buff.Value)));
}
