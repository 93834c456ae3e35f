#include "campaign/MapCylinderStackController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVESidebarController.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapNodeTemplateData.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Device.h"
#include "net/SpindleNetworkManager.h"
#include "store/vip/VipUltil_R25.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MapCylinderStackController) { TEMPLATE("Prefabs/frontEnd_cylinder"); }

static const ScreenFacts s_facts("frontEnd_cylinder", {.menusOnTop = {{MenuType::RBEEvent}},
                                                          .barWhenLeft = TitleBarStays::WhenScreenComes,
                                                          .title = &TopMenuTitleBarController::ShowTour,
                                                          .preload = 10});

Routine MapCylinderStackController::PushRoutine(Ptr<ScreenInfo> info)
{
    const Ref<BottomMenuController> menu = BottomMenuController::Instance();
    if (!menu) co_return; // the game is being started again
    type = info->Get<MenuType>("MenuType");
    const Ptr<ChapterData> chapter = info->Get<Ptr<ChapterData>>("League");
    PopulateMap(chapter);
    if (chapter) chapter->SaveViewedChapter();
    menu->UpdateFightStackCount();
    menu->ShowSingleMenu(type, /*hideCurrent=*/false, /*ignoreInputLock=*/true);
    RestoreMapPortraits();
    PVESidebarController::ShowSidebar(/*show=*/true, /*createIfNeeded=*/true);
    const Ptr<MapNodeTemplateData> map =
        chapter ? ChapterManager::Instance()->GetChapterMapTemplateData(chapter->ID, PlayerInfoScript::Player().SelectedDifficulty)
                : nullptr;
    if (map && map->VipReq() > 0)
        VipUltil_R25::VerifyHasFunction(map->VipReq(), Bind(this, &MapCylinderStackController::OnCloseNotMeetRequirementScreen));
    co_await NextFrame();
}

void MapCylinderStackController::PopulateMap(const Ptr<ChapterData>& chapter)
{
    leagueData = chapter;
    if (!SpindleNetworkManager::IsOnline()) {
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"),
            ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC"), Bind(this, &MapCylinderStackController::OnClickRetryButton),
            ZQXLocalization::Get("!!BUTTON_RETRY"));
        return;
    }
    const Ref<MapCylinderController> map = MapCylinderController::Instance();
    if (!map) return;
    map->Populate(chapter);
    if (map->CylinderSpinScript) map->CylinderSpinScript->useTouchInput = !TutorialController::IsInFirstSteps();
}

void MapCylinderStackController::RestoreMapPortraits()
{
    if (const Ref<MapCylinderController> map = MapCylinderController::Instance()) Switch(map->PortraitSpawnParent, true);
}

void MapCylinderStackController::OnFocus()
{
    RestoreMapPortraits();
    StackBaseController::OnFocus();
}

void MapCylinderStackController::Back()
{
    if (const Ref<MapCylinderController> map = MapCylinderController::Instance()) map->CleanMap();
    StackBaseController::Back();
}

Routine MapCylinderStackController::PopRoutine()
{
    if (MapCylinderController::HasInstance()) MapCylinderController::Instance()->CleanMap();
    return StackBaseController::PopRoutine();
}

// ---- The player lacks the VIP level: the links beside the map go, then the map.

void MapCylinderStackController::OnCloseNotMeetRequirementScreen() { StartRoutine(WaitAndBack()); }

Routine MapCylinderStackController::WaitAndBack()
{
    for (const std::string_view name : {"UI_FrontEnd_PVE_Sidebar", "UI_FrontEnd_MapCylinderStack"}) {
        co_await Until([&] {
            const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
            return UIManager::Instance()->IsIdle() && top && top->GetObject().GetName().find(name) != std::string::npos;
        });
        TopMenuTitleBarController::Instance()->OnClickBack();
    }
}
