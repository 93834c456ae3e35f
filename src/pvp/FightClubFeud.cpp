// FightClubController: the line-up of a member in a feud.
#include "engine/core/NotBuilt.h"
#include "pvp/FightClubController.h"

void FightClubController::SetUpFeud(const ScreenInfo&) { NOT_BUILT(); }
void FightClubController::OnFeudShown() { NOT_BUILT(); }
void FightClubController::RedrawFactionFeudData() { NOT_BUILT(); }
void FightClubController::UpdateSaveButtonStatus() { NOT_BUILT(); }
void FightClubController::OnClickSave() { NOT_BUILT(); }
void FightClubController::OnClickSelect() { NOT_BUILT(); }
void FightClubController::OnClickFeudHelp() { NOT_BUILT(); }
