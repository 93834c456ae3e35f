// Match: what runes, talents and boosts do by themselves.
#include "localserver/battle/Match.h"

#include <algorithm>

namespace BattleServer {

// Tries the colour on the live board and puts the old one back. FindLines looks at the whole
// board, so a line that stands elsewhere already makes the answer true as well.
bool Match::WouldMatch(Cell cell, GemType color)
{
    const GemType before = std::exchange(board.At(cell).color, color);
    const bool matches = !board.FindLines().empty();
    board.At(cell).color = before;
    return matches;
}

// Changes the colour unless that would match: nobody gets hits as a present.
bool Match::RecolorQuietly(Cell cell, GemType color)
{
    if (board.At(cell).isFrozen || board.At(cell).color == color || WouldMatch(cell, color)) return false;
    Recolor(cell, color);
    return true;
}

// Gems that an effect may change without spoiling another one. They come shuffled, so callers take
// as many as they need from the front.
std::vector<Cell> Match::PlainGems()
{
    std::vector<Cell> cells = board.CellsWhere([](const Gem& gem) {
        return gem.modifier == GemModifier::None && !gem.isFrozen && gem.color != GemType::Loot && gem.color != GemType::Rainbow;
    });
    dice.fight.Shuffle(cells);
    return cells;
}

// Before the turn of the one who has them.
void Match::ActByBuffs(int side)
{
    // Puts out the icon lit on the turn before. This has to precede the loop, which may set the
    // flag again.
    if (std::exchange(m_hasPainted[size_t(side)], false)) frame.With(Steps::UpdateAllCreateGemColorIcon, side, 0);
    for (Buff& buff : InRing(side).buffs) {
        if (!buff.IsInForce()) continue;
        // A value of 0.25 is rolled as 25 percent. The roll happens only where a case calls this,
        // so buffs with other effects use up no chance here.
        const auto isLucky = [&](const char* roll) { return dice.Chance(roll, 100 * buff.value); };
        switch (buff.meaning.effect) {
        case BuffEffectType::ChanceToRegainHealth:
            if (isLucky("regain health")) Heal(side, int(Rules::kRegained * InRing(side).maximum));
            break;
        case BuffEffectType::ChanceCreateGemColor: {
            if (buff.isConditional) buff.timesTriggered = 0; // once for each time
            if (!isLucky("gems of a color")) break;
            frame.Then(Steps::CreateGemColor, buff.id, side);
            frame.With(Steps::UpdateGemColorIcon, side, buff.id, 1); // lit until the next turn
            m_hasPainted[size_t(side)] = true;
            std::vector<Cell> cells = PlainGems();
            // Each cell is tried alone, before any is painted. Two that pass may still form a line
            // together, which is why RecolorQuietly tries again below and may leave a cell as it
            // was.
            std::erase_if(cells, [&](Cell cell) { return board.At(cell).color == buff.gem || WouldMatch(cell, buff.gem); });
            // value2 is how many gems to paint, at least one: 0 gives 1, and 3 with only two cells
            // left gives 2.
            cells.resize(std::min(cells.size(), size_t(std::max(1, int(buff.value2)))));
            ShowStamps(cells, Stamp::OfNewColor);
            frame.Next();
            for (Cell cell : cells) RecolorQuietly(cell, buff.gem); // unless it matches with the one before
            EndStamps(cells);
            break;
        }
        case BuffEffectType::ChanceCreateGemMods:
            if (isLucky("modified gems")) ModifyByRune(side, buff);
            break;
        case BuffEffectType::ChanceBreakGemMods: {
            if (!isLucky("plain gems")) break;
            // Only gems that the other side owns count; the shuffle makes the front one a random
            // pick.
            std::vector<Cell> cells =
                board.CellsWhere([&](const Gem& gem) { return gem.owner == 1 - side && gem.modifier != GemModifier::None; });
            dice.fight.Shuffle(cells);
            frame.Next();
            if (!cells.empty()) Modify(cells.front(), GemModifier::None, 0, -1, nullptr);
            break;
        }
        default: break;
        }
    }
}

// Gives plain gems the buff's modifier in the name of side. A buff without a gem colour takes any
// colour that the modifier accepts. The gems are written directly, so the step that shows the
// change is sent here as well.
void Match::ModifyByRune(int side, const Buff& buff)
{
    std::vector<Cell> cells = PlainGems();
    std::erase_if(cells, [&](Cell cell) {
        const GemType color = board.At(cell).color;
        return (buff.gem != GemType::None && !Overlap(buff.gem, color)) || !modifiers.Accepts(buff.meaning.modifier, color);
    });
    cells.resize(std::min(cells.size(), size_t(std::max(1, int(buff.value2)))));
    ShowStamps(cells, Stamp::OfNewModifier, buff.meaning.modifier, Rules::kStrengthOfRunes);
    frame.Next();
    for (Cell cell : cells) {
        Gem& gem = board.At(cell);
        gem.modifier = buff.meaning.modifier;
        gem.counter = Rules::kStrengthOfRunes;
        // The owner decides whose modifier it is: the other side's ChanceBreakGemMods looks for
        // it.
        gem.owner = side;
        frame.With(Steps::PZBlockSetGemModifier_ChanceToCreateGemMod, cell, gem.modifier, gem.counter, gem.counter, "", side);
    }
    EndStamps(cells);
}

// Whoever is hit by gems may lose some of what the moves had gathered.
void Match::DrainMeters(int attacker)
{
    // Summed by colour over all buffs and moves, so that the losses are shown in one status at the
    // end.
    PerGem<int> lost;
    const int victim = 1 - attacker;
    for (const Buff& buff : InRing(attacker).buffs) {
        if (buff.meaning.effect != BuffEffectType::MPReduct || !buff.IsInForce()) continue;
        for (Move& move : InRing(victim).moves) {
            if (buff.gem != GemType::None && !Overlap(buff.gem, move.color)) continue;
            const bool isShare = buff.meaning.paramType == BuffParamType::Percent;
            // A share of 0.1 on a cost of 30 takes 3 points, and a smaller result still takes 1.
            // The min stops at what is filled: with 2 gathered only 2 go, and an empty meter loses
            // 0.
            const int points = std::min(move.filled, std::max(1, int(isShare ? buff.value * move.cost : buff.value)));
            lost[move.color] += points;
            Charge(victim, move, -points);
        }
    }
    // The text is the victim, then a colour and its points for each loss: victim 1 losing 5 of the
    // colour numbered 3 gives "1,3|5".
    std::string colors;
    for (GemType color : kColors)
        if (lost[color] > 0) colors += "," + std::to_string(int(color)) + "|" + std::to_string(lost[color]);
    if (!colors.empty()) frame.With(Steps::ShowMPDeductStatus, std::to_string(victim) + colors);
}

} // namespace BattleServer
