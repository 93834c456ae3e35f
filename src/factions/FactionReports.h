#pragma once
#include "analytics/LKAnalyticsManager.h"
#include "engine/core/Ptr.h"

class AllianceData;

// The faction, and its boss.
namespace LKAnalyticsManager {
// What happens to a membership: "Join", "Leave", "Assign Rank". Without a faction it is about the player's own.
void TrackAllianceDataV2(const std::string& type, const ReportFields& extras = {}, const Ptr<AllianceData>& faction = nullptr);
void TrackAllianceAttributeDataV2(const std::string& attribute);                         // that the player has changed
void TrackFactionProgression(const std::string& type, const std::string& attributeType); // of the player's faction
void TrackAllianceHelpData(const std::string& type, const std::string& superstarId, const std::string& superstarName);
void TrackFactionLockbox(const std::string& lockbox, int tier, int points, bool claimed);
} // namespace LKAnalyticsManager
