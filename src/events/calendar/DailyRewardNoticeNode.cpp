#include "events/calendar/DailyRewardNoticeNode.h"

#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"

void DailyRewardNoticeNode::PopulateAndStart() { NOT_BUILT(); }
void DailyRewardNoticeNode::GiveReward() { NOT_BUILT(); }
void DailyRewardNoticeNode::Deserialize(const Value& record) { DayCount = TFUtils::LoadInt(record, "DailyReward_DayCount", 0); }
