#include "store/vip/upsell/BoostPromotionPopups_r25.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/CampaignRequests.h"
#include "engine/ui/Image.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/SubVipPromotionBarController_r25.h"
#include "store/vip/VIPFunctionData.h"

DESCRIBE(LootBoxBoostPromotionPopup_r25)
{
    TEMPLATE("Prefabs/frontEnd_vip_loot_box_boost");
    FIELDS(LootBoxIcon, promotionbarController)
}
DESCRIBE(HealthPackBoostPromotionPopup_r25) { TEMPLATE("Prefabs/frontEnd_vip_health_pack_boost"); }
DESCRIBE(SkipNormalModeLTController_r25)
{
    TEMPLATE("Prefabs/frontEnd_difficulty_skip_modal");
    BUTTONS(OnClickSubscriber)
}

void LootBoxBoostPromotionPopup_r25::Setup()
{
    if (const Ptr<VIPFunctionData> function =
            VIPFunctionDataManager::Instance().GetVipFunctionByType(VIPFunctionType::PremiumLootBoxBonusTier))
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(function->Icon, LootBoxIcon);
    promotionbarController->SetPromotionIsLTVTargeting(true);
    promotionbarController->SetWantedPrivilege(SubsPrivilegeType::lootbox_bonus_number);
}

Routine LootBoxBoostPromotionPopup_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info) closeScreenCallback = info->TryGet<Callback<>>("closeCallback");
    return UIScreen::PushRoutine(info);
}

// ---- The tour that could begin with its second difficulty

void SkipNormalModeLTController_r25::OnClickSubscriber()
{
    const auto onPurchased = Bind(this, &SkipNormalModeLTController_r25::OnPurchased);
    LKIAPManager::Instance()->onPurchaseRequestComplete -= onPurchased; // of an offer that was left
    LKIAPManager::Instance()->onPurchaseRequestComplete += onPurchased;
    subsGroup = SubVipPromotionBarController_r25::GroupToOffer(/*isLTVTargeting=*/true);
    SubscriptionOfferDetailController_r32::Open(subsGroup);
}

void SkipNormalModeLTController_r25::OnPurchased(PurchaseResult result)
{
    LKIAPManager::Instance()->onPurchaseRequestComplete -= Bind(this, &SkipNormalModeLTController_r25::OnPurchased);
    if (result == PurchaseResult::Succeeded) Multiplayer::ExecuteWithBlocking(Multiplayer::GetPVEProgress());
}

void SkipNormalModeLTController_r25::OnFocus()
{
    MemberOfferPopup::OnFocus();
    if (!subsGroup.empty() && PlayerInfoScript::Subscriptions().IsSubscriber(subsGroup)) CloseScreen();
}

void SkipNormalModeLTController_r25::OnDestroyed()
{
    if (LKIAPManager::HasInstance())
        LKIAPManager::Instance()->onPurchaseRequestComplete -= Bind(this, &SkipNormalModeLTController_r25::OnPurchased);
    MemberOfferPopup::OnDestroyed();
}
