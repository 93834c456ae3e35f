/*
 * Builds a fighter and its moves from a record and the tables, then applies its buffs. Levels
 * become a growth from 0 to 1, which picks a point between the first and last value of a table
 * row. Fighter::Read gives the figures without buffs, and Fighter::Take is to follow it once: it
 * works on the stored maximum and costs, so a second call would apply buffs on top of buffs.
 */
#include "localserver/battle/Fighter.h"

#include "engine/core/Numbers.h"

#include <algorithm>
#include <cmath>

namespace BattleServer {

// ---- Moves

int Script::Value::At(double growth) const
{
    // From "10" to "21", a growth of 0.5 gives 10 + int(5.5) = 15. Without a readable last value
    // the first holds at every level.
    int low = 0, high = 0;
    TryParseNumber(first, low);
    if (last.empty() || !TryParseNumber(last, high)) high = low;
    return low + int(growth * (high - low));
}

Script Script::Read(const Record& row)
{
    Script script{.id = row.Text("ID"), .routine = row.Text("A0"), .damage = {row.Text("A3"), row.Text("A4")}};
    // Each value takes two neighbouring columns, first and last: B0 and B1, then B2 and B3.
    for (int i = 0; i < kValues; ++i)
        script.values[size_t(i)] = {row.Text("B" + std::to_string(2 * i)), row.Text("B" + std::to_string(2 * i + 1))};
    return script;
}

Move Move::Read(const Tables& tables, const std::string& id, int level, const std::string& table)
{
    const Record row = tables.Find(table, id);
    Move move{.id = id, .level = level};
    // An unknown id still gives a move, with nothing but its id and level set.
    if (!row) return move;
    const int highest = row.Int("B0");
    // Level 3 of 5 gives 2 / 4 = 0.5. A move with a single level counts as fully grown, which also
    // avoids dividing by zero.
    move.growth = highest < 2 ? 1 : std::clamp(level - 1, 0, highest - 1) / double(highest - 1);
    move.color = Parse(row.Text("B1"), GemType::Red);
    const int firstCost = row.Int("B2"), lastCost = row.Int("B3");
    // The cost may fall with the level: from 12 to 8, a growth of 0.5 gives 10.
    move.cost = firstCost + int(move.growth * (lastCost - firstCost));
    move.isDefensive = row.Flag("B7");
    move.endsTurn = row.Flag("B8");
    move.givesTurn = row.Flag("B9");
    move.isFinisher = row.Flag("C0");
    move.chargesMoves = row.Flag("C2");
    move.script = Script::Read(tables.Find(table == "Ability" ? "AbilityTriggerScript" : "ConsumableTriggerScript", row.Text("B4")));
    move.damage = move.script.damage.At(move.growth);
    move.talent = row.Int("C4") + int(move.growth * (row.Int("C5") - row.Int("C4")));
    return move;
}

int Move::LevelFor(const Tables& tables, int points, int stars)
{
    const Record prices = tables.Find("TPTable", std::to_string(stars));
    int level = 1;
    // Each level has its own price, paid from what is left. With prices of 100 and 200, 250 points
    // buy level 2 and 150 remain. A missing price reads as -1 and ends the climb.
    for (int price = prices.Int("L1", -1); price >= 0 && points >= price; price = prices.Int("L" + std::to_string(level), -1)) {
        points -= price;
        ++level;
    }
    return level;
}

// ---- Superstars

// In the precision and order of the game, which shows the same numbers.
static double GrowthOf(const Record& row, int level)
{
    const int highest = row.Int("A7");
    // Levels above the highest count as the highest.
    const float straight = highest < 2 ? 1 : float(std::min(level, highest) - 1) / float(highest - 1);
    // Meets the straight line at 0 and 1 and sags between them: 0.5 becomes about 0.414. B14
    // blends the two, 1 being straight and 0 the full curve.
    const float curve = float(std::pow(2.0, double(straight)) - 1);
    return double(curve + (straight - curve) * float(row.Number("B14", 1)));
}

double Fighter::MeanGemDamage() const
{
    double sum = 0;
    for (GemType color : kColors) sum += gemDamage[color];
    return sum / std::size(kColors);
}

// Turns health back into the scale before buffs: 600 of 1200 with an own maximum of 1000 is 500.
// Rounding up keeps a fighter with 1 health from showing 0.
int Fighter::OwnHealth() const { return int(std::ceil(double(health) * ownMaximum / maximum)); }

// Moves of a person's superstar with their levels: those that it has learned, those of another person's line-up, or the computer's.
static std::vector<Move> ReadMoves(const Tables& tables, const Record& record, int stars, const std::vector<Record>& loadout)
{
    std::vector<Move> moves;
    const auto add = [&](const std::string& id, int level) {
        if (!id.empty() && tables.Find("Ability", id)) moves.push_back(Move::Read(tables, id, level));
    };
    // Learned cards come first and hold points, which LevelFor turns into a level; the other
    // sources hold the level itself. An id found nowhere has level 1.
    const auto levelOf = [&](const std::string& id) {
        for (const Record learned : record.List("InnateCards"))
            if (learned.Text("ID") == id) return Move::LevelFor(tables, learned.Int("Xp"), stars);
        for (const Record& row : loadout)
            if (row.Text("A3") == id) return std::max(1, row.Int("A4", 1));
        for (const char* list : {"AbilityIDs", "AbilitySet"}) // "id:level", "id,level,priority"
            for (const Value& move : record.List(list))
                if (const std::string text = move.To<std::string>(); text.size() > id.size() + 1 && text.starts_with(id))
                    return std::max(1, std::atoi(text.c_str() + id.size() + 1));
        return 1;
    };
    for (const Value& move : record.List("Loadout"))
        if (const std::string id = move.To<std::string>(); !id.empty()) add(id, levelOf(id));
    // The loadout's rows count only when the record's own list gave no move.
    if (moves.empty())
        for (const Record& row : loadout) {
            add(row.Text("A3"), std::max(1, row.Int("A4", 1)));
            if (!moves.empty()) moves.back().priority = row.Int("A5");
        }
    return moves;
}

Fighter Fighter::Read(const Tables& tables, const Record& record, const std::vector<Record>& loadout)
{
    Record row = tables.Find("Wrestler", record.Text("ID"));
    // An unknown fighter takes the figures of the table's first row but keeps its own id.
    if (!row) row = tables.All("Wrestler").front();
    Fighter fighter{.id = record.Text("ID"), .group = row.Text("E8"), .classId = row.Text("A1")};
    fighter.level = std::max(1, record.Int("Level", 1));
    fighter.skill = std::clamp(record.Int("AILevel", 1), 1, 5);

    const int stars = row.Int("A0"), startedStars = record.Int("StartedRarity", stars);
    // The game keeps it as a float, and its figures are rounded up.
    const float evolved =
        stars == startedStars
            ? 1
            : float(tables.Find("EvoParams", "EvoModifier_r" + std::to_string(startedStars) + "_to_r" + std::to_string(stars))
                      .Number("Value", 1));
    const double growth = GrowthOf(row, fighter.level);
    const auto stat = [&](const char* letter, int column) {
        const int low = row.Int(letter + std::to_string(column)), high = row.Int(letter + std::to_string(column + 1));
        // Only the growth is multiplied by the evolution and rounded up, not the low value: 100 to
        // 201 at a growth of 0.5 gives 100 + 51 = 151.
        return Saturate<int>(std::ceil(evolved * (growth * double(high - low))) + low);
    };
    // Each loadout holds a factor for health and for the damage of each colour.
    const auto strengthened = [&](int number, int place) {
        // A factor that is missing, 0 or negative counts as 1.
        const double factor = loadout.empty() ? 1 : loadout.front().Number("B" + std::to_string(place), 1);
        return Saturate<int>(std::ceil(RoundHalfAway(number * (factor > 0 ? factor : 1), 6)));
    };

    // ownMaximum keeps this figure when Take raises the other, and OwnHealth needs both.
    fighter.maximum = fighter.ownMaximum = std::max(1, strengthened(stat("B", 0), 0));
    const int left = record.Int("CurrentHP", fighter.maximum);
    // With a loadout the fighter starts at full health; otherwise with what the record says, but
    // at least 1.
    fighter.health = !loadout.empty() ? fighter.maximum : std::clamp(left, 1, fighter.maximum);
    int place = 0;
    for (GemType color : kColors) {
        // The order of kColors decides the columns: B2 and B3 for the first colour, B4 and B5 for
        // the next.
        fighter.gemDamage[color] = strengthened(stat("B", 2 + 2 * place), 1 + place);
        ++place;
    }
    fighter.gemDamage[GemType::Loot] = 1;
    // The order matches the column pairs from F1 on, so moving an entry would swap two figures.
    int* const chances[] = {&fighter.critGemChance, &fighter.critMoveChance, &fighter.critGemDamage, &fighter.critMoveDamage,
        &fighter.dodgeGemChance, &fighter.dodgeMoveChance};
    for (int i = 0; i < int(std::size(chances)); ++i) *chances[i] = stat("F", 1 + 2 * i);
    fighter.moves = ReadMoves(tables, record, stars, loadout);
    double talent =
        tables.Tunable("TalentStatsAbilityAddition", 414) + row.Int("E2") + int(evolved * growth * (row.Int("E3") - row.Int("E2")));
    for (const Move& move : fighter.moves) talent += move.talent;
    fighter.talent = int(talent / tables.Tunable("TalentStatsAbilityMultiplier", 2.2));
    fighter.isFemale = tables.Find("SSGroup", fighter.group).Flag("Gt");
    return fighter;
}

void Fighter::Take(Buffs all)
{
    buffs = std::move(all);
    const BuffQuery query{.effect = BuffEffectType::Health};
    // The share is taken before the maximum changes: 500 of 1000, raised by 20 percent, becomes
    // 600 of 1200.
    const double left = double(health) / maximum;
    maximum = std::max(1, buffs.Boost(maximum, query, {}));
    health = std::clamp(int(std::ceil(left * maximum)), 1, maximum);
    for (const Buff& buff : buffs)
        if (buff.meaning.effect == BuffEffectType::MaxHPToShield && buff.IsInForce())
            fullShield += int(std::ceil(buff.Strength() * maximum));
    shield = fullShield;
    for (Move& move : moves) {
        // Reduced before the charge is worked out, since that depends on the cost and may not
        // exceed it.
        move.cost = buffs.Reduce(move.cost, {.effect = BuffEffectType::MoveCostReduce, .gem = move.color});
        const double start = buffs.Total({.effect = BuffEffectType::StartCharge, .gem = move.color});
        // At a cost of 8, a start of 0.5 fills 4 and a start of 3 fills 3. Exactly 1 is one point,
        // not the whole.
        move.filled = std::clamp(int(start < 1 ? start * move.cost : start), 0, move.cost); // a share or points
    }
}

} // namespace BattleServer
