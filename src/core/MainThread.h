#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

#include <mutex>

// Work that other threads hand to the game; it is done in the next frame, in the order in which it came.
class MainThread : public Singleton<MainThread> {
    COMPONENT(MainThread, Singleton<MainThread>)
public:
    using RoutineFactory = Function<Routine>;

    void Call(Callback<> action);
    // The routine runs on the component that the factory is bound to; if that is gone or inactive, here.
    void CallCoroutine(RoutineFactory factory);
    // Returns when the action has run. Throws ArgumentError without an action, and on the main thread, which would wait for itself.
    void CallAndBlock(Callback<> action);

    void OnFrame() override;
    void OnDestroyed() override;

private:
    struct Batch;
    const std::shared_ptr<Batch>& OpenBatch(); // under the lock

    std::mutex invokeLock;
    std::shared_ptr<Batch> m_batch; // now being collected
};
