#include "items/belts/plates/RuneInventoryUpgradeModal_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/CurrencyData.h"
#include "items/EquipmentRequests.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RuneInventoryUpgradeModal_R39)
{
    TEMPLATE("Prefabs/frontEnd_Rune_Inventory_Upgrade_Popup");
    FIELDS(titleText, descriptionText, priceText, currencyIcon)
    BUTTONS(OnClickOK, OnClickCancel)
}

static const ScreenFacts s_facts(
    "frontEnd_Rune_Inventory_Upgrade_Popup", {.barWhenLeft = TitleBarStays::WhenScreenComes, .barWhenItComes = TitleBarStays::Always});

void RuneInventoryUpgradeModal_R39::Offer(Kind kind, const std::string& title, const std::string& body, bool isFromMailbox)
{
    UIManager::Instance()->QueuePush("frontEnd_Rune_Inventory_Upgrade_Popup",
        New<ScreenInfo>(ScreenInfo{{SCREEN_INFO_TYPE, std::string(NameOf(kind))}, {SCREEN_INFO_TITLE, title}, {SCREEN_INFO_BODY, body},
            {"is_mailbox", isFromMailbox}}),
        /*showOnTop=*/true);
}

void RuneInventoryUpgradeModal_R39::OfferForMail(Kind kind)
{
    const bool isBelt = kind == Kind::Belt;
    Offer(kind, ZQXLocalization::Get(isBelt ? "!!R39_UPGRADE_STRAP_INVENTORY_TITLE" : "!!R39_UPGRADE_PLATE_INVENTORY_TITLE"),
        ZQXLocalization::Get(isBelt ? "!!R39_MAIL_BOX_FULL_BELT_INV_WARN_MESSAGE" : "!!R39_MAIL_BOX_FULL_RUNE_INV_WARN_MESSAGE"),
        /*isFromMailbox=*/true);
}

Routine RuneInventoryUpgradeModal_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    auto textOf = [&](std::string_view key, std::string_view otherwise) {
        const std::string text = info ? info->TryGet<std::string>(key) : "";
        return text.empty() ? ZQXLocalization::Get(otherwise) : text;
    };
    _type = info && info->TryGet<std::string>(SCREEN_INFO_TYPE) == "Belt" ? Kind::Belt : Kind::Rune;
    isFromMailbox = info && info->TryGet<bool>("is_mailbox");
    const MiscParams& settings = MiscParams::Instance();
    const bool isBelt = _type == Kind::Belt;
    Write(titleText, textOf(SCREEN_INFO_TITLE, "!!R39_UPGRADE_PLATE_INVENTORY_TITLE"));
    Write(descriptionText, Format(textOf(SCREEN_INFO_BODY, "!!R39_UPGRADE_PLATE_INVENTORY_DESC"),
                               isBelt ? settings.BeltInventoryExtendAmount : settings.RuneInventoryExtendAmount));
    ShowPrice(isBelt ? settings.BeltInventoryExtendPrice : settings.RuneInventoryExtendPrice);
    co_await UIScreen::PushRoutine(info);
}

// As "HardCurrency:250".
void RuneInventoryUpgradeModal_R39::ShowPrice(const std::string& price)
{
    const List<std::string> parts = Split(price, ':');
    if (parts.size() != 2) return;
    currencyId = parts[0];
    cost = ParseNumber<int>(parts[1]);
    Write(priceText, parts[1]);
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(currencyId))
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(currency->IconTexture, currencyIcon);
}

void RuneInventoryUpgradeModal_R39::OnClickOK()
{
    if (PlayerInfoScript::Resources().GetCurrencyAmount(currencyId) < cost) return LKIAPManager::ShowNotEnoughCurrency(currencyId);
    BeltRuneManager_R39::MessageCallback done = Bind(this, [](RuneInventoryUpgradeModal_R39& self, bool success, const Value&) {
        if (success || self._type == Kind::Belt) self.CloseThisScreen();
    });
    if (_type == Kind::Belt) BeltRuneManager_R39::GetBeltRuneManager()->ExtendBeltInventorySlot(std::move(done), isFromMailbox);
    else Multiplayer::ExecuteWithBlocking(Multiplayer::ExtendRune(std::move(done), isFromMailbox));
}
