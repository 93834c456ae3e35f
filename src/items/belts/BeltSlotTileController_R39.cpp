#include "items/belts/BeltSlotTileController_R39.h"

#include "core/OptionalFields.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltSlotTileController_R39)
{
    TEMPLATE("Prefabs/Runes/Slot");
    FIELDS(slotShape, runeTileScript)
    OPTIONAL_FIELDS(
        canvasGroup, lockGroup, overlayGroup, runeItemGroup, selectedObj, m_BadgeGO, skillRuneEnableColor, skillRuneDisableColor)
    BUTTONS(OnTapBeltSlot)
}

void BeltSlotTileController_R39::Populate(const Ptr<BeltSlot_R39>& slot, bool isMarked, TapCallback onTap)
{
    mSlotData = slot;
    tapCallback = std::move(onTap);
    if (const Ref<Button> button = GetComponent<Button>()) button->SetInteractable(bool(tapCallback));
    Switch(m_BadgeGO, isMarked);
    SetSelectedStatus(false);
    UpdateUi();
}

void BeltSlotTileController_R39::UpdateUi()
{
    if (!mSlotData) return;
    const BeltSlotStatus status = mSlotData->SlotStatus;
    const bool isClosed = status == BeltSlotStatus::Locked || status == BeltSlotStatus::Unavailable;
    const bool isBuff = mSlotData->Data && mSlotData->Data->Type == BeltSlotData::BeltSlotType::Buff;
    Switch(lockGroup, status == BeltSlotStatus::Locked);
    Switch(overlayGroup, isBuff && isClosed);
    const Ptr<RuneItem_R39> rune = mSlotData->CurrentRune();
    Switch(runeItemGroup, bool(rune));
    Switch(slotShape, !rune);
    if (rune) return runeTileScript->Populate(rune, nullptr);
    slotShape->SetColor(isBuff || !isClosed ? skillRuneEnableColor : skillRuneDisableColor);
    if (mSlotData->Data) BeltRuneManager_R39::GetBeltRuneManager()->LoadODL(mSlotData->Data->Texture, slotShape, /*cacheImage=*/true);
}

void BeltSlotTileController_R39::DisableTapAction(bool disabled)
{
    if (canvasGroup) canvasGroup->SetCatchesTouches(!disabled);
}

void BeltSlotTileController_R39::SetSelectedStatus(bool selected) { Switch(selectedObj, selected); }

void BeltSlotTileController_R39::OnTapBeltSlot()
{
    if (const TapCallback callback = tapCallback) callback(this);
}
