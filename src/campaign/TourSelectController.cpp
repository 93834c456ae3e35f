#include "campaign/TourSelectController.h"
#include "campaign/Chapter_R46.h"
#include "campaign/TourTileScript.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(TourSelectController) {}

void TourSelectController::Populate(bool keepPosition, std::string focusTour, bool refreshBadges) { NOT_BUILT(); }
void TourSelectController::SetTourSelected(const std::string& chapterId) { NOT_BUILT(); }
void TourSelectController::ProceedToCylinderMap(const Ptr<ChapterData>& chapter) { NOT_BUILT(); }
void TourSelectController::ProceedToCylinderMap(const Ptr<Chapter_R46>& chapter) { NOT_BUILT(); }
void TourSelectController::CenteringPanel(std::string_view chapterId) { NOT_BUILT(); }
void TourSelectController::SetLeagueUnlockSequence(const std::string& chapterId) { NOT_BUILT(); }
void TourSelectController::SetDifficultyUnlockSequence(const std::string& chapterId, int difficulty) { NOT_BUILT(); }
void TourSelectController::MenuShowFunc() { NOT_BUILT(); }
void TourSelectController::OnClickBack() { NOT_BUILT(); }
void TourSelectController::PopulateUITopSection() { NOT_BUILT(); }
void TourSelectController::UpdateShopBadging() { NOT_BUILT(); }
void TourSelectController::RefreshGrandTourRankFooter() { NOT_BUILT(); }
void TourSelectController::OnClickTicket() { NOT_BUILT(); }
void TourSelectController::OnClickAddTicketButton() { NOT_BUILT(); }
void TourSelectController::OnClickShopButton() { NOT_BUILT(); }
void TourSelectController::OnClickDifficultySelected(int difficulty) { NOT_BUILT(); }
void TourSelectController::OnClickDifficultR42(int difficulty) { NOT_BUILT(); }
void TourSelectController::OnClickDifficulty() { NOT_BUILT(); }
void TourSelectController::DifficultyMenuHideCallback() { NOT_BUILT(); }
void TourSelectController::UpdateDifficulty() { NOT_BUILT(); }
void TourSelectController::UpdateTabBadges(int difficulty) { NOT_BUILT(); }
void TourSelectController::UpdateDifficultyNEWTag() { NOT_BUILT(); }
Routine TourSelectController::PushRoutine(Ptr<ScreenInfo> info)
{
    NOT_BUILT();
    return nullptr;
}
Routine TourSelectController::PopRoutine()
{
    NOT_BUILT();
    return nullptr;
}
void TourSelectController::OnFocus() { NOT_BUILT(); }
void TourSelectController::OnLostFocus() { NOT_BUILT(); }
void TourSelectController::Back() { NOT_BUILT(); }
void TourSelectController::OnCreated() {}
void TourSelectController::OnEnabled() {}
void TourSelectController::OnDisabled() {}
void TourSelectController::OnDestroyed() {}
