#include "battle/BattleReports.h"

#include "analytics/BattleDataTrack.h"
#include "analytics/BattlePace.h"
#include "engine/core/NotBuilt.h"

void LKAnalyticsManager::TrackBattleActionEvent(const std::string& action, const std::string& data) { NOT_BUILT(); }
void LKAnalyticsManager::TrackBattleNetwork(const std::string& url, double seconds, int status, const std::string& reply) { NOT_BUILT(); }
void LKAnalyticsManager::TrackBattleStartEvent(const std::string& battleInfo, const std::string& domain) { NOT_BUILT(); }
void LKAnalyticsManager::TrackBattleStartTimeEvent(double seconds, const std::string& battleType) { NOT_BUILT(); }
void LKAnalyticsManager::TrackBattlePhaseEvent(const std::string& phase, const std::string& data, double seconds, const std::string& replay)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackBattleLogicStuckOrNREEvent(
    const std::string& battleType, const std::string& battleId, const std::string& errorType, const std::string& replay)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackBattleClientExceptionEvent(
    const std::string& battleType, const std::string& battleId, const std::string& error)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackBattleConnectSocketErrorEvent(const std::string& error, const std::string& domain) { NOT_BUILT(); }
void LKAnalyticsManager::TrackAppStateChangeEvent(const std::string& name, bool value, bool isInBattle) { NOT_BUILT(); }
void LKAnalyticsManager::TrackEventFromBattleLogic(const List<std::string>& data) { NOT_BUILT(); }
void LKAnalyticsManager::SetParametersForBattleDataTrack(int opponentTalent) { NOT_BUILT(); }
void LKAnalyticsManager::SetFlagParametersForBattleDataTrack(const Ptr<FlagManager>&, bool) { NOT_BUILT(); }
void LKAnalyticsManager::InitDataTrackForTicketedBattle() { NOT_BUILT(); }
void LKAnalyticsManager::SetLoadingTimeParametersForBattleDataTrack() { NOT_BUILT(); }
void LKAnalyticsManager::SetBattleEvent(const std::string& key, const Value& value) { NOT_BUILT(); }
void LKAnalyticsManager::SendBattleDataTrack(const BattleDataTrack& track)
{
    if (!track.reward) // the end of the battle
        for (const auto& [key, value] : BattlePace::Current().Close().Map()) SetBattleEvent(key, value);
    NOT_BUILT();
}
void LKAnalyticsManager::SetTotalHealing(int healing) { NOT_BUILT(); }
void LKAnalyticsManager::SetWinForBattleDataTrack(bool) { NOT_BUILT(); }
void LKAnalyticsManager::SetEndHPParametersForBattleDataTrack(const List<int>&) { NOT_BUILT(); }
void LKAnalyticsManager::SetEndHPParametersOpponentForBattleDataTrack(const List<int>&) { NOT_BUILT(); }
void LKAnalyticsManager::AddCritDodgeToBattleEndAnalytic(const PlayerState&, int, bool) { NOT_BUILT(); }
void LKAnalyticsManager::SetBattleDurationForBattleDataTrack() { NOT_BUILT(); }
void LKAnalyticsManager::SendDataTrackForTicketedBattle() { NOT_BUILT(); }
void LKAnalyticsManager::OnReConnected(int times) { NOT_BUILT(); }
void LKAnalyticsManager::OnAutoPlayStateChange(bool isOn) { BattlePace::Current().OnAutoPlay(isOn); }
void LKAnalyticsManager::OnSpeedUpValueChange(float speed) { BattlePace::Current().OnSpeed(speed); }
void LKAnalyticsManager::AddBattleConsumableUsed(int slot) { NOT_BUILT(); }
void LKAnalyticsManager::AddBattlePlayerMovesUsed() { NOT_BUILT(); }
void LKAnalyticsManager::OnPlayerUseBossBreaker() { NOT_BUILT(); }
void LKAnalyticsManager::OnResurrect() { NOT_BUILT(); }
void LKAnalyticsManager::SetBattleStartTimeForBattleDataTrack() { NOT_BUILT(); }
