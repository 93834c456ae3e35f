// BeltRuneManager_R39: the server's replies.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneReinforceController_R39.h"
#include "items/EquipmentReports.h"
#include "items/EquipmentRequests.h"
#include "items/ItemEvents.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "store/purchase/LKIAPManager.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/ChangeMentorScreen_R49.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

using Type = ICMPMessageType;

static BeltRuneManager_R39& Holdings() { return *BeltRuneManager_R39::GetBeltRuneManager(); }
static std::string Text(const Value& reply, std::string_view key) { return TFUtils::LoadString(reply, key, ""); }

// ---- What the player hears of a refusal

using Code = LarkspurErrorCode;
namespace {
struct Refusal {
    Code code;
    const char* text; // "" when money is missing
};
}

static void ShowToastLockInFF(Code code)
{
    if (code == Code::SS_IS_LOCK) Toast("!!R39_ERROR_MSG_DEF_TEAM_LOCKED");
}

static bool IsRefused(Type type, std::initializer_list<Refusal> refusals = {}, const std::string& currency = {})
{
    const Code code = Code(ICMultiplayer::CodeOf(type));
    if (int(code) >= 0) return false;
    ShowToastLockInFF(code);
    for (const Refusal& refusal : refusals) {
        if (refusal.code != code) continue;
        if (*refusal.text) Toast(refusal.text);
        else LKIAPManager::ShowNotEnoughCurrency(currency);
    }
    return code == Code::RUNE_UPGRADE_FAILED || ICMultiplayer::IsRefused(type); // reports it; a failed try is no error
}

// ---- Belts

static void Track(const char* action, const Ptr<BeltItem_R39>& belt, int64_t beltCurrency = 0, int64_t runeCurrency = 0)
{
    if (belt) LKAnalyticsManager::TrackingStrapsProgression(action, belt, belt->wrestlerItem(), beltCurrency, runeCurrency);
}

static void TakeOff(const Ptr<BeltItem_R39>& belt)
{
    const Ptr<BeltRarityData> rarity = belt->BeltRarityData();
    Track("strap_unequip", belt, rarity ? -rarity->UnequipPrice : 0);
    belt->WresterID = "";
}

void BeltRuneManager_R39::UpdateBeltDataAfterEquipOrUnEquip(const Value& reply)
{
    const Ptr<BeltItem_R39> before = GetBeltItemById(Text(reply, "BeltEquipped")), now = GetBeltItemById(Text(reply, "BeltWillEquip"));
    Ptr<WrestlerItem> superstar = before ? before->wrestlerItem() : nullptr;
    if (before) TakeOff(before);
    if (now) {
        if (now->IsBeltEquipped()) TakeOff(now);
        now->WresterID = Text(reply, "WrestlerWillEquip");
        if (now->IsBeltEquipped()) superstar = now->wrestlerItem();
        Track("strap_equip", now);
    }
    ResetBeltFilterTemp();
    const Ptr<BeltItem_R39>& last = now ? now : before;
    const Ref<UIManager>& screens = UIManager::Instance();
    const Ref<ChangeMentorScreen_R49> mentors = screens ? screens->TryGetScreen<ChangeMentorScreen_R49>() : nullptr;
    if (mentors && last && superstar && last->ContainsMEEBuff()) mentors->OnEquipOrUnequipBeltMEE(superstar);
}

static void ProcessEquipBelt(Type type, MessageCursor data)
{
    if (IsRefused(type)) return;
    Holdings().UpdateBeltDataAfterEquipOrUnEquip(data.Current());
    Holdings().UpdateLocalCacheAfterUpdatingBR();
}

void BeltRuneManager_R39::UpdateBeltItem(const Value& reply)
{
    const Ptr<BeltItem_R39> belt = GetBeltItemById(Text(reply, "BeltID"));
    if (!belt) return;
    belt->UpdateBeltItemSlots(reply);
    ResetBeltFilterTemp();
}

