#include "battle/preparation/PVEPrepScreenWrestlerLayoutTile.h"

#include "app/home/TopMenuTitleBarController.h"
#include "battle/hud/StipulationRuleController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(PVEPrepScreenWrestlerLayoutTile) {}

void PVEPrepScreenWrestlerLayoutTile::HideSpecialRules()
{
    const Ref<TopMenuTitleBarController> bar = TopMenuTitleBarController::Instance();
    if (!bar) return;
    for (const Ref<SceneObject>& icon : bar->ListGemIconInfo) Switch(icon, false);
    bar->isShowGemInfoRoot = false;
    bar->ActiveTitleBarSpecialRulesTrigger(false);
    bar->OnHideStipulation();
}

void PVEPrepScreenWrestlerLayoutTile::ShowSpecialRules(bool isFactionFeud)
{
    HideSpecialRules();
    const Ref<TopMenuTitleBarController> bar = TopMenuTitleBarController::Instance();
    StipulationRuleController& rules = *StipulationRuleController::Instance();
    rules.LoadData();
    if (!bar || isFactionFeud) return;
    for (const SpecialSubMatchType rule : {SpecialSubMatchType::GemModSpawn, SpecialSubMatchType::AlternateGemRate}) {
        if (!StipulationRuleController::HasRule(rule)) continue;
        rules.ShowGemInfoData(bar->ListGemIconInfo, rule);
        bar->isShowGemInfoRoot = true;
        bar->OnShowStipulation();
        bar->ActiveTitleBarSpecialRulesTrigger(true);
    }
}

// ---- The back key

static Callback<> PressArrow()
{
    const Ref<TopMenuTitleBarController> bar = TopMenuTitleBarController::Instance();
    return bar ? Callback<>(Bind(bar.get(), &TopMenuTitleBarController::OnClickBack)) : nullptr;
}

void PVEPrepScreenWrestlerLayoutTile::OnEnabled() { StartRoutine(ListenToBackKey()); }
void PVEPrepScreenWrestlerLayoutTile::OnDisabled() { BackButtonManager::StopListening(PressArrow()); }

// Who listens last is asked first, and the screen itself begins to listen once it has come.
Routine PVEPrepScreenWrestlerLayoutTile::ListenToBackKey()
{
    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    if (const Callback<> press = PressArrow()) BackButtonManager::Listen(press);
}
