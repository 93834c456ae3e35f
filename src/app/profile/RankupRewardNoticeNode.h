#pragma once
#include "events/calendar/GameNoticeNode.h"

// The rewards of a rank that the player has reached.
class RankupRewardNoticeNode : public GameNoticeNode {
public:
    static constexpr std::string_view kType = "RankupRewardNoticeNode";
    static void CreateRankupRewardNotice(int rank, float wait); // in the profile
    // For ranks of which the player has not heard: his phone may have died before their news had come.
    static void CatchUp();

    std::string_view Type() const override { return kType; }
    void PopulateAndStart() override;
    void GiveReward() override;
    void Serialize(ValueMap& record) const override { record.Set("RankupReward_Level", Rank); }
    void Deserialize(const Value& record) override;

    int Rank = 0;
};
