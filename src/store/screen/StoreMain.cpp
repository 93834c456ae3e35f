/*
 * Runs the store screen from opening to leaving: it switches and refreshes the two tabs and
 * reports which offers were seen or tapped. MenuShowFunc starts Reload, which picks a tab and
 * passes it to OnClickTab; that starts LoadTab, and mCurrentTab takes the new tab only when
 * loading is done. A tab asked for while the store is hidden waits in m_wantedTab, and a refresh
 * that comes while another screen is on top waits in needRefreshOfferTab, both for the next
 * Reload. LeaveScreen resets this state but keeps the lists of seen and tapped offers until they
 * are sent.
 */
#include "store/screen/StoreMain.h"

#include "analytics/PaymentFunnel.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ServerHours.h"
#include "engine/ui/Canvas.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/screen/LeagueStore_r42.h"
#include "store/screen/StoreLoader.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StoreStackController.h"
#include "store/StoreRequests.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(StoreMain)
{
    FIELDS(thisCanvas, RootShowTween, RootHideTween, mStoreRoot, mOffersScrollerController, mTabsRoot, mSubsTileTemplate, mSubsParent,
        tabManager)
    OPTIONAL_FIELDS(leagueStore, mOfferSectionColorDatas, emptyPage, mScrollerBackgroundTemplate)
    OPERATIONS(MenuShowFunc)
    BUTTONS(OnClickOffersTab, OnClickSubscriptionTab)
}

static BadgingSystemManager_R48& Badges() { return *BadgingSystemManager_R48::Instance(); }
static bool IsOnTop() { return bool(As<StoreStackController>(UIManager::Instance()->TopScreen())); }

bool StoreMain::IsShown() { return HasInstance() && Instance()->m_isShown; }
bool StoreMain::IsStoreMenuActive() const { return mStoreRoot && mStoreRoot->IsActiveItself(); }

void StoreMain::OnFirstFrame()
{
    tabManager->SetDataProvider(Ref<StoreMain>(this));
    if (!OffersDataManager::Instance().isCheckedOffer) OffersDataManager::Instance().CheckOffers();
}

void StoreMain::OnEnabled() { Follow(this, ServerHours::onNewDay, &StoreMain::OnNewDay); }

// Offers come back on their weekday, and bags on Mondays.
void StoreMain::OnNewDay()
{
    PlayerInfoScript::Instance()->isPurchasableGrabbagDirty = true;
    if (IsShown()) RefreshTab(/*keepOfferScrollerPos=*/true);
}

void StoreMain::OnAppPause(bool paused)
{
    // A paused app may be ended without coming back, so the report goes out now.
    if (paused) SendOfferSeendAndNewOfferClicked();
}

void StoreMain::OnDestroyed()
{
    SendOfferSeendAndNewOfferClicked();
    ListenToPurchases(false);
}

// ---- Coming and going

void StoreMain::MenuShowFunc()
{
    m_isShown = true;
    StartRoutine(Reload());
}

void StoreMain::OnFocusManually()
{
    if (needRefreshOfferTab) StartRoutine(Reload());
    else if (mCurrentTab == TabType::Offers) ShowTabMarks();
}

Routine StoreMain::Reload()
{
    // Plays the claimed effect first, while the old cells still stand; the tab load that follows
    // may replace them.
    co_await ShowClaimed(mOffersScrollerController, RootShowTween);
    ListenToPurchases(true);
    // The flag is cleared in any case, but counts only if the offers tab was open. Then that tab
    // is reloaded at its old position; otherwise the wanted tab is opened, or Offers if none was
    // asked for.
    const bool isRefresh = std::exchange(needRefreshOfferTab, false) && mCurrentTab == TabType::Offers;
    const TabType tab = isRefresh || m_wantedTab == TabType::None ? TabType::Offers : m_wantedTab;
    m_wantedTab = TabType::None;
    OnClickTab(tab, isRefresh, isRefresh);
}

Routine StoreMain::ShowClaimed(Ref<MultiViewScrollerController> list, Ref<UITweenController> intro)
{
    // Taken out at once, so one claim plays its effect only once.
    const Ptr<ActiveOfferInfo> claimed = std::exchange(offerClicked, nullptr);
    // Only a free offer that has no stock left is celebrated; for the rest Reload goes on without
    // delay.
    if (!claimed || !claimed->offerData || !claimed->IsFreeOffer() || claimed->Stock() > 0) co_return;
    const InputLock::Hold lock;
    co_await Until([intro] { return !intro || !intro->AnyTweenPlaying(); });
    co_await Seconds(0.1f);
    if (const Ref<StoreOfferTileR37> tile = list ? TileIn(*list, *claimed) : nullptr) tile->PlayClaimedEffect();
    co_await Seconds(1);
}

void StoreMain::LeaveScreen()
{
    ListenToPurchases(false);
    StopRoutines();
    Empty(mSubsParent);
    needRefreshOfferTab = m_isShown = false;
    offerClicked = nullptr;
    mCurrentTab = m_wantedTab = TabType::None;
    m_targetReward.clear();
    m_targetCost.clear();
    m_wantedGroup.clear();
}

void StoreMain::SetTarget(const std::string& reward, const std::string& cost)
{
    m_targetReward = reward;
    m_targetCost = cost;
}

// ---- Tabs

void StoreMain::SelectTab(TabType tab)
{
    if (IsShown()) {
        OnClickTab(tab, true, false);
        return;
    }
    // Set before the menu button is pressed, because opening the store leads to Reload, which
    // reads it. If the button refuses, the wish is withdrawn, or it would decide the tab of a
    // later visit.
    m_wantedTab = tab;
    if (!BottomMenuController::Instance()->OnClickButton(MenuType::Store)) m_wantedTab = TabType::None;
}

