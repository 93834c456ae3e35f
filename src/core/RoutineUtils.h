#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

class Component;

// Routines whose errors go to a callback instead of the log.
class RoutineUtils {
public:
    static Routine Try(Routine routine, Callback<const std::exception&> callback);
    // `done` gets none when the routine ends well.
    static Routine RunThrowingIterator(Routine routine, Callback<const std::exception*> done);
    static RoutineHandle StartThrowingCoroutine(Component& component, Routine routine, Callback<const std::exception*> done);
};
