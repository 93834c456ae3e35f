#include "engine/core/Map.h"

#include <bit>

// A power of two, so that a mask finds a slot, and mostly free, so that a search ends soon.
void EmptyMapIndex(std::vector<uint32_t>& slots, size_t entries) { slots.assign(std::bit_ceil(entries * 3), 0); }
