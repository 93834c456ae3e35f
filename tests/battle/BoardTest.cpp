#include "app/profile/PlayerInfoScript.h"
#include "battle/board/GemPoolManager_R50.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/GemMatchLogic_R50.h"
#include "engine/core/Bus.h"
#include "engine/core/Format.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "tests/battle/PlayStep.h"
#include "tests/battle/RulesFixture.h"

namespace {
// The board of the battle scene, full of gems, in the user's turn. Its lowest row is black, the next one red.
class BoardTest : public BattleRules {
protected:
    BoardTest()
    {
        BeginBattle();
        battle->mGameState = GameState::P1Turn;
        scene = Instantiate(Template::Load("Prefabs/Battle/Puzzle"));
        puzzle = PZGameUI_R50::Instance();
        board = PZGameBoardUI_R50::Instance();
        Frames(1);
        puzzle->StartGame(nullptr);
        std::string gems;
        for (int i = 0; i < 64; ++i) gems += (i ? "," : "") + std::to_string(1 << i / 8 % 6);
        PlayStep(*this, Steps::FillBoard, gems);
        EXPECT_TRUE(Until([&] { return board->IsDoneDroppingBlocks(); }));
    }

    Ref<PZGameBlockUI_R50> At(int column, int row) const { return board->GetGridCell(column, row)->block; }
    void Expect(int column, int row, GemType color) const
    {
        EXPECT_EQ(At(column, row) ? At(column, row)->gemType : GemType::None, color) << column << row;
    }
    // As a finger that goes down on one cell and moves on to others.
    void Drag(std::vector<std::pair<int, int>> cells)
    {
        const auto from = board->GetGridCell(cells[0].first, cells[0].second);
        puzzle->OnGridCellPress(from, true, 0);
        puzzle->OnGridCellDrag(from, 0);
        for (const auto& [column, row] : cells) puzzle->OnGridCellDragOver(from, board->GetGridCell(column, row), 0);
    }

    Ref<SceneObject> scene;
    Ref<PZGameUI_R50> puzzle;
    Ref<PZGameBoardUI_R50> board;
};
} // namespace

TEST_F(BoardTest, TheServersStepsMoveItsGems)
{
    Expect(0, 7, GemType::Black);
    Expect(3, 6, GemType::Red);
    PlayStep(*this, Steps::DestroyBlock, "3,7,1");
    EXPECT_FALSE(At(3, 7));
    PlayStep(*this, Steps::DropBlocks, "3,6,3,7");
    Expect(3, 7, GemType::Red);
    EXPECT_FALSE(At(3, 6)); // and not taken from the cell that it fell through

    const double before = Clock::Game();
    PlayStep(*this, Steps::SpawnBlock, "3,6,-2,BLUE_GEM");
    Expect(3, 6, GemType::Blue);
    EXPECT_GT(Clock::Game() - before, 0.2 + 0.25); // it waits for its turn above the board, and is looked at when it has landed

    PlayStep(*this, Steps::BoardSwapColumn, "1,3");
    Expect(1, 7, GemType::Red);
    PlayStep(*this, Steps::PZBlockChangeGemType, "1,7,32");
    Expect(1, 7, GemType::Purple);
    // Nonsense moves nothing and holds nobody up.
    for (const char* data : {"", "9,9,9,9", "a,b,c,d", "1"})
        for (Steps step :
            {Steps::SwapBlocks, Steps::DropBlocks, Steps::SpawnBlock, Steps::DestroyBlock, Steps::RandomizeBlocks, Steps::ShuffleBoard})
            PlayStep(*this, step, data);
    EXPECT_EQ(board->GetBlockCount(), 64);
}

TEST_F(BoardTest, ADragSwapsNeighboursAndTellsTheServer)
{
    std::string sent;
    const BusHandler hear = [&](const BusMessage& message) { sent = message.data.Get<std::string>(""); };
    const std::string key = std::to_string(int(UserActions::SwapGems));
    Bus::Add(key, hear);
    puzzle->SetPuzzleState(PuzzleState::Play);
    Drag({{3, 6}, {4, 7}}); // not across a corner
    Frames(60);
    EXPECT_EQ(sent, "");
    // With a real finger this time.
    const auto placeOf = [&](int row) { return ToScreenPoint(board->GetGridCell(3, row)->GetObject()); };
    Input::TouchDown(0, placeOf(6));
    Frames(2);
    Input::TouchMove(0, (placeOf(6) + placeOf(7)) / 2);
    Frames(2);
    Input::TouchMove(0, placeOf(7));
    Frames(2);
    EXPECT_EQ(puzzle->GetPuzzleState(), PuzzleState::SwapBlocks);
    Input::TouchUp(0, placeOf(7));
    EXPECT_EQ(sent, ""); // only once both have arrived
    EXPECT_TRUE(Until([&] { return !sent.empty(); }));
    EXPECT_EQ(sent, "3,6,3,7");
    Expect(3, 7, GemType::Red);

    // Refused: they go back, and a second refusal changes nothing.
    for (int i = 0; i < 2; ++i) {
        PlayStep(*this, Steps::Sub_UndoInvalidSwap);
        Expect(3, 7, GemType::Black);
        EXPECT_EQ(puzzle->GetPuzzleState(), PuzzleState::Play);
    }

    // A turn that ends under the finger takes the gem out of it, so that the next one can be dragged.
    puzzle->OnGridCellPress(board->GetGridCell(0, 0), true, 0);
    EXPECT_TRUE(puzzle->IsPlayerDrawing());
    puzzle->SetPuzzleState(PuzzleState::Ready);
    puzzle->SetPuzzleState(PuzzleState::Play);
    sent.clear();
    Drag({{3, 6}, {3, 7}});
    EXPECT_TRUE(Until([&] { return !sent.empty(); }));
    PlayStep(*this, Steps::Sub_UndoInvalidSwap);

    // Nothing moves in the opponent's turn.
    battle->mGameState = GameState::P2Turn;
    battle->CurrentPlayerTurnIndex = 1;
    Drag({{3, 6}, {3, 7}});
    Frames(60);
    Expect(3, 7, GemType::Black);
    Bus::Remove(key, hear);
}

