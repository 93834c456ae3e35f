#pragma once
#include "engine/core/Routine.h"

// Steps of links that lead into an invasion, through the faction's home for its members.
namespace Jump {
Routine ToFactionArena();
Routine ToInvasionMap(); // or no farther than the arena, when there is no map to see
} // namespace Jump
