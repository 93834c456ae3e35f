/*
 * Gives special matches their own rules. A table pairs each kind with a test and the hooks it
 * needs; KindsOf hands back the rows that fit, so several kinds can act on one match. The hooks
 * read numbers from tables by quest ID or from the battle data, change the match and queue Steps
 * on its frame. Points and Scoring share the hook that adds to the score, while the turn limit and
 * the stars belong to Scoring alone.
 */
#include "localserver/battle/MatchKinds.h"

#include "engine/core/Numbers.h"
#include "localserver/battle/Match.h"

#include <algorithm>
#include <cmath>

namespace BattleServer {

namespace {

// ---- Survival: on one's feet when the turns are over

Record SurvivalOf(const Match& match) { return match.tables.FindHere("SurvivalMatch", match.quest.Text("QuestID")); }
int TurnsToSurvive(const Match& match) { return std::max(1, SurvivalOf(match).Int("A1", 10)); }

void BeginSurvival(Match& match)
{
    // Without the marker, moves that push it return at once and do nothing.
    match.hasMarker = false;
    const Record row = SurvivalOf(match);
    for (Fighter& fighter : match.Of(kUser).fighters)
        for (Move& move : fighter.moves) {
            // The cost must fall first, since the next step uses it as the upper limit for the
            // charge. A cost of 3 with a C1 of 5 becomes 0.
            if (move.isFinisher) move.cost = std::max(0, move.cost - row.Int("C1"));
            move.filled = std::clamp(row.Int("B1"), move.filled, move.cost);
        }
}
void CountSurvival(Match& match, int side)
{
    // While the user is held the count is not checked, so a match whose turns are over goes on
    // until the user is free.
    if (side != kUser || match.IsHeld(kUser)) return;
    // With 10 turns to survive, turn 1 shows 10, turn 10 shows 1, and the match ends as turn 11
    // begins.
    const int left = TurnsToSurvive(match) - match.turnCount + 1;
    if (left <= 0) return match.End(kUser);
    match.frame.Then(Steps::UpdateSurvivalTurnCounter, left);
}

// ---- Hardcore: one colour is a weapon

GemType WeaponOf(const Match& match)
{
    // Needs at least one fighter in the list. A class without the prefix, or with a colour that
    // does not parse, gives Black.
    const std::string& name = match.Of(kOpponent).fighters.front().classId; // "Color_Red"
    return name.starts_with("Color_") ? Parse(name.substr(6), GemType::Black) : GemType::Black;
}

// ---- Quests whose gems are not the usual ones

void WeighGems(Match& match)
{
    const Record row = match.tables.FindHere("AlternateGemWeight", match.quest.Text("QuestID"));
    const char* const columns[] = {"A1", "A2", "A4", "A6", "A5", "A3", "B1"}; // as Board::kTypes
    for (size_t place = 0; row && place < std::size(columns); ++place) match.board.weights[place] = row.Int(columns[place]);
}

Record SpawnOf(const Match& match) { return match.tables.FindHere("GemModSpawn", match.quest.Text("QuestID")); }
// So that it favours nobody, chance decides whose it is.
void Spawn(Match& match, Cell cell, const Record& row)
{
    constexpr int kTwice = 2;
    int strength = row.Int("D3", kTwice);
    GemModifier modifier = Parse(row.Text("A1"), GemModifier::None);
    if (modifier == GemModifier::RandomMod) { // nobody knows before what it is
        modifier = Modifiers::AtRandom(match.dice.falling);
        // A multiplier that came by chance is 2, whatever D3 says.
        if (modifier == GemModifier::Multiplier) strength = kTwice;
    }
    match.Modify(cell, modifier, strength < 0 ? kTwice : strength, match.dice.falling.Below(2), nullptr);
}
bool SpawnArrival(Match& match, Cell cell)
{
    const Record row = SpawnOf(match);
    // A C1 of 25 lets the rolls 0 to 24 through, which is 25 in 100.
    if (match.dice.falling.Below(100) >= row.Int("C1")) return false;
    Spawn(match, cell, row);
    return true;
}
// Every so many turns some gems of a colour change, with stamps that tell it.
void SpawnSome(Match& match, int side)
{
    const Record row = SpawnOf(match);
    const int interval = row.Int("D1");
    // Turn 1 needs its own test because 0 is divisible by any interval. With an interval of 3 the
    // gems come on turns 4, 7 and 10.
    if (side != kUser || interval <= 0 || match.turnCount < 2 || (match.turnCount - 1) % interval != 0) return;
    const auto color = Parse<GemType>(row.Text("F1"));
    std::vector<Cell> cells = match.board.CellsWhere([&](const Gem& gem) {
        return gem.modifier == GemModifier::None && !gem.isFrozen && gem.color != GemType::Loot && (!color || gem.color == *color);
    });
    match.dice.falling.Shuffle(cells);
    // Cutting a shuffled list picks at random without taking a cell twice. A negative D2 must
    // become 0 before the cast, or it would turn into a huge size.
    cells.resize(std::min(cells.size(), size_t(std::max(0, row.Int("D2")))));
    match.ShowStamps(cells, Match::Stamp::OfNewModifier, Parse(row.Text("A1"), GemModifier::None), row.Int("D3", 2));
    match.frame.Next();
    for (Cell cell : cells) Spawn(match, cell, row);
    match.EndStamps(cells);
}

// ---- Points for what one does; in scoring matches they decide, after some turns

template <class T>
bool Asks(const Record& row, const char* column, T value)
{
    // A column that does not parse, or that names the enumerator with value 0, sets no condition.
    const std::optional<T> wanted = Parse<T>(row.Text(column), EnumText::AnyCase);
    return !wanted || int(*wanted) == 0 || *wanted == value;
}
// As the game reckons what enforcers and mentors add.
int64_t Raised(double points, double share) { return int64_t(std::ceil(RoundHalfAway(points * (1 + RoundHalfAway(share, 6)), 6))); }

void Score(Match& match, int side, const Deed& deed)
{
    if (side != kUser) return;
    const std::vector<Value> chosen = match.battle.List("battleScoreIDs"); // of this chapter; others count everywhere
    const Record boosts = match.battle.Inner("enforceScoreBoostDict");
    for (const Record& row : match.tables.All("BattleScore")) {
        const bool counts = row.Int("Universal") != 0 ||
                            std::ranges::any_of(chosen, [&](const Value& id) { return id.To<std::string>() == row.Text("ID"); });
        if (!counts || Parse(row.Text("Rule"), BattleScoreRule::None) != deed.rule || !Asks(row, "GemColorParam", deed.gem) ||
            !Asks(row, "GemModifierParam", deed.modifier) || !Asks(row, "MoveColorParam", deed.move))
            continue;
        const int rate = std::max(1, row.Int("PointConvertRate", 1));
        // Deeds that do not fill a whole rate wait here for the next call. With a rate of 3, 2
        // waiting and 2 new make one award, and 1 stays.
        int& count = match.restOfDeeds[row.Text("ID")];
        const int times = (count += deed.count) / rate;
        count %= rate;
        if (times <= 0) continue;
        // The boost is rounded up per award, not on the sum: 5 points with a share of 0.1 become
        // 6, so three awards bring 18, not 17.
        match.score += times * Raised(row.Int("Point"), boosts.Number(row.Text("ID")));
        match.frame.With(Steps::AddBattleScore, row.Text("ID"), deed.rule == BattleScoreRule::DamageThreshold ? 1 : times);
    }
}
void CountScoring(Match& match, int side)
{
    const int turns = match.battle.Int("questR46ScoringTurn");
    // A limit of 5 lets turn 5 be played and ends the match as turn 6 begins.
    if (side != kUser || turns <= 0 || match.turnCount <= turns) return;
    match.frame.Then(Steps::TriggerScoringMatchWin, kUser);
    match.frame.Then(Steps::PinStartPin, kOpponent, 1, 1);
    match.frame.Then(Steps::ScoringMatchPinWinCountdown, kUser);
    match.End(kUser);
}
int StarsForScore(const Match& match)
{
    const double most = std::max(1, match.battle.Int("questR46MaxScore"));
    int stars = 0;
    // Counts the shares reached: with a maximum of 1000 and shares of 0.3, 0.6 and 1, a score of
    // 650 earns 2.
    for (const Value& share : match.battle.List("scoringStar")) stars += double(match.ScoreWithMentors()) >= share.To<double>() * most;
    return stars;
}

// ---- Timed: whoever is healthier when the time is over

void ShowTime(Match& match, int side)
{
    if (side == kUser && match.turnCount == 1) match.frame.Then(Steps::SetWGTEndBattleTime, match.endTime);
}

// ---- All of them

bool IsOfType(const Match& match, std::string_view type) { return match.quest.Text("A2") == type; }

// Points must stay shut out of scoring matches: both kinds use Score, and a deed would otherwise
// count twice.
const MatchKind kKinds[] = {
    {.name = "Survival",
        .applies = [](const Match& match) { return match.battle.Flag("isSurvivalMatch"); },
        .begins = BeginSurvival,
        .turnBegins = CountSurvival},
    {.name = "Hardcore",
        .applies = [](const Match& match) { return IsOfType(match, "Hardcore"); },
        .damage = [](const Match& match, GemType color,
                      double damage) { return color == WeaponOf(match) ? damage * Rules::kWeapon : damage; }},
    {.name = "AlternateGemRate",
        .applies = [](const Match& match) { return match.battle.Flag("hasAlterGemWeightMode"); },
        .begins = WeighGems},
    {.name = "GemModSpawn",
        .applies = [](const Match& match) { return match.battle.Flag("hasGemModSpawnMode"); },
        .turnBegins = SpawnSome,
        .gemArrives = SpawnArrival},
    {.name = "Timed", .applies = [](const Match& match) { return match.battle.Flag("isWebGT"); }, .turnBegins = ShowTime},
    {.name = "Points",
        .applies = [](const Match& match) { return match.battle.Flag("isActiveScoringRule") && !match.battle.Flag("isScoringMatch"); },
        .happens = Score},
    {.name = "Scoring",
        .applies = [](const Match& match) { return match.battle.Flag("isScoringMatch"); },
        .turnBegins = CountScoring,
        .happens = Score,
        .stars = StarsForScore},
};

} // namespace

// Raised rounds to 6 places before it rounds up, because 100 * 1.1 is slightly over 110 in a
// double and would otherwise become 111.
int64_t Match::ScoreWithMentors() const { return Raised(double(score), battle.Number("mentorBonusScoreForStipulation")); }

std::vector<const MatchKind*> KindsOf(const Match& match, std::string_view only)
{
    // The pointers lead into the static table, so nobody frees them. An unknown name gives an
    // empty list.
    std::vector<const MatchKind*> kinds;
    for (const MatchKind& kind : kKinds)
        if (only.empty() ? kind.applies(match) : kind.name == only) kinds.push_back(&kind);
    return kinds;
}

} // namespace BattleServer
