#include "localserver/battle/BossScripts.h"

#include <algorithm>

namespace BattleServer {

namespace {

// A3 and A4 say how much, B2 for how many turns, B3 how often, B4 of what, B6 which modifier.
struct Use {
    BossBattle& battle;
    const std::string& move;
    const Record& script;

    int Base() const { return int(script.Number("A3")); }
    int More() const { return int(script.Number("A4")); }
    int Turns() const { return std::max(1, script.Int("B2", 1)); }
    int Count() const { return std::max(1, script.Int("B3", 1)); }
    template <class T>
    T Kind(T otherwise) const
    {
        return Parse(script.Text("B4"), otherwise);
    }
    BossDeed Tell(Steps step, std::string data) const
    {
        return {.tell = [step, data = std::move(data)](Frame& frame) { frame.Then(step, data); }};
    }
    std::string Lasting(int value, std::string_view buff) const
    {
        return std::to_string(value) + "," + std::to_string(Turns()) + "," + move + "," + std::string(buff);
    }
};

// The boss may be stronger for a while.
int Damage(const Use& use, int damage)
{
    for (const Lasting& boost : use.battle.Boss().lasting)
        if (boost.kind == Lasting::Damage) damage += damage * boost.amount / 100;
    return damage;
}

BossDeed Hit(const Use& use) { return {.damage = Damage(use, use.Base())}; }
BossDeed HitByTurns(const Use& use) { return {.damage = Damage(use, use.Base() + use.More() * use.battle.Round())}; }
BossDeed HitByGems(const Use& use)
{
    const auto wanted = use.Kind(GemType::Rainbow);
    const std::vector<Cell> gems = use.battle.OnBoard().board.CellsWhere([&](const Gem& gem) { return Overlap(wanted, gem.color); });
    return {.damage = Damage(use, use.Base() + use.More() * int(gems.size()))};
}
BossDeed HitByMeters(const Use& use)
{
    int points = 0;
    for (const Move& move : use.battle.User().moves) points += move.filled;
    return {.damage = Damage(use, use.Base() + use.More() * points)};
}

BossDeed Heal(const Use& use)
{
    Fighter& boss = use.battle.Boss();
    boss.health = std::min(boss.maximum, boss.health + use.Base());
    return use.Tell(Steps::UpdateHP, "1," + std::to_string(boss.health) + "," + std::to_string(boss.maximum));
}

BossDeed Shield(const Use& use)
{
    Fighter& boss = use.battle.Boss();
    boss.shield = boss.fullShield = use.Base();
    const std::string size = std::to_string(use.Base());
    return use.Tell(Steps::SetBossShield, size + "," + size + ",0,0," + std::to_string(use.Turns()) + ",1," + use.script.Text("ID"));
}

BossDeed Freeze(const Use& use)
{
    std::vector<Move>& moves = use.battle.User().moves;
    std::vector<std::string> frozen;
    for (Move& move : moves) {
        if (int(frozen.size()) >= use.Count() || move.frozenTurns > 0) continue;
        move.frozenTurns = use.Turns();
        frozen.push_back(move.id + "," + std::to_string(use.Turns()) + "," + use.move);
    }
    return {.tell = [frozen](Frame& frame) {
        frame.Next();
        for (const std::string& data : frozen) frame.With(Steps::SetFreezeMove, data);
    }};
}

BossDeed MakeDearer(const Use& use)
{
    std::vector<std::string> moves;
    for (Move& move : use.battle.User().moves) {
        move.cost += use.Base() - std::exchange(move.dearerBy, use.Base());
        move.dearerTurns = use.Turns();
        moves.push_back(use.script.Text("ID") + "," + move.id + "," + std::to_string(use.Base()) + ",0," + std::to_string(use.Turns()) +
                        "," + use.move);
    }
    return {.tell = [moves](Frame& frame) {
        frame.Next();
        for (const std::string& data : moves) frame.With(Steps::SetBossDebuffMP, data);
    }};
}

BossDeed Weaken(const Use& use)
{
    use.battle.User().lasting.push_back({Lasting::Damage, -use.Base(), use.Turns(), use.Kind(GemType::Rainbow)});
    return use.Tell(Steps::SetBossDebuffStats_GemDmg, use.Lasting(use.Base(), use.script.Text("ID")));
}
BossDeed GrowStronger(const Use& use)
{
    use.battle.Boss().lasting.push_back({Lasting::Damage, use.Base(), use.Turns() + 1});
    return use.Tell(Steps::SetBossBuffStats, use.Lasting(use.Base(), use.script.Text("ID")));
}
BossDeed Cap(const Use& use)
{
    Buff cap{.id = use.script.Text("ID"), .meaning = {BuffEffectType::DamageCaping}, .value = double(use.Base())};
    cap.isLimited = true;
    cap.left = use.Count();
    use.battle.Boss().buffs.push_back(cap);
    return use.Tell(Steps::SetPlayerDamageLimiter, use.Lasting(use.Base(), cap.id));
}

BossDeed ModifyGems(const Use& use)
{
    Match& match = use.battle.OnBoard();
    std::vector<Cell> cells = match.board.CellsWhere([](const Gem& gem) { return gem.modifier == GemModifier::None && !gem.isFrozen; });
    match.dice.fight.Shuffle(cells);
    match.frame.Next();
    for (size_t i = 0; i < cells.size() && int(i) < use.Count(); ++i)
        match.Modify(cells[i], Parse(use.script.Text("B6"), GemModifier::Injured), std::max(1, use.Base()), kOpponent, nullptr);
    return {};
}

struct BossScript {
    std::string_view type;
    BossDeed (*perform)(const Use& use);
};
constexpr BossScript kBossScripts[] = {
    {"DealDamage", Hit},
    {"DealDamageBasedOnTurns", HitByTurns},
    {"DealDamageBasedOnGems", HitByGems},
    {"DealDamageBasedOnMP", HitByMeters},
    {"HealSelf", Heal},
    {"FreezesMoves", Freeze},
    {"Shield", Shield},
    {"IncreaseMPCost", MakeDearer},
    {"DebuffsStatsTargetedGem", Weaken},
    {"DamageLimiter", Cap},
    {"BuffsStatsTargetedGem", GrowStronger},
    {"ModGemsAllGemBoards", ModifyGems},
};

} // namespace

BossDeed PerformBossMove(BossBattle& battle, const std::string& move, const Record& script)
{
    const std::string type = script.Text("A0");
    for (const BossScript& row : kBossScripts)
        if (row.type == type) return row.perform({battle, move, script});
    return {};
}

} // namespace BattleServer
