#include "localserver/Battle.h"

#include "battle/session/BattleMessage.pb.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

#include <algorithm>

namespace {

// What the game asks for.
enum Intent {
    FirstFrame = 1,
    SwapGems = 20001,
    UseAbility = 20004,
    Quit = 20005,
    ConfirmGems = 20007,
    ExtendIdleTime = 20012,
    Reconnect = 20031,
    AutoPlay = 58001,
};
// What the game is told to show.
enum Step {
    ShowMove = 31000,
    ShowAttack = 31001,
    SwitchTag = 31003,
    SwapBlocks = 32000,
    FillBoard = 32001,
    DestroyBlock = 32002,
    DropBlocks = 32004,
    FillMeter = 32005,
    SpawnBlock = 32006,
    SetHP = 32012,
    SwitchTurn = 32013,
    OnVictory = 32014,
    ClearMeter = 32020,
    InitHP = 32041,
    DamageText = 32047,
    ChooseGems = 36001,
    BeginMove = 36002,
};

constexpr int kPlayer = 0, kOpponent = 1; // the sides
constexpr int kIdleSeconds = 600;
constexpr int kGemTypes[Board::kColors] = {1, 2, 4, 8, 16, 32};
constexpr const char* kColorNames[Board::kColors] = {"Black", "Red", "Blue", "Green", "Yellow", "Purple"};
constexpr const char* kGemIds[Board::kColors] = {"BLACK_GEM", "RED_GEM", "BLUE_GEM", "GREEN_GEM", "YELLOW_GEM", "PURPLE_GEM"};

// The data of a step: its numbers and names with commas between them.
template <class... Part>
std::string Join(const Part&... parts)
{
    return JoinTexts({Value(parts).template To<std::string>()...}, ",");
}

std::vector<int> Numbers(const std::string& text)
{
    std::vector<int> numbers;
    for (const std::string& number : Split(text, ','))
        if (!number.empty()) numbers.push_back(std::atoi(number.c_str()));
    return numbers;
}

// In the order in which the game fills its board: the bottom row first.
std::string Gems(const Board& board)
{
    List<std::string> gems;
    for (int row = Board::kSize - 1; row >= 0; --row)
        for (int column = 0; column < Board::kSize; ++column) gems.Add(std::to_string(kGemTypes[board.At({column, row})]));
    return JoinTexts(gems, ",");
}

int StarsOfVictory(int hp, int maxHp)
{
    if (hp * 2 > maxHp) return 3;
    return hp * 4 > maxHp ? 2 : 1;
}

int ColorOf(const std::string& name)
{
    for (int color = 0; color < Board::kColors; ++color)
        if (name == kColorNames[color]) return color;
    return 1;
}

} // namespace

void Battle::Open(const Request& request, std::shared_ptr<Socket> socket)
{
    m_socket = socket;
    socket->onMessage = [this](const std::string& bytes) { Receive(bytes); };
    const std::string id = request.query["battleid"];
    const bool isNew = !m_board || id != m_id; // back after a lost connection, the game repeats what it was not answered
    m_id = id;

    BattleActionData frame;
    frame.set_type(FirstFrame);
    if (isNew) {
        Begin();
        AddAction(frame, {{InitHP, HealthOfAll()}, {FillBoard, Gems(*m_board)}});
        frame.mutable_battleaction(0)->clear_exit();
        frame.mutable_battleaction(0)->add_exit(1); // only the board is waited for
        AddTurnOf(frame, kPlayer);
    }
    frame.set_index(m_index);
    Send(frame);
}

// "900:1000,..." with the sides taking turns, as PlaceOf counts them.
std::string Battle::HealthOfAll() const
{
    List<std::string> health;
    for (size_t place = 0; place < std::max(m_sides[kPlayer].fighters.size(), m_sides[kOpponent].fighters.size()); ++place) {
        for (const Side& side : m_sides) {
            if (place >= side.fighters.size()) continue;
            const Fighter& fighter = side.fighters[place];
            health.Add(std::to_string(fighter.hp) + ":" + std::to_string(fighter.maxHp));
        }
    }
    return JoinTexts(health, ",");
}

