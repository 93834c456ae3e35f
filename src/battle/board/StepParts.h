#pragma once
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/session/StepFields.h"

// The fields of a step that names cells of the board: column and row stand side by side.
class StepParts : public StepFields {
public:
    using Cell = PZGameBoardUI_R50::Cell;
    explicit StepParts(std::string_view data) : StepFields(data) {}

    Cell CellAt(int place) const // none outside the board
    {
        const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
        return place + 1 < Count() && puzzle ? puzzle->ParseGridCell(Text(place), Text(place + 1)) : nullptr;
    }
    List<Cell> CellsFrom(int place) const
    {
        List<Cell> cells;
        for (; place + 1 < Count(); place += 2) cells.Add(CellAt(place));
        return cells;
    }
};
