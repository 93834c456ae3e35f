#pragma once
#include "store/screen/upsell/ContextualUpsellData.h"
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "ui/stack/UIScreen.h"

class CanvasGroup;
class ContextualUpsellTile_R45;
class FoundInController_R57;
class ScrollView;
class ShardsSeekingController_R56;
class Text;
enum class PurchaseResult : int;

// Offers what the player lacks at the moment. Whoever opens it says what is sought, and what to do once it has been bought.
// When the currency of an offer is missing, too, the same popup offers that first.
//
// Two popups have it inside themselves: they call Setup, run its PushRoutine with themselves among the parameters, and pass on
// what happens to them.
class ContextualUpsellPopupController_R45 : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(ContextualUpsellPopupController_R45, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_ContextualUpsell_Popup_r45";
    static constexpr char PR_CURRENCY[] = "Currency";                       // its id
    static constexpr char PR_OFFER_ITEM[] = "OFFER_ITEM";                   // Ptr<UpsellTargetItem>, in place of a currency
    static constexpr char PR_ACTION[] = "Action";                           // Callback<>, after a purchase outside battles
    static constexpr char PR_CLOSE_ACTION[] = "CloseAction";                // Callback<>
    static constexpr char PR_INCLUDED_ALTERNATIVE[] = "IncludeAlternative"; // 1: offers of the currency that can replace it, too
    static constexpr char OPEN_POPUP_KEY[] = "OPEN_POPUP_KEY";              // Ref<ShardsSeekingController_R56>, around it
    static constexpr char OPEN_FOUD_IN_KEY[] = "OPEN_FOUD_IN_KEY";          // Ref<FoundInController_R57>, around it
    static constexpr char MOMENT_COIN[] = "moment_coin";                    // true: the currency is that of a moment poster

    static void Open(std::string_view currencyID, Callback<> action = nullptr, Callback<> closeAction = nullptr);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void PopRoutineScreen();
    void CloseScreen() override;
    void SendAnalyticsWhenClose();
    void Back() override;
    void OnFocus() override;
    void OnLostFocus() override;
    void OnCreated() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void HideOnPushSubscriptionScreen() override;
    void ShowOnCloseSubscriptionScreen() override;

    void PopulateData(bool needRefreshData); // the rows; false: of the same offers
    void UpdateExpandView(int index, bool isExpand);
    void OpenStore();
    void OnClickFindInSubs();
    void SetOfferID_R56(const std::string& id); // of the offer that is bought, for the popup around it
    void SetOfferID_R57(const std::string& id);
    bool openFromShardPopup() const { return bool(shardsSeeking); }
    bool OpenFromFoundInPopup() const { return bool(foundInController); }

    // ---- ContextualUpsellPurchases.cpp
    void OnClickPurchaseProcess(const Ptr<ActiveOfferInfo>& offer);

    // Parts of the template
    Ref<MultiViewScrollerController> mOffersScrollerController;
    Ref<ScrollView> scrollView;
    Ref<CanvasGroup> rootCanvasGroup;
    Ref<Text> title, notAvailableText;
    Ref<SceneObject> okButton, subsNavigationButton;
    List<Ref<SceneObject>> haveOfferObjects, noOfferObjects;

private:
    // What is sought, and what comes after it. Whoever lacks the price of an offer seeks that first, one level further in.
    struct Level {
        Ptr<UpsellTargetItem> target;
        Callback<> purchaseAction, closeAction;
    };
    bool IsEmbedded() const { return openFromShardPopup() || OpenFromFoundInPopup(); }
    bool IsNested() const { return m_levels.Count() > 1; }
    bool IsSeen() const; // it, or the popup around it, is on top
    void InitData();
    void ReceivedProductDataCallback(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void OnDataPopulateCallback(const Ref<ScrollerTileCellView>& cell, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& object);
    void PopulatePopupInfo();
    void RefreshContainerView(bool smallView);
    void SendAnalyticsWhenOfferVisible(const Ref<RecyclingCell>& changed);
    void ChangeLevel(Callback<> change);

    void OfferConfirmOfferModalCallback(const Ptr<ActiveOfferInfo>& offerInfo);
    void ProcessNotEnoughCurrencyToAnPurchaseOffer(const OffersData& offer);
    void OnPurchaseCashComplete(PurchaseResult result);
    void OnPurchaseAltOfferComplete(bool success);
    void OnPurchaseSuccess();
    void StopListening();

    List<Level> m_levels;
    bool mIncludeAlternativeOffers = false, isMomentCoin = false;
    Ref<ShardsSeekingController_R56> shardsSeeking;
    Ref<FoundInController_R57> foundInController;
    OffersManager::Offers listOffersData;
    List<Ptr<ContextualUpsellData>> scrollerData;
    List<Ref<ContextualUpsellTile_R45>> listOfferTiles;
    List<bool> listExpandedTiles;
    List<Ptr<ZQXIAPProduct>> _productList;
    bool m_waitsToBeSeen = false; // the products came while another screen was on top
};
