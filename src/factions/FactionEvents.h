#pragma once
#include "net/HubEvent.h"

class AllianceData;
class AllianceUserData;
class FactionBossRBE;
struct RushMissionResponeData;
enum class AllianceProcessResult : int;
enum class LockBoxDetailState { Error = 0, Success, FactionNotFound };

namespace ICMultiplayerEvent {

inline HubEvent<> onGetFeudState;
inline HubEvent<bool, const Map<std::string, uint32_t>&> ContextualNudgeCallback;
inline HubEvent<const RushMissionResponeData&> onProcessRushFactionMission;

// ---- Membership. Every faction screen hears these, also one that is covered: each acts only on what it has asked for.
inline HubEvent<AllianceProcessResult> onProcessPlayerAlliance;
inline HubEvent<> onProcessUpdateAllianceData;                                              // the player's faction has changed
inline HubEvent<const Ptr<AllianceUserData>&, int> onProcessSetMemberRank;                  // and the rank before
inline HubEvent<const Ptr<AllianceUserData>&, const std::string&> onProcessSetMemberRankV2; // and the role before
inline HubEvent<const std::string&> onUpdatedFactionRole;                                   // the player's own; its name for players
inline HubEvent<const Ptr<AllianceUserData>&> onProcessAddAllianceMember;
// Faction, player, whether he was kicked. For the player himself, the faction is none any more.
inline HubEvent<const std::string&, const std::string&, bool> onProcessRemoveAllianceMember;
inline HubEvent<const std::string&, const std::string&> onProcessTransferOwnership; // ids of the old leader and the new one
inline HubEvent<const List<Ptr<AllianceData>>&> onProcessOtherAlliances, onProcessOpenAlliances;
inline HubEvent<const std::string&> onProcessAllianceApplicationReceived, onProcessRejectAllianceInviteSent; // the player's id
inline HubEvent<const std::string&, const std::string&> onProcessApproveAllianceInviteSent;                  // faction, player
inline HubEvent<const std::string&, const std::string&> onProcessAllianceJoinRequestAccepted;                // id and name of the faction
inline HubEvent<bool> onProcessDoesAllianceExist;

// ---- The faction's coins; an int of a failure is its error code
inline HubEvent<int> onConvertFactionCoinSuccess, onConvertFactionCoinFailure;

// ---- Its merchandise. A report of the player's visit that was refused counts as a failed purchase.
inline HubEvent<> onBuyMerchItemSuccess, onBuyMerchItemFailed;
inline HubEvent<> onPersonalStoreChangedFull, onSharedStoreChangedFull, onLiveOpsStoreChangedFull;

// ---- Its lockbox
inline HubEvent<LockBoxDetailState> onProcessLockBoxDetail;
inline HubEvent<> onProcessHeadOfficeStateChanged, onProcessOpenLockBoxRewardFailed;

// ---- The boss
inline HubEvent<> OnGetActiveBossEvent, OnBossEventUnlocked, OnGetBossEventData, OnGetLineupData, OnGetScoutMissionData,
    OnGetParticipantData, OnGetFactionBossLeaderboardSuccess;
inline HubEvent<> OnUpdatePersonalQOL, OnUpdateFactionQOL, OnGetQOLPersonal, OnGetQOLFaction;
inline HubEvent<const Ptr<FactionBossRBE>&> OnUpdateFactionBossRBE;
inline HubEvent<const std::string&> OnBossBreakerEquipped;
inline HubEvent<const std::string&, int> OnBossBreakerUpgraded;

// ---- The lobby before the boss
inline HubEvent<> onUpdateTeammateHP, onNextBossAttackChanged;
inline HubEvent<const Value&> onTeammateHPChanged;
inline HubEvent<const std::string&, int> onTeammateStateChanged;
inline HubEvent<int, int> onBossHPChanged, onModifyPlayerActionTimer;
inline HubEvent<int> onUpdateBossActionTimer;
inline HubEvent<double> onUpdatePlayerActionTimer;

} // namespace ICMultiplayerEvent
