#include "store/vip/room/VipRoomZone.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "store/vip/room/VipRoomPopupController.h"
#include "ui/TemplateParts.h"

DESCRIBE(VipRoomZone)
{
    FIELDS(functionType, icon, title, newMark, lockMark)
    BUTTONS(OnClick)
}

static std::string KeyOf(VIPFunctionType type) { return "IS_OPEN_" + std::string(NameOf(type)); }
bool VipRoomZone::IsOpened(VIPFunctionType type) { return Preferences::GetInt(KeyOf(type)) == 1; }
void VipRoomZone::MarkOpened(VIPFunctionType type) { Preferences::SetInt(KeyOf(type), 1); }

void VipRoomZone::UpdateData()
{
    const Ptr<VIPFunctionData> function = VIPFunctionDataManager::Instance().GetVipFunctionByType(functionType);
    GetObject().SetActive(bool(function));
    if (!function) return;
    const bool isAllowed = PlayerInfoScript::Player().HasFunction(functionType);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(function->Icon, icon);
    Write(title, ZQXLocalization::Get(function->Title));
    Switch(newMark, isAllowed && !IsOpened(functionType));
    Switch(lockMark, !isAllowed);
}

void VipRoomZone::OnClick() { GetComponentAbove<VipRoomPopupController>()->OnClickZone(*this); }
