#include "items/belts/plates/SellRunePanel_R39.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/SellRuneConfirmPopup_R39.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"

DESCRIBE(SellRunePanel_R39)
{
    FIELDS(count, gain, sellButton)
    BUTTONS(OnClickSellRune)
}

void SellRunePanel_R39::Populate(const List<Ptr<RuneItem_R39>>& runes, const Ref<RuneInventoryScreen_R39>& screen)
{
    runeInventory = screen;
    UpdateListSell(runes);
}

void SellRunePanel_R39::UpdateListSell(const List<Ptr<RuneItem_R39>>& runes)
{
    listRuneSell = runes;
    Write(count, ZQXLocalization::Fill("!!R39_TOTAL_BELT_DUSTING", runes.Count()));
    gain->Populate("BuffRuneCurrency", RuneInventoryScreen_R39::PriceOf(runes));
    sellButton->SetInteractable(!runes.empty());
}

// What comes of it the screen hears from the server.
void SellRunePanel_R39::OnClickSellRune()
{
    if (listRuneSell.empty()) {
        Toast("!!R39_RUNE_NOT_FOUND");
        return runeInventory->Back();
    }
    SellRuneConfirmPopup_R39::ShowConfirmPopup("!!R39_DUST_RUNE_CONFIRM_POPUP_TITLE", RuneInventoryScreen_R39::DescribeSale(listRuneSell),
        "BuffRuneCurrency", RuneInventoryScreen_R39::PriceOf(listRuneSell),
        Bind(this, [](SellRunePanel_R39& self) { BeltRuneManager_R39::GetBeltRuneManager()->DustRunes(self.listRuneSell, nullptr); }));
}
