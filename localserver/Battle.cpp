#include "localserver/Battle.h"

#include "battle/session/BattleMessage.pb.h"
#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Content.h"

#include <algorithm>

namespace {

enum Intent { FirstFrame = 1, SwapGems = 20001, UseAbility = 20004, Quit = 20005, Resurrect = 20006, ConfirmGems = 20007, ExtendIdleTime = 20012, Reconnect = 20031, AutoPlay = 58001 };
enum Step {
    ShowMove = 31000, ShowAttack = 31001, SwitchTag = 31003, SwapBlocks = 32000, FillBoard = 32001, DestroyBlock = 32002, DropBlocks = 32004, FillMeter = 32005,
    SpawnBlock = 32006, SetHP = 32012, SwitchTurn = 32013, OnVictory = 32014, ClearMeter = 32020, InitHP = 32041, DamageText = 32047, ChooseGems = 36001,
    BeginMove = 36002
};

constexpr int kIdleSeconds = 600;
constexpr int kGemTypes[Board::kColors] = {1, 2, 4, 8, 16, 32};
constexpr const char* kColorNames[Board::kColors] = {"Black", "Red", "Blue", "Green", "Yellow", "Purple"};
constexpr const char* kGemIds[Board::kColors] = {"BLACK_GEM", "RED_GEM", "BLUE_GEM", "GREEN_GEM", "YELLOW_GEM", "PURPLE_GEM"};

template <class... N> std::string Join(N... numbers)
{
    std::string text;
    ((text += (text.empty() ? "" : ",") + std::to_string(numbers)), ...);
    return text;
}

std::vector<int> Numbers(const std::string& text)
{
    std::vector<int> numbers;
    for (size_t start = 0; start < text.size(); start = std::min(text.find(',', start), text.size()) + 1) numbers.push_back(std::atoi(text.c_str() + start));
    return numbers;
}

// In the order in which the game fills its board: the bottom row first.
std::string Gems(const Board& board)
{
    std::string gems;
    for (int row = Board::kSize - 1; row >= 0; --row)
        for (int column = 0; column < Board::kSize; ++column) gems += (gems.empty() ? "" : ",") + std::to_string(kGemTypes[board.At({column, row})]);
    return gems;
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
    std::string id = request.query["battleid"];
    bool again = m_board && id == m_id;
    m_id = id;
    if (!again) Begin();

    // Back after a lost connection, the game repeats what it was not answered.
    BattleActionData frame;
    frame.set_type(FirstFrame);
    if (!again) {
        std::string health;
        for (size_t place = 0; place < std::max(m_sides[0].fighters.size(), m_sides[1].fighters.size()); ++place)
            for (const Side& side : m_sides)
                if (place < side.fighters.size()) {
                    const Fighter& fighter = side.fighters[place];
                    health += (health.empty() ? "" : ",") + std::to_string(fighter.hp) + ":" + std::to_string(fighter.maxHp);
                }
        AddAction(frame, {{InitHP, health}, {FillBoard, Gems(*m_board)}});
        frame.mutable_battleaction(0)->clear_exit();
        frame.mutable_battleaction(0)->add_exit(1);
        AddAction(frame, {{SwitchTurn, "0"}});
    }
    frame.set_index(m_index);
    Send(frame);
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
        if (m_sides[side].fighters.empty()) m_sides[side].fighters.push_back({"", 1000, 1000, {20, 20, 20, 20, 20, 20}, {}});
    }
    Value seed = field("randomSeed");
    m_board.emplace(seed.IsNull() ? 1u : unsigned(seed.To<int64_t>()));
    m_choosing.reset();
    m_index = m_turns = 0;
    m_over = false;
}

