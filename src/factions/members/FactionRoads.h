#pragma once
#include <string_view>

// Where joining, founding and leaving lead.
namespace FactionRoads {
void OpenHome();                            // of the faction that the player has just entered; by way of the main menu
void Welcome(std::string_view factionName); // says so first, in a popup
void OpenSearch();                          // for a player without a faction
} // namespace FactionRoads
