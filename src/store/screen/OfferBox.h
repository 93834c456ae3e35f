#pragma once
#include "engine/scene/Component.h"
#include "store/offers/SidebarLinkData.h"
#include "store/vip/PlayerSubsData.h"

class CanvasGroup;
class Image;
class RectTransform;
class ScrollTextObject;
class Text;
class Texture;
class ZQXIAPProduct;

// A small box on the home screen that advertises an offer, or a subscription.
class OfferBox : public Component {
    COMPONENT(OfferBox, Component)
public:
    ENUM_IN_CLASS(Type, Offer = 0, VipOffer)

    void Populate(const Ptr<SidebarLinkData>& link); // none hides it
    void Populate(const Ptr<PlayerSubsData>& subscription);
    const Ptr<OffersData>& OfferData() const { return offerData; }
    void OnClickOffer();

    void OnDestroyed() override;

    // Parts of the template
    Ref<RectTransform> rect;
    Ref<SceneObject> rootObj;
    Ref<CanvasGroup> timerCanvasGroup;
    Ref<Image> background, mCurrencyIcon;
    Ref<ScrollTextObject> eventNameTxt;
    Ref<Text> timeTxt, newPriceTxt, oldPriceTxt;

private:
    void Clear(Type shown);
    void ShowBackground(const std::string& picture);
    void GetProductDataCallback(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void ProductInfoReadyCallback(const Ptr<ZQXIAPProduct>& product);

    Type type = Type::Offer;
    Ptr<SidebarLinkData> sidebarLinkData;
    Ptr<OffersData> offerData;
    Ptr<PlayerSubsData> subscriptionData;
};
