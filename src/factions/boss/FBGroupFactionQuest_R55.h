#pragma once
#include "factions/boss/FactionBossBadge_R55.h"

// Points at the faction's quests while they can bring the boss out.
class FBGroupFactionQuest_R55 : public FactionBossBadge_R55 {
public:
    bool ShouldShow() const;
    void OnClickMissionTab(); // the player has seen them

    void Populate() override;
    void OnParseBossEventData() override;
    void OnScoutMissionPhaseStartCallback() override { OnClickMissionTab(); }

private:
    void Load() override;
    static void Mark(bool isNew);
};
