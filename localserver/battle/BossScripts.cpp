/*
 * Turns the script row of a boss's move into damage and side effects. The type in column A0 picks
 * a row of one table, and that row names either a function that works out the blow or one that
 * carries out an effect. Working out a blow only reads the battle, so it can be asked for before
 * the move is made, while effects write into the fighters, the board and the frame. An effect that
 * lasts tells the game at once and lays a spell whose closure later takes the change back. Boosts
 * laid on the boss in this way are added up in the blows that follow.
 */
#include "localserver/battle/BossScripts.h"

#include <algorithm>

namespace BattleServer {

namespace {

// A3 is the blow and A4 what grows in it, or percent; B2 for how many turns, B3 how much or how often, B4 gems of which colour, B5 whether
// in percent, B6 what, B7 by which prop.
struct Use {
    // These are references that hold only for the call, so whatever a spell keeps for later turns
    // has to be copied out of them.
    BossBattle& battle;
    const std::string& move;
    const Record& script;

    int Base() const { return int(script.Number("A3")); }
    int More() const { return int(script.Number("A4")); }
    int Turns() const { return std::max(1, script.Int("B2", 1)); }
    int Amount() const { return std::max(1, script.Int("B3", 1)); }
    GemType Color() const { return Parse(script.Text("B4"), GemType::Rainbow); }
    std::string Id() const { return script.Text("ID"); }
    Frame& Screen() const { return battle.OnBoard().frame; }

