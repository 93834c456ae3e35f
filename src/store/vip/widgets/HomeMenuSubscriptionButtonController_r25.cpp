/*
 * Keeps the home screen's subscription button in step with the player's VIP state and opens an
 * offer when it is pressed. While enabled, the component listens to onStatusChanged, and Refresh
 * shows the button if GetSubsGroupLTVTargeting names a group. A press asks for the group again, so
 * it goes by the state at that moment and not by the one the button was drawn with.
 */
#include "store/vip/widgets/HomeMenuSubscriptionButtonController_r25.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/ui/LayoutElement.h"
#include "store/screen/StoreMain.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(HomeMenuSubscriptionButtonController_r25)
{
    FIELDS(SubscriptionButton)
    BUTTONS(OpenSubscriptionOfferDetail)
}

void HomeMenuSubscriptionButtonController_r25::OnEnabled()
{
    if (const Ref<PlayerVipInfoManager>& vip = PlayerVipInfoManager::Instance())
        vip->onStatusChanged += Bind(this, &HomeMenuSubscriptionButtonController_r25::Refresh);
    // The event reports later changes, so the present state is read once here.
    Refresh();
}
void HomeMenuSubscriptionButtonController_r25::OnDisabled()
{
    if (PlayerVipInfoManager::HasInstance())
        PlayerVipInfoManager::Instance()->onStatusChanged -= Bind(this, &HomeMenuSubscriptionButtonController_r25::Refresh);
}

void HomeMenuSubscriptionButtonController_r25::Refresh()
{
    const bool isOffered = !PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting().empty();
    Switch(SubscriptionButton, isOffered);
    if (const Ref<LayoutElement> place = GetObject().GetComponent<LayoutElement>()) place->SetIgnored(!isOffered); // without a gap
}

void HomeMenuSubscriptionButtonController_r25::OpenSubscriptionOfferDetail()
{
    // During a tutorial a press does nothing.
    if (!PlayerInfoScript::State().ActiveTutorialState) OpenTargetedOffer();
}

void HomeMenuSubscriptionButtonController_r25::OpenTargetedOffer()
{
    const std::string group = PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting();
    // Empty means no group to target.
    if (group.empty())
        return UIManager::Instance()->QueuePush("frontEnd_store", New<ScreenInfo>(ScreenInfo{{"tab", std::string("Subscription")}}));
    SubscriptionOfferDetailController_r32::Open(group);
}
