#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

enum class NudgeType : int;

// Quests, shops, messages and activities of a faction.
namespace Multiplayer {
UnsentRequest GetFactionQuests(MessageCallback callback = nullptr);
// answered by CLAIM_GROUP_FACTION_QUEST
UnsentRequest ClaimGroupFactionQuestR47(const std::string& questId, MessageCallback callback = nullptr);
// answered by CLAIM_GROUP_QUEST_MILESTONE_REWARD
UnsentRequest ClaimGroupFactionQuestMilestoneRewardR47(const std::string& milestoneId, MessageCallback callback = nullptr);
UnsentRequest ClaimSoloQuestReward(const std::string& questId, MessageCallback callback = nullptr);
UnsentRequest ClaimSoloQuestAllReward(MessageCallback callback = nullptr);                       // answered by CLAIM_SOLO_QUEST_ALL_REWARD
UnsentRequest GetFactionShop(MessageCallback callback = nullptr);                                // answered by GET_FACTION_SHOP
UnsentRequest RefreshFactionShop(const std::string& shopId, MessageCallback callback = nullptr); // answered by REFRESH_FACTION_SHOP
// answered by BUY_ITEM_FACTION_SHOP
UnsentRequest BuyItemFactionShop(
    const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback = nullptr);
UnsentRequest GetFactionBossShop(MessageCallback callback = nullptr); // answered by GET_FACTION_BOSS_SHOP
// answered by REFRESH_FACTION_BOSS_SHOP
UnsentRequest RefreshFactionBossShop(const std::string& shopId, MessageCallback callback = nullptr);
// answered by BUY_ITEM_FACTION_BOSS_SHOP
UnsentRequest BuyItemFactionBossShop(
    const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback = nullptr);
UnsentRequest GetBattleShop(const std::string& eventCurrencyId, MessageCallback callback = nullptr); // answered by GET_BATTLE_SHOP
// answered by REFRESH_BATTLE_SHOP
UnsentRequest RefreshBattleShop(const std::string& shopId, const std::string& eventCurrencyId, MessageCallback callback = nullptr);
// answered by BUY_ITEM_BATTLE_SHOP
UnsentRequest BuyItemBattleShop(const std::string& shopId, const std::string& poolId, const std::string& itemId,
    const std::string& eventCurrencyId, MessageCallback callback = nullptr);
UnsentRequest ConvertFactionCoin(MessageCallback callback = nullptr); // answered by CONVERT_FACTION_COIN
// answered by SYNDICATE_SEND_MESSAGE
UnsentRequest SyndicateSendMessage(const std::string& subject, const std::string& body, MessageCallback callback = nullptr);
// answered by SEND_NUDGE
UnsentRequest SendFactionNudge(const List<std::string>& receiverIds, const std::string& subject, const std::string& body, NudgeType type,
    MessageCallback callback = nullptr);
UnsentRequest GetHealRequestData(MessageCallback callback = nullptr); // answered by GET_HEAL_REQUEST_DATA
// answered by GET_PLAYER_TRACKED_ACTIVITIES
UnsentRequest GetPlayerTrackedActivities(const std::string& userId, MessageCallback callback = nullptr);
UnsentRequest GetFactionBadges(MessageCallback callback = nullptr);
}
