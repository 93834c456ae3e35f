// BossBattle: the special moves against the boss. All take the same share of its health, and each kind does something more.
#include "engine/core/Json.h"
#include "localserver/battle/BossBattle.h"

#include <algorithm>

namespace BattleServer {

// A place in m_setup.breakers wins over the line-up's own BBID. The level picks one script of the
// list "G", counted from 1, so a BBLV of 7 with five scripts reads the fifth. Without scripts the
// result has an empty id, and ForEachBreaker passes it over.
BossBattle::Breaker BossBattle::ReadBreaker(const Record& lineUp, size_t place) const
{
    const std::string id = place < m_setup.breakers.size() ? m_setup.breakers[place] : lineUp.Text("BBID");
    const std::vector<Value> scripts = m_match.tables.Find("BossBreaker", id).List("G");
    // The inner max keeps the upper bound at 1 for an empty list, since std::clamp needs bounds in
    // order; the return for that case comes only after.
    const size_t level = size_t(std::clamp(lineUp.Int("BBLV", 1), 1, std::max(1, int(scripts.size()))));
    if (scripts.empty()) return {};
    const Record script = m_match.tables.Find("BossBreakerTriggerScript", scripts[level - 1].Text());
    // At least one second, because ChargeBreakers divides by it. The deed is the text that Use
    // compares, and what the amount means depends on it.
    return {.id = id,
        .deed = script.Text("A0"),
        .amount = script.Int("B0"),
        .turns = script.Int("C1", 1),
        .seconds = std::max(1, script.Int("A2")),
        .charge = m_setup.hasFullMeters ? 1.0 : 0.0};
}

// The user's comes first, then the teammates' in their order. Visitors get the breaker itself, so
// what they change stays.
void BossBattle::ForEachBreaker(const std::function<void(const std::string& player, Breaker& breaker)>& visit)
{
    if (!m_breaker.id.empty()) visit(m_player, m_breaker);
    for (Teammate& one : m_teammates)
        if (!one.breaker.id.empty()) visit(one.id, one.breaker);
}

// ---- Charging

void BossBattle::TellCharge(const std::string& player, const Breaker& breaker)
{
    // A slowness of 25 gives a speed of 0.75. ChargeBreakers must use the same formula, or the
    // meter shown drifts from the one counted here.
    const double speed = (100 - m_slowness) / 100.0;
    // Zero is compared exactly, which works because Use sets exactly 0: that starts a new run from
    // m_now. A charge in between is sent as a whole percentage cut down, 0.456 as 45.
    const Value told = breaker.IsReady()       ? ValueMap{{"progress", 100}}
                       : breaker.charge == 0.0 ? ValueMap{{"progress", 0}, {"startTime", m_now}, {"speed", speed}}
                                               : ValueMap{{"syncProgress", int(100 * breaker.charge)}, {"speed", speed}};
    m_aside.Then(Steps::UpdateTeammateBBState, Json::Write(ValueMap{{player, told}}));
}

// Once a second.
void BossBattle::ChargeBreakers()
{
    // The first pass over a breaker only announces it and adds nothing. Later ones add the
    // second's share: with 20 seconds and a slowness of 50, that is 0.5 / 20 = 0.025.
    ForEachBreaker([this](const std::string& player, Breaker& breaker) {
        if (!std::exchange(breaker.hasBegun, true)) TellCharge(player, breaker);
        else if (!breaker.IsReady()) breaker.charge = std::min(1.0, breaker.charge + (100 - m_slowness) / 100.0 / breaker.seconds);
        if (!breaker.IsReady()) return;
        // Counts the calls for which it has been ready, the one that filled it included; Use sets
        // it back to 0.
        ++breaker.readySince;
        if (!std::exchange(breaker.isToldReady, true)) TellCharge(player, breaker);
    });
}

// Running meters have to be told again, since their speed was sent with the last message. Ready
// ones no longer move.
void BossBattle::SlowBreakers(int percent)
{
    // The exchange stores the new percentage before TellCharge reads it, and an unchanged one
    // sends nothing.
    if (std::exchange(m_slowness, percent) == percent) return;
    ForEachBreaker([this](const std::string& player, const Breaker& breaker) {
        if (!breaker.IsReady()) TellCharge(player, breaker);
    });
}

// ---- Using one

namespace {
enum class Light { Buff, Debuff, Heal }; // that flies to whom it helps or hurts
// These numbers name an effect in the steps of Use, in EffectsAsText and in CountEffects, so all
// three must agree.
enum EffectNumber { kFury = 1, kChill = 2 };
constexpr const char *kFuryBuff = "Gem_Dmg_Perc", *kChillBuff = "Move_Dmg_Perc";
}

// Returns the damage and leaves it to the caller to take it from the boss. A deed that matches
// none of the texts still does the common share.
int BossBattle::Use(Breaker& breaker, const std::string& user)
{
    m_aside.Then(Steps::OnUseBossBreaker, breaker.id, user);
    ++breaker.uses;
    // Emptied before TellCharge, which then reports a fresh start at m_now. hasBegun stays set, so
    // the next call of ChargeBreakers already adds to it.
    breaker.charge = 0;
    breaker.readySince = 0;
    breaker.isToldReady = breaker.isAskedFor = false;
    TellCharge(user, breaker);
    // Of the boss's maximum, not of what it has left, so the blow is as strong late in the fight
    // as early; fractions are dropped.
    const int damage = int(Rules::kShareOfBreaker * Boss().maximum);
    const std::string& deed = breaker.deed;
    if (deed == "Together") return damage + StrikeTogether(user);
    if (deed == "HealTeam") HealTeam(breaker, user);
    if (deed == "MoreTime") GiveTime(breaker, user);
    if (deed == "SpeedUp") SpeedUp(breaker, user);
    if (deed == "Cleanse") Cleanse(breaker, user);
    if (deed == "TearShield" && Boss().shield > 0) {
        Boss().shield = 0;
        m_aside.Then(Steps::ShowBBDispelShieldVFX, user);
        TellShield(m_aside, Steps::SubStep_SetBossShield);
    }
    if (deed == "Fury") {
        // SetEffect replaces the user's buff before the strength is told below.
        SetEffect(m_fury, kUser, breaker.amount, breaker.turns);
        m_aside.Then(Steps::OnApplyBossBreakerEffect, breaker.id, user, kUser, m_player, kFury, breaker.turns, Light::Buff);
        m_aside.Then(Steps::AddBossBreakerBuff, kFury, kUser, kFuryBuff, breaker.amount);
        m_match.TellStrength(m_aside);
    }
    if (deed == "Chill") {
        SetEffect(m_chill, kOpponent, breaker.amount, breaker.turns);
        m_aside.Then(Steps::OnApplyBossBreakerEffect, breaker.id, user, kOpponent, "", kChill, breaker.turns, Light::Debuff);
        // Negative, since it takes from the opponent's damage; EffectsAsText writes it with the
        // same sign.
        m_aside.Then(Steps::AddBossBreakerBuff, kChill, kOpponent, kChillBuff, -breaker.amount);
    }
    return damage;
}

// All others strike along.
int BossBattle::StrikeTogether(const std::string& caller)
{
    const Value blows = ValueMap{};
    int damage = 0;
    for (const Teammate& one : m_teammates) {
        // The caller is left out because Use already counts his share.
        if (!one.CanAct() || one.id == caller) continue;
        blows.Set(one.id, BlowOf(one));
        damage += BlowOf(one);
    }
    m_aside.Then(Steps::ShowBBRageVFX, Json::Write(blows));
    return damage;
}

// Nobody who is beaten comes back by it. What the user does not need protects him.
void BossBattle::HealTeam(const Breaker& breaker, const std::string& healer)
{
    const auto light = [&](const std::string& player) {
        m_aside.Then(Steps::OnApplyBossBreakerEffect, breaker.id, healer, kUser, player, 0, 0, Light::Heal);
    };
    for (Teammate& one : m_teammates) {
        if (one.health == 0) continue;
        // Whole-number division drops the rest: 15 percent of 250 is 37.
        one.health = std::min(one.maximum, one.health + one.maximum * breaker.amount / 100);
        light(one.id);
        // This step carries the new health of teammates who were still standing, too.
        m_aside.Then(Steps::OnTeammateResurrect, one.id, one.health, one.maximum);
    }
    Fighter& user = User();
    if (user.health == 0) return;
    // With 900 of 1000 health and an amount of 25, gained is 250 and healed 100; the other 150
    // become shield.
    const int gained = user.maximum * breaker.amount / 100, healed = std::min(gained, user.maximum - user.health);
    light(m_player);
    if (healed > 0) {
        user.health += healed;
        // Healing is sent as negative damage.
        m_aside.Then(Steps::Sub_ShowHealthBarDamageText, kUser, -healed, 0, user.health);
        m_aside.Then(Steps::SetBossResurrectHP, kUser, user.health, user.maximum);
    }
    if (healed == gained) return;
    user.shield += gained - healed;
    // The full mark rises with the shield, so the bar is never more than full.
    user.fullShield = std::max(user.fullShield, user.shield);
    m_match.frame.Then(Steps::SetShield, kUser, user.shield, user.fullShield);
    m_match.frame.Then(Steps::UpdateShieldProgressBar, kUser, 1);
}

// And no move stays frozen.
void BossBattle::GiveTime(const Breaker& breaker, const std::string& giver)
{
    // Only the players' stage has time to give; in another one the ice still melts below.
    if (m_stage == Stage::Players) {
        m_stageEnd += breaker.amount;
        m_aside.Then(Steps::ShowBBExtraTimeVFX, giver);
        m_aside.Then(Steps::ModifyPlayerActionBarTimer, m_stageEnd - PlayersSeconds(), m_stageEnd, 0);
    }
    const auto isIce = [](const Spell& spell) { return spell.step == Steps::SetFreezeMove; };
    // Shown once, however many moves are frozen.
    if (std::ranges::any_of(m_spells, isIce)) m_aside.Then(Steps::ShowBBUnFreezeMoveVFX, giver, m_player);
    for (const Spell& spell : m_spells) {
        if (!isIce(spell)) continue;
        spell.end();
        m_aside.Then(Steps::RemoveFreezeMove, spell.data(0));
    }
    // Erased after the loop, because erasing within it would invalidate its iterators.
    std::erase_if(m_spells, isIce);
}

void BossBattle::SpeedUp(const Breaker& breaker, const std::string& giver)
{
    // An amount of 30 lifts a charge of 0.5 to 0.8 and one of 0.8 to 1. The giver's own, just
    // emptied by Use, gets nothing.
    ForEachBreaker([&](const std::string& player, Breaker& other) {
        if (player == giver || other.IsReady()) return;
        other.charge = std::min(1.0, other.charge + breaker.amount / 100.0);
        m_aside.Then(Steps::ShowBBSpeedUpVFX, giver, player);
        TellCharge(player, other);
        // TellCharge has just reported a full meter, so ChargeBreakers need not do it again.
        other.isToldReady = other.IsReady();
    });
}

// What strengthens the boss goes, and what weakens the players; for some turns, new weakness takes less from them.
void BossBattle::Cleanse(const Breaker& breaker, const std::string& cleaner)
{
    bool isFirst = true;
    for (const Spell& spell : m_spells) {
        // Four fields joined by commas: who cleanses, the user, the side that the spell is on, and
        // the spell's id.
        const std::string light = cleaner + "," + m_player + "," + std::to_string(spell.IsOfBoss() ? kOpponent : kUser) + "," + spell.id;
        spell.end();
        if (spell.IsOfBoss()) {
            m_aside.Then(Steps::Sub_BBRemoveStatsBuff, Json::Write(ValueList{light, spell.data(0)}));
            continue;
        }
        m_aside.Then(Steps::ShowBBDispelBuffVFX, light);
        // One wait is enough for all the steps that follow it in this lane. The boss's spells go
        // through m_aside and do not wait.
        if (std::exchange(isFirst, false)) m_match.frame.Then(Steps::Delay, "1.5"); // until the lights have landed
        m_match.frame.Then(spell.step, spell.data(0));
    }
    m_spells.clear();
    // Overwrites what is left of an earlier one instead of adding to it. CountEffects ends it.
    m_thickSkin = breaker.amount;
    m_skinTurns = breaker.turns;
    m_aside.Then(Steps::Sub_UpdateBBReduceDebuffEffect, kUser, m_thickSkin);
}

// ---- What lasts

void BossBattle::SetEffect(Effect& effect, int side, int percent, int turns)
{
    // With no turns left the percentage goes to 0 too.
    effect = {turns > 0 ? percent : 0, turns};
    // The opponent's effect lives only in `effect`; the user's also needs an entry among his
    // buffs.
    if (side != kUser) return;
    Buffs& buffs = User().buffs;
    // Taking the old one out first lets a second use replace it instead of adding up.
    std::erase_if(buffs, [](const Buff& buff) { return buff.id == kFuryBuff; });
    if (turns > 0) buffs.push_back({.id = kFuryBuff, .meaning = MeaningOf(kFuryBuff), .value = percent / 100.0});
}

std::string BossBattle::EffectsAsText() const
{
    // Effects that have ended are left out, so the text is empty when none lasts. Fields are split
    // by commas, effects by semicolons.
    std::string text;
    const auto add = [&](const Effect& effect, int number, int side, const char* buff, int percent) {
        if (effect.turns == 0) return;
        text +=
            (text.empty() ? "" : ";") + std::to_string(number) + "," + std::to_string(side) + "," + buff + "," + std::to_string(percent);
    };
    add(m_fury, kFury, kUser, kFuryBuff, m_fury.percent);
    add(m_chill, kChill, kOpponent, kChillBuff, -m_chill.percent);
    return text;
}

// When the players' turn begins. What helps them counts in the first lane, what hurts the boss in the other.
void BossBattle::CountEffects()
{
    // Setting the effect again with one turn less also renews the buff, and at 0 removes it. Two
    // turns thus last until the second call.
    if (m_fury.turns > 0) {
        SetEffect(m_fury, kUser, m_fury.percent, m_fury.turns - 1);
        m_match.frame.Then(Steps::UpdateBossBreakerBuffDuration, 0, kFury, kUser, m_fury.turns);
        if (m_fury.turns == 0) m_match.frame.Then(Steps::GetBossBreakerBuff, EffectsAsText());
    }
    if (m_chill.turns > 0) {
        SetEffect(m_chill, kOpponent, m_chill.percent, m_chill.turns - 1);
        m_aside.Then(Steps::Sub_UpdateBossBreakerBuffDuration, 0, kChill, kOpponent, m_chill.turns);
        if (m_chill.turns == 0) m_match.frame.Then(Steps::GetBossBreakerBuff, EffectsAsText());
    }
    // Counts down only while something is left, so it stops at 0 and the end is told once.
    if (m_skinTurns > 0 && --m_skinTurns == 0) {
        m_thickSkin = 0;
        m_match.frame.Then(Steps::UpdateBBReduceDebuffEffect, kUser, m_thickSkin);
    }
}

} // namespace BattleServer
