#pragma once
#include <string>

class BeltItem_R39;

// What a belt with its runes does for its wearer, in words.
namespace StrapStatsInfo_R48 {
std::string DescribeBonuses(const BeltItem_R39& belt); // of the belt and its rune sets, a line for each; may be empty
std::string DescribeStats(const BeltItem_R39& belt);   // the sums that are not 0, a line for each
std::string DescribeAll(const BeltItem_R39& belt);     // every single effect, by where it comes from
} // namespace StrapStatsInfo_R48
