#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "store/offers/OfferConfirmCallback.h"
#include "store/offers/OffersData.h"
#include "ui/text/Countdown.h"

class Button;
class Canvas;
class Image;
class ScreenInfo;
class Text;
class UITweenController;

// Asks before anything of the store is bought: what it brings, what it costs, until when. Who opened it does the buying.
// There is one, above all screens; while it is open, further requests are dropped.
class StoreConfirmModals : public Singleton<StoreConfirmModals> {
    COMPONENT(StoreConfirmModals, Singleton<StoreConfirmModals>)
public:
    // What it takes to show the same question again after a look at the VIP room or the subscriptions.
    struct Question {
        OfferConfirmCallback callback;
        Ptr<OffersData> offer;
        Ptr<ZQXIAPProduct> product;
    };
    static Ref<StoreConfirmModals> Instance(); // made on the first request
    void Show(OfferConfirmCallback callback, const Ptr<OffersData>& offer, const Ptr<ZQXIAPProduct>& product, bool setInteracted = false);
    void Show(const Question& question) { Show(question.callback, question.offer, question.product); }
    // Exchanges one of the game's currencies for another.
    void ShowConversion(const Ptr<StoreData>& package, Callback<bool> callback);
    void Hide();

    void OnClickBuy();
    void OnClickOffersClose(); // and the back key
    void OnClickOfferSubscribe();
    int GetStoreConfirmModalLayer();
    void HideOnPushSubscriptionScreen();
    void ShowOnCloseSubscriptionScreen();

    void OnFrame() override;
    void OnDisabled() override;

    bool confirmModalOpen = false;
    int storeOrder = -1; // position of the offer in the store
    Ref<Canvas> thisCanvas;
    Ref<SceneObject> ScreenMainRoot;
    Ref<UITweenController> ShowPanelTween, HidePanelTween, mTweenShakeBuyBtn;
    Ref<Text> mOfferNameLbl, mOfferDescriptionLbl, mTimerLbl, mVPBonusLbl, mStockLbl, mRequirementLbl, mPriceLbl, mSlashPrizeLbl, mHaveLbl;
    Ref<SceneObject> mTimerParent, mItemsContainer, mItemTemplate;
    Ref<Image> mPrizeImg;
    Ref<Button> mBuyBtn;

private:
    void Open();
    void ShowRewards(const List<Ptr<RewardEntry>>& rewards);
    void ShowOffer();
    void ShowOfferPrice();
    void ShowCost(const Ptr<CurrencyData>& currency, const Ptr<TokenData>& token, int amount);
    void ShowTimer();
    void StampCooldown() const;
    int64_t SecondsLeft() const;
    void Refuse(); // the player lacks a subscription or a level
    void CheckStock();
    void OnInStock();
    void UpdateTriggerPointOffers() const;
    void Report(ProposalActionType action) const;

    Question m_question;
    Ptr<StoreData> m_package; // of a conversion
    Callback<bool> m_converted;
    bool m_checksStock = false;
    Countdown m_countdown;
};

struct StoreConfirmModalEvent {
    static inline Event<> onCloseStoreConfirmPopup;
};
