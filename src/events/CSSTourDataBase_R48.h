#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include <string>

class WrestlerItem;

// What a tour, such as a quest or a feud, pays to those who use contest superstars of a live event in it.
class CSSTourDataBase_R48 {
public:
    ENUM_IN_CLASS(TourMode, PvE = 0, FC, PvP, FF)

    static std::string GetWinConditionLocString(std::string_view condition)
    {
        NOT_BUILT();
        return std::string(condition);
    }
    bool CanGiveReward(std::string_view itemID) const
    {
        NOT_BUILT();
        return false;
    }
    // Whether it is a contest superstar now.
    bool IsCSSAndActive(const WrestlerItem& wrestler) const
    {
        NOT_BUILT();
        return false;
    }
};
