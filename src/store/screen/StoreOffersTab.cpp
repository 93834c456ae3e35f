// StoreMain: the tab of offers.
#include "analytics/LKAdsManager.h"
#include "analytics/PaymentFunnel.h"
#include "app/assets/HoldCount.h"
#include "app/profile/SCSManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/LeagueStore_r42.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StoreRowCombo.h"
#include "store/screen/StoreRowTitle.h"
#include "store/screen/StoreScrollerBackground.h"
#include "store/tiles/StoreAdTiles.h"
#include "ui/TemplateParts.h"

static constexpr double kLongestWait = 30; // seconds

// Waits for an answer, but not for ever.
template <class F>
static Routine Ask(F ask)
{
    const Ptr<bool> isAnswered = New<bool>(false);
    const double end = Clock::Real() + kLongestWait;
    ask([isAnswered] { *isAnswered = true; });
    co_await Until([isAnswered, end] { return *isAnswered || Clock::Real() > end; });
}

Routine StoreMain::LoadOffersTab(bool keepsPosition)
{
    if (leagueStore) leagueStore->Populate();
    PaymentFunnel::SetStep(PaymentFunnel::Step::EnterStore);
    if (const Ref<SCSManager> segments = SCSManager::Instance();
        segments && (segments->NeedToGetNewSCSData || segments->RequestGetSCSTime == 0 ||
                        Clock::Real() - segments->RequestGetSCSTime > GameConstants::MAX_TIME_TO_GET_SCS_DATA))
        co_await Ask([](Callback<> done) { SCSManager::UpdateSegmenDataImmediately([done](bool, const Value&) { done(); }); });
    co_await Ask([](Callback<> done) {
        GrabBagManager::Instance()->RequestPurchasableBags(GrabBagManager::RequestBagsFilter::Currency, [done](bool) { done(); }, true);
    });
    mOffersInfo.clear();
    GatherBags();
    co_await WaitForProducts(GatherOffers());
    for (const auto& [id, offer] : mOffersInfo)
        if (offer->storeData) offer->product = LKIAPManager::GetProductDetail(offer->storeData->ProductID());
    // Without a product there is neither a price nor a way to buy.
    mOffersInfo.RemoveIf([](const std::string&, const Ptr<ActiveOfferInfo>& offer) {
        return offer->storeData && !offer->storeData->ProductID().empty() && !offer->product;
    });
    BuildOfferRows(keepsPosition);
}

// Also when the routine that waits is stopped.
class ProductsListener {
public:
    explicit ProductsListener(const Ptr<bool>& isAnswered)
        : m_listener([isAnswered](const LKIAPManager::Products&, const std::string&) { *isAnswered = true; })
    {
        LKIAPManager::Instance()->onReceivedProductData += m_listener;
    }
    ProductsListener(const ProductsListener&) = delete;
    ~ProductsListener()
    {
        if (LKIAPManager::HasInstance()) LKIAPManager::Instance()->onReceivedProductData -= m_listener;
    }

private:
    Callback<const LKIAPManager::Products&, const std::string&> m_listener;
};

Routine StoreMain::WaitForProducts(List<std::string> ids)
{
    const Ptr<bool> isAnswered = New<bool>(false);
    const double end = Clock::Real() + kLongestWait;
    const ProductsListener listener(isAnswered);
    const bool isOpen = LKIAPManager::Instance()->GetAllProductData(std::move(ids));
    co_await Until([isAnswered, end] { return *isAnswered || Clock::Real() > end; });
    if (!isOpen) OfferRequirement::TellThereAreNoProducts();
}

// ---- What there is

void StoreMain::GatherBags()
{
    const GrabBagManager::Bags* const bags =
        GrabBagManager::Instance()->GetGrabbagFromBagsCache(GrabBagManager::RequestBagsFilter::Currency);
    if (!bags) return;
    for (const auto& [id, bag] : *bags) {
        if (!bag->Data || !bag->Data->ShowInStore) continue;
        const Ptr<ActiveOfferInfo> offer = New<ActiveOfferInfo>(GrabBagInfo::OfAvailable(bag));
        if (offer->IsActive()) mOffersInfo.Set(bag->Data->ID, offer);
    }
}

List<std::string> StoreMain::GatherOffers()
{
    List<std::string> products;
    const Ref<SpindleSessionManager> session = SpindleSessionManager::Instance();
    if (!session || !session->SCSUserAttributes) return products;
    for (const Ptr<OffersData>& offer : OffersDataManager::Instance().GetOfferList(session->SCSUserAttributes->OfferIDs, true)) {
        if (mOffersInfo.Contains(offer->ID)) continue;
        const bool isAlways = offer->IsCashOffer || offer->IsCoinOffer;
        if (!isAlways && !offer->ParentID.empty()) {
            const bool hasStarted =
                offer->HoldsOthers() ? offer->IsAnyChildStart(&mOffersInfo) : offer->IsPersistent() || offer->IsOfferStart(true);
            if (!hasStarted) continue;
        }
        const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
        if (package && !products.Contains(package->ProductID())) products.Add(package->ProductID());
        mOffersInfo.Set(offer->ID, New<ActiveOfferInfo>(offer, package));
    }
    return products;
}

