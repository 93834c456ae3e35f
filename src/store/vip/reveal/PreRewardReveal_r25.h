#pragma once
#include "store/vip/reveal/RewardReveal_r25.h"

class AudioClip;
class SceneObject;
class Text;
class UITweenController;

// Says what the celebration is for.
class PreRewardReveal_r25 : public RewardReveal_r25 {
    COMPONENT(PreRewardReveal_r25, RewardReveal_r25)
public:
    Ptr<RewardRevealCommand_r25> Create(RewardController_r25& controller) override;

private:
    void SetActive(bool active);
    void PlaySting();

    Ref<SceneObject> preRewardRevealObject, purchaseOfferTitle, purchaseSubscriptionTile;
    Ref<Text> purchaseOfferTitleLabel, purchaseSubscriptionTileLabel;
    Ref<UITweenController> showPurchaseOfferTween, hidePurchaseOfferTween, showPurchaseSubscriptionTween, hidePurchaseSubscriptionTween;
    Ptr<AudioClip> stingSubscriberTitle;
};
