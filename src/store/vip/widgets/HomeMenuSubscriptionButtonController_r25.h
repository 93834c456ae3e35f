#pragma once
#include "core/Singleton.h"

// The button on the home that offers a subscription, while there is one that the player lacks.
class HomeMenuSubscriptionButtonController_r25 : public Singleton<HomeMenuSubscriptionButtonController_r25> {
    COMPONENT(HomeMenuSubscriptionButtonController_r25, Singleton<HomeMenuSubscriptionButtonController_r25>)
public:
    void Refresh();
    void OpenSubscriptionOfferDetail();
    static void OpenTargetedOffer(); // or the subscriptions of the store, for who has all that would be offered

    void OnEnabled() override;
    void OnDisabled() override;

    static inline bool shouldShowBlog = true; // beside it

private:
    Ref<SceneObject> SubscriptionButton;
};
