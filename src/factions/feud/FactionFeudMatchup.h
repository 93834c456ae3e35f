#pragma once
#include "factions/feud/FactionFeudMember.h"

class FactionFeudData;

// One of the two teams of a feud.
class FactionFeudMatchup {
public:
    // A team as the server describes it. Throws for a record that can't be read.
    static Ptr<FactionFeudMatchup> Read(const Ptr<FactionFeudData>& feud, const Value& team);
    // Those who have joined and wait for others: {player's id: his line-up}.
    static Ptr<FactionFeudMatchup> ReadPending(const FactionFeudData& feud, const Value& lineUps);

    // How the brawl goes: {player's id: claims, fights and health}. May let go of a beaten opponent or end the brawl.
    void UpdateMatchupProgress(const Value& progress, bool isOpponent);

    Ptr<FactionFeudMember> GetMemberByID(std::string_view id) const;
    Ptr<FactionFeudMember> GetClaimingMember(std::string_view claimerID) const; // whom that player has claimed
    std::string GetMemberIDClaimedByMemberID(std::string_view claimerID) const; // empty for nobody
    void SetClaimingMember(std::string_view memberID, const std::string& claimerID);
    int GetMemberCount() const;
    int64_t GetTotalCurrentBrawlScore() const;
    int64_t GetMemberWarScore(std::string_view id) const;

    std::string teamID; // of those who brawl together
    std::string feudID, brawlID;
    std::string factionID, factionName, factionLogo; // the logo's id, see AllianceLogoDataManager
    int factionCount = 0, factionLevel = 0;          // members of the whole faction
    std::string opponentTeamID;                      // empty until one is found
    bool isActive = false;                           // it is in its brawl
    std::string name;                                // of the player's own faction, for both teams
    List<Ptr<FactionFeudMember>> members;            // free places are empty
    int64_t factionWarScore = 0;                     // of the whole faction
    int64_t searchStartTime = 0, startTime = 0;      // of the search and of the brawl, Unix seconds
    int totalTalent = 0, totalTalentBoost = 0;

private:
    void CheckForRemainingOpponentsInBrawl(bool isOpponent) const;
};