// Stats grow with the level between the two values of the superstar's row.
Battle::Fighter Battle::ReadFighter(const Value& record) const
{
    std::string id = record["ID"].To<std::string>();
    Value row = m_content.Row("Wrestler", id);
    if (!row) row = m_content.Table("Wrestler")[0];
    int level = record.Contains("Level") ? record["Level"].To<int>() : 1, top = std::max(2, row["A7"].To<int>());
    double growth = std::clamp(double(level - 1) / (top - 1), 0.0, 1.0);
    auto stat = [&](int column) {
        int low = row["B" + std::to_string(column)].To<int>(), high = row["B" + std::to_string(column + 1)].To<int>();
        return low + int(growth * (high - low));
    };
    Fighter fighter{id, std::max(1, record["CurrentHP"].To<int>()), stat(0), {}, {}};
    fighter.hp = std::min(fighter.hp, fighter.maxHp = std::max(fighter.maxHp, fighter.hp));
    for (int color = 0; color < Board::kColors; ++color) fighter.gemDamage[size_t(color)] = stat(2 + 2 * color);
    for (const Value& move : record["Loadout"].List()) {
        Value ability = move.IsText() ? m_content.Row("Ability", move.Text()) : Value();
        if (!ability) continue;
        Value script = m_content.Row("AbilityTriggerScript", ability["B4"].Text());
        int least = std::atoi(script["A3"].Text().c_str()), most = std::atoi(script["A4"].Text().c_str());
        fighter.moves.push_back({move.Text(), ColorOf(ability["B1"].Text()), ability["B2"].To<int>(), least + int(growth * (most - least) / 3), 0,
            script["A0"].Text().starts_with("Choose")});
    }
    return fighter;
}

