#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class RewardEntry;

ENUM(RBEBoardType, Milestone = 0, Leaderboard)

// Something in a contest that pays rewards: a milestone, or a range of ranks.
class RBEBoardEntry {
public:
    // "SoftCurrency:500,GachaToken". It counts only until the rewards are first asked for.
    void AddRewardEntry(std::string_view text) { m_rewardText = text; }
    const List<Ptr<RewardEntry>>& RewardEntries() const; // at least one

    const RBEBoardType BoardType;

protected:
    explicit RBEBoardEntry(RBEBoardType type) : BoardType(type) {}

private:
    std::string m_rewardText;
    mutable List<Ptr<RewardEntry>> m_rewards; // most are never shown, so they are made when asked for
};