static void ProcessUnlockBeltSlot(Type type, MessageCursor data)
{
    if (IsRefused(type)) return;
    const Value& reply = data.Current();
    const std::string slot = Text(reply, "UnlockedSlot");
    const Ptr<BeltItem_R39> belt = Holdings().GetBeltItemById(Text(reply, "BeltID"));
    Holdings().UpdateBeltItem(reply);
    ICMultiplayerEvent::OnBeltUpdateCallback();
    if (belt) {
        belt->TotalTalentBoost = TFUtils::LoadInt(reply, "TalentBoost", 0);
        ICMultiplayerEvent::onReinforceStrapCallback(belt, Text(reply, "Bonus"), slot);
    }
    Holdings().UpdateLocalCacheAfterUpdatingBR();
    const Ptr<BeltSlotData> row = BeltSlotDataManager_R39::Instance().GetData(slot);
    if (row && row->Type == BeltSlotData::BeltSlotType::Skill) BadgingSystemManager_R48::TellRoster();
    Track("strap_reinforce", belt, TFUtils::LoadInt(reply, "StrapCurrency", 0));
}

static List<std::string> ReadIds(const Value& reply, std::string_view key)
{
    List<std::string> ids;
    const Value* list = reply.IsMap() ? reply.Find(key) : nullptr;
    if (list && list->IsList())
        for (const Value& id : list->List()) ids.Add(id.To<std::string>());
    return ids;
}

static void ProcessDustBelt(Type type, MessageCursor data)
{
    if (IsRefused(type)) return;
    for (const std::string& id : ReadIds(data.Current(), "belt_ids")) {
        Track("strap_dusted", Holdings().GetBeltItemById(id), Holdings().CostDustingBelts.Get(id));
        Holdings().RemoveBelt(id);
    }
    Holdings().UpdateLocalCacheAfterUpdatingBR();
    BadgingSystemManager_R48::TellRoster();
    ICMultiplayerEvent::OnRuneUpdateCallback();
}

static void ProcessUpgradeBeltInventory(Type type, MessageCursor)
{
    if (IsRefused(type)) return;
    Holdings().beltExtendSlot += MiscParams::Instance().BeltInventoryExtendAmount;
    Holdings().UpdateLocalCacheAfterUpdatingBR();
    ICMultiplayerEvent::OnBeltUpdateCallback();
}

// ---- Runes

static void TrackRune(const Ptr<RuneItem_R39>& rune, const Ptr<BeltItem_R39>& belt, bool isEquipped, int64_t runeCurrency = 0)
{
    if (!rune || !belt) return;
    const bool isBuff = rune->Type == RuneType::Buff;
    Track(isEquipped ? isBuff ? "buff_rune_equip" : "skill_rune_equip"
          : isBuff   ? "buff_rune_unequip"
                     : "skill_rune_unequip",
        belt, 0, runeCurrency);
}

static void UpdateSums(BeltItem_R39& belt, const Value& reply, std::string_view talent, std::string_view sets)
{
    belt.TotalTalentBoost = TFUtils::LoadInt(reply, talent, 0);
    if (const Value* counts = reply.Find(sets)) belt.UpdateRuneSetFromServer(*counts);
}

void BeltRuneManager_R39::UpdateRuneDataAfferEquip(const Value& reply)
{
    const Ptr<RuneItem_R39> rune = GetRuneItem(Text(reply, "RuneWillEquip")), replaced = GetRuneItem(Text(reply, "RuneEquipped"));
    const Ptr<BeltItem_R39> from = GetBeltItemById(Text(reply, "BeltEquipped")), to = GetBeltItemById(Text(reply, "BeltWillEquip"));
    if (from && rune) {
        TrackRune(rune, from, false, -rune->UnequipCost());
        from->UnEquipRune(rune->ID);
    }
    if (from) UpdateSums(*from, reply, "TalentBoostEquipped", "RuneSetsEquipped");
    if (to && replaced) {
        TrackRune(replaced, to, false, -replaced->UnequipCost());
        to->UnEquipRune(replaced->ID);
    }
    if (to && rune) to->EquipRune(*rune);
    if (to) UpdateSums(*to, reply, "TalentBoostWillEquip", "RuneSetsWillEquip");
    TrackRune(rune, to, true);
    ICMultiplayerEvent::onRuneEquipOrUnequip(rune, true);
}

void BeltRuneManager_R39::UpdateRuneDataAfterUnEquip(const Value& reply)
{
    const Ptr<RuneItem_R39> rune = GetRuneItem(Text(reply, "RuneEquipped"));
    const Ptr<BeltItem_R39> belt = GetBeltItemById(Text(reply, "BeltEquipped"));
    if (belt) {
        belt->UnEquipRune(Text(reply, "RuneEquipped"));
        UpdateSums(*belt, reply, "TalentBoostEquipped", "RuneSetsEquipped");
        TrackRune(rune, belt, false, TFUtils::LoadInt(reply, "BuffRuneCurrency", 0));
    }
    ICMultiplayerEvent::onRuneEquipOrUnequip(rune, false);
}

