#include "factions/headquarters/MerchStoreItemDetails.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/FactionReports.h"
#include "factions/headquarters/FactionCurrencyDetailsUI.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "gacha/GrabBagModalScript.h"
#include "items/CurrencyData.h"
#include "items/ItemEvents.h"
#include "net/RequestBuilder.h"
#include "store/screen/StorePackOfferPopup.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"
#include "ui/text/Grouped.h"

DESCRIBE(MerchStoreItemDetails)
{
    TEMPLATE("Prefabs/frontEnd_faction_merch_store_item_details");
    FIELDS(itemNameText, itemQuantityText, itemDescriptionText, itemPriceText, itemBestMarkText, factionCurrency, hardCurrency,
        itemIconSprite, priceIcon)
    FIELDS(itemBestMark, notEnoughFactionCurrencyText, lookInside, tooltipParent, coinDropEffect, timer)
    BUTTONS(OnClickBuy, OnclickItemImage, OnclickFactionCurrency, OnclickHardCurrency)
}

void MerchStoreItemDetails::ShowTag(const MerchStoreItemResponseData& item, const Ref<SceneObject>& mark, const Ref<Text>& label)
{
    FactionMerchItemData::ShowTag(FactionManager::Instance()->PlayerFaction->PlayerFactionMerchStoreData.TagOf(item), mark, label);
}

int MerchStoreItemDetails::Credit()
{
    return MiscParams::Instance().NewExpeditionRewardCurrency ? PlayerInfoScript::Resources().GetAdvancedCurrencyR47("R47_FactionCurrency")
                                                              : PlayerInfoScript::Player().FactionCredit();
}
bool MerchStoreItemDetails::IsShort() const { return Credit() < merchItem->PriceInFactionCredits; }

// ---- What it is

void MerchStoreItemDetails::Setup() { timer->timed += Bind(this, &MerchStoreItemDetails::OnExpired); }

void MerchStoreItemDetails::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onBuyMerchItemSuccess, &MerchStoreItemDetails::OnBought);
    Follow(this, ICMultiplayerEvent::onBuyMerchItemFailed, &MerchStoreItemDetails::OnRefused);
    Follow(this, ICMultiplayerEvent::onProcessInventoryUpdate, [](MerchStoreItemDetails& self, bool) { self.ShowPrice(); });
}

Routine MerchStoreItemDetails::PushRoutine(Ptr<ScreenInfo> info)
{
    selectedItem = info->Get<Ptr<MerchStoreItemResponseData>>(kItem);
    merchItem = selectedItem->Row();
    m_isBuying = _buySuccessful = false;
    Write(itemNameText, merchItem->Name());
    Write(itemDescriptionText, merchItem->Description());
    Write(itemQuantityText, "x" + Grouped(merchItem->Quantity));
    merchItem->LoadPictureToImage(itemIconSprite);
    Switch(lookInside, bool(merchItem->Bag()));
    Switch(coinDropEffect, false);
    ShowTag(*selectedItem, itemBestMark, itemBestMarkText);
    ShowPrice();
    timer->SetEndTime(DateTime::FromUnix(selectedItem->EndTime()));
    co_await UIScreen::PushRoutine(info);
}

void MerchStoreItemDetails::ShowPrice()
{
    if (!merchItem || _buySuccessful) return;
    const bool isShort = IsShort();
    Switch(notEnoughFactionCurrencyText, isShort);
    Write(itemPriceText, Grouped(isShort ? merchItem->AlternateCurrencyPrice : merchItem->PriceInFactionCredits));
    Write(factionCurrency, EngineUtils::FormatTruncateLargeNum(Credit()));
    Write(hardCurrency, EngineUtils::FormatTruncateLargeNum(double(PlayerInfoScript::Resources().HardCurrency())));
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(isShort ? "HardCurrency" : "R47_FactionCurrency"))
        currency->LoadTextureToImage(priceIcon);
}

void MerchStoreItemDetails::OnclickItemImage()
{
    if (merchItem->Bag() && UIManager::Instance()->IsIdle()) ShowBag(/*opens=*/false);
}

