#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::OnStartGame() { NOT_BUILT(); }
bool BattleHudControllerUI_R50::ShouldShowOverlayPopup(const Ptr<Chapter_R46>& chapter) const
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::ShowFxWinningCondition(const std::string& text) { NOT_BUILT(); }
