#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// The name of a thing that stands beside an amount: "1 Health Pack", but "0 Health Packs" and "2 Health Packs". What is called otherwise
// when there is one of it has a second text, with "_ONE" behind the key of the first.
//
// Other texts choose their words themselves: "{0} {0:star|stars}" and "<count> <count:star|stars>".
std::string CountedName(std::string_view key, int64_t amount);
