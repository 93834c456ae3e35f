#include "tutorial/TutorialReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"

static std::string Variant()
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    return session && session->SCSUserAttributes ? session->SCSUserAttributes->ModularFTUEBlueprintID() : "";
}

void LKAnalyticsManager::TrackFteFlowData(int step, const std::string& name, bool isComplete, const std::string& type, bool isLast)
{
    Report("sys.fte_flow", [&] {
        // Since the step before, or since the profile was made; the player may have slept in between.
        LKPlayerData& player = PlayerInfoScript::Player();
        const auto seconds = int64_t(player.GetTimeSinceLastFTEComplete());
        player.SetTimeForFTE();
        return ReportFields{{"tutorial_version", Variant()}, {"tutorial_name", Variant()}, {"step", step}, {"step_name", name},
            {"duration", seconds}, {"skipped", false}, {"is_optional", false}, {"is_branching", false}, {"fte_complete", isComplete},
            {"already_completed", false}, {"tutorial_type", type}, {"is_last_step", isLast}};
    });
}

void LKAnalyticsManager::TrackTermOfUseAcceptance() { Report("user_interface", {{"screen_name", "tos_accepted"}}); }
