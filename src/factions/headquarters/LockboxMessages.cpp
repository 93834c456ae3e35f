// What the server tells of the faction's lockbox.
#include "analytics/LKAnalyticsTransaction.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "factions/FactionEvents.h"
#include "factions/headquarters/FactionManager.h"
#include "gacha/GrabBagEvents.h"
#include "gacha/GrabBagMessages.h"
#include "net/Granted.h"
#include "net/LarkspurErrorCode.h"

using Type = ICMPMessageType;

static void ProcessLockBoxDetail(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) {
        if (ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::SYNDICATENOTFOUND))
            ICMultiplayerEvent::onProcessLockBoxDetail(LockBoxDetailState::FactionNotFound);
        return;
    }
    FactionManager::MakeInstance();
    if (Guarded("a lockbox", [&] { FactionManager::Instance()->lockBoxDetails.LoadFromDict(data.Current()); }))
        ICMultiplayerEvent::onProcessLockBoxDetail(LockBoxDetailState::Success);
}

static void ProcessOpenLockBox(Type type, MessageCursor data)
{
    constexpr int kTakenAway = -7100;
    if (ICMultiplayer::IsRefused(type)) {
        if (ICMultiplayer::CodeOf(type) == kTakenAway) ICMultiplayerEvent::onProcessOpenLockBoxRewardFailed();
        return;
    }
    List<Ptr<GrabBagOpenData>> items;
    const Value list = data.Current();
    for (const Value& item : list.List()) items.Add(New<GrabBagOpenData>(item.IsMap() ? item : Json::Parse(item.Text())));
    const Ptr<LKAnalyticsTransaction> why = data.MoveNext() ? LKAnalyticsTransaction::FromServer(data.Current()) : nullptr;
    ICMultiplayerEvent::onProcessGrabBagOpen(items, why);
}

static void ProcessUpdateTriggerLockbox(MessageCursor data)
{
    if (FactionManager::Instance()) FactionManager::Instance()->PlayerFaction->lockboxData.LoadFromDict(data.Current());
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_LOCKBOX_DETAIL, ProcessLockBoxDetail);
    hub.On(Type::OPEN_LOCKBOX_REWARD, ProcessOpenLockBox);
    hub.On(Type::UPDATE_TRIGGER_LOCKBOX, Granted(ProcessUpdateTriggerLockbox));
});
