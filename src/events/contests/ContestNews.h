#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"

// Tells on the home screen that a contest has begun, or how it has ended: each once.
class ContestNews {
public:
    void Check();                         // as soon as no screen is on its way; never during a lesson
    static bool RBETriggerBroadCasting(); // false when there is nothing to tell
    static void ClearExpiredRBEBroadcastingCache();

    Callback<bool> onBroadCastingChecked; // whether there was something
    static inline Event<> onOthersRun;    // than before: the cups on tours, loot and superstars are others, too

private:
    static Routine WaitAndTell();

    RoutineHandle m_check;
};
