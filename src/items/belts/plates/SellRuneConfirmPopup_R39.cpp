#include "items/belts/plates/SellRuneConfirmPopup_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/plates/RuneDetail_R39.h"
#include "items/CurrencyData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(SellRuneConfirmPopup_R39)
{
    TEMPLATE("Prefabs/frontEnd_Rune_Sell_Popup");
    FIELDS(titleText, descText, amountText, currencyIcon)
    OPTIONAL_FIELDS(runeDetails)
    BUTTONS(OnClickOk)
}
DESCRIBE(UnEquipRuneConfirmPopup_R41) { TEMPLATE("Prefabs/frontEnd_Unequip_Rune_Confirm_Popup"); }
DESCRIBE(ConfirmRemoveStrap_R48) { TEMPLATE("Prefabs/frontEnd_Rune_Remove_Strap_r48"); }

static constexpr const char *kSale = "frontEnd_Rune_Sell_Popup", *kRemoval = "frontEnd_Unequip_Rune_Confirm_Popup",
                            *kBelt = "frontEnd_Rune_Remove_Strap_r48";
static const ScreenFacts s_facts[] = {
    {kSale, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {kRemoval, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {kBelt, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
};

void SellRuneConfirmPopup_R39::ShowConfirmPopup(
    const std::string& title, const std::string& desc, const std::string& currencyId, int64_t amount, Callback<> ok, Callback<> cancel)
{
    Push(kSale, title, desc, currencyId, amount, std::move(ok), std::move(cancel), {});
}

void UnEquipRuneConfirmPopup_R41::ShowConfirmPopup(const std::string& title, const std::string& desc, const std::string& currencyId,
    int64_t amount, Callback<> ok, const List<Ptr<RuneItem_R39>>& runes)
{
    Push(kRemoval, title, desc, currencyId, amount, std::move(ok), nullptr, runes);
}

void ConfirmRemoveStrap_R48::ShowConfirmPopup(
    const std::string& title, const std::string& desc, const std::string& currencyId, int64_t amount, Callback<> ok, Callback<> cancel)
{
    Push(kBelt, title, desc, currencyId, amount, std::move(ok), std::move(cancel), {});
}

void SellRuneConfirmPopup_R39::Push(const char* screen, const std::string& title, const std::string& desc, const std::string& currencyId,
    int64_t amount, Callback<> ok, Callback<> cancel, const List<Ptr<RuneItem_R39>>& runes)
{
    UIManager::Instance()->QueuePush(screen,
        New<ScreenInfo>(ScreenInfo{{"title", title}, {"desc", desc}, {"currency_id", currencyId}, {"currency_amount", amount},
            {"btn_ok_callback", std::move(ok)}, {"btn_cancel_callback", std::move(cancel)}, {"runes", runes}}),
        /*showOnTop=*/true);
}

Routine SellRuneConfirmPopup_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    isClickOk = false;
    btnOkCallback = info->TryGet<Callback<>>("btn_ok_callback");
    btnCancelCallback = info->TryGet<Callback<>>("btn_cancel_callback");
    Write(titleText, ZQXLocalization::Get(info->TryGet<std::string>("title")));
    Write(descText, ZQXLocalization::Get(info->TryGet<std::string>("desc")));
    Write(amountText, Grouped(info->GetLong("currency_amount")));
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(info->TryGet<std::string>("currency_id")))
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(currency->IconTexture, currencyIcon);
    const auto runes = info->TryGet<List<Ptr<RuneItem_R39>>>("runes");
    for (size_t i = 0; i < runeDetails.size(); ++i) {
        Switch(runeDetails[i], i < runes.size());
        if (i < runes.size()) runeDetails[i]->Populate(runes[i]);
    }
    co_await UIScreen::PushRoutine(info);
}

void SellRuneConfirmPopup_R39::OnClickOk()
{
    isClickOk = true;
    Back();
}

// Whatever way it closes, one of the two has to hear of that.
Routine SellRuneConfirmPopup_R39::PopRoutine()
{
    co_await UIScreen::PopRoutine();
    const Callback<> answer = isClickOk ? btnOkCallback : btnCancelCallback;
    btnOkCallback = btnCancelCallback = nullptr;
    if (answer) answer();
}