void Battle::Receive(const std::string& bytes)
{
    BattleActionData intent, answer;
    if (!intent.ParseFromString(bytes)) return;
    answer.set_type(intent.type());
    std::vector<int> numbers = Numbers(intent.data());
    Side& own = m_sides[0];
    if (intent.type() == Quit) {
        End(answer, 1);
    } else if (m_over || intent.type() == ExtendIdleTime || intent.type() == Reconnect) {
        // only the times are new
    } else if (intent.type() == SwapGems && numbers.size() >= 4) {
        Board::Swap swap{{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
        if (m_board->TrySwap(swap)) {
            AddSwap(answer, 0, swap, false);
            AddOpponentsTurn(answer);
        } else {
            AddAction(answer, {{SwapBlocks, intent.data() + "|1"}});
        }
    } else if (intent.type() == AutoPlay) {
        auto ready = std::find_if(own.Now().moves.begin(), own.Now().moves.end(), [](const Move& move) { return move.filled >= move.cost; });
        if (ready != own.Now().moves.end()) AddMove(answer, 0, size_t(ready - own.Now().moves.begin()), {});
        if (!m_over) {
            Board::Swap swap = BestSwap();
            m_board->TrySwap(swap);
            AddSwap(answer, 0, swap, true);
            AddOpponentsTurn(answer);
        }
    } else if (intent.type() == UseAbility && numbers.size() >= 2 && numbers[1] >= 0 && size_t(numbers[1]) < own.Now().moves.size()) {
        auto slot = size_t(numbers[1]);
        const Move& move = own.Now().moves[slot];
        if (move.filled < move.cost) {
            AddAction(answer, {{SwitchTurn, "0"}});
        } else if (move.choosesGems) {
            m_choosing = slot;
            AddAction(answer, {{BeginMove, ""}});
            AddAction(answer, {{ClearMeter, "0," + move.id}});
            AddAction(answer, {{ChooseGems, "1,3,0,0,0,0"}});
        } else {
            AddAction(answer, {{BeginMove, ""}});
            AddMove(answer, 0, slot, {});
            if (!m_over) AddAction(answer, {{SwitchTurn, "0"}}); // a move costs no turn
        }
    } else if (intent.type() == ConfirmGems && m_choosing) {
        std::vector<Board::Cell> cells;
        for (size_t i = 0; i + 1 < numbers.size(); i += 2) cells.push_back({numbers[i], numbers[i + 1]});
        AddMove(answer, 0, *m_choosing, std::move(cells));
        m_choosing.reset();
        if (!m_over) AddAction(answer, {{SwitchTurn, "0"}});
    } else {
        AddAction(answer, {{SwitchTurn, "0"}});
    }
    m_index = std::max(m_index + 1, intent.index());
    answer.set_index(m_index);
    Send(answer);
}

void Battle::Send(BattleActionData& frame)
{
    auto now = int32_t(NowSeconds());
    frame.set_lastactiontime(now);
    frame.set_timeleft(now + kIdleSeconds);
    frame.set_turncount(m_turns);
    if (auto socket = m_socket.lock()) socket->Send(Socket::Kind::Binary, frame.SerializeAsString());
}

// The steps of one action run side by side; the next action waits for all of them.
void Battle::AddAction(BattleActionData& frame, std::vector<std::pair<int, std::string>> steps)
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

void Battle::AddSwap(BattleActionData& frame, int side, const Board::Swap& swap, bool show)
{
    ++m_turns;
    if (show) AddAction(frame, {{SwapBlocks, Join(swap.from.column, swap.from.row, swap.to.column, swap.to.row)}});
    Board::Round round;
    m_board->Next(round);
    AddRounds(frame, side, std::move(round));
}

// A cascade, round after round, and what its gems do.
void Battle::AddRounds(BattleActionData& frame, int side, Board::Round round)
{
    double damage = 0;
    std::vector<std::pair<int, std::string>> fills;
    Fighter& attacker = m_sides[side].Now();
    int combo = 0;
    do {
        std::vector<std::pair<int, std::string>> gone, moved;
        for (Board::Cell cell : round.destroyed) gone.emplace_back(DestroyBlock, Join(cell.column, cell.row, 1));
        for (const Board::Fall& fall : round.falls) moved.emplace_back(DropBlocks, Join(fall.from.column, fall.from.row, fall.to.column, fall.to.row));
        std::array<int, Board::kSize> above{};
        for (const auto& [cell, color] : round.arrivals) moved.emplace_back(SpawnBlock, Join(cell.column, cell.row, -++above[size_t(cell.column)]) + "," + kGemIds[color]);
        AddAction(frame, std::move(gone));
        AddAction(frame, std::move(moved));
        ++combo;
        for (size_t color = 0; color < round.counts.size(); ++color) {
            int count = round.counts[color];
            damage += count * attacker.gemDamage[color] * (1 + 0.1 * (combo - 1));
            for (Move& move : attacker.moves)
                if (count > 0 && move.color == int(color) && move.filled < move.cost) {
                    move.filled = std::min(move.cost, move.filled + count);
                    fills.emplace_back(FillMeter, std::to_string(side) + "," + move.id + "," + Join(count, 0, kGemTypes[color]));
                }
        }
    } while (m_board->Next(round));
    if (m_board->Moves().empty()) {
        m_board->Shuffle();
        AddAction(frame, {{FillBoard, Gems(*m_board)}});
    }
    if (!fills.empty()) AddAction(frame, std::move(fills));
    AddAction(frame, {{ShowAttack, Join(side, std::min(combo, 5), int(damage), 0, 0)}});
    AddDamage(frame, side, int(damage));
}

// Side is the one that hits.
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

void Battle::AddMove(BattleActionData& frame, int side, size_t slot, std::vector<Board::Cell> cells)
{
    Move& move = m_sides[side].Now().moves[slot];
    int damage = move.damage;
    move.filled = 0;
    if (!m_choosing) AddAction(frame, {{ClearMeter, std::to_string(side) + "," + move.id}});
    AddAction(frame, {{ShowMove, Join(side, int(slot), damage, 0, 0)}});
    AddDamage(frame, side, damage);
    if (m_over) return;
    Board::Round round;
    if (m_board->Take(cells.empty() ? m_board->RandomCells(3) : cells, round)) AddRounds(frame, side, std::move(round));
}

void Battle::AddOpponentsTurn(BattleActionData& frame)
{
    if (m_over) return;
    AddAction(frame, {{SwitchTurn, "1"}});
    std::vector<Move>& moves = m_sides[1].Now().moves;
    for (size_t slot = 0; slot < moves.size(); ++slot)
        if (moves[slot].filled >= moves[slot].cost) {
            AddMove(frame, 1, slot, {});
            break;
        }
    if (m_over) return;
    Board::Swap swap = BestSwap();
    m_board->TrySwap(swap);
    AddSwap(frame, 1, swap, true);
    if (!m_over) AddAction(frame, {{SwitchTurn, "0"}});
}

Board::Swap Battle::BestSwap()
{
    std::vector<Board::Swap> moves = m_board->Moves();
    return *std::max_element(moves.begin(), moves.end(), [&](const auto& a, const auto& b) { return m_board->Worth(a) < m_board->Worth(b); });
}

void Battle::End(BattleActionData& frame, int winner)
{
    m_over = true;
    const Fighter& own = m_sides[0].Now();
    int stars = winner != 0 ? 0 : own.hp * 2 > own.maxHp ? 3 : own.hp * 4 > own.maxHp ? 2 : 1;
    frame.set_data("Victory");
    AddAction(frame, {{OnVictory, Join(winner, stars, 0, 0, 0)}});
    ValueList health;
    for (const Fighter& fighter : m_sides[0].fighters) health.push_back(ValueMap{{"ID", fighter.id}, {"CurrentHP", fighter.hp}});
    m_player.Set("battle_result", ValueMap{{"victory", winner == 0}, {"stars", stars}, {"superstars", health}});
}
