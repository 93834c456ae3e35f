// What the server tells of the faction's merchandise, and of its old coins.
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "factions/FactionEvents.h"
#include "factions/headquarters/FactionManager.h"
#include "net/Granted.h"

using Type = ICMPMessageType;

static FactionMerchStoreData* Store()
{
    const Ref<FactionManager>& manager = FactionManager::Instance();
    return manager ? &manager->PlayerFaction->PlayerFactionMerchStoreData : nullptr;
}

// What is left on the shelf comes in a message of its own.
static void ProcessBuyMerchItem(Type type, MessageCursor)
{
    if (ICMultiplayer::IsRefused(type)) ICMultiplayerEvent::onBuyMerchItemFailed();
    else ICMultiplayerEvent::onBuyMerchItemSuccess();
}

static void ProcessBuyLiveOpsMerchItem(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return ICMultiplayerEvent::onBuyMerchItemFailed();
    if (FactionMerchStoreData* store = Store())
        Guarded(
            "the merchandise of an event", [&] { store->LiveOpsStoreUpdateFromDict(TFUtils::LoadList(data.Current(), "user_lo_store")); });
    ICMultiplayerEvent::onLiveOpsStoreChangedFull();
    ICMultiplayerEvent::onBuyMerchItemSuccess();
}

static void ProcessUpdatePersonalStoreFull(MessageCursor data)
{
    if (FactionMerchStoreData* store = Store()) store->PersonalStoreUpdateFromDict(TFUtils::LoadList(data.Current(), "items"));
    ICMultiplayerEvent::onPersonalStoreChangedFull();
}

static void ProcessUpdateSharedStoreFull(MessageCursor data)
{
    if (FactionMerchStoreData* store = Store()) store->SharedStoreUpdateFromDict(TFUtils::LoadList(data.Current(), "items"));
    ICMultiplayerEvent::onSharedStoreChangedFull();
}

static void ProcessUpdateLastViewStoreTime(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return ICMultiplayerEvent::onBuyMerchItemFailed();
    if (FactionMerchStoreData* store = Store()) store->lastViewStore = uint32_t(TFUtils::LoadLong(data.Current(), "last_view_store"));
}

// The new balances come in messages of their own.
static void ProcessHandleConvertFactionCoin(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return ICMultiplayerEvent::onConvertFactionCoinFailure(ICMultiplayer::CodeOf(type));
    if (data.Current().Contains("quantity"))
        ICMultiplayerEvent::onConvertFactionCoinSuccess(TFUtils::LoadInt(data.Current(), "quantity", 1));
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::BUY_PERSONAL_ITEM, ProcessBuyMerchItem);
    hub.On(Type::BUY_SHARED_ITEM, ProcessBuyMerchItem);
    hub.On(Type::BUY_LIVE_OPS_ITEM, ProcessBuyLiveOpsMerchItem);
    hub.On(Type::UPDATE_USER_STORE, Granted(ProcessUpdatePersonalStoreFull));
    hub.On(Type::UPDATE_FACTION_STORE, Granted(ProcessUpdateSharedStoreFull));
    hub.On(Type::UPDATE_LAST_VIEW_STORE_TIME, ProcessUpdateLastViewStoreTime);
    hub.On(Type::CONVERT_FACTION_COIN, ProcessHandleConvertFactionCoin);
});
