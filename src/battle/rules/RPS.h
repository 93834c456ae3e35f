#pragma once
#include "data/DataManager.h"
#include "superstars/Forward.h"

// Which class beats which, and by how much.
class RPSData {
public:
    std::string ID, StrongAgainst; // classes: "Color_Red"
    float DamageBonusPercent = 0;
    void Populate(const Record& record);
};
class RPSDataManager : public DataManager<RPSData> {
    TABLE_MANAGER(RPSDataManager)
public:
    float GetRPSBonus(std::string_view classID); // percent; 0 without a row
};

// The advantage of one class over another, as in rock, paper, scissors.
class RPS {
public:
    static bool IsStrongAgainst(const Ptr<WrestlerItem>& wrestler, const Ptr<WrestlerItem>& opponent);
    static std::string GetStrongAgainstColor(std::string_view classID); // the class that it beats; empty without one
    static std::string GetWeakAgainstColor(std::string_view classID);   // the class that beats it
};
