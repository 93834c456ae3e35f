#include "app/profile/PlayerInfoScript.h"
#include "net/events/StoreEvents.h"
#include "net/ICMultiplayer.h"
#include "store/PlayerVipInfoManager.h"

// One record of a subscription, or a list of them. The event may ask the server again about each that has ended but is still
// marked as used, so the marks come before it.
static void ProcessSubscriptionData(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    const Value& records = data.Current();
    if (!records.IsMap() && !records.IsList()) return;
    PlayerVipInfoManager& vip = *PlayerVipInfoManager::Instance();
    LKPlayerData& player = PlayerInfoScript::Player();
    vip.UpdateSubscriptionData(records.IsList() ? records : Value(ValueList{records}));
    player.UpdatePlayerUsedSubscriber();
    vip.updateSubs = true;
    ICMultiplayerEvent::onSubscriptionVerify(player.HaveAnyGroupIsSubscriber());
}

static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::UPDATE_SUBSCRIPTION_DATA, ProcessSubscriptionData); });
