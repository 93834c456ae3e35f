#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::OnMatchOver(bool win, const std::string& endMatchData, bool setMatchEnd) { NOT_BUILT(); }
void BattleHudControllerUI_R50::CheckGetMatchResult(int battleType) { NOT_BUILT(); }
void BattleHudControllerUI_R50::TutorialPVERewards(const std::string& questId) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowYouWinBanner(Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::StartShowWinBanner(Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowYouLoseBanner(Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::HideUIWhenWinning() { NOT_BUILT(); }
Routine BattleHudControllerUI_R50::PlayVictoryAnimation(PlayerType side, Completion<> done)
{
    NOT_BUILT();
    return nullptr;
}
void BattleHudControllerUI_R50::PlayVictoryAnimation() { NOT_BUILT(); }
void BattleHudControllerUI_R50::StopAllAbilityRoutines() { NOT_BUILT(); }
void BattleHudControllerUI_R50::DestroyPanelsOnPostMatch() { NOT_BUILT(); }
void BattleHudControllerUI_R50::DestroyPuzzleAfterBanner() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowEndMatchBanner(bool win) { NOT_BUILT(); }
void BattleHudControllerUI_R50::MatchEndErrorHandler() { NOT_BUILT(); }
void BattleHudControllerUI_R50::DidFinishSubVipAnimation() { NOT_BUILT(); }
Routine BattleHudControllerUI_R50::WaitAndBack()
{
    NOT_BUILT();
    return nullptr;
}
void BattleHudControllerUI_R50::CloseSpecialHUDs() { NOT_BUILT(); }
