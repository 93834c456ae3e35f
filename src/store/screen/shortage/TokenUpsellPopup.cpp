#include "store/screen/shortage/TokenUpsellPopup.h"

#include "analytics/PaymentFunnel.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "gacha/loot/GachaDetailController_r7.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "store/offers/CurrencyOrToken.h"
#include "store/offers/OffersManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/PopupRow.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "superstars/rows/TokenData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(TokenUpsellPopup)
{
    TEMPLATE("Prefabs/frontEnd_Token_Upsell_Popup");
    FIELDS(tokenImage, topDes1Text, topDes2Text, topDes3Text, titleText, packsRoot, okButton, subsNavigationButton)
    OPTIONAL_FIELDS(bottomDesText, getOfferObject, notGetOfferObject)
    BUTTONS(OnClickFindInSubs)
}
static const ScreenFacts s_facts(
    TokenUpsellPopup::templateName, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

void TokenUpsellPopup::Setup() { Switch(subsNavigationButton, false); }

Routine TokenUpsellPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    PaymentFunnel::SetCategory(PaymentFunnel::Category::NECPopup);
    co_await OffersManager::WaitForSegment();
    InitOffer(info->Get<std::string>(TOKEN_ID), info->Get<int>(TOKEN_COST), info->Get<Callback<>>(ACTION));
    co_await UIScreen::PushRoutine(info);
}

Routine TokenUpsellPopup::PopRoutine()
{
    if (LKIAPManager::HasInstance()) LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &TokenUpsellPopup::OnProducts);
    co_await UIScreen::PopRoutine();
}

void TokenUpsellPopup::InitOffer(const std::string& token, int cost, Callback<> action)
{
    tokenID = token;
    tokenCost = cost;
    need = New<NeededPurchase>(token, cost - CurrencyOrToken(token).Owned(), std::move(action));
    need->alsoInBattle = true;
    isAlrealdyPostPush = false;
    Empty(packsRoot);
    LKIAPManager& store = *LKIAPManager::Instance();
    store.Init();
    store.onReceivedProductData += Bind(this, &TokenUpsellPopup::OnProducts);
    store.GetAllProductData();
}

// ---- Who has them

void TokenUpsellPopup::OnProducts(const List<Ptr<ZQXIAPProduct>>&, const std::string&)
{
    LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &TokenUpsellPopup::OnProducts);
    const Ptr<OffersData> best = OffersManager::BestOfferWith(tokenID);
    const Ptr<ActiveOfferInfo> offer = best ? ActiveOfferInfo::WithProduct(best) : nullptr;
    if (!offer) return FindGrabBag();
    RealPostPush(true);
    ShowTile(offer, Bind(this, &TokenUpsellPopup::OnClickOfferTileCallback));
}

// The dearest bag that could hold them.
void TokenUpsellPopup::FindGrabBag()
{
    const auto onBags = [](TokenUpsellPopup& self, auto&&...) {
        Ptr<GrabBagInfo> best;
        for (const auto& [id, bag] : GrabBagManager::Instance()->purchaseableGrabBags) {
            const Ptr<GrabBagInfo> info = GrabBagInfo::OfAvailable(bag);
            if (!info->data() || (best && best->data()->Cost() >= info->data()->Cost())) continue;
            const bool holdsToken = info->GeneratePool().Any([&](const GrabBagInfo::PoolGroup& group) {
                return group.items.Any(
                    [&](const GrabBagInfo::PoolItemData& item) { return item.inventory && item.inventory->GetItemID() == self.tokenID; });
            });
            if (holdsToken) best = info;
        }
        if (best) self.ShowTile(New<ActiveOfferInfo>(best), Bind(&self, &TokenUpsellPopup::OnProcessGrabBagTile));
        else PaymentFunnel::SetStepNECLoaded("null");
        self.RealPostPush(bool(best));
    };
    GrabBagManager::Instance()->RequestPurchasableBags(GrabBagManager::RequestBagsFilter::Currency, Bind(this, onBags));
}

void TokenUpsellPopup::ShowTile(const Ptr<ActiveOfferInfo>& offer, StoreOfferCallback process)
{
    PaymentFunnel::SetStepNECLoaded(offer->offerData ? offer->ID() : "null");
    Empty(packsRoot);
    PopupRow::Add(packsRoot, New<StoreRowData>(offer), process, {});
}

void TokenUpsellPopup::RealPostPush(bool isSold)
{
    if (std::exchange(isAlrealdyPostPush, true)) return;
    const CurrencyOrToken token(tokenID);
    _cachedAmountPlayerHave = token.Owned();
    for (const Ref<SceneObject>& part : getOfferObject) Switch(part, isSold);
    for (const Ref<SceneObject>& part : notGetOfferObject) Switch(part, !isSold);
    const bool comesWithSubscription =
        !isSold && tokenID.find("QZ") != tokenID.npos && !PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting(true).empty();
    Switch(okButton, !comesWithSubscription);
    Switch(subsNavigationButton, comesWithSubscription);
    Write(titleText, ZQXLocalization::Get("!!R32_TOKEN_UPSELL_TITLE"));
    Write(topDes1Text, ZQXLocalization::Get("!!R32_TOKEN_UPSELL_TOP_DES_1"));
    const int64_t missing = tokenCost - _cachedAmountPlayerHave;
    Write(topDes2Text, ZQXLocalization::Fill("!!R32_TOKEN_UPSELL_TOP_DES_2", missing, token.Name(missing)));
    Write(topDes3Text, ZQXLocalization::Fill("!!R32_TOKEN_UPSELL_TOP_DES_3", token.Name()));
    token.ShowIcon(tokenImage);
}

// ---- A bag opens in its own popup, above this one

void TokenUpsellPopup::OnProcessGrabBagTile(const Ptr<ActiveOfferInfo>& offer)
{
    constexpr int kOrderBelowBag = 99;
    isProcessingGrabbag = true;
    if (const Ref<Canvas> canvas = GetComponent<Canvas>()) canvas->SetSortingOrder(kOrderBelowBag);
    UIManager::Instance()->QueuePush("frontEnd_grabBag", New<ScreenInfo>(ScreenInfo{{"grabbag", offer->bagInfo}, {"isTest", false}}));
}

void TokenUpsellPopup::OnFocus()
{
    if (std::exchange(isProcessingGrabbag, false) && CurrencyOrToken(tokenID).Owned() > _cachedAmountPlayerHave) {
        if (const Ref<GachaDetailController_r7> loot = UIManager::Instance()->TryGetScreen<GachaDetailController_r7>())
            loot->NeedRefresh = true;
        UIScreen::Back();
    }
    UIScreen::OnFocus();
}

// ---- An offer whose own price is missing

void TokenUpsellPopup::ProcessNotEnoughCurrencyToAnPurchaseOffer(const Ptr<OffersData>& offer)
{
    const std::string currency = offer->AlternativeCostID;
    if (currency != "HardCurrency" && currency != "SoftCurrency") return InitOffer(currency, offer->AlternativeCostAmount, nullptr);
    UIScreen::Back();
    LKIAPManager::ShowNotEnoughCurrency(currency);
}

void TokenUpsellPopup::OnClickFindInSubs() { SubscriptionOfferDetailController_r32::OpenForVault(); }
