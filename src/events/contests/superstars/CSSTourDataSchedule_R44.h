#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"

#include <span>
#include <string>

// What a window of a tour pays to those who use a contest superstar.
struct CSSTourDataBonus_R44 {
    CSSTourDataBonus_R44(std::string_view text, std::string_view cssIdentifier); // "EventPoint:50"

    std::string id; // of an item, mostly the event's own currency
    int quantity = 0;
    std::string cssIdentifier; // for whom; empty: for all
};

// A window in which a tour has bonuses. Times are Unix seconds; it holds from its start until just before its end.
class CSSTourDataSchedule_R44 {
public:
    explicit CSSTourDataSchedule_R44(std::string_view text); // "1700000000:1700086400"

    bool IsActive(int time) const { return startTime <= time && time < endTime; }
    int GetSecondsUntilEnd() const; // negative once it has ended
    ENUM_IN_CLASS(ActiveState, Before = 0, Active, After, None)
    ActiveState GetCurrentActiveState() const;
    int BonusesCount() const;                                     // those that bring something
    std::span<const CSSTourDataBonus_R44> CountedBonuses() const; // so many from the first on: those without an amount stand last
    bool IsGiveReward() const;
    const CSSTourDataBonus_R44& Largest() const;        // stands for all where there is room for one
    int GetHighestBonus(std::string_view itemID) const; // -1 without one

    int startTime = 0, endTime = 0;
    List<CSSTourDataBonus_R44> bonuses;
};
