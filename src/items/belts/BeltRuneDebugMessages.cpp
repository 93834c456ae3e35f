// What developers ask the server for. Such messages are applied in every build.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/ItemEvents.h"
#include "net/ICMultiplayer.h"

using Type = ICMPMessageType;

static constexpr int kBelts = 1, kBuffRunes = 2; // "br_type"; others are skill runes
static constexpr int kPlenty = 10000;            // places

static BeltRuneManager_R39& Holdings() { return *BeltRuneManager_R39::GetBeltRuneManager(); }

// ---- What is given

static void AddBelt(const Value& record)
{
    Holdings().AddBeltItem(New<BeltItem_R39>(record), /*isNew=*/true, /*dispatchRosterBadge=*/false);
}

static bool AddRune(const Value& record, bool dispatchRosterBadge = false) // true for a skill rune
{
    const auto rune = New<RuneItem_R39>(record);
    Holdings().AddRuneItem(rune, /*earning=*/true, /*isNew=*/true, dispatchRosterBadge);
    return rune->Type == RuneType::Skill;
}

static ValueList ListOf(const Value& reply, std::string_view key)
{
    const Value* list = reply.IsMap() ? reply.Find(key) : nullptr;
    return list && list->IsList() ? list->List() : ValueList();
}

static void AddRunes(const ValueList& records)
{
    bool hasSkillRune = false;
    for (const Value& record : records) hasSkillRune |= AddRune(record);
    Holdings().UpdateLocalCacheAfterGotReward(false);
    if (hasSkillRune) BadgingSystemManager_R48::TellRoster();
}

static void ProcessDebugAddRune(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) >= 0) AddRunes(ListOf(data.Current(), "runes"));
}

static void ProcessDebugAddSkillRune(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) >= 0) AddRunes(ListOf(data.Current(), "skill_runes"));
}

static void ProcessDebugAddRuneWithSecondEff(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0) return;
    AddRune(data.Current(), /*dispatchRosterBadge=*/true);
    Holdings().UpdateLocalCacheAfterGotReward(false);
}

static void ProcessDebugAddBelt(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0) return;
    for (const Value& record : ListOf(data.Current(), "belts")) AddBelt(record);
    Holdings().UpdateLocalCacheAfterGotReward(false);
    BadgingSystemManager_R48::TellRoster();
}

static void ProcessDebugAddMailReward(Type, MessageCursor) {} // it lies in the mail

static void ProcessDebugAddBeltToSuperStar(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0) return;
    const auto belt = New<BeltItem_R39>(data.Current());
    if (const Ptr<BeltItem_R39> worn = Holdings().GetSsBelt(belt->WresterID)) worn->WresterID = "";
    Holdings().ResetBeltFilterTemp();
    Holdings().AddBeltItem(belt, /*isNew=*/false, /*dispatchRosterBadge=*/true);
    Holdings().UpdateLocalCacheAfterGotReward(false);
}

// ---- Room

static void SetPlaces(const Value& reply, int beltPlaces, int runePlaces)
{
    if (TFUtils::LoadInt(reply, "br_type", 0) == kBelts) {
        Holdings().beltExtendSlot = beltPlaces;
        ICMultiplayerEvent::OnBeltUpdateCallback();
    } else {
        Holdings().runeExtendSlot = runePlaces;
        ICMultiplayerEvent::OnRuneUpdateCallback();
    }
    Holdings().UpdateLocalCacheAfterUpdatingBR();
}

static void ProcessDebugExtendInventorySlot(Type type, MessageCursor data)
{
    const MiscParams& settings = MiscParams::Instance();
    if (ICMultiplayer::CodeOf(type) >= 0)
        SetPlaces(data.Current(), kPlenty - settings.BeltInventoryExtendAmount, kPlenty - settings.RuneInventoryExtendAmount);
}

static void ProcessDebugResetInventorySlot(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) >= 0) SetPlaces(data.Current(), 0, 0);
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
    hub.On(Type::DEBUG_ADD_BUFF_RUNE, ProcessDebugAddRune);
    hub.On(Type::DEBUG_ADD_BUFF_RUNE_WITH_SECOND_EFF, ProcessDebugAddRuneWithSecondEff);
    hub.On(Type::DEBUG_ADD_SKILL_RUNE, ProcessDebugAddSkillRune);
    hub.On(Type::DEBUG_ADD_BELT, ProcessDebugAddBelt);
    hub.On(Type::DEBUG_ADD_BELT_TO_SS, ProcessDebugAddBeltToSuperStar);
    hub.On(Type::DEBUG_ADD_MAIL_REWARD, ProcessDebugAddMailReward);
    hub.On(Type::DEBUG_EXTEND_INVENTORY_SLOT, ProcessDebugExtendInventorySlot);
    hub.On(Type::DEBUG_RESET_INVENTORY_SLOT, ProcessDebugResetInventorySlot);
    hub.On(Type::DEBUG_REMOVE_ALL_BELTS_OR_RUNES, ProcessDebugRemoveAllBeltsOrRunes);
});
