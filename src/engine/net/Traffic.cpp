#include "engine/net/Traffic.h"

#include <mutex>
#include <utility>
#include <vector>

namespace {
struct Watched {
    void* thread;
    Traffic::Look look;
};
} // namespace

static std::mutex mutex;
static std::vector<Watched> threads;
static uint64_t lastWork = 0;

void Traffic::Add(void* thread, Look look)
{
    std::lock_guard lock(mutex);
    threads.push_back({thread, look});
}

void Traffic::Remove(void* thread)
{
    std::lock_guard lock(mutex);
    std::erase_if(threads, [thread](const Watched& watched) { return watched.thread == thread; });
}

bool Traffic::IsMoving()
{
    std::lock_guard lock(mutex);
    uint64_t work = 0;
    for (const Watched& watched : threads) work += watched.look(watched.thread);
    return std::exchange(lastWork, work) != work;
}
