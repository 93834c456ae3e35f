#include "events/GameNoticeNode.h"

#include "app/profile/RankupRewardNoticeNode.h"
#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"

template <class T>
static Ptr<GameNoticeNode> MakeKind()
{
    return New<T>();
}

Ptr<GameNoticeNode> GameNoticeNode::Make(std::string_view type)
{
    for (auto make : {MakeKind<DailyRewardNoticeNode>, MakeKind<MonthlyCalendarNoticeNode>, MakeKind<RankupRewardNoticeNode>})
        if (Ptr<GameNoticeNode> notice = make(); notice->Type() == type) return notice;
    return nullptr;
}

Value GameNoticeNode::SaveToDict() const
{
    ValueMap record{{"ID", ID}, {"Type", Type()}};
    Serialize(record);
    return record;
}

void DailyRewardNoticeNode::PopulateAndStart() { NOT_BUILT(); }
void DailyRewardNoticeNode::GiveReward() { NOT_BUILT(); }
void DailyRewardNoticeNode::Deserialize(const Value& record) { DayCount = TFUtils::LoadInt(record, "DailyReward_DayCount", 0); }

void MonthlyCalendarNoticeNode::PopulateAndStart() { NOT_BUILT(); }
void MonthlyCalendarNoticeNode::GiveReward() { NOT_BUILT(); }