void Battle::Begin()
{
    const Value* asked = m_player.Find("battle");
    Value data = asked ? Json::Parse((*asked)["battle_data"].To<std::string>()) : Value();
    auto field = [&](const char* name) { return data.IsMap() && data.Contains(name) ? data[name] : Value(); };
    const char* lists[] = {"playerWrestlersList", "opponentWrestlersList"};
    for (int side = 0; side < 2; ++side) {
        m_sides[side] = {};
        if (Value list = field(lists[side]); list.IsList())
            for (const Value& record : list.List())
                if (!record.IsNull()) m_sides[side].fighters.push_back(ReadFighter(record));
        if (m_sides[side].fighters.empty()) m_sides[side].fighters.push_back({"", 1000, 1000, {20, 20, 20, 20, 20, 20}, {}}); // a stand-in
    }
    const Value seed = field("randomSeed");
    m_board.emplace(seed.IsNull() ? 1u : unsigned(seed.To<int64_t>()));
    m_choosing.reset();
    m_index = m_turns = 0;
    m_over = false;
}

// A superstar's row holds each stat in two columns, for its first and its last level: health in B0 and B1, then the damage of each colour.
Battle::Fighter Battle::ReadFighter(const Value& record) const
{
    const std::string id = record["ID"].To<std::string>();
    Value row = m_content.Row("Wrestler", id);
    if (!row) row = m_content.Table("Wrestler")[0];
    const int level = record.Contains("Level") ? record["Level"].To<int>() : 1;
    const int highestLevel = std::max(2, row["A7"].To<int>());
    const double growth = std::clamp((level - 1.0) / (highestLevel - 1), 0.0, 1.0);
    const auto stat = [&](int column) {
        const int low = row["B" + std::to_string(column)].To<int>(), high = row["B" + std::to_string(column + 1)].To<int>();
        return low + int(growth * (high - low));
    };

    const int hp = std::max(1, record["CurrentHP"].To<int>());
    Fighter fighter{.id = id, .hp = hp, .maxHp = std::max(hp, stat(0))};
    for (int color = 0; color < Board::kColors; ++color) fighter.gemDamage[size_t(color)] = stat(2 + 2 * color);
    for (const Value& move : record["Loadout"].List())
        if (const Value ability = move.IsText() ? m_content.Row("Ability", move.Text()) : Value())
            fighter.moves.push_back(ReadMove(ability, growth));
    return fighter;
}

Battle::Move Battle::ReadMove(const Value& ability, double growth) const
{
    const Value script = m_content.Row("AbilityTriggerScript", ability["B4"].Text());
    const int leastDamage = script["A3"].To<int>(), mostDamage = script["A4"].To<int>();
    return {.id = ability["ID"].Text(),
        .color = ColorOf(ability["B1"].Text()),
        .cost = ability["B2"].To<int>(),
        .damage = leastDamage + int(growth * (mostDamage - leastDamage) / 3),
        .choosesGems = script["A0"].Text().starts_with("Choose")};
}

std::optional<size_t> Battle::Fighter::FindReadyMove() const
{
    for (size_t slot = 0; slot < moves.size(); ++slot)
        if (moves[slot].IsReady()) return slot;
    return std::nullopt;
}

// ---- What the game asks for

void Battle::Receive(const std::string& bytes)
{
    BattleActionData intent, answer;
    if (!intent.ParseFromString(bytes)) return;
    answer.set_type(intent.type());
    const bool asksOnlyForTimes = intent.type() == ExtendIdleTime || intent.type() == Reconnect;
    if (intent.type() == Quit) End(answer, kOpponent);
    else if (!m_over && !asksOnlyForTimes) Play(intent, answer);
    m_index = std::max(m_index + 1, intent.index());
    answer.set_index(m_index);
    Send(answer);
}

