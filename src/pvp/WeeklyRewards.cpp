#include "pvp/WeeklyRewards.h"

#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Map.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "net/Multiplayer.h"
#include "pvp/VersusRequests.h"
#include "ui/stack/UIManager.h"

using Type = ICMPMessageType;
using Rewards = List<Ptr<RewardEntry>>;

static Map<std::string, Rewards> s_waiting; // by id

void WeeklyRewards::ClaimAll()
{
    List<std::string> ids;
    for (const auto& [id, rewards] : s_waiting) ids.Add(id);
    if (!ids.empty()) Multiplayer::ExecuteWithBlocking(Multiplayer::ClaimWeeklyRewards(ids));
}

// Each {"id", "s": "Seen", "Claimed" or new, "t": when, "r": {item: amount}}.
static void ProcessGetWeeklyRewards(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsList()) return;
    s_waiting.clear();
    for (const Value& record : data.Current().List())
        Guarded("a weekly reward", [&] {
            if (TFUtils::LoadString(record, "s", "") == "Claimed") return;
            Rewards rewards;
            if (const Value* items = record.Find("r"); items && items->IsMap())
                for (const auto& [item, amount] : items->Map())
                    rewards.Add(New<RewardEntry>(item, TFUtils::GetIntValue(amount.To<std::string>())));
            s_waiting.Set(TFUtils::LoadString(record, "id", ""), rewards);
        });
}

static void ProcessClaimWeeklyRewards(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    const Value* ids = data.Current().Find("ids");
    if (!ids || !ids->IsList()) return;
    Rewards claimed;
    for (const Value& id : ids->List())
        if (const Rewards* rewards = s_waiting.Find(id.To<std::string>())) {
            for (const Ptr<RewardEntry>& reward : *rewards)
                if (reward->ItemRewarded) claimed.Add(reward);
            s_waiting.Remove(id.To<std::string>());
        }
    if (!claimed.empty())
        UIManager::Instance()->QueuePush("frontEnd_reward_popup_r42",
            New<ScreenInfo>(ScreenInfo{{"key_PopupTitle", std::string("!!R36_MAIL_TITLE_VERSUS_WEEKLY_REWARD")},
                {"key_ButtonLabel", std::string("!!BUTTON_OK")}, {"key_ListRewardEntry", claimed}}));
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::VERSUS_GET_WEEKLY_REWARD, ProcessGetWeeklyRewards);
    hub.On(Type::VERSUS_CLAIM_WEEKLY_REWARD, ProcessClaimWeeklyRewards);
});