void BeltRuneManager_R39::OnUpgradeRuneSuccess(const Value& record, int talentBoost)
{
    const Ptr<RuneItem_R39> rune = GetRuneItem(Text(record, "ID"));
    if (!rune) return;
    rune->OnBuffRuneUpgradeSuccess(TFUtils::LoadInt(record, "Level", rune->Level), talentBoost);
    if (rune->data) rune->data->SetSecondaryEffects(RuneData::PopulateSecondaryEffects(ReadIds(record, "SecEffIDs")));
    UpdateLocalCacheAfterGotReward(true);
    LKAnalyticsManager::TrackingRuneProgression(rune, LKAnalyticsManager::RuneAction::LevelUp, true);
}

static void ProcessEquipRune(Type type, MessageCursor data)
{
    const std::initializer_list<Refusal> refusals = {{Code::RESTRICTION_NOT_PASS, "!!R39_RESTRICTION_NOT_PASS"},
        {Code::PLAYER_RESTRICTION_NOT_PASS, "!!R39_RESTRICTION_NOT_PASS"}, {Code::RUNE_NOT_AVAILABLE, "!!R39_RUNE_NOT_AVAILABLE"},
        {Code::RUNE_EQUIPED_BELD_ALREADY, "!!R39_ALREADY_EQUIPED_RUNE"}, {Code::SLOT_LOCKED, "!!R39_REINFORCE_STRAP_TO_UNLOCK_SLOT"},
        {Code::NOT_ENOUGH_RUNE_BELT_CURRENCY, ""}, {Code::RUNE_NOT_FOUND, "!!R39_RUNE_NOT_FOUND"},
        {Code::BELT_NOT_FOUND, "!!R39_BELT_NOT_FOUND"}, {Code::INVALIDINPUT, "!!R39_INVALID_INPUT"},
        {Code::PLAYERNOTFOUND, "!!R39_PLAYER_NOT_FOUND"}};
    if (IsRefused(type, refusals, Holdings().UnequipCurrencyID)) return;
    Holdings().UpdateRuneDataAfferEquip(data.Current());
    ICMultiplayerEvent::OnRuneUpdateCallback();
    Holdings().UpdateLocalCacheAfterUpdatingBR();
}

static void ProcessUnEquipRune(Type type, MessageCursor data)
{
    const std::initializer_list<Refusal> refusals = {
        {Code::RUNE_EQUIPED_BELT_WITH_INCORRECT_SLOT, "!!R39_RUNE_EQUIPED_BELT_INCORRECT_SLOT"},
        {Code::RUNE_STILL_FREE, "!!R39_RUNE_STILL_FREE"}, {Code::NOT_ENOUGH_RUNE_BELT_CURRENCY, ""},
        {Code::RUNE_NOT_FOUND, "!!R39_RUNE_NOT_FOUND"}, {Code::BELT_NOT_FOUND, "!!R39_BELT_NOT_FOUND"},
        {Code::INVALIDINPUT, "!!R39_INVALID_INPUT"}, {Code::PLAYERNOTFOUND, "!!R39_PLAYER_NOT_FOUND"}};
    if (IsRefused(type, refusals, "BuffRuneCurrency")) return;
    Holdings().UpdateRuneDataAfterUnEquip(data.Current());
    ICMultiplayerEvent::OnRuneUpdateCallback();
    Holdings().UpdateLocalCacheAfterUpdatingBR();
}

static void ProcessUpgradeRune(Type type, MessageCursor data)
{
    if (Code(ICMultiplayer::CodeOf(type)) == Code::RUNE_UPGRADE_FAILED) RuneReinforceController_R39::OnUpgradeFailedIfScreenNull();
    if (IsRefused(type)) return ICMultiplayerEvent::onUpgradeRune(false);
    const Value& reply = data.Current();
    if (const Value* rune = reply.Find("rune_data")) Holdings().OnUpgradeRuneSuccess(*rune, TFUtils::LoadInt(reply, "talent_boost", 0));
    ICMultiplayerEvent::onUpgradeRune(true);
}

static void ProcessDustRune(Type type, MessageCursor data)
{
    if (IsRefused(type)) return ICMultiplayerEvent::onDustRuneCallback(false);
    ICMultiplayerEvent::onDustRuneCallback(true);
    Holdings().RemoveArrayRune(ReadIds(data.Current(), "rune_ids"), /*dust=*/true);
    Holdings().UpdateLocalCacheAfterUpdatingBR();
    ICMultiplayerEvent::OnRuneUpdateCallback();
}

