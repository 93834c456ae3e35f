#include "items/belts/RunePanelDetail_R39.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/RuneDetail_R39.h"
#include "items/belts/RuneItem_R39.h"
#include "ui/popups/ToastController.h"
#include "ui/TemplateParts.h"

DESCRIBE(RunePanelDetail_R39)
{
    TEMPLATE("Prefabs/Runes/Panel");
    FIELDS(runeDetail, textRuneDetail)
    OPTIONAL_FIELDS(equipButton, upgradeButton, removeButton)
    BUTTONS(OnClickEquipButton, OnClickRemoveButton, OnClickLevelUpButton)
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
    const bool hasRune = selectedRune && selectedRune->data;
    Switch(runeDetail, hasRune);
    Switch(textRuneDetail, !hasRune);
    const bool isBuff = hasRune && selectedRune->Type == RuneType::Buff;
    Switch(upgradeButton, isBuff);
    Switch(equipButton, hasRune && !isDetailSlot && (isBuff || !selectedRune->IsAlreadyEquipToBelt(selectedBelt)));
    Switch(removeButton, hasRune && isDetailSlot);
    if (!hasRune) return;
    runeDetail->Populate(selectedRune, RuneTileMode::RuneDetailInventory);
    SetLook(upgradeButton, !selectedRune->IsMaxLevel());
    SetLook(equipButton, selectedRune->IsCanEquipToBelt(selectedBelt));
}

void RunePanelDetail_R39::UpdateRuneDetailText(const std::string& text) { Write(textRuneDetail, text); }

void RunePanelDetail_R39::HideButtons()
{
    for (const Ref<Button>& button : {equipButton, upgradeButton, removeButton}) Switch(button, false);
}

void RunePanelDetail_R39::OnClickLevelUpButton()
{
    if (selectedRune && selectedRune->IsMaxLevel())
        return ToastController::ShowInformationalToast(ZQXLocalization::Get("!!R39_RUNE_MAX_LEVEL"));
    Report(DETAIL_RUNE_ACTION::UPGRADE);
}

void RunePanelDetail_R39::Report(DETAIL_RUNE_ACTION action)
{
    if (const ActionCallback callback = actionCallback) callback(this, action);
}
