#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

enum class FactionMissionState : int;

// The faction's headquarters: its state, missions and lockbox.
namespace Multiplayer {
UnsentRequest GetPlayerFaction(MessageCallback callback = nullptr);
UnsentRequest GetPlayerFactionAndSyndicate(MessageCallback callback = nullptr);
UnsentRequest GetFactionState(MessageCallback callback = nullptr);
UnsentRequest GetFactionHealCounter(MessageCallback callback = nullptr);
UnsentRequest JoinFactionMission(int missionSlot, const List<std::string>& wrestlers, MessageCallback callback = nullptr);
UnsentRequest RushFactionMission(int missionSlot, int rushType, MessageCallback callback = nullptr);
UnsentRequest ClaimFactionMissionReward(int slotIndex, MessageCallback callback = nullptr);
UnsentRequest TutorialClaimFactionMissionReward(MessageCallback callback = nullptr);
UnsentRequest GetFactionMissionJoinedMembers(int missionSlot, MessageCallback callback = nullptr);
UnsentRequest BuyLiveOpsMerchItem(int itemIndex, int itemId, MessageCallback callback = nullptr);
UnsentRequest BuyPersonalMerchItem(int itemIndex, int itemId, MessageCallback callback = nullptr);
UnsentRequest BuySharedMerchItem(int itemIndex, int itemId, MessageCallback callback = nullptr);
UnsentRequest UpdateLastViewStoreTime(MessageCallback callback = nullptr);
UnsentRequest GetLockboxDetails(const std::string& factionId, MessageCallback callback = nullptr);
UnsentRequest OpenLockBoxReward(MessageCallback callback = nullptr);
UnsentRequest SendLockboxTrigger(MessageCallback callback = nullptr);

// For developers
UnsentRequest CheatFactionExp(int addedExp, MessageCallback callback = nullptr);
UnsentRequest CheatFactionLevelAndExp(int level, int exp, MessageCallback callback = nullptr);
UnsentRequest CheatFactionMissionState(int missionSlot, FactionMissionState state, int timeLeft, MessageCallback callback = nullptr);
UnsentRequest CheatJoinMission(int missionSlot, MessageCallback callback = nullptr);
UnsentRequest CheatFactionLegendaryMission(MessageCallback callback = nullptr);
UnsentRequest CheatResetMissionTutorial();
UnsentRequest CheatFactionRushToken(int amount, MessageCallback callback = nullptr);
UnsentRequest CheatUserMerchStore(int itemCount, MessageCallback callback = nullptr);
UnsentRequest CheatLockboxAddPoint(int point, MessageCallback callback = nullptr);
UnsentRequest CheatLockboxClearData(MessageCallback callback = nullptr);
UnsentRequest CheatFactionTierUpItems(MessageCallback callback = nullptr);
}
