#pragma once
#include <ctime>

// What this thread has computed so far. Where the machine gives its time to others meanwhile, nothing is added.
inline double SecondsOfWork()
{
    timespec used;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return double(used.tv_sec) + double(used.tv_nsec) * 1e-9;
}
