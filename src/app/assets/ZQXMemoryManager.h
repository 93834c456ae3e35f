#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

// Lets go of what nobody uses any more, every 30 s at most.
class ZQXMemoryManager : public ZQXSingleton<ZQXMemoryManager> {
    COMPONENT(ZQXMemoryManager, ZQXSingleton<ZQXMemoryManager>)
public:
    Routine UnloadUnusedAssetsCoroutine(std::string occasion);
    static void ClearMem(); // at once
    void applicationDidReceiveMemoryWarning(const std::string& message);

    void OnFirstFrame() override;

    bool busy = false;

private:
    double m_lastUnload = 0;
};