void MerchStoreItemDetails::ShowBag(bool opens)
{
    const Ptr<GrabBagInfo> bag = GrabBagInfo::OfUnclaimed(New<GrabBag>(merchItem->Bag(), /*paidWithToken=*/true));
    UIManager::Instance()->QueuePush(
        GrabBagModalScript::prefabName, New<ScreenInfo>(ScreenInfo{{GrabBagModalScript::infoGrabBag, bag},
                                            {GrabBagModalScript::infoGrabBagSubMode,
                                                opens ? GrabBagR23SubMode::MerchStoreAutoOpen : GrabBagR23SubMode::MerchStoreInfoView}}));
}

void MerchStoreItemDetails::OnclickFactionCurrency()
{
    if (!MiscParams::Instance().NewExpeditionRewardCurrency)
        return UIManager::Instance()->QueuePush(FactionCurrencyDetailsUI::templateName);
    UIToolTipController::Instance()->Show(tooltipParent, {.tailDirection = UIToolTipController::TailDirection::Up},
        ZQXLocalization::Fill("!!R47_FACTION_CURRENCY_DESC", Credit()));
}

void MerchStoreItemDetails::OnclickHardCurrency()
{
    BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Store, New<ScreenInfo>(ScreenInfo{{"tab", std::string("Offers")}}));
}

// ---- Buying. The button of the bag's own screen leads here, too.

void MerchStoreItemDetails::OnClickBuy()
{
    if (m_isBuying || _buySuccessful) return;
    _boughtWithFactionCurrency = !IsShort();
    const int64_t missing = _boughtWithFactionCurrency
                                ? 0
                                : merchItem->AlternateCurrencyPrice - PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    if (missing > 0) return StorePackOfferPopup::ShowCashPackOffer(missing, Bind(this, &MerchStoreItemDetails::OnClickBuy), nullptr);
    ExecuteBuyItem();
}

void MerchStoreItemDetails::ExecuteBuyItem()
{
    m_isBuying = true;
    const auto buy = selectedItem->isLiveOpsItem ? Multiplayer::BuyLiveOpsMerchItem
                     : merchItem->IsPersonal     ? Multiplayer::BuyPersonalMerchItem
                                                 : Multiplayer::BuySharedMerchItem;
    const UnsentRequest request = buy(selectedItem->index, selectedItem->ID, nullptr);
    request->IfLost(Bind(this, [](MerchStoreItemDetails& self, bool) { self.m_isBuying = false; }));
    Multiplayer::ExecuteWithBlocking(request);
}

void MerchStoreItemDetails::OnRefused()
{
    if (std::exchange(m_isBuying, false)) Toast("!!MERCH_GONE");
    Leave();
}

void MerchStoreItemDetails::OnBought()
{
    if (!std::exchange(m_isBuying, false)) return;
    _buySuccessful = true;
    const Ptr<LKAnalyticsTransaction> transaction = LKAnalyticsTransaction::Make("alliance", "player_merch_store");
    LKAnalyticsManager::TrackFactionItemTransaction(merchItem->MerchItemID, transaction);
    if (!_boughtWithFactionCurrency) LKAnalyticsManager::TrackFactionItemTransaction("HardCurrency", transaction);
    if (UIManager::Instance()->TopScreen() == Ref<UIScreen>(this)) StartRoutine(CelebratePurchase());
    else if (merchItem->Bag())
        GrabBagManager::Instance()->RequestGrabBagBuyOpen({.bagID = merchItem->MerchItemID, .isBuy = true, .isCashContract = true});
}

Routine MerchStoreItemDetails::CelebratePurchase()
{
    {
        const InputLock::Hold lock;
        Switch(coinDropEffect, true);
        PlaySound("Sounds/Coins");
        co_await Seconds(1.4f);
    }
    if (merchItem->Bag()) ShowBag(/*opens=*/true); // this screen goes once the bag has
    else Leave();
}

// ---- The way out

void MerchStoreItemDetails::OnExpired()
{
    if (!m_isBuying && !_buySuccessful) Leave();
}
void MerchStoreItemDetails::OnFocus()
{
    UIScreen::OnFocus();
    if (_buySuccessful) Leave();
}
void MerchStoreItemDetails::Leave() { StartRoutine(CloseWhenOnTop(this)); }
