#include "store/vip/levels/VipInfoPopupController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "store/offers/SidebarLinkData.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/vip/levels/VipInfoPopupTileController.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(VipInfoPopupController)
{
    TEMPLATE("Prefabs/frontEnd_vip_info_popup");
    FIELDS(VipLevelRoot, BottomBanner, VipLevelPrefab, scrollView)
}
static const ScreenFacts s_facts(VipInfoPopupController::PREFAB_NAME, {.barWhenLeft = TitleBarStays::WhenScreenComes});

void VipInfoPopupController::OnCreated()
{
    UIScreen::OnCreated();
    PlayerVipInfoManager::Instance()->onStatusChanged += Bind(this, &VipInfoPopupController::RefreshUI);
}

void VipInfoPopupController::OnDestroyed()
{
    if (PlayerVipInfoManager::HasInstance())
        PlayerVipInfoManager::Instance()->onStatusChanged -= Bind(this, &VipInfoPopupController::RefreshUI);
    UIScreen::OnDestroyed();
}

Routine VipInfoPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    RefreshUI();
    int level = PlayerInfoScript::Player().vipLevel();
    if (info && info->KeyExists("vip_level")) level = info->Get<int>("vip_level");
    currentOffer = info ? info->TryGet<Ptr<SidebarLinkData>>("current_offer") : nullptr;
    mDataToReopenOfferDetailPopup = info ? info->TryGet<Any>("data_to_reopen_offer_detail_popup") : Any();
    Empty(VipLevelRoot);
    for (const Ptr<VIPLevelsData>& row : VIPLevelsDataManager::Instance().GetDatabase())
        Instantiate(VipLevelPrefab, VipLevelRoot)->Populate(row, /*isAlwaysActive=*/true);
    StartRoutine(MoveScrollviewToLevel(level));
    co_await UIScreen::PushRoutine(info);
}

Routine VipInfoPopupController::PopRoutine()
{
    co_await UIScreen::PopRoutine();
    if (currentOffer)
        UIManager::Instance()->QueuePush("frontEnd_offers_home_screen_r53",
            New<ScreenInfo>(ScreenInfo{{"currentOffer", currentOffer}, {"previous_screen_id", "Pop_Offers"},
                {"previous_screen_name", "PopupOffers_Home"}, {"previous_screen_category", "offers"}, {"trigger_point", "manual"}}));
    else if (mDataToReopenOfferDetailPopup)
        StoreConfirmModals::Instance()->Show(mDataToReopenOfferDetailPopup.Get<StoreConfirmModals::Question>());
}

void VipInfoPopupController::RefreshUI() { Switch(BottomBanner, !PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber()); }

// Its tile comes to the top, once the layout knows where that is.
Routine VipInfoPopupController::MoveScrollviewToLevel(int level)
{
    for (int frame = 0; frame < 4; ++frame) co_await NextFrame();
    if (level <= 1 || level > VipLevelRoot->ChildCount()) co_return;
    const RectTransform& tile = *VipLevelRoot->GetChild(level - 1).GetComponent<RectTransform>();
    const float top = -tile.GetAnchoredPosition().y - tile.GetSize().y * (1 - tile.GetPivot().y);
    scrollView->SetContentPosition({scrollView->GetContentPosition().x, top});
}
