#include "store/vip/room/VipObjectPopupController_r25.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "store/vip/VIPFunctionData.h"
#include "store/vip/VIPLevelsData.h"
#include "ui/TemplateParts.h"

DESCRIBE(VipObjectPopupController_r25)
{
    TEMPLATE("Prefabs/frontEnd_vip_object_popup");
    FIELD(textAutoClearTickets).Size(3);
    FIELDS(labelTitle, labelDescription, iconBonus, iconAutoClearTicket)
}

Routine VipObjectPopupController_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    const auto type = info ? info->TryGet<VIPFunctionType>("functionType") : VIPFunctionType::None;
    if (info) closeScreenCallback = info->TryGet<Callback<>>("closeCallback");
    const Ptr<VIPFunctionData> function = VIPFunctionDataManager::Instance().GetVipFunctionByType(type);
    Write(labelTitle, function ? ZQXLocalization::Get(function->Title) : "");
    Write(labelDescription, function ? ZQXLocalization::Get(function->Description) : "");
    Switch(iconBonus, function && type != VIPFunctionType::Ambush && type != VIPFunctionType::VIPRoom);
    if (function) ZQXResourceManager::LoadOnDemandLooseTextureToImage(function->Icon, iconBonus);
    Switch(iconAutoClearTicket, type == VIPFunctionType::Ambush);
    if (type == VIPFunctionType::Ambush) ShowTickets();
    co_await UIScreen::PushRoutine(info);
}

// So many come every day.
void VipObjectPopupController_r25::ShowTickets()
{
    const Ptr<VIPLevelsData> level = PlayerInfoScript::Player().currentVipLevel();
    if (!level) return;
    const std::array<int, 3> added = PlayerInfoScript::Player().GetSubsPrivilegesAutoClearTicket();
    const int own[] = {level->AutoClearTicket1, level->AutoClearTicket2, level->AutoClearTicket3};
    for (size_t i = 0; i < added.size(); ++i) Write(textAutoClearTickets[i], "x" + std::to_string(own[i] + added[i]));
}
