#include "tutorial/TutorialReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "engine/system/Clock.h"

#include <utility>

static std::string Variant()
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    return session && session->SCSUserAttributes ? session->SCSUserAttributes->ModularFTUEBlueprintID() : "";
}

void LKAnalyticsManager::TrackFteFlowData(int step, const std::string& name, bool isComplete, const std::string& type, bool isLast)
{
    static double s_last = Clock::Real();
    const auto seconds = int64_t(Clock::Real() - std::exchange(s_last, Clock::Real()));
    Report(
        "sys.fte_flow", {{"tutorial_version", Variant()}, {"tutorial_name", Variant()}, {"step", step}, {"step_name", name},
                            {"duration", seconds}, {"skipped", false}, {"is_optional", false}, {"is_branching", false},
                            {"fte_complete", isComplete}, {"already_completed", false}, {"tutorial_type", type}, {"is_last_step", isLast}});
}

void LKAnalyticsManager::TrackTermOfUseAcceptance() { Report("user_interface", {{"screen_name", "tos_accepted"}}); }
