#include "engine/net/Traffic.h"

#include <atomic>
#include <mutex>
#include <utility>
#include <vector>

namespace {
struct Watched {
    void* thread;
    Traffic::Look look;
    uint64_t work = 0; // at the last look
};
} // namespace

static std::mutex mutex;
static std::vector<Watched> threads;
static std::atomic<bool> touched = false;

void Traffic::Touch() { touched = true; }

void Traffic::Add(void* thread, Look look)
{
    std::lock_guard lock(mutex);
    threads.push_back({thread, look});
    touched = true;
}

void Traffic::Remove(void* thread)
{
    std::lock_guard lock(mutex);
    std::erase_if(threads, [thread](const Watched& watched) { return watched.thread == thread; });
}

bool Traffic::IsMoving()
{
    if (!touched.exchange(false)) return false;
    std::lock_guard lock(mutex);
    bool moved = false;
    for (Watched& watched : threads) {
        const uint64_t work = watched.look(watched.thread);
        moved |= std::exchange(watched.work, work) != work;
    }
    if (moved) touched = true;
    return moved;
}
