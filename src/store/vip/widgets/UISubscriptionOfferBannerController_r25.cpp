/*
 * Fills a banner for one subscription group and lays out the screen that shows what a subscription
 * has brought. When enabled, the banner finds its group, picks the trial or the subscribe panel
 * and asks the store for the price, which GetProductInfoCallback writes once it arrives. The
 * result screen looks at signupPrizes while it is pushed, so that list has to be filled before
 * PushRoutine runs.
 */
#include "store/vip/widgets/UISubscriptionOfferBannerController_r25.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/RectTransform.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/widgets/HomeMenuSubscriptionButtonController_r25.h"
#include "superstars/rows/SSGroupData.h"
#include "ui/TemplateParts.h"

DESCRIBE(UISubscriptionOfferBannerController_r25)
{
    FIELDS(FreeTrialPanel, SubscribePanel, freeTrialPrice, freeTrialText, subscribeTrialPrice)
    OPTIONAL_FIELDS(uptimeText, featuredSuperstarID)
    BUTTONS(OnClickBanner_R32)
}
DESCRIBE(SubscriptionResultController_r25)
{
    TEMPLATE("Prefabs/frontEnd_subscription_result_r25");
    FIELDS(PanelSubscriptionBonus, PanelSignupPrize)
}

// ---- The banner

// The one that brings that superstar.
std::string UISubscriptionOfferBannerController_r25::GetFeaturedSubsGroup() const
{
    // The first match in the order of the database wins. Groups without a superstar group are
    // passed over, and the default group serves when none matches.
    for (const Ptr<SubscriptionGroupData>& group : SubscriptionGroupDataManager::Instance().GetDatabase())
        if (const Ptr<SSGroupData> superstar = group->JQVSGroupData(); superstar && superstar->ID == featuredSuperstarID) return group->ID;
    return MiscParams::Instance().DefaultSubsGroupID;
}

void UISubscriptionOfferBannerController_r25::OnEnabled()
{
    const std::string group = GetFeaturedSubsGroup();
    if (group.empty()) return;
    const LKPlayerData& player = PlayerInfoScript::Player();
    const PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    const bool isFirst = subscriptions.IsFirstTimeSubscriber(group);
    Switch(FreeTrialPanel, isFirst);
    Switch(SubscribePanel, !isFirst);
    // The trial text goes to first-time subscribers. The header needs active VIP without a
    // subscription to any group.
    if (isFirst) Write(freeTrialText, ZQXLocalization::Get("!!STICKER_7DAYS_ALLCAPS"));
    else if (player.isVIPActive() && !subscriptions.HaveAnyGroupIsSubscriber())
        Write(uptimeText, ZQXLocalization::Get("!!R32_SUBS_BANNER_HEADER"));

    const Ptr<PlayerSubsData> record = subscriptions.GetPlayerSubsData(group);
    // Without a record or a pack on offer no price is asked for, and the price texts stay as they
    // are.
    if (const Ptr<StoreData> pack = record ? record->PackOnOffer() : nullptr)
        LKIAPManager::Instance()->GetProductInfoWithCallback(
            pack->ProductID(), Bind(this, &UISubscriptionOfferBannerController_r25::GetProductInfoCallback));
}

void UISubscriptionOfferBannerController_r25::GetProductInfoCallback(const Ptr<ZQXIAPProduct>& product)
{
    if (!product) return;
    const std::string text = ZQXLocalization::Fill("!!R32_SUBS_BANNER_BODY", product->Price());
    // Both panels get the price, so the callback need not know which one is showing.
    Write(subscribeTrialPrice, text);
    Write(freeTrialPrice, text);
}

void UISubscriptionOfferBannerController_r25::OnClickBanner_R32() { HomeMenuSubscriptionButtonController_r25::OpenTargetedOffer(); }

// ---- What it has brought

Routine SubscriptionResultController_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    SetupUILayout();
    return UIScreen::PushRoutine(info);
}

void SubscriptionResultController_r25::SetupUILayout()
{
    const bool hasGift = !signupPrizes.empty();
    Switch(PanelSignupPrize, hasGift);
    // The bonus panel ends where the gift panel begins: a gift 200 high gives a lower offset of
    // 200, no gift gives 0.
    const float bottom = hasGift ? PanelSignupPrize->GetRect().height : 0;
    PanelSubscriptionBonus->SetOffsetMin({PanelSubscriptionBonus->GetOffsetMin().x, bottom});
}
