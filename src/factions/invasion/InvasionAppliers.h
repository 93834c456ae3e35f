#pragma once
#include "engine/core/Value.h"
#include "factions/invasion/InvasionElementData_R28.h"

#include <optional>

// Changes of the invasion's map that come as answers of the server and over the channels alike. The place that has changed, if any.
namespace InvasionAppliers {
std::optional<InvasionSlotCoordinates> HandleSetDefenseSlotData(const Value& payload);
InvasionSlotCoordinates HandleRemoveDefenseSlotData(const Value& payload);
void HandleTakeOverEmptyCity(const Value& payload);
void ReadTeamPoints(const Value& payload);
std::string GetBattleErrorMessage(int errorCode); // a text key
} // namespace InvasionAppliers
