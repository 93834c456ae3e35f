#include "events/calendar/GameNoticeNode.h"

#include "app/profile/RankupRewardNoticeNode.h"
#include "events/calendar/DailyRewardNoticeNode.h"
#include "events/calendar/MonthlyCalendarNoticeNode.h"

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
