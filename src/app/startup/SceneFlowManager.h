#pragma once
#include "engine/core/Enum.h"

ENUM(GameScene, AppReloadScene = 0, StartUp, Loading, FrontEnd, Battle)

// Which scene the game is in, and how it gets to the next.
class SceneFlowManager {
public:
    static GameScene GetCurrentScene();
    static bool InFrontEnd() { return GetCurrentScene() == GameScene::FrontEnd; }
    static bool InBattleScene() { return GetCurrentScene() == GameScene::Battle; }
};