    // "value,turns,boss's move,id"
    void Lay(Steps step, int value, std::function<void()> end) const
    {
        // Captured by value, because the spell calls it on later turns, when this Use is gone;
        // only the number of turns changes from one call to the next.
        const auto tell = [value, move = move, id = Id()](
                              int turns) { return std::to_string(value) + "," + std::to_string(turns) + "," + move + "," + id; };
        Screen().Then(step, tell(Turns()));
        battle.Lay({.id = Id(), .step = step, .data = tell, .turns = Turns(), .end = std::move(end)});
    }
};

// ---- Blows

int Hit(const Use& use) { return use.Base(); }
int HitByTurns(const Use& use)
{
    // With B2 below 1 the growth has no limit, otherwise it stops after B2 rounds. In round 5 with
    // B2 3, A3 100 and A4 10, more is 30: a Flat script hits for 130, any other takes 30 percent
    // of the user's maximum, so 700 at a maximum of 2000.
    const int turns = use.script.Int("B2") < 1 ? use.battle.Round() : std::min(use.battle.Round(), use.Turns()), more = turns * use.More();
    return use.Base() + (use.script.Text("B5") == "Flat" ? more : more * use.battle.User().maximum / 100);
}
int HitByGems(const Use& use)
{
    const std::vector<Cell> gems = use.battle.OnBoard().board.CellsWhere([&](const Gem& gem) { return Overlap(use.Color(), gem.color); });
    return use.Base() + use.More() * int(gems.size());
}
int HitByMeters(const Use& use)
{
    // Points are summed over all of the user's moves, so spending a full one before the boss
    // strikes softens the blow. With A3 50, A4 5 and 12 points filled it is 110.
    int points = 0;
    for (const Move& move : use.battle.User().moves) points += move.filled;
    return use.Base() + use.More() * points;
}

// ---- For the boss

void Heal(const Use& use) { use.battle.OnBoard().Heal(kOpponent, use.Base()); }
void RaiseShield(const Use& use)
{
    // A colour in B4 makes it a shield that gems wear down; an empty B4 makes one that takes
    // damage, and then the colour is None.
    const bool isByGems = !use.script.Text("B4").empty();
    use.battle.RaiseShield(use.Id(), use.Amount(), isByGems ? use.Color() : GemType::None, isByGems, use.Turns());
}
void GrowStronger(const Use& use)
{
    std::vector<Lasting>& effects = use.battle.Boss().lasting;
    use.Lay(Steps::SetBossBuffStats, use.Amount(), [&effects, amount = use.Amount()] {
        // Boosts carry no id, so one entry of the same amount is taken out, and just one: two
        // spells of equal strength must each remove their own share.
        const auto found =
            std::ranges::find_if(effects, [&](const Lasting& effect) { return effect.kind == Lasting::Damage && effect.amount == amount; });
        if (found != effects.end()) effects.erase(found);
    });
    // The entry's own count is set far beyond the spell's, so that the closure above decides when
    // the boost ends.
    constexpr int kUntilItEnds = 1000; // turns
    effects.push_back({Lasting::Damage, use.Amount(), kUntilItEnds});
}
void LimitDamage(const Use& use)
{
    Buffs& buffs = use.battle.Boss().buffs;
    // The closure erases by id, so the buff is added only after Lay: were it there already, ending
    // an earlier spell of the same id would take the new limit away too.
    use.Lay(Steps::SetPlayerDamageLimiter, use.Amount(),
        [&buffs, id = use.Id()] { std::erase_if(buffs, [&](const Buff& buff) { return buff.id == id; }); });
    buffs.push_back({.id = use.Id(), .meaning = {BuffEffectType::DamageCaping}, .value = double(use.Amount())});
}

// ---- Against the players

void Freeze(const Use& use)
{
    int left = use.Amount();
    for (Move& move : use.battle.User().moves) {
        // The order of the two tests matters: a move that is already frozen is skipped without
        // using up the count. With B3 2 and the first of four moves frozen, the second and third
        // freeze and the fourth stays free.
        if (move.frozenTurns > 0 || left-- <= 0) continue;
        move.frozenTurns = use.Turns();
        const auto tell = [id = move.id, cause = use.move](int turns) { return id + "," + std::to_string(turns) + "," + cause; };
        use.Screen().Then(Steps::SetFreezeMove, tell(use.Turns()));
        // The closure holds a reference to the move itself, so the user's list of moves must not
        // be rebuilt while the spell lasts.
        use.battle.Lay(
            {.id = use.move, .step = Steps::SetFreezeMove, .data = tell, .turns = use.Turns(), .end = [&move] { move.frozenTurns = 0; }});
    }
}

void MakeDearer(const Use& use)
{
    // Thick skin can lower the surcharge but not remove it: 3 at 50 percent becomes 1, and 1 would
    // round down to 0 but is kept at 1.
    const int more = std::max(1, use.battle.Weakened(use.Amount()));
    for (Move& move : use.battle.User().moves) {
        const auto tell = [script = use.Id(), id = move.id, more, cause = use.move](int turns) {
            return script + "," + id + "," + std::to_string(more) + ",1," + std::to_string(turns) + "," + cause;
        };
        use.Screen().Then(Steps::SetBossDebuffMP, tell(use.Turns()));
        // The move's id is part of the spell's, which keeps the spells of the different moves
        // apart. The closure subtracts the very amount that was added, even if the thick skin has
        // changed since.
        use.battle.Lay(
            {.id = use.Id() + "_" + move.id, .step = Steps::SetBossDebuffMP, .data = tell, .turns = use.Turns(), .end = [&move, more] {
                 move.cost -= more;
             }});
        move.cost += more;
    }
}

// Its health, its gems or its moves.
void Weaken(const Use& use)
{
    Fighter& user = use.battle.User();
    const std::string what = use.script.Text("B6");
    const int percent = use.battle.Weakened(use.More());
    if (what == "MaxHp") {
        // Kept in points, not percent, so that the end gives back exactly what was taken. A
        // maximum of 2000 weakened by 20 percent loses 400; health of 1800 is cut to 1600 and
        // stays there when the maximum returns to 2000.
        const int lost = user.maximum * percent / 100;
        use.Lay(Steps::SetBossDebuffStats_MaxHp, percent, [&user, lost] { user.maximum += lost; });
        user.maximum -= lost;
        user.health = std::min(user.health, user.maximum);
        return use.Screen().Then(Steps::UpdateHP, kUser, user.health, user.maximum);
    }
    // Any B6 other than MaxHp and MoveDmg weakens the gems. The percent becomes a negative
    // fraction, 25 giving -0.25.
    const bool isMoves = what == "MoveDmg";
    use.Lay(isMoves ? Steps::SetBossDebuffStats_MoveDmg : Steps::SetBossDebuffStats_GemDmg, percent,
        [&user, id = use.Id()] { std::erase_if(user.buffs, [&](const Buff& buff) { return buff.id == id; }); });
    user.buffs.push_back(
        {.id = use.Id(), .meaning = MeaningOf(isMoves ? "Move_Dmg_Perc" : "Gem_Dmg_Perc"), .gem = use.Color(), .value = -percent / 100.0});
}

void SlowDown(const Use& use) { use.battle.SlowBreakers(use.More()); }

// The prop that makes them stands among what the boss has brought along.
void ModifyGems(const Use& use)
{
    Match& match = use.battle.OnBoard();
    const std::string prop = use.script.Text("B7");
    const Move move{.id = match.tables.Find("BossModGems", prop).Text("AbilityID")};
    if (!move.id.empty()) match.frame.Then(Steps::SetBossConsumable, prop);
    // Gems that are frozen or already modified are left out; the rest are shuffled, so that the
    // first B3 of them are a random choice. With fewer candidates than B3 all of them are changed.
    std::vector<Cell> cells = match.board.CellsWhere([](const Gem& gem) { return gem.modifier == GemModifier::None && !gem.isFrozen; });
    match.dice.fight.Shuffle(cells);
    match.frame.Next();
    for (size_t i = 0; i < cells.size() && int(i) < use.Amount(); ++i)
        match.Modify(cells[i], Parse(use.script.Text("B6"), GemModifier::Injured), 1, kOpponent, move.id.empty() ? nullptr : &move);
}

// A null damage means that the move costs no health, a null effect that nothing follows the blow.
// A new kind of script needs only its function and a row in the table.
struct BossScript {
    std::string_view type;
    int (*damage)(const Use& use);
    void (*effect)(const Use& use) = nullptr;
    bool growsWithPlayers = false;
};
constexpr BossScript kBossScripts[] = {
    {"DealDamage", Hit},
    {"DealDamageBasedOnTurns", HitByTurns},
    {"DealDamageBasedOnGems", HitByGems, nullptr, true},
    {"DealDamageBasedOnMP", HitByMeters, nullptr, true},
    {"HealSelf", nullptr, Heal},
    {"FreezesMoves", nullptr, Freeze},
    {"Shield", nullptr, RaiseShield},
    {"IncreaseMPCost", nullptr, MakeDearer},
    {"DebuffsStatsTargetedGem", nullptr, Weaken},
    {"DamageLimiter", nullptr, LimitDamage},
    {"SlowBossbreakerTimer", nullptr, SlowDown},
    {"BuffsStatsTargetedGem", nullptr, GrowStronger},
    {"ModGemsAllGemBoards", nullptr, ModifyGems},
};

// Gives nullptr for a type that the table lacks; the callers then take it for no damage, no growth
// and no effect.
const BossScript* FindScript(const Record& script)
{
    const auto found = std::ranges::find(kBossScripts, script.Text("A0"), &BossScript::type);
    return found == std::end(kBossScripts) ? nullptr : &*found;
}

} // namespace

// The boss may be stronger for a while.
int DamageOfBossMove(BossBattle& battle, const Record& script)
{
    const BossScript* const row = FindScript(script);
    if (!row || !row->damage) return 0;
    // The move's id is left empty, since the functions for blows read only the script and the
    // battle.
    const int damage = row->damage({battle, "", script});
    // Boosts add up before they are applied: 20 and 30 make 150 percent, so 300 becomes 450.
    int percent = 100;
    for (const Lasting& boost : battle.Boss().lasting)
        if (boost.kind == Lasting::Damage) percent += boost.amount;
    return damage * percent / 100;
}

bool IsGrowingWithPlayers(const Record& script)
{
    const BossScript* const row = FindScript(script);
    return row && row->growsWithPlayers;
}

void DoBossMove(BossBattle& battle, const std::string& move, const Record& script)
{
    const BossScript* const row = FindScript(script);
    if (row && row->effect) row->effect({battle, move, script});
}

} // namespace BattleServer
