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

// A thread can take its next step just after it was looked at, so the watch goes on for a while when all seems quiet.
static constexpr int kLooksWhenQuiet = 30;
static std::atomic<int> looksLeft = 0;

void Traffic::Touch() { looksLeft = kLooksWhenQuiet; }

void Traffic::Add(void* thread, Look look)
{
    std::lock_guard lock(mutex);
    threads.push_back({thread, look});
    Touch();
}

void Traffic::Remove(void* thread)
{
    std::lock_guard lock(mutex);
    std::erase_if(threads, [thread](const Watched& watched) { return watched.thread == thread; });
}

bool Traffic::IsMoving()
{
    if (looksLeft == 0) return false;
    looksLeft--;
    std::lock_guard lock(mutex);
    bool moved = false;
    for (Watched& watched : threads) {
        const uint64_t work = watched.look(watched.thread);
        moved |= std::exchange(watched.work, work) != work;
    }
    if (moved) Touch();
    return moved;
}
