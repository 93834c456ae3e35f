#include "campaign/RewardTexts.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/RewardEntry.h"

RewardText ReadRewardText(std::string_view text)
{
    const List<std::string> pieces = Split(Trim(text), ':');
    RewardText reward{.id = pieces[0]};
    if (pieces.size() > 1) TryParseNumber(pieces[1], reward.amount);
    return reward;
}

List<Ptr<RewardEntry>> GenerateRewards(const RewardTexts& texts)
{
    List<Ptr<RewardEntry>> rewards;
    for (const std::string& text : texts) {
        const auto [id, amount] = ReadRewardText(text);
        rewards.Add(New<RewardEntry>(id, amount));
    }
    return rewards;
}
