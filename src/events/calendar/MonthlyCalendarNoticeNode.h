#pragma once
#include "events/calendar/GameNoticeNode.h"

// A day of the month's calendar.
class MonthlyCalendarNoticeNode : public GameNoticeNode {
public:
    std::string_view Type() const override { return "MonthlyCalendarNoticeNode"; }
    void PopulateAndStart() override;
    void GiveReward() override;
    void Serialize(ValueMap& record) const override {}
    void Deserialize(const Value& record) override {}
};
