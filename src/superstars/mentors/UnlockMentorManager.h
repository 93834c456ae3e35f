#pragma once
#include <string>

// When superstars get a place for a mentor, and whether the player has been told of mentors.
class UnlockMentorManager {
public:
    static bool IsFirstTimeUnlockMentor(); // not told yet; the device remembers it
    static void SetFirstTimeUnlockMentor(bool isFirstTime);

    void UpdateConditionSlotMentor(); // reads the two below from the table of places

    int unlockStar = 0;
    std::string unlockTier; // a member of WrestlerTier by name
};
