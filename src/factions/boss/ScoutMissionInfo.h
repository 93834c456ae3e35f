#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

class AllianceUserData;
class ScoutBoostItem;
class ScoutMissionData;
class Value;

// Expired: its day is over. Locked or tied: the player counts for a faction that he has left.
ENUM(ScoutMissionState, UPCOMING = 0, PARTICIPATED, NOT_PARTICIPATED, EXPIRED_PARTICIPATED, EXPIRED_NOT_PARTICIPATED, TEMPORARY_LOCKED,
    TIED_PROGRESS)

// What a member of the faction has brought to a mission.
struct ScoutMemberInfo {
    Ptr<AllianceUserData> factionUserData;
    int talent = 0;
    Ptr<WrestlerItem> assignedWrestler; // none for who has sent nobody
};

// The mission of one day on which superstars scout the faction's boss.
class ScoutMissionInfo {
public:
    ScoutMissionInfo() = default;
    ScoutMissionInfo(int day, std::string_view id, int talent);

    int GetMilestoneIndex(int ofTalent) const; // that so much talent reaches; -1: none
    int GetTalentDiff(const WrestlerItem& superstar) const { return GetNewTalent(superstar) - currentTalent; }
    int GetNewTalent(const WrestlerItem& superstar) const; // of the mission, if he went in place of who goes now
    bool IsUsedForScoutMission(const WrestlerItem& superstar) const;
    bool IsExpired() const
    {
        return state == ScoutMissionState::EXPIRED_PARTICIPATED || state == ScoutMissionState::EXPIRED_NOT_PARTICIPATED;
    }
    void UpdateTalent(int newTalent);              // and tells everybody
    void UpdateParticipantData(const Value& sent); // talent and superstar by the ids of members

    Ptr<ScoutMissionData> Form;         // none for an unknown id
    Ptr<WrestlerItem> assignedWrestler; // the player's; may be none
    Ptr<ScoutBoostItem> scoutBoostItem; // what it brings
    int currentTalent = 0;              // gathered so far by the whole faction
    ScoutMissionState state = ScoutMissionState::UPCOMING;
    int64_t endTime = 0;                          // Unix seconds; -1: over
    std::optional<List<ScoutMemberInfo>> Members; // none before somebody has asked for them
    int mileStoneIdx = -1;                        // that the faction has reached; -1: none
    int missionIndex = 0;                         // the day
    std::string tiedFactionName;                  // for which the player scouts in this event; empty: his own
};
