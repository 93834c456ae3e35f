#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

enum class FactionMissionState : int;

// The faction's headquarters: its state, missions and lockbox.
namespace Multiplayer {
Ptr<TFServerOp> GetPlayerFaction(MessageCallback callback = nullptr); // answered by GET_PLAYER_FACTION
Ptr<TFServerOp> GetPlayerFactionAndSyndicate(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetFactionState(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetFactionHealCounter(MessageCallback callback = nullptr);
// answered by JOIN_FACTION_MISSION
Ptr<TFServerOp> JoinFactionMission(int missionSlot, const List<std::string>& wrestlers, MessageCallback callback = nullptr);
Ptr<TFServerOp> RushFactionMission(int missionSlot, int rushType, MessageCallback callback = nullptr); // answered by RUSH_FACTION_MISSION
Ptr<TFServerOp> ClaimFactionMissionReward(int slotIndex, MessageCallback callback = nullptr);
Ptr<TFServerOp> TutorialClaimFactionMissionReward(MessageCallback callback = nullptr); // answered by TUTORIAL_CLAIM_FACTION_MISSION_REWARD
// answered by FACTION_MISSION_JOINED_MEMBER
Ptr<TFServerOp> GetFactionMissionJoinedMembers(int missionSlot, MessageCallback callback = nullptr);
Ptr<TFServerOp> BuyLiveOpsMerchItem(int itemIndex, int itemId, MessageCallback callback = nullptr);  // answered by BUY_LIVE_OPS_ITEM
Ptr<TFServerOp> BuyPersonalMerchItem(int itemIndex, int itemId, MessageCallback callback = nullptr); // answered by BUY_PERSONAL_ITEM
Ptr<TFServerOp> BuySharedMerchItem(int itemIndex, int itemId, MessageCallback callback = nullptr);   // answered by BUY_SHARED_ITEM
Ptr<TFServerOp> UpdateLastViewStoreTime(MessageCallback callback = nullptr); // answered by UPDATE_LAST_VIEW_STORE_TIME
Ptr<TFServerOp> GetLockboxDetails(const std::string& factionId, MessageCallback callback = nullptr);
Ptr<TFServerOp> OpenLockBoxReward(MessageCallback callback = nullptr); // answered by OPEN_LOCKBOX_REWARD
Ptr<TFServerOp> SendLockboxTrigger(MessageCallback callback = nullptr);

// For developers
Ptr<TFServerOp> CheatFactionExp(int addedExp, MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatFactionLevelAndExp(int level, int exp, MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatFactionMissionState(int missionSlot, FactionMissionState state, int timeLeft, MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatJoinMission(int missionSlot, MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatFactionLegendaryMission(MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatResetMissionTutorial();
Ptr<TFServerOp> CheatFactionRushToken(int amount, MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatUserMerchStore(int itemCount, MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatLockboxAddPoint(int point, MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatLockboxClearData(MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatFactionTierUpItems(MessageCallback callback = nullptr);
}
