#include "events/returning/ReturningReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "events/returning/RCManager_R55.h"
#include "events/returning/RCSegmentData.h"

void LKAnalyticsManager::TrackNewFTEReactivationR55(const ReturningStep& step)
{
    Report("sys.fte_flow",
        {{"step", step.step}, {"fte_complete", step.isComplete}, {"duration", step.seconds}, {"step_name", step.name},
            {"already_completed", step.wasCompleteBefore}, {"skip", step.isSkipped}, {"type", step.type}, {"fte_version", step.version}});
}

void LKAnalyticsManager::TrackMissionProgressR55(const RCEntry& task, std::string_view action)
{
    const RCData& row = *task.Form;
    for (const std::string& reward : row.rewards) {
        const size_t colon = reward.find(':');
        int amount = 0;
        if (colon == reward.npos || !TryParseNumber(std::string_view(reward).substr(colon + 1), amount)) continue;
        Report("mission",
            {{"action", action}, {"mission_system", "reactivation"}, {"mission_id", row.Id}, {"mission_name", row.Id},
                {"mission_description", ZQXLocalization::Get(row.description)}, {"ss_requirement", "any"},
                {"reward_item", reward.substr(0, colon)}, {"reward_quantity", amount}, {"condition", NameOf(row.cType)},
                {"condition_quantity", row.requirement}, {"action_requirement", row.data}, {"condition_progress", task.progress}});
    }
}
