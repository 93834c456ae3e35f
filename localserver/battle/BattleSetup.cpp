#include "localserver/battle/BattleSetup.h"

#include "engine/core/Json.h"
#include "localserver/battle/Match.h"
#include "localserver/battle/Tables.h"

#include <algorithm>
#include <stdexcept>

namespace BattleServer {

static constexpr std::string_view kLetters = "KRBGYPLW"; // as Board::kTypes

static constexpr std::string_view kKeys[] = {"board", "breakers", "cut", "falling", "force", "gems", "health", "idle", "kind", "late",
    "level", "lost", "marker", "meters", "moves", "played", "quest", "round", "safe", "seed", "time", "turn"};

static GemType TypeOf(char letter)
{
    const size_t place = kLetters.find(letter);
    if (place == kLetters.npos) throw std::invalid_argument(std::string("There is no gem called ") + letter);
    return Board::kTypes[place];
}

BattleSetup BattleSetup::Read(const std::string& json)
{
    const Value value = Json::Parse(json);
    if (!value.IsMap()) throw std::invalid_argument("A battle is set up by a JSON object, not by " + json);
    for (const auto& [key, ignored] : value.Map())
        if (std::ranges::find(kKeys, key) == std::end(kKeys)) throw std::invalid_argument("No battle is set up by \"" + key + "\"");
    const Record record = value;
    BattleSetup setup{.falling = record.Text("falling"),
        .kind = record.Text("kind"),
        .quest = record.Text("quest"),
        .hasFullMeters = record.Flag("meters"),
        .isSafe = record.Flag("safe")};
    if (value.Contains("seed")) setup.seed = unsigned(value["seed"].To<int64_t>());
    if (value.Contains("round")) setup.round = record.Int("round");
    if (value.Contains("turn")) setup.turnSeconds = record.Int("turn");
    if (value.Contains("marker")) setup.marker = record.Int("marker");
    if (value.Contains("level")) setup.level = record.Int("level");
    setup.idleSeconds = record.Int("idle", setup.idleSeconds);
    setup.lost = record.Int("lost");
    setup.late = record.Int("late");
    setup.bossSeconds = record.Int("time", setup.bossSeconds);
    setup.cut = record.Int("cut");
    for (const Value& id : record.List("breakers")) setup.breakers.push_back(id.Text());
    for (const Value& row : record.List("board")) setup.board.push_back(row.Text());
    for (const Value& move : record.List("moves")) setup.moves.push_back(move.Text());
    for (const Value& name : record.List("force")) setup.force.push_back(name.Text());
    for (const Value& gem : record.List("gems"))
        setup.gems.push_back({gem[0].To<int>(), gem[1].To<int>(), gem[2].Text(), gem.size() > 3 ? gem[3].To<int>() : 0});
    for (const Value& intent : record.List("played")) setup.played.emplace_back(intent[0].To<int>(), intent[1].To<std::string>());
    if (const auto health = record.List("health"); health.size() == 2) setup.health = {health[0].To<int>(), health[1].To<int>()};
    return setup;
}

void BattleSetup::Apply(Match& match) const
{
    for (size_t row = 0; row < board.size() && row < size_t(Board::kRows); ++row)
        for (size_t column = 0; column < board[row].size() && column < size_t(Board::kColumns); ++column)
            match.board.At({int(column), int(row)}) = {.color = TypeOf(board[row][column])};
    for (char letter : falling) match.board.falling.push_back(TypeOf(letter));
    for (const Modified& gem : gems) {
        if (!Board::Contains({gem.column, gem.row})) throw std::invalid_argument("A modified gem lies beside the board");
        Gem& target = match.board.At({gem.column, gem.row});
        const GemModifier modifier = Parse(gem.modifier, GemModifier::None);
        if (modifier == GemModifier::Freeze) target.isFrozen = true;
        else target.modifier = modifier;
        target.counter = gem.value;
        target.owner = kOpponent;
    }
    for (int side : {kUser, kOpponent})
        for (Fighter& fighter : match.sides[size_t(side)].fighters) {
            if (health) fighter.health = std::clamp(fighter.maximum * (*health)[size_t(side)] / 100, 1, fighter.maximum);
            if (level && side == kOpponent) fighter.skill = *level;
            for (Move& move : fighter.moves)
                if (hasFullMeters) move.filled = move.cost;
        }
    if (marker) match.marker = *marker;
    match.isSafe = isSafe;
    match.dice.forced = force;
}

std::string BattleSetup::ToText() const
{
    const Value record = ValueMap{};
    const auto texts = [](const std::vector<std::string>& list) {
        ValueList values;
        for (const std::string& text : list) values.push_back(text);
        return values;
    };
    if (seed) record.Set("seed", int64_t(*seed));
    if (!board.empty()) record.Set("board", texts(board));
    if (!falling.empty()) record.Set("falling", falling);
    if (!kind.empty()) record.Set("kind", kind);
    if (!quest.empty()) record.Set("quest", quest);
    if (!moves.empty()) record.Set("moves", texts(moves));
    ValueList modified, intents;
    for (const Modified& gem : gems) modified.push_back(ValueList{gem.column, gem.row, gem.modifier, gem.value});
    if (!gems.empty()) record.Set("gems", modified);
    if (health) record.Set("health", ValueList{(*health)[0], (*health)[1]});
    if (hasFullMeters) record.Set("meters", 1);
    if (isSafe) record.Set("safe", 1);
    if (marker) record.Set("marker", *marker);
    if (level) record.Set("level", *level);
    if (!force.empty()) record.Set("force", texts(force));
    for (const auto& [type, data] : played) intents.push_back(ValueList{type, data});
    if (!played.empty()) record.Set("played", intents);
    return Json::Write(record);
}

} // namespace BattleServer
