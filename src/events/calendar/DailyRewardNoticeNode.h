#pragma once
#include "events/calendar/GameNoticeNode.h"

// A day of the login rewards.
class DailyRewardNoticeNode : public GameNoticeNode {
public:
    std::string_view Type() const override { return "DailyRewardNoticeNode"; }
    void PopulateAndStart() override;
    void GiveReward() override;
    void Serialize(ValueMap& record) const override { record.Set("DailyReward_DayCount", DayCount); }
    void Deserialize(const Value& record) override;

    int DayCount = 0;
};
