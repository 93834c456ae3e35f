#include "store/screen/ContextualUpsellPopupController_R45.h"

#include "analytics/PaymentFunnel.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/startup/SceneFlowManager.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "data/SCSManager.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StoreRowCombo.h"
#include "store/screen/StoreStackController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(ContextualUpsellPopupController_R45)
{
    TEMPLATE("Prefabs/frontEnd_ContextualUpsell_Popup_r45");
    FIELDS(title, words, mOffersScrollerController, emptyPage)
    BUTTONS(OpenStore)
}
static const ScreenFacts s_facts(ContextualUpsellPopupController_R45::templateName,
    {.barWhenLeft = TitleBarStays::WhenClosing, .barWhenItComes = TitleBarStays::Always});

void ContextualUpsellPopupController_R45::Open(std::string_view currencyID, Callback<> action, Callback<> closeAction)
{
    const Ptr<ScreenInfo> info = New<ScreenInfo>(ScreenInfo{{"Currency", std::string(currencyID)}});
    if (action) info->Add("Action", action);
    if (closeAction) info->Add("CloseAction", closeAction);
    UIManager::Instance()->QueuePush(templateName, info, /*showOnTop=*/true);
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayErrorSound();
}

Routine ContextualUpsellPopupController_R45::PushRoutine(Ptr<ScreenInfo> info)
{
    PaymentFunnel::SetCategory(PaymentFunnel::Category::NECPopup);
    m_action = info->TryGet<Callback<>>("Action");
    m_closeAction = info->TryGet<Callback<>>("CloseAction");
    m_includesAlternative = info->TryGet<int>("IncludeAlternative") == 1;
    Ptr<UpsellTargetItem> sought = info->TryGet<Ptr<UpsellTargetItem>>("OFFER_ITEM");
    if (!sought) sought = New<UpsellTargetItem>(UpsellTargetItem::ItemType::Currency, info->TryGet<std::string>("Currency"));
    m_sought = {sought};
    ListenToPurchases(true);
    ShowOffers();
    LKIAPManager::Instance()->GetAllProductData({}, /*useLoadingVisual=*/false);
    co_await UIScreen::PushRoutine(info);
}

// ---- What there is

void ContextualUpsellPopupController_R45::ShowOffers()
{
    const UpsellTargetItem& sought = *m_sought.back();
    const bool isFirst = m_sought.size() == 1;
    OffersManager::Offers offers =
        OffersManager::GetListOffersInUpsell(sought, isFirst && m_includesAlternative, isFirst ? "" : m_sought.front()->itemID);
    offers.resize(std::min<size_t>(offers.size(), size_t(std::max(1, MiscParams::Instance().UpsellOfferLimitedAmount))));
    List<Ptr<StoreRowData>> rows;
    for (const Ptr<OffersData>& offer : offers) {
        const Ptr<ActiveOfferInfo> info = ActiveOfferInfo::WithProduct(offer);
        if (!info) continue;
        info->CombinType = CombinationType::Banner; // whatever room it has in the store
        const Ptr<StoreRowData> row = rows.emplace_back(New<StoreRowData>(info));
        row->DataPopulateCallback = Bind(this, &ContextualUpsellPopupController_R45::PopulateRow);
        PaymentFunnel::SetStepNECLoaded(offer->ID);
    }
    Write(title, ZQXLocalization::Get(rows.empty() ? "!!R32_TOKEN_UPSELL_TITLE" : "!!R45_GET_CURRENCY"));
    const Ptr<CurrencyData>& currency = sought.currencyData;
    Write(words, ZQXLocalization::FillTag("!!GACHA_NOT_ENOUGH_CURRENCY", "<currency>", currency ? currency->CurrencyName() : ""));
    Switch(words, bool(currency));
    Switch(emptyPage, rows.empty());
    mOffersScrollerController->SetData(rows);
    mOffersScrollerController->Reset(false);
}

void ContextualUpsellPopupController_R45::PopulateRow(
    const Ref<ScrollerTileCellView>&, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& object)
{
    object->GetComponentBelow<StoreOfferTileR37>(Inactive::Include)
        ->Populate(As<StoreRowData>(row), Bind(this, &ContextualUpsellPopupController_R45::OnClickPurchaseProcess), {.isFromStore = false});
}

