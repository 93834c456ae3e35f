#pragma once
#include "analytics/LKAnalyticsManager.h"
#include "engine/core/Ptr.h"

class AllianceData;

// The faction, and its boss.
namespace LKAnalyticsManager {
// What happens to a membership: "Join", "Leave", "Assign Rank". Without a faction it is about the player's own.
void TrackAllianceDataV2(const std::string& type, const ReportFields& extras = {}, const Ptr<AllianceData>& faction = nullptr);
void TrackAllianceAttributeDataV2(const std::string& attribute);                            // that the player has changed
void TrackAllianceDataJoinedWar();                                                          // his team has found an opponent in the feud
void TrackAllianceData(const std::string& type, int rank, const ReportFields& extras = {}); // where no screens are; below 0: his own rank
void SetFactionProperties();                                                                // what is known of the player's membership
int GetRankInAlliance(const std::string& memberId);                                      // empty: the player's own; 1 for who isn't known
void TrackFactionProgression(const std::string& type, const std::string& attributeType); // of the player's faction
void TrackAllianceHelpData(const std::string& type, const std::string& superstarId, const std::string& superstarName);
void TrackAllianceHelpDataV2(const std::string& type, const std::string& superstarId, const std::string& superstarName);
void TrackFactionLockbox(const std::string& lockbox, int tier, int points, bool claimed);
void TrackLockbox(const std::string& lockbox, int tier, int points, bool claimed);
void TrackFactionFeudEndBrawlRetry(const std::string& player, const std::string& team, const std::string& brawl);
} // namespace LKAnalyticsManager
