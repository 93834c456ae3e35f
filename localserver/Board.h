#pragma once
#include <array>
#include <random>
#include <utility>
#include <vector>

// The gems of a battle: 8 columns and 8 rows, row 0 at the top. Colours are 0 to 5: black, red, blue, green, yellow, purple.
class Board {
public:
    static constexpr int kSize = 8, kColors = 6, kEmpty = -1;
    struct Cell {
        int column, row;
        bool operator==(const Cell&) const = default;
    };
    struct Swap {
        Cell from, to;
    };
    struct Fall {
        Cell from, to;
    };
    // What one round of a cascade does to the board.
    struct Round {
        std::vector<Cell> destroyed;
        std::array<int, kColors> counts{};
        std::vector<Fall> falls;                    // lowest first
        std::vector<std::pair<Cell, int>> arrivals; // with their colours, the first to fall first
    };

    explicit Board(unsigned seed);
    int At(Cell cell) const { return m_gems[size_t(cell.row * kSize + cell.column)]; }
    static bool Inside(Cell cell) { return cell.column >= 0 && cell.column < kSize && cell.row >= 0 && cell.row < kSize; }

    // False, and nothing changes, when it makes no row of three.
    bool TrySwap(const Swap& swap);
    // Takes the rows of three off the board, lets gems fall and new ones arrive. False when there are none.
    bool Next(Round& round) { return Take(Matches(), round); }
    // The same for any cells.
    bool Take(const std::vector<Cell>& cells, Round& round);
    std::vector<Cell> RandomCells(int count);

    std::vector<Swap> Moves() const;
    int Worth(const Swap& swap) const; // how many gems it takes at once
    void Shuffle();

private:
    int& Gem(Cell cell) { return m_gems[size_t(cell.row * kSize + cell.column)]; }
    bool IsInRowOfThree(Cell cell) const;
    std::vector<Cell> Matches() const;
    int NewGem() { return int(m_random() % kColors); }

    std::mt19937 m_random;
    std::array<int, kSize * kSize> m_gems;
};
