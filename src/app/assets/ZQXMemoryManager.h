#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

// Lets go of what nobody uses any more, when screens ask for it or the system is short of memory.
class ZQXMemoryManager : public ZQXSingleton<ZQXMemoryManager> {
    COMPONENT(ZQXMemoryManager, ZQXSingleton<ZQXMemoryManager>)
public:
    // Every 30 s at most. Loads that have not ended 3 s later are cancelled.
    Routine UnloadUnusedAssetsCoroutine(std::string occasion);
    void applicationDidReceiveMemoryWarning(const std::string& message);

    void OnFirstFrame() override;

    bool busy = false;

private:
    double lastUnloadTime = 0;
};
