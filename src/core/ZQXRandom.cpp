#include "core/ZQXRandom.h"

#include "engine/core/Random.h"

#include <algorithm>
#include <cmath>

float ZQXRandom::GetValue() { return Random::Value(); }
// Rounding in single precision may reach one more than the largest number.
int ZQXRandom::GetValue(int min, int max) { return std::min(int(std::floor(float(max - min + 1) * GetValue() + float(min))), max); }
float ZQXRandom::GetValue(float min, float max) { return (max - min) * GetValue() + min; }
int ZQXRandom::GetRandomIndex(int count) { return int(std::floor((count - 0.001) * GetValue())); }
int ZQXRandom::RandomRange(int min, int max) { return Random::Between(min, max); }
