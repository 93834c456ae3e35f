// Match: what the game is told of the whole.
#include "engine/core/Json.h"
#include "localserver/battle/Match.h"
#include "localserver/battle/Opponent.h"

namespace BattleServer {

static void AppendTo(std::string& text, const std::string& more) { text += (text.empty() ? "" : ",") + more; }

// In the order in which the game fills its board: the bottom row first.
std::string Match::GemsAsText() const
{
    std::string gems;
    for (int row = Board::kRows - 1; row >= 0; --row)
        for (int column = 0; column < Board::kColumns; ++column) AppendTo(gems, std::to_string(int(board.At({column, row}).color)));
    return gems;
}

void Match::ShowModifiers()
{
    // Starts a new action, so the gems themselves must have been put on the board by an earlier
    // one. Ice is kept apart from the modifier: a frozen gem that also has a modifier gets two
    // steps, the modifier first and the ice over it.
    frame.Next();
    for (Cell cell : Board::AllCells()) {
        const Gem& gem = board.At(cell);
        if (gem.modifier != GemModifier::None) ShowModifier(cell);
        if (gem.isFrozen) frame.With(Steps::PZBlockSetGemModifier, cell, GemModifier::Freeze, 0, 0, gem.move, gem.owner);
    }
}

Frame Match::Begin()
{
    frame = Frame(kFirstFrame);
    std::string health;
    // One list for each side, holding "id,filled" for every move of all its fighters, not just of
    // those in the ring.
    ValueList meters;
    for (const Side& side : sides) {
        ValueList moves;
        for (const Fighter& fighter : side.fighters) {
            AppendTo(health, std::to_string(fighter.health) + ":" + std::to_string(fighter.maximum));
            for (const Move& move : fighter.moves) moves.push_back(move.id + "," + std::to_string(move.filled));
        }
        meters.push_back(moves);
    }
    frame.Then(Steps::InitHP, health);
    frame.With(Steps::FillBoard, GemsAsText());
    ShowModifiers();
    for (int side : {kUser, kOpponent}) {
        ShowStats(side);
        if (InRing(side).fullShield > 0) frame.With(Steps::SetShield, side, InRing(side).shield, InRing(side).fullShield);
    }
    frame.With(Steps::SetAbilityMP, Json::Write(meters));
    // A marker in the middle is not told.
    if (marker != Rules::kMiddle) frame.With(Steps::PinMoveMeter, marker, 0);
    // A new fight starts its first turn in GoOn. One that is taken up again gets its hints and an
    // unfinished pin back and then goes on with the side whose turn it was.
    if (turnCount == 0) {
        GoOn();
    } else { // something has been played before
        ShowFigures();
        if (pin) frame.Then(Steps::PinStartPin, pin->side, pin->gauge, pin->total);
        SwitchTurn(turn);
    }
    // `frame` is a member, so without the move the whole message would be copied.
    return std::move(frame);
}

// For a game that has lost its way. No turn begins: that would count.
void Match::Restore()
{
    // Adds to the frame as it stands instead of starting another as Begin does. The gems come
    // before their modifiers, and health waits for both.
    frame.Then(Steps::RestoreGemBoardInfo, GemsAsText());
    ShowModifiers();
    frame.Next();
    for (int side : {kUser, kOpponent}) frame.With(Steps::RestoreSetHP, side, InRing(side).health, InRing(side).maximum);
    frame.Next();
    for (int side : {kUser, kOpponent})
        for (const Move& move : InRing(side).moves) frame.With(Steps::RestoreAbilityMetter, side, move.id, move.filled, 0, move.color);
    for (int side : {kUser, kOpponent})
        ShowStats(side, isAgainstBoss && side == kOpponent ? Steps::RestoreBossState : Steps::RestorePlayerState);
    frame.Then(Steps::RestoreSetTurnIndex, m_facing);
}

// What a gem of each colour does, then chances, then the defence of each colour: percent and plain numbers for gems and for moves.
std::string Match::StatsAsText(int side) const
{
    const Fighter& fighter = InRing(side);
    std::string stats;
    // Every number is cut to a whole one: 12.9 is told as 12.
    const auto add = [&](double number) { AppendTo(stats, std::to_string(int(number))); };
    for (GemType color : kColors) add(DamageOf(side, Gem{.color = color}, color));
    const auto addChances = [&](int gem, int move, BuffEffectType effect) {
        // Buffs count in fractions and the chances in percent: a total of 0.25 adds 25 to the
        // gem's number and to the move's.
        const double more = 100 * fighter.buffs.Total({.effect = effect});
        add(gem + more);
        add(move + more);
    };
    addChances(fighter.critGemChance, fighter.critMoveChance, BuffEffectType::CritChance);
    addChances(fighter.critGemDamage, fighter.critMoveDamage, BuffEffectType::CritDamage);
    addChances(fighter.dodgeGemChance, fighter.dodgeMoveChance, BuffEffectType::DodgeChance);
    for (GemType color : kColors) {
        // Place 0 is for gems, place 1 for moves.
        double percent[2] = {}, flat[2] = {};
        for (const Buff& buff : fighter.buffs) {
            // A debuff without a colour counts for every colour; one with a colour counts where
            // the two overlap.
            if (buff.meaning.type != BuffType::Debuff || !buff.IsInForce() || (buff.gem != GemType::None && !Overlap(buff.gem, color)))
                continue;
            // Any effect other than GemDamage goes to the moves. A strength of 0.2 becomes 20 when
            // it is a percentage and stays as it is when it is flat.
            const int place = buff.meaning.effect == BuffEffectType::GemDamage ? 0 : 1;
            (buff.meaning.paramType == BuffParamType::Percent ? percent[place] += 100 * buff.Strength() : flat[place] += buff.Strength());
        }
        for (double number : {percent[0], percent[1], flat[0], flat[1]}) add(number);
    }
    return stats;
}
void Match::ShowStats(int side, Steps step) { frame.With(step, side, StatsAsText(side)); }

std::string Match::DamageAsText() const
{
    std::string damage;
    for (Cell cell : Board::AllCells()) {
        const Gem& gem = board.At(cell);
        // A rainbow gem has no colour of its own to reckon with, so 0 is told for it.
        const int number = gem.color == GemType::Rainbow ? 0 : DamageOf(kUser, gem, gem.color);
        AppendTo(damage, std::to_string(cell.column) + "," + std::to_string(cell.row) + "," + std::to_string(number));
    }
    return damage;
}

void Match::TellStrength(Frame& to) const
{
    // Frame::Add throws on a step from the wrong lane, so the frame's type decides which pair of
    // steps is used.
    const bool isSecondLane = to.data.type() == int(UserActions::UpdateBossBattleUI);
    to.Then(isSecondLane ? Steps::SubStep_GetGemDamage : Steps::GetGemDamage, DamageAsText());
    to.With(isSecondLane ? Steps::SubStep_GetPlayerStats : Steps::GetPlayerStats, kUser, StatsAsText(kUser));
}

// Before the user acts: what each gem would do, and a swap that is worth it.
void Match::ShowFigures()
{
    frame.Then(Steps::GetGemDamage, DamageAsText());
    const std::vector<Swap> swaps = Opponent(*this, kUser, 4).RankSwaps();
    if (swaps.empty()) return;
    const Swap& swap = swaps.front();
    std::string hint;
    // The swap is made on the real board just to see its lines, and the same Exchange undoes it
    // below. Nothing may return in between, or the match would go on with a swap nobody made.
    board.Exchange(swap);
    for (const Line& line : board.FindLines())
        for (Cell cell : line.cells) {
            // With a swap of 2:3 and 2:4, a line through 2:4 holds the gem that still lies at 2:3,
            // so the hint names 2:3.
            if (cell == swap.from) cell = swap.to; // where they lie now
            else if (cell == swap.to) cell = swap.from;
            AppendTo(hint, std::to_string(cell.column) + ":" + std::to_string(cell.row));
        }
    board.Exchange(swap);
    frame.With(Steps::ShowGemHint, hint);
}

} // namespace BattleServer
