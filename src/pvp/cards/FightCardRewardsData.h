#pragma once
#include "data/DataManager.h"

class CurrencyData;
class RewardEntry;

// What the matches of a fight card pay to line-ups within a range of talent.
class FightCardRewardsData {
public:
    struct RewardItem {
        std::string stringID; // "HardCurrency:10"
        int amount = 1;

        // Made when asked for: its item may stand in a table that loads after this one.
        Ptr<RewardEntry> reward() const;
    };

    std::string ID;
    int Tier = 0;
    int MinTalent = 0, MaxTalent = 0; // of the whole line-up; both count as inside
    List<RewardItem> Items;           // for the first match, the second, ...
    void Populate(const Record& record);

    const std::string& RewardTierID() const { return ID; }
    // "SoftCurrency:500". An unknown id gives no currency, a missing number the amount 0.
    static void GetCurrencyData(std::string_view text, Ptr<CurrencyData>& currency, int& amount);
};

class FightCardRewardsDataManager : public DataManager<FightCardRewardsData> {
    TABLE_MANAGER(FightCardRewardsDataManager)
public:
    List<Ptr<FightCardRewardsData>> GetRewardsForID(std::string_view id); // all tiers, in the order of the table

protected:
    void ReadRecord(const Record& record) override;
};
