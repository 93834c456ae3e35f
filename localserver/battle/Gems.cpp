// Match: what matches, breaks and falls.
#include "engine/core/Text.h"
#include "localserver/battle/Match.h"
#include "localserver/battle/MatchKinds.h"
#include "localserver/battle/Moves.h"

#include <algorithm>
#include <map>

namespace BattleServer {

using Broken = Match::Broken;

static bool Contains(const std::vector<Broken>& broken, Cell cell)
{
    return std::any_of(broken.begin(), broken.end(), [&](const Broken& one) { return one.cell == cell; });
}

// ---- What matches

// Four in a row clear their line. Five leave a rainbow gem behind, which shows in the place of one of them.
std::vector<Broken> Match::FindBroken(Blow& blow)
{
    // Leaves the board as it is. Besides the list, it queues rainbow gems in m_reborn, which
    // ShowRound puts down once the broken gems are gone.
    std::vector<Broken> broken;
    const auto add = [&](Cell cell, Why why, GemType color, int place) {
        // A cell is listed once and keeps its first reason, colour and place, so a gem where two
        // lines cross is not counted twice.
        if (!Contains(broken, cell)) broken.push_back({cell, why, color, place});
    };
    const std::vector<Line> lines = board.FindLines();
    for (const Line& line : lines) {
        int place = 0;
        for (Cell cell : line.cells) add(cell, line.length == 4 ? Why::Four : Why::Match, line.color, place++);
        if (line.length == 4) ++Of(turn).fours;
        if (line.length < 5) continue;
        ++Of(turn).fives;
        // Shown once for the whole blow, however many fives its rounds bring; `fives` counts each
        // of them.
        if (!blow.hasFive) frame.With(Steps::Show5MatchExtraTurnEffect);
        blow.hasFive = true;
        // The third cell, which is the middle one of five.
        m_reborn.emplace_back(line.cells[2], Gem{.color = GemType::Rainbow, .isNew = true});
    }
    // A second pass, so that all matched gems are listed before the cleared lines. Otherwise a
    // cleared line could claim a cell as Why::Line that belongs to another match.
    for (const Line& line : lines) {
        if (line.length != 4) continue;
        const Cell start = line.cells.front();
        frame.With(Steps::MatchDirection, line.isHorizontal ? "Horizontal" : "Vertical", start, line.color);
        // Places go on from the end of the match, with 4 for the first cell. They also count cells
        // that `add` passes over, so numbers may be left out.
        int place = int(line.cells.size());
        for (Cell cell : line.isHorizontal ? Board::RowOf(start) : Board::ColumnOf(start))
            add(cell, Why::Line, board.At(cell).color, place++);
    }
    return broken;
}

Blow Match::Break(std::vector<Broken> broken)
{
    // Cells given by the caller make the first round; an empty list means that the board is
    // searched for matches. Each later round comes from what has fallen, until nothing matches.
    // `rounds` goes up after ShowRound, so the first round is number 0 and gets no extra damage.
    Blow blow;
    frame.Next();
    if (broken.empty()) broken = FindBroken(blow);
    while (!broken.empty()) {
        TakeAlong(broken);
        ShowRound(broken, blow);
        ++blow.rounds;
        frame.Next();
        broken = FindBroken(blow);
    }
    return blow;
}

// Blasts and arrows reach others, which may reach further; ice melts beside whatever breaks.
void Match::TakeAlong(std::vector<Broken>& broken)
{
    // Goes by index because the list grows while it is read: a gem that was taken along has its
    // own turn later and may reach further. It ends because no cell is listed twice.
    for (size_t i = 0; i < broken.size(); ++i) {
        const Cell from = broken[i].cell;
        const Gem& gem = board.At(from);
        const Why why = modifiers.For(turn, gem) == GemModifier::Blast ? Why::Blast : Why::Line;
        int place = 0;
        for (Cell cell : modifiers.TakenAlong(turn, gem, from))
            if (!Contains(broken, cell) && board.At(cell).color != GemType::None)
                broken.push_back({cell, why, board.At(cell).color, place++});
    }
    const size_t count = broken.size();
    for (size_t i = 0; i < count; ++i)
        for (Cell cell : Board::Beside(broken[i].cell)) {
            Gem& gem = board.At(cell);
            // Ice beside two broken gems melts once. A frozen gem that is itself in the list
            // breaks instead of melting.
            const bool isMelting = std::any_of(m_reborn.begin(), m_reborn.end(), [&](const auto& one) { return one.first == cell; });
            if (!gem.isFrozen || isMelting || Contains(broken, cell)) continue;
            Gem melted = gem; // the game knows no way back from ice: the same gem comes anew
            melted.isFrozen = false;
            melted.isNew = true;
            // The board keeps the frozen gem until ShowRound, which removes it and puts this copy
            // in its place, with its colour and modifier kept.
            m_reborn.emplace_back(cell, melted);
        }
}

// ---- A round

static int KindOfMessage(const std::vector<Broken>& broken, bool hasRainbow)
{
    // These numbers are sent to the game as they are, hence the gap before Three. A four in a row
    // goes before a rainbow gem alone, and either goes before the count of colours.
    enum { Row, Wildcard, Both, SeveralColors, Three = 5 };
    const bool hasRow = std::any_of(broken.begin(), broken.end(), [](const Broken& one) { return one.why == Match::Why::Four; });
    if (hasRow) return hasRainbow ? Both : Row;
    if (hasRainbow) return Wildcard;
    // Needs at least one broken gem; Break calls ShowRound with no empty list.
    const GemType first = broken.front().color;
    const bool isMixed = std::any_of(broken.begin(), broken.end(), [&](const Broken& one) { return one.color != first; });
    return isMixed ? SeveralColors : Three;
}

// Some gems only lose what protects them. The game decides by the side whose turn it shows.
static bool Survives(const Match& match, Gem& gem)
{
    // Changes the gem while it answers, so it may be asked once per gem and round. Modify gives a
    // SuperCountdown two hits: the first leaves 1 and it stays, the second leaves 0 and it breaks.
    const GemModifier modifier = match.modifiers.For(match.shownTurn, gem);
    if (modifier == GemModifier::Reinforced) {
        gem.modifier = GemModifier::None;
        return true;
    }
    return gem.modifier == GemModifier::SuperCountdown && --gem.hitsLeft > 0;
}

void Match::ShowRound(std::vector<Broken> broken, Blow& blow)
{
    PerGem<int> charge;
    std::map<GemModifier, int> modified;
    // Has to come before the loop, which empties the cells and with them the modifiers that make
    // snow and smoke.
    const std::vector<Gust> gusts = ShowGusts(broken);
    bool hasRainbow = false, hasBlast = false;
    const bool isHeld = IsHeld(turn);
    for (const Broken& one : broken) {
        Gem& gem = board.At(one.cell);
        // What survives is shown as hit but stays on the board and gives no damage, healing or
        // charge.
        if (Survives(*this, gem)) {
            frame.With(Steps::DestroyBlock, one.cell, one.why);
            continue;
        }
        const GemEffect effect = modifiers.EffectFor(turn, gem);
        // Round 0 does plain damage, round 2 adds twice kMorePerRound of it. Each gem is cut to a
        // whole number before it is added up.
        const int damage = int(DamageOf(turn, gem, one.color) * (1 + Rules::kMorePerRound * blow.rounds));
        // Gems broken by a move give no charge unless m_movesCharge is set. Otherwise an effect of
        // 2 times with a charge of 3 gives 6.
        const int points = one.why == Why::Move && !m_movesCharge ? 0 : effect.times * effect.charge;
        blow.damage += damage;
        blow.heals += effect.heals;
        blow.hurts += effect.hurts;
        charge[one.color] += points;
        hasRainbow = hasRainbow || gem.color == GemType::Rainbow;
        hasBlast = hasBlast || one.why == Why::Blast;
        if (gem.color == GemType::Loot && !isHeld) Of(turn).lootGems += effect.times;
        frame.With(Steps::TriggerGemMatchEffect, one.cell, damage, one.place, points, one.color, effect.times, points == 0);
        // Only the balance is shown: 5 healed and 8 hurt appear as -3, and equal amounts show
        // nothing. The blow keeps both sums.
        if (effect.heals != effect.hurts) frame.With(Steps::ShowDamageOrHealIndicator, one.cell, effect.heals - effect.hurts);
        frame.With(Steps::DestroyBlock, one.cell, one.why);
        if (gem.modifier != GemModifier::None) ++modified[gem.modifier];
        Trigger(turn, EffectConditionType::OnBreakColorGem, one.color);
        if (gem.modifier != GemModifier::None) Trigger(turn, EffectConditionType::OnBreakGemMod, one.color, gem.modifier);
        Note(turn, {.rule = BattleScoreRule::GemDestroyed, .gem = one.color});
        if (gem.modifier != GemModifier::None)
            Note(turn, {.rule = BattleScoreRule::GemModDestroyed, .gem = one.color, .modifier = gem.modifier});
        // Cleared last, since the triggers and notes above still read its modifier.
        gem = {};
    }
    for (const auto& [modifier, count] : modified) frame.With(Steps::BreakGemModifier, NameOf(modifier), count, turn);
    frame.With(Steps::BattleMessagePlayTextFX, KindOfMessage(broken, hasRainbow), int(broken.size()), blow.rounds > 0, blow.rounds);
    // Snow and smoke change the gems that stayed, before anything falls and their cells would no
    // longer fit.
    for (const Gust& gust : gusts) BlowOver(gust);
    for (const auto& [cell, gem] : m_reborn) {
        // A melting gem still lies here and must be taken away first. A cell whose gem broke above
        // is empty and needs neither step.
        if (board.At(cell).isFrozen) frame.With(Steps::InstantiateGemMatchFX, cell, Why::Match, 1);   // it cracks
        if (board.At(cell).color != GemType::None) frame.With(Steps::DestroyBlock, cell, Why::Match); // the ice of a melting gem
        // Put down before ShowFalls, so that these gems fall with the others.
        board.At(cell) = gem;
    }
    // TakeAlong looks here for what is melting already, so the next round must start with an empty
    // list.
    m_reborn.clear();
    frame.Then(Steps::Delay, hasBlast ? "0.16" : "0.1");
    ShowFalls();

    frame.Next();
    // Moves fill after the falls, each by the points of its own colour, and only those of the
    // fighter in the ring. A held side gets nothing, though its damage counts.
    if (!isHeld)
        for (Move& move : InRing(turn).moves) Charge(turn, move, charge[move.color]);
}

// Snow falls on the gems below, smoke rises to those above: on all that do not break themselves.
std::vector<Match::Gust> Match::ShowGusts(const std::vector<Broken>& broken)
{
    std::vector<Gust> gusts;
    for (const Broken& one : broken) {
        const GemModifier modifier = modifiers.For(turn, board.At(one.cell));
        const std::optional<Modifiers::Turned> turned = Modifiers::TurnsOthersInto(modifier);
        if (!turned) continue;
        Gust gust{.isSmoke = modifier >= GemModifier::SmokeAll && modifier <= GemModifier::SmokeRainbow, .turned = *turned};
        for (int step = 1; step <= Rules::kReachOfSnow; ++step) {
            // Row 0 is the top: from row 3, snow goes to rows 4, 5 and on, smoke to rows 2, 1 and
            // 0, up to kReachOfSnow.
            const Cell cell{one.cell.column, one.cell.row + (gust.isSmoke ? -step : step)};
            const auto isCell = [&](const Broken& other) { return other.cell == cell; };
            if (!Board::Contains(cell) || std::any_of(broken.begin(), broken.end(), isCell)) continue;
            gust.cells.push_back(cell);
        }
        if (gust.cells.empty()) continue;
        frame.Then(Steps::TriggerSnowfallEffectVFX, one.cell, gust.isSmoke, Board::ToText(gust.cells));
        gusts.push_back(gust);
    }
    // The gems break only when the last gust has been shown.
    if (!gusts.empty()) frame.Next();
    return gusts;
}

void Match::BlowOver(const Gust& gust)
{
    frame.Next();
    for (Cell cell : gust.cells) {
        // A gust changes either the colour or the modifier. Without a move, Modify neither
        // triggers anything nor notes a created gem.
        if (gust.turned.color) Recolor(cell, *gust.turned.color);
        else Modify(cell, gust.turned.modifier, Rules::kStrengthOfSnow, turn, nullptr, !gust.isSmoke, gust.isSmoke);
    }
}

void Match::ShowFalls()
{
    frame.Next();
    std::vector<Cell> fresh;
    // Settle changes the board at once; the steps tell the game afterwards. Modifiers of new gems
    // wait for the next action, when those gems are there to carry them.
    for (const Board::Fall& fall : board.Settle()) {
        if (!fall.isNew) {
            frame.With(Steps::DropBlocks, fall.from, fall.to);
            continue;
        }
        frame.With(Steps::SpawnBlock, fall.to, fall.from.row, ToUpper(NameOf(board.At(fall.to).color)) + "_GEM");
        fresh.push_back(fall.to);
    }
    frame.Next();
    for (Cell cell : fresh) {
        Gem& gem = board.At(cell);
        if (gem.modifier != GemModifier::None) ShowModifier(cell); // melted, and what it was
        else if (gem.color != GemType::Loot && gem.color != GemType::Rainbow) ModifyNew(cell);
    }
}

// A few gems are doubled by luck; some quests have others.
void Match::ModifyNew(Cell cell)
{
    // The first kind that deals with the gem has the last word, and no die is then thrown for
    // doubling.
    for (const MatchKind* kind : kinds)
        if (kind->gemArrives && kind->gemArrives(*this, cell)) return;
    // With a percentage of 3, rolls of 0, 1 and 2 would double the gem. Owner -1 means that it
    // belongs to neither side.
    if (dice.falling.Below(100) < Rules::kDoubledPercent) Modify(cell, GemModifier::Multiplier, 2, -1, nullptr);
}

// ---- Gems that change

static bool IsDerivedByTheGame(const Gem& gem)
{
    // Where this is true, ShowModifier sends no separate counter. Strike, Block and Heal need one
    // if no move is named; the modifiers not listed need one from 2 upwards.
    switch (gem.modifier) {
    case GemModifier::Multiplier:
    case GemModifier::Countdown:
    case GemModifier::SuperCountdown:
    case GemModifier::Submission: return true;
    case GemModifier::Strike:
    case GemModifier::Block:
    case GemModifier::Heal: return !gem.move.empty();
    default: return gem.counter <= 1;
    }
}

void Match::ShowModifier(Cell cell, bool bySnow, bool bySmoke)
{
    const Gem& gem = board.At(cell);
    // A SuperCountdown sends its two scripts here, the one for each turn before the one for the
    // end; others repeat their counter.
    const std::string second = gem.modifier == GemModifier::SuperCountdown ? gem.eachTurn + ":" + gem.atEnd : std::to_string(gem.counter);
    frame.With(Steps::PZBlockSetGemModifier, cell, gem.modifier, gem.counter, second, gem.move, gem.owner, bySnow, bySmoke);
    if (!IsDerivedByTheGame(gem)) frame.With(Steps::UpdateGemModCounter, cell, gem.counter, 0);
}

void Match::Modify(Cell cell, GemModifier modifier, int value, int owner, const Move* move, bool bySnow, bool bySmoke)
{
    Gem& gem = board.At(cell);
    // A colour that cannot carry the modifier leaves the gem untouched, and nothing is shown.
    if (!modifiers.Accepts(modifier, gem.color)) return;
    // Ice is only a flag. Modifier, counter and owner stay beneath it and are there again when it
    // melts.
    if (modifier == GemModifier::Freeze) {
        gem.isFrozen = true;
        frame.With(Steps::PZBlockSetGemModifier, cell, modifier, 0, 0, move ? move->id : "", owner, bySnow, bySmoke);
        return;
    }
    if (gem.isFrozen && !bySnow && !bySmoke && modifier != GemModifier::None) return; // ice keeps everything else away
    gem.modifier = modifier;
    gem.counter = value;
    gem.owner = owner;
    // Set for every modifier, though only Survives reads it, for SuperCountdown.
    gem.hitsLeft = 2;
    gem.move = move ? move->id : "";
    if (modifier == GemModifier::SuperCountdown && move) {
        // Numbers of script values start at 1, so these are the third and the sixth.
        gem.atEnd = move->script[3].last;
        gem.eachTurn = move->script[6].first;
    }
    ShowModifier(cell, bySnow, bySmoke);
    // Only a modifier made by a side's move counts as created: not luck, snow or smoke, nor the
    // removal of one.
    if (modifier == GemModifier::None || owner < 0 || !move) return;
    Trigger(owner, EffectConditionType::OnCreateGemMod, gem.color, modifier);
    Note(owner, {.rule = BattleScoreRule::GemModCreated, .gem = gem.color, .modifier = modifier, .move = move->color});
}

void Match::Recolor(Cell cell, GemType color)
{
    Gem& gem = board.At(cell);
    // Ice protects the colour even from snow and smoke, which may still change the modifier
    // beneath it.
    if (gem.isFrozen || gem.color == color) return;
    gem.color = color;
    // Checked against the new colour, which may not carry what the old one did.
    if (!modifiers.Accepts(gem.modifier, color)) gem.modifier = GemModifier::None;
    frame.With(Steps::PZBlockChangeGemType, cell, color);
}

void Match::ShowStamps(const std::vector<Cell>& cells, Stamp look, GemModifier modifier, int counter)
{
    const bool isModifier = look == Stamp::OfNewModifier, isColor = look == Stamp::OfNewColor;
    // Opens an action that the changes beneath the stamps can join. EndStamps should get the same
    // cells, so that both steps name the same places; with no cells, both do nothing.
    if (!cells.empty()) frame.Then(Steps::ShowStampEffect, 0, 0, 0, isModifier, isColor, modifier, counter, Board::ToText(cells));
}

void Match::EndStamps(const std::vector<Cell>& cells)
{
    if (!cells.empty()) frame.With(Steps::DestroyStampsOnBoard, Board::ToText(cells));
}

// The game does so by itself when the opponent goes down without any health.
void Match::ForgetModifiers()
{
    // This includes gems of neither side, such as those doubled by luck with owner -1. No step is
    // sent.
    for (Cell cell : Board::AllCells())
        if (board.At(cell).owner != kUser) board.At(cell).modifier = GemModifier::None;
}

void Match::ShuffleIfStuck()
{
    if (!board.FindSwaps().empty()) return;
    frame.Next();
    bool isFirst = true;
    // Only the first pair carries true, and the flag is false from then on. If it is still true
    // after the loop, there were no pairs to show and the whole board is sent instead.
    for (const Swap& pair : board.Shuffle()) frame.With(Steps::ShuffleBoard, std::exchange(isFirst, false), pair.from, pair.to);
    if (isFirst) frame.With(Steps::FillBoard, GemsAsText());
}

// ---- Gems that count

// Before the owner's turn: countdowns fall, and what has reached 0 breaks and hits. Other gems change by themselves.
void Match::CountGems(int side)
{
    frame.Next();
    std::vector<Broken> over;
    std::vector<Cell> scripts;
    for (Cell cell : Board::AllCells()) {
        Gem& gem = board.At(cell);
        // Stands before the check of the owner, so these gems change on either side's turn.
        if (gem.modifier == GemModifier::RandomColor && gem.color != GemType::Rainbow)
            RecolorQuietly(cell, kColors[size_t(dice.falling.Below(int(std::size(kColors))))]);
        const bool isSuper = gem.modifier == GemModifier::SuperCountdown;
        if ((gem.modifier != GemModifier::Countdown && !isSuper) || gem.owner != side) continue;
        gem.counter = std::max(0, gem.counter - 1);
        frame.With(Steps::UpdateGemModCounter, cell, gem.counter, 0);
        if (isSuper) frame.With(gem.counter > 0 ? Steps::SpawnSCGTurnCountVFX : Steps::SpawnSCGTurnEndVFX, cell);
        // Listed at every count, not just at 0, because a SuperCountdown has a script for each
        // turn. The scripts wait until all counters have fallen.
        if (isSuper) scripts.push_back(cell);
        if (gem.counter == 0) over.push_back({cell, Why::Blast, gem.color, int(over.size())});
    }
    for (Cell cell : scripts) {
        // Read anew, because an earlier script may have changed this gem, and copied, because its
        // own script may change the board.
        const Gem gem = board.At(cell);
        // At 0 the script for the end is played; where there is none, the one for each turn is
        // played once more.
        const std::string& script = gem.counter == 0 && !gem.atEnd.empty() ? gem.atEnd : gem.eachTurn;
        if (script.empty()) continue;
        Move move{.id = gem.move, .color = gem.color, .growth = 0, .script = Script::Read(tables.Find("AbilityTriggerScript", script))};
        Moves::Perform(*this, side, move, {}, /*hits=*/true);
        // Gems that have reached 0 then stay unbroken. Their counter is held at 0, so the next
        // count for this side lists them again.
        if (IsOver() || pin) return;
    }
    // Scripts may have replaced or cleared gems that were at 0; only those still at 0 with a
    // modifier break.
    std::erase_if(
        over, [&](const Broken& one) { return board.At(one.cell).counter != 0 || board.At(one.cell).modifier == GemModifier::None; });
    // Break would take an empty list as a request to search the board for matches.
    if (over.empty()) return;
    int damage = 0;
    for (const Broken& one : over) damage += int(Rules::kGemsPerCountdown * DamageOf(side, Gem{.color = one.color}, one.color));
    // Must come before Break: a SuperCountdown with hits left would otherwise survive in
    // ShowRound.
    for (const Broken& one : over) board.At(one.cell).modifier = GemModifier::None;
    Blow blow = Break(over);
    // The countdown's own damage comes on top of what Break has counted for the gems, and both
    // land as one hit.
    blow.damage += damage;
    Hit(side, blow);
}

} // namespace BattleServer
