#pragma once
#include "store/offers/OffersManager.h"
#include "store/screen/StoreRowData.h"
#include "ui/stack/UIScreen.h"

class Text;
enum class PurchaseResult : int;

// Offers what the player lacks at the moment. Whoever opens it says what is sought, and what to do once it has been bought.
// When the currency of an offer is missing, too, the same popup offers that first.
//
//     "Currency": its id, or "OFFER_ITEM": Ptr<UpsellTargetItem>; "Action", "CloseAction": Callback<>;
//     "IncludeAlternative": 1 for offers of the currency that can replace it
class ContextualUpsellPopupController_R45 : public UIScreen {
    COMPONENT(ContextualUpsellPopupController_R45, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_ContextualUpsell_Popup_r45";
    static void Open(std::string_view currencyID, Callback<> action = nullptr, Callback<> closeAction = nullptr);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void CloseScreen() override;
    void Back() override;
    void OpenStore();

    Ref<Text> title, words;
    Ref<MultiViewScrollerController> mOffersScrollerController;
    Ref<SceneObject> emptyPage;

private:
    void ShowOffers();
    void PopulateRow(const Ref<ScrollerTileCellView>& cell, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& object);
    void OnClickPurchaseProcess(const Ptr<ActiveOfferInfo>& offer);
    void OnPurchaseCashComplete(PurchaseResult result);
    void OnPurchaseAltOfferComplete(bool success);
    void OnPurchaseSuccess();
    void ListenToPurchases(bool listens);

    List<Ptr<UpsellTargetItem>> m_sought; // the last one is shown; those before it wait for it
    Callback<> m_action, m_closeAction;
    bool m_includesAlternative = false, m_listens = false;
};
