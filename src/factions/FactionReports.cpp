#include "factions/FactionReports.h"

#include "engine/core/NotBuilt.h"

void LKAnalyticsManager::TrackAllianceHelpData(const std::string& type, const std::string& superstarId, const std::string& superstarName)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackFactionProgression(const std::string& type, const std::string& attributeType) { NOT_BUILT(); }
void LKAnalyticsManager::TrackFactionBossEvent(const std::string&, const FBRoomData_R53&, const std::string&, const std::string&)
{
    NOT_BUILT();
}
