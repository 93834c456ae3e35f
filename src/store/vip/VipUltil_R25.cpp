#include "store/vip/VipUltil_R25.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/NotBuilt.h"
#include "ui/stack/UIManager.h"

void VipUltil_R25::SetVipLevelNumber(const Ref<Image>&, int) { NOT_BUILT(); }

bool VipUltil_R25::VerifyHasFunction(int level, Callback<> closed)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    if (level == 0 || player.HasFunction(level)) return true;
    UIManager::Instance()->QueuePush("frontEnd_vip_required_info_popup",
        New<ScreenInfo>(ScreenInfo{{"vipLevel", std::max(level, player.vipLevel())}, {"closeCallback", std::move(closed)}}));
    return false;
}

bool VipUltil_R25::IsCompleteVipFunctionTut()
{
    NOT_BUILT();
    return false;
}

std::string VipUltil_R25::ConvertOldGachaTokenToNewType(std::string_view id)
{
    if (id == "DailyGachaToken") return "VictoryBagSmallR21Token";
    if (id == "VictoryGachaToken") return "VictoryBagMediumR21Token";
    return std::string(id);
}