bool StoreMain::CanTabBeClicked(int index, bool)
{
    // The current tab can be clicked at any time, the other one neither during a load nor while
    // the player is held in the boss lobby.
    return index == int(mCurrentTab) || (!m_loading && !BottomMenuController::IsHeldInBossLobby());
}

void StoreMain::OnClickTab(const std::string& name)
{
    const TabType tab = Parse(name, TabType::None, EnumText::AnyCase);
    if (mCurrentTab != TabType::None && (tab == mCurrentTab || !BottomMenuController::IsHeldInBossLobby())) OnClickTab(tab, true, false);
}

bool StoreMain::OnClickTab(TabType tab, bool keepOfferScrollerPos, bool refresh)
{
    // A plain click is ignored during a load or on the open tab. A refresh passes both tests and
    // breaks off the running load, so that two loads don't fill the screen together. False means
    // that nothing was started.
    if (tab == TabType::None || (!refresh && (m_loading || tab == mCurrentTab))) return false;
    m_loading.Stop();
    m_loading = StartRoutine(LoadTab(tab, keepOfferScrollerPos));
    return true;
}

void StoreMain::RefreshTab(bool keepOfferScrollerPos)
{
    // A refresh asked for during a load is dropped, not put off.
    if (m_loading) return;
    if (!IsOnTop() || !IsShown()) needRefreshOfferTab = true;
    else OnClickTab(mCurrentTab, keepOfferScrollerPos, true);
}

Routine StoreMain::LoadTab(TabType tab, bool keepsPosition)
{
    tabManager->SetDefaultOnTab(int(tab)); // its buttons may be still to come
    tabManager->switchTabButtons(int(tab), true, true);
    for (int i = 0; i < mTabsRoot.Count(); ++i) Switch(mTabsRoot[size_t(i)], i == int(tab));
    BadgingSystemManager_R48& badges = Badges();
    // The deeplink flag is used up by the first load after it, which leaves the marks for new
    // things alone. The mark of the opened tab is cleared below in either case.
    if (const Ref<StoreLoader> loader = StoreLoader::Instance(); !loader || !std::exchange(loader->goStoreFromDeeplink, false)) {
        badges.SetStoreNewSubscriptionState(false, false, true);
        badges.SetStoreNewOfferState(false);
        badges.SetStoreNewFreeOfferState(false);
    }
    badges.SetStoreTabBadgeState(tab == TabType::Offers ? StoreBadgeTab::Offers : StoreBadgeTab::Subscription, false, true);
    badges.DispatchStoreBadgeChangedEvent(0);
    ShowTabMarks();
    if (tab == TabType::Offers) co_await LoadOffersTab(keepsPosition);
    else {
        SendOfferSeendAndNewOfferClicked();
        co_await LoadSubscriptionTab();
    }
    // Set last, since WaitUntilLoaded takes it as the sign that a tab stands.
    mCurrentTab = tab;
}

void StoreMain::ShowTabMarks()
{
    tabManager->SetStackState_R51(int(TabType::Offers), Badges().GetStoreTabBadgeState(StoreBadgeTab::Offers));
    tabManager->SetStackState_R51(int(TabType::Subscription), Badges().GetStoreTabBadgeState(StoreBadgeTab::Subscription));
}

// ---- What the player has seen and tapped is reported when he leaves

void StoreMain::OnPlayerSeenOffer(const Ptr<OffersData>& offer, bool checkParent)
{
    OffersDataManager& table = OffersDataManager::Instance();
    if (!mOffersInfo.Contains(offer->ID)) return;
    if (offer->IsNested) {
        offer->SetPlayerSeen(true);
        table.UpdateOfferSeen(*offer, true);
    }
    if (offer->PlayerSeen() || newOffersIDSeen.Contains(offer->ID) || offer->HoldsOthers()) return;
    // The calls for the children below pass checkParent as false. Otherwise each child would find
    // its parent again and the calls would never end.
    const Ptr<ActiveOfferInfo> parent = checkParent ? mOffersInfo.Get(offer->ParentID) : nullptr;
    if (parent && parent->IsNested()) { // one of them seen, all of them seen
        parent->PlayerSeen_Cache = true;
        // With children A, B and C, seeing B runs this method for all three, B included, and each
        // that is still new is added to the report.
        for (const std::string& id : parent->offerData->OfferList)
            if (const Ptr<OffersData> child = table.GetData(id)) OnPlayerSeenOffer(child, false);
        return;
    }
    offer->SetPlayerSeen(true);
    newOffersIDSeen.Add(offer->ID);
    table.UpdateOfferSeen(*offer, true);
}

void StoreMain::OnPlayerClickNewOffer(const std::string& offerID)
{
    if (newOffersIDClicked.Contains(offerID)) return;
    // The two lists run in parallel and are sent together, so each id needs its entry in both.
    newOffersIDClicked.Add(offerID);
    newOffersIDClickedBool.Add(true);
}

void StoreMain::SendOfferSeendAndNewOfferClicked()
{
    // The lists are emptied as they are handed over, so a pause followed by the screen's end does
    // not report the same offers twice.
    if (!newOffersIDSeen.empty()) Multiplayer::UpdatePlayerSeenOffers(std::exchange(newOffersIDSeen, {}))->Execute();
    if (!newOffersIDClicked.empty())
        Multiplayer::StoreOffersState(std::exchange(newOffersIDClicked, {}), std::exchange(newOffersIDClickedBool, {}))->Execute();
}
