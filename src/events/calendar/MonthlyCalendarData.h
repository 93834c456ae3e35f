#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"

class RewardEntry;

// The three tables of the calendar that rewards a month of logins.

// What each of them gives.
class MonthlyCalendarReward {
public:
    const Ptr<::RewardEntry>& RewardEntry() const;

    std::string RewardID;
    int Amount = 0;

protected:
    void ReadReward(const Record& record);
    void SetReward(const std::string& id, int amount);

private:
    mutable Ptr<::RewardEntry> m_entry; // made when asked for, so that the worker which loads the table makes no items
};

// Another reward for one date.
class MonthlyCalendarAlternativeData : public MonthlyCalendarReward {
public:
    void Populate(const Record& record);
    int Day() const { return AlterDate ? AlterDate->Day() : 0; }

    std::string ID;                    // the date as the file has it
    std::optional<DateTime> AlterDate; // none when that cannot be read
    bool Featured = false;
    bool UsedForUpdate = false;
};

class MonthlyCalendarAlternativeDataManager : public DataManager<MonthlyCalendarAlternativeData> {
    TABLE_MANAGER(MonthlyCalendarAlternativeDataManager)
};

// The reward for the first, second, ... claim of a month.
class MonthlyCalendarData : public MonthlyCalendarReward {
public:
    void Populate(const Record& record);
    void UpdateByAlternativeData(const MonthlyCalendarAlternativeData& alternative); // a day takes only the first of a month
    void TakeBackAlternative();

    std::string ID;
    int Day = 1;
    bool Featured = false;
    bool updatedByAlternativeData = false;

private:
    std::string m_usualReward; // what the day gives in other months
    int m_usualAmount = 0;
    bool m_isUsuallyFeatured = false;
};

class MonthlyCalendarDataManager : public DataManager<MonthlyCalendarData> {
    TABLE_MANAGER(MonthlyCalendarDataManager)
public:
    void UpdateMonthlyRewardListByAlternativeCalendar(); // with the alternatives of the server's month

    int cachedAlternativeMonth = 0, cachedAlternativeYear = 0; // when that was done last

protected:
    void PostLoad() override { UpdateMonthlyRewardListByAlternativeCalendar(); }
    void Clear() override;
};

// A further reward for a number of claims in one month.
class MonthlyCalendarBonusData : public MonthlyCalendarReward {
public:
    void Populate(const Record& record);

    std::string ID;
    int ClaimTarget = 0; // -1: never
};

class MonthlyCalendarBonusDataManager : public DataManager<MonthlyCalendarBonusData> {
    TABLE_MANAGER(MonthlyCalendarBonusDataManager)
};
