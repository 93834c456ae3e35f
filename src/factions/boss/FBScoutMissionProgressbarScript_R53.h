#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class ScoutMissionInfo;

ENUM(ScoutMission_ScreenType, SCOUT_MISSION = 0, ROSTER, VIEW_PARTICIPANT)

// How far the talent of the scouts gets, and who of the player's superstars is among them.
class FBScoutMissionProgressbarScript_R53 : public Component {
    COMPONENT(FBScoutMissionProgressbarScript_R53, Component)
public:
    void Populate(const Ptr<ScoutMissionInfo>& mission, ScoutMission_ScreenType screen);
    void EquipSuperstar(const Ptr<WrestlerItem>& superstar); // only shows him
    void RemoveSuperstar();
    void UpdateProgressBar(int talent);
    void SetSuperStar(const Ptr<WrestlerItem>& superstar); // and sends him

    bool shouldShowEquipVFX = false;
};
