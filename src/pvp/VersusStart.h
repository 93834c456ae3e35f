#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"

class LKBattleLogEntry;
class LKOpponentData;
class PVPOffensiveSSController;
class VersusTourneyItemData;

// From the team screen into the ring: who may fight, what the battle must know of both sides, the questions before a start.
namespace VersusStart {
void Begin(PVPOffensiveSSController& screen);
// All that results, boosts and the battle itself ask about. `revenged`: none but for a revenge.
void Describe(const Ptr<LKOpponentData>& opponent, VersusTourneyItemData& tourney, const List<Ptr<WrestlerItem>>& team,
    const Ptr<LKBattleLogEntry>& revenged);
}
