#pragma once
#include "net/HubEvent.h"

class LKBattleLog;
class LKLeaderboard;
class LKOpponentData;
class VersusShopBagItem_R36;
enum class ICMPMessageType;
enum class LeaderboardType : int; // in pvp/VersusRequests.h

// An int of a failure is its error code.
namespace ICMultiplayerEvent {

// ---- Tournaments and their battles
inline HubEvent<const Value&> onGetTourneyDataSingleSuccess, onVersusStartBattleSuccess;
inline HubEvent<int, const Value&> onGetTourneyDataSingleFailure;
inline HubEvent<int, int> onVersusStartBattleFailure;
inline HubEvent<const Map<std::string, int>&> OnGetPlayerVersusDataSuccess;
inline HubEvent<int, const List<Ptr<LKOpponentData>>&> onRefreshMatchMakingSuccess;
inline HubEvent<int> onRefreshMatchMakingFailure, onSetDefensiveFailure, onVersusGetBattleLogsFailure, onVersusGetRevengeFailure;
inline HubEvent<> onSetDefensiveSuccess;
inline HubEvent<const Ptr<LKBattleLog>&> onVersusGetBattleLogsSuccess;
inline HubEvent<const Ptr<LKOpponentData>&> onVersusGetRevengeSuccess;
inline HubEvent<bool> onProcessGetPVP;

// ---- Leaderboards
inline HubEvent<const Ptr<LKLeaderboard>&> onProcessVersusLeaderboard;
inline HubEvent<LeaderboardType, const Ptr<LKLeaderboard>&, ICMPMessageType> onProcessLeaderboard;

// ---- The shop
inline HubEvent<uint32_t, const List<Ptr<VersusShopBagItem_R36>>&> onGetShopDataSuccess, onRefreshShopSuccess; // the next refresh first
inline HubEvent<int> onRefreshShopFailure;
inline HubEvent<const std::string&, int> onBuyVersusItemSuccess;
inline HubEvent<> onBuyVersusItemFailure;

} // namespace ICMultiplayerEvent
