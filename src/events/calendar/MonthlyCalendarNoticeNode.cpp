#include "events/calendar/MonthlyCalendarNoticeNode.h"

#include "engine/core/NotBuilt.h"

void MonthlyCalendarNoticeNode::PopulateAndStart() { NOT_BUILT(); }
void MonthlyCalendarNoticeNode::GiveReward() { NOT_BUILT(); }
