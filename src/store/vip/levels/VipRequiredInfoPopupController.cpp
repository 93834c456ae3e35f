#include "store/vip/levels/VipRequiredInfoPopupController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "store/vip/levels/VipInfoPopupTileController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(VipRequiredInfoPopupController)
{
    TEMPLATE("Prefabs/frontEnd_vip_required_info_popup");
    FIELDS(VipLevelRoot, VipLevelPrefab, TopDescription)
    BUTTONS(OnClickGet)
}
static const ScreenFacts s_facts("frontEnd_vip_required_info_popup", {.barWhenLeft = TitleBarStays::WhenScreenComes});

Routine VipRequiredInfoPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    const int level = info ? info->TryGet<int>("vipLevel") : 0;
    if (info) closeScreenCallback = info->TryGet<Callback<>>("closeCallback");
    Empty(VipLevelRoot);
    Instantiate(VipLevelPrefab, VipLevelRoot)
        ->Populate(VIPLevelsDataManager::Instance().GetData(std::to_string(level)), /*isAlwaysActive=*/false);
    Write(TopDescription, PlayerInfoScript::Player().vipLevel() < level
                              ? ZQXLocalization::Fill("!!PREMIUMPVEZONE_PROMOPOPUP_HEADER_VIP", level)
                              : ZQXLocalization::Get("!!PREMIUMPVEZONE_PROMOPOPUP_HEADER_VIPINACTIVE"));
    co_await UIScreen::PushRoutine(info);
}

// The menu refuses while a screen leaves.
static Routine OpenStoreOnceGone(Ref<UIScreen> popup)
{
    co_await Until([&] { return (!popup || UIManager::Instance()->TopScreen() != popup) && UIManager::Instance()->IsIdle(); });
    BottomMenuController::Instance()->OnClickButton(MenuType::Store);
}

void VipRequiredInfoPopupController::OnClickGet()
{
    if (IsClosing()) return;
    BottomMenuController::Instance()->StartRoutine(OpenStoreOnceGone(this));
    Back();
}
