#include "engine/core/Random.h"

#include "engine/core/Hash.h"

#include <algorithm>
#include <atomic>
#include <openssl/rand.h>
#include <random>
#include <stdexcept>
#include <utility>

namespace Random {
namespace {

std::atomic<uint64_t> s_seed, s_followers, s_seedings; // never seeded: each thread has luck of its own

std::mt19937_64& Dice()
{
    thread_local std::mt19937_64 dice(uint64_t{std::random_device()()} << 32 | std::random_device()());
    thread_local uint64_t seedings = 0;
    if (const uint64_t now = s_seedings; std::exchange(seedings, now) != now) dice.seed(s_seed + s_followers++);
    return dice;
}

} // namespace

// The distributions of the standard library differ between its versions; a seed should not.
uint64_t Bits() { return Dice()(); }
double Double() { return static_cast<double>(Bits() >> 11) * 0x1p-53; }
float Value() { return static_cast<float>(Bits() >> 40) * 0x1p-24f; }
int Below(int bound) { return bound > 0 ? static_cast<int>((Bits() >> 32) * static_cast<uint64_t>(bound) >> 32) : 0; }

int Between(int least, int most)
{
    if (least > most) std::swap(least, most);
    const uint64_t count = static_cast<uint64_t>(int64_t{most} - least) + 1;
    return static_cast<int>(least + static_cast<int64_t>((Bits() >> 32) * count >> 32));
}

float Between(float least, float most)
{
    return std::clamp(least + (most - least) * Value(), std::min(least, most), std::max(least, most));
}

void Seed(uint64_t seed)
{
    s_seed = seed;
    s_followers = 1;
    s_seedings++;
    Dice().seed(seed);
}

std::string SecureBytes(size_t count)
{
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(count)) != 1)
        throw std::runtime_error("the system gives no random bytes");
    return bytes;
}

std::string Guid()
{
    std::string bytes = SecureBytes(16);
    bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40); // marks a random one
    bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
    std::string text = Hex(bytes);
    for (int place : {8, 13, 18, 23}) text.insert(place, 1, '-');
    return text;
}

} // namespace Random
