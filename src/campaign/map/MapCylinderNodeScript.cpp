#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapNodeTemplateData.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(MapCylinderNodeScript) {}
DESCRIBE(MapCylinderNodeEventTrigger) {}

void MapCylinderNodeScript::Populate(const Ptr<MapNodeClass>& data, const Ptr<Texture>& bossTexture, const Ptr<Texture>& normalTexture)
{
    NOT_BUILT();
}
void MapCylinderNodeScript::RefreshOverlay() { NOT_BUILT(); }
void MapCylinderNodeScript::RefreshQuestSelectedStatus() { NOT_BUILT(); }
void MapCylinderNodeScript::OnClickQuestNode(bool isAutoSelecting, bool shouldRotateCylinder) { NOT_BUILT(); }
void MapCylinderNodeScript::RemoveDependencies() { NOT_BUILT(); }
void MapCylinderNodeScript::PopulateMapPortrait() { NOT_BUILT(); }
void MapCylinderNodeScript::PopulateMapStar() { NOT_BUILT(); }
void MapCylinderNodeScript::SetInitialStatus() { NOT_BUILT(); }
void MapCylinderNodeScript::UpdateVisibility() { NOT_BUILT(); }
void MapCylinderNodeScript::RefreshPortraitTile(bool ignoreSwitchLoadout) { NOT_BUILT(); }
void MapCylinderNodeScript::HidePortraitTile() { NOT_BUILT(); }
void MapCylinderNodeScript::ShowXPPresentation(int amount) { NOT_BUILT(); }
Vector2 MapCylinderNodeScript::GetProjectedUIPos() const
{
    NOT_BUILT();
    return {};
}
Color MapCylinderNodeScript::GetVFXColor(int index) const
{
    NOT_BUILT();
    return {};
}
void MapCylinderNodeScript::ActivateClearVFX() { NOT_BUILT(); }
Ref<SceneObject> MapCylinderNodeScript::ClearVfxObject() const
{
    NOT_BUILT();
    return {};
}
void MapCylinderNodeScript::RefreshLineStatus() { NOT_BUILT(); }
void MapCylinderNodeScript::SetLineColors(const Color& color) { NOT_BUILT(); }
Ref<MapCylinderNodeScript> MapCylinderNodeScript::GetNextQuest(int path) const
{
    NOT_BUILT();
    return {};
}
Ref<MapCylinderNodeScript> MapCylinderNodeScript::GetPrevQuest() const
{
    NOT_BUILT();
    return {};
}
Ref<MapCylinderNodeScript> MapCylinderNodeScript::GetNextPrimalyQuest() const
{
    NOT_BUILT();
    return {};
}
Routine MapCylinderNodeScript::UnlockWalkLine()
{
    NOT_BUILT();
    return nullptr;
}
bool MapCylinderNodeScript::IsQuestNode() const
{
    NOT_BUILT();
    return {};
}
bool MapCylinderNodeScript::IsBoss() const
{
    NOT_BUILT();
    return {};
}
MapProgression MapCylinderNodeScript::ProgressionStatus() const
{
    NOT_BUILT();
    return {};
}
void MapCylinderNodeScript::OnCreated() {}
void MapCylinderNodeScript::OnFrame() {}
void MapCylinderNodeEventTrigger::OnPointerClick(PointerEvent& event) { NOT_BUILT(); }
