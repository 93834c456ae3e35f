#include "items/belts/plates/RunePanelDetail_R39.h"

#include "core/OptionalFields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/ButtonSpriteController_R39.h"
#include "items/belts/plates/RuneDetail_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"

DESCRIBE(RunePanelDetail_R39)
{
    TEMPLATE("Prefabs/Runes/Panel");
    FIELDS(runeDetail, textRuneDetail)
    OPTIONAL_FIELDS(selectedRuneGroup, equipedRuneGroup, buffRuneObjGroup, skillRuneObjGroup, equipedObj, skillRuneEquipedText,
        slotTileGroup, slotObj, equipButton, upgradeButton, sellButton, removeButton, equipButtonSpriteController,
        levelUpButtonSpriteController)
    BUTTONS(OnClickEquipButton, OnClickRemoveButton, OnClickLevelUpButton, OnClickSellButton)
}

void RunePanelDetail_R39::SetRuneDetailType(bool isSkillRune)
{
    for (const Ref<SceneObject>& part : buffRuneObjGroup) Switch(part, !isSkillRune);
    for (const Ref<SceneObject>& part : skillRuneObjGroup) Switch(part, isSkillRune);
}

void RunePanelDetail_R39::Populate(const Ptr<BeltItem_R39>& belt, const Ptr<RuneItem_R39>& rune, ActionCallback onAction)
{
    selectedBelt = belt;
    selectedSlot = nullptr;
    selectedRune = rune;
    isDetailSlot = false;
    actionCallback = std::move(onAction);
    RefreshUi();
}

void RunePanelDetail_R39::PopulateBeltSlot(const Ptr<BeltItem_R39>& belt, const Ptr<BeltSlot_R39>& slot, ActionCallback onAction)
{
    selectedBelt = belt;
    selectedSlot = slot;
    isDetailSlot = true;
    actionCallback = std::move(onAction);
    RefreshUi();
}

void RunePanelDetail_R39::RefreshUi()
{
    if (isDetailSlot) selectedRune = selectedSlot ? selectedSlot->CurrentRune() : nullptr;
    for (const Ref<SceneObject>& part : selectedRuneGroup) Switch(part, !isDetailSlot);
    for (const Ref<SceneObject>& part : equipedRuneGroup) Switch(part, isDetailSlot);
    const bool hasRune = selectedRune && selectedRune->data, hasPlace = isDetailSlot && !hasRune && selectedBelt && selectedSlot;
    Switch(runeDetail, hasRune);
    Switch(textRuneDetail, !hasRune);
    Switch(slotTileGroup, hasPlace);
    if (hasPlace && slotObj) slotObj->Populate(selectedSlot, nullptr);
    Switch(equipedObj, hasRune && selectedRune->IsEquiped());
    if (hasRune) runeDetail->Populate(selectedRune, RuneTileMode::RuneDetailInventory);
    ShowButtons();
}

void RunePanelDetail_R39::ShowButtons()
{
    const bool hasRune = selectedRune && selectedRune->data, isBuff = hasRune && selectedRune->Type == RuneType::Buff;
    const bool isHere = hasRune && !isBuff && selectedRune->IsAlreadyEquipToBelt(selectedBelt);
    Switch(upgradeButton, isBuff);
    Switch(sellButton, isBuff && !isDetailSlot && selectedRune->IsCanSell());
    Switch(equipButton, hasRune && !isDetailSlot && !isHere);
    Switch(removeButton, hasRune && isDetailSlot);
    Switch(skillRuneEquipedText, !isDetailSlot && isHere);
    if (!hasRune) return;
    if (levelUpButtonSpriteController) levelUpButtonSpriteController->UpdateButtonSprite(!selectedRune->IsMaxLevel());
    if (equipButtonSpriteController) equipButtonSpriteController->UpdateButtonSprite(selectedRune->IsCanEquipToBelt(selectedBelt));
}

void RunePanelDetail_R39::UpdateRuneDetailText(const std::string& text) { Write(textRuneDetail, text); }

void RunePanelDetail_R39::HideButtons()
{
    for (const Ref<Button>& button : {equipButton, upgradeButton, sellButton, removeButton}) Switch(button, false);
}

void RunePanelDetail_R39::OnClickLevelUpButton()
{
    if (selectedRune && selectedRune->IsMaxLevel()) return Toast("!!R39_RUNE_MAX_LEVEL");
    Report(DETAIL_RUNE_ACTION::UPGRADE);
}

void RunePanelDetail_R39::Report(DETAIL_RUNE_ACTION action)
{
    if (const ActionCallback callback = actionCallback) callback(this, action);
}
