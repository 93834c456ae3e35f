#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ToLimited.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "store/StoreEvents.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerVipInfoManager.h"

// One record of a subscription, or a list of them. The event may ask the server again about each that has ended but is still
// marked as used, so the marks come before it.
static void ProcessSubscriptionData(MessageCursor data)
{
    const Value& records = data.Current();
    if (!records.IsMap() && !records.IsList()) return;
    PlayerVipInfoManager& vip = *PlayerVipInfoManager::Instance();
    LKPlayerData& player = PlayerInfoScript::Player();
    PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    vip.UpdateSubscriptionData(records.IsList() ? records : Value(ValueList{records}));
    subscriptions.UpdatePlayerUsedSubscriber();
    vip.updateSubs = true;
    // Once it is over, the home says so.
    if (player.HaveSubsOrVipActive() && !std::exchange(subscriptions.IsBeingNewSubscription, true)) PlayerInfoScript::Instance()->SaveLK();
    ICMultiplayerEvent::onSubscriptionVerify(subscriptions.HaveAnyGroupIsSubscriber());
}

// {category: {item: total, or [total, change, value]}}, then perhaps why: what a subscription has paid out on schedule.
static void ProcessSubsScheduleRewardAnalytics(ICMPMessageType type, MessageCursor data)
{
    const Value updates = data.Current();
    const Value* currencies = ICMultiplayer::CodeOf(type) >= 0 && updates.IsMap() ? updates.Find("Currency") : nullptr;
    if (!currencies) return;
    const auto transaction = data.MoveNext() ? LKAnalyticsTransaction::FromServer(data.Current()) : LKAnalyticsTransaction::IGNORE();

    ICMultiplayer& hub = *ICMultiplayer::Instance();
    for (const auto& [id, update] : currencies->Map()) {
        ValueList numbers = update.IsList() ? update.List() : ValueList{update};
        numbers.resize(3);
        const auto value = numbers[2].GetKind() == Value::Kind::Double ? std::optional(numbers[2].Double()) : std::nullopt;
        hub.StartRoutine(hub.CoWaitPlayerDataInitDone(id, ToLimited(numbers[1]), ToLimited(numbers[0]), transaction, value));
    }
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::UPDATE_SUBSCRIPTION_DATA, Granted(ProcessSubscriptionData));
    hub.On(ICMPMessageType::SUBS_SCHEDULE_REWARD_ANALYTICS, ProcessSubsScheduleRewardAnalytics);
});
