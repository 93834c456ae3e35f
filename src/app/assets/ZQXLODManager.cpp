#include "app/assets/ZQXLODManager.h"
#include "engine/core/NotBuilt.h"

bool ZQXLODManager::IsLowEndDevice()
{
    NOT_BUILT();
    return false;
}
bool ZQXLODManager::IsHDDevice()
{
    NOT_BUILT();
    return true;
}
