#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::OnClickPause() { NOT_BUILT(); }
void BattleHudControllerUI_R50::OnBackButton() { NOT_BUILT(); }
void BattleHudControllerUI_R50::HidePauseMenu() { NOT_BUILT(); }
void BattleHudControllerUI_R50::DestroyPauseMenu() { NOT_BUILT(); }
void BattleHudControllerUI_R50::PopulateButtonPauseRules() { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetMusicFilter(float frequency) { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetSFXFilter(float frequency) { NOT_BUILT(); }
