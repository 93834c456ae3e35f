// What developers ask the server for. Such messages are applied in every build.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/RuneItem_R39.h"
#include "items/ItemEvents.h"
#include "net/ICMultiplayer.h"

using Type = ICMPMessageType;

static constexpr int kBelts = 1, kBuffRunes = 2; // "br_type"; others are skill runes
static constexpr int kPlenty = 10000;            // places

static BeltRuneManager_R39& Holdings() { return *BeltRuneManager_R39::GetBeltRuneManager(); }

static void TellRosterBadges()
{
    if (!BadgingSystemManager_R48::HasInstance()) return;
    BadgingSystemManager_R48::Instance()->UpdateRosterTitleTabBadgeState();
    BadgingSystemManager_R48::Instance()->DispatchRosterBadgeChanged(0);
}

template <class Add>
static void ForEachRecord(const Value& reply, std::string_view key, Add add)
{
    const Value* list = reply.IsMap() ? reply.Find(key) : nullptr;
    if (list && list->IsList())
        for (const Value& record : list->List()) add(record);
}

static void AddBelt(const Value& record)
{
    Holdings().AddBeltItem(New<BeltItem_R39>(record), /*isNew=*/true, /*dispatchRosterBadge=*/false);
}
static void AddRune(const Value& record)
{
    Holdings().AddRuneItem(New<RuneItem_R39>(record), /*earning=*/true, /*isNew=*/true, /*dispatchRosterBadge=*/false);
}

static void ProcessDebugAdd(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0) return;
    if (type == Type::DEBUG_ADD_BUFF_RUNE_WITH_SECOND_EFF) AddRune(data.Current());
    ForEachRecord(data.Current(), "belts", AddBelt);
    ForEachRecord(data.Current(), "runes", AddRune);
    ForEachRecord(data.Current(), "skill_runes", AddRune);
    Holdings().UpdateLocalCacheAfterGotReward(false);
    TellRosterBadges();
}

static void ProcessDebugAddBeltToSuperStar(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0) return;
    const auto belt = New<BeltItem_R39>(data.Current());
    if (const Ptr<BeltItem_R39> worn = Holdings().GetSsBelt(belt->WresterID)) worn->WresterID = "";
    Holdings().ResetBeltFilterTemp();
    Holdings().AddBeltItem(belt, /*isNew=*/false, /*dispatchRosterBadge=*/true);
    Holdings().UpdateLocalCacheAfterGotReward(false);
}

static void ProcessDebugInventorySlot(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0) return;
    const bool isBelt = TFUtils::LoadInt(data.Current(), "br_type", 0) == kBelts;
    const MiscParams& settings = MiscParams::Instance();
    const int added = isBelt ? settings.BeltInventoryExtendAmount : settings.RuneInventoryExtendAmount;
    (isBelt ? Holdings().beltExtendSlot : Holdings().runeExtendSlot) = type == Type::DEBUG_EXTEND_INVENTORY_SLOT ? kPlenty - added : 0;
    if (isBelt) ICMultiplayerEvent::OnBeltUpdateCallback();
    else ICMultiplayerEvent::OnRuneUpdateCallback();
    Holdings().UpdateLocalCacheAfterUpdatingBR();
}

static void ProcessDebugRemoveAllBeltsOrRunes(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0) return;
    const int kind = TFUtils::LoadInt(data.Current(), "br_type", 0);
    if (kind == kBelts) {
        Holdings().RemoveAllBelts();
        ICMultiplayerEvent::OnBeltUpdateCallback();
        PlayerInfoScript::Player().NewBelts = ValueMap();
    } else {
        Holdings().RemoveAllRunes(kind == kBuffRunes ? RuneType::Buff : RuneType::Skill);
        ICMultiplayerEvent::OnRuneUpdateCallback();
    }
    Holdings().UpdateLocalCacheAfterUpdatingBR();
    BeltRuneBadge_R39::UpdateBadgeDict();
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    for (const Type type :
        {Type::DEBUG_ADD_BELT, Type::DEBUG_ADD_BUFF_RUNE, Type::DEBUG_ADD_SKILL_RUNE, Type::DEBUG_ADD_BUFF_RUNE_WITH_SECOND_EFF})
        hub.On(type, ProcessDebugAdd);
    hub.On(Type::DEBUG_ADD_BELT_TO_SS, ProcessDebugAddBeltToSuperStar);
    hub.On(Type::DEBUG_ADD_MAIL_REWARD, [](Type, MessageCursor) {}); // it lies in the mail
    hub.On(Type::DEBUG_EXTEND_INVENTORY_SLOT, ProcessDebugInventorySlot);
    hub.On(Type::DEBUG_RESET_INVENTORY_SLOT, ProcessDebugInventorySlot);
    hub.On(Type::DEBUG_REMOVE_ALL_BELTS_OR_RUNES, ProcessDebugRemoveAllBeltsOrRunes);
});
