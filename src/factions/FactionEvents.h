#pragma once
#include "net/HubEvent.h"

class FactionBossRBE;
struct RushMissionResponeData;

namespace ICMultiplayerEvent {

inline HubEvent<> onGetFeudState;
inline HubEvent<bool, const Map<std::string, uint32_t>&> ContextualNudgeCallback;
inline HubEvent<const RushMissionResponeData&> onProcessRushFactionMission;

// ---- The faction's coins; an int of a failure is its error code
inline HubEvent<int> onConvertFactionCoinSuccess, onConvertFactionCoinFailure;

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
