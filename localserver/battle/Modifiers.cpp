/*
 * Works out what a modified gem does when a side breaks it. A fixed table says what each modifier
 * changes or takes along, and rows loaded by the constructor say which side it works for and which
 * colours may carry it. EffectFor and TakenAlong first pass the gem through For, so a modifier
 * that does not work for that side behaves like none at all.
 */
#include "localserver/battle/Modifiers.h"

#include "engine/core/Text.h"

#include <algorithm>

namespace BattleServer {

namespace {

std::vector<Cell> Diagonals(Cell cell)
{
    std::vector<Cell> cells;
    // The cell itself is among them, as both its distances are 0.
    for (Cell other : Board::AllCells())
        if (std::abs(other.column - cell.column) == std::abs(other.row - cell.row)) cells.push_back(other);
    return cells;
}
std::vector<Cell> Cross(Cell cell)
{
    std::vector<Cell> cells = Board::RowOf(cell);
    for (Cell other : Board::ColumnOf(cell)) cells.push_back(other);
    return cells;
}

// `value` is the number that the gem shows.
struct Kind {
    GemModifier modifier;
    // Gets an effect with the defaults and sets only what differs; null leaves them all.
    void (*change)(GemEffect& effect, int value) = nullptr;
    std::vector<Cell> (*takesAlong)(Cell cell) = nullptr;
    bool isFixed = false;
    bool comesAtRandom = false;
};
using M = GemModifier; // some of its names are functions elsewhere
// The order of the rows that come at random decides which one a given roll of the die yields.
// Modifiers that are not listed, such as Countdown, act like a plain gem here.
const Kind kKinds[] = {
    {M::Multiplier, [](GemEffect& effect, int value) { effect.times = std::max(1, value); }, nullptr, false, true},
    {M::Charge, [](GemEffect& effect, int) { effect.charge = 2; }, nullptr, false, true},
    {M::Strike, [](GemEffect& effect, int value) { effect.moreDamage = value; }, nullptr, false, true},
    {M::Heal, [](GemEffect& effect, int value) { effect.heals = value; }, nullptr, false, true},
    {M::HealthSteal, [](GemEffect& effect, int value) { effect.moreDamage = effect.heals = value; }},
    {M::Trap, [](GemEffect& effect, int value) { effect.hurts = value; }},
    {M::Injured, [](GemEffect& effect, int) { effect.hits = false; }},
    {M::Silenced, [](GemEffect& effect, int) { effect.charge = 0; }},
    {M::Directional_Horizontal, nullptr, Board::RowOf, false, true},
    {M::Directional_Vertical, nullptr, Board::ColumnOf, false, true},
    {M::Directional_Cross, nullptr, Cross},
    {M::Directional_X, nullptr, Diagonals},
    {M::Blast, nullptr, Board::Around, false, true},
    {M::Immobile, nullptr, nullptr, true},
    {M::Block, nullptr, nullptr, true},
};
const Kind& KindOf(GemModifier modifier)
{
    static const Kind plain{M::None};
    for (const Kind& kind : kKinds)
        if (kind.modifier == modifier) return kind;
    return plain;
}

} // namespace

Modifiers::Modifiers(const Tables& tables)
{
    for (const Record& row : tables.All("GemModifier")) {
        // An ID that does not parse lands in the slot of None, where it changes no answer: Accepts
        // returns before looking, and For can only give None back.
        Row& here = m_rows[size_t(Parse(row.Text("GemModifierID"), M::None))];
        here.works = Parse(row.Text("AffectedPlayer"), AffectedPlayer::Both);
        for (const std::string& id : Split(row.Text("ValidGemIDs"), ',')) here.colors.emplace_back(Trim(id));
    }
}

bool Modifiers::Accepts(GemModifier modifier, GemType color) const
{
    if (modifier == M::None || modifier == M::Freeze) return true;
    if (modifier == M::Null || modifier == M::SnowfallAll || modifier == M::SmokeAll) return false;
    const std::vector<std::string>& colors = m_rows[size_t(modifier)].colors;
    // Red is looked up as RED_GEM, so the table must write its ids in capitals.
    return std::find(colors.begin(), colors.end(), ToUpper(NameOf(color)) + "_GEM") != colors.end();
}

GemModifier Modifiers::For(int side, const Gem& gem) const
{
    const AffectedPlayer works = m_rows[size_t(gem.modifier)].works;
    if (works == AffectedPlayer::Both) return gem.modifier;
    // A gem that is nobody's has no side to compare with, so only modifiers for both sides work on
    // it.
    if (gem.owner < 0) return M::None;
    if (works == AffectedPlayer::Custom) return gem.modifier;
    // For a gem of side 1, Owner lets side 1 through and turns side 0 away; any other value left
    // here does the reverse.
    return (side == gem.owner) == (works == AffectedPlayer::Owner) ? gem.modifier : M::None;
}

GemEffect Modifiers::EffectFor(int side, const Gem& gem) const
{
    GemEffect effect;
    if (const Kind& kind = KindOf(For(side, gem)); kind.change) kind.change(effect, gem.counter);
    return effect;
}

std::vector<Cell> Modifiers::TakenAlong(int side, const Gem& gem, Cell cell) const
{
    const Kind& kind = KindOf(For(side, gem));
    return kind.takesAlong ? kind.takesAlong(cell) : std::vector<Cell>();
}

// Asks about no side: a fixed gem is fixed for both.
bool Modifiers::IsFixed(GemModifier modifier) { return KindOf(modifier).isFixed; }

GemModifier Modifiers::AtRandom(Die& die)
{
    std::vector<GemModifier> some;
    for (const Kind& kind : kKinds)
        if (kind.comesAtRandom) some.push_back(kind.modifier);
    return some[size_t(die.Below(int(some.size())))];
}

std::optional<Modifiers::Turned> Modifiers::TurnsOthersInto(GemModifier modifier)
{
    // Kept in a variable because the view below only points into it.
    const std::string name = NameOf(modifier);
    const std::string_view rest = name.starts_with("Snowfall") ? std::string_view(name).substr(8)
                                  : name.starts_with("Smoke")  ? std::string_view(name).substr(5)
                                                               : std::string_view();
    if (rest.empty()) return std::nullopt;
    // Tested before the parsing below, since Null is also the name of a modifier.
    if (rest == "Null") return Turned{};
    if (const std::optional<GemType> color = Parse<GemType>(rest)) return Turned{.color = color};
    return Turned{.modifier = Parse(rest, M::None)};
}

} // namespace BattleServer
