#include "engine/core/Post.h"
#include "engine/core/Guard.h"
#include "engine/core/List.h"
#include <atomic>
#include <mutex>
#include <thread>

namespace {
const std::thread::id s_main = std::this_thread::get_id();
std::mutex s_lock;
std::atomic<bool> s_any = false; // frames without a call take no lock, which would hold up other threads
List<Callback<>>& Waiting()
{
    static auto& waiting = *new List<Callback<>>; // never destroyed: other static objects still post as they go
    return waiting;
}
}

void Post(Callback<> call)
{
    std::lock_guard hold(s_lock);
    Waiting().push_back(std::move(call));
    s_any = true;
}

void RunPosted()
{
    if (!s_any) return;
    List<Callback<>> calls;
    {
        std::lock_guard hold(s_lock);
        s_any = false;
        calls.swap(Waiting());
    }
    for (Callback<>& call : calls) Guarded("posted call", [&] { call(); });
}

bool IsMainThread() { return std::this_thread::get_id() == s_main; }
