#include "factions/expeditions/FactionMissionBonusObjectiveScript.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(FactionMissionBonusObjectiveScript) {}

void FactionMissionBonusObjectiveScript::Init(int, const List<std::string>&, const Ptr<FactionMissionResponseData>&) { NOT_BUILT(); }
void FactionMissionBonusObjectiveScript::OnChangeListSS(const List<std::string>&, bool) { NOT_BUILT(); }
