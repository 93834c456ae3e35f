#include "gacha/boxes/pull/SocialBoxGachaUpsellPopup.h"

#include "analytics/PaymentFunnel.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/CountedName.h"
#include "core/FactionR23Util.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGEventData.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StorePackOfferPopup.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(SocialBoxGachaUpsellPopup)
{
    TEMPLATE("Prefabs/frontEnd_SocialBoxGacha_Upsell_Popup");
    FIELDS(popupTitle, ltcAmountText, hcAmountText, belowDescriptionText, ltcTopTextPart2, offerDescriptionTopText, hcCostText)
    FIELDS(ltcTextObj, hcTextObj, bottomBarRoot, ltcIconImage, buyButton, okButton, subsNavigationButton)
    OPTIONAL_FIELDS(hcIconObj)
    BUTTONS(OnClickOpenWithHC, OnClickFindInSubs)
}

static std::string Red(const std::string& text) { return FactionR23Util::ApplyColorToString(text, "red"); }
static std::string HeldOf(int64_t held, int64_t needed) { return Red(Grouped(held)) + "/" + Grouped(needed); }

// ---- What is missing

void SocialBoxGachaUpsellPopup::Setup()
{
    for (const Ref<SceneObject>& part : {ltcTextObj, buyButton}) Switch(part, true);
    for (const Ref<SceneObject>& part : {hcTextObj, hcIconObj, okButton, subsNavigationButton}) Switch(part, false);
    for (const Ref<Text>& part : {belowDescriptionText, offerDescriptionTopText}) Switch(part, false);
    Write(belowDescriptionText, ZQXLocalization::Get("!!R32_SBG_COMPLETE_WITH_HC"));
}

Routine SocialBoxGachaUpsellPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    PaymentFunnel::SetCategory(PaymentFunnel::Category::NECPopup);
    _ltcID = info->TryGet<std::string>(LTC_ID_KEY);
    _ltcCost = info->TryGet<int>(LTC_COST);
    _hcCost = info->TryGet<int64_t>(HC_COST);
    mAction = info->TryGet<Callback<>>(HC_ACTION);
    _allowHardCurrencyReplenishment = info->TryGet<bool>(HC_ALLOW);
    m_currency = CurrencyDataManager::Instance().GetData(_ltcID);

    const LKResourceData& purse = PlayerInfoScript::Resources();
    const int64_t held = purse.GetCurrencyAmount(_ltcID);
    const std::string name = m_currency ? m_currency->CurrencyName() : "";
    Write(ltcAmountText, HeldOf(held, _ltcCost));
    const std::string missing = CountedName(m_currency ? m_currency->CurrencyNameUnlocalized() : "", _ltcCost - held);
    Write(ltcTopTextPart2, Red(ZQXLocalization::Fill("!!R32_SBG_LTC_DES_PART_2", _ltcCost - held, missing)));
    if (m_currency) InventoryItem(m_currency).LoadItemTextureToImage(ltcIconImage);
    if (_allowHardCurrencyReplenishment) Write(popupTitle, ZQXLocalization::Fill("!!R32_SBG_NOT_ENOUGH_LTC", name));
    Write(hcAmountText, HeldOf(purse.HardCurrency(), _hcCost));
    Write(hcCostText, Grouped(_hcCost));
    co_await UIScreen::PushRoutine(info);
}

void SocialBoxGachaUpsellPopup::PostPush()
{
    isPostPushed = _allowHardCurrencyReplenishment;
    if (isPostPushed) return UIScreen::PostPush();
    ShowOffer();
    SearchOffers();
}

bool SocialBoxGachaUpsellPopup::HasEnough() const { return PlayerInfoScript::Resources().GetCurrencyAmount(_ltcID) >= _ltcCost; }

void SocialBoxGachaUpsellPopup::OnClickOpenWithHC()
{
    if (IsClosing()) return;
    if (PlayerInfoScript::Resources().HardCurrency() < _hcCost) return SearchOffers();
    const Callback<> pull = mAction;
    CloseScreen();
    pull();
}

// ---- Offers

void SocialBoxGachaUpsellPopup::ShowOffer()
{
    _currentVipLevel = PlayerInfoScript::Player().vipLevel();
    Switch(hcTextObj, true);
    Switch(hcIconObj, _allowHardCurrencyReplenishment);
    Switch(ltcTextObj, false);
    Switch(buyButton, false);
    Write(belowDescriptionText, ZQXLocalization::Get("!!R32_SGB_OFFER_BOT_DESCRIPTION"));
    Write(popupTitle, ZQXLocalization::Get("!!R32_SBG_NOT_ENOUGH"));
    const Ptr<SBGEventData> event = SBGManager::Instance()->GetSelectedEventData();
    const std::string name = Red(m_currency ? m_currency->CurrencyName() : "");
    Switch(offerDescriptionTopText, true);
    Write(offerDescriptionTopText,
        ZQXLocalization::Fill(event && event->AllowHCSupplement ? "!!R32_SGB_DESCRIPTION_TOP" : "!!R32_SGB_DESCRIPTION_NO_HC", name));
}

