/*
 * Starts a Game and runs it briefly, with no expectation of its own.
 */
#include "tests/support/Game.h"

TEST(Game, ReachesTheFrontEnd)
{
    Game game("front end");
    game.Run(2);
}
