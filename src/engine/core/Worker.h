#pragma once
#include "engine/core/Promise.h"

#include <atomic>
#include <string>

// Work for other threads touches its own input and result only. Results return in the arrivals step; who awaits one goes
// on in the routines' step:
//
//     List<Row> rows = co_await RunOnPool([bytes] { return ReadRows(bytes); });

// One job: Work runs on a worker thread, then Deliver hands its result over on the main thread.
class ThreadWork {
public:
    virtual ~ThreadWork() = default;
    void Do();
    void DoNow(); // on the main thread: for callers that cannot wait

private:
    friend class Worker;
    virtual void Work() = 0;
    virtual void Deliver() = 0;
    std::atomic<bool> m_taken = false, m_done = false;
};

template <class F>
class PromisedWork : public ThreadWork {
public:
    using Result = std::invoke_result_t<F&>;
    explicit PromisedWork(F work) : m_work(std::move(work)) {}
    const Promise<Result>& GetPromise() const { return m_promise; }

private:
    void Work() override
    {
        try {
            if constexpr (std::is_void_v<Result>) {
                m_work();
                m_result.emplace();
            } else {
                m_result.emplace(m_work());
            }
        } catch (...) {
            m_error = std::current_exception();
        }
    }
    void Deliver() override
    {
        if (!m_promise.IsPending()) return;
        if (m_error) m_promise.Reject(m_error);
        else m_promise.Resolve(std::move(*m_result));
    }
    F m_work;
    Promise<Result> m_promise;
    std::optional<typename Promise<Result>::Value> m_result;
    std::exception_ptr m_error;
};

// Threads with a queue; a single one keeps the order.
class Worker {
public:
    explicit Worker(std::string name, int threads = 1);
    Worker(const Worker&) = delete;
    ~Worker();
    // Ends the threads; what they have not begun two seconds later is dropped. The end of the program stops all workers.
    void Stop();

    template <class F>
    Promise<std::invoke_result_t<F&>> Do(F work)
    {
        auto made = std::make_shared<PromisedWork<F>>(std::move(work));
        made->GetPromise().FinishBy([made = std::weak_ptr(made)] {
            if (auto work = made.lock()) work->DoNow();
        });
        Add(made);
        return made->GetPromise();
    }
    void Add(std::shared_ptr<ThreadWork> work);

    static Worker& Pool(); // with as many threads as the machine runs at once
    static Worker& Disk(); // a single one: a file written twice keeps the newest content, and slow disks hold up nobody else
    static bool IsAnyBusy();

private:
    struct State;
    std::unique_ptr<State> m_state;
};

template <class F>
auto RunOnPool(F work)
{
    return Worker::Pool().Do(std::move(work));
}
