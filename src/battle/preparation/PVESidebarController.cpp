#include "battle/preparation/PVESidebarController.h"

#include "app/home/MenuType.h"
#include "app/home/SidebarLinkButton.h"
#include "app/home/TopMenuTitleBarController.h"
#include "campaign/MapCylinderStackController.h"
#include "store/offers/SidebarLinkData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static const ScreenFacts s_facts(
    "frontEnd_pve_sidebar", {.menusOnTop = {{MenuType::RBEEvent}}, .title = &TopMenuTitleBarController::ShowTourAndScore});

DESCRIBE(PVESidebarController)
{
    TEMPLATE("Prefabs/frontEnd_pve_sidebar");
    FIELD(links).Size(3);
    FIELDS(ShowTween, HideTween)
}

static bool IsStacked(const Ref<PVESidebarController>& sidebar)
{
    return sidebar && UIManager::Instance()->GetAllScreens().Contains(sidebar);
}

void PVESidebarController::ShowSidebar(bool show, bool createIfNeeded)
{
    const Ref<PVESidebarController> sidebar = UIManager::Instance()->TryGetScreen<PVESidebarController>();
    if (IsStacked(sidebar)) return PlayTween(show ? sidebar->ShowTween : sidebar->HideTween);
    if (show && createIfNeeded) UIManager::Instance()->QueuePush("frontEnd_pve_sidebar");
}

Routine PVESidebarController::PushRoutine(Ptr<ScreenInfo> info)
{
    ResetLinkData();
    PlayTween(ShowTween);
    return UIScreen::PushRoutine(info);
}

void PVESidebarController::OnFocus()
{
    UIScreen::OnFocus();
    ResetLinkData();
}

void PVESidebarController::ResetLinkData()
{
    const auto active = SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Map, SidebarLinkType::All);
    for (size_t i = 0; i < links.size(); ++i) links[i]->Populate(i < active.size() ? active[i] : nullptr, SidebarLinkLocation::Map);
}

static Routine LeaveMap(Ref<UIScreen> map, Ref<PVESidebarController> sidebar)
{
    co_await Until([sidebar] { return !IsStacked(sidebar) && UIManager::Instance()->IsIdle(); });
    map->Back();
}

// It is a strip over the map. A player who goes back means the map.
void PVESidebarController::Back()
{
    if (!UIManager::Instance()->IsIdle()) return;
    const Ref<MapCylinderStackController> map = UIManager::Instance()->TryGetScreen<MapCylinderStackController>();
    if (map && UIManager::Instance()->UnderTopScreen() == map) map->StartRoutine(LeaveMap(map, this));
    UIScreen::Back();
}
