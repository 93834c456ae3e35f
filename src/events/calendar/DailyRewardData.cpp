#include "events/calendar/DailyRewardData.h"

#include "data/MiscParams.h"
#include "items/RewardEntry.h"

TABLE(DailyRewardDataManager, "db_DailyReward.json", TableFormat::OldJson)

void DailyRewardDataManager::Clear()
{
    m_last = nullptr;
    DataManager::Clear();
}

void DailyRewardDataManager::ReadRecord(const Record& record)
{
    const std::string id = record.Text("ID");
    if (!m_last || id != "^") {
        m_last = &MakeRow();
        m_last->ID = id;
        AddRow(*m_last);
    }
    DailyRewardEntry entry;
    record.Read("Featured", entry.Featured);
    std::string reward;
    for (const char* column : {"Reward1", "Reward2", "Reward3", "Reward4"}) // the last one counts
        if (const std::string text = record.Text(column); !text.empty()) reward = text;
    if (!reward.empty()) entry.reward = New<RewardEntry>(reward);
    m_last->DailyRewardEntries.Add(entry);
}

Ptr<DailyRewardData> DailyRewardDataManager::FindDay(int& day)
{
    if (const Ptr<DailyRewardData> row = GetRewardData(day); row || GetDataCount() == 0) return row;
    day = day % GetDataCount() + MiscParams::Instance().DailyRewardLoopDate;
    return GetRewardData(day);
}
