#include "gacha/GrabBagManager.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Log.h"
#include "gacha/GachaRequests.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagEvents.h"
#include "gacha/GrabBagMessages.h"
#include "gacha/GrabBagPoolData.h"
#include "items/CurrencyData.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "tutorial/TutorialController.h"

static constexpr double kTablePollSeconds = 0.3;

DESCRIBE(GrabBagManager)
{
    SCENE("FrontEndScene");
    HOLDS(purchaseableGrabBags, tokenGrabBags, cachedTokenGrabBags)
}

void GrabBagManager::OnFirstFrame() { StartRoutine(WaitForTables()); }

Routine GrabBagManager::WaitForTables()
{
    while (!SpindleStartUpScene::IsBlueprintsLoaded()) co_await Seconds(kTablePollSeconds);
    while (!GrabBagDataManager::Instance().IsLoaded() || !GrabBagPoolDataManager::Instance().IsLoaded())
        co_await Seconds(kTablePollSeconds);
    ICMultiplayerEvent::onProcessGrabBagPurchasable += Bind(this, &GrabBagManager::OnRequestBagsComplete);
    ICMultiplayerEvent::onProcessGrabBagOpen += Bind(this, &GrabBagManager::OnRequestBagOpenComplete);
    isInit = true;
}

void GrabBagManager::OnDestroyed()
{
    ICMultiplayerEvent::onProcessGrabBagPurchasable -= Bind(this, &GrabBagManager::OnRequestBagsComplete);
    ICMultiplayerEvent::onProcessGrabBagOpen -= Bind(this, &GrabBagManager::OnRequestBagOpenComplete);
    Singleton::OnDestroyed();
}

Routine GrabBagManager::WaitForInit()
{
    if (isInit) co_return;
    const ICWaitIndicator::Hold ring;
    co_await Until([this] { return isInit; });
}

// Keeps the player waiting until the request has been answered or is lost.
static Routine SendAndWait(ICMPMessageType answer, Function<Ptr<TFServerOp>, MessageCallback> build)
{
    const Ptr<bool> hasEnded = New<bool>(false);
    const Ptr<TFServerOp> request = build([hasEnded](bool, const Value&) { *hasEnded = true; });
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(answer, request);
    co_await Until([&] { return *hasEnded && !ICMultiplayer::IsBlockedBy(*request); });
}

// ---- What is on offer

void GrabBagManager::RequestPurchasableBags(RequestBagsFilter filter, Done done, bool isStore)
{
    StartRoutine(AskForBags(filter, std::move(done), isStore));
}

Routine GrabBagManager::AskForBags(RequestBagsFilter filter, Done done, bool isStore)
{
    if (IsRefreshDue()) {
        co_await WaitForInit();
        while (ICMultiplayer::IsBlocked()) co_await NextFrame();
        if (!TutorialController::IsFTUEComplete()) co_return;
    }
    // Only now: the reply that was awaited above may belong to somebody who asked for other bags.
    mCurFilter = filter;
    mIsStore = isStore;
    if (!IsRefreshDue()) {
        OfferCachedBags();
        done(true);
        co_return;
    }
    const int listsBefore = m_listsReceived;
    co_await SendAndWait(ICMPMessageType::GRABBAG_PURCHASABLE, Multiplayer::AllGrabBagPurchasable);
    const bool hasCome = m_listsReceived != listsBefore;
    if (hasCome && (mCurFilter != filter || mIsStore != isStore)) co_await AskForBags(filter, done, isStore); // somebody came between
    else done(hasCome);
}

bool GrabBagManager::IsRefreshDue() const
{
    return PlayerInfoScript::Instance()->isPurchasableGrabbagDirty ||
           lastGetTokenBags.AddSeconds(MiscParams::Instance().GetTokenBagsInterval) <= TFUtils::ServerTimeUtc();
}

void GrabBagManager::OfferCachedBags()
{
    purchaseableGrabBags.clear();
    tokenGrabBags.clear();
    if (const Bags* cached = GetGrabbagFromBagsCache(mCurFilter))
        for (const auto& [id, bag] : *cached) Offer(bag);
}

