/*
 * Declares the requests for the headquarters, with ordinary ones first and cheats for testing
 * after them. Each returns an operation, and the callback, where there is one, may be left out.
 * The faction must already be loaded before its state is requested, because that request sends the
 * last update time of the stored faction.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Declared without its values, which C++ allows because the underlying type is given. The full
// definition must also use int, or the two declarations conflict.
enum class FactionMissionState : int;

// The faction's headquarters: its state, missions and lockbox.
namespace Multiplayer {
// UnsentRequest has to name the same type as the Ptr<TFServerOp> in the definitions, since
// functions can't differ by return type alone.
UnsentRequest GetPlayerFaction(MessageCallback callback = nullptr); // answered by GET_PLAYER_FACTION
UnsentRequest GetPlayerFactionAndSyndicate(MessageCallback callback = nullptr);
UnsentRequest GetFactionState(MessageCallback callback = nullptr);
UnsentRequest GetFactionHealCounter(MessageCallback callback = nullptr);
// answered by JOIN_FACTION_MISSION
UnsentRequest JoinFactionMission(int missionSlot, const List<std::string>& wrestlers, MessageCallback callback = nullptr);
UnsentRequest RushFactionMission(int missionSlot, int rushType, MessageCallback callback = nullptr); // answered by RUSH_FACTION_MISSION
// Takes the slot and not a mission id, the same number that was given to JoinFactionMission.
UnsentRequest ClaimFactionMissionReward(int slotIndex, MessageCallback callback = nullptr);
UnsentRequest TutorialClaimFactionMissionReward(MessageCallback callback = nullptr); // answered by TUTORIAL_CLAIM_FACTION_MISSION_REWARD
// answered by FACTION_MISSION_JOINED_MEMBER
UnsentRequest GetFactionMissionJoinedMembers(int missionSlot, MessageCallback callback = nullptr);
// Index comes before id in all three purchases, and the compiler can't catch a swap.
UnsentRequest BuyLiveOpsMerchItem(int itemIndex, int itemId, MessageCallback callback = nullptr);  // answered by BUY_LIVE_OPS_ITEM
UnsentRequest BuyPersonalMerchItem(int itemIndex, int itemId, MessageCallback callback = nullptr); // answered by BUY_PERSONAL_ITEM
UnsentRequest BuySharedMerchItem(int itemIndex, int itemId, MessageCallback callback = nullptr);   // answered by BUY_SHARED_ITEM
UnsentRequest UpdateLastViewStoreTime(MessageCallback callback = nullptr); // answered by UPDATE_LAST_VIEW_STORE_TIME
UnsentRequest GetLockboxDetails(const std::string& factionId, MessageCallback callback = nullptr);
UnsentRequest OpenLockBoxReward(MessageCallback callback = nullptr); // answered by OPEN_LOCKBOX_REWARD
UnsentRequest SendLockboxTrigger(MessageCallback callback = nullptr);

// For developers
UnsentRequest CheatFactionExp(int addedExp, MessageCallback callback = nullptr);
UnsentRequest CheatFactionLevelAndExp(int level, int exp, MessageCallback callback = nullptr);
// Both the state and timeLeft are required; there is no default that leaves one of them as it was.
UnsentRequest CheatFactionMissionState(int missionSlot, FactionMissionState state, int timeLeft, MessageCallback callback = nullptr);
UnsentRequest CheatJoinMission(int missionSlot, MessageCallback callback = nullptr);
UnsentRequest CheatFactionLegendaryMission(MessageCallback callback = nullptr);
// The one request here without a callback parameter.
UnsentRequest CheatResetMissionTutorial();
UnsentRequest CheatFactionRushToken(int amount, MessageCallback callback = nullptr);
UnsentRequest CheatUserMerchStore(int itemCount, MessageCallback callback = nullptr);
UnsentRequest CheatLockboxAddPoint(int point, MessageCallback callback = nullptr);
UnsentRequest CheatLockboxClearData(MessageCallback callback = nullptr);
UnsentRequest CheatFactionTierUpItems(MessageCallback callback = nullptr);
}
