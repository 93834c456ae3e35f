#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

enum class NudgeType : int;

// Quests, shops, messages and activities of a faction.
namespace Multiplayer {
Ptr<TFServerOp> GetFactionQuests(MessageCallback callback = nullptr);
// answered by CLAIM_GROUP_FACTION_QUEST
Ptr<TFServerOp> ClaimGroupFactionQuestR47(const std::string& questId, MessageCallback callback = nullptr);
// answered by CLAIM_GROUP_QUEST_MILESTONE_REWARD
Ptr<TFServerOp> ClaimGroupFactionQuestMilestoneRewardR47(const std::string& milestoneId, MessageCallback callback = nullptr);
Ptr<TFServerOp> ClaimSoloQuestReward(const std::string& questId, MessageCallback callback = nullptr);
Ptr<TFServerOp> ClaimSoloQuestAllReward(MessageCallback callback = nullptr); // answered by CLAIM_SOLO_QUEST_ALL_REWARD
Ptr<TFServerOp> GetFactionShop(MessageCallback callback = nullptr);          // answered by GET_FACTION_SHOP
Ptr<TFServerOp> RefreshFactionShop(const std::string& shopId, MessageCallback callback = nullptr); // answered by REFRESH_FACTION_SHOP
// answered by BUY_ITEM_FACTION_SHOP
Ptr<TFServerOp> BuyItemFactionShop(
    const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetFactionBossShop(MessageCallback callback = nullptr); // answered by GET_FACTION_BOSS_SHOP
// answered by REFRESH_FACTION_BOSS_SHOP
Ptr<TFServerOp> RefreshFactionBossShop(const std::string& shopId, MessageCallback callback = nullptr);
// answered by BUY_ITEM_FACTION_BOSS_SHOP
Ptr<TFServerOp> BuyItemFactionBossShop(
    const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetBattleShop(const std::string& eventCurrencyId, MessageCallback callback = nullptr); // answered by GET_BATTLE_SHOP
// answered by REFRESH_BATTLE_SHOP
Ptr<TFServerOp> RefreshBattleShop(const std::string& shopId, const std::string& eventCurrencyId, MessageCallback callback = nullptr);
// answered by BUY_ITEM_BATTLE_SHOP
Ptr<TFServerOp> BuyItemBattleShop(const std::string& shopId, const std::string& poolId, const std::string& itemId,
    const std::string& eventCurrencyId, MessageCallback callback = nullptr);
Ptr<TFServerOp> ConvertFactionCoin(MessageCallback callback = nullptr); // answered by CONVERT_FACTION_COIN
// answered by SYNDICATE_SEND_MESSAGE
Ptr<TFServerOp> SyndicateSendMessage(const std::string& subject, const std::string& body, MessageCallback callback = nullptr);
// answered by SEND_NUDGE
Ptr<TFServerOp> SendFactionNudge(const List<std::string>& receiverIds, const std::string& subject, const std::string& body, NudgeType type,
    MessageCallback callback = nullptr);
Ptr<TFServerOp> GetHealRequestData(MessageCallback callback = nullptr); // answered by GET_HEAL_REQUEST_DATA
// answered by GET_PLAYER_TRACKED_ACTIVITIES
Ptr<TFServerOp> GetPlayerTrackedActivities(const std::string& userId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetFactionBadges(MessageCallback callback = nullptr);
}
