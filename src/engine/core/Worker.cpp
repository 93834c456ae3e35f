#include "engine/core/Worker.h"

#include "engine/core/Post.h"
#include "engine/system/App.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <pthread.h>
#include <thread>

static const std::chrono::seconds kLastWork(2);

static std::atomic<int> s_busy = 0;

void ThreadWork::Do()
{
    if (m_taken.exchange(true)) return;
    Work();
    m_done = true;
    m_done.notify_all();
}

void ThreadWork::DoNow()
{
    Do();
    m_done.wait(false);
    Deliver();
}

struct Worker::State {
    std::string name;
    int count;
    std::vector<std::thread> threads; // begin with the first work
    std::mutex lock;
    std::condition_variable changed;
    std::deque<std::shared_ptr<ThreadWork>> queue;
    std::chrono::steady_clock::time_point end = std::chrono::steady_clock::time_point::max();

    void Run()
    {
        pthread_setname_np(pthread_self(), name.substr(0, 15).c_str());
        std::unique_lock hold(lock);
        for (;;) {
            bool ends = end != std::chrono::steady_clock::time_point::max();
            if (ends && (queue.empty() || std::chrono::steady_clock::now() > end)) return;
            if (queue.empty()) {
                changed.wait(hold);
                continue;
            }
            auto work = std::move(queue.front());
            queue.pop_front();
            hold.unlock();
            work->Do();
            Post([work = std::move(work)] { work->Deliver(); });
            s_busy--;
            hold.lock();
        }
    }
};

static std::mutex s_workersLock; // the pool's threads make some, too
static std::vector<Worker*>& Workers()
{
    static auto& workers = *new std::vector<Worker*>; // never destroyed: a static object may hold a worker, and ends after it
    return workers;
}

// Threads must be gone before static objects are, and those of the pool before others to which they give work.
static const bool s_hooked = App::onExit.Add([] {
    Worker::Pool().Stop();
    for (Worker* worker : Workers()) worker->Stop();
});

Worker::Worker(std::string name, int threads) : m_state(std::make_unique<State>())
{
    m_state->name = std::move(name);
    m_state->count = threads;
    const std::lock_guard hold(s_workersLock);
    Workers().push_back(this);
}

Worker::~Worker()
{
    Stop();
    const std::lock_guard hold(s_workersLock);
    std::erase(Workers(), this);
}

void Worker::Add(std::shared_ptr<ThreadWork> work)
{
    s_busy++;
    {
        std::lock_guard hold(m_state->lock); // other threads give work, too
        m_state->queue.push_back(std::move(work));
        while (int(m_state->threads.size()) < m_state->count) m_state->threads.emplace_back([state = m_state.get()] { state->Run(); });
    }
    m_state->changed.notify_one();
}

void Worker::Stop()
{
    {
        std::lock_guard hold(m_state->lock);
        m_state->end = std::chrono::steady_clock::now() + kLastWork;
    }
    m_state->changed.notify_all();
    for (std::thread& thread : m_state->threads) thread.join();
    m_state->threads.clear();
    m_state->end = std::chrono::steady_clock::time_point::max();
    s_busy -= int(m_state->queue.size());
    m_state->queue.clear();
}

Worker& Worker::Pool()
{
    static Worker* pool = new Worker("pool", int(std::clamp(std::thread::hardware_concurrency(), 2u, 8u)));
    return *pool;
}

Worker& Worker::Disk()
{
    static Worker* disk = new Worker("disk");
    return *disk;
}

bool Worker::IsAnyBusy() { return s_busy > 0; }
