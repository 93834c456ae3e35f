#include "items/belts/StrapSSEquipItem_R48.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/StrapEquipController_R48.h"
#include "items/RewardEntry.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(StrapSSEquipItem_R48)
{
    TEMPLATE("Prefabs/Belts/WearerRow");
    FIELDS(mTile, nameValue, nickNameValue, buttonEquip, buttonReplace, buttonManager, ownBelt, objSlotSpawn, slotTile, strapIcon)
    OPTIONAL_FIELDS(cssGroup, lineObj, Images, colEquip, colEquiped, colManager)
    BUTTONS(OnEquipClick, OnReplaceClick, OnManagerClick)
}

std::string SSEquipStrapRow::GetPrefabName() const { return wrestler->BeltItem ? "ss_equiped_row_r48" : "ss_unequip_row_r48"; }

void StrapSSEquipItem_R48::Populate(const Ptr<WrestlerItem>& superstar, const Ptr<BeltItem_R39>& belt, Callback<bool> equipped)
{
    wrestler = superstar;
    beltItem = belt;
    equipCallback = std::move(equipped);
    UpdateUI();
}

void StrapSSEquipItem_R48::UpdateUI()
{
    Write(nameValue, wrestler->Form->Name());
    Write(nickNameValue, wrestler->Form->Title());
    mTile->TileMode = WrestlerTileMode::TrainerSelect;
    mTile->Populate(wrestler);
    mTile->SetActiveShardProgress(false);
    const R48BeltState state = wrestler->R48SsBeltState;
    Switch(buttonEquip, state == R48BeltState::NoBeltEquipped);
    Switch(buttonReplace, state == R48BeltState::BeltEquipped);
    Switch(buttonManager, state == R48BeltState::FeatureGateLimited);
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetPosterThatRecruitWrestler(wrestler->Form->ID);
    Switch(cssGroup, poster && !CSSManager_R44::GetRBEEventsForCSS(New<RewardEntry>(poster->ID, 1)->ItemRewarded).empty());
    UpdateRune();
    UpdateTileColor();
}

void StrapSSEquipItem_R48::UpdateRune()
{
    Switch(lineObj, false);
    for (const Ref<BeltSlotTileController_R39>& tile : lstBeltSlot) Switch(tile, false);
    const Ptr<BeltItem_R39>& worn = wrestler->BeltItem;
    Switch(ownBelt, bool(worn)); // a picture that comes late for another superstar stays hidden with it
    if (!worn) return;
    const Ptr<BeltRarityData> rarity = worn->BeltRarityData();
    if (rarity && !rarity->BeltTexture.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(rarity->BeltTexture, strapIcon);
    while (lstBeltSlot.size() < worn->Slots.size())
        lstBeltSlot.Add(Instantiate(slotTile, objSlotSpawn)->GetComponent<BeltSlotTileController_R39>());
    for (size_t i = 0; i < worn->Slots.size(); ++i) {
        const Ptr<BeltSlot_R39>& slot = worn->Slots[i];
        Switch(lstBeltSlot[i], true);
        lstBeltSlot[i]->Populate(slot, /*isMarked=*/false, nullptr);
        if (slot->Data && slot->Data->Type == BeltSlotData::BeltSlotType::Skill) Switch(lineObj, true);
    }
}

void StrapSSEquipItem_R48::UpdateTileColor()
{
    const R48BeltState state = wrestler->R48SsBeltState;
    for (const Ref<Image>& image : Images)
        image->SetColor(state == R48BeltState::BeltEquipped         ? colEquiped
                        : state == R48BeltState::FeatureGateLimited ? colManager
                                                                    : colEquip);
}

// The list uses this cell for others as soon as it moves: what is asked meanwhile belongs to the screen.
void StrapSSEquipItem_R48::ReplaceBelt() { StrapEquipController_R48::ReplaceBelt(beltItem, wrestler, equipCallback); }

void StrapSSEquipItem_R48::OnManagerClick() { StrapEquipController_R48::OpenSuperstar(wrestler); }
