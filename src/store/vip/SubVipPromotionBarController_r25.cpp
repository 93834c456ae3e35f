#include "store/vip/SubVipPromotionBarController_r25.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreStackController.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/room/VipObjectPopupController_r25.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/VIPLevelsData.h"
#include "ui/TemplateParts.h"

DESCRIBE(SubVipPromotionBarController_r25)
{
    FIELDS(PromotionText, labelButton)
    OPTIONAL_FIELDS(CurrentPromotionStyle, isCloseWhenClickButton, FirstTimeSubPromoLocText, RenewSubPromoLocText, VipPromoLocText,
        ShowPromotionText, AutoInit, sticker, labelSticker)
    BUTTONS(OnClickButton)
}

void SubVipPromotionBarController_r25::OnFirstFrame()
{
    KeepCaptionPlace();
    if (AutoInit) RefreshUI();
}

void SubVipPromotionBarController_r25::Populate(int reqVipLevel)
{
    ReqVipLevel = reqVipLevel;
    RefreshUI();
}

void SubVipPromotionBarController_r25::Populate(const std::string& description, SubscriptionButtonState state)
{
    AutoInit = false;
    SetInfoAndTrialLabel(false);
    Write(PromotionText, description);
    if (state != SubscriptionButtonState::Subscribe && state != SubscriptionButtonState::GotoStore) return;
    buttonState = state;
    Write(labelButton,
        ZQXLocalization::Get(state == SubscriptionButtonState::Subscribe ? "!!BUTTON_SUBPROMO_MOREINFO" : "!!BUTTON_SUBPROMO_GOTO_STORE"));
}

void SubVipPromotionBarController_r25::SetPromotionIsLTVTargeting(bool isLTV)
{
    IsLTVTargeting = isLTV;
    if (isLTV) SetInfoAndTrialLabel(false);
}

// ---- Looks

struct SubVipPromotionBarController_r25::Look {
    SubscriptionButtonState state = SubscriptionButtonState::None;
    std::string text;
};

void SubVipPromotionBarController_r25::KeepCaptionPlace()
{
    if (rectInfoPos || !labelButton) return;
    const RectTransform& caption = labelButton->GetRectTransform();
    rectInfoPos = caption.GetLocalPosition();
    infoWidth = caption.GetRect().width;
}

void SubVipPromotionBarController_r25::SetInfoAndTrialLabel(bool hasSticker)
{
    constexpr float kRoomOfSticker = 50;
    KeepCaptionPlace();
    Switch(sticker, hasSticker);
    if (!sticker || !labelButton) return; // the caption has all the room already
    RectTransform& caption = labelButton->GetRectTransform();
    caption.SetWidth(hasSticker ? infoWidth : infoWidth + kRoomOfSticker);
    caption.SetLocalPosition(hasSticker ? *rectInfoPos : Vector3(0, rectInfoPos->y, 0)); // in the middle
}

void SubVipPromotionBarController_r25::Show(const Look& look)
{
    buttonState = look.state;
    GetObject().SetActive(look.state != SubscriptionButtonState::None); // who has it all needs no advice
    if (look.state == SubscriptionButtonState::None) return;
    Write(PromotionText, look.text);
    Write(labelButton, ZQXLocalization::Get(look.state == SubscriptionButtonState::GotoStore ? "!!BUTTON_SUBPROMO_GOTO_STORE"
                                                                                             : "!!BUTTON_SUBPROMO_MOREINFO"));
    if (look.state != SubscriptionButtonState::FreeTrial) return;
    Write(labelSticker, ZQXLocalization::Get("!!STICKER_7DAYS_ALLCAPS"));
    if (!IsLTVTargeting) SetInfoAndTrialLabel(true);
}

void SubVipPromotionBarController_r25::RefreshUI()
{
    SetInfoAndTrialLabel(false);
    Write(labelButton, "");
    Switch(PromotionText, ShowPromotionText);
    Write(PromotionText, "");

    const LKPlayerData& player = PlayerInfoScript::Player();
    const PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    const auto text = [](const std::string& key) { return key.empty() ? "" : ZQXLocalization::Get(key); };
    const std::string more = Format(text(VipPromoLocText), ReqVipLevel); // a look may leave the level out
    using enum SubscriptionButtonState;
    if (subscriptions.HaveAnyGroupIsSubscriber()) {
        const bool hasMoreToOffer = subscriptions.HaveAnyGroupIdNonSubscribed() && IsLTVTargeting &&
                                    !PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting().empty();
        const bool isAtTop = player.isVIPActive() && player.vipLevel() >= VIPLevelsDataManager::Instance().GetMaxVipLevelID();
        if (hasMoreToOffer) return Show({Subscribe, more});
        if (isAtTop || ReqVipLevel < 0) return Show({});
        return Show({GotoStore, more});
    }
    const bool isFirstTime = subscriptions.IsFirstTimeSubscriber(MiscParams::Instance().DefaultSubsGroupID);
    const bool needsLevel = player.vipLevel() < ReqVipLevel;
    Show({isFirstTime ? FreeTrial : Subscribe, needsLevel ? ZQXLocalization::Fill("!!VIP_UPSELLOVERLAY_RBE_BODY_SUBANDLVL", ReqVipLevel)
                                                          : text(isFirstTime ? FirstTimeSubPromoLocText : RenewSubPromoLocText)});
}

// ---- The button

std::string SubVipPromotionBarController_r25::GroupToOffer(bool isLTVTargeting)
{
    const std::string group = isLTVTargeting ? PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting() : "";
    return group.empty() ? MiscParams::Instance().DefaultSubsGroupID : group;
}

static bool HasPrivilege(const std::string& group, SubsPrivilegeType type)
{
    const Ptr<SubscriptionGroupData> row = SubscriptionGroupDataManager::Instance().GetData(group);
    return row && row->PrivilegeDatas().Any([type](const Ptr<SubscriptionPrivilegeData>& privilege) { return privilege->Type == type; });
}

void SubVipPromotionBarController_r25::OnClickButton()
{
    if (buttonState == SubscriptionButtonState::GotoStore) return GoToStore();
    if (buttonState == SubscriptionButtonState::None) return;
    std::string group = GroupToOffer(IsLTVTargeting);
    if (m_wanted && !HasPrivilege(group, *m_wanted))
        for (const Ptr<PlayerSubsData>& other : PlayerInfoScript::Subscriptions().GetAllSubscriptionGroup()) // the cheapest one comes first
            if (!other->IsSubscriber() && HasPrivilege(other->SubscriptionGroupId, *m_wanted)) {
                group = other->SubscriptionGroupId;
                break;
            }
    SubscriptionOfferDetailController_r32::Open(group, /*showOnTop=*/true);
}

void SubVipPromotionBarController_r25::GoToStore()
{
    const auto openStore = [] { BottomMenuController::Instance()->OnClickButton(MenuType::Store); };
    if (isCloseWhenClickButton) {
        if (const Ref<VipObjectPopupController_r25> popup = FindOnStack<VipObjectPopupController_r25>()) popup->CloseScreen();
        return openStore();
    }
    if (gotoStoreClickCallBack) return gotoStoreClickCallBack();
    if (!FindOnStack<StoreStackController>()) return openStore();
    if (const Ref<StoreConfirmModals> modal = StoreConfirmModals::Instance(); modal && modal->confirmModalOpen) modal->Hide();
    UIManager::Instance()->QueuePopToScreen<StoreStackController>();
}
