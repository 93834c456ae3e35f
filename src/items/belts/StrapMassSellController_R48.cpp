#include "items/belts/StrapMassSellController_R48.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/SellRuneConfirmPopup_R39.h"
#include "ui/TemplateParts.h"

DESCRIBE(StrapMassSellController_R48)
{
    FIELDS(beltSelected, totalCurrencyEarnConfirmPopup, sellButton)
    BUTTONS(OnClickSell, OnClickCancel)
}

int64_t StrapMassSellController_R48::PriceOf(const Belts& belts)
{
    int64_t sum = 0;
    for (const Ptr<BeltItem_R39>& belt : belts)
        if (const Ptr<BeltRarityData> rarity = belt->BeltRarityData()) sum += rarity->SellingPrice;
    return sum;
}

std::string StrapMassSellController_R48::DescribeSale(const Belts& belts)
{
    return ZQXLocalization::Fill("!!BELTS_LOST", belts.Count()) + " " + ZQXLocalization::Get("!!R39_DUST_BELT_CONFIRM_POPUP_DESC");
}

void StrapMassSellController_R48::ShowMassSell(Callback<bool> sold, Callback<> cancelled)
{
    sellCallback = std::move(sold);
    cancelCallback = std::move(cancelled);
    Switch(Ref(this), true);
    UpdateListSell({});
}

void StrapMassSellController_R48::UpdateListSell(const Belts& belts)
{
    lstBelt = belts;
    totalReceivedCurrency = PriceOf(belts);
    Write(beltSelected, ZQXLocalization::Fill("!!R39_TOTAL_BELT_DUSTING", belts.Count()));
    totalCurrencyEarnConfirmPopup->Populate("StrapCurrency", totalReceivedCurrency);
    sellButton->SetInteractable(!belts.empty());
}

void StrapMassSellController_R48::OnClickSell()
{
    SellRuneConfirmPopup_R39::ShowConfirmPopup("!!R39_DUST_BELT_CONFIRM_POPUP_TITLE", DescribeSale(lstBelt), "StrapCurrency",
        totalReceivedCurrency, Bind(this, &StrapMassSellController_R48::ConfirmSell));
}

void StrapMassSellController_R48::ConfirmSell()
{
    BeltRuneManager_R39::GetBeltRuneManager()->DustingBelts(lstBelt, Bind(this, &StrapMassSellController_R48::SellBeltCallback));
}

void StrapMassSellController_R48::SellBeltCallback(bool success, const Value&)
{
    Switch(Ref(this), false);
    sellCallback(success);
}

void StrapMassSellController_R48::OnClickCancel()
{
    Switch(Ref(this), false);
    cancelCallback();
}
