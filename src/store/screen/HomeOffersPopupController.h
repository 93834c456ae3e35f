#pragma once
#include "store/offers/OfferConfirmCallback.h"
#include "store/screen/StoreConfirmModals.h"
#include "ui/stack/UIScreen.h"

class RewardTileScript;
class Sprite;

// An offer that greets the player at home, or that follows something that he has done: its best rewards large, the others in a list,
// its price, and how long it stays. Who opened it does the buying.
//
//     "currentOffer": Ptr<SidebarLinkData>; "trigger_point": what has brought it, "manual" for a tap
class HomeOffersPopupController : public UIScreen {
    COMPONENT(HomeOffersPopupController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_offers_home_screen_r53";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    void OnFocus() override;
    void Back() override { OnClickOffersClose(); }
    void Show(OfferConfirmCallback callback, const Ptr<OffersData>& offer, const Ptr<ZQXIAPProduct>& product, bool setInteracted);
    void Show(const StoreConfirmModals::Question& question) { Show(question.callback, question.offer, question.product, false); }
    void Hide();
    void UpdateButtonBuy(); // by what the player has

    void OnClickOffersBuy();
    void OnClickOfferSubscribe();
    void OnClickOffersClose(); // declines
    void OnClickClose();
    void ShakeButtonBuy();
    int GetStoreConfirmModalLayer();

    void OnFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // ---- HomeOffersDisplay.cpp: rewards and prices

    // The most important rewards stand out, as the link says; the others follow in a list, the best first.
    struct Arrangement {
        Ptr<RewardEntry> big, left, right;
        List<Ptr<RewardEntry>> others;
    };
    static Arrangement Arrange(const List<Ptr<RewardEntry>>& rewards, const List<int>& priorities, int layout);

    // Parts of the template
    Ref<SceneObject> ScreenMainRoot, objTime, objButtonBuy, objButtonActiveVip;
    Ref<UITweenController> mTweenShakeBuyBtn;
    Ref<Text> txtTime, txtVipRequirement, mStockLbl, mPrizeLbl, txtNameLayoutSS, txtDescLayoutSS, extraValue, txtDiscount;
    Ref<Image> mPrizeImg, ImgNoEmphasized;
    Ref<SceneObject> objInfor, objExtraValue, objDiscount;
    Ref<RewardTileScript> emphasizedBigItems, emphasizedItemsLeft, emphasizedItemsRight;
    Ref<SceneObject> mItemsContainer, itemTemplate, moreTemplate;
    List<Ref<SceneObject>> vfxOffers; // "FireWork", "Ray", "MultiBurst", "GoldDust"

private:
    StoreConfirmModals::Question DataToReOpenOfferDetailPopup() const { return {callback, offersData, iapProduct}; }
    void Decide(bool confirmed);
    void BuyForMoney();
    void AfterPurchase();
    void TrackPopup(const char* interaction, const char* object) const;
    void ShowTimer();
    void OnPurchaseCredited(const std::string& package, const std::string& offer, const std::string& transaction);

    void SetupPrizeLabel();
    void GetProductInfoCallback(const Ptr<ZQXIAPProduct>& product);
    void UpdateExtraValue();
    void ShowStock();
    void SetupOfferRewards();
    void ShowLarge(const Ref<RewardTileScript>& tile, const Ptr<RewardEntry>& reward, float scale) const;
    void UpdateVfx();

    Ptr<SidebarLinkData> currentOffer;
    Ptr<OffersData> offersData;
    Ptr<ZQXIAPProduct> iapProduct;
    OfferConfirmCallback callback;
    bool confirmModalOpen = false; // and then it holds the flag of which there is one for all offers
    bool isTriggerPoint = false;   // the purchase has brought more offers
    bool m_isAside = false;        // an offer of subscriptions covers it
    Countdown m_countdown;
};
