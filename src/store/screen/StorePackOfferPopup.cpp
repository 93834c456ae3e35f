#include "store/screen/StorePackOfferPopup.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/startup/SceneFlowManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/OpenPayments.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/StoreEvents.h"
#include "store/StoreReports.h"
#include "store/tiles/StoreCashTile.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(StorePackOfferPopup)
{
    TEMPLATE("Prefabs/frontEnd_store_pack_popup");
    FIELDS(cashTile, titleLabel, descLabel, CashAmount, BuyPrice, getMoreButton, busyRoot, cashGroupObject, CashImage)
    BUTTONS(OnGetMoreClick)
}
static const ScreenFacts s_facts(
    StorePackOfferPopup::templateName, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

void StorePackOfferPopup::ShowCashPackOffer(int64_t, Callback<> bought, Callback<> closed)
{
    ContextualUpsellPopupController_R45::Open("HardCurrency", std::move(bought), std::move(closed));
}

void StorePackOfferPopup::Setup() { Switch(busyRoot, false); }

Routine StorePackOfferPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    constexpr int kOrderInBattle = 99;
    if (const Ref<Canvas> canvas = GetComponent<Canvas>(); canvas && SceneFlowManager::InBattleScene())
        canvas->SetSortingOrder(kOrderInBattle);
    Switch(cashGroupObject, false);
    mCurType = info ? info->TryGet<Type>(infType) : Type::Invalid;
    if (mCurType == Type::Invalid) {
        LogWarning("The popup for more cash needs a type.");
        co_return;
    }
    ICMultiplayerEvent::onPurchaseCredited += Bind(this, &StorePackOfferPopup::OnCredited);
    mReqAmount = info->TryGet<int>(infAmountReq);
    Write(titleLabel, info->TryGet<std::string>(infTitleText));
    Write(descLabel, info->TryGet<std::string>(infDetailText));
    mAction = info->TryGet<Callback<>>(infAction);
    mCloseAction = info->TryGet<Callback<>>(infCloseAction);
    if (info->KeyExists(infContext)) mActionContext = info->Get<ProposalContext>(infContext);
    PrepareType();
    co_await UIScreen::PushRoutine(info);
}

// ---- The package

void StorePackOfferPopup::PrepareType()
{
    // The question of the store would report this purchase, too.
    if (StoreConfirmModals::HasInstance()) StoreConfirmModals::Instance()->GetObject().SetActive(false);
    if (mCurType != Type::Cash) return;
    ListenToStore(false);
    LKIAPManager::Instance()->Init();
    ListenToStore(true);
    List<std::string> products;
    for (const Ptr<StoreData>& package : StoreDataManager::Instance().GetDatabase())
        if (package->ShowInCurrencyStore && !package->ConversionStoreItem) products.Add(package->ProductID());
    SetBusy(true);
    if (LKIAPManager::Instance()->GetAllProductData(products, /*useLoadingVisual=*/false)) return;
    SetBusy(false);
    LogWarning("There are no products for the popup for more cash.");
}

const PackOffer* StorePackOfferPopup::Choose(const List<PackOffer>& packs, int needed)
{
    const PackOffer* best = nullptr;
    for (const PackOffer& pack : packs)
        if (pack.currencyCount >= needed && (!best || pack.currencyCount < best->currencyCount)) best = &pack;
    return best;
}

void StorePackOfferPopup::OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string&)
{
    SetBusy(false);
    const List<PackOffer> packs = PackOffer::ForSale(products);
    if (const PackOffer* pack = Choose(packs, mReqAmount)) return ApplyStoreTile(*pack);
    LogWarning(Format("No package brings {0} cash.", mReqAmount));
}

