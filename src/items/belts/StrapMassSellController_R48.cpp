#include "items/belts/StrapMassSellController_R48.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Reset.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/SellRuneConfirmPopup_R39.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(StrapMassSellController_R48)
{
    TEMPLATE("Prefabs/frontEnd_strap_mass_sell_r48");
    FIELDS(topBg, beltSelected, totalCurrencyEarnConfirmPopup, sellButton)
    BUTTONS(OnClickSell, OnClickCancel)
}

static constexpr const char* kScreen = "frontEnd_strap_mass_sell_r48";
static const ScreenFacts s_facts(kScreen, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always, .title = [] {
                                               return std::string("!!R39_BELT_INV_DUSTING_TITLE");
                                           }});
static const OnReload s_reset([] { StrapMassSellController_R48::updateListSell = nullptr; });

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

void StrapMassSellController_R48::ShowMassSell(float topHeight, Callback<bool> sold, Callback<> cancelled, const Belts& picked)
{
    UIManager::Instance()->QueuePush(kScreen,
        New<ScreenInfo>(
            ScreenInfo{{"height", topHeight}, {"sold", std::move(sold)}, {"cancelled", std::move(cancelled)}, {"picked", picked}}),
        /*showOnTop=*/true);
}

Routine StrapMassSellController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    sellCallback = info->TryGet<Callback<bool>>("sold");
    cancelCallback = info->TryGet<Callback<>>("cancelled");
    topBg->SetHeight(info->TryGet<float>("height"));
    UpdateListSell(info->TryGet<Belts>("picked"));
    co_await UIScreen::PushRoutine(info);
}

Routine StrapMassSellController_R48::PopRoutine()
{
    co_await UIScreen::PopRoutine();
    if (const Callback<> cancelled = std::exchange(cancelCallback, nullptr)) cancelled();
}

void StrapMassSellController_R48::OnEnabled() { updateListSell = Bind(this, &StrapMassSellController_R48::UpdateListSell); }
void StrapMassSellController_R48::OnDisabled() { updateListSell = nullptr; }

void StrapMassSellController_R48::UpdateListSell(Belts belts)
{
    lstBelt = std::move(belts);
    totalReceivedCurrency = PriceOf(lstBelt);
    Write(beltSelected, ZQXLocalization::Fill("!!R39_TOTAL_BELT_DUSTING", lstBelt.Count()));
    totalCurrencyEarnConfirmPopup->Populate("StrapCurrency", totalReceivedCurrency);
    sellButton->SetInteractable(!lstBelt.empty());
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
    cancelCallback = nullptr;
    sellCallback(success);
    StartRoutine(CloseWhenOnTop(this));
}
