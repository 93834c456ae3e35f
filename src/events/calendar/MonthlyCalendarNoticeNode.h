#pragma once
#include "events/calendar/GameNoticeNode.h"

// Today's reward in the month's calendar is open. At a good moment on the home the calendar opens by itself.
class MonthlyCalendarNoticeNode : public GameNoticeNode {
public:
    static constexpr std::string_view kType = "MonthlyCalendarNoticeNode";
    static void CreateMonthlyCalendarNotice(); // unless the profile has one

    std::string_view Type() const override { return kType; }
    void PopulateAndStart() override;
    void GiveReward() override;
    void Serialize(ValueMap& record) const override {}
    void Deserialize(const Value& record) override {}
};