static void ProcessExtendRuneSlot(Type type, MessageCursor)
{
    if (IsRefused(type)) return;
    Holdings().runeExtendSlot += MiscParams::Instance().RuneInventoryExtendAmount;
    Holdings().UpdateLocalCacheAfterUpdatingBR();
    ICMultiplayerEvent::onUpgradeRuneInventoryLimit();
}

static void ProcessRegenSkillRuneCurrency(Type type, MessageCursor data)
{
    if (IsRefused(type)) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    auto take = [&](std::string_view key, uint64_t& time) {
        if (data.Current().Contains(key)) time = uint64_t(TFUtils::LoadLong(data.Current(), key, 0));
    };
    take("SkillRuneCurrency_LastUpdated", player.SkillRuneCurrencyLastUpdate);
    take("next_month", player.SkillRuneCurrencyNextUpdate);
}

// ---- All of them

static void ProcessGetBeltByOwner(Type type, MessageCursor data)
{
    if (IsRefused(type)) return;
    Holdings().UpdateData(data.Current(), /*updateLocalCache=*/true, /*isFromServer=*/true);
    ICMultiplayerEvent::OnRuneUpdateCallback();
}

// Without a ring: the player may be waiting for something else.
static void FetchAll() { Multiplayer::GetBeltRuneData()->Execute(); }

// Never in a battle. Who looks at a superstar is told first, for the belts on the screen are old.
static Routine RunUpdateBeltRune()
{
    while (SceneFlowManager::InBattleScene() || !SpindleSessionManager::HasInstance() ||
           !SpindleSessionManager::Instance()->IsPlayerDataInitDone ||
           (SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->ShouldWaitForSSData))
        co_await Seconds(0.3);
    co_await Seconds(0.1);
    const Ref<UIManager>& screens = UIManager::Instance();
    if (!screens || !screens->TryGetScreen<RosterSuperstarHubController>()) co_return FetchAll();
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!R39_BELT_RUNE_DATA_UPDATED_TITLE"), ZQXLocalization::Get("!!R39_BELT_RUNE_DATA_UPDATED_BODY"),
        [] {
            UIManager::Instance()->QueuePopToScreen<MainMenuStackRoot>();
            FetchAll();
        },
        ZQXLocalization::Get("!!BUTTON_OK"));
}

static void ProcessBeltRuneLastUpdateTime(Type type, MessageCursor data)
{
    if (IsRefused(type)) return;
    const Value& news = data.Current();
    const int64_t known = BeltRuneManager_R39::LocalLastUpdatedTime();
    const bool hasMissed = news.Contains("PreviousLastUpdated") && known > 0 && known != TFUtils::LoadLong(news, "PreviousLastUpdated", 0);
    if (TFUtils::LoadBool(news, "ForceUpdate", false) || hasMissed) ICMultiplayer::Instance()->StartRoutine(RunUpdateBeltRune());
    PlayerInfoScript::Player().BR_LastedUpdateTime = TFUtils::LoadLong(news, "BeltRuneLastUpdated", 0);
    PlayerInfoScript::Instance()->SaveLK();
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_BELT_RUNE_DATA, ProcessGetBeltByOwner);
    hub.On(Type::BELT_RUNE_LAST_UPDATE_TIME, ProcessBeltRuneLastUpdateTime);
    hub.On(Type::EQUIP_BELT, ProcessEquipBelt);
    hub.On(Type::UNEQUIP_BELT, ProcessEquipBelt);
    hub.On(Type::UNLOCK_BELT_SLOT, ProcessUnlockBeltSlot);
    hub.On(Type::DUSTING_BELT, ProcessDustBelt);
    hub.On(Type::EXTEND_BELT_SLOT, ProcessUpgradeBeltInventory);
    hub.On(Type::EQUIP_RUNE, ProcessEquipRune);
    hub.On(Type::UNEQUIP_RUNE, ProcessUnEquipRune);
    hub.On(Type::UPGRADE_RUNE, ProcessUpgradeRune);
    hub.On(Type::DUST_RUNE, ProcessDustRune);
    hub.On(Type::EXTEND_RUNE_SLOT, ProcessExtendRuneSlot);
    hub.On(Type::REGEN_SKILL_RUNE_CURRENCY, ProcessRegenSkillRuneCurrency);
});
