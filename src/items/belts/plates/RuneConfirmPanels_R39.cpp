#include "items/belts/plates/RuneConfirmPanels_R39.h"

#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneDetail_R39.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/CurrencyData.h"
#include "ui/TemplateParts.h"

DESCRIBE(RuneConfirmPanel_R39)
{
    FIELDS(costLabel, currencyIcon)
    BUTTONS(OnClickBack)
}
DESCRIBE(ReplaceRunePanel_R39)
{
    FIELDS(detailWillEquip, detailEquiped)
    OPTIONAL_FIELDS(equippedBadge)
    BUTTONS(OnClickReplaceRune)
}
DESCRIBE(RemoveRunePanel_R39)
{
    FIELDS(detail)
    BUTTONS(OnClickRemoveRune)
}

void RuneConfirmPanel_R39::OnClickBack()
{
    if (runeInventory) runeInventory->Back();
}

void RuneConfirmPanel_R39::ShowCost(const RuneItem_R39& rune, int cost)
{
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(rune.CurrencyID()))
        currency->LoadTextureToImage(currencyIcon);
    Write(costLabel, EngineUtils::FormatTruncateLargeNum(cost));
}

// ---- Replacing

void ReplaceRunePanel_R39::Populate(const Ptr<RuneItem_R39>& incoming, const Ptr<RuneItem_R39>& inSlot, const Ptr<BeltItem_R39>& belt,
    const Ref<RuneInventoryScreen_R39>& screen)
{
    runeItemWillEquip = incoming;
    runeItemEquiped = inSlot;
    beltItem = belt;
    runeInventory = screen;
    detailWillEquip->Populate(incoming, RuneTileMode::None);
    detailEquiped->Populate(inSlot, RuneTileMode::None);
    ShowCost(*incoming, incoming->UnequipCost() + inSlot->UnequipCost());
    Switch(equippedBadge, incoming->IsEquiped());
}

void ReplaceRunePanel_R39::OnClickReplaceRune()
{
    BeltRuneManager_R39::GetBeltRuneManager()->EquipRune(runeItemWillEquip, runeItemEquiped, beltItem);
}

// ---- Taking off

void RemoveRunePanel_R39::Populate(const Ptr<RuneItem_R39>& rune, const Ref<RuneInventoryScreen_R39>& screen)
{
    runeItem = rune;
    runeInventory = screen;
    detail->Populate(rune, RuneTileMode::None);
    ShowCost(*rune, rune->UnequipCost());
}

void RemoveRunePanel_R39::OnClickRemoveRune() { BeltRuneManager_R39::GetBeltRuneManager()->UnequipRune(runeItem, nullptr); }
