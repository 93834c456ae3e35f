#include "store/vip/reveal/PreRewardReveal_r25.h"

#include "core/commands/Steps.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

using namespace Commands::Steps;
using enum RewardFlow_r25;

DESCRIBE(PreRewardReveal_r25)
{
    FIELDS(preRewardRevealObject, purchaseOfferTitle, purchaseSubscriptionTile, purchaseOfferTitleLabel, purchaseSubscriptionTileLabel,
        showPurchaseOfferTween, hidePurchaseOfferTween, showPurchaseSubscriptionTween, hidePurchaseSubscriptionTween, stingSubscriberTitle)
}

void PreRewardReveal_r25::SetActive(bool active) { Switch(preRewardRevealObject, active); }
void PreRewardReveal_r25::PlaySting() { PlaySound(stingSubscriberTitle); }

Ptr<RewardRevealCommand_r25> PreRewardReveal_r25::Create(RewardController_r25& controller)
{
    const auto reveal = New<RewardRevealCommand_r25>();
    const bool isSubscription = controller.rewardFlowType == PurchaseSubscriptionFlow_r25;
    Switch(purchaseSubscriptionTile, isSubscription);
    Switch(purchaseOfferTitle, !isSubscription);
    SetActive(true);
    Step hide = Act(Bind(this, [](PreRewardReveal_r25& self) { self.SetActive(false); }));
    if (isSubscription) {
        Write(purchaseSubscriptionTileLabel, ZQXLocalization::Get("!!TUTORIAL_VIP_CLAIM_ANIM_STEP_1"));
        reveal->Add(InOrder({Play(showPurchaseSubscriptionTween), Play(hidePurchaseSubscriptionTween),
            Act(Bind(this, &PreRewardReveal_r25::PlaySting)), hide}));
        return reveal;
    }
    Write(purchaseOfferTitleLabel, controller.rewardFlowType == ClaimVipPointTutorial_r25
                                       ? ZQXLocalization::Get("!!TUTORIAL_VIP_CLAIM_ANIM_STEP_1")
                                       : ZQXLocalization::Fill("!!STORE_PURCHASECELEBRATION_INTRO", ToUpper(controller.offerName)));
    reveal->Add(InOrder({Play(showPurchaseOfferTween), Play(hidePurchaseOfferTween), hide}));
    return reveal;
}
