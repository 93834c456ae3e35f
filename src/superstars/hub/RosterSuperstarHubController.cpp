#include "superstars/hub/RosterSuperstarHubController.h"

#include "app/home/ScreenQueries.h"
#include "engine/core/Math.h"
#include "engine/core/NotBuilt.h"
#include "engine/scene/SceneObject.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "ui/stack/UITabManager.h"

DESCRIBE(RosterSuperstarHubController) {}

bool RosterSuperstarHubController::IsOpen() { return bool(FindOnStack<RosterSuperstarHubController>()); }
void RosterSuperstarHubController::Setup() {}
Ref<RosterSuperstarDetailsController> RosterSuperstarHubController::rosterDetailTab()
{
    NOT_BUILT();
    return nullptr;
}
void RosterSuperstarHubController::UpdateWrestler() { NOT_BUILT(); }
void RosterSuperstarHubController::UpdateWrestler(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
void RosterSuperstarHubController::LoadSpecificSuperStar(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
int RosterSuperstarHubController::UpdateLevelUpStatus(bool, bool, bool, bool)
{
    NOT_BUILT();
    return 0;
}
void RosterSuperstarHubController::UpdateSimpleLevelText() { NOT_BUILT(); }
void RosterSuperstarHubController::UpdateTokenAmountsOnDetailsTab() { NOT_BUILT(); }
void RosterSuperstarHubController::ReUpdateRosterDetailFillStarTab() { NOT_BUILT(); }
void RosterSuperstarHubController::Handle3DModelVisibility() { NOT_BUILT(); }
Routine RosterSuperstarHubController::PulseStars(float)
{
    NOT_BUILT();
    co_return;
}
void RosterSuperstarHubController::SetFusedStar(int, WrestlerTier, bool) { NOT_BUILT(); }
void RosterSuperstarHubController::SetFusedStar(const Ref<RarityStarTileScript>&, WrestlerTier, bool) { NOT_BUILT(); }
void RosterSuperstarHubController::PopulateWrestlerStats() { NOT_BUILT(); }
void RosterSuperstarHubController::SpawnWrestler2dSprite(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
void RosterSuperstarHubController::OnOpenTitlesScreen() { NOT_BUILT(); }
void RosterSuperstarHubController::OnCloseTitlesScreen() { NOT_BUILT(); }
bool RosterSuperstarHubController::IsActiveUpgradeSSTorvoQuest()
{
    NOT_BUILT();
    return false;
}

// ---- Fusing

Routine RosterSuperstarHubController::QuickHideHub(bool)
{
    NOT_BUILT();
    co_return;
}
Vector3 RosterSuperstarHubController::PosterSpawnPos() const
{
    NOT_BUILT();
    return {};
}
Routine RosterSuperstarHubController::FinishEvoEnhanceSequence()
{
    NOT_BUILT();
    co_return;
}
void RosterSuperstarHubController::OnRecruitByShardSuccess() { NOT_BUILT(); }

// ---- Trainers

bool RosterSuperstarHubController::CheckUnsetTrainer(bool, const std::string&)
{
    NOT_BUILT();
    return false;
}
bool RosterSuperstarHubController::R26CheckUnsetTrainer(const Ptr<WrestlerItem>&)
{
    NOT_BUILT();
    return false;
}
Routine RosterSuperstarHubController::CoMoveToSSManageUI(Ptr<WrestlerItem>)
{
    NOT_BUILT();
    co_return;
}
void RosterSuperstarHubController::OnBackToTrainer() { NOT_BUILT(); }
void RosterSuperstarHubController::R49MentorUpdateWrestler(const Ptr<WrestlerItem>&, bool) { NOT_BUILT(); }
void RosterSuperstarHubController::UpdateSSNewStack() { NOT_BUILT(); }
void RosterSuperstarHubController::PopulateTrainerBoostInfo() { NOT_BUILT(); }
void RosterSuperstarHubController::ShowBoostInfo() { NOT_BUILT(); }
void RosterSuperstarHubController::HideBoostInfo() { NOT_BUILT(); }
Ref<SceneObject> RosterSuperstarHubController::GetTrainerTabGameObject() const
{
    NOT_BUILT();
    return nullptr;
}
Ref<SceneObject> RosterSuperstarHubController::GetTrainerSlotGameObject(int) const
{
    NOT_BUILT();
    return nullptr;
}
Ref<SceneObject> RosterSuperstarHubController::GetTrainerSetButtonGameObject(int) const
{
    NOT_BUILT();
    return nullptr;
}
