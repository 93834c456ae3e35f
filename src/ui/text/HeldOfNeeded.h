#pragma once
#include <cstdint>
#include <string>

// "1,200/3,000", with what is held in green, or in red when it is too little.
std::string HeldOfNeeded(int64_t held, int64_t needed);
