#pragma once
#include <cstdint>
#include <string>

// What somebody owns, where there is little room: "1,200", and from ten million on "12.3M".
std::string HeldAmount(int64_t held);

// "1,200/3,000", with what is held in green, or in red when it is too little.
std::string HeldOfNeeded(int64_t held, int64_t needed);
