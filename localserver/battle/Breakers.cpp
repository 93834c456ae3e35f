// BossBattle: the special moves against the boss. All take the same share of its health, and each kind does something more.
#include "engine/core/Json.h"
#include "localserver/battle/BossBattle.h"

#include <algorithm>

namespace BattleServer {

BossBattle::Breaker BossBattle::ReadBreaker(const Record& lineUp) const
{
    const std::string id = lineUp.Text("BBID");
    const std::vector<Value> scripts = m_match.tables.Find("BossBreaker", id).List("G");
    const size_t level = size_t(std::clamp(lineUp.Int("BBLV", 1), 1, std::max(1, int(scripts.size()))));
    if (scripts.empty()) return {};
    const Record script = m_match.tables.Find("BossBreakerTriggerScript", scripts[level - 1].Text());
    return {.id = id, .deed = script.Text("A0"), .amount = script.Int("B0"), .turns = script.Int("C1", 1), .seconds = script.Int("A2")};
}

// ---- Charging

Value BossBattle::BeginCharge(Breaker& breaker, int64_t now)
{
    breaker.ready = now + breaker.seconds;
    breaker.isToldReady = false;
    return ValueMap{{"progress", 0}, {"startTime", now}, {"speed", 1}};
}

Frame BossBattle::TellCharges(int64_t now)
{
    const Value charges = ValueMap{};
    const auto tell = [&](const std::string& player, Breaker& breaker) {
        if (breaker.id.empty()) return;
        if (breaker.ready == 0) charges.Set(player, BeginCharge(breaker, now));
        if (!breaker.IsReady(now) || std::exchange(breaker.isToldReady, true)) return;
        charges.Set(player, ValueMap{{"progress", 100}});
    };
    tell(m_player, m_breaker);
    for (Teammate& one : m_teammates) tell(one.id, one.breaker);
    Frame frame(UserActions::UpdateBossBattleUI);
    if (charges.size() > 0) frame.Then(Steps::UpdateTeammateBBState, Json::Write(charges));
    return frame;
}

// ---- Using one

enum class Light { Buff, Debuff, Heal }; // that flies to whom it helps
static constexpr int kFury = 1;          // the number of that effect
static constexpr const char* kFuryBuff = "Gem_Dmg_Perc";

int BossBattle::Use(Breaker& breaker, const std::string& user, int64_t now, Frame& frame)
{
    frame.Then(Steps::OnUseBossBreaker, breaker.id, user);
    frame.Then(Steps::UpdateTeammateBBState, Json::Write(ValueMap{{user, BeginCharge(breaker, now)}}));
    int damage = int(Rules::kShareOfBreaker * Boss().maximum);
    if (breaker.deed == "HealTeam") {
        HealTeam(breaker.amount, user, breaker, frame);
    } else if (breaker.deed == "Fury") {
        SetFury(breaker.amount, breaker.turns);
        frame.Then(Steps::OnApplyBossBreakerEffect, breaker.id, user, kUser, m_player, kFury, m_furyTurns, Light::Buff);
        frame.Then(Steps::AddBossBreakerBuff, kFury, kUser, kFuryBuff, m_fury);
    } else if (breaker.deed == "Together") { // all others strike along
        const Value blows = ValueMap{};
        for (const Teammate& one : m_teammates) {
            if (one.health == 0 || one.id == user) continue;
            blows.Set(one.id, BlowOf(one));
            damage += BlowOf(one);
        }
        frame.Then(Steps::ShowBBRageVFX, Json::Write(blows));
    } else if (breaker.deed == "MoreTime") { // and no move stays frozen
        m_stageEnd += breaker.amount;
        frame.Then(Steps::ShowBBExtraTimeVFX, user);
        frame.Then(Steps::ModifyPlayerActionBarTimer, m_stageEnd - PlayersSeconds(), m_stageEnd, 0);
        for (Move& move : User().moves) {
            if (std::exchange(move.frozenTurns, 0) == 0) continue;
            frame.Then(Steps::ShowBBUnFreezeMoveVFX, user, m_player);
            frame.Then(Steps::RemoveFreezeMove, move.id, 0, "");
        }
    }
    return damage;
}

// Nobody who is beaten comes back by it.
void BossBattle::HealTeam(int percent, const std::string& healer, const Breaker& breaker, Frame& frame)
{
    const auto heal = [&](const std::string& player, int& health, int maximum) {
        if (health == 0) return false;
        health = std::min(maximum, health + maximum * percent / 100);
        frame.Then(Steps::OnApplyBossBreakerEffect, breaker.id, healer, kUser, player, 0, 0, Light::Heal);
        return true;
    };
    for (Teammate& one : m_teammates)
        if (heal(one.id, one.health, one.maximum)) frame.Then(Steps::OnTeammateResurrect, one.id, one.health, one.maximum);
    if (heal(m_player, User().health, User().maximum)) frame.Then(Steps::UpdatePlayerHP, kUser, User().health, User().maximum);
}

// All players hit harder by so many percent.
void BossBattle::SetFury(int percent, int turns)
{
    m_fury = percent;
    m_furyTurns = turns;
    Buffs& buffs = User().buffs;
    std::erase_if(buffs, [](const Buff& buff) { return buff.id == kFuryBuff; });
    if (turns > 0) buffs.push_back({.id = kFuryBuff, .meaning = MeaningOf(kFuryBuff), .value = percent / 100.0});
}

void BossBattle::CountFury()
{
    if (m_furyTurns == 0) return;
    SetFury(m_furyTurns > 1 ? m_fury : 0, m_furyTurns - 1);
    m_match.frame.Then(Steps::UpdateBossBreakerBuffDuration, 0, kFury, kUser, m_furyTurns);
    if (m_furyTurns == 0) m_match.frame.Then(Steps::GetBossBreakerBuff);
}

} // namespace BattleServer
