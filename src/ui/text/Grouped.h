#pragma once
#include <cstdint>
#include <string>

// How players read amounts: 1200 as "1,200", in German as "1.200".
std::string Grouped(int64_t number);
