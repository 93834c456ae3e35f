#pragma once
#include "analytics/ProposalContext.h"
#include "store/purchase/PackOffer.h"
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class StoreCashTile;
class StoreData;
class StoreTile;
class Text;
class UITweenController;
enum class PurchaseResult : int;

// Offers more hard currency when a price is out of reach: the smallest package that suffices, with one button.
//
//     "type": Type; "amountReq": int; "title", "detail": text; "action", "closeAction": Callback<>; "context": ProposalContext
class StorePackOfferPopup : public UIScreen {
    COMPONENT(StorePackOfferPopup, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_store_pack_popup";
    static constexpr const char *infType = "type", *infAmountReq = "amountReq", *infTitleText = "title", *infDetailText = "detail",
                                *infAction = "action", *infCloseAction = "closeAction", *infContext = "context";
    ENUM_IN_CLASS(Type, Invalid = 0, Cash, Gold)

    // What everybody calls who finds the player short of cash. It opens the popup of offers that hold some.
    static void ShowCashPackOffer(int64_t needed, Callback<> bought, Callback<> closed);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void Back() override;
    void OnGetMoreClick();

    void OnFrame() override;

    static const PackOffer* Choose(const List<PackOffer>& packs, int needed); // none that suffices: null

    // Parts of the template
    Ref<StoreCashTile> cashTile; // unseen: it only carries the purchase
    Ref<Text> titleLabel, descLabel, CashAmount, BuyPrice;
    Ref<Button> getMoreButton;
    Ref<SceneObject> busyRoot, cashGroupObject;
    Ref<Image> CashImage;

private:
    void PrepareType();
    void SetBusy(bool busy);
    void ListenToStore(bool listens);
    void ApplyStoreTile(const PackOffer& pack);
    void ShowPrice();
    void ProcessTile(const Ref<StoreTile>& tile);
    void OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void OnPurchaseComplete(PurchaseResult result);
    void OnRewarded(bool isOwn);
    void OnCredited(const std::string& package, const std::string& offer, const std::string& transaction);
    Routine Complete();
    void Report(ProposalActionType action, const std::string& transaction = {}) const;

    Type mCurType = Type::Invalid;
    int mReqAmount = 0;
    Callback<> mAction, mCloseAction;
    ProposalContext mActionContext{ProposalLocationType::store, ProposalContext::descStore};
    Ptr<StoreData> mStoreData; // the package on offer
    bool m_isCredited = false, m_listens = false;
    RoutineHandle mRout;
};
