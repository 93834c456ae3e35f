#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(SpindleStartUpScene)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

bool SpindleStartUpScene::IsReady()
{
    NOT_BUILT();
    return true;
}
bool SpindleStartUpScene::IsBlueprintsLoaded()
{
    NOT_BUILT();
    return false;
}
bool SpindleStartUpScene::IsBlueprintsDownloaded()
{
    NOT_BUILT();
    return true;
}
