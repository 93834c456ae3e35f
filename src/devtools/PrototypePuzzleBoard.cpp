#include "devtools/PrototypePuzzleBoard.h"

#include "core/OptionalFields.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"

DESCRIBE(PrototypeGemTile) { OPTIONAL_FIELDS(GemType) }
DESCRIBE(PrototypePuzzleBoard) { FIELDS(PuzzleGrid, ShouldInitialize) }

void PrototypePuzzleBoard::OnFrame()
{
    if (!ShouldInitialize || IsInitialized) return;
    Init();
    ShouldInitialize = false;
}

void PrototypePuzzleBoard::Init()
{
    if (std::exchange(IsInitialized, true)) return;
    const Line tiles = PuzzleGrid->GetComponentsBelow<PrototypeGemTile>(Inactive::Include);
    for (int i = 0; i < std::min(tiles.Count(), kSize * kSize); ++i) {
        const std::string end = " " + std::to_string(i);
        const Ref<PrototypeGemTile> tile =
            tiles.Find([&](const Ref<PrototypeGemTile>& one) { return one->GetObject().GetName().ends_with(end); });
        if (!tile) continue;
        tile->row = i / kSize;
        tile->col = i % kSize;
        GemBoardObjects[size_t(tile->row)][size_t(tile->col)] = tile;
        tile->GetObject().SetName(Format("Gem_R{0}C{1}", tile->row, tile->col));
    }
}

// No line of three has a corner in its middle.
PrototypePuzzleBoard::Line PrototypePuzzleBoard::GetFakeMatch(ProtoGemEnum gemType)
{
    Line middles;
    for (int row = 0; row < kSize; ++row)
        for (int col = 0; col < kSize; ++col) {
            const bool isCorner = row % (kSize - 1) == 0 && col % (kSize - 1) == 0;
            const Ref<PrototypeGemTile>& tile = GemBoardObjects[size_t(row)][size_t(col)];
            if (tile && !isCorner && (gemType == ProtoGemEnum::None || tile->GemType == gemType)) middles.Add(tile);
        }
    if (middles.empty()) return {};
    const Ref<PrototypeGemTile>& middle = middles[size_t(Random::Below(middles.Count()))];
    return GetNeighborGems(middle->row, middle->col);
}

PrototypePuzzleBoard::Line PrototypePuzzleBoard::GetNeighborGems(int row, int col) const
{
    const bool isAcross = col != 0 && col != kSize - 1;
    Line line;
    for (int step = -1; step <= 1; ++step)
        line.Add(GemBoardObjects[size_t(row + (isAcross ? 0 : step))][size_t(col + (isAcross ? step : 0))]);
    return line;
}
