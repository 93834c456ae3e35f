#include "store/screen/SalesOfferPopupController.h"

#include "app/startup/ICWaitIndicator.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "store/offers/OffersData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/OpenPayments.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SalesOfferPopupController)
{
    TEMPLATE("Prefabs/frontEnd_sales_offer");
    FIELDS(gridTileTemplate, TileGrid, largeTileTemplate, SingleTileSlot, OfferPrice, OfferName, OfferDescription, HardCurrencyAmountLabel)
    OPTIONAL_FIELDS(ShowTween, HideTween)
    BUTTONS(OnClickBuy, OnClickClose)
}
DESCRIBE(SalesOfferPopupControllerLoader) { OPTIONAL_FIELDS(UICameraFromScene, templatePath, DebugSalesPopup) }
DESCRIBE(SalesOfferTileScript)
{
    FIELDS(RewardTileSpawnPoint, ItemNameNoDesc)
    OPTIONAL_FIELDS(isSingle)
}
static const ScreenFacts s_facts(
    SalesOfferPopupController::templateName, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

Routine SalesOfferPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (const Ptr<OffersData> offer = info ? info->TryGet<Ptr<OffersData>>("offer") : nullptr) Populate(offer);
    if (LKIAPManager::Instance()->IsBusy()) {
        const ICWaitIndicator::Hold ring;
        co_await Until([] { return !LKIAPManager::Instance()->IsBusy(); });
    }
    co_await UIScreen::PushRoutine(info);
    if (!mOffer) Back(); // it has gone
}

// ---- What is on sale

void SalesOfferPopupController::Populate(const Ptr<OffersData>& offer)
{
    mOffer = offer;
    m_isLeaving = false;
    Empty(TileGrid);
    Empty(SingleTileSlot);
    for (const Ptr<RewardEntry>& bonus : offer->bonuses) {
        const bool isFirst = bonus == offer->bonuses.front();
        Instantiate(isFirst ? largeTileTemplate : gridTileTemplate, isFirst ? SingleTileSlot : TileGrid)
            ->GetComponentBelow<SalesOfferTileScript>(Inactive::Include)
            ->Populate(bonus);
    }
    m_package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
    const std::string cash = ZQXLocalization::GetFormattedNumber(m_package ? m_package->CurrencyCountTo : 0);
    Write(OfferName, offer->Title());
    Write(HardCurrencyAmountLabel, cash);
    Write(OfferDescription, offer->Description() + " " + ZQXLocalization::Get("!!GET") + " " + ZQXLocalization::Get("!!CURRENCY_HARD") +
                                " x " + cash + " " + ZQXLocalization::Get("!!OFFERS_PLUS_FOLLOWING_BONUSES"));
    if (!m_package) return void(StartRoutine(TellThereAreNoProducts()));
    UpdatePrice(StoreData::PriceText(m_package->PriceInUSD()));
    ListenToStore(false);
    LKIAPManager::Instance()->Init();
    ListenToStore(true);
    if (const Ptr<ZQXIAPProduct> product = LKIAPManager::GetProductDetail(m_package->ProductID())) {
        UpdatePrice(product->priceFormatted);
        OpenPayments::Follow(this,
            [](SalesOfferPopupController& self) { self.OnProducts({LKIAPManager::GetProductDetail(self.m_package->ProductID())}, ""); });
        PlayTween(ShowTween);
    } else if (!LKIAPManager::Instance()->GetAllProductData()) StartRoutine(TellThereAreNoProducts());
}

void SalesOfferPopupController::UpdatePrice(const std::string& price) { Write(OfferPrice, ZQXLocalization::Fill("!!BUY", price)); }

void SalesOfferPopupController::OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string&)
{
    for (const Ptr<ZQXIAPProduct>& product : products)
        if (m_package && product->productId == m_package->ProductID()) UpdatePrice(product->priceFormatted);
    PlayTween(ShowTween);
}

Routine SalesOfferPopupController::TellThereAreNoProducts()
{
    co_await Until([] { return !UIManager::Instance()->isScreenBusy; });
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!PURCHASE_NO_PRODUCTS_TITLE"),
        ZQXLocalization::Get("!!PURCHASE_NO_PRODUCTS_BODY"), Bind(this, &SalesOfferPopupController::Hide));
}

void SalesOfferTileScript::Populate(const Ptr<RewardEntry>& entry)
{
    Empty(RewardTileSpawnPoint);
    ItemManager::Instance()->PopulateItemPanel(RewardTileSpawnPoint, entry, {});
    Write(ItemNameNoDesc, isSingle && entry->Amount > 1 ? "" : entry->GetItemName());
}

// ---- Buying it

void SalesOfferPopupController::OnClickBuy()
{
    if (m_package) LKIAPManager::Instance()->PurchaseProduct(m_package->ProductID(), mOffer->hardCurrencyPackageID, mOffer->ID);
}

void SalesOfferPopupController::OnFrame()
{
    if (mOffer && std::exchange(mOffer->mAutoClickBuyButton, false)) OnClickBuy();
}

void SalesOfferPopupController::ListenToStore(bool listens)
{
    if (std::exchange(m_listens, listens) == listens || !LKIAPManager::HasInstance()) return;
    LKIAPManager& store = *LKIAPManager::Instance();
    const auto change = [listens](auto& event, auto handler) {
        if (listens) event += handler;
        else event -= handler;
    };
    change(store.onReceivedProductData, Bind(this, &SalesOfferPopupController::OnProducts));
    change(store.onCurrencyRewarded, Bind(this, &SalesOfferPopupController::OnRewarded));
    change(store.onIncompletePurchasesCompleteCallback, Bind(this, &SalesOfferPopupController::OnIncompletePurchases));
}
void SalesOfferPopupController::OnRewarded(bool isOwn)
{
    if (isOwn) Hide();
}
void SalesOfferPopupController::OnIncompletePurchases(bool success)
{
    if (!success) Hide();
}

// ---- Leaving

void SalesOfferPopupController::Hide()
{
    if (std::exchange(m_isLeaving, true)) return; // a second press would close the page below
    ListenToStore(false);
    const auto pop = [] { UIManager::Instance()->QueuePop(); };
    PlayTween(HideTween, pop);
}
void SalesOfferPopupController::OnDisabled() { ListenToStore(false); }

// ---- Apart from the stack

Ref<SalesOfferPopupController> SalesOfferPopupControllerLoader::GetController()
{
    if (theController) return theController;
    const Ref<SceneObject> popup = Instantiate(Template::Load(templatePath), Ref<SceneObject>(&GetObject()));
    if (const Ref<Canvas> canvas = popup->GetComponent<Canvas>(); canvas && UICameraFromScene) canvas->SetCamera(UICameraFromScene);
    return theController = popup->GetComponent<SalesOfferPopupController>();
}

void SalesOfferPopupControllerLoader::DestroyController()
{
    if (theController) DestroySoon(&theController->GetObject());
    theController = nullptr;
}

void SalesOfferPopupControllerLoader::OnFrame()
{
    if (std::exchange(DebugSalesPopup, false)) GetController();
}
