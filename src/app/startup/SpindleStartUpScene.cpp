#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(SpindleStartUpScene)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

bool SpindleStartUpScene::IsBlueprintsDownloaded()
{
    NOT_BUILT();
    return true;
}
