#pragma once
#include "engine/core/List.h"

#include <string>
#include <string_view>

// One line of a list of odds.
struct ToolTipItem {
    // From a table's cell, such as "80:!!RARE;20:!!EPIC". What has no colon is left out.
    static List<ToolTipItem> ParseList(std::string_view cell);
    bool operator==(const ToolTipItem&) const = default;

    std::string Value; // percent, without the sign
    std::string Desc;  // text key of the rarity
};