// ---- Its rows

static bool ArePaidAdvertsThere()
{
    return SCSUserAttributes::IsAdvertPlacementActive(LKAdsPlacementType::Store) && LKAdsManager::HasInstance() &&
           (LKAdsManager::Instance()->isVideoLoaded() || LKAdsManager::Instance()->isOfferLoaded());
}

void StoreMain::BuildOfferRows(bool keepsPosition)
{
    List<Ptr<ScrollerDataBase>> rows;
    Ptr<ScrollerDataBase> sought;
    int offered = 0;
    for (const Ptr<OfferSectionData>& section : OfferSectionDataManager::Instance().GetDatabase()) {
        if (!section->IsActive()) continue;
        List<Ptr<ActiveOfferInfo>> offers;
        const auto add = [&](std::string_view id) {
            const Ptr<ActiveOfferInfo> offer = mOffersInfo.Get(id);
            if (offer && !offer->IsInComboOrNested() && offer->IsActive(&mOffersInfo)) offers.Add(offer);
        };
        for (const Ptr<OffersData>& offer : section->OfferDataList) add(offer->ID);
        for (const std::string& bag : section->PurchaseableBagIDs) add(bag);
        if (offers.empty()) continue;
        StableSort(offers, [](const Ptr<ActiveOfferInfo>& a, const Ptr<ActiveOfferInfo>& b) { return a->weight > b->weight; });

        const Ptr<ScrollerDataBase> title = New<StoreRowTitleData>(section);
        if (!sought && offers.Any([this](const Ptr<ActiveOfferInfo>& offer) { return IsWhatIsSought(*offer); })) sought = title;
        rows.Add(title);
        for (const Ptr<StoreRowData>& row : StoreRowData::Combine(offers)) {
            row->SetAnalyticIndex(offered++);
            rows.Add(row);
        }
        if (section->ID == MiscParams::Instance().VideoAdsSectionID && ArePaidAdvertsThere()) rows.Add(New<StoreRowVideoOfferData>());
        rows.Add(New<StoreRowLastSectionData>());
    }
    for (const Ptr<ScrollerDataBase>& row : rows) row->DataPopulateCallback = Bind(this, &StoreMain::PopulateRow);
    Switch(emptyPage, rows.empty());
    mOffersScrollerController->SetData(rows);
    mOffersScrollerController->Reset(keepsPosition);
    if (sought) mOffersScrollerController->CenteringCell(sought);
    InitOfferScrollerBackground();
    ReportLoadedOffers();
}

// The list makes its cells again and again, but the strips stay: they stand behind them.
void StoreMain::InitOfferScrollerBackground()
{
    constexpr float kBelowTitle = 55;
    if (!mScrollerBackgroundTemplate) return;
    const List<Ptr<ScrollerDataBase>>& rows = GetScrollerDatas();
    const RecyclingList& list = *mOffersScrollerController->myScroller;
    const float end = std::max(list.GetScrollSize(), 0.0f) + list.GetViewSize();
    Ref<StoreScrollerBackground> last;
    float start = 0;
    OfferSectionData::SectionColor color{};
    int used = 0;
    for (int i = 0; i < rows.Count(); ++i) {
        const Ptr<StoreRowTitleData> title = As<StoreRowTitleData>(rows[size_t(i)]);
        if (!title) continue;
        const float position = list.GetPositionOf(i);
        if (last) last->Populate(start, position, color);
        if (used == mOfferScrollerBGs.Count())
            mOfferScrollerBGs.Add(
                Instantiate(mScrollerBackgroundTemplate, Ref<SceneObject>(&mOffersScrollerController->GetContainerRoot()->GetObject()))
                    ->GetComponentBelow<StoreScrollerBackground>(Inactive::Include));
        last = mOfferScrollerBGs[size_t(used++)];
        last->GetObject().SetAsFirstSibling(); // before whatever the list puts there
        start = position + kBelowTitle;
        color = title->offerSectionData->BackgroundColor;
    }
    if (last) last->Populate(start, end, color);
    for (int i = 0; i < mOfferScrollerBGs.Count(); ++i) Switch(mOfferScrollerBGs[size_t(i)], i < used);
}

List<std::string> StoreMain::OfferChildrenIds(const ActiveOfferInfo& holder) const
{
    static int s_depth = 0; // the server's lists could lead back to themselves
    if (!holder.offerData) return {};
    if (!holder.offerData->HoldsOthers() || s_depth >= 8) return {holder.ID()};
    const HoldCount deeper(s_depth);
    List<std::string> ids;
    for (const std::string& id : holder.offerData->OfferList)
        if (const Ptr<ActiveOfferInfo> child = GetActiveOfferInfo(id)) ids.AddAll(OfferChildrenIds(*child));
    return ids;
}

