#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

class AllianceUserData;
class BeltItem_R39;
class FlagManager;
class RuneItem_R39;
class Value;

// A player in a feud. The player's own line-up holds his superstars themselves, never copies.
class FactionFeudMember {
public:
    // Who he is, with a line-up as the server writes it and his flags, which may be none.
    static Ptr<FactionFeudMember> Read(const std::string& id, const Value& lineUp, const Value& flags);
    // The player's own line-up: short ids, and the superstars that he owns of them.
    void Populate(const Ptr<AllianceUserData>& self, List<std::string> ids, List<Ptr<WrestlerItem>> superstars, int talent);
    void PopulateBeltRuneData(const Value& holdings);
    void UpdateProgress(const Value& entry, bool isOpponent); // of the brawl

    bool isClaimed() const { return !claimedID.empty(); }
    void RefreshTotalTalent() { totalTalent = GetTotalTalent(); }
    int GetTotalTalent() const;
    int GetTotalWrestlerCount() const;
    int GetUninjuredWrestlerCount() const; // who can fight on
    // The next one who can fight on, or the one before; after the last comes the first. None when nobody is left.
    Ptr<WrestlerItem> GetNextPrevAvailableWrestler(const Ptr<WrestlerItem>& current, bool isNext) const;
    std::string GetLastOnline() const;

    std::string ID, name;
    std::string claimedID;           // of the player on the other side who has claimed this one; may be empty
    int numberOfFightsByClaimed = 0; // against whom they have claimed
    List<bool> fightsWon;            // whether that one won, for each of those fights
    int64_t warScore = 0;            // earned in the feud
    int64_t warBrawlScore = 0;       // in this brawl
    Ptr<AllianceUserData> data;      // as a member of a faction that the game knows; may be none
    int totalTalent = 0;
    List<std::string> wrestlerIds;                      // of the places; empty for free ones
    List<Ptr<WrestlerItem>> wrestlers;                  // the line-up; free places are empty
    Ptr<FlagManager> flagManager;                       // may be none
    Map<std::string, Ptr<BeltItem_R39>> allBelts;       // by superstar id
    Map<std::string, List<Ptr<RuneItem_R39>>> allRunes; // by belt id
};

// The result of a fight, as the brawl board announces it.
struct LiveFeedData {
    std::string allyName, oppName, allyPortraitPath, oppPortraitPath;
    bool isAllyWinner = false;
    int warScorePlus = 0;
};