// Whoever looks for a swap himself is left in peace for five seconds of his turn. Then the gems move so that one sees it.
TEST_F(BoardTest, HelpComesToThoseWhoHesitate)
{
    PlayerInfoScript::Instance()->isDoneNewbieTutorial = true; // in his first match help comes at once
    battle->pzGame = puzzle;
    PlayStep(*this, Steps::ShowGemHint, "3:4,4:4");
    Seconds(2); // of the opponent's turn
    PlayStep(*this, Steps::SwitchTurn, "0");
    const double began = Clock::Game();
    const auto isWide = [&] { return At(3, 4)->GetTransform().GetLocalScale().x > 1.1f; };
    ASSERT_TRUE(Until(isWide, 7));
    EXPECT_NEAR(Clock::Game() - began, 5, 0.2);
    int frames = 0;
    for (; isWide() && frames < 60; ++frames) Frames(1);
    EXPECT_GE(frames, 5);
    EXPECT_LT(frames, 20);
    EXPECT_FALSE(Until(isWide, 3)) << "once, then they rest";
}

TEST_F(BoardTest, AGemKnowsWhatItsModifierCounts)
{
    std::string rows;
    for (const char* name : {"Multiplier", "Submission", "Heal", "Strike"})
        rows += (rows.empty() ? "[" : ",") +
                Format(R"({"GemModifierID": "{0}", "AffectedPlayer": "Both", "ValidGemIDs": "RED_GEM,BLUE_GEM,GREEN_GEM"})", name);
    Rows("GemModifierDataManager", rows + "]");
    const struct {
        GemModifier modifier;
        ParamValue first, second;
        int counter;
    } cases[] = {
        {GemModifier::Multiplier, {}, {}, 2},
        {GemModifier::Multiplier, 3, 6, 3},
        {GemModifier::Submission, 0, {}, 1},
        {GemModifier::Submission, 3, {}, 3},
    };
    for (const auto& c : cases) {
        const Ref<PZGameBlockUI_R50> gem = At(0, 0);
        EXPECT_TRUE(gem->SetGemModifier({.modifier = c.modifier, .param1 = c.first, .param2 = c.second, .owner = 0})) << NameOf(c.modifier);
        EXPECT_EQ(gem->counter, c.counter) << NameOf(c.modifier);
        gem->SetGemModifier({.modifier = GemModifier::None});
    }
    // Frost holds the modifier that the gem has, and lets no other one in.
    const Ref<PZGameBlockUI_R50> gem = At(1, 0);
    gem->SetGemModifier({.modifier = GemModifier::Heal, .owner = 0});
    gem->SetGemModifier({.modifier = GemModifier::Freeze, .owner = 1});
    EXPECT_FALSE(gem->SetGemModifier({.modifier = GemModifier::Strike, .owner = 0}));
    gem->SetGemModifier({.modifier = GemModifier::None});
    EXPECT_EQ(gem->gemModifier, GemModifier::Heal);
    EXPECT_TRUE(gem->gemModifierData);
    gem->ChangeGemType(GemType::Green, false);
    EXPECT_NE(gem->gemType, GemType::Green);
}

TEST_F(BoardTest, ItAnswersForItsCells)
{
    EXPECT_EQ(board->GetBlockCount(GemType::Red, BlockColorMatchType::MatchAll), 16); // of rows 0 and 6
    EXPECT_EQ(board->GetBlockCount(At(0, 0)->GetObject().GetName()), 64);
    EXPECT_FALSE(board->FindBlock("Nobody*"));
    EXPECT_EQ(board->GetGridCellIndex(board->GetGridColumn(21), board->GetGridRow(21)), 21);

    const auto match = New<GemMatchLogic_R50>(List<PZGameBoardUI_R50::Cell>{board->GetGridCell(0, 7), board->GetGridCell(1, 7)});
    board->SwapGridCells({match}, 1, 7, 1, 6);
    EXPECT_EQ(match->matches[1], board->GetGridCell(1, 6));
    board->SetupGemMatch({match}, 1, 7, 1, 6);
    EXPECT_EQ(match->swappedGridCells[0], board->GetGridCell(1, 7));
    board->SwapBlocks(1, 7, 1, 6);
    Expect(1, 7, GemType::Red);
    EXPECT_EQ(At(1, 7)->gridCell, board->GetGridCell(1, 7));

    board->ClearBoard();
    EXPECT_TRUE(Until([&] { return board->GetBlockCount() == 0; }));
}

TEST_F(BoardTest, AGemFromThePoolHasForgottenItsLife)
{
    const Ref<PZGameBlockUI_R50> gem = At(2, 2);
    gem->SetGemModifier({.modifier = GemModifier::Multiplier, .owner = 1});
    gem->realtimeGemDamage = 37;
    PlayStep(*this, Steps::DestroyBlock, "2,2,1");
    EXPECT_FALSE(gem);
    PlayStep(*this, Steps::SpawnBlock, "2,2,-1,RED_GEM");
    EXPECT_EQ(At(2, 2)->realtimeGemDamage, 0);
    Seconds(0.5); // it has bounced as it landed
    EXPECT_EQ(At(2, 2)->GetTransform().GetLocalScale(), At(3, 3)->GetTransform().GetLocalScale());
}
