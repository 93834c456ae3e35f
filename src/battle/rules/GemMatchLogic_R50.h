#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/List.h"
#include "engine/core/Ref.h"

class PZGameGridCellUI_R50;

// The gems of one match.
class GemMatchLogic_R50 {
public:
    using Cell = Ref<PZGameGridCellUI_R50>;

    GemMatchLogic_R50() = default;
    explicit GemMatchLogic_R50(List<Cell> cells) : matches(std::move(cells)), origMatchCount(matches.Count()) {}

    List<Cell> matches;     // later also those that blasts take along
    int origMatchCount = 0; // the first so many stood in the row itself
    int CachedAIPriority = 0;
    std::array<Cell, 2> swappedGridCells; // none for a match that fell into place

    void SetSwappedGridCell(int index, Cell cell) { swappedGridCells.at(size_t(index)) = std::move(cell); }
    // What its gems of that colour, or only the one at that place, add to the meters of the side that plays.
    int CalcAbilityFillAmount(GemType color, int gemIndex = -1) const;
};
