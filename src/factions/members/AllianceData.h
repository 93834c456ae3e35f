#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

#include <string>

class ChatEntryInfo;
class Value;

// A faction as the server describes it. The player's own is AllianceManager::PlayerAlliance: a new object after each answer, so
// that a screen which holds an older one compares by `ID` and reads it again.
class AllianceData {
public:
    static constexpr const char* FACTION_TYPE_ID_OPEN = "open";
    static constexpr const char* FACTION_TYPE_ID_CLOSED = "closed";
    static constexpr const char* FACTION_TYPE_ID_REQUEST = "request_only";

    // From a record of the server's. Its members join those that AllianceManager knows. Throws a ValueError when it can't be read.
    static Ptr<AllianceData> LoadFromDict(const Value& faction);

    bool hasRealAllianceName() const { return isRealAllianceName(Name); }
    static bool isRealAllianceName(std::string_view name); // false for those that stand for "in no faction"
    int XPtoNext() const;                                  // from its level to the next; 0 at the highest
    float GetExpPercent() const;                           // of the way to the next level, from 0 to 1
    bool IsLogoAvailable(std::string_view id, std::string_view filename) const;
    void AddLogoAsPurchased(const std::string& id);
    Ptr<AllianceData> Clone() const; // what reports need of it

    std::string ID = "00000000-0000-0000-0000-000000000000";
    std::string Name, Tag, Description, Headline;
    std::string Symbol; // of a logo, see AllianceLogoDataManager
    std::string Language;
    std::string Color = "000000";
    std::string RecruitmentStatus = FACTION_TYPE_ID_OPEN;
    std::string Owner; // the leader's id
    float Funds = 0, Power = 0;
    int MemberCount = 0, MaxMemberCount = 0;
    int FactionOnlineLast24Count = 0; // members who were seen in the last 24 hours
    int AttacksWon = 0, AttacksLost = 0;
    std::string FactionFeudTrophy; // id; empty without one

    List<std::string> AvailableColors;
    List<std::string> MemberIds, InvitedUserIds, PendingJoinUserIds, BlockedUserIds;
    List<Ptr<ChatEntryInfo>> CommentEntries;

    // How busy its members are with their own quests. None when the server doesn't say.
    struct SoloQuests {
        std::string member;
        int completed = 0;
        float average = 0; // of earlier weeks
    };
    std::optional<List<SoloQuests>> MembersSoloQuests;

    int XP = 0, Level = 0; // 0 stands for no faction
    int64_t TotalInfluence = 0;
    int HealthyRegular = 0;           // per cent of its members who play often
    List<std::string> logos;          // ids of those it has bought
    Map<std::string, int> helpsCount; // healings given, by member; all together as "total"
    int factionRank = 0;              // in the last feud; -1: none
    int64_t factionScore = 0;         // -1: none
    int leagueReq = 0;                // of players who want to join
    bool IsInHealthyFaction = false;
};
