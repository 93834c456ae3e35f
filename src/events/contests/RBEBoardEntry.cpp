#include "events/contests/RBEBoardEntry.h"

#include "engine/core/Text.h"
#include "items/RewardEntry.h"

const List<Ptr<RewardEntry>>& RBEBoardEntry::RewardEntries() const
{
    if (m_rewards.empty())
        for (const std::string& reward : Split(m_rewardText, ',')) m_rewards.Add(New<RewardEntry>(reward));
    return m_rewards;
}
