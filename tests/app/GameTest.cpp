#include "engine/scene/Scene.h"
#include "tests/support/Game.h"

TEST(Game, ReachesTheFrontEnd)
{
    Game game("SpindleStartUpScene");
    EXPECT_TRUE(game.Until([] { return SceneManager::GetActive().GetName() == "FrontEndScene"; }, 60));
    game.Run(2);
}
