#pragma once
#include "engine/core/Value.h"
#include "localserver/Board.h"
#include "localserver/Transport.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class BattleActionData;
class SampleContent;

// Plays the other side of a battle: gems, damage, moves and the opponent's turns. One battle at a time.
class Battle {
public:
    Battle(const SampleContent& content, const Value& player) : m_content(content), m_player(player) {}
    void Open(const Request& request, std::shared_ptr<Socket> socket);

private:
    struct Move {
        std::string id;
        int color, cost, damage, filled = 0;
        bool choosesGems = false;
        bool IsReady() const { return filled >= cost; }
    };
    struct Fighter {
        std::string id;
        int hp, maxHp;
        std::array<int, Board::kColors> gemDamage = {};
        std::vector<Move> moves = {};
        std::optional<size_t> FindReadyMove() const;
    };
    struct Side {
        std::vector<Fighter> fighters;
        size_t active = 0;
        Fighter& Now() { return fighters[active]; }
    };

    using Steps = std::vector<std::pair<int, std::string>>; // each with its data

    void Begin();
    Fighter ReadFighter(const Value& record) const;
    Move ReadMove(const Value& ability, double growth) const;
    std::string HealthOfAll() const;

    void Receive(const std::string& bytes);
    void Play(const BattleActionData& intent, BattleActionData& frame);
    void UseMove(BattleActionData& frame, size_t slot);
    void Send(BattleActionData& frame);

    // These play on, and add to the frame what the game is to show of it.
    static void AddAction(BattleActionData& frame, Steps steps);
    static void AddRound(BattleActionData& frame, const Board::Round& round);
    void AddTurnOf(BattleActionData& frame, int side); // nothing once the battle is over
    void AddCascade(BattleActionData& frame, int side);
    void AddRounds(BattleActionData& frame, int side, Board::Round round);
    void AddDamage(BattleActionData& frame, int side, int damage);
    void AddMove(BattleActionData& frame, int side, size_t slot, const std::vector<Board::Cell>& cells);
    void AddBestTurn(BattleActionData& frame, int side);
    void AddOpponentsTurn(BattleActionData& frame);
    void End(BattleActionData& frame, int winner);
    Board::Swap BestSwap();
    int PlaceOf(int side) const { return 2 * int(m_sides[side].active) + side; }

    const SampleContent& m_content;
    Value m_player;
    std::weak_ptr<Socket> m_socket;
    std::string m_id;
    std::optional<Board> m_board;
    std::array<Side, 2> m_sides;
    std::optional<size_t> m_choosing; // the move that waits for its gems
    int m_index = 0, m_turns = 0;
    bool m_over = false;
};
