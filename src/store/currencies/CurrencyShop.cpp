#include "store/currencies/CurrencyShop.h"

#include "analytics/LKAdsManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "items/CurrencyManager.h"
#include "store/currencies/CurrencyPurchaseTile.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/OpenPayments.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/StoreMain.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(CurrencyShop)
{
    FIELDS(storeItemTemplate, conversionItemTemplate, storeItemListRoot, RootObject)
    OPTIONAL_FIELDS(titleLabel, softCurrencyLabel, hardCurrencyLabel, videoItemTemplate, offerItemTemplate, offerItemListRoot)
}

void CurrencyShop::Show(bool destroyWhenHidden, Callback<> done)
{
    m_destroyWhenHidden = destroyWhenHidden;
    m_done = std::move(done);
    InitScreen();
}

void CurrencyShop::InitScreen() { StartRoutine(FillScreen()); }

Routine CurrencyShop::FillScreen()
{
    initialized = false;
    ListenToStore(false);
    LKIAPManager::Instance()->Init();
    ListenToStore(true);
    for (const Ref<CurrencyPurchaseTile>& tile : std::exchange(tiles, {}))
        if (tile) DestroySoon(&tile->GetObject());
    SetupUIElements();
    for (const Ref<SceneObject>& advert : {videoItemTemplate, offerItemTemplate})
        if (advert && offerItemListRoot)
            tiles.Add(Instantiate(advert, offerItemListRoot)->GetComponentBelow<CurrencyPurchaseTile>(Inactive::Include));
    if (!LKIAPManager::Instance()->GetAllProductData()) {
        OfferRequirement::TellThereAreNoProducts();
        AddConversions();
    }
    co_await NextFrame();
    initialized = true;
}

void CurrencyShop::SetupUIElements()
{
    Write(softCurrencyLabel, Grouped(PlayerInfoScript::Resources().SoftCurrency()));
    Write(hardCurrencyLabel, Grouped(PlayerInfoScript::Resources().HardCurrency()));
}

// ---- What there is

// Products may be delivered again, also for another screen.
void CurrencyShop::ClearPackages()
{
    tiles.RemoveIf([](const Ref<CurrencyPurchaseTile>& tile) {
        const bool isPackage = bool(As<CurrencyPurchaseStoreTile>(tile));
        if (isPackage) DestroySoon(&tile->GetObject());
        return isPackage || !tile;
    });
}

void CurrencyShop::OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string&)
{
    ClearPackages();
    List<Ptr<ZQXIAPProduct>> sorted = products;
    StableSort(sorted, [](const Ptr<ZQXIAPProduct>& a, const Ptr<ZQXIAPProduct>& b) { return a->priceInCentsUsd < b->priceInCentsUsd; });
    const List<PackOffer> packs = PackOffer::ForSale(sorted);
    for (int i = 0; i < packs.Count(); ++i) {
        const auto tile =
            Instantiate(storeItemTemplate, storeItemListRoot)->GetComponentBelow<CurrencyPurchaseStoreTile>(Inactive::Include);
        tile->Setup(this, i, packs[size_t(i)]);
        tiles.Add(tile);
    }
    if (packs.empty()) OfferRequirement::TellThereAreNoProducts();
    AddConversions();
    OpenPayments::Follow(this, [](CurrencyShop&) { LKIAPManager::Instance()->GetAllProductData({}, /*useLoadingVisual=*/false); });
}

void CurrencyShop::AddConversions()
{
    for (const Ptr<StoreData>& package : StoreDataManager::Instance().GetDatabase()) {
        if (!package->ConversionStoreItem || !package->ShowInCurrencyStore) continue;
        const auto tile =
            Instantiate(conversionItemTemplate, storeItemListRoot)->GetComponentBelow<CurrencyPurchaseStoreTile>(Inactive::Include);
        tile->SetupForConversionItem(this, tiles.Count(), *package);
        tiles.Add(tile);
    }
}

// ---- Buying

void CurrencyShop::OnStoreTileClicked(const CurrencyPurchaseStoreTile& tile)
{
    LKIAPManager::Instance()->PurchaseProduct(tile.pack.productID, tile.pack.packageID, "");
}

static std::string NameOfCurrency(const std::string& id)
{
    return ZQXLocalization::Get("!!CURRENCY_" + ReplaceAll(ToUpper(id), "CURRENCY", ""));
}

void CurrencyShop::OnCurrencyConvertTileClicked(const CurrencyPurchaseStoreTile& tile)
{
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(tile.pack.packageID);
    if (!package) return;
    SimplePopupController& popups = *SimplePopupController::Instance();
    const std::string& from = package->CurrencyConvertFrom;
    if (PlayerInfoScript::Resources().GetCurrencyAmount(from) < package->CurrencyCountFrom)
        return popups.ShowMessage(ZQXLocalization::Get("!!WARNING_NOTENOUGH_" + ToUpper(from)),
            ZQXLocalization::Get("!!WARNING_CONVERSION_NOTENOUGH_" + ToUpper(from)), /*playErrorSound=*/true);
    std::string question = ZQXLocalization::Get("!!CONVERSION_CONFIRM_PROMPT_BODY");
    question = ReplaceAll(question, "<from_amount>", Grouped(package->CurrencyCountFrom));
    question = ReplaceAll(question, "<from_currency>", NameOfCurrency(from));
    question = ReplaceAll(question, "<to_amount>", Grouped(package->CurrencyCountTo));
    question = ReplaceAll(question, "<to_currency>", NameOfCurrency(package->CurrencyConvertTo));
    const auto convert = [id = package->ID] { CurrencyManager::ConvertCurrency(id); };
    popups.ShowPurchasePrompt(ZQXLocalization::Get("!!CONVERSION_CONFIRM_PROMPT_TITLE"), question, convert);
}

// ---- What the store tells

void CurrencyShop::ListenToStore(bool listens)
{
    if (std::exchange(m_listens, listens) == listens) return;
    const auto change = [listens](auto& event, auto handler) {
        if (listens) event += handler;
        else event -= handler;
    };
    if (LKIAPManager::HasInstance()) {
        LKIAPManager& store = *LKIAPManager::Instance();
        change(store.onReceivedProductData, Bind(this, &CurrencyShop::OnProducts));
        change(store.onCurrencyRewarded, Bind(this, &CurrencyShop::OnCurrencyRewarded));
        change(store.onIncompletePurchasesCompleteCallback, Bind(this, &CurrencyShop::OnIncompletePurchases));
    }
    if (listens || LKAdsManager::HasInstance())
        change(LKAdsManager::Instance()->OnRewardsEarned, Bind(this, &CurrencyShop::SetupUIElements));
}

void CurrencyShop::OnCurrencyRewarded(bool isOwn)
{
    SetupUIElements();
    if (!isOwn) return;
    if (SceneFlowManager::InBattleScene() || !StoreMain::IsShown()) Hide();
    else HideDone();
}

void CurrencyShop::OnIncompletePurchases(bool success)
{
    if (!success) Hide();
}

// ---- Leaving

void CurrencyShop::Hide()
{
    ListenToStore(false);
    HideDone();
}

void CurrencyShop::HideDone()
{
    ListenToStore(false);
    const Ref self = this;
    std::exchange(m_done, nullptr)();
    if (self && m_destroyWhenHidden) DestroyNow(&GetObject());
}

void CurrencyShop::OnDisabled() { ListenToStore(false); }
