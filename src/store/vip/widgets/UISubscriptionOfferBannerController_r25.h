#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class RectTransform;
class RewardEntry;
class Text;
class ZQXIAPProduct;

// A banner for the subscription that brings a certain superstar, with its price.
class UISubscriptionOfferBannerController_r25 : public Component {
    COMPONENT(UISubscriptionOfferBannerController_r25, Component)
public:
    void OnEnabled() override;
    void OnClickBanner_R32();

private:
    std::string GetFeaturedSubsGroup() const;
    void GetProductInfoCallback(const Ptr<ZQXIAPProduct>& product);

    // ---- Template
    Ref<SceneObject> FreeTrialPanel, SubscribePanel;
    Ref<Text> uptimeText, freeTrialPrice, freeTrialText, subscribeTrialPrice;
    std::string featuredSuperstarID; // of a superstar group
};

// What a subscription has brought: always a bonus, and a gift for the first one.
class SubscriptionResultController_r25 : public UIScreen {
    COMPONENT(SubscriptionResultController_r25, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void SetupUILayout();

    List<Ptr<RewardEntry>> subscriptionBonuses, signupPrizes;

private:
    Ref<RectTransform> PanelSubscriptionBonus, PanelSignupPrize;
};