void GrabBagManager::Offer(const Ptr<GrabBag>& bag)
{
    const GrabBagData& row = *bag->Data;
    if (bag->Stock < 1 || row.IsExpire() || (mIsStore && !row.ShowInStore)) return;
    if (!purchaseableGrabBags.Contains(row.ID)) purchaseableGrabBags.Add(row.ID, bag);
    if (const Ptr<CurrencyData> token = bag->useToken ? row.Curency() : nullptr) tokenGrabBags.Make(token->ID).Add(bag);
}

void GrabBagManager::OnRequestBagsComplete(const List<Ptr<GrabBagPurchasableData>>& offers)
{
    m_listsReceived++;
    PlayerInfoScript::Instance()->isPurchasableGrabbagDirty = false;
    purchaseableGrabBags.clear();
    tokenGrabBags.clear();
    cachedTokenGrabBags.clear();
    lastGetTokenBags = TFUtils::ServerTimeUtc();
    for (const Ptr<GrabBagPurchasableData>& offer : offers) {
        const RequestBagsFilter kind = offer->isToken ? RequestBagsFilter::Token : RequestBagsFilter::Currency;
        Bags& cached = cachedTokenGrabBags.Make(kind);
        const Ptr<GrabBag> bag = New<GrabBag>();
        bag->Populate(*offer);
        if (!bag->Data) {
            LogWarning("The server offers a grab bag that the table lacks: " + offer->bagID);
            continue;
        }
        cached.Set(bag->Data->ID, bag);
        if (kind == mCurFilter) Offer(bag);
    }
}

List<Ptr<GrabBagData>> GrabBagManager::GetCurrentGrabBagsLocal()
{
    List<Ptr<GrabBagData>> rows = GrabBagDataManager::Instance().GetDatabase();
    rows.RemoveIf([](const Ptr<GrabBagData>& row) { return !row->ShowInStore || !row->IsCurrent(); });
    return rows;
}

Ptr<GrabBagData> GrabBagManager::GetFirstGrabBagInfoByTokenID(std::string_view currencyID)
{
    return GrabBagDataManager::Instance().Find([&](const GrabBagData& row) { return row.IsPaidWith(currencyID) && row.IsCurrent(); });
}

void GrabBagManager::InitiateTest()
{
    purchaseableGrabBags.clear();
    tokenGrabBags.clear();
    for (const Ptr<GrabBagData>& row : GetCurrentGrabBagsLocal())
        purchaseableGrabBags.Set(row->ID, New<GrabBag>(row, /*paidWithToken*/ false));
}

// ---- Opening

void GrabBagManager::RequestGrabBagBuyOpen(Opening opening, Done done)
{
    OpenCount = opening.count;
    StartRoutine(BuyOpen(std::move(opening), std::move(done)));
}

Routine GrabBagManager::BuyOpen(Opening opening, Done done)
{
    co_await WaitForInit();
    const Ptr<GrabBagData> row = GrabBagDataManager::Instance().GetData(opening.bagID);
    if (!row) {
        LogWarning("There is no grab bag '" + opening.bagID + "' to open.");
        done(false);
        co_return;
    }
    const Ptr<CurrencyData> currency = row->Curency();
    const bool usesToken = opening.isCashContract || (currency && currency->CurrencyCategory == CurrencyCategoryEnum::BagToken);
    const int openingsBefore = m_openingsReceived;
    co_await SendAndWait(ICMPMessageType::GRABBAG_OPEN, [&](MessageCallback callback) {
        return Multiplayer::GrabBagOpen(opening.bagID, usesToken, opening.count, opening.isBuy, std::move(callback));
    });
    done(m_openingsReceived != openingsBefore);
}

void GrabBagManager::OnRequestBagOpenComplete(const List<Ptr<GrabBagOpenData>>& items, const Ptr<LKAnalyticsTransaction>&)
{
    m_openingsReceived++;
    if (!items.empty()) UpdateGrabBag(items.front()->bagID, items.front()->remainingStock);
}

void GrabBagManager::UpdateGrabBag(std::string_view bagID, int remainingStock)
{
    for (const auto& [kind, cached] : cachedTokenGrabBags) {
        if (!cached.Contains(bagID)) continue;
        cached[bagID]->SetStock(remainingStock);
        break;
    }
    const Ptr<GrabBag> offered = purchaseableGrabBags.Get(bagID);
    if (!offered) return;
    offered->SetStock(remainingStock);
    if (offered->Stock < 1) purchaseableGrabBags.Remove(bagID);
}
