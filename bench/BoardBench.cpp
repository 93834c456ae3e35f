/*
 * Measures frames of the battle's board outside a match: while half of it falls, with or without
 * drawing, and at rest. FullBoard starts the app on first use, instantiates the puzzle, fills its
 * 64 cells and waits until the gems have landed, so the timed loops begin with a still board.
 * Cascade then works on the grid of 8 by 8 in three passes that must keep their order: destroy,
 * drop, refill.
 */
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/rules/Enums.h"
#include "engine/render/Drawing.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "tests/support/SampleTables.h"

#include <benchmark/benchmark.h>

// The battle's board alone, full of gems, in a picture of 540 x 960 drawn without a graphics card.
struct FullBoard {
    Ref<SceneObject> scene;
    Ref<PZGameUI_R50> puzzle;
    Ref<PZGameBoardUI_R50> board;

    FullBoard()
    {
        static const bool s_started = [] {
            App::Start({.headless = true});
            LoadSampleTables();
            SceneObject::Make("sprites").AddComponent<SharedSpriteLoader>();
            return true;
        }();
        benchmark::DoNotOptimize(s_started);
        Clock::StepBy(1 / 60.0);
        scene = Instantiate(Template::Load("Prefabs/Battle/Puzzle"));
        puzzle = PZGameUI_R50::Instance();
        board = PZGameBoardUI_R50::Instance();
        RunFrame();
        puzzle->StartGame(nullptr);
        std::string gems;
        // Gems are powers of two from 1 to 32, since % binds tighter than <<: i = 0, 1, 2 give
        // shifts of 0, 5, 4 and so 1, 32, 16.
        for (int i = 0; i < 64; ++i) gems += std::to_string(1 << (i * 5 + i / 8 * 2) % 6) + ",";
        puzzle->OnFillBoard(gems, nullptr);
        while (!board->IsDoneDroppingBlocks()) RunFrame();
        for (int i = 0; i < 30; ++i) RunFrame();
    }
    ~FullBoard() { DestroyNow(scene); }

    // The four lowest rows go, the others fall, and new ones come.
    void Cascade()
    {
        for (int i = 32; i < 64; ++i)
            if (const auto cell = board->GetGridCell(i % 8, i / 8); cell->block)
                cell->block->DestroyBlock(nullptr, -1, nullptr, DestroyType::ColorMatch, false);
        // Row 3 goes to 7 and row 0 to 4, which are the cells of the half destroyed above.
        for (int row = 3; row >= 0; --row)
            for (int column = 0; column < 8; ++column) board->DropBlock_R50(board->GetGridCell(column, row)->block, column, row + 4, false);
        for (int i = 0; i < 32; ++i) {
            const int row = 3 - i / 8;
            // The third number lies four rows above the second: i = 0 gives "0,3,-1,RED_GEM" and i
            // = 31 gives "7,0,-4,RED_GEM".
            puzzle->OnSpawnBlock(std::to_string(i % 8) + "," + std::to_string(row) + "," + std::to_string(row - 4) + ",RED_GEM", nullptr);
        }
    }
};

// A frame while half the board falls: under 12 ms with the fight, so far less without it.
static void BoardCascade(benchmark::State& state)
{
    FullBoard game;
    for (auto _ : state) {
        state.PauseTiming();
        // A new cascade waits until the last one has landed; setting it off is not timed.
        if (game.board->IsDoneDroppingBlocks()) game.Cascade();
        state.ResumeTiming();
        RunFrame();
        if (state.range(0)) Drawing::DrawAnew();
    }
}
BENCHMARK(BoardCascade)->ArgName("drawn")->Arg(0)->Arg(1)->Iterations(600)->Unit(benchmark::kMillisecond);

// A frame in which nothing moves.
static void BoardAtRest(benchmark::State& state)
{
    FullBoard game;
    for (auto _ : state) RunFrame();
}
BENCHMARK(BoardAtRest)->Unit(benchmark::kMicrosecond);
