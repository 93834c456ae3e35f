#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

class Image;
class Sprite;
class StoreData;
class Text;
class ZQXIAPProduct;
enum class PurchaseResult : int;

// The older, short offer of the usual subscription: one price, and a superstar who comes with it. It closes after the purchase.
// Parameters: "title", a text key, and "closeCallback".
class SubscriptionOfferDetailController_r25 : public UIScreen {
    COMPONENT(SubscriptionOfferDetailController_r25, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_vip_subscription_offer_detail";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnDisabled() override;
    void OnClickSubscribe();
    void OpenTermOfServiceURL();
    void OpenPrivacyURL();

private:
    static Ptr<StoreData> PackToSell(); // the weekly one where there is one
    void SetOfferPrice(const Ptr<ZQXIAPProduct>& product);
    void ShowView();
    void ShowSuperstar();
    void onOfferPurchaseComplete(PurchaseResult result);

    RoutineHandle waitCoroutine; // until it can close

    // ---- Template
    std::string showcaseSuperstar; // the id of one, for who has none that comes with subscriptions
    Ref<Image> SuperstarPicture;
    Ref<Text> TitleText, TopDescriptionText, XdayCapsText, freeTrialPanelText, RenewDescription, termText;
    Ref<SceneObject> TopDescriptionObject, FreeTrialObject, SubscriberObject, DidSubscribedObject, StarsContainer, StarPrefab;
    Ptr<Sprite> BronzeStarSprite, SilverStarSprite, GoldStarSprite;
};
