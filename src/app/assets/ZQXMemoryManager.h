#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

// Lets go of what nobody uses any more, not too often.
class ZQXMemoryManager : public ZQXSingleton<ZQXMemoryManager> {
    COMPONENT(ZQXMemoryManager, ZQXSingleton<ZQXMemoryManager>)
public:
    Routine UnloadUnusedAssetsCoroutine(std::string occasion);
    static void ClearMem(); // at once

    bool busy = false;
};
