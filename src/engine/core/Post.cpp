#include "engine/core/Post.h"
#include "engine/core/Guard.h"
#include "engine/core/List.h"
#include <mutex>
#include <thread>

namespace {
const std::thread::id s_main = std::this_thread::get_id();
std::mutex s_lock;
List<Callback<>>& Waiting()
{
    static List<Callback<>> waiting;
    return waiting;
}
}

void Post(Callback<> call)
{
    std::lock_guard hold(s_lock);
    Waiting().push_back(std::move(call));
}

void RunPosted()
{
    List<Callback<>> calls;
    {
        std::lock_guard hold(s_lock);
        calls.swap(Waiting());
    }
    for (Callback<>& call : calls) Guarded("posted call", [&] { call(); });
}

bool IsMainThread() { return std::this_thread::get_id() == s_main; }
