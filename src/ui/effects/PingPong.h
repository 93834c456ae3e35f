#pragma once
#include <cmath>

// Rises with the time from 0 to `length` and falls back to 0, over and over.
inline float PingPong(double time, float length)
{
    if (length <= 0) return 0;
    const float phase = float(std::fmod(time, length * 2.0));
    return phase < length ? phase : 2 * length - phase;
}
