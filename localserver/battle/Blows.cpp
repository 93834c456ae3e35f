// Match: what gems and moves do to those who fight.
#include "engine/core/Numbers.h"
#include "localserver/battle/Match.h"
#include "localserver/battle/MatchKinds.h"

#include <algorithm>
#include <cmath>

namespace BattleServer {

// ---- How hard a gem hits

// In percent, over whom the fighter's class beats.
double Match::AdvantageOf(int side) const
{
    const Record row = tables.Find("RPS", InRing(side).classId);
    return row.Text("StrongAgainst") == InRing(1 - side).classId ? row.Number("DamageBonusPercent") : 0;
}

// Whoever lies on the mat and still has much health breaks out more easily.
double Match::StrengthOnTheMat(int side) const
{
    const Fighter& fighter = InRing(side);
    const double left = double(fighter.health + fighter.shield) / fighter.maximum;
    for (const char* level : {"High", "Med", "Low"})
        if (left >= tables.Tunable(std::string(level) + "HealthDamageMultiplierThreshold", 0))
            return tables.Tunable("DamageMultiplier" + std::string(level) + "Health", 1);
    return 1;
}

// The order in which the game reckons, too, since it shows the result before the gem breaks.
int Match::DamageOf(int side, const Gem& gem, GemType color) const
{
    const Fighter &fighter = InRing(side), &other = InRing(1 - side);
    const GemEffect effect = modifiers.EffectFor(side, gem);
    if (!effect.hits) return 0;
    const BuffQuery query{.effect = BuffEffectType::GemDamage, .gem = color, .modifier = gem.modifier};
    double damage = std::max(1, fighter.buffs.Boost(fighter.gemDamage[color], query, other.buffs, m_advantage[size_t(side)]));
    const bool isPinned = pin && pin->side == side;
    if (isPinned) damage *= m_strengthOnTheMat;
    damage *= effect.times;
    for (const Lasting& boost : fighter.lasting)
        if (boost.kind == Lasting::Damage && Overlap(boost.color, color)) damage += damage * boost.amount / 100;
    if (isPinned) {
        const Buff *more = fighter.buffs.Find(BuffEffectType::KickoutDmgIncSelf),
                   *less = other.buffs.Find(BuffEffectType::KickoutDmgDecOpponent);
        const int percent = int((more ? more->value : 0) - (less ? less->value : 0));
        damage += (percent > 0 ? 1 : -1) * RoundHalfEven(damage * std::abs(percent) / 100);
    }
    if (const Buff* berserker = other.buffs.Find(BuffEffectType::Berserker)) damage *= 1 + berserker->value3;
    for (const MatchKind* kind : kinds)
        if (kind->damage) damage = kind->damage(*this, color, damage);
    return Saturate<int>(damage) + effect.moreDamage;
}

// ---- Blows

struct Match::Strike {
    int attacker, damage;
    const Move* move = nullptr; // none: gems
    int slot = 0, rounds = 0;
    BuffQuery query{.effect = BuffEffectType::GemDamage};
    bool isCritical = false, isDodged = false;
};

void Match::Hit(int side, const Blow& blow)
{
    if (blow.heals > 0) Heal(side, blow.heals);
    if (pin && pin->side == side) pin->Lower(*this, blow.damage);
    else if (!IsHeld(side) && !pin) { // whoever lies there already is not hit again
        Strike strike{.attacker = side, .damage = blow.damage, .rounds = blow.rounds};
        Land(strike);
    }
    if (blow.hurts > 0 && !pin) Lose(side, blow.hurts);
}

static AbilityType KindOf(const Move& move)
{
    int kind = move.isFinisher ? int(AbilityType::Finisher) : 0;
    if (move.script.routine == "GenericSubmission") kind |= int(AbilityType::Submission);
    return AbilityType(kind | (move.isDefensive ? int(AbilityType::Defensive) : 0));
}

bool Match::HitByMove(int side, const Move& move, int slot)
{
    if (move.damage <= 0 && !move.isFinisher) return true;
    const BuffQuery query{.effect = BuffEffectType::MoveEffectImprove, .gem = move.color, .move = KindOf(move)};
    Strike strike{.attacker = side,
        .damage = InRing(side).buffs.Boost(move.damage, query, InRing(1 - side).buffs), // the better class helps gems alone
        .move = &move,
        .slot = slot,
        .query = query};
    if (move.isFinisher) frame.Then(Steps::PlayPremove, side);
    Land(strike);
    return !strike.isDodged;
}

// Tells how much harder the blow would have been, whenever the defence is another one than before.
void Match::ShowDefence(const Strike& strike)
{
    const int side = strike.attacker;
    const Buffs &attack = InRing(side).buffs, &defence = InRing(1 - side).buffs;
    const int open = attack.Boost(100, strike.query, {}), guarded = attack.Boost(100, strike.query, defence);
    int& told = m_toldDefence[size_t(side)][strike.move ? 1 : 0];
    if (strike.damage <= 0 || guarded <= 0 || std::exchange(told, open - guarded) >= open - guarded) return;
    frame.With(strike.move ? Steps::ShowMoveDamageReduction : Steps::ShowGemDamageReductionStatus, side, strike.damage,
        int64_t(strike.damage) * open / guarded);
}

// One roll each. Who lies on the mat neither dodges nor aims.
void Match::Land(Strike& strike)
{
    const int side = strike.attacker, victim = 1 - side;
    Fighter &attacker = InRing(side), &target = InRing(victim);
    const bool isMove = strike.move;
    const auto with = [](const Fighter& fighter, int percent, BuffEffectType effect) {
        return percent + 100 * fighter.buffs.Total({.effect = effect});
    };
    if (!pin && !hold && strike.damage > 0) {
        strike.isDodged =
            dice.Chance("dodge", with(target, isMove ? target.dodgeMoveChance : target.dodgeGemChance, BuffEffectType::DodgeChance));
        strike.isCritical = dice.Chance("critical",
                                with(attacker, isMove ? attacker.critMoveChance : attacker.critGemChance, BuffEffectType::CritChance)) &&
                            !strike.isDodged;
    }
    if (strike.isDodged) strike.damage = 0;
    if (strike.isCritical)
        strike.damage += int(
            strike.damage * with(attacker, isMove ? attacker.critMoveDamage : attacker.critGemDamage, BuffEffectType::CritDamage) / 100);
    if (strike.isCritical) Trigger(side, EffectConditionType::OnCritical);
    if (strike.isDodged) Trigger(victim, EffectConditionType::OnDodge);

    ShowDefence(strike);
    const int before = strike.damage;
    if (Buff* cap = target.buffs.Find(BuffEffectType::DamageCaping); cap && strike.damage > cap->value && cap->value > 1) {
        strike.damage = int(cap->value);
        if (cap->isLimited) --cap->left;
        frame.With(Steps::ShowDamageCappingStatus, victim, cap->left, isMove ? 0 : strike.damage, isMove ? 0 : before,
            isMove ? strike.damage : 0, isMove ? before : 0);
    }
    const bool wasTired = target.health < Rules::kTired * target.maximum;
    const bool wearsDown = target.shieldGem == GemType::None;
    const int absorbed = wearsDown ? std::min(target.shield, strike.damage) : target.shield > 0 ? strike.damage : 0;
    if (wearsDown) target.shield -= absorbed;
    target.health = std::max(0, target.health - (strike.damage - absorbed));

    frame.Then(Steps::ShowHealthBarDamageText, victim, strike.damage, strike.isCritical, target.health);
    if (isMove) frame.With(Steps::PlaySSMoveAnimation, side, strike.slot, strike.damage, strike.isDodged, strike.isCritical);
    else frame.With(Steps::PlaySSAttackAnimation, side, strike.rounds, strike.damage, strike.isDodged, strike.isCritical);
    frame.Then(Steps::SetHP, victim, target.health, target.maximum);
    if (absorbed > 0 && !isAgainstBoss) {
        frame.With(Steps::SetShield, victim, target.shield, target.fullShield);
        frame.With(Steps::UpdateShieldProgressBar, victim, 1);
        frame.With(Steps::ShowShieldTriggeredMessage, victim, -absorbed);
    }
    Note(side, {.rule = BattleScoreRule::DamageDone, .count = strike.damage});
    Note(side, {.rule = BattleScoreRule::DamageThreshold, .count = strike.damage});
    if (!isMove && !strike.isDodged) DrainMeters(side);
    MoveMarker(victim, strike.damage, wasTired, isMove && strike.move->isFinisher && !strike.isDodged);
    Trigger(victim, EffectConditionType::OnHealthPct);

    Buff* thorns = target.buffs.Find(BuffEffectType::Thorns);
    if (const int reflected = thorns ? int(strike.damage * thorns->value) : 0; reflected > 0 && !pin) {
        if (thorns->isLimited && thorns->countsBy == BuffDurationType::Hit) --thorns->left;
        frame.With(Steps::ShowReflectDamageStatusMessage, victim, reflected, isMove ? 0 : reflected, isMove ? 0 : strike.damage,
            isMove ? reflected : 0, isMove ? strike.damage : 0, thorns->left);
        Lose(side, reflected);
    }
}

// A blow pushes the marker toward its victim. At the end of its way lies the mat.
void Match::MoveMarker(int victim, int damage, bool wasTired, bool pins)
{
    if (pin || hold) return;
    const Fighter& target = InRing(victim);
    if (isAgainstBoss) return victim == kOpponent && target.health == 0 ? End(kUser) : void();
    const Buffs& buffs = InRing(1 - victim).buffs;
    const double more = 1 + buffs.Total({.effect = BuffEffectType::PinBarModifier}) +
                        (wasTired ? buffs.Total({.effect = BuffEffectType::DangerPinBarModifier}) : 0);
    int steps = damage > 0 ? std::max(1, int(more * Rules::kNotchesPerHealth * damage / target.maximum)) : 0;
    if (wasTired) steps *= Rules::kTiredFactor;
    if (!hasMarker) steps = 0;
    if (target.health == 0 || (pins && hasMarker)) steps = Rules::kNotches;
    marker = std::clamp(marker + (victim == kUser ? -steps : steps), 0, Rules::kNotches);
    if (steps > 0) frame.With(Steps::PinMoveMeter, marker, 1);
    if (marker == (victim == kUser ? 0 : Rules::kNotches)) Pin::Start(*this, victim);
}

// ---- Health without a blow

// The pin's gauge shows it, too.
void Match::ShowHealth(int side)
{
    const Fighter& fighter = InRing(side);
    frame.Then(Steps::SetHP, side, fighter.health, fighter.maximum);
    if (pin && pin->side == side) frame.With(Steps::PinHPChange, side, fighter.health + fighter.shield);
}

void Match::Heal(int side, int health)
{
    Fighter& fighter = InRing(side);
    const int gained =
        std::min(fighter.maximum - fighter.health, fighter.buffs.Boost(health, {.effect = BuffEffectType::MoveHealImprove}, {}));
    if (gained <= 0) return;
    fighter.health += gained;
    Of(side).healed += gained;
    frame.Then(Steps::ShowHealthBarDamageText, side, -gained, 0, fighter.health);
    ShowHealth(side);
}

void Match::Lose(int side, int health)
{
    Fighter& fighter = InRing(side);
    fighter.health = std::max(0, fighter.health - health);
    frame.Then(Steps::ShowHealthBarDamageText, side, health, 0, fighter.health);
    ShowHealth(side);
    if (fighter.health == 0 && fighter.shield > 0) { // it holds off blows alone, and helps nobody to stand
        fighter.shield = 0;
        frame.With(Steps::SetShield, side, 0, fighter.fullShield);
        frame.With(Steps::UpdateShieldProgressBar, side, 1);
    }
    if (fighter.health == 0) MoveMarker(side, health, false, true);
}

void Match::Charge(int side, Move& move, int points)
{
    if (points > 0) points = InRing(side).buffs.Boost(points, {.effect = BuffEffectType::Charge, .gem = move.color}, {});
    const int filled = std::clamp(move.filled + points, 0, move.cost);
    if (move.frozenTurns > 0 || filled == move.filled) return;
    frame.With(Steps::FillAbilityMeter, side, move.id, filled - move.filled, 0, move.color);
    move.filled = filled;
}

// ---- What goes on for some turns

void Match::CountLastingEffects(int side)
{
    std::vector<Lasting>& effects = InRing(side).lasting;
    int bleeding = 0, healing = 0;
    for (Lasting& effect : effects) {
        if (effect.kind == Lasting::Stun) continue; // counted when it costs a turn
        if (effect.kind == Lasting::Bleed) bleeding += effect.amount;
        if (effect.kind == Lasting::Heal) healing += effect.amount;
        --effect.turns;
    }
    std::erase_if(effects, [](const Lasting& effect) { return effect.turns <= 0; });
    if (healing > 0) Heal(side, healing);
    if (bleeding > 0) {
        Note(1 - side, {.rule = BattleScoreRule::BleedTurn});
        Lose(side, bleeding);
    }
}

void Match::CountTriggeredBuffs(int bearer)
{
    for (Buff& buff : InRing(bearer).buffs)
        if (buff.isConditional && buff.timesTriggered > 0 && buff.turns > 0 && --buff.left <= 0) buff.timesTriggered = 0;
}

void Match::Note(int side, const Deed& deed)
{
    Fighter& other = InRing(1 - side);
    if (deed.rule == BattleScoreRule::GemDestroyed && other.shield > 0 && Overlap(other.shieldGem, deed.gem)) --other.shield;
    for (const MatchKind* kind : kinds)
        if (kind->happens) kind->happens(*this, side, deed);
}

// Something has happened for which some runes wait.
void Match::Trigger(int side, EffectConditionType what, GemType color, GemModifier modifier)
{
    using enum EffectConditionType;
    const Fighter& fighter = InRing(side);
    for (Buff& buff : InRing(side).buffs) {
        if (!buff.isConditional) continue;
        const bool isSame = buff.condition == what || (buff.condition == OnCritOrDodge && (what == OnCritical || what == OnDodge));
        if (!isSame) continue;
        const std::string wanted = buff.conditionValues.empty() ? "" : buff.conditionValues.front();
        if (what == OnHealthPct) {
            double percent = 0;
            TryParseNumber(wanted, percent);
            if (buff.timesTriggered > 0 || 100.0 * fighter.health > percent * fighter.maximum) continue;
        } else if (const auto type = Parse<GemType>(wanted); type && !Overlap(*type, color)) continue;
        else if (const auto kind = Parse<GemModifier>(wanted); kind && *kind != GemModifier::None && *kind != modifier) continue;
        if (buff.timesTriggered > 0 && buff.increase == 0 && buff.left == buff.turns) continue; // as fresh as it can be
        ++buff.timesTriggered;
        buff.left = buff.turns;
        frame.With(Steps::TriggerProcbaseEffect, buff.conditionId, buff.turns);
        frame.With(Steps::ShowBoostIconMessage_R41, buff.conditionId, side, buff.turns, 1, 1);
    }
}

} // namespace BattleServer
