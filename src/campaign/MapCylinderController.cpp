#include "campaign/MapCylinderController.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Reset.h"

DESCRIBE(MapCylinderController) {}

static const OnReload s_reset([] { MapCylinderController::QuestMapDirectJumpInProcess = false; });
Ref<MapCylinderController> MapCylinderController::Instance() { return nullptr; }
bool MapCylinderController::HasInstance() { return false; }
void MapCylinderController::ForceStart() { NOT_BUILT(); }
void MapCylinderController::Populate(const Ptr<ChapterData>& chapter) { NOT_BUILT(); }
void MapCylinderController::CleanMap() { NOT_BUILT(); }
void MapCylinderController::SetActiveFor2DCanvas(bool active) { NOT_BUILT(); }
void MapCylinderController::LoadMapLayoutData(const Ptr<ChapterData>& chapter) { NOT_BUILT(); }
std::string MapCylinderController::GetGridKeyString(int column, int row)
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> MapCylinderController::GetGridObject(int column, int row) const
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> MapCylinderController::GetQuestObject(std::string_view questId) const
{
    NOT_BUILT();
    return {};
}
Ref<MapCylinderNodeScript> MapCylinderController::GetQuestNode(std::string_view questId) const
{
    NOT_BUILT();
    return {};
}
Ref<MapCylinderNodeScript> MapCylinderController::GetQuestByName(std::string_view levelNumber) const
{
    NOT_BUILT();
    return {};
}
Ref<MapCylinderNodeScript> MapCylinderController::GetMapNodeScript(int index) const
{
    NOT_BUILT();
    return {};
}
List<Ref<MapCylinderNodeScript>> MapCylinderController::GetNextNodes(const MapCylinderNodeScript& node) const
{
    NOT_BUILT();
    return {};
}
Ref<MapCylinderNodeScript> MapCylinderController::GetNextNode(const MapNodeClass& node) const
{
    NOT_BUILT();
    return {};
}
bool MapCylinderController::ShowQuestInfo(std::string_view questId)
{
    NOT_BUILT();
    return {};
}
void MapCylinderController::UpdateQuestMapNodeUnlockStatus() { NOT_BUILT(); }
void MapCylinderController::UpdateQuestMapNodeUnlockStatus_R46() { NOT_BUILT(); }
void MapCylinderController::RefreshMapVisualForAll(bool updateStatus) { NOT_BUILT(); }
void MapCylinderController::ShowProgress() { NOT_BUILT(); }
void MapCylinderController::UpdateUIForSelectedGender() { NOT_BUILT(); }
void MapCylinderController::ReSelectCurrentSelectedQuest(const Ptr<QuestData>& quest) { NOT_BUILT(); }
bool MapCylinderController::IsChapterJoined() const
{
    NOT_BUILT();
    return {};
}
RoutineHandle MapCylinderController::StartCylinderMoveAnimation(const Ref<MapCylinderNodeScript>& node, float seconds)
{
    NOT_BUILT();
    return {};
}
RoutineHandle MapCylinderController::StartCylinderMoveAnimation(std::string_view questId, float seconds)
{
    NOT_BUILT();
    return {};
}
RoutineHandle MapCylinderController::SetCylinderMoveAnimation(const Ref<MapCylinderNodeScript>& node, Vector3 target, float seconds)
{
    NOT_BUILT();
    return {};
}
PortraitShowStatus MapCylinderController::IsQuestNodeVisible(const MapCylinderNodeScript& node) const
{
    NOT_BUILT();
    return {};
}
void MapCylinderController::PlayMapSound(const Ptr<AudioClip>& clip) { NOT_BUILT(); }
void MapCylinderController::PlayLineLoopSound(bool on) { NOT_BUILT(); }
void MapCylinderController::FixShaders() { NOT_BUILT(); }
void MapCylinderController::FixShader(const Ptr<Material>& material) { NOT_BUILT(); }
Routine MapCylinderController::TintMapObjectsCo(Color primary1, Color primary2, Color secondary1, Color secondary2)
{
    NOT_BUILT();
    return nullptr;
}
void MapCylinderController::TintMapObjects(const Color& primary1, const Color& primary2, const Color& secondary1, const Color& secondary2)
{
    NOT_BUILT();
}
void MapCylinderController::TintObjects(SceneObject& object, const Color& material, const Color& sprite) { NOT_BUILT(); }
void MapCylinderController::PlayResetChapter() { NOT_BUILT(); }
Routine MapCylinderController::FirstTimeClearedPresentation()
{
    NOT_BUILT();
    return nullptr;
}
Routine MapCylinderController::UnlockSequenceCheckSequence()
{
    NOT_BUILT();
    return nullptr;
}
void MapCylinderController::CheckUnlockSequence() { NOT_BUILT(); }
Routine MapCylinderController::AutoClickNode()
{
    NOT_BUILT();
    return nullptr;
}
bool MapCylinderController::IsFemaleOnlyBook() const
{
    NOT_BUILT();
    return {};
}
void MapCylinderController::ShowFactionXPPresentation() { NOT_BUILT(); }
void MapCylinderController::PopulateEnforcer() { NOT_BUILT(); }
void MapCylinderController::OnClickEnforcer() { NOT_BUILT(); }
void MapCylinderController::PopulateLeaderboard() { NOT_BUILT(); }
void MapCylinderController::OnClickLeaderboard() { NOT_BUILT(); }
void MapCylinderController::OnOpenLeaderboardPopup() { NOT_BUILT(); }
void MapCylinderController::OnOpenLeaderboardPopup_R505() { NOT_BUILT(); }
void MapCylinderController::UpdateQuestLockTile() { NOT_BUILT(); }
void MapCylinderController::UpdateGrandTourUI() { NOT_BUILT(); }
void MapCylinderController::OnJoinChapter(bool success) { NOT_BUILT(); }
void MapCylinderController::MenuHideFunc() { NOT_BUILT(); }
void MapCylinderController::OnFrame() {}
void MapCylinderController::OnDestroyed() {}
