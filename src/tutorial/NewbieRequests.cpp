#include "tutorial/NewbieRequests.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest ClaimNewbieTorvoQuest(const std::string& questId, MessageCallback callback)
{
    return Post("lk_newbie/quest/claim_quest_reward/", {{"quest_id", questId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_NEWBIE_TORVO_QUEST});
}

UnsentRequest GetNewbieTorvoQuestHistory(MessageCallback callback)
{
    return Post("lk_newbie/quest/get_quest_history/", {}, std::move(callback));
}

UnsentRequest ResetUserFromModularTutorial(const std::string& tutorialId, MessageCallback callback)
{
    ValueMap currencies;
    for (const auto& [id, amount] : PlayerInfoScript::Resources().CurrencyInventory()) currencies.Set(id, std::to_string(amount));
    return Post("lk_newbie/tutorial/reset_user_from_tutorial/", {{"tutorial_id", tutorialId}, {"currencies", JsonText(currencies)}},
        std::move(callback), {.answer = ICMPMessageType::RESET_USER_FROM_MODULAR_TUTORIAL});
}

UnsentRequest ResetCurrentQuest(const std::string& questId, MessageCallback callback)
{
    return Post("lk_newbie/debug/reset_quest/", {{"quest_id", questId}}, std::move(callback));
}

UnsentRequest SkipCurrentQuest(const std::string& questId, MessageCallback callback)
{
    return Post("lk_newbie/debug/skip_quest/", {{"quest_id", questId}}, std::move(callback));
}

UnsentRequest SkipAllQuest(MessageCallback callback) { return Post("lk_newbie/debug/skip_all_quests/", {}, std::move(callback)); }

UnsentRequest ChangeQuestState(const std::string& questId, MessageCallback callback)
{
    return Post("lk_newbie/debug/change_quest_state/", {{"quest_id", questId}}, std::move(callback));
}

UnsentRequest ChangeQuestProgress(const std::string& questId, MessageCallback callback)
{
    return Post("lk_newbie/debug/add_quest_progress/", {{"quest_id", questId}}, std::move(callback));
}

UnsentRequest ResetAllQuests(MessageCallback callback) { return Post("lk_newbie/debug/reset_all_quests/", {}, std::move(callback)); }

UnsentRequest ForceEndNewbieRBE(MessageCallback callback) { return Post("lk_newbie/debug/end_newbie/", {}, std::move(callback)); }

UnsentRequest ForceEndCurrentNewbieRBE(MessageCallback callback)
{
    return Post("lk_newbie/debug/end_current_newbie_rbe/", {}, std::move(callback));
}

}
