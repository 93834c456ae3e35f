#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Image;
class PlayerSubsData;
class StoreData;
class Text;
class ZQXIAPProduct;
enum class BILLING_PERIOD : int;

// Buys a subscription for one period.
class SubscriptionPrizeButton : public Component {
    COMPONENT(SubscriptionPrizeButton, Component)
public:
    struct Look {
        bool isSubscribed = false; // the player has it
        bool showsPriceOff = false, mayBeFirstTime = false;
    };
    // Answers the regular price.
    std::string Populate(Callback<SubscriptionPrizeButton&> onClick, const PlayerSubsData& record, const Ptr<StoreData>& pack,
        const Ptr<ZQXIAPProduct>& product, const Look& look);
    void ShowSubscribed(bool isSubscribed);
    bool IsSubscribed() const;
    void OnClick();

    // What the law wants to be said below the buttons, with their prices.
    static std::string LegalText(const List<std::string>& prices);

    BILLING_PERIOD billingPeriod{};
    Ref<SceneObject> introductoryPriceRibbon;

private:
    Callback<SubscriptionPrizeButton&> mOnClick;

    // ---- Template
    Ref<Image> buttonImg;
    Color usualColor, subscribedColor;
    Ref<Text> prizeLbl, prizeSmallLbl;
    Ref<SceneObject> subscribedLbl, freeTrialRibbon, prizeOffRibbon;
};
