#pragma once
#include "engine/net/Traffic.h"

#include <atomic>
#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <condition_variable>
#include <mutex>

// The loop of a thread that serves sockets, as tests can watch it.
struct AsioLoop {
    boost::asio::io_context io{1};
    std::atomic<uint64_t> work = 0;

    void Run()
    {
        while (io.run_one()) work++;
    }

    void Watch() { Traffic::Add(this, Look); }
    void Unwatch() { Traffic::Remove(this); }

private:
    static uint64_t Look(void* self)
    {
        AsioLoop& loop = *static_cast<AsioLoop*>(self);
        std::unique_lock lock(loop.m_mutex);
        loop.m_rounds = 3;
        loop.Pass();
        loop.m_passed.wait(lock, [&] { return loop.m_rounds == 0; });
        return loop.work;
    }

    // Between two rounds the loop looks at its sockets; what it finds there runs before the third.
    void Pass()
    {
        boost::asio::post(io, [this] {
            work--;
            std::lock_guard lock(m_mutex);
            if (--m_rounds > 0) Pass();
            else m_passed.notify_all();
        });
    }

    std::mutex m_mutex;
    std::condition_variable m_passed;
    int m_rounds = 0;
};
