#include "battle/results/UnseenResult.h"
#include "tests/app/StartFixture.h"

struct UnseenResults : StartedTest {};

// His phone died at the victory, after the server had told the game of it.
TEST_F(UnseenResults, AreToldOnceAtTheNextStart)
{
    for (const bool isSeen : {false, true}) {
        UnseenResult::Note(/*isVictory=*/true);
        if (isSeen) UnseenResult::Forget();
        BeginAgain();
        ASSERT_TRUE(ReachesHome());
        EXPECT_EQ(bool(ShowsPopup("!!UNSEEN_MATCH_WON")), !isSeen);
        if (!isSeen) AnswerPopup();
        Seconds(1);
    }
}
