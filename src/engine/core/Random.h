#pragma once
#include <cstdint>
#include <string>
#include <vector>

// The game's dice. Each thread has its own, seeded by the system.
namespace Random {

int Below(int bound);             // 0 to bound - 1; 0 when the bound is 0 or less
int Between(int least, int most); // both included; in either order
float Value();                    // 0 up to, but not, 1
float Between(float least, float most);
double Double();
uint64_t Bits();

template <class T>
void Shuffle(std::vector<T>& items)
{
    for (size_t i = items.size(); i > 1; --i) std::swap(items[i - 1], items[Below(static_cast<int>(i))]);
}

// Tests make the dice fall the same way each time, also those of the threads that throw some later.
void Seed(uint64_t seed);

// Nobody can guess these; a seed does not change them.
std::string SecureBytes(size_t count);
std::string Guid(); // 8-4-4-4-12 lower-case hexadecimal digits

} // namespace Random