void StorePackOfferPopup::ApplyStoreTile(const PackOffer& pack)
{
    constexpr int kTint = 1;
    mStoreData = StoreDataManager::Instance().GetData(pack.packageID);
    Switch(cashTile, true);
    cashTile->Setup(Bind(this, &StorePackOfferPopup::ProcessTile), 0, pack);
    cashTile->ApplyTint(kTint);
    Switch(cashTile, false);
    Switch(cashGroupObject, true);
    Write(CashAmount, ZQXLocalization::GetFormattedNumber(pack.currencyCount));
    if (!pack.packageImageFilename.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(pack.packageImageFilename, CashImage);
    ShowPrice();
    Report(ProposalActionType::open);
}

void StorePackOfferPopup::ShowPrice()
{
    const PackOffer& pack = cashTile->pack;
    Write(BuyPrice, pack.discount ? pack.formattedReplacedPrice : pack.formattedPrice);
    OpenPayments::Follow(this, &StorePackOfferPopup::PrepareType);
}

void StorePackOfferPopup::OnFrame()
{
    if (mStoreData && cashTile->signs.Tick(cashTile->pack)) ShowPrice();
}

void StorePackOfferPopup::SetBusy(bool busy)
{
    Switch(busyRoot, busy);
    getMoreButton->SetInteractable(!busy);
}

// ---- Buying it

void StorePackOfferPopup::OnGetMoreClick()
{
    if (!mStoreData) return;
    Report(ProposalActionType::accept);
    cashTile->OnClick();
}

void StorePackOfferPopup::ProcessTile(const Ref<StoreTile>&)
{
    m_isCredited = false;
    LKIAPManager::Instance()->PurchaseProduct(cashTile->pack.productID, cashTile->pack.packageID, "");
}

void StorePackOfferPopup::ListenToStore(bool listens)
{
    if (std::exchange(m_listens, listens) == listens || !LKIAPManager::HasInstance()) return;
    LKIAPManager& store = *LKIAPManager::Instance();
    const auto change = [listens](auto& event, auto handler) {
        if (listens) event += handler;
        else event -= handler;
    };
    change(store.onReceivedProductData, Bind(this, &StorePackOfferPopup::OnProducts));
    change(store.onPurchaseRequestComplete, Bind(this, &StorePackOfferPopup::OnPurchaseComplete));
    change(store.onCurrencyRewarded, Bind(this, &StorePackOfferPopup::OnRewarded));
}

void StorePackOfferPopup::OnPurchaseComplete(PurchaseResult result)
{
    if (result != PurchaseResult::Failure) return;
    Switch(cashGroupObject, false);
    PrepareType(); // the prices may have changed
}

void StorePackOfferPopup::OnRewarded(bool)
{
    mRout.Stop();
    mRout = StartRoutine(Complete());
}

void StorePackOfferPopup::OnCredited(const std::string&, const std::string&, const std::string& transaction)
{
    m_isCredited = true;
    Report(ProposalActionType::complete, transaction);
}

Routine StorePackOfferPopup::Complete()
{
    co_await Until([this] { return m_isCredited; });
    mStoreData = nullptr;
    UIScreen::Back();
    std::exchange(mAction, nullptr)();
}

void StorePackOfferPopup::Report(ProposalActionType action, const std::string& transaction) const
{
    if (mStoreData)
        LKAnalyticsManager::TrackProposal_Cash(
            *mStoreData, mActionContext, action, cashTile->itemIndex, mStoreData->UpsellText(), mStoreData->Description(), "", transaction);
}

// ---- Leaving

void StorePackOfferPopup::Back()
{
    UIScreen::Back();
    Report(ProposalActionType::decline);
}

Routine StorePackOfferPopup::PopRoutine()
{
    ICMultiplayerEvent::onPurchaseCredited -= Bind(this, &StorePackOfferPopup::OnCredited);
    ListenToStore(false);
    if (StoreConfirmModals::HasInstance()) StoreConfirmModals::Instance()->GetObject().SetActive(true);
    std::exchange(mCloseAction, nullptr)();
    co_await UIScreen::PopRoutine();
}
