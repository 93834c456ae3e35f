#include "core/MainThread.h"

#include "engine/core/Errors.h"
#include "engine/core/Guard.h"
#include "engine/core/Post.h"

#include <condition_variable>

DESCRIBE(MainThread) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// What came between two frames. Whoever waits for it holds it.
struct MainThread::Batch {
    List<Callback<>> actions;
    List<RoutineFactory> factories;
    bool isDone = false;
    std::condition_variable done;
};

void MainThread::Call(Callback<> action)
{
    const std::lock_guard lock(invokeLock);
    if (!m_batch) m_batch = std::make_shared<Batch>();
    m_batch->actions.Add(std::move(action));
}

void MainThread::CallCoroutine(RoutineFactory factory)
{
    const std::lock_guard lock(invokeLock);
    if (!m_batch) m_batch = std::make_shared<Batch>();
    m_batch->factories.Add(std::move(factory));
}

void MainThread::CallAndBlock(Callback<> action)
{
    if (!action) throw ArgumentError("action");
    if (IsMainThread()) throw ArgumentError("the main thread cannot wait for itself");
    std::unique_lock lock(invokeLock);
    if (!m_batch) m_batch = std::make_shared<Batch>();
    const std::shared_ptr<Batch> batch = m_batch;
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
    Release(*batch);
}

void MainThread::OnDestroyed()
{
    // Nobody will run these any more, and nobody must wait for ever: who comes later joins a batch that is done.
    std::shared_ptr<Batch> batch;
    {
        const std::lock_guard lock(invokeLock);
        if (!m_batch) m_batch = std::make_shared<Batch>();
        batch = m_batch;
    }
    Release(*batch);
    Singleton::OnDestroyed();
}

void MainThread::Release(Batch& batch)
{
    const std::lock_guard lock(invokeLock);
    batch.isDone = true;
    batch.done.notify_all();
}
