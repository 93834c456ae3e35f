#pragma once
#include "events/calendar/GameNoticeNode.h"

// A day of the login rewards, until the player has seen it.
class DailyRewardNoticeNode : public GameNoticeNode {
public:
    static void CreateDailyRewardNotice(int day);

    std::string_view Type() const override { return "DailyRewardNoticeNode"; }
    void PopulateAndStart() override;
    void GiveReward() override;
    void Serialize(ValueMap& record) const override { record.Set("DailyReward_DayCount", DayCount); }
    void Deserialize(const Value& record) override;

    int DayCount = 0;
};
