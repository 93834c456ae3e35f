#include "battle/hud/AbilityPopupController.h"
#include "engine/core/NotBuilt.h"
#include "ui/stack/UIManager.h"

DESCRIBE(AbilityPopupController) {}

Ref<AbilityPopupController> AbilityPopupController::Instance()
{
    return UIManager::Instance() ? UIManager::Instance()->TryGetScreen<AbilityPopupController>() : nullptr;
}

Routine AbilityPopupController::PushRoutine(Ptr<ScreenInfo> info) { return UIScreen::PushRoutine(info); }
void AbilityPopupController::CloseScreen() { UIScreen::CloseScreen(); }
bool AbilityPopupController::Populate(PlayerType)
{
    NOT_BUILT();
    return false;
}
void AbilityPopupController::ResetCardInfo() { NOT_BUILT(); }
void AbilityPopupController::SetSelectedTile(const Ref<AbilityFillTileScript>&, bool) { NOT_BUILT(); }
void AbilityPopupController::UpdateCardInfo(int) { NOT_BUILT(); }
std::string AbilityPopupController::GreyoutFreezePinBarSentence(const std::string& text) { return text; }
void AbilityPopupController::OnClickUseButton() { NOT_BUILT(); }
void AbilityPopupController::OnUseAbilityRefused(Completion<>) { usingAbility = false; }
void AbilityPopupController::ClearAbilityMeter(const std::string&, Completion<>) { NOT_BUILT(); }
void AbilityPopupController::StepUseAbility(const std::string&, Completion<>) { NOT_BUILT(); }
Routine AbilityPopupController::IEPlayStepUseAbility(Completion<>) { return nullptr; }
Routine AbilityPopupController::Leave() { return nullptr; }
void AbilityPopupController::Show(bool) { NOT_BUILT(); }
void AbilityPopupController::Hide() { NOT_BUILT(); }
void AbilityPopupController::OnClickHide() { NOT_BUILT(); }
void AbilityPopupController::HideToolTips() { NOT_BUILT(); }
void AbilityPopupController::SetMusicFilter(float) { NOT_BUILT(); }
void AbilityPopupController::SetSFXFilter(float) { NOT_BUILT(); }
void AbilityPopupController::PlayShowPopupSound() { NOT_BUILT(); }
void AbilityPopupController::PlayHidePopupSound() { NOT_BUILT(); }
Ref<SceneObject> AbilityPopupController::GetSpawnNodeAbility(const std::string&) const { return nullptr; }
bool AbilityPopupController::AbilityDisplayOpen() const { return false; }
