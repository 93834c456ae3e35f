#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::ShowGameStartTween(Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowPlayerTurnTween(Completion<> done, bool playSounds)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowOpponentTurnTween(Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowPinnedBannerTween(const Ptr<PlayerState>& attacker, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::TriggerPinnedSequence(const Ptr<PlayerState>& attacker) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowSubmissionBannerTween(const Ptr<PlayerState>& attacker, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowSubmissionBannerTween_R50(const Ptr<PlayerState>& attacker, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::TriggerSubmissionSequence(const Ptr<PlayerState>& attacker) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowExtraTurnBanner(int playerIndex, int extraTurnCount) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowWildCardBanner(int playerIndex) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateBannerQueue() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowBanner(BannerType type, int param) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowFxPlayerTurnEnded() { NOT_BUILT(); }
