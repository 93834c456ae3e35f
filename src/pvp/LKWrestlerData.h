#pragma once
#include <string>
#include <string_view>

enum class GenderType;

// The few figures by which the server can name a superstar.
struct LKWrestlerData {
    static GenderType GenderOf(std::string_view superstarId); // Universal for one that the table lacks
    GenderType Gender() const { return GenderOf(ID); }

    std::string ID;
    int level = 0;
    int StartedRarity = 0;
    int hp = 0;
    int talent = 0;
};