// What cannot be played gives the turn back to the player.
void Battle::Play(const BattleActionData& intent, BattleActionData& frame)
{
    const std::vector<int> numbers = Numbers(intent.data());
    const std::optional<size_t> choosing = std::exchange(m_choosing, std::nullopt); // anything but its gems calls that move off
    const size_t moveCount = m_sides[kPlayer].Now().moves.size();

    if (intent.type() == SwapGems && numbers.size() >= 4) {
        const Board::Swap swap{{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
        if (!m_board->TrySwap(swap)) return AddAction(frame, {{SwapBlocks, intent.data() + "|1"}}); // the gems go back
        AddCascade(frame, kPlayer);
        AddOpponentsTurn(frame);
    } else if (intent.type() == AutoPlay) {
        AddBestTurn(frame, kPlayer);
        AddOpponentsTurn(frame);
    } else if (intent.type() == UseAbility && numbers.size() >= 2 && size_t(numbers[1]) < moveCount) {
        UseMove(frame, size_t(numbers[1]));
    } else if (intent.type() == ConfirmGems && choosing) {
        std::vector<Board::Cell> cells;
        for (size_t i = 0; i + 1 < numbers.size(); i += 2) cells.push_back({numbers[i], numbers[i + 1]});
        AddMove(frame, kPlayer, *choosing, cells);
        AddTurnOf(frame, kPlayer);
    } else {
        AddTurnOf(frame, kPlayer);
    }
}

void Battle::UseMove(BattleActionData& frame, size_t slot)
{
    const Move& move = m_sides[kPlayer].Now().moves[slot];
    if (!move.IsReady()) return AddTurnOf(frame, kPlayer);
    AddAction(frame, {{BeginMove, ""}});
    AddAction(frame, {{ClearMeter, Join(kPlayer, move.id)}});
    if (move.choosesGems) {
        m_choosing = slot;
        return AddAction(frame, {{ChooseGems, "1,3,0,0,0,0"}});
    }
    AddMove(frame, kPlayer, slot, {});
    AddTurnOf(frame, kPlayer); // a move costs no turn
}

// ---- What the game is told

void Battle::Send(BattleActionData& frame)
{
    auto now = int32_t(NowSeconds());
    frame.set_lastactiontime(now);
    frame.set_timeleft(now + kIdleSeconds);
    frame.set_turncount(m_turns);
    if (auto socket = m_socket.lock()) socket->Send(Socket::Kind::Binary, frame.SerializeAsString());
}

// The steps of one action run side by side; the next action waits for all of them.
void Battle::AddAction(BattleActionData& frame, Steps steps)
{
    BattleAction& action = *frame.add_battleaction();
    action.set_actionid(frame.battleaction_size());
    for (auto& [step, data] : steps) {
        action.add_exit(action.battlestep_size());
        BattleStep& added = *action.add_battlestep();
        added.set_step(step);
        added.set_data(std::move(data));
    }
}

void Battle::AddTurnOf(BattleActionData& frame, int side)
{
    if (!m_over) AddAction(frame, {{SwitchTurn, Join(side)}});
}

// What follows a swap that was made on the board.
void Battle::AddCascade(BattleActionData& frame, int side)
{
    ++m_turns;
    Board::Round round;
    m_board->Next(round);
    AddRounds(frame, side, std::move(round));
}

void Battle::AddRound(BattleActionData& frame, const Board::Round& round)
{
    Steps gone, moved;
    for (const Board::Cell cell : round.destroyed) gone.emplace_back(DestroyBlock, Join(cell.column, cell.row, 1));
    for (const auto& [from, to] : round.falls) moved.emplace_back(DropBlocks, Join(from.column, from.row, to.column, to.row));
    std::array<int, Board::kSize> startRows{}; // new gems wait above their column, one over the other
    for (const auto& [cell, color] : round.arrivals) {
        const int startRow = --startRows[size_t(cell.column)];
        moved.emplace_back(SpawnBlock, Join(cell.column, cell.row, startRow, kGemIds[color]));
    }
    AddAction(frame, std::move(gone));
    AddAction(frame, std::move(moved));
}

// Round after round until the board rests, and what the gems do: they fill moves, and each round hits a tenth harder.
void Battle::AddRounds(BattleActionData& frame, int side, Board::Round round)
{
    Fighter& attacker = m_sides[side].Now();
    double damage = 0;
    Steps fills;
    int combo = 0;
    do {
        AddRound(frame, round);
        for (size_t color = 0; color < round.counts.size(); ++color) {
            const int count = round.counts[color];
            damage += count * attacker.gemDamage[color] * (1 + 0.1 * combo);
            for (Move& move : attacker.moves) {
                if (count == 0 || move.color != int(color) || move.IsReady()) continue;
                move.filled = std::min(move.cost, move.filled + count);
                fills.emplace_back(FillMeter, Join(side, move.id, count, 0, kGemTypes[color]));
            }
        }
        ++combo;
    } while (m_board->Next(round));

    if (m_board->Moves().empty()) {
        m_board->Shuffle();
        AddAction(frame, {{FillBoard, Gems(*m_board)}});
    }
    if (!fills.empty()) AddAction(frame, std::move(fills));
    AddAction(frame, {{ShowAttack, Join(side, std::min(combo, 5), int(damage), 0, 0)}});
    AddDamage(frame, side, int(damage));
}

// `side` is the one that hits.
void Battle::AddDamage(BattleActionData& frame, int side, int damage)
{
    Side& other = m_sides[1 - side];
    Fighter& target = other.Now();
    target.hp = std::max(0, target.hp - damage);
    int place = PlaceOf(1 - side);
    AddAction(frame, {{DamageText, Join(place, damage, 0, target.hp)}, {SetHP, Join(place, target.hp, target.maxHp)}});
    if (target.hp > 0) return;
    auto standing = std::find_if(other.fighters.begin(), other.fighters.end(), [](const Fighter& fighter) { return fighter.hp > 0; });
    if (standing == other.fighters.end()) return End(frame, side);
    other.active = size_t(standing - other.fighters.begin());
    AddAction(frame, {{SwitchTag, Join(1 - side, 1 - side)}});
}

// It takes these gems off the board, or without any three by chance.
void Battle::AddMove(BattleActionData& frame, int side, size_t slot, const std::vector<Board::Cell>& cells)
{
    Move& move = m_sides[side].Now().moves[slot];
    int damage = move.damage;
    move.filled = 0;
    AddAction(frame, {{ShowMove, Join(side, int(slot), damage, 0, 0)}});
    AddDamage(frame, side, damage);
    if (m_over) return;
    Board::Round round;
    if (m_board->Take(cells.empty() ? m_board->RandomCells(3) : cells, round)) AddRounds(frame, side, std::move(round));
}

// The first move that is ready, if any, and then the swap that takes the most gems.
void Battle::AddBestTurn(BattleActionData& frame, int side)
{
    const Fighter& fighter = m_sides[side].Now();
    if (const std::optional<size_t> slot = fighter.FindReadyMove()) {
        AddAction(frame, {{ClearMeter, Join(side, fighter.moves[*slot].id)}});
        AddMove(frame, side, *slot, {});
    }
    if (m_over) return;
    const Board::Swap swap = BestSwap();
    m_board->TrySwap(swap);
    AddAction(frame, {{SwapBlocks, Join(swap.from.column, swap.from.row, swap.to.column, swap.to.row)}});
    AddCascade(frame, side);
}

void Battle::AddOpponentsTurn(BattleActionData& frame)
{
    if (m_over) return;
    AddTurnOf(frame, kOpponent);
    AddBestTurn(frame, kOpponent);
    AddTurnOf(frame, kPlayer);
}

Board::Swap Battle::BestSwap()
{
    std::vector<Board::Swap> moves = m_board->Moves();
    return *std::max_element(
        moves.begin(), moves.end(), [&](const auto& a, const auto& b) { return m_board->Worth(a) < m_board->Worth(b); });
}

void Battle::End(BattleActionData& frame, int winner)
{
    m_over = true;
    const Fighter& own = m_sides[kPlayer].Now();
    int stars = winner == kPlayer ? StarsOfVictory(own.hp, own.maxHp) : 0;
    frame.set_data("Victory");
    AddAction(frame, {{OnVictory, Join(winner, stars, 0, 0, 0)}});
    ValueList health;
    for (const Fighter& fighter : m_sides[kPlayer].fighters) health.push_back(ValueMap{{"ID", fighter.id}, {"CurrentHP", fighter.hp}});
    m_player.Set("battle_result", ValueMap{{"victory", winner == kPlayer}, {"stars", stars}, {"superstars", health}});
}
