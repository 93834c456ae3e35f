#include "net/ICMultiplayer.h"

#include "app/startup/SpindleSessionManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(ICMultiplayer) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool ICMultiplayer::IsBlocked()
{
    NOT_BUILT();
    return false;
}
void ICMultiplayer::Reset()
{
    sessionToken.clear();
    sessionTokenTime = 0;
}
void ICMultiplayer::CallProcessGetUserDataWaitForBlueprint(ValueList values)
{
    NOT_BUILT();
    SpindleSessionManager::Instance()->IsUserDataProcessDone = true;
}
void ICMultiplayer::ParseAdsLimit(const Value& limits) { NOT_BUILT(); }
