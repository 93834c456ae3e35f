#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <string>

// Something that the player is still to be shown at home. It is saved with the profile until then.
class GameNoticeNode : public Shared {
public:
    // An empty one of a kind, by the name that its saved form has; none for an unknown kind.
    static Ptr<GameNoticeNode> Make(std::string_view type);

    virtual std::string_view Type() const = 0;
    virtual bool IsActive() const { return Active; }
    virtual void PopulateAndStart() = 0;
    virtual void GiveReward() = 0; // it has been shown
    virtual void Serialize(ValueMap& record) const = 0;
    virtual void Deserialize(const Value& record) = 0;
    Value SaveToDict() const;

    std::string ID;
    bool Active = false; // on screen
    float WaitSec = 0;
};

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

// A day of the month's calendar.
class MonthlyCalendarNoticeNode : public GameNoticeNode {
public:
    std::string_view Type() const override { return "MonthlyCalendarNoticeNode"; }
    void PopulateAndStart() override;
    void GiveReward() override;
    void Serialize(ValueMap& record) const override {}
    void Deserialize(const Value& record) override {}
};
