#include "store/vip/room/VipObjectPopupController_r25.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/MainMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/room/VipRoomPopupController.h"
#include "store/vip/SubVipPromotionBarController_r25.h"
#include "store/vip/VIPFunctionData.h"
#include "store/vip/VIPLevelsData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(VipObjectPopupController_r25)
{
    TEMPLATE("Prefabs/frontEnd_vip_object_popup");
    FIELD(textAutoClearTickets).Size(3);
    FIELDS(labelTitle, labelDescription, iconBonus, iconAutoClearTicket)
    OPTIONAL_FIELDS(promotionBar, promotionBarController, goToRosterBar)
    BUTTONS(OnClickGoToRoster)
}

void VipObjectPopupController_r25::CloseIfOpen()
{
    if (const Ref<VipObjectPopupController_r25> popup = FindOnStack<VipObjectPopupController_r25>())
        popup->StartRoutine(CloseWhenOnTop(popup));
}

static bool HasPicture(VIPFunctionType type)
{
    using enum VIPFunctionType;
    for (const VIPFunctionType each :
        {PremiumPvEZoneAccess, HealthPackBoost, PremiumLootBoxBonusTier, VIPPointBoost, PremiumPvEChapters, JQVS})
        if (each == type) return true;
    return false;
}

Routine VipObjectPopupController_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    const auto type = info ? info->TryGet<VIPFunctionType>("functionType") : VIPFunctionType::None;
    if (info) closeScreenCallback = info->TryGet<Callback<>>("closeCallback");
    const Ptr<VIPFunctionData> function = VIPFunctionDataManager::Instance().GetVipFunctionByType(type);
    Write(labelTitle, function ? ZQXLocalization::Get(function->Title) : "");
    Write(labelDescription, function ? ZQXLocalization::Get(function->Description) : "");
    const bool hasPicture = function && HasPicture(type);
    Switch(iconBonus, hasPicture);
    if (hasPicture) ZQXResourceManager::LoadOnDemandLooseTextureToImage(function->Icon, iconBonus);
    Switch(iconAutoClearTicket, type == VIPFunctionType::Ambush);
    Switch(promotionBar, false);
    Switch(goToRosterBar, false);
    if (type == VIPFunctionType::Ambush) ShowTickets();
    if (type == VIPFunctionType::JQVS) ShowWayToSuperstars();
    co_await UIScreen::PushRoutine(info);
}

// So many come every day.
void VipObjectPopupController_r25::ShowTickets()
{
    const Ptr<VIPLevelsData> level = PlayerInfoScript::Player().currentVipLevel();
    if (!level) return;
    const std::array<int, 3> tickets = level->TicketsADay();
    for (size_t i = 0; i < tickets.size(); ++i) Write(textAutoClearTickets[i], "x" + Grouped(tickets[i]));
}

void VipObjectPopupController_r25::ShowWayToSuperstars()
{
    constexpr const char* JQVSNotSub = "!!VIPROOM_POPUP_SUBREQUIRE_JQVS_R25";
    const bool hasOne = PlayerInfoScript::Subscriptions().HasJQVS();
    Switch(goToRosterBar, hasOne);
    Switch(promotionBar, !hasOne);
    if (!hasOne && promotionBarController)
        promotionBarController->Populate(
            ZQXLocalization::Get(JQVSNotSub), SubVipPromotionBarController_r25::SubscriptionButtonState::Subscribe);
}

void VipObjectPopupController_r25::OnClickGoToRoster()
{
    CloseScreen();
    if (MainMenuController::HasInstance()) PlayTween(MainMenuController::Instance()->HideTween);
    if (const Ref<VipRoomPopupController> room = FindOnStack<VipRoomPopupController>()) room->RunOutroWithCallback([] {});
    UIManager::Instance()->QueuePush("frontEnd_roster_default");
}
