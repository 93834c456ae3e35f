#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <string>

class FlagManager;
class LKAnalyticsTransaction;
class PlayerState;
struct BattleDataTrack;

// Battles: what happens on the way, and one event at the end.
namespace LKAnalyticsManager {
void TrackBattleActionEvent(const std::string& action, const std::string& data);
void TrackBattleNetwork(const std::string& url, double seconds, int status, const std::string& reply);
void TrackBattleStartEvent(const std::string& battleInfo, const std::string& domain); // the JSON text that the server got
void AddBattleConsumableUsed(int slot);
void AddBattlePlayerMovesUsed();
void OnPlayerUseBossBreaker();
void OnResurrect();
void SetBattleStartTimeForBattleDataTrack(); // the entrance is over
void TrackBattleStartTimeEvent(double seconds, const std::string& battleType);
void TrackBattlePhaseEvent(const std::string& phase, const std::string& data, double seconds, const std::string& replay);
void TrackBattleLogicStuckOrNREEvent(
    const std::string& battleType, const std::string& battleId, const std::string& errorType, const std::string& replay);
void TrackBattleClientExceptionEvent(const std::string& battleType, const std::string& battleId, const std::string& error);
void TrackBattleConnectSocketErrorEvent(const std::string& error, const std::string& domain);
void TrackBattleInvalidAction(const std::string& info); // the battle's server has refused it
void TrackAppStateChangeEvent(const std::string& name, bool value, bool isInBattle);
void TrackEventFromBattleLogic(const List<std::string>& data); // of the battle server's own reports
void SendBattleDataTrack(const BattleDataTrack& track);
void TrySendAutoLoss();                                             // of a battle that ended with the game
Ptr<LKAnalyticsTransaction> SetBasicInfoForBattleGameTransaction(); // why the player gets what he has won in this battle
void ResetBotPuzzleState();
// The rest is kept for the event at the end of the battle.
std::string GetStoredBattleID();                                                        // empty without a battle
void AddTakenDamageToWrestler(bool isPlayersTurn, const std::string& name, int amount); // the player's superstar in the ring
void SetParametersForBattleDataTrack(int opponentTalent);
void RenewParametersForBattleDataTrack(int healthOfFirstOpponent);                      // the battle server has told the health of all
void SetFlagParametersForBattleDataTrack(const Ptr<FlagManager>& flags, bool isPlayer); // of the player, or of the foe
void InitDataTrackForTicketedBattle();
void SetLoadingTimeParametersForBattleDataTrack();
void SetBattleEvent(const std::string& key, const Value& value);
void SetTotalHealing(int healing);
void SetWinForBattleDataTrack(bool isVictory);
void SetEndHPParametersForBattleDataTrack(const List<int>& health); // of the player's fighters, in their order
void SetEndHPParametersOpponentForBattleDataTrack(const List<int>& health);
void AddCritDodgeToBattleEndAnalytic(const PlayerState& fighter, int index, bool isOpponent); // counted from 1
void SetBattleDurationForBattleDataTrack();
void SendDataTrackForTicketedBattle();
void OnReConnected(int times);
void OnAutoPlayStateChange(bool isOn);
void OnSpeedUpValueChange(float speed);
} // namespace LKAnalyticsManager
