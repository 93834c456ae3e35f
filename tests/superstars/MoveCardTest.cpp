// Cards and rows of moves.
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/moves/MoveCardPopupController.h"
#include "superstars/moves/MoveInfoTileScript.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/moves/MoveTileScript.h"
#include "superstars/rows/AbilityData.h"
#include "tests/superstars/SuperstarFixture.h"
#include "tests/support/Game.h"

namespace {
// Game is a base, so it is running before the members are set from PlayerInfoScript. The order of
// the two fields matters as well: move is read from owner, so owner has to be declared first.
class MoveCardTest : public testing::Test, public Game {
public:
    MoveCardTest() : Game("front end"), owner(PlayerInfoScript::Resources().GetCurrentWrestler()), move(owner->AbilitySet[0]) {}
    Ref<MoveInfoTileScript> Row(const Ptr<MoveTileCell>& cell)
    {
        const Ref<MoveInfoTileScript> row = Instantiate(Template::Load("Prefabs/frontEnd_tile_move"))->GetComponent<MoveInfoTileScript>();
        row->Populate(cell, true);
        return row;
    }
    // Uses the same move for each cell, so rows differ just by the lock and the star count.
    Ptr<MoveTileCell> Cell(bool unlocked, int stars = 5)
    {
        const auto cell = New<MoveTileCell>();
        cell->wrestler = owner;
        cell->ability = move;
        cell->unlocked = unlocked;
        cell->ability_unlock_level = stars;
        return cell;
    }

    const Ptr<WrestlerItem> owner;
    const Ptr<AbilityItem> move;
};
}

TEST_F(MoveCardTest, ARowTellsLevelCostAndWhatIsStillLocked)
{
    const Ref<MoveInfoTileScript> row = Row(Cell(true));
    // An unlocked row puts more text after the name, hence the space in the search; a locked row
    // shows the bare name.
    EXPECT_NE(row->MoveName->GetText().find(move->Form->Name() + " "), std::string::npos);
    EXPECT_EQ(row->MoveCost->GetText(), std::to_string(move->Cost1()));
    EXPECT_FALSE(row->MoveTile()->LockedGroup->IsActiveItself());

    row->Populate(Cell(false, 4), true); // a list fills its rows again
    EXPECT_EQ(row->MoveName->GetText(), move->Form->Name());
    EXPECT_TRUE(row->MoveTile()->LockedGroup->IsActiveItself());
    EXPECT_NE(row->MoveTile()->MoveLockedText->GetText().find('4'), std::string::npos);
    // With 4 stars the text names the number, but with 99 it is empty.
    row->Populate(Cell(false, 99), true);
    EXPECT_EQ(row->MoveTile()->MoveLockedText->GetText(), "") << "nobody gets so many stars";
}

TEST_F(MoveCardTest, AQuestionWaitsUntilTheOneBeforeIsAnswered)
{
    using Priority = MoveCardPopupController::PopupPriority;
    const Ref<MoveCardPopupController> prompt = MoveCardPopupController::Instance();
    std::string answers;
    prompt->ShowPrompt(*move, [&] { answers += "first "; }, nullptr);
    // Has the same priority as the open question, so it is dropped and not queued. The ServerError
    // one below takes the place of the first, whose callback is then lost too.
    prompt->ShowPrompt(*move, [&] { answers += "ignored "; }, nullptr);
    prompt->ShowPrompt(*move, [&] { answers += "urgent "; }, nullptr, Priority::ServerError);
    prompt->OnClickYes();
    // The first click has used up the answer, so a second one must not run the callback again.
    prompt->OnClickYes();
    EXPECT_EQ(answers, "urgent ");
    // Once answered, the prompt takes a new question of normal priority. The callback for the
    // other button may be null.
    prompt->ShowPrompt(*move, nullptr, [&] { answers += "no"; });
    prompt->OnClickNo();
    EXPECT_EQ(answers, "urgent no");
}
