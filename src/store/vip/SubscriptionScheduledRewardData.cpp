#include "store/vip/SubscriptionScheduledRewardData.h"

#include "data/Cells.h"
#include "engine/core/Text.h"

TABLE(SubscriptionScheduledRewardDataManager, "db_SubsScheduledRewards.json", TableFormat::Csv)
COLUMNS(SubscriptionScheduledRewardData)
{
    COLUMN("ID", ID)
    COLUMN("Schedule", Schedule)
    Rewards = ReadPairs(record.Text("Rewards"));
    IsVisible = record.Text("IsVisible") == "TRUE";
    COLUMN("Name", Name)
    COLUMN("Description", Description)
}

std::string SubscriptionScheduledRewardData::RewardCurrency() const { return Rewards.empty() ? "" : Rewards.begin()->key; }

Map<std::string, std::string> ReadPairs(std::string_view cell)
{
    Map<std::string, std::string> pairs;
    for (const std::string& entry : SplitAndTrim(cell, ','))
        if (const List<std::string> parts = Split(entry, ':'); parts.size() >= 2 && !parts[0].empty() && !parts[1].empty())
            pairs.Set(parts[0], parts[1]);
    return pairs;
}
