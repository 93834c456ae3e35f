#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "store/offers/OfferSectionData.h"
#include "store/screen/StoreRowData.h"
#include "ui/stack/IUITabController.h"

class Canvas;
class Image;
class LeagueStore_r42;
class StoreOfferTileR37;
class StoreScrollerBackground;
class UITabManager;
class UITweenController;
enum class PurchaseResult : int;

// What the store shows: the offers in their sections, and the subscriptions. It outlives its screen on the stack
// (StoreStackController), so that it opens at once. A source file for each topic.
class StoreMain : public Singleton<StoreMain>, public IUITabController {
    COMPONENT(StoreMain, Singleton<StoreMain>)
public:
    ENUM_IN_CLASS(TabType, Offers = 0, Subscription, None)
    using ActiveOffers = ActiveOfferInfo::ActiveOffers;

    // ---- StoreMain.cpp: the screen and its tabs

    static bool IsShown();
    void MenuShowFunc();         // its panel has come
    void OnFocusManually();      // a screen above it has gone
    void SelectTab(TabType tab); // opens the store there
    void SetPendingTab(TabType tab) { m_wantedTab = tab; }
    bool OnClickTab(TabType tab, bool keepOfferScrollerPos, bool refresh);
    void OnClickTab(const std::string& tab);
    void OnClickOffersTab() { OnClickTab(TabType::Offers, true, false); }
    void OnClickSubscriptionTab() { OnClickTab(TabType::Subscription, true, false); }
    void RefreshTab(bool keepOfferScrollerPos);                         // now, or when the store is seen again
    void SetTarget(const std::string& reward, const std::string& cost); // what the player looks for, or wants to spend
    // A free offer that the player has just taken shows it, in a list that holds its tile.
    Routine ShowClaimed(Ref<MultiViewScrollerController> list, Ref<UITweenController> intro);
    void LeaveScreen();
    void SendOfferSeendAndNewOfferClicked();
    void OnPlayerSeenOffer(const Ptr<OffersData>& offer, bool checkParent);
    void OnPlayerClickNewOffer(const std::string& offerID); // reported when the store closes
    bool CanTabBeClicked(int index, bool suppressEvent) override;
    void ForceEnable() { isEnableFuncCalled = true; }

    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnAppPause(bool paused) override;
    void OnDestroyed() override;

    // ---- StoreOffersTab.cpp: its rows

    const List<Ptr<ScrollerDataBase>>& GetScrollerDatas() const;
    Ptr<ActiveOfferInfo> GetActiveOfferInfo(std::string_view id) const { return mOffersInfo.Get(id); }
    // What a holder of offers shows; those of a row within it stand for the row when asked for.
    List<Ptr<ActiveOfferInfo>> GetOfferListOffComboOrNested(const Ptr<ActiveOfferInfo>& holder, bool getOfferInCombo) const;
    OffersData::OptionalTime GetEndDateOfNestedOffer(const Ptr<ActiveOfferInfo>& holder) const; // its own, or that of all in it
    static bool IsSameEndDate(const List<Ptr<ActiveOfferInfo>>& offers);
    void SetOfferSectionSprite(OfferSectionData::SectionColor color, const Ref<Image>& image, bool isHeader) const;
    List<std::string> OfferChildrenIds(const ActiveOfferInfo& holder) const; // of all that it holds, at any depth

    // ---- StorePurchases.cpp: taps and what becomes of them

    void OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& offer);
    static Ref<StoreOfferTileR37> TileIn(const MultiViewScrollerController& list, const ActiveOfferInfo& offer); // if it can be seen now
    Ref<StoreOfferTileR37> TileOf(const ActiveOfferInfo& offer) const { return TileIn(*mOffersScrollerController, offer); }
    // Buys what the player has confirmed, wherever that was.
    static void OfferConfirmModalCallback(bool confirmed, const Ptr<OffersData>& offer);
    static void SidebarOpenOfferModal(const std::string& offerID); // asks before an offer is bought
    void SetRefestNestedScreen(bool needsRefresh);
    // Exchanges currencies by the package of an offer; more cash is offered to who lacks it.
    static void ConfirmPurchaseCoin(bool confirmed, const Ptr<OffersData>& offer);

    // ---- StoreFocus.cpp: ways to one offer

    Routine ScrollToCashOrCoinSection(bool isCash);
    // An offer, a package of one, a bag or a section; a tap on it opens what asks before it is bought.
    Routine ShowInStore(std::string id, bool opens);

    // ---- StoreSubscriptionTab.cpp

    void OnClickSubsTile(const std::string& groupID);
    bool SetSubsGroupIDFromDeepLink(const std::string& groupID); // opens it on its tab; false while another one is loading

    Ref<Canvas> thisCanvas;
    Ref<UITweenController> RootShowTween, RootHideTween;
    Ref<SceneObject> mStoreRoot;
    Ref<MultiViewScrollerController> mOffersScrollerController;
    List<Ref<SceneObject>> mTabsRoot; // by TabType
    Ref<SceneObject> mSubsTileTemplate, mSubsParent, emptyPage, mScrollerBackgroundTemplate;
    Ref<LeagueStore_r42> leagueStore;
    Ref<UITabManager> tabManager;
    List<OfferSectionColorData> mOfferSectionColorDatas;

    bool isEnableFuncCalled = false;
    bool isStartFuncCalled = false;
    bool IsStoreMenuActive() const;
    bool needRefreshOfferTab = false, needRefreshNestedScreen = false;
    Ptr<ActiveOfferInfo> offerClicked; // the last one tapped
    List<std::string> newOffersIDSeen, newOffersIDClicked;
    List<bool> newOffersIDClickedBool;

private:
    Routine Reload();
    Routine LoadTab(TabType tab, bool keepsPosition);
    void OnNewDay();
    void ShowTabMarks();
    void ListenToPurchases(bool listens);

    Routine LoadOffersTab(bool keepsPosition);
    void GatherBags();
    List<std::string> GatherOffers(); // answers the products that they need
    void BuildOfferRows(bool keepsPosition);
    void InitOfferScrollerBackground(); // strips behind the sections
    void ReportLoadedOffers() const;
    bool IsWhatIsSought(const ActiveOfferInfo& offer) const;
    void PopulateRow(const Ref<ScrollerTileCellView>& cell, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& object);

    Routine LoadSubscriptionTab();
    // Asks for the products and waits until they are known, or the player has been told that there are none.
    Routine WaitForProducts(List<std::string> ids);

    void OnPurchaseRequestComplete(PurchaseResult result);
    void OnPurchaseAlternativeOfferCallback(bool success);

    Ptr<ScrollerDataBase> RowOfOffer(const std::string& id) const;
    Ptr<ScrollerDataBase> RowOfSection(const std::string& id) const;
    Routine WaitUntilLoaded();

    List<Ref<StoreScrollerBackground>> mOfferScrollerBGs;
    ActiveOffers mOffersInfo; // all that the offers' tab shows, by id
    TabType mCurrentTab = TabType::None, m_wantedTab = TabType::None;
    RoutineHandle m_loading;
    std::string m_targetReward, m_targetCost, m_wantedGroup;
    bool m_listens = false, m_isShown = false;
};
