#pragma once
#include "tests/support/TestRun.h"

#include <chrono>
#include <thread>

// For threads of which the frames know nothing, since they serve sockets of their own: gives them time on the wall clock between frames.
inline void Await(const std::function<bool()>& isOver)
{
    for (int waited = 0; !isOver() && waited < 60'000; waited++) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        GameControls::Frames(1);
    }
    EXPECT_TRUE(isOver());
}
