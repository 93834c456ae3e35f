#include "core/MainThread.h"

#include "engine/core/Errors.h"
#include "engine/core/Guard.h"
#include "engine/core/Post.h"

#include <condition_variable>

DESCRIBE(MainThread) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// What was handed over between two frames. Callers that wait for it hold it.
struct MainThread::Batch {
    List<Callback<>> actions;
    List<RoutineFactory> factories;
    bool isDone = false;
    std::condition_variable done;

    void Release() // under the lock
    {
        isDone = true;
        done.notify_all();
    }
};

const std::shared_ptr<MainThread::Batch>& MainThread::OpenBatch()
{
    if (!m_batch) m_batch = std::make_shared<Batch>();
    return m_batch;
}

void MainThread::Call(Callback<> action)
{
    const std::lock_guard lock(invokeLock);
    OpenBatch()->actions.Add(std::move(action));
}

void MainThread::CallCoroutine(RoutineFactory factory)
{
    const std::lock_guard lock(invokeLock);
    OpenBatch()->factories.Add(std::move(factory));
}

void MainThread::CallAndBlock(Callback<> action)
{
    if (!action) throw ArgumentError("action");
    if (IsMainThread()) throw ArgumentError("the main thread cannot wait for itself");
    std::unique_lock lock(invokeLock);
    const std::shared_ptr<Batch> batch = OpenBatch();
    batch->actions.Add(std::move(action));
    batch->done.wait(lock, [&] { return batch->isDone; });
}

void MainThread::OnFrame()
{
    std::shared_ptr<Batch> batch;
    {
        const std::lock_guard lock(invokeLock);
        batch.swap(m_batch);
    }
    if (!batch) return;
    for (const Callback<>& action : batch->actions) Guarded("an action for the main thread", [&] { action(); });
    for (const RoutineFactory& factory : batch->factories) {
        Guarded("a routine for the main thread", [&] {
            auto* owner = dynamic_cast<Component*>(factory.Owner());
            Component& host = owner && owner->GetObject().IsActive() ? *owner : *this;
            host.StartRoutine(factory());
        });
    }
    const std::lock_guard lock(invokeLock);
    batch->Release();
}

void MainThread::OnDestroyed()
{
    Singleton::OnDestroyed();
    // Nothing will run any more. The batch stays open, so that later callers do not wait either.
    const std::lock_guard lock(invokeLock);
    OpenBatch()->Release();
}
