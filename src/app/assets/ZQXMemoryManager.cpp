#include "app/assets/ZQXMemoryManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(ZQXMemoryManager) {}

Routine ZQXMemoryManager::UnloadUnusedAssetsCoroutine(std::string occasion)
{
    NOT_BUILT();
    co_return;
}
void ZQXMemoryManager::ClearMem() {} // assets that nobody holds are gone already