void SocialBoxGachaUpsellPopup::SearchOffers()
{
    if (std::exchange(m_isSearching, true)) return;
    LKIAPManager& store = *LKIAPManager::Instance();
    store.Init();
    store.onReceivedProductData += Bind(this, &SocialBoxGachaUpsellPopup::OnProducts);
    if (!store.GetAllProductData()) ShowBestOffer(); // without a store there are no offers either
}

void SocialBoxGachaUpsellPopup::OnProducts(const List<Ptr<ZQXIAPProduct>>&, const std::string&) { ShowBestOffer(); }

void SocialBoxGachaUpsellPopup::StopSearching()
{
    if (std::exchange(m_isSearching, false) && LKIAPManager::HasInstance())
        LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &SocialBoxGachaUpsellPopup::OnProducts);
}

void SocialBoxGachaUpsellPopup::ShowBestOffer()
{
    if (!m_isSearching) return;
    StopSearching();
    if (!std::exchange(isPostPushed, true)) UIScreen::PostPush();
    bool holdsCurrency = false;
    const Ptr<OffersData> offer = FindBestOffer(holdsCurrency);
    if (!offer && OffersManager::SegmentOffers().empty()) return ShowCashPack();
    if (holdsCurrency) {
        MakeOfferTile(offer);
    } else {
        if (_allowHardCurrencyReplenishment) return ShowCashPack();
        Switch(_ltcID.find("QZ_Coin") != std::string::npos ? subsNavigationButton : okButton, true);
        PaymentFunnel::SetStepNECLoaded("null");
    }
    ShowOffer();
}

// The one with the most of it; among equals the dearest.
Ptr<OffersData> SocialBoxGachaUpsellPopup::FindBestOffer(bool& holdsCurrency) const
{
    const UpsellTargetItem sought(UpsellTargetItem::ItemType::Currency, _ltcID);
    Ptr<OffersData> best;
    int most = -1, price = 0;
    for (const Ptr<OffersData>& offer : OffersManager::SegmentOffers()) {
        if (offer->OfferType == OfferTypeEnum::AlternativeCurrency || offer->IsCombo() || offer->IsNested) continue;
        const int amount = OffersManager::GetTotalOfItemInOffer(*offer, sought);
        const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
        const int cents = package ? package->PriceInUSD() : 0;
        if (amount < most || (amount == most && cents <= price)) continue;
        best = offer;
        most = amount;
        price = cents;
    }
    holdsCurrency = most > 0;
    return best;
}

void SocialBoxGachaUpsellPopup::MakeOfferTile(const Ptr<OffersData>& offer)
{
    const Ptr<ActiveOfferInfo> info = ActiveOfferInfo::WithProduct(offer);
    if (!info) return;
    info->CombinType = CombinationType::Banner; // whatever room it has in the store
    const Ptr<StoreRowData> row = New<StoreRowData>(info);
    const Ref<SceneObject> tile = UITemplates::GetPrefab(row->GetPrefabName());
    if (!tile) return;
    Instantiate(tile, bottomBarRoot)
        ->GetComponentBelow<StoreOfferTileR37>(Inactive::Include)
        ->Populate(row, Bind(this, &SocialBoxGachaUpsellPopup::OnClickOfferTileCallback), {.isFromStore = false});
    PaymentFunnel::SetStepNECLoaded(offer->ID);
}

void SocialBoxGachaUpsellPopup::ShowCashPack()
{
    const Callback<> bought = Bind(this, [](SocialBoxGachaUpsellPopup& self) { self.OnClickOpenWithHC(); });
    StorePackOfferPopup::ShowCashPackOffer(_hcCost - PlayerInfoScript::Resources().HardCurrency(), bought, nullptr);
}

// ---- Buying one

void SocialBoxGachaUpsellPopup::OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& offer)
{
    if (!offer) return Toast("!!R37_COMING_SOON_OFFER");
    if (offer->IsGrabBag() || offer->IsNested() || m_isBuying) return;
    if (!offer->storeData && offer->offerData->OfferType != OfferTypeEnum::AlternativeCurrency)
        return Tell("!!PURCHASE_NO_PRODUCTS_TITLE", "!!PURCHASE_NO_PRODUCTS_BODY");
    PaymentFunnel::SetStep(PaymentFunnel::Step::OfferTap, offer->offerData);
    const OfferConfirmCallback decided = Bind(this, &SocialBoxGachaUpsellPopup::OfferConfirmOfferModalCallback);
    if (offer->offerData->OfferType == OfferTypeEnum::CashContract)
        MainMenuController::Instance()->OpenContractBuyScreen(offer->offerData, decided);
    else if (const Ref<StoreConfirmModals> question = StoreConfirmModals::Instance()) {
        question->Show(decided, offer->offerData, offer->product);
        StartRoutine(StepAside());
    }
}

