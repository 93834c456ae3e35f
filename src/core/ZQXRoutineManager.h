#pragma once
#include "core/Singleton.h"

// The time that long work may take from a frame: who does it asks after every piece whether the frame should go on.
//
//     if (ZQXRoutineManager::ShouldYield()) co_await NextFrame();
class ZQXRoutineManager : public ZQXSingleton<ZQXRoutineManager> {
    COMPONENT(ZQXRoutineManager, ZQXSingleton<ZQXRoutineManager>)
public:
    static void BeginFrame();
    static bool ShouldYield();

    void OnFrame() override { BeginFrame(); }
};
