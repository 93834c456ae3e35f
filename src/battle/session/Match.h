#pragma once
#include "engine/core/List.h"
#include "net/RequestBuilder.h"

// A battle as the server is told of it.
struct MatchStart {
    std::string type; // "pve", "ff" and so on
    std::string bookId, leagueId, questId;
    int difficulty = 0;
    List<std::string> wrestlerIds, consumableIds;
};

struct MatchEnd {
    std::string type, battleId;
    std::string bookId, leagueId, questId;
    int difficulty = 0;
    bool win = false;
    int stars = 0, pins = 0, pinned = 0, lootGemsDestroyed = 0, fourMatch = 0, fiveMatch = 0;
    int totalPlayerTalent = 0, totalOpponentTalent = 0;
    List<std::string> wrestlerIds, opponentWrestlerIds;
    List<int> damage;
    List<float> opponentDamage;
    int loadout = 0; // the slot that was used
    std::string vipMatch;
};

namespace Multiplayer {
// The superstars of the lineup with their trainers, as JSON. All must be the player's own.
std::string TrainersOf(const List<std::string>& wrestlerIds);
// How the match went, and under which rules and boosts. To be built while the battle's state is still there.
void AddOutcome(PayloadFields& fields, const MatchEnd& match);
std::string CurrentBook(); // of the campaign
}
