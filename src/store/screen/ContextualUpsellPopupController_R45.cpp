#include "store/screen/ContextualUpsellPopupController_R45.h"

#include "analytics/PaymentFunnel.h"
#include "app/startup/SceneFlowManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Find.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "items/posters/FoundInController_R57.h"
#include "store/offers/CurrencyOrToken.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreStackController.h"
#include "store/screen/upsell/ContextualUpsellTile_R45.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "superstars/shards/ShardConversionPopupController.h"
#include "superstars/shards/ShardsSeekingController_R56.h"
#include "ui/PlaySound.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(ContextualUpsellPopupController_R45)
{
    TEMPLATE("Prefabs/frontEnd_ContextualUpsell_Popup_r45");
    FIELDS(mOffersScrollerController)
    OPTIONAL_FIELDS(scrollView, rootCanvasGroup, title, notAvailableText, okButton, subsNavigationButton, haveOfferObjects, noOfferObjects)
    BUTTONS(OpenStore, OnClickFindInSubs)
}
static const ScreenFacts s_facts(ContextualUpsellPopupController_R45::templateName,
    {.barWhenLeft = TitleBarStays::WhenClosing, .barWhenItComes = TitleBarStays::Always});

void ContextualUpsellPopupController_R45::Open(std::string_view currencyID, Callback<> action, Callback<> closeAction)
{
    const Ptr<ScreenInfo> info = New<ScreenInfo>(ScreenInfo{{PR_CURRENCY, std::string(currencyID)}});
    if (action) info->Add(PR_ACTION, action);
    if (closeAction) info->Add(PR_CLOSE_ACTION, closeAction);
    UIManager::Instance()->QueuePush(templateName, info, /*showOnTop=*/true);
    PlayErrorSound();
}

void ContextualUpsellPopupController_R45::OnCreated()
{
    UIScreen::OnCreated();
    mOffersScrollerController->myScroller->cellViewVisibilityChanged +=
        Bind(this, &ContextualUpsellPopupController_R45::SendAnalyticsWhenOfferVisible);
}

void ContextualUpsellPopupController_R45::Setup() { Switch(subsNavigationButton, false); }

Routine ContextualUpsellPopupController_R45::PushRoutine(Ptr<ScreenInfo> info)
{
    PaymentFunnel::SetCategory(PaymentFunnel::Category::NECPopup);
    if (!info) co_return;
    co_await OffersManager::WaitForSegment();
    mIncludeAlternativeOffers = info->TryGet<int>(PR_INCLUDED_ALTERNATIVE) == 1;
    shardsSeeking = info->TryGet<Ref<ShardsSeekingController_R56>>(OPEN_POPUP_KEY);
    foundInController = info->TryGet<Ref<FoundInController_R57>>(OPEN_FOUD_IN_KEY);
    isMomentCoin = info->TryGet<bool>(MOMENT_COIN);
    Ptr<UpsellTargetItem> target = info->TryGet<Ptr<UpsellTargetItem>>(PR_OFFER_ITEM);
    if (const std::string currency = info->TryGet<std::string>(PR_CURRENCY); !info->KeyExists(PR_OFFER_ITEM) && !currency.empty())
        target = New<UpsellTargetItem>(UpsellTargetItem::ItemType::Currency, currency);
    m_levels.clear();
    if (target) {
        m_levels.Add({target, info->TryGet<Callback<>>(PR_ACTION), info->TryGet<Callback<>>(PR_CLOSE_ACTION)});
        InitData();
    }
    constexpr int kOrder = 250, kOrderInBattle = 169;
    if (const Ref<Canvas> canvas = GetComponent<Canvas>())
        canvas->SetSortingOrder(SceneFlowManager::InBattleScene() ? kOrderInBattle : kOrder);
    co_await UIScreen::PushRoutine(info);
}

void ContextualUpsellPopupController_R45::InitData()
{
    listOffersData.clear();
    listExpandedTiles.clear();
    mOffersScrollerController->SetData(List<Ptr<ScrollerDataBase>>());
    mOffersScrollerController->Reset(false);
    if (m_levels.back().target->IsMissing()) return PopulatePopupInfo();
    LKIAPManager& store = *LKIAPManager::Instance();
    store.Init();
    store.onReceivedProductData += Bind(this, &ContextualUpsellPopupController_R45::ReceivedProductDataCallback);
    store.GetAllProductData();
}

// ---- What there is

bool ContextualUpsellPopupController_R45::IsSeen() const
{
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    if (openFromShardPopup()) return bool(As<ShardConversionPopupController>(top));
    if (OpenFromFoundInPopup()) return bool(As<FoundInController_R57>(top));
    return bool(As<ContextualUpsellPopupController_R45>(top));
}

