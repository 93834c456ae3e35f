#pragma once
#include "core/Singleton.h"

// Spreads long work over frames. After each bit of it, ask whether this frame's time is used up:
//
//     if (ZQXRoutineManager::ShouldYield()) co_await NextFrame();
class ZQXRoutineManager : public ZQXSingleton<ZQXRoutineManager> {
    COMPONENT(ZQXRoutineManager, ZQXSingleton<ZQXRoutineManager>)
public:
    static void BeginFrame();
    static bool ShouldYield();

    void OnFrame() override { BeginFrame(); }
};
