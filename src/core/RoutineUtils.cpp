#include "core/RoutineUtils.h"

#include "engine/scene/Component.h"

Routine RoutineUtils::Try(Routine routine, Callback<const std::exception&> callback)
{
    try {
        co_await std::move(routine);
    } catch (const std::exception& error) {
        callback(error);
    }
}

Routine RoutineUtils::RunThrowingIterator(Routine routine, Callback<const std::exception*> done)
{
    try {
        co_await std::move(routine);
    } catch (const std::exception& error) {
        done(&error);
        co_return;
    }
    done(nullptr);
}

RoutineHandle RoutineUtils::StartThrowingCoroutine(Component& component, Routine routine, Callback<const std::exception*> done)
{
    return component.StartRoutine(RunThrowingIterator(std::move(routine), std::move(done)));
}
