#include "localserver/battle/Board.h"

#include <algorithm>

namespace BattleServer {

// ---- Cells

const std::vector<Cell>& Board::AllCells()
{
    static const std::vector<Cell> cells = [] {
        std::vector<Cell> all;
        for (int row = 0; row < kRows; ++row)
            for (int column = 0; column < kColumns; ++column) all.push_back({column, row});
        return all;
    }();
    return cells;
}

static std::vector<Cell> Offset(Cell cell, std::initializer_list<Cell> steps)
{
    std::vector<Cell> cells;
    for (Cell step : steps)
        if (const Cell next{cell.column + step.column, cell.row + step.row}; Board::Contains(next)) cells.push_back(next);
    return cells;
}

std::string Board::ToText(const std::vector<Cell>& cells)
{
    std::string text;
    for (Cell cell : cells) text += (text.empty() ? "" : ",") + std::to_string(cell.column) + "," + std::to_string(cell.row);
    return text;
}

std::vector<Cell> Board::Beside(Cell cell) { return Offset(cell, {{0, -1}, {-1, 0}, {1, 0}, {0, 1}}); }
std::vector<Cell> Board::Around(Cell cell) { return Offset(cell, {{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}}); }
std::vector<Cell> Board::RowOf(Cell cell)
{
    std::vector<Cell> cells;
    for (int column = 0; column < kColumns; ++column) cells.push_back({column, cell.row});
    return cells;
}
std::vector<Cell> Board::ColumnOf(Cell cell)
{
    std::vector<Cell> cells;
    for (int row = 0; row < kRows; ++row) cells.push_back({cell.column, row});
    return cells;
}

// ---- What matches

static bool Fits(const Gem& gem, GemType color) { return gem.color == color || (gem.color == GemType::Rainbow && color != GemType::None); }

// All rows of three or more from this cell on to the edge. A rainbow gem belongs to the rows on both of its sides.
void Board::FindRows(std::vector<Line>& rows, Cell start, int right, int down) const
{
    const auto at = [&](int place) { return Cell{start.column + place * right, start.row + place * down}; };
    constexpr int kLength = kColumns;
    for (int first = 0; first + 2 < kLength; ++first) {
        int named = first;
        while (named < kLength && At(at(named)).color == GemType::Rainbow) ++named;
        const GemType color = named < kLength ? At(at(named)).color : kTypes[0];
        if (color == GemType::None || (first > 0 && Fits(At(at(first - 1)), color))) continue; // that row has been found
        int end = first;
        while (end < kLength && Fits(At(at(end)), color)) ++end;
        if (end - first < 3) continue;
        Line& row = rows.emplace_back();
        row = {.color = color, .length = end - first, .isHorizontal = right == 1};
        for (int place = first; place < end; ++place) {
            row.cells.push_back(at(place));
            row.hasRainbow = row.hasRainbow || At(at(place)).color == GemType::Rainbow;
        }
    }
}

static bool Cross(const Line& a, const Line& b)
{
    return a.color == b.color && std::any_of(a.cells.begin(), a.cells.end(),
                                     [&](Cell cell) { return std::find(b.cells.begin(), b.cells.end(), cell) != b.cells.end(); });
}

std::vector<Line> Board::FindLines() const
{
    std::vector<Line> rows, lines;
    for (int row = 0; row < kRows; ++row) FindRows(rows, {0, row}, 1, 0);
    for (int column = 0; column < kColumns; ++column) FindRows(rows, {column, 0}, 0, 1);
    for (Line& row : rows) {
        for (auto line = lines.begin(); line != lines.end();) {
            if (!Cross(row, *line)) {
                ++line;
                continue;
            }
            if (line->length >= row.length) {
                row.length = line->length;
                row.isHorizontal = line->isHorizontal;
                std::swap(row.cells, line->cells); // the longest row stays in front
            }
            row.hasRainbow = row.hasRainbow || line->hasRainbow;
            for (Cell cell : line->cells)
                if (std::find(row.cells.begin(), row.cells.end(), cell) == row.cells.end()) row.cells.push_back(cell);
            line = lines.erase(line);
        }
        lines.push_back(std::move(row));
    }
    return lines;
}

bool Board::IsMatched(Cell cell) const
{
    const auto matches = [&](GemType color) {
        const auto count = [&](int right, int down) {
            int same = 0;
            for (Cell next{cell.column + right, cell.row + down}; Contains(next) && Fits(At(next), color);
                next = {next.column + right, next.row + down})
                ++same;
            return same;
        };
        return count(-1, 0) + count(1, 0) >= 2 || count(0, -1) + count(0, 1) >= 2;
    };
    const GemType color = At(cell).color;
    if (color == GemType::None) return false;
    return color == GemType::Rainbow ? std::any_of(std::begin(kTypes), std::end(kTypes) - 1, matches) : matches(color);
}

// ---- Swaps

bool Board::CanSwap(const Swap& swap) const
{
    if (!Contains(swap.from) || !Contains(swap.to)) return false;
    if (std::abs(swap.from.column - swap.to.column) + std::abs(swap.from.row - swap.to.row) != 1) return false;
    for (Cell cell : {swap.from, swap.to})
        if (At(cell).color == GemType::None || IsHeld(cell)) return false;
    Board& board = const_cast<Board&>(*this); // as it was before this returns
    board.Exchange(swap);
    const bool matches = IsMatched(swap.from) || IsMatched(swap.to);
    board.Exchange(swap);
    return matches;
}

std::vector<Swap> Board::FindSwaps() const
{
    std::vector<Swap> swaps;
    for (Cell cell : AllCells())
        for (Cell to : {Cell{cell.column + 1, cell.row}, Cell{cell.column, cell.row + 1}})
            if (CanSwap({cell, to})) swaps.push_back({cell, to});
    return swaps;
}

std::vector<Swap> Board::Shuffle()
{
    constexpr int kTries = 300;
    if (!FindSwaps().empty()) return {};
    for (int i = 0; i < kTries; ++i) {
        Board tried = *this;
        std::vector<Cell> cells = CellsWhere([](const Gem& gem) { return !gem.isFrozen; });
        m_die->Shuffle(cells);
        std::vector<Swap> pairs;
        for (size_t place = 0; place + 1 < cells.size(); place += 2) pairs.push_back({cells[place], cells[place + 1]});
        for (const Swap& pair : pairs) tried.Exchange(pair);
        if (!tried.FindLines().empty() || tried.FindSwaps().empty()) continue; // a shuffle hits nobody
        *this = std::move(tried);
        return pairs;
    }
    Fill();
    return {};
}

// ---- New gems

GemType Board::NewColor()
{
    if (falling.empty()) return kTypes[size_t(m_die->Pick({weights.begin(), weights.end()}))];
    const GemType color = falling.front();
    falling.pop_front();
    return color;
}

void Board::Fill()
{
    do {
        m_gems = {};
        for (Cell cell : AllCells()) {
            do {
                At(cell).color = kTypes[size_t(m_die->Pick({weights.begin(), weights.end()}))];
            } while (IsMatched(cell));
        }
    } while (FindSwaps().empty());
}

std::vector<Board::Fall> Board::Settle()
{
    std::vector<Fall> falls;
    for (int column = 0; column < kColumns; ++column) {
        int floor = kRows - 1;
        for (int row = kRows - 1; row >= 0; --row) {
            Gem& gem = At({column, row});
            if (gem.color == GemType::None) continue;
            if (row != floor || gem.isNew) falls.push_back({{column, row}, {column, floor}, std::exchange(gem.isNew, false)});
            if (row != floor) At({column, floor}) = std::exchange(gem, {});
            --floor;
        }
        for (int start = -1; floor >= 0; --floor, --start) {
            At({column, floor}) = {.color = NewColor()};
            falls.push_back({{column, start}, {column, floor}, true});
        }
    }
    return falls;
}

} // namespace BattleServer
