#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(BattleHudControllerUI_R50) { SCENE("BattleScene_R50"); }
DESCRIBE(BattleHudControllerUI_R50::GemModifierTriggerFXTemplateInfo) { FIELDS(templates, placement, eulerAngles) }
DESCRIBE(BattleHudControllerUI_R50::GemModifierTriggerFXInfo) { FIELDS(templates) }
DESCRIBE(BattleHudControllerUI_R50::ComboCounterInfo) { FIELDS(tweenControllers, hideTweenController, label) }

BattleHudControllerUI_R50::BattleHudControllerUI_R50() = default;
BattleHudControllerUI_R50::~BattleHudControllerUI_R50() = default;

void BattleHudControllerUI_R50::Init() { NOT_BUILT(); }
void BattleHudControllerUI_R50::EnableBattleHudCanvas(bool) { NOT_BUILT(); }
void BattleHudControllerUI_R50::EnableTextToFitScale(bool) { NOT_BUILT(); }
void BattleHudControllerUI_R50::PopulateAutoPlayAndSpeedUp() { NOT_BUILT(); }
bool BattleHudControllerUI_R50::ShouldShowSpeedupTutorial()
{
    NOT_BUILT();
    return false;
}
bool BattleHudControllerUI_R50::ShouldShowAutoplayTutorial()
{
    NOT_BUILT();
    return false;
}
bool BattleHudControllerUI_R50::HasActionTime() const
{
    NOT_BUILT();
    return playerCountDownTime > 0;
}
void BattleHudControllerUI_R50::ClosePopupWhenMatchOver(const Ptr<SimplePopupController::PopupData>& popup) { popupsToClose.Add(popup); }
void BattleHudControllerUI_R50::FadeOutWrestlerFight() { NOT_BUILT(); }
void BattleHudControllerUI_R50::FadeInWrestlerFight() { NOT_BUILT(); }

void BattleHudControllerUI_R50::OnCreated() { Singleton::OnCreated(); }
void BattleHudControllerUI_R50::OnEnabled() {}
void BattleHudControllerUI_R50::OnDisabled() {}
void BattleHudControllerUI_R50::OnFirstFrame() {}
void BattleHudControllerUI_R50::OnFrame() {}
void BattleHudControllerUI_R50::OnAppPause(bool) {}
void BattleHudControllerUI_R50::OnDestroyed() { Singleton::OnDestroyed(); }