void ContextualUpsellPopupController_R45::ReceivedProductDataCallback(const List<Ptr<ZQXIAPProduct>>& products, const std::string&)
{
    LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &ContextualUpsellPopupController_R45::ReceivedProductDataCallback);
    _productList = products;
    if (IsSeen()) PopulateData(true);
    else m_waitsToBeSeen = true;
}

void ContextualUpsellPopupController_R45::PopulateData(bool needRefreshData)
{
    if (m_levels.empty()) return;
    const Ptr<UpsellTargetItem>& target = m_levels.back().target;
    if (needRefreshData) {
        List<std::string> sought; // what these offers are to bring can't pay for them
        for (const Level& level : m_levels) sought.Add(level.target->itemID);
        listOffersData = OffersManager::GetListOffersInUpsell(*target, !IsNested() && mIncludeAlternativeOffers, sought);
        listOffersData.resize(std::min(listOffersData.size(), size_t(std::max(1, MiscParams::Instance().UpsellOfferLimitedAmount))));
        listExpandedTiles = List<bool>(listOffersData.size());
    }
    scrollerData.clear();
    listOfferTiles.clear();
    for (int i = 0; i < listOffersData.Count(); ++i) {
        const Ptr<OffersData>& offer = listOffersData[size_t(i)];
        Ptr<ActiveOfferInfo> info = ActiveOfferInfo::WithProduct(offer);
        if (!info) info = New<ActiveOfferInfo>(offer); // its package has gone, so it has no price
        const Ptr<ContextualUpsellData> row = scrollerData.emplace_back(New<ContextualUpsellData>());
        row->offerInfo = info;
        row->TargetItem = target;
        row->ParentUpsellPopup = this;
        row->IAPProduct =
            info->storeData
                ? _productList.Find([&](const Ptr<ZQXIAPProduct>& product) { return product->productId == info->storeData->ProductID(); })
                : nullptr;
        row->CellIndex = i;
        row->InExpandViewMode = listExpandedTiles[size_t(i)];
        row->DataPopulateCallback = Bind(this, &ContextualUpsellPopupController_R45::OnDataPopulateCallback);
        PaymentFunnel::SetStepNECLoaded(offer->ID);
    }
    mOffersScrollerController->SetData(scrollerData);
    mOffersScrollerController->Reset(!needRefreshData);
    PopulatePopupInfo();
}

void ContextualUpsellPopupController_R45::OnDataPopulateCallback(
    const Ref<ScrollerTileCellView>&, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& object)
{
    const Ref<ContextualUpsellTile_R45> tile = object->GetComponentBelow<ContextualUpsellTile_R45>(Inactive::Include);
    if (!tile) return;
    tile->Populate(As<ContextualUpsellData>(row), Bind(this, &ContextualUpsellPopupController_R45::OnClickPurchaseProcess));
    if (!listOfferTiles.Contains(tile)) listOfferTiles.Add(tile);
}

void ContextualUpsellPopupController_R45::PopulatePopupInfo()
{
    const bool hasOffers = !listOffersData.empty();
    const Ptr<CurrencyData> currency = m_levels.empty() ? nullptr : m_levels.back().target->currencyData;
    const std::string what = m_levels.empty() ? "" : CurrencyOrToken(m_levels.back().target->itemID).Name();
    if (!IsEmbedded())
        Write(title, hasOffers ? ZQXLocalization::Fill("!!R45_GET_CURRENCY", what) : ZQXLocalization::Get("!!R32_TOKEN_UPSELL_TITLE"));
    for (const Ref<SceneObject>& part : haveOfferObjects) Switch(part, hasOffers);
    for (const Ref<SceneObject>& part : noOfferObjects)
        if (hasOffers || !IsEmbedded()) Switch(part, !hasOffers);
    if (isMomentCoin) Write(notAvailableText, ZQXLocalization::Get("!!R57_GET_MOMENT_COIN_NOT_AVAILABLE"));
    const bool isSmall = listExpandedTiles.Count() == 1 && !listExpandedTiles.front();
    if (IsEmbedded() && !hasOffers) {
        if (shardsSeeking) shardsSeeking->DisplayOfferNotAvailable(true);
        if (foundInController) foundInController->DisplayOfferNotAvailable(true);
        return RefreshContainerView(isSmall);
    }
    const bool comesWithSubscription = !hasOffers && currency && currency->ID.find("QZ") != currency->ID.npos &&
                                       !PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting(true).empty();
    const bool isStoreThere =
        !SceneFlowManager::InBattleScene() && !StoreMain::IsShown(); // not during a match, and no way leads from it to it
    Switch(okButton, !comesWithSubscription && isStoreThere);
    Switch(subsNavigationButton, comesWithSubscription);
    RefreshContainerView(isSmall);
}

