/*
 * Declares the hub events by which invasion code announces server answers, errors and changes,
 * with the payload given as template arguments. The variables are inline, so every source file
 * that includes them shares one object per event; without that the linker would see duplicates.
 * The energy pair works in both directions: onRefreshInvasionEnergyGenerator restarts the loop of
 * InvasionEnergyRegenManager_R34, and that class raises onUpdateInvasionEnergyData once a timer
 * refresh has been answered.
 */
#pragma once
#include "net/HubEvent.h"

// Declarations are enough here because the events pass these types by reference or pointer; a
// handler that reads their members needs the full definitions.
class InvasionMapBattleSlotData_R28;
class InvasionSlotCoordinates;
// The underlying type must match the one in the full definition of the enum, or files that include
// both will not compile.
enum class SeasonRank : int;

namespace ICMultiplayerEvent {

// ---- Teams; a text is the id of a player
inline HubEvent<> onDemoteInvasionTeamPlayerSuccess, onSearchInvasionTeamSuccess, onSearchInvasionTeamNoResult, onPlayerNotPrivileges,
    onJoinTeamClosedError, onJoinTeamFullError, onJoinTeamFailedByLeaveTeamFailed, onLeaveTeamFailedBySetFinalNode,
    onKickPlayerFailedBySetFinalNode, onResubscribeOldTeamChannel, onInvasionTeamDataNotFound, OnInvationTeamReformated;
inline HubEvent<int> onGetInvasionTeamInfoSuccess, onGetSingleInvasionTeamInfoSuccess;
inline HubEvent<const std::string&> onJoinTeamSuccess, onLeaveTeamSuccess, onKickInvasionTeamMemberSuccess,
    onPromoteInvasionTeamLeaderSuccess, onDemoteNotEnoughPrivileges, onKickNotEnoughPrivileges, onPubnubKickInvasionTeamMember;
inline HubEvent<bool> onChangeOutsideTeamConfig;

// ---- The map and its battles
inline HubEvent<> onInvasionInvalidPhaseError, onInvasionPhaseChange, onCityTakenByAnotherTeamError, onFinalNodeCannotBeEmpty,
    onGetMapDataSuccess, onGetElementDataDetailSuccess, onInvasionElementDataNotFound, onUpdateAllBattleMapData,
    onInvasionEndBattleCountdown, onWrestlerInjured, onRemovePingStatus;
inline HubEvent<int> onUpdatePingStatus;
inline HubEvent<int, const std::string&> onInvasionBattleError;
inline HubEvent<const std::string&, const std::string&> onResponseError; // title and text
inline HubEvent<const std::string&> onUpdateSingleBattleMapData;
inline HubEvent<const Value&> onGetBattleLogsSuccess, onTakeOverEmptyCitySuccess;
inline HubEvent<const Ptr<InvasionMapBattleSlotData_R28>&> onStartInvasionBattle, onEndInvasionBattle;

// ---- Defences
inline HubEvent<> onSetDefenseGeneralError, onCannotAcquireLock, onDefensiveSlotIsNotEmpty, onWrestlerIsInAnotherSlot;
inline HubEvent<const InvasionSlotCoordinates&> onInvasionDoneSetDefenseSlot, onInvasionDoneRemoveDefenseSlot, onInvasionUpdateSlotData;

// ---- Season, rewards and energy
inline HubEvent<> onInvasionSeasonDataNotFound, onInvasionUserDataNotFound, onGetInvasionDataSuccess, onGetInvasionStateSuccess,
    onGetInvasionResultSuccess, onClaimRewardSuccess, onUpdateInvasionEnergyData, onRefreshInvasionEnergyGenerator;
inline HubEvent<int, SeasonRank, int> onGetTopLeagueDataSuccess, onGetMyLeagueDataSuccess;
inline HubEvent<int64_t> onDebugSetEndTime;

} // namespace ICMultiplayerEvent
