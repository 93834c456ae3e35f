#include "events/league/LaurelRewardEventData.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

TABLE(LaurelRewardEventDataManager, "db_LaurelRewardEvent.json", TableFormat::NewJson)
COLUMNS(LaurelRewardEventData)
{
    COLUMN("ID", ID)
    COLUMN("LaurelPoint", LaurelPoints)
    COLUMN("NormalReward", normalRewardsData)
    COLUMN("PremiumReward", premiumRewardsData)
}

// "SoftCurrency:500,GachaToken:1"
static List<LaurelRewardEntry> ReadRewards(const std::string& text)
{
    List<LaurelRewardEntry> rewards;
    if (text.empty()) return rewards;
    for (const std::string& reward : Split(text, ',')) {
        const List<std::string> parts = Split(Trim(reward), ':');
        LaurelRewardEntry entry{parts[0]};
        if (parts.size() > 1 && !TryParseNumber(parts[1], entry.quantity)) entry.quantity = 0;
        rewards.Add(entry);
    }
    return rewards;
}

// As many as there are milestones, whatever the table holds.
static const List<List<LaurelRewardEntry>>& Read(List<List<LaurelRewardEntry>>& rewards, const List<std::string>& texts, size_t milestones)
{
    if (rewards.empty())
        for (size_t i = 0; i < milestones; ++i) rewards.push_back(ReadRewards(i < texts.size() ? texts[i] : ""));
    return rewards;
}
const List<List<LaurelRewardEntry>>& LaurelRewardEventData::NormalRewards() const
{
    return Read(m_normalRewards, normalRewardsData, LaurelPoints.size());
}
const List<List<LaurelRewardEntry>>& LaurelRewardEventData::PremiumRewards() const
{
    return Read(m_premiumRewards, premiumRewardsData, LaurelPoints.size());
}