void ContextualUpsellPopupController_R45::RefreshContainerView(bool smallView)
{
    constexpr float kSmall = 500, kLarge = 700;
    if (IsEmbedded()) return;
    const float offers = mOffersScrollerController->GetContainerRoot()->GetSizeDelta().y; // a short list leaves no empty room
    if (const Ref<LayoutElement> view = scrollView ? scrollView->GetComponent<LayoutElement>() : nullptr)
        view->SetMinHeight(std::min(smallView ? kSmall : kLarge, offers > 0 ? offers : kLarge));
    Layout::Rebuild(GetObject());
}

void ContextualUpsellPopupController_R45::UpdateExpandView(int index, bool isExpand)
{
    if (index < 0 || index >= listExpandedTiles.Count() || listExpandedTiles[size_t(index)] == isExpand) return;
    listExpandedTiles[size_t(index)] = isExpand;
    PopulateData(false);
}

// The first offer in view in the panel of shards is reported, also one that is scrolled to, once for each.
void ContextualUpsellPopupController_R45::SendAnalyticsWhenOfferVisible(const Ref<RecyclingCell>&)
{
    const List<Ref<SceneObject>> cells = shardsSeeking ? mOffersScrollerController->GetActiveCells() : List<Ref<SceneObject>>();
    const Ref<ContextualUpsellTile_R45> tile =
        cells.empty() ? nullptr : cells.front()->GetComponentBelow<ContextualUpsellTile_R45>(Inactive::Include);
    if (tile && tile->GetCurrentOffer() && shardsSeeking->ShouldSendAnalyticsForThisOffer(tile->GetCurrentOffer()->ID))
        tile->SendAnalyticsForShards_R56(false);
}

// ---- Around it

void ContextualUpsellPopupController_R45::SetOfferID_R56(const std::string& id)
{
    if (shardsSeeking) shardsSeeking->purchaseOfferID = id;
}
void ContextualUpsellPopupController_R45::SetOfferID_R57(const std::string& id)
{
    if (foundInController) foundInController->purchaseOfferID = id;
}

void ContextualUpsellPopupController_R45::OnFocus()
{
    for (const Ref<ContextualUpsellTile_R45>& tile : listOfferTiles)
        if (tile) tile->CheckVisibleParticleEffect();
    if (std::exchange(m_waitsToBeSeen, false)) PopulateData(true);
    if (!IsEmbedded()) UIScreen::OnFocus();
}
void ContextualUpsellPopupController_R45::OnLostFocus()
{
    for (const Ref<ContextualUpsellTile_R45>& tile : listOfferTiles)
        if (tile) tile->CheckVisibleParticleEffect();
    if (!IsEmbedded()) UIScreen::OnLostFocus();
}

void ContextualUpsellPopupController_R45::HideOnPushSubscriptionScreen() { SteppingAside::Hide(rootCanvasGroup); }
void ContextualUpsellPopupController_R45::ShowOnCloseSubscriptionScreen() { SteppingAside::Show(rootCanvasGroup); }

// ---- Leaving

void ContextualUpsellPopupController_R45::Back()
{
    if (IsNested()) {
        return ChangeLevel(Bind(this, [](ContextualUpsellPopupController_R45& self) {
            if (self.IsNested()) self.m_levels.pop_back();
        }));
    }
    PaymentFunnel::ignoreStep = PaymentFunnel::Step::CloseNECPopup;
    UIScreen::Back();
}

void ContextualUpsellPopupController_R45::SendAnalyticsWhenClose() { PaymentFunnel::SetStep(PaymentFunnel::Step::CloseNECPopup); }
void ContextualUpsellPopupController_R45::CloseScreen()
{
    SendAnalyticsWhenClose();
    UIScreen::CloseScreen();
}

void ContextualUpsellPopupController_R45::PopRoutineScreen()
{
    if (!m_levels.empty()) std::exchange(m_levels.front().closeAction, nullptr)();
}
Routine ContextualUpsellPopupController_R45::PopRoutine()
{
    PopRoutineScreen();
    co_await UIScreen::PopRoutine();
}

void ContextualUpsellPopupController_R45::OnDisabled()
{
    if (LKIAPManager::HasInstance())
        LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &ContextualUpsellPopupController_R45::ReceivedProductDataCallback);
}
void ContextualUpsellPopupController_R45::OnDestroyed() { StopListening(); }

void ContextualUpsellPopupController_R45::OpenStore()
{
    UIManager& stack = *UIManager::Instance();
    if (stack.TryGetScreen<StoreStackController>()) return stack.QueuePopToScreen<StoreStackController>();
    const Ptr<UpsellTargetItem> target = m_levels.empty() ? nullptr : m_levels.back().target;
    if (!IsEmbedded()) UIScreen::Back();
    stack.QueuePush("frontEnd_store",
        New<ScreenInfo>(ScreenInfo{{"tab", std::string("Offers")}, {"TargetRewardCurrency", target ? target->itemID : ""}}));
}

void ContextualUpsellPopupController_R45::OnClickFindInSubs() { SubscriptionOfferDetailController_r32::OpenForVault(); }
