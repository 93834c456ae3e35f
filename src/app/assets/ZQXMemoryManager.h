#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

// Lets go of what nobody uses any more, when screens ask for it or the system is short of memory.
class ZQXMemoryManager : public ZQXSingleton<ZQXMemoryManager> {
    COMPONENT(ZQXMemoryManager, ZQXSingleton<ZQXMemoryManager>)
public:
    // Every 30 s at most. New loads wait for it, and it waits for those under way, but no longer than 3 s: slow ones just go on.
    Routine UnloadUnusedAssetsCoroutine(std::string occasion);
    void applicationDidReceiveMemoryWarning(const std::string& message);

    void OnFirstFrame() override;

    bool busy = false;

private:
    double lastUnloadTime = 0;
};
