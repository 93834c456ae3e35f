#include "core/ZQXRandom.h"

#include "engine/core/Numbers.h"
#include "engine/core/Random.h"

#include <algorithm>
#include <cmath>

float ZQXRandom::GetValue() { return Random::Value(); }

int ZQXRandom::GetValue(int min, int max)
{
    const float count = float(int64_t(max) - min + 1);
    return std::clamp(ToInt(std::floor(count * GetValue() + float(min))), std::min(min, max), max); // a float may round past the bounds
}

float ZQXRandom::GetValue(float min, float max) { return (max - min) * GetValue() + min; }
int ZQXRandom::GetRandomIndex(int count) { return int(std::floor((count - 0.001) * GetValue())); }
int ZQXRandom::RandomRange(int min, int max) { return Random::Between(min, max); }
