#pragma once
#include "analytics/LKAnalyticsManager.h"
#include "engine/core/List.h"

class InvasionMapNodeStateData;

namespace LKAnalyticsManager {
// What the player has done at a node of the map: "set_defense", "attack_city", "attack_node", "win_node", "lose_node", "acquire_city".
void TrackFactionInvasionActive(const InvasionMapNodeStateData& node, const List<std::string>& actions);
} // namespace LKAnalyticsManager
