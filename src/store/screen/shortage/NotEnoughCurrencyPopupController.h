#pragma once
#include "store/screen/shortage/ShortagePopup.h"

class ScrollView;
class Text;
class ZQXIAPProduct;

// Says how many coins or how much cash is missing, and offers what fits best: a package, an offer, and for coins a subscription that
// brings enough of them. Once the player has it, what he wanted happens.
//
//     "Gold" or "Cash": int, the amount that is missing; "Action", "CloseAction": Callback<>
class NotEnoughCurrencyPopupController : public ShortagePopup {
    COMPONENT(NotEnoughCurrencyPopupController, ShortagePopup)
public:
    static constexpr const char* templateName = "frontEnd_NotEnoughCurrency_Popup";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;

    // A text in two parts around the icon of the currency.
    struct ImageText {
        RECORD(ImageText)
        void Init(const std::string& content, int64_t value, bool isCoin) const;
        Ref<Text> text1, text2;
        Ref<SceneObject> coin, cash;
    };

    // ---- NotEnoughCurrencyOffers.cpp: what fits best
    using Offers = List<Ptr<OffersData>>;
    static Ptr<ActiveOfferInfo> SetCashTile(int64_t missing); // the smallest package that suffices, else the largest; may be none
    static Ptr<ActiveOfferInfo> SetGoldTile(int64_t missing);
    static Ptr<ActiveOfferInfo> InitOffer(int64_t missing, bool isGold, int price); // cents of the package that stands beside it
    static Ptr<OffersData> GetPriorityOffer(const Offers& offers, int price);
    static int64_t GetTotalOfCurrencyInOffer(const OffersData& offer, bool isGold);

    // Parts of the template
    Ref<SceneObject> root;
    Ref<ScrollView> scrollView;
    Ref<Text> titleText, suggestText;
    ImageText imageText;
    List<Ref<SceneObject>> notInBattle;

protected:
    void ProcessNotEnoughCurrencyToAnPurchaseOffer(const Ptr<OffersData>& offer) override;
    void OnBought(bool success) override;
    void StepAside(bool aside) override;

private:
    void InitCurrency(bool isGold, int64_t missing);
    void InitOfferTile();
    void OnReceivedSubsPackData(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void OnClickSubsTile(const std::string& group);
    Routine ScrollDown();

    Callback<> mCloseAction;
    bool isFromCoinFlow = false; // cash is bought for an offer that costs some
    bool upsellsCoins = false;   // as it was opened
    List<Ptr<ActiveOfferInfo>> listActiveOffer;
    List<std::string> populatedSubsPack;
};