// Until he has decided, or the question has gone for another reason.
Routine SocialBoxGachaUpsellPopup::StepAside()
{
    const Ref<CanvasGroup> group = GetComponent<CanvasGroup>();
    if (!group) co_return;
    group->SetAlpha(0);
    co_await Until([] { return !StoreConfirmModals::HasInstance() || !StoreConfirmModals::Instance()->confirmModalOpen; });
    group->SetAlpha(1);
}

void SocialBoxGachaUpsellPopup::OfferConfirmOfferModalCallback(bool confirmed, const Ptr<OffersData>& offer)
{
    if (!confirmed || !offer || !offer->IsPassSubsAndVipRequirement()) return;
    LKIAPManager& store = *LKIAPManager::Instance();
    if (offer->OfferType == OfferTypeEnum::AlternativeCurrency) return store.PurchaseAltOffer(offer);
    const Ptr<ActiveOfferInfo> info = ActiveOfferInfo::WithProduct(offer);
    if (!info || !info->product || std::exchange(m_isBuying, true)) return;
    PaymentFunnel::ignoreStep = PaymentFunnel::Step::CloseNECPopup;
    store.onPurchaseRequestComplete += Bind(this, &SocialBoxGachaUpsellPopup::OnPurchaseCashComplete);
    store.PurchaseProduct(info->product->productId, info->storeData->ID, offer->ID);
}

// A purchase may raise the VIP level, which is celebrated first. Much later the player no longer expects it to draw.
static Routine PullAfterVipReward(Callback<> pull, bool isVipRaised)
{
    constexpr double kUntilItComes = 5, kLongestCelebration = 60; // seconds
    const auto isCelebrated = [] { return bool(FindOnStack<RewardController_r25>()); };
    if (isVipRaised) {
        double end = Clock::Real() + kUntilItComes;
        co_await Until([=] { return isCelebrated() || Clock::Real() > end; });
        end = Clock::Real() + kLongestCelebration;
        co_await Until([=] { return !isCelebrated() || Clock::Real() > end; });
        if (isCelebrated()) co_return;
    }
    if (FindOnStack<SBGMainController>()) pull();
}

void SocialBoxGachaUpsellPopup::OnPurchaseCashComplete(PurchaseResult result)
{
    StopListening();
    CloseScreen();
    if (result != PurchaseResult::Succeeded || !HasEnough()) return;
    const bool isVipRaised = PlayerInfoScript::Player().vipLevel() != _currentVipLevel;
    if (const Ref<BottomMenuController>& menu = BottomMenuController::Instance())
        menu->StartRoutine(PullAfterVipReward(mAction, isVipRaised));
}

void SocialBoxGachaUpsellPopup::StopListening()
{
    if (std::exchange(m_isBuying, false) && LKIAPManager::HasInstance())
        LKIAPManager::Instance()->onPurchaseRequestComplete -= Bind(this, &SocialBoxGachaUpsellPopup::OnPurchaseCashComplete);
}

void SocialBoxGachaUpsellPopup::OnClickFindInSubs() { SubscriptionOfferDetailController_r32::OpenForVault(); }

// ---- Leaving

void SocialBoxGachaUpsellPopup::CloseScreen()
{
    PaymentFunnel::SetStep(PaymentFunnel::Step::CloseNECPopup);
    UIScreen::CloseScreen();
}

Routine SocialBoxGachaUpsellPopup::PopRoutine()
{
    StopSearching();
    co_await UIScreen::PopRoutine();
}
void SocialBoxGachaUpsellPopup::OnDestroyed()
{
    StopSearching();
    StopListening();
}

void SocialBoxGachaUpsellPopup::HideOnPushSubscriptionScreen()
{
    const Ref<CanvasGroup> all = GetComponent<CanvasGroup>();
    if (!all) return;
    all->SetAlpha(0);
    all->SetCatchesTouches(false);
}

void SocialBoxGachaUpsellPopup::ShowOnCloseSubscriptionScreen()
{
    const Ref<CanvasGroup> all = GetComponent<CanvasGroup>();
    if (!all) return;
    all->SetAlpha(1);
    all->SetCatchesTouches(true);
}
