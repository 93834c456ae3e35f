#include "battle/session/BattleConnectionManager_R50.h"

#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleMessages.h"
#include "core/InputLock.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BattleConnectionManager_R50)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

void BattleConnectionManager_R50::OnCreated()
{
    Singleton::OnCreated();
    AddListener<ServerActions>({{ServerActions::Connect, Bind(this, [](BattleConnectionManager_R50& self, const BusMessage&) {
        NOT_BUILT();
        self.SendEventMessage(ServerActions::Connected, true);
    })}});
}
void BattleConnectionManager_R50::OnFrame() {}
void BattleConnectionManager_R50::OnAppPause(bool paused) {}
void BattleConnectionManager_R50::OnAppFocus(bool focused) {}
void BattleConnectionManager_R50::OnAppQuit() {}

bool BattleConnectionManager_R50::IsBossBattleMode() { return HasInstance() && Instance()->battleType == BattleType::BossMode; }
bool BattleConnectionManager_R50::IsInBattleScene() { return SceneFlowManager::InBattleScene(); }
void BattleConnectionManager_R50::SetIsShowingPausePopup(bool isShowing) { isShowingPausePopup = isShowing; }
void BattleConnectionManager_R50::SetBattleState(BattleState state, bool hidePopup) { NOT_BUILT(); }
void BattleConnectionManager_R50::SetLoadingState(LoadingState bits, bool value)
{
    loadingState = value ? loadingState | int(bits) : loadingState & ~int(bits);
}
void BattleConnectionManager_R50::ResetVariables() { NOT_BUILT(); }
void BattleConnectionManager_R50::SetInitialBattleHealth() { NOT_BUILT(); }
void BattleConnectionManager_R50::OnInitBattleDataDone() { SetLoadingState(LoadingState::InitBattleData, true); }
void BattleConnectionManager_R50::OnPlayIntroAnimDone() { NOT_BUILT(); }
void BattleConnectionManager_R50::LockInput()
{
    if (!InputLock::IsLocked()) InputLock::LockBattle();
}
void BattleConnectionManager_R50::UnlockInput(bool force) { NOT_BUILT(); }
void BattleConnectionManager_R50::ShowSpinning() { NOT_BUILT(); }
void BattleConnectionManager_R50::HideSpinning() { NOT_BUILT(); }
void BattleConnectionManager_R50::SkipStepAnimation(bool isSkip)
{
    if (std::exchange(shouldSkipAnim, isSkip) != isSkip && isSkip) PlayerTurnEndedCallback();
}
void BattleConnectionManager_R50::SetVersusBattleData(const std::string& tourneyId, const std::string& opponentId,
    const List<std::string>& superstarIds, bool isRevenge, const std::string& revengeMatchId)
{
    NOT_BUILT();
}
void BattleConnectionManager_R50::SetStipulationBattleData(const List<std::string>& superstarIds, int difficulty, const std::string& leagueId,
    const std::string& questId, const List<std::string>& consumableIds, const Value& rewardBoosts)
{
    NOT_BUILT();
}
Value BattleConnectionManager_R50::GetBattleHeaderData(BattleType type)
{
    NOT_BUILT();
    return ValueMap();
}
std::string BattleConnectionManager_R50::GetBattleInfoData(bool isBossMode)
{
    NOT_BUILT();
    return {};
}
std::string BattleConnectionManager_R50::GetBossModePlayerInfo()
{
    NOT_BUILT();
    return {};
}
std::string BattleConnectionManager_R50::GetBossInfoData(const Ptr<BossItem>& boss)
{
    NOT_BUILT();
    return {};
}
void BattleConnectionManager_R50::ConnectSocket(
    const std::string& query, const std::string& token, bool isBossMode, const std::string& battleServerAddress)
{
    NOT_BUILT();
}
void BattleConnectionManager_R50::EndPostMatchAfterTPUpdate() { NOT_BUILT(); }
void BattleConnectionManager_R50::TerminateBattleSocket() { NOT_BUILT(); }
void BattleConnectionManager_R50::HandleBattleErrorOrTimeout(const std::string& errorType) { NOT_BUILT(); }
bool BattleConnectionManager_R50::IsChapterExpired()
{
    NOT_BUILT();
    return false;
}
bool BattleConnectionManager_R50::HasVictoryStep() const
{
    NOT_BUILT();
    return false;
}
bool BattleConnectionManager_R50::HasReceivedVictoryStep() const
{
    NOT_BUILT();
    return false;
}
void BattleConnectionManager_R50::SendDataToBattleServer(UserActions type, const std::string& data) { NOT_BUILT(); }
void BattleConnectionManager_R50::GetLastBattleStateData() { NOT_BUILT(); }
bool BattleConnectionManager_R50::IsBossTurnBattleData(const BattleActionData& frame)
{
    NOT_BUILT();
    return false;
}
bool BattleConnectionManager_R50::IsPlayerTurnBattleData(const BattleActionData& frame)
{
    NOT_BUILT();
    return false;
}
void BattleConnectionManager_R50::SetBossBattleSetupScreenLoaded() { SetLoadingState(LoadingState::ShownSetupScreen, true); }
void BattleConnectionManager_R50::OnFinishedIntroAnimation() { NOT_BUILT(); }
void BattleConnectionManager_R50::OnRestoreBattleSetupState(const std::string& state, Completion<> done) { NOT_BUILT(); }
void BattleConnectionManager_R50::HandleBossBattleFirstTurnUnlock() { NOT_BUILT(); }
void BattleConnectionManager_R50::SetDisconnectedBossBattle() { NOT_BUILT(); }
void BattleConnectionManager_R50::ShowEndBossBattlePopup(bool isForced) { NOT_BUILT(); }
int BattleConnectionManager_R50::GetTotalBossTurn() const { return std::max(1, (totalTurnCount + 1) / 2); }
