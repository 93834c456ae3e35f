// StoreMain: the way to one offer, for buttons and links of other screens.
#include "core/InputLock.h"
#include "data/MiscParams.h"
#include "engine/system/Clock.h"
#include "gacha/GrabBagInfo.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StoreRowCombo.h"

Routine StoreMain::WaitUntilLoaded()
{
    constexpr double kLongestWait = 30;
    const double end = Clock::Real() + kLongestWait;
    // Running out of time ends the wait just as loading does, and callers are not told which it
    // was. They have to cope with rows that are not there. mCurrentTab is set at the end of
    // LoadTab, so None means that no tab has been loaded yet.
    co_await Until([this, end] { return (m_isShown && !m_loading && mCurrentTab != TabType::None) || Clock::Real() > end; });
}

Ptr<ScrollerDataBase> StoreMain::RowOfSection(const std::string& id) const
{
    return GetScrollerDatas().Find([&](const Ptr<ScrollerDataBase>& row) {
        const Ptr<StoreRowTitleData> title = As<StoreRowTitleData>(row);
        return title && title->offerSectionData->ID == id;
    });
}

Ptr<ScrollerDataBase> StoreMain::RowOfOffer(const std::string& id) const
{
    const Ptr<ActiveOfferInfo> sought = GetActiveOfferInfo(id);
    // The parent is looked up as well, because a row may hold the parent of the sought offer and
    // not the offer itself.
    const std::string parent = sought && sought->OfferParent() ? sought->OfferParent()->ID : "";
    return GetScrollerDatas().Find([&](const Ptr<ScrollerDataBase>& each) {
        const Ptr<StoreRowData> row = As<StoreRowData>(each);
        if (!row) return false;
        // Matches the row's own offer or one shown in its combo; failing that, the row's offer may
        // be a holder that lists the id or its parent. The first row that fits, from the top, is
        // taken.
        if (row->offerInfo->IsMatch(id) || row->IsFakeComboContainsID(id)) return true;
        const Ptr<OffersData>& holder = row->offerInfo->offerData;
        return holder && holder->HoldsOthers() && (holder->IsOfferListContainsID(id) || holder->IsOfferListContainsID(parent));
    });
}

Ref<StoreOfferTileR37> StoreMain::TileIn(const MultiViewScrollerController& list, const ActiveOfferInfo& offer)
{
    // Only active cells are searched, so an offer whose cell is not among them gives null. Callers
    // that want its tile scroll there first.
    for (const Ref<SceneObject>& cell : list.GetActiveCells()) {
        const Ref<StoreRowCombo> combo = cell->GetComponentBelow<StoreRowCombo>(Inactive::Include);
        const Ref<StoreOfferTileR37> tile =
            combo ? combo->IsMatch(offer.ID()) : cell->GetComponentBelow<StoreOfferTileR37>(Inactive::Include);
        if (tile && tile->offerInfo && tile->offerInfo->IsMatch(offer.ID())) return tile;
    }
    return nullptr;
}

// The list travels there, so that one sees what else lies on the way.
static Routine TravelTo(Ref<MultiViewScrollerController> list, Ptr<ScrollerDataBase> row)
{
    constexpr float kSpeed = 6000; // units a second
    const InputLock::Hold lock;
    const float start = list->GetScrollerPos();
    // Jumps to the row just to learn where it ends up. The loop sets the list back to the start
    // before the first frame is awaited, so the jump itself is not seen.
    list->CenteringCell(row);
    const float end = std::min(list->GetScrollerPos(), std::max(list->myScroller->GetScrollSize(), 0.0f)), way = std::abs(end - start);
    // At 6000 units a second a way of 9000 takes 1.5 seconds. A way of 0 skips the loop, and with
    // it the division by way.
    for (float gone = 0; gone < way; gone += kSpeed * Clock::UnscaledDelta()) {
        list->SetScrollerPos(Lerp(start, end, gone / way));
        co_await NextFrame();
        // The list may have been destroyed while the frame was awaited.
        if (!list) co_return;
    }
    // The last step in the loop falls short of the end, so the exact position is set here.
    list->SetScrollerPos(end);
}

// The section that sells cash, or coins.
Routine StoreMain::ScrollToCashOrCoinSection(bool isCash)
{
    co_await WaitUntilLoaded();
    const MiscParams& tunables = MiscParams::Instance();
    // The first offer in the tunables that is known and whose section has a title row decides; the
    // others are passed over.
    for (const std::string& id : isCash ? tunables.CashOffers : tunables.CoinOffers) {
        const Ptr<OffersData> offer = OffersDataManager::Instance().GetData(id);
        const Ptr<ScrollerDataBase> title = offer ? RowOfSection(offer->OfferSectionID) : nullptr;
        if (!title) continue;
        co_await TravelTo(mOffersScrollerController, title);
        co_return;
    }
}

Routine StoreMain::ShowInStore(std::string id, bool opens)
{
    co_await WaitUntilLoaded();
    for (const auto& [key, offer] : mOffersInfo)
        if (offer->storeData && offer->storeData->ID == id) id = key; // a package stands for the offer that sells it
    // An id is tried as a section first, and as an offer only if no section bears it.
    const Ptr<ScrollerDataBase> section = RowOfSection(id), row = section ? section : RowOfOffer(id);
    if (!row) co_return;
    co_await TravelTo(mOffersScrollerController, row);
    // A section has nothing to open, so the way ends at its title.
    if (section || !opens) co_return;
    co_await Seconds(0.05f); // until its cell stands
    const Ptr<ActiveOfferInfo> offer = GetActiveOfferInfo(id);
    if (offer && offer->offerData && offer->offerData->IsCashOffer) { // a tap on its tile pays at once
        SidebarOpenOfferModal(id);
        co_return;
    }
    const Ref<StoreOfferTileR37> tile = offer ? TileOf(*offer) : nullptr;
    if (tile) tile->OnClickOffer();
}
