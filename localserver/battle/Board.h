#pragma once
#include "battle/rules/Enums.h"
#include "localserver/battle/Dice.h"
#include "localserver/battle/Frame.h"

#include <array>
#include <deque>
#include <functional>
#include <string>
#include <vector>

namespace BattleServer {

struct Gem {
    GemType color = GemType::None; // None: no gem
    GemModifier modifier = GemModifier::None;
    int counter = 0; // the number that it shows: strength or turns left
    int owner = -1;  // the side that modified it
    bool isFrozen = false;
    bool isNew = false;          // it takes the place of the one that was there
    int hitsLeft = 2;            // before a super countdown breaks
    std::string move;            // that modified it
    std::string eachTurn, atEnd; // scripts of a super countdown
};

struct Swap {
    Cell from, to;
};

// Gems of one colour, three or more in a row, or several such rows that cross.
struct Line {
    GemType color;
    std::vector<Cell> cells;
    int length = 0; // of its longest row
    bool isHorizontal = false;
    bool hasRainbow = false;
};

// The gems: who may swap which, what matches, what falls. It knows nothing of those who fight.
class Board {
public:
    static constexpr int kColumns = 8, kRows = 8;
    // What may fall, in the order of their weights.
    static constexpr GemType kTypes[] = {
        GemType::Black, GemType::Red, GemType::Blue, GemType::Green, GemType::Yellow, GemType::Purple, GemType::Loot, GemType::Rainbow};
    using Weights = std::array<int, std::size(kTypes)>;

    explicit Board(Die& die) : m_die(&die) {}
    void Fill(); // with gems of which none match yet

    Gem& At(Cell cell) { return m_gems[IndexOf(cell)]; }
    const Gem& At(Cell cell) const { return m_gems[IndexOf(cell)]; }
    static bool Contains(Cell cell) { return cell.column >= 0 && cell.column < kColumns && cell.row >= 0 && cell.row < kRows; }
    static const std::vector<Cell>& AllCells(); // row by row, from the top
    static std::vector<Cell> RowOf(Cell cell);
    static std::vector<Cell> ColumnOf(Cell cell);
    static std::vector<Cell> Around(Cell cell); // up to eight
    static std::vector<Cell> Beside(Cell cell); // up to four
    static std::string ToText(const std::vector<Cell>& cells);
    template <class F>
    std::vector<Cell> CellsWhere(F isWanted) const
    {
        std::vector<Cell> cells;
        for (Cell cell : AllCells())
            if (isWanted(At(cell))) cells.push_back(cell);
        return cells;
    }

    // Whether two neighbours may change places, and something matches then.
    bool CanSwap(const Swap& swap) const;
    bool IsHeld(Cell cell) const { return Contains(cell) && (At(cell).isFrozen || isFixed(At(cell))); }
    void Exchange(const Swap& swap) { std::swap(At(swap.from), At(swap.to)); }
    std::vector<Swap> FindSwaps() const;
    std::vector<Line> FindLines() const;

    struct Fall {
        Cell from, to; // a new gem begins in rows -1, -2 and so on, one over the other, or in the place of the one that it replaces
        bool isNew = false;
    };
    std::vector<Fall> Settle(); // lowest first

    // When no swap is possible, exchanges gems until one is. Answers the pairs; none when only new gems helped.
    std::vector<Swap> Shuffle();

    Weights weights{100, 100, 100, 100, 100, 100, 8, 0};
    std::deque<GemType> falling; // the next gems, before the die is asked
    std::function<bool(const Gem&)> isFixed = [](const Gem&) { return false; };

private:
    static size_t IndexOf(Cell cell) { return size_t(cell.row) * kColumns + size_t(cell.column); }
    GemType NewColor();
    bool IsMatched(Cell cell) const;
    void FindRows(std::vector<Line>& rows, Cell start, int right, int down) const;

    Die* m_die;
    std::array<Gem, kColumns * kRows> m_gems;
};

} // namespace BattleServer
