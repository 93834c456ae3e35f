#include "factions/boss/FBScoutMissionProgressbarScript_R53.h"

#include "engine/core/NotBuilt.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "superstars/model/WrestlerItem.h"

DESCRIBE(FBScoutMissionProgressbarScript_R53) {}

int ScoutMissionInfo::GetNewTalent(const WrestlerItem& superstar) const
{
    return talent - (assignedWrestler ? assignedWrestler->Talent() : 0) + superstar.Talent();
}

void FBScoutMissionProgressbarScript_R53::Populate(const Ptr<ScoutMissionInfo>&, ScoutMission_ScreenType) { NOT_BUILT(); }
void FBScoutMissionProgressbarScript_R53::EquipSuperstar(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
void FBScoutMissionProgressbarScript_R53::RemoveSuperstar() { NOT_BUILT(); }
void FBScoutMissionProgressbarScript_R53::UpdateProgressBar(int) { NOT_BUILT(); }
void FBScoutMissionProgressbarScript_R53::SetSuperStar(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
