#include "items/belts/StrapDetail_R48.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/SkillPlatesDetailInfo_R48.h"
#include "items/belts/StrapEquipController_R48.h"
#include "items/belts/StrapStatsInfo_R48.h"
#include "items/InventoryItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(StrapDetail_R48)
{
    FIELDS(beltDisplay, strapRarity, wornBy, groups, objSlotSpawn, slotTile, strapStats, strapBonus, skillPlatesInfo, removeCost)
    OPTIONAL_FIELDS(skillPlatesText, noBonusText)
    BUTTONS(OpenStrapDetail)
}

static std::string DescribeWearers(const BeltItem_R39& belt, const BeltRarityData& rarity)
{
    std::string text = ZQXLocalization::Fill("!!R39_SS_STAR_REQUIREMENT", rarity.SSRestriction);
    for (const std::string& group : belt.Group) {
        const Ptr<EraAndStableData> stable = EraAndStableDataManager::Instance().GetData(group, true);
        if (group == "Male") text += "\n" + ZQXLocalization::Get("!!R39_STRAP_GEN_POPUP_REQ_MALE_TXT");
        else if (group == "Female") text += "\n" + ZQXLocalization::Get("!!R39_STRAP_GEN_POPUP_REQ_FEM_TXT");
        else if (stable) text += "\n" + ZQXLocalization::Fill("!!STRAP_ONLY_FOR", ZQXLocalization::Get(stable->Name()));
    }
    return text;
}

void StrapDetail_R48::Populate(const Ptr<BeltItem_R39>& belt)
{
    beltItem = belt;
    const Ptr<BeltRarityData> rarity = belt->BeltRarityData();
    if (!rarity) return;
    beltDisplay->onClickWearer = Bind(this, &StrapDetail_R48::OnClickWrestlerTile);
    beltDisplay->Populate(belt, Bind(this, &StrapDetail_R48::OpenStrapDetail));
    Write(strapRarity, ZQXLocalization::Fill("!!R39_BELT_NAME", rarity->Name()));
    const Ptr<WrestlerItem> wearer = belt->wrestlerItem();
    Write(wornBy, wearer ? ZQXLocalization::Fill("!!STRAP_WORN_BY", wearer->Form->Name()) : ZQXLocalization::Get("!!STRAP_WORN_BY_NOBODY"));
    Write(groups, DescribeWearers(*belt, *rarity));
    ShowSlots();
    UpdateStats();
    strapBonus->Populate(*belt);
    Switch(noBonusText, StrapAndSetBonus_R48::EffectsOf(*belt).empty());
    skillPlatesInfo->Populate(*belt);
    removeCost->Populate("StrapCurrency", rarity->UnequipPrice);
}

void StrapDetail_R48::UpdateStats() { strapStats->Populate(*beltItem); }

void StrapDetail_R48::ShowSlots()
{
    BadgingSystemManager_R48::Runes newRunes;
    for (const auto& [id, rune] : BeltRuneManager_R39::GetBeltRuneManager()->runeDict)
        if (rune->IsNew()) newRunes.Add(rune);
    while (m_slots.size() < beltItem->Slots.size())
        m_slots.Add(Instantiate(slotTile, objSlotSpawn)->GetComponent<BeltSlotTileController_R39>());
    bool hasSkillSlot = false;
    for (size_t i = 0; i < m_slots.size(); ++i) {
        Switch(m_slots[i], i < beltItem->Slots.size());
        if (i >= beltItem->Slots.size()) continue;
        const Ptr<BeltSlot_R39>& slot = beltItem->Slots[i];
        hasSkillSlot |= slot->Data && slot->Data->Type == BeltSlotData::BeltSlotType::Skill;
        const bool isMarked =
            BadgingSystemManager_R48::HasInstance() && BadgingSystemManager_R48::Instance()->GetRosterBeltSlotBadgeState(*slot, newRunes);
        m_slots[i]->Populate(slot, isMarked, Bind(this, &StrapDetail_R48::OnClickBeltSlot));
    }
    Switch(skillPlatesText, hasSkillSlot);
}

void StrapDetail_R48::OpenStrapDetail() { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(New<InventoryItem>(beltItem)); }

void StrapDetail_R48::OnClickWrestlerTile(Ref<WrestlerTileScript> tile) { StrapEquipController_R48::OpenSuperstar(tile->Wrestler); }

void StrapDetail_R48::OnClickBeltSlot(Ref<BeltSlotTileController_R39> tile)
{
    const Ptr<BeltSlot_R39>& slot = tile->SlotData();
    const bool isBuff = slot->Data && slot->Data->Type == BeltSlotData::BeltSlotType::Buff;
    if (BeltRuneManager_R39::GetBeltRuneManager()->GetRune(isBuff ? RuneType::Buff : RuneType::Skill).empty())
        return ToastController::ShowInformationalToast(
            ZQXLocalization::Get(isBuff ? "!!R39_NOT_HAVE_PLATES_TOAST" : "!!R39_NOT_HAVE_SKILL_RUNE_TOAST"));
    using Inventory = RuneInventoryScreen_R39;
    UIManager::Instance()->QueuePush(
        "frontEnd_rune_inventory", New<ScreenInfo>(ScreenInfo{{Inventory::BELT_KEY, beltItem}, {Inventory::BELT_SLOT_KEY, slot},
                                       {Inventory::CURRENT_WRESTLER, beltItem->wrestlerItem()}}));
}
