#pragma once
#include "pvp/LKOpponentWrestlerData.h"

class FlagManager;
class WrestlerItem;

// Another player as an opponent.
class LKOpponentData {
public:
    static Ptr<LKOpponentData> Read(const Value& record, OpponentSource source); // none for an empty record
    static List<Ptr<LKOpponentData>> ReadAll(const Value& records);              // of a tourney; without those that cannot be read

    std::string ID, playerName;
    std::string currentLeagueName;
    int talent = 0; // of all superstars together
    int eloWinDelta = 0, eloLoseDelta = 0, elo = 0;
    List<Ptr<LKOpponentWrestlerData>> wrestlerData; // in the order of the line-up
    Ptr<FlagManager> flagManager;
    int odv = 0;

    // As fighters; without those that the tables lack.
    List<Ptr<WrestlerItem>> MakeWrestlers(int aiLevel) const;
    int numWrestlers() const { return int(wrestlerData.size()); }
};
