#pragma once
#include "factions/boss/FactionBossBadge_R55.h"

class ScoutMissionInfo;

// A new day of scouting, and milestones that the faction has reached since the player looked last.
class FBScoutMissionBadge_R55 : public FactionBossBadge_R55 {
public:
    bool ShouldShowBadge(int day) const; // on the tab of that day
    void OnClickDayTab(const ScoutMissionInfo& mission);
    void OnClickDayTab(int day);
    void OnSetWrestler(const ScoutMissionInfo& mission, int newTalent); // what the player adds himself is no news
    void UpdateTalent(const ScoutMissionInfo& mission);                 // the server has told a new one
    void ClearCache();

    void Populate() override;
    void OnParseScoutMissionData() override;
    void OnBattleBossPhaseStartCallback() override; // scouting is over: nothing is new any more

private:
    struct MissionData {
        int index = 0, lastTalent = 0; // the day, and the talent that the player has seen
        bool viewed = false;
    };

    void Load() override;
    void Save() const;
    static bool CanAccessScoutMission(const ScoutMissionInfo& mission);
    static bool HasNewMilestone(const MissionData& seen);
    bool HasAnyNewMilestone() const;
    MissionData* Find(int day);
    const MissionData* Find(int day) const { return const_cast<FBScoutMissionBadge_R55*>(this)->Find(day); }

    List<MissionData> missionDatas;
};
