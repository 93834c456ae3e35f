#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

// One superstar of a battle that is over.
struct LKBattleLogWresterData {
    explicit LKBattleLogWresterData(const Value& record);

    std::string id; // the short one
    int talent = 0, startedRarity = 0;
};

// One side of it.
struct LKBattleLogUserData {
    LKBattleLogUserData(std::string_view ladderID, const Value& record);

    std::string userId, userName;
    int elo = 0;
    List<LKBattleLogWresterData> wrestler;
    int ssTalent = 0;       // of all together
    std::string leagueIcon; // a path
    int vscDelta = 0;       // versus coins won
    int mentorElo = 0, mentorVsc = 0;
};

// A battle between players. Throws when the record lacks a side or what tells its superstars apart.
class LKBattleLogEntry {
public:
    LKBattleLogEntry(std::string_view ladderID, const Value& record);

    std::string matchId;
    uint32_t battleTime = 0; // Unix seconds
    bool isRevengeMatch = false;
    bool revenged = false; // the defender has had his revenge
    int eloDelta = 0;      // of the attacker
    bool win = false;      // of the attacker
    LKBattleLogUserData attacker, defender;
};

class LKBattleLog {
public:
    List<Ptr<LKBattleLogEntry>> Entries;
};
