#pragma once
#include "store/vip/MemberOfferPopup.h"

class Image;
class SubVipPromotionBarController_r25;
enum class PurchaseResult : int;

// Offers that come where membership would have helped. How often, ScheduleRuleManager_r25 says.

// After a won battle that was one gem short of another loot box. Parameter: "closeCallback", which goes on with the victory.
class LootBoxBoostPromotionPopup_r25 : public UIScreen {
    COMPONENT(LootBoxBoostPromotionPopup_r25, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<Image> LootBoxIcon;
    Ref<SubVipPromotionBarController_r25> promotionbarController;
};

// After the last health pack has been used.
class HealthPackBoostPromotionPopup_r25 : public MemberOfferPopup {
    COMPONENT(HealthPackBoostPromotionPopup_r25, MemberOfferPopup)
};

// At a limited tour whose first difficulty the player has won before.
class SkipNormalModeLTController_r25 : public MemberOfferPopup {
    COMPONENT(SkipNormalModeLTController_r25, MemberOfferPopup)
public:
    void OnClickSubscriber();
    using MemberOfferPopup::OnFocus;
    void OnFocus() override;
    void OnDestroyed() override;

protected:
    void DidFinishSubVipAnimation() override {} // it goes by the subscription

private:
    void OnPurchased(PurchaseResult result);

    std::string subsGroup; // that it has offered
};
