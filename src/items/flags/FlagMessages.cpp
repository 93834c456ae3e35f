// What the server says about the player's flags.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/Guard.h"
#include "items/flags/FlagManager.h"
#include "items/ItemEvents.h"
#include "net/Granted.h"

static bool IsPlayerThere() { return !SpindleSessionManager::HasInstance() || SpindleSessionManager::Instance()->IsPlayerDataInitDone; }

// The first reply comes while the game still starts; the profile that is loaded then would replace what stands here.
static Routine ApplyFlags(Value flags)
{
    if (!IsPlayerThere()) co_await Until(&IsPlayerThere);
    if (!PlayerInfoScript::HasInstance()) co_return;
    Guarded("the player's flags", [&] { PlayerInfoScript::Resources().InitUserFlags(flags); });
    ICMultiplayerEvent::onFlagsReplaced();
    if (const Ref<SpindleStartUpScene>& start = SpindleStartUpScene::Instance()) start->ShouldWaitForPerkData = false;
}

static void ProcessHandleOnGetPerkR43(ICMPMessageType type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) return ICMultiplayer::Instance()->StartRoutine(ApplyFlags(data.Current())), void();
    if (const Ref<SpindleStartUpScene>& start = SpindleStartUpScene::Instance()) start->ShouldWaitForPerkData = false;
}

template <void (FlagManager::*kApply)(const Value&)>
static void Apply(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    if (const Ptr<FlagManager> own = PlayerInfoScript::Resources().playerFlagManager) ((*own).*kApply)(data.Current());
}
template <void (FlagManager::*kClear)()>
static void Clear(ICMPMessageType type, MessageCursor)
{
    if (ICMultiplayer::IsRefused(type)) return;
    if (const Ptr<FlagManager> own = PlayerInfoScript::Resources().playerFlagManager) ((*own).*kClear)();
}

static void ProcessVersusSetVersusFlags(ICMPMessageType type, MessageCursor)
{
    if (ICMultiplayer::IsRefused(type)) TellRefusal(ICMultiplayer::CodeOf(type));
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GET_PERK_R43, ProcessHandleOnGetPerkR43);
    hub.On(ICMPMessageType::PURCHASE_FLAG, Apply<&FlagManager::OnPurchaseFlagCallback>);
    hub.On(ICMPMessageType::UPGRADE_FLAG, Apply<&FlagManager::OnUpgradeFlagCallback>);
    hub.On(ICMPMessageType::EQUIP_FLAG, Apply<&FlagManager::OnEquipFlagCallback>);
    hub.On(ICMPMessageType::UNEQUIP_FLAG, Apply<&FlagManager::OnUnequipFlagCallback>);
    hub.On(ICMPMessageType::UNLOCK_FLAG_SLOT, Apply<&FlagManager::OnUnlockFlagSlotCallback>);
    hub.On(ICMPMessageType::REDUCE_FLAG_TIME, Apply<&FlagManager::OnReduceTimeFlagCallback>);
    hub.On(ICMPMessageType::VERSUS_SET_FLAGS, ProcessVersusSetVersusFlags);
    // What the server sends developers
    hub.On(ICMPMessageType::CHEAT_ALL_FLAGS, Apply<&FlagManager::AddGrantedFlags>);
    hub.On(ICMPMessageType::CHEAT_ALL_SLOTS, Apply<&FlagManager::AddGrantedSlots>);
    hub.On(ICMPMessageType::REMOVE_ALL_FLAGS, Clear<&FlagManager::ClearFlags>);
    hub.On(ICMPMessageType::REMOVE_ALL_SLOTS, Clear<&FlagManager::ClearSlots>);
});
