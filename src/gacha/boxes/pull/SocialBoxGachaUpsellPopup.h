/*
 * Declares a stack screen for a shortfall in one currency, with two ways out: a tap that opens
 * with hard currency, and a search that ends in an offer or a cash pack. The push brings the terms
 * in its ScreenInfo under the keys below. Offers, products and purchase results come back through
 * the callbacks, while two flags tell a search from a purchase under way.
 */
#pragma once
#include "engine/core/Routine.h"
#include "engine/system/Services.h"
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "ui/stack/UIScreen.h"

class ActiveOfferInfo;
class CurrencyData;
class Image;
class OffersData;
class Text;
class ZQXIAPProduct;

// The player lacks the currency of a social box. Where the box allows it, hard currency makes up for the rest; else an offer that
// holds the box's currency is sold. The draw follows by itself once he has enough.
class SocialBoxGachaUpsellPopup : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(SocialBoxGachaUpsellPopup, UIScreen)
public:
    static constexpr const char* PrefabName = "frontEnd_SocialBoxGacha_Upsell_Popup";
    // The types noted behind the keys match those of the private fields: the hard currency cost is
    // 64 bits wide, the other cost a plain int.
    static constexpr const char *LTC_ID_KEY = "LTC_ID", *LTC_COST = "LTC_COST", *HC_COST = "HC_COST", // text, int, int64_t
                                                                                    *HC_ACTION = "HC_ACTION",
                                *HC_ALLOW = "HC_ALLOW"; // Callback<>, bool

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void PostPush() override;
    void CloseScreen() override;
    void HideOnPushSubscriptionScreen() override;
    void ShowOnCloseSubscriptionScreen() override;

    void OnClickOpenWithHC();
    void OnClickFindInSubs();
    void OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& offer);
    Routine StepAside();
    void OfferConfirmOfferModalCallback(bool confirmed, const Ptr<OffersData>& offer);
    void OnPurchaseCashComplete(PurchaseResult result);

    void OnDestroyed() override;

    Ref<Text> popupTitle, ltcAmountText, hcAmountText, belowDescriptionText, ltcTopTextPart2, offerDescriptionTopText, hcCostText;
    Ref<SceneObject> ltcTextObj, hcTextObj, hcIconObj, bottomBarRoot;
    Ref<Image> ltcIconImage;
    Ref<SceneObject> buyButton, okButton, subsNavigationButton;

private:
    bool HasEnough() const;
    void ShowOffer();
    void SearchOffers();
    // Success and failure of the product query both arrive here, told apart by the error text.
    void OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void ShowBestOffer();
    // The flag is a second result, written through the reference, so a caller must pass a
    // variable. Being const, the search leaves the popup's own fields alone.
    Ptr<OffersData> FindBestOffer(bool& holdsCurrency) const;
    void MakeOfferTile(const Ptr<OffersData>& offer);
    void ShowCashPack();
    void StopSearching();
    void StopListening();

    std::string _ltcID;
    int _ltcCost = 0;
    int64_t _hcCost = 0;
    Callback<> mAction;
    bool _allowHardCurrencyReplenishment = false, isPostPushed = false;
    Ptr<CurrencyData> m_currency;
    bool m_isSearching = false, m_isBuying = false;
    int _currentVipLevel = 0;
};
