#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

class BeltItem_R39;
class FlagManager;
class RuneItem_R39;

// A player in a feud, as they were when the teams were set.
class FactionFeudMember {
public:
    std::string ID, name;
    std::string claimedID;                              // of the player on the other side who has claimed this one; may be empty
    int numberOfFightsByClaimed = 0;                    // against whom they have claimed
    int64_t warBrawlScore = 0;                          // earned for the team
    List<Ptr<WrestlerItem>> wrestlers;                  // the line-up; free places are empty
    Ptr<FlagManager> flagManager;                       // may be none
    Map<std::string, Ptr<BeltItem_R39>> allBelts;       // by superstar id
    Map<std::string, List<Ptr<RuneItem_R39>>> allRunes; // by belt id
};

// One of the two teams of a feud.
class FactionFeudMatchup {
public:
    std::string teamID; // of those who brawl together
    std::string factionName, logoName;
    int64_t warScoreFaction = 0;          // of the whole faction
    List<Ptr<FactionFeudMember>> members; // free places are empty

    Ptr<FactionFeudMember> GetMemberByID(std::string_view id) const;
    Ptr<FactionFeudMember> GetClaimingMember(std::string_view claimerID) const; // whom that player has claimed
    std::string GetMemberIDClaimedByMemberID(std::string_view claimerID) const; // empty for nobody
};
