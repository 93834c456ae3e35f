#include "localserver/Board.h"

#include <algorithm>

Board::Board(unsigned seed) : m_random(seed) { Shuffle(); }

void Board::Shuffle()
{
    do {
        for (int& gem : m_gems) gem = NewGem();
        Round ignored;
        while (Next(ignored)) {}
    } while (Moves().empty());
}

bool Board::TrySwap(const Swap& swap)
{
    if (!Inside(swap.from) || !Inside(swap.to)) return false;
    const int distance = std::abs(swap.from.column - swap.to.column) + std::abs(swap.from.row - swap.to.row);
    if (distance != 1) return false;
    std::swap(Gem(swap.from), Gem(swap.to));
    if (!Matches().empty()) return true;
    std::swap(Gem(swap.from), Gem(swap.to));
    return false;
}

bool Board::IsInRowOfThree(Cell cell) const
{
    // How many gems of its colour follow it in one direction.
    const auto count = [&](int right, int down) {
        int same = 0;
        for (Cell next{cell.column + right, cell.row + down}; Inside(next) && At(next) == At(cell);
            next = {next.column + right, next.row + down})
            ++same;
        return same;
    };
    return count(-1, 0) + count(1, 0) >= 2 || count(0, -1) + count(0, 1) >= 2;
}

std::vector<Board::Cell> Board::Matches() const
{
    std::vector<Cell> cells;
    for (int row = 0; row < kSize; ++row)
        for (int column = 0; column < kSize; ++column)
            if (IsInRowOfThree({column, row})) cells.push_back({column, row});
    return cells;
}

bool Board::Take(const std::vector<Cell>& cells, Round& round)
{
    round = {};
    for (Cell cell : cells) {
        if (!Inside(cell) || At(cell) == kEmpty) continue;
        ++round.counts[size_t(At(cell))];
        Gem(cell) = kEmpty;
        round.destroyed.push_back(cell);
    }
    for (int column = 0; column < kSize; ++column) {
        int floor = kSize - 1;
        for (int row = kSize - 1; row >= 0; --row) {
            if (At({column, row}) == kEmpty) continue;
            if (row != floor) {
                std::swap(Gem({column, row}), Gem({column, floor}));
                round.falls.push_back({{column, row}, {column, floor}});
            }
            --floor;
        }
        for (; floor >= 0; --floor) {
            Gem({column, floor}) = NewGem();
            round.arrivals.push_back({{column, floor}, At({column, floor})});
        }
    }
    return !round.destroyed.empty();
}

std::vector<Board::Cell> Board::RandomCells(int count)
{
    std::vector<Cell> cells;
    while (int(cells.size()) < std::min(count, kSize * kSize)) {
        Cell cell{int(m_random() % kSize), int(m_random() % kSize)};
        if (std::find(cells.begin(), cells.end(), cell) == cells.end()) cells.push_back(cell);
    }
    return cells;
}

std::vector<Board::Swap> Board::Moves() const
{
    std::vector<Swap> moves;
    for (int column = 0; column < kSize; ++column)
        for (int row = 0; row < kSize; ++row)
            for (Cell to : {Cell{column + 1, row}, Cell{column, row + 1}}) {
                Swap swap{{column, row}, to};
                if (Inside(to) && Worth(swap) > 0) moves.push_back(swap);
            }
    return moves;
}

int Board::Worth(const Swap& swap) const
{
    Board after = *this;
    return after.TrySwap(swap) ? int(after.Matches().size()) : 0;
}
