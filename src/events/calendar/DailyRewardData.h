#pragma once
#include "data/DataManager.h"

class RewardEntry;

struct DailyRewardEntry {
    bool Featured = false;
    Ptr<RewardEntry> reward; // may be none
};

// A day of the login rewards, from "0" on.
class DailyRewardData {
public:
    std::string ID;
    List<DailyRewardEntry> DailyRewardEntries;
};

class DailyRewardDataManager : public DataManager<DailyRewardData> {
    TABLE_MANAGER(DailyRewardDataManager)
public:
    Ptr<DailyRewardData> GetRewardData(int day) { return GetData(std::to_string(day)); }
    // After its last day the table goes on from a certain one: `day` becomes the one that counts. May be none all the same.
    Ptr<DailyRewardData> FindDay(int& day);

protected:
    void ReadRecord(const Record& record) override; // "^" stands for the day of the record before
    void Clear() override;

private:
    DailyRewardData* m_last = nullptr; // while the table is read
};
