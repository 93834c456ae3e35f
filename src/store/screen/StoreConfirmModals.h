#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "store/offers/OfferConfirmCallback.h"
#include "store/offers/OffersData.h"
#include "ui/text/Countdown.h"

class Button;
class Canvas;
class Image;
class SubscriptionMarks;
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
        int order = -1; // of its row in the store, when it was tapped there
    };
    static Ref<StoreConfirmModals> Instance(); // made on the first request
    void Show(OfferConfirmCallback callback, const Ptr<OffersData>& offer, const Ptr<ZQXIAPProduct>& product, bool setInteracted = false);
    void Show(const Question& question, bool setInteracted = false);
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
    void OnEnabled() override;
    void OnDisabled() override;

    bool confirmModalOpen = false;
    int storeOrder = -1; // of the offer's row in the store; -1 for one from elsewhere

    // ---- StoreConfirmPanels.cpp: what it says about an offer

    // The first rewards are larger when they shall stand out. How large each is, in rows.
    static List<List<float>> ArrangeRewards(int rewards, int highlights, int gifts);
    std::string GetVipPointBonusText() const;
    void OnClickVipPointBonus();
    void OnClickCurrentCurrenyParent();
    void SetCurrencyConversionDescriptionText(const StoreData& package);

    // Parts of the template
    Ref<Canvas> thisCanvas;
    Ref<SceneObject> ScreenMainRoot, mItemsContainer, mItemTemplate, mRowTemplate;
    Ref<UITweenController> ShowPanelTween, HidePanelTween, mTweenShakeBuyBtn;
    Ref<Text> mOfferNameLbl, mOfferDescriptionLbl, mTimerLbl, mVPBonusLbl, mStockLbl, mRequirementLbl, mIngamePrizeLbl, mInAppPrizeLbl,
        mSlashPrizeLbl, mCurrencyPlayerHasLbl, mBestValueLbl;
    Ref<SceneObject> mTimerParent, mVPBonusParent, mDiscountParent, mRequirementParent, mVipRequireParent, mCurrentCurrencyParent,
        mBestValueTagParent, mSubscribeBtn;
    Ref<SubscriptionMarks> subsReqGroup;
    Ref<Image> mPrizeImg, mCurrentCurrencyImg, mVipLevelRequireImg, mBackgroundBuyBtn, mBestValueImg;
    Ref<Button> mBuyBtn;
    Color mGreenColor, mGreyColor, mGoldColor, mTagBestColor, mTagFastColor;

private:
    void Open();
    void SetupOffer();
    void SetupReward(int highlights, const List<Ptr<RewardEntry>>& rewards, const List<Ptr<RewardEntry>>& gifts);
    void SetupDescLabel(const std::string& text);
    void SetupVipPointsBonus();
    void SetupRequirement();
    void SetupPrizeLabel();
    void SetupOfferBestTag();
    void SetupStock();
    void GetProductInfoCallback(const Ptr<ZQXIAPProduct>& product);
    void ShowCost(const std::string& id, int amount);
    void ShowTimer();
    void ShakeButtonBuy();
    void OnInStock(const Question& question);
    void OnPurchaseCredited(const std::string& package, const std::string& offer, const std::string& transaction);

    Question m_question;
    Ptr<StoreData> mStoreData; // the offer's package, or the conversion
    Callback<bool> m_converted;
    bool m_checksStock = false;
    Countdown m_countdown;
};

struct StoreConfirmModalEvent {
    static inline Event<> onCloseStoreConfirmPopup;
};
