#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include <string>

class RBEEventData;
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
    Ptr<RBEEventData> GetRBEEventData() const // the event that it belongs to
    {
        NOT_BUILT();
        return nullptr;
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

    int difficulty = 0;
    int m_ClaimedTimestamp = 0;
};
