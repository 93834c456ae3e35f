#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

enum class NudgeType : int;

// Quests, shops, messages and activities of a faction.
namespace Multiplayer {
UnsentRequest GetFactionQuests(MessageCallback callback = nullptr);
UnsentRequest ClaimGroupFactionQuestR47(const std::string& questId, MessageCallback callback = nullptr);
UnsentRequest ClaimGroupFactionQuestMilestoneRewardR47(const std::string& milestoneId, MessageCallback callback = nullptr);
UnsentRequest ClaimSoloQuestReward(const std::string& questId, MessageCallback callback = nullptr);
UnsentRequest ClaimSoloQuestAllReward(MessageCallback callback = nullptr);
UnsentRequest GetFactionShop(MessageCallback callback = nullptr);
UnsentRequest RefreshFactionShop(const std::string& shopId, MessageCallback callback = nullptr);
UnsentRequest BuyItemFactionShop(
    const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback = nullptr);
UnsentRequest GetFactionBossShop(MessageCallback callback = nullptr);
UnsentRequest RefreshFactionBossShop(const std::string& shopId, MessageCallback callback = nullptr);
UnsentRequest BuyItemFactionBossShop(
    const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback = nullptr);
UnsentRequest GetBattleShop(const std::string& eventCurrencyId, MessageCallback callback = nullptr);
UnsentRequest RefreshBattleShop(const std::string& shopId, const std::string& eventCurrencyId, MessageCallback callback = nullptr);
UnsentRequest BuyItemBattleShop(const std::string& shopId, const std::string& poolId, const std::string& itemId,
    const std::string& eventCurrencyId, MessageCallback callback = nullptr);
UnsentRequest ConvertFactionCoin(MessageCallback callback = nullptr);
UnsentRequest SyndicateSendMessage(const std::string& subject, const std::string& body, MessageCallback callback = nullptr);
UnsentRequest SendFactionNudge(const List<std::string>& receiverIds, const std::string& subject, const std::string& body, NudgeType type,
    MessageCallback callback = nullptr);
UnsentRequest GetHealRequestData(MessageCallback callback = nullptr);
UnsentRequest GetPlayerTrackedActivities(const std::string& userId, MessageCallback callback = nullptr);
UnsentRequest GetFactionBadges(MessageCallback callback = nullptr);
}