// ---- Buying

void ContextualUpsellPopupController_R45::OnClickPurchaseProcess(const Ptr<ActiveOfferInfo>& offer)
{
    const Ptr<OffersData>& data = offer->offerData;
    PaymentFunnel::SetStep(PaymentFunnel::Step::OfferTap, data);
    LKIAPManager& store = *LKIAPManager::Instance();
    if (!data->IsPassSubsAndVipRequirement()) return Back();
    if (data->OfferType != OfferTypeEnum::AlternativeCurrency) {
        if (offer->product) store.PurchaseProduct(offer->product->productId, offer->storeData->ID, data->IsCashOffer ? "" : data->ID);
        return;
    }
    if (data->IsEnoughCurrency()) return store.PurchaseAltOffer(data);
    m_sought.Add(New<UpsellTargetItem>(UpsellTargetItem::ItemType::Currency, data->AlternativeCostID)); // first what pays for it
    ShowOffers();
}

void ContextualUpsellPopupController_R45::ListenToPurchases(bool listens)
{
    if (std::exchange(m_listens, listens) == listens || !LKIAPManager::HasInstance()) return;
    LKIAPManager& store = *LKIAPManager::Instance();
    const auto onCash = Bind(this, &ContextualUpsellPopupController_R45::OnPurchaseCashComplete);
    const auto onOther = Bind(this, &ContextualUpsellPopupController_R45::OnPurchaseAltOfferComplete);
    const auto showOffers = [](ContextualUpsellPopupController_R45& self, const LKIAPManager::Products&, const std::string&) {
        self.ShowOffers();
    };
    const auto onProducts = Bind(this, showOffers);
    if (listens) {
        store.onReceivedProductData += onProducts;
        store.onPurchaseRequestComplete += onCash;
        store.onCompletePurchaseAlternativeOfferCallback += onOther;
    } else {
        store.onReceivedProductData -= onProducts;
        store.onPurchaseRequestComplete -= onCash;
        store.onCompletePurchaseAlternativeOfferCallback -= onOther;
    }
}

void ContextualUpsellPopupController_R45::OnPurchaseCashComplete(PurchaseResult result)
{
    if (result == PurchaseResult::Succeeded) OnPurchaseSuccess();
}
void ContextualUpsellPopupController_R45::OnPurchaseAltOfferComplete(bool success)
{
    if (success) OnPurchaseSuccess();
}

void ContextualUpsellPopupController_R45::OnPurchaseSuccess()
{
    SCSManager::UpdateSegmenDataImmediately(nullptr, true);
    if (m_sought.size() > 1) { // now the offer that led here can be bought
        m_sought.pop_back();
        return ShowOffers();
    }
    const Callback<> action = std::exchange(m_action, nullptr);
    if (!action || SceneFlowManager::InBattleScene()) return ShowOffers();
    UIScreen::Back();
    action();
}

// ---- Leaving

void ContextualUpsellPopupController_R45::Back()
{
    if (m_sought.size() > 1) {
        m_sought.pop_back();
        return ShowOffers();
    }
    PaymentFunnel::ignoreStep = PaymentFunnel::Step::CloseNECPopup;
    UIScreen::Back();
}

void ContextualUpsellPopupController_R45::CloseScreen()
{
    PaymentFunnel::SetStep(PaymentFunnel::Step::CloseNECPopup);
    UIScreen::CloseScreen();
}

Routine ContextualUpsellPopupController_R45::PopRoutine()
{
    ListenToPurchases(false);
    std::exchange(m_closeAction, nullptr)();
    co_await UIScreen::PopRoutine();
}

void ContextualUpsellPopupController_R45::OpenStore()
{
    if (UIManager::Instance()->TryGetScreen<StoreStackController>()) return UIManager::Instance()->QueuePopToScreen<StoreStackController>();
    const std::string sought = m_sought.back()->itemID;
    UIScreen::Back();
    UIManager::Instance()->QueuePush("frontEnd_store", New<ScreenInfo>(ScreenInfo{{"TargetRewardCurrency", sought}}));
}
