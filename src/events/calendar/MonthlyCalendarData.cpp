#include "events/calendar/MonthlyCalendarData.h"

#include "core/TFUtils.h"
#include "data/Cells.h"
#include "items/RewardEntry.h"

// The alternatives come first: the days take them as soon as they are loaded.
BATCH_TABLE(72, MonthlyCalendarAlternativeDataManager, "db_MonthlyCalendarAlternative.json", TableFormat::Csv)
BATCH_TABLE(73, MonthlyCalendarDataManager, "db_MonthlyCalendar.json", TableFormat::Csv)
BATCH_TABLE(74, MonthlyCalendarBonusDataManager, "db_MonthlyCalendarBonus.json", TableFormat::Csv)

const Ptr<RewardEntry>& MonthlyCalendarReward::RewardEntry() const
{
    if (!m_entry) m_entry = New<::RewardEntry>(RewardID, Amount);
    return m_entry;
}

void MonthlyCalendarReward::ReadReward(const Record& record)
{
    COLUMN("RewardID", RewardID)
    COLUMN("Amount", Amount)
}

void MonthlyCalendarReward::SetReward(const std::string& id, int amount)
{
    RewardID = id;
    Amount = amount;
    m_entry = nullptr;
}

COLUMNS(MonthlyCalendarAlternativeData)
{
    COLUMN("Date", ID)
    COLUMN("Featured", Featured)
    ReadReward(record);
    AlterDate = ReadUtcDate(ID);
}

COLUMNS(MonthlyCalendarData)
{
    COLUMN("ID", ID)
    COLUMN("ID", Day, 1)
    COLUMN("Featured", Featured)
    ReadReward(record);
}

COLUMNS(MonthlyCalendarBonusData)
{
    COLUMN("ClaimTarget", ID)
    COLUMN("ClaimTarget", ClaimTarget)
    ReadReward(record);
}

void MonthlyCalendarData::UpdateByAlternativeData(const MonthlyCalendarAlternativeData& alternative)
{
    if (std::exchange(updatedByAlternativeData, true)) return;
    m_usualReward = RewardID;
    m_usualAmount = Amount;
    m_isUsuallyFeatured = std::exchange(Featured, alternative.Featured);
    SetReward(alternative.RewardID, alternative.Amount);
}

void MonthlyCalendarData::TakeBackAlternative()
{
    if (!std::exchange(updatedByAlternativeData, false)) return;
    SetReward(m_usualReward, m_usualAmount);
    Featured = m_isUsuallyFeatured;
}

void MonthlyCalendarDataManager::UpdateMonthlyRewardListByAlternativeCalendar()
{
    const DateTime now = TFUtils::ServerTimeUtc();
    if (now.Month() != cachedAlternativeMonth || now.Year() != cachedAlternativeYear)
        for (const Ptr<MonthlyCalendarData>& day : GetDatabase()) day->TakeBackAlternative();
    for (const Ptr<MonthlyCalendarAlternativeData>& alternative : MonthlyCalendarAlternativeDataManager::Instance().GetDatabase()) {
        const std::optional<DateTime>& date = alternative->AlterDate;
        if (!date || date->Month() != now.Month() || date->Year() != now.Year() || alternative->UsedForUpdate) continue;
        if (const Ptr<MonthlyCalendarData> day = GetData(std::to_string(alternative->Day()))) {
            day->UpdateByAlternativeData(*alternative);
            alternative->UsedForUpdate = true;
        }
    }
    cachedAlternativeMonth = now.Month();
    cachedAlternativeYear = now.Year();
}

void MonthlyCalendarDataManager::Clear()
{
    DataManager::Clear();
    cachedAlternativeMonth = cachedAlternativeYear = 0;
}
