#include "app/startup/SceneFlowManager.h"
#include "engine/core/NotBuilt.h"

GameScene SceneFlowManager::GetCurrentScene()
{
    NOT_BUILT();
    return GameScene::FrontEnd;
}
