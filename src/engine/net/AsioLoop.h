#pragma once
#include "engine/net/Traffic.h"

// Boost 1.74 knows the coroutines of GCC only; clang's are the same. All sources must agree on it.
#define BOOST_ASIO_HAS_CO_AWAIT 1
#define BOOST_ASIO_HAS_STD_COROUTINE 1
#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <condition_variable>
#include <mutex>
#include <utility>

// The loop of a thread that serves sockets, as tests can watch it.
struct AsioLoop {
    boost::asio::io_context io{1};

    void Run()
    {
        while (io.run_one()) m_work++;
    }

    template <class Work>
    void Post(Work work)
    {
        boost::asio::post(io, std::move(work));
        Traffic::Touch();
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
        return loop.m_seen;
    }

    // Between two rounds the loop looks at its sockets; what it finds there runs before the third.
    void Pass()
    {
        boost::asio::post(io, [this] {
            m_work--; // the rounds themselves don't count
            std::lock_guard lock(m_mutex);
            m_seen = m_work;
            if (--m_rounds > 0) Pass();
            else m_passed.notify_all();
        });
    }

    std::mutex m_mutex;
    std::condition_variable m_passed;
    int m_rounds = 0;
    uint64_t m_work = 0, m_seen = 0;
};
