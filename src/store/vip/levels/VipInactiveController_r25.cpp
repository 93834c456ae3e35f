#include "store/vip/levels/VipInactiveController_r25.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "store/vip/levels/VipInfoPopupTileController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(VipInactiveController_r25)
{
    TEMPLATE("Prefabs/frontEnd_vip_inactive_r25");
    FIELD(listSubFunction).Size(2);
    FIELDS(VipSectionTitle)
    BUTTONS(SilentQueuePopScreen)
}

Routine VipInactiveController_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    Write(VipSectionTitle, ZQXLocalization::Fill("!!VIPROOM_INFO_VIPPROMO_HEADER", player.vipLevel()));
    const Ptr<VIPLevelsData> level = player.currentVipLevel();
    for (size_t i = 0; level && i < std::min(level->PromotionFunction.size(), listSubFunction.size()); ++i) {
        Switch(listSubFunction[i], true);
        listSubFunction[i]->LoadData(level->PromotionFunction[i], *level, /*isActive=*/true);
    }
    return UIScreen::PushRoutine(info);
}

void VipInactiveController_r25::SilentQueuePopScreen() { UIManager::Instance()->QueuePop(); }
