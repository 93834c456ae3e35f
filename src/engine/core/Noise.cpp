/*
 * Makes gradient noise: PerlinNoise finds the cell a place lies in, asks Slope for the pull of its
 * four corners and blends the answers, first along x, then along y.
 */
#include "engine/core/Noise.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

// The slope of the noise at a whole place, times the way from there.
static float Slope(int x, int y, float dx, float dy)
{
    uint32_t hash = uint32_t(x) * 0x9e3779b1u ^ uint32_t(y) * 0x85ebca77u;
    hash = (hash ^ hash >> 15) * 0xc2b2ae3du;
    // The top 24 bits fit a float exactly and are spread over one full turn.
    float angle = float(hash >> 8) * (6.2831853f / 16777216);
    return std::cos(angle) * dx + std::sin(angle) * dy;
}

float PerlinNoise(float x, float y)
{
    float wholeX = std::floor(x), wholeY = std::floor(y), dx = x - wholeX, dy = y - wholeY;
    // Keeps the conversion to int in range for far places.
    int i = int(std::fmod(wholeX, 65536)), j = int(std::fmod(wholeY, 65536));
    auto ease = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    float low = std::lerp(Slope(i, j, dx, dy), Slope(i + 1, j, dx - 1, dy), ease(dx));
    float high = std::lerp(Slope(i, j + 1, dx, dy - 1), Slope(i + 1, j + 1, dx - 1, dy - 1), ease(dx));
    return std::clamp(0.5f + std::lerp(low, high, ease(dy)) * 0.7071f, 0.0f, 1.0f);
}
