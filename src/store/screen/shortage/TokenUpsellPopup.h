#pragma once
#include "gacha/GrabBag.h"
#include "store/screen/shortage/ShortagePopup.h"

class GrabBagInfo;
class Image;
class Text;
class ZQXIAPProduct;

// Says how many tokens are missing, and offers the best way to get them: an offer that holds them, else a bag.
class TokenUpsellPopup : public ShortagePopup {
    COMPONENT(TokenUpsellPopup, ShortagePopup)
public:
    static constexpr const char* templateName = "frontEnd_Token_Upsell_Popup";
    static constexpr const char *TOKEN_ID = "TOKEN_ID", *TOKEN_COST = "TOKEN_COST", *ACTION = "ACTION"; // text, int, Callback<>

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void InitOffer(const std::string& token, int cost, Callback<> action);
    void OnClickFindInSubs();

    // Parts of the template
    Ref<Image> tokenImage;
    Ref<Text> topDes1Text, topDes2Text, topDes3Text, bottomDesText, titleText;
    List<Ref<SceneObject>> getOfferObject, notGetOfferObject;
    Ref<SceneObject> packsRoot, okButton, subsNavigationButton;

protected:
    void ProcessNotEnoughCurrencyToAnPurchaseOffer(const Ptr<OffersData>& offer) override;

private:
    void OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void FindGrabBag();
    void ShowTile(const Ptr<ActiveOfferInfo>& offer, StoreOfferCallback process);
    void OnProcessGrabBagTile(const Ptr<ActiveOfferInfo>& offer);
    void RealPostPush(bool isSold);

    std::string tokenID;
    int tokenCost = 0;
    int64_t _cachedAmountPlayerHave = -1;
    bool isProcessingGrabbag = false, isAlrealdyPostPush = false;
};
