#include "pvp/PvpReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"

void LKAnalyticsManager::TrackOpponentLoadoutError()
{
    Report("opponent_loadout_error", [] { return ReportFields{{"player_id", PlayerInfoScript::Player().ID}}; });
}
