#pragma once
#include <string>

// One line of a list of odds.
struct ToolTipItem {
    std::string Value; // percent, without the sign
    std::string Desc;  // text key of the rarity
    bool operator==(const ToolTipItem&) const = default;
};