void StoreMain::ReportLoadedOffers() const
{
    List<std::string> ids;
    for (const Ptr<ScrollerDataBase>& row : GetScrollerDatas()) {
        const Ptr<StoreRowData> offer = As<StoreRowData>(row);
        if (!offer) continue;
        if (offer->offersInfoForFakeCombo.empty()) ids.AddAll(OfferChildrenIds(*offer->offerInfo));
        for (const Ptr<ActiveOfferInfo>& member : offer->offersInfoForFakeCombo) ids.AddAll(OfferChildrenIds(*member));
    }
    PaymentFunnel::SetStepStoreLoaded(JoinTexts(ids, ";"));
}

bool StoreMain::IsWhatIsSought(const ActiveOfferInfo& offer) const
{
    const Ptr<OffersData>& data = offer.offerData;
    if (!m_targetReward.empty()) {
        const auto gives = [this](const Ptr<RewardEntry>& bonus) {
            return bonus->ItemRewarded && bonus->ItemRewarded->GetItemID() == m_targetReward;
        };
        const Ptr<StoreData>& package = offer.storeData;
        return data &&
               (data->bonuses.Any(gives) || (package && package->CurrencyCountTo >= 1 && package->CurrencyConvertTo == m_targetReward));
    }
    if (m_targetCost.empty()) return false;
    return data ? data->AlternativeCostID == m_targetCost : offer.bagInfo->data()->IsPaidWith(m_targetCost);
}

void StoreMain::PopulateRow(const Ref<ScrollerTileCellView>&, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& object)
{
    const StoreOfferCallback process = Bind(this, &StoreMain::OnClickOfferTileCallback);
    if (const Ptr<StoreRowTitleData> title = As<StoreRowTitleData>(row)) {
        object->GetComponentBelow<StoreRowTitle>(Inactive::Include)->Populate(title->offerSectionData);
    } else if (const Ptr<StoreRowData> offer = As<StoreRowData>(row)) {
        if (const Ref<StoreRowCombo> combo = object->GetComponentBelow<StoreRowCombo>(Inactive::Include))
            combo->Populate(offer, process, {.fillsEmpty = true});
        else object->GetComponentBelow<StoreOfferTileR37>(Inactive::Include)->Populate(offer, process, {});
    } else if (As<StoreRowVideoOfferData>(row)) {
        for (const Ref<StoreAdTile>& tile : object->GetComponentsBelow<StoreAdTile>(Inactive::Include)) {
            tile->GetObject().SetActive(!As<StoreCompleteOfferTile>(tile) || LKAdsManager::Instance()->isOfferLoaded());
            tile->Setup(nullptr, 0);
        }
    }
}

const List<Ptr<ScrollerDataBase>>& StoreMain::GetScrollerDatas() const { return mOffersScrollerController->GetData(); }

void StoreMain::SetOfferSectionSprite(OfferSectionData::SectionColor color, const Ref<Image>& image, bool isHeader) const
{
    const auto found = std::ranges::find(mOfferSectionColorDatas, color, &OfferSectionColorData::ColorType);
    const bool isKnown = found != mOfferSectionColorDatas.end();
    Switch(image, isKnown);
    if (image && isKnown) image->SetSprite(isHeader ? found->HeaderSprite : found->BackgroundSprite);
}

// ---- Offers within others

List<Ptr<ActiveOfferInfo>> StoreMain::GetOfferListOffComboOrNested(const Ptr<ActiveOfferInfo>& holder, bool getOfferInCombo) const
{
    List<Ptr<ActiveOfferInfo>> children;
    if (!holder->offerData) return children;
    for (const std::string& id : holder->offerData->OfferList) {
        const Ptr<ActiveOfferInfo> child = GetActiveOfferInfo(id);
        if (!child) continue;
        if (!getOfferInCombo || child->CombinType != CombinationType::Combo) {
            children.Add(child);
            continue;
        }
        for (const Ptr<ActiveOfferInfo>& inner : GetOfferListOffComboOrNested(child, false))
            if (inner->CombinType != CombinationType::Combo) children.Add(inner);
    }
    return children;
}

OffersData::OptionalTime StoreMain::GetEndDateOfNestedOffer(const Ptr<ActiveOfferInfo>& holder) const
{
    if (holder->offerData && holder->offerData->EndDate) return holder->offerData->EndDate;
    const List<Ptr<ActiveOfferInfo>> children = GetOfferListOffComboOrNested(holder, true);
    return !children.empty() && IsSameEndDate(children) ? children.front()->EndDate() : std::nullopt;
}

bool StoreMain::IsSameEndDate(const List<Ptr<ActiveOfferInfo>>& offers)
{
    return !offers.Any([&](const Ptr<ActiveOfferInfo>& offer) { return offer->EndDate() != offers.front()->EndDate(); });
}
