#pragma once
#include "engine/core/Ptr.h"

#include <string>

class AllianceUserData;
class Value;

// A faction in the ranking of a feud.
struct FactionFeudLeaderboardEntryData {
    static Ptr<FactionFeudLeaderboardEntryData> Read(const Value& row);

    std::string faction_id = "default"; // its name: the ranking has no other id
    int rank = 0;
    std::string name, logo;
    int level = 0, membercount = 0;
    int64_t score = 0;
    int playerRank = 0; // of the player's faction, for the list that shows this row
};

// A member in the ranking of the player's faction.
struct FactionFeudLeaderboardMemberEntryData {
    static Ptr<FactionFeudLeaderboardMemberEntryData> Read(const Value& row, bool ignoreRank);
    // Who hasn't scored yet.
    static Ptr<FactionFeudLeaderboardMemberEntryData> Of(
        const AllianceUserData& member, const std::string& factionId, const std::string& factionName);

    int rank = 0;
    std::string name;
    int level = 0;
    std::string role; // id
    int64_t score = 0;
    uint32_t contextualCoolDown = 0; // until when he can't be nudged, Unix seconds
    std::string id, factionID, factionName;
    bool hasLeftFaction = false;
};
