#include "factions/invasion/city/InvasionMapCylinderNodeScript_r28.h"

#include "app/home/ScreenQueries.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "factions/invasion/city/InvasionMapCylinderController_r28.h"
#include "factions/invasion/city/InvasionMapNodeInfoTileScript_r28.h"
#include "factions/invasion/city/InvasionMapSlotTileScript_r28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(InvasionMapCylinderNodeScript_r28) { FIELDS(ObjectsToEnableWhenUnlocked, ObjectsToEnableWhenSelected, ObjectsToEnableWhenCleared) }

void InvasionMapCylinderNodeScript_r28::Populate(const Ptr<InvasionMapNodeStateData>& state)
{
    m_map = GetComponentAbove<InvasionMapCylinderController_r28>();
    StarScript = Instantiate(m_map->SlotTilePrefab, m_map->SlotTileParent)->GetComponent<InvasionMapSlotTileScript_r28>();
    StarScript->Populate(this);
    if (!InvasionMapNodeData->IsBoss) DrawInvasionLine();
    DidChangeMapNodeState(state);
}

void InvasionMapCylinderNodeScript_r28::RemoveDependencies()
{
    for (MapPath& path : m_paths) path.Clear();
    if (StarScript) DestroySoon(&StarScript->GetObject());
    StarScript = nullptr;
}

void InvasionMapCylinderNodeScript_r28::OnFrame()
{
    if (StarScript) StarScript->UpdateVisibility(m_map->IsInvasionNodeVisible(*this));
}

Vector2 InvasionMapCylinderNodeScript_r28::GetProjectedUIPos() const
{
    return m_map && m_map->MapCam ? Vector2(m_map->MapCam->WorldToScreen(GetTransform().GetPosition())) : Vector2();
}

// ---- The ways on

List<Ref<SceneObject>> InvasionMapCylinderNodeScript_r28::GetAllInvasionGridNodesUntilNextQuest(const std::string& first) const
{
    constexpr int kMostNodes = 6;
    List<Ref<SceneObject>> cells{m_map->GetGridObject(InvasionMapNodeData->Col, InvasionMapNodeData->Row)};
    const InvasionMapNodeData_r28* row = InvasionCityMapData->FindNode(first);
    for (int i = 0; i < kMostNodes && row; ++i) {
        if (const Ref<SceneObject> cell = m_map->GetGridObject(row->Col, row->Row)) cells.Add(cell);
        if (row->NodeType == InvasionCylinderMapNodeType::Node) break;
        row = InvasionCityMapData->FindNode(row->NextPoint1.empty() ? row->NextPoint2 : row->NextPoint1);
    }
    return cells;
}

void InvasionMapCylinderNodeScript_r28::DrawInvasionLine()
{
    constexpr float kPointsPerSegmentUnit = 10;
    const std::string next[] = {InvasionMapNodeData->NextPoint1, InvasionMapNodeData->NextPoint2};
    for (size_t n = 0; n < m_paths.size() && !next[n].empty(); ++n) {
        MapPath& path = m_paths[n];
        path.Lay(GetAllInvasionGridNodesUntilNextQuest(next[n]), kPointsPerSegmentUnit * m_map->LineSegmentPerMeter);
        if (path.PointCount() == 0) continue;
        path.line =
            path.MakeLine("Line " + InvasionMapNodeData->ID + "_" + std::to_string(n), *this, m_map->BaseLineMaterial, m_map->LineWidth);
        path.line->SetPoints(path.PointsOf(*this, path.PointCount()));
    }
}

static bool IsDefended(const InvasionElementData_R28& city) { return city.IsDefenseTeam() || city.IsDuringSetDefenseMode(); }

bool InvasionMapCylinderNodeScript_r28::CanBeAttacked() const
{
    return InvasionMapNodeState && !IsDefended(InvasionMapNodeState->ElementData) && InvasionMapNodeState->CanBeAttacked;
}

// They open once all who defend this node are beaten.
void InvasionMapCylinderNodeScript_r28::RefreshLineStatus()
{
    const MiscParams& looks = MiscParams::Instance();
    const bool isOpen = CanBeAttacked() && InvasionMapNodeState->IsTakenOver();
    const Color& color = isOpen ? looks.InvasionCanAttackColor : looks.InvasionCannotAttackColor;
    for (const MapPath& path : m_paths)
        if (path.line) path.line->SetColors(color, color);
}

// ---- Look

static void Grow(const Ref<SceneObject>& object)
{
    Tween::Stop(object); // it may have been chosen a moment ago
    object->GetTransform().SetLocalScale({0.5f, 0.5f, 0.5f});
    Tween::Scale(object, {1, 1, 1}, 0.5f);
}

void InvasionMapCylinderNodeScript_r28::RefreshQuestSelectedStatus()
{
    const bool isSelected = ClickedTile && ClickedTile.get() == this;
    for (const Ref<SceneObject>& object : ObjectsToEnableWhenSelected) {
        const bool comes = isSelected && !object->IsActiveItself();
        Switch(object, isSelected);
        if (comes) Grow(object);
    }
    if (StarScript) StarScript->ActiveDefeatedUI(isSelected);
}

void InvasionMapCylinderNodeScript_r28::DidChangeMapNodeState(const Ptr<InvasionMapNodeStateData>& state)
{
    if (state) InvasionMapNodeState = state;
    if (!InvasionMapNodeState) return;
    if (StarScript) StarScript->RefreshSlotData(InvasionMapNodeState);
    const Ref<InvasionMapNodeInfoTileScript_r28> info = FindOnStack<InvasionMapNodeInfoTileScript_r28>();
    if (info && info->MapNodeState() && info->MapNodeState()->NodeID == InvasionMapNodeState->NodeID)
        info->PopulateSlotStateData(InvasionMapNodeState, /*playTween=*/false);
    UpdateNodeUI();
}

// In a city that is defended all nodes are alike.
void InvasionMapCylinderNodeScript_r28::UpdateNodeUI()
{
    const bool isDefended = IsDefended(InvasionMapNodeState->ElementData), isOpen = isDefended || CanBeAttacked();
    const bool isBeaten = CanBeAttacked() && !InvasionMapNodeState->IsDefenseEmpty() && InvasionMapNodeState->IsTakenOver();
    for (const Ref<SceneObject>& object : ObjectsToEnableWhenUnlocked) Switch(object, isOpen && !isBeaten);
    for (const Ref<SceneObject>& object : ObjectsToEnableWhenCleared) Switch(object, isBeaten);
    if (const Ref<ClipPlayer> idle = GetComponent<ClipPlayer>()) {
        if (!CanBeAttacked()) idle->Stop();
        else if (!idle->IsPlaying()) idle->Play();
    }
    const MiscParams& looks = MiscParams::Instance();
    const Color color = isOpen ? Color() : looks.InvasionCannotAttackColor;
    for (const Ref<Renderer>& renderer : GetComponentsBelow<Renderer>(Inactive::Include))
        if (renderer->GetSharedMaterial() && renderer->GetSharedMaterial()->HasProperty("_Color") &&
            renderer->GetSharedMaterial()->GetColor("_Color") != color)
            renderer->GetMaterial()->SetColor("_Color", color);
}

// ---- Taps

// In defence, the last node comes first: whoever holds it has the city.
static bool WantsFinalNodeFirst(const InvasionMapNodeStateData& node)
{
    const InvasionElementData_R28& city = node.ElementData;
    const Ptr<InvasionMapNodeStateData> last = city.FinalNodeStateData();
    return !node.IsFinal() && city.IsDefenseTeam() && city.IsDuringSetDefenseMode() && last && last->FilledDefenseSlots() == 0;
}

void InvasionMapCylinderNodeScript_r28::ShowInfo()
{
    if (WantsFinalNodeFirst(*InvasionMapNodeState))
        InvasionR28Util::Show("!!INVASION_POPUP_FINAL_NODE_NEED_TO_BE_SETTED_UP_TITTLE",
            ZQXLocalization::Get("!!INVASION_POPUP_FINAL_NODE_NEED_TO_BE_SETTED_UP_CONTENT"));
    if (CanBeAttacked() && InvasionMapNodeState->FilledDefenseSlots() > 0)
        InvasionMapNodeData->IsBoss ? m_map->PlayActiveBossClickSound() : m_map->PlayActiveQuestClickSound();
    if (const Ref<InvasionMapNodeInfoTileScript_r28> info = FindOnStack<InvasionMapNodeInfoTileScript_r28>())
        info->PopulateSlotStateData(InvasionMapNodeState, /*playTween=*/true);
    else
        UIManager::Instance()->QueuePush(
            "frontEnd_invasion_slot_info_r28", New<ScreenInfo>(ScreenInfo{{"MapNodeState", InvasionMapNodeState}}));
    ClickedTile = this;
}

void InvasionMapCylinderNodeScript_r28::OnClickQuestNode(bool isAutoSelecting, bool shouldRotateCylinder)
{
    const Ref<UIManager>& stack = UIManager::Instance();
    if (!m_map || m_map->NodeSelected || !InvasionMapNodeState || !stack || !stack->IsIdle()) return;
    m_map->PlayQuestClickSound();
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    if (invasions && invasions->isInvasionEnd()) return InvasionR28Util::ShowEndInvasionPopup();
    if (!IsDefended(InvasionMapNodeState->ElementData) && !InvasionMapNodeState->CanBeAttacked)
        Toast("!!INVASION_POPUP_PREVIOUS_NODE_WARNING_CONTENT");

    const Ref<InvasionMapNodeInfoTileScript_r28> info = FindOnStack<InvasionMapNodeInfoTileScript_r28>();
    if (info && info->MapNodeState() == InvasionMapNodeState && info->IsAnyTweenActive()) return;
    if (info && info->IsOpen() && ClickedTile && ClickedTile.get() == this) {
        if (!isAutoSelecting) {
            info->CloseEventInfo();
            ClickedTile = nullptr;
        }
    } else {
        const std::string top = TopScreenName();
        if (top != "frontEnd_invasion_cylinder_r28" && top != "frontEnd_invasion_slot_info_r28" && top != "frontEnd_pve_sidebar") return;
        ShowInfo();
    }
    m_map->RefreshMapVisualForAll();
    if (shouldRotateCylinder) m_map->StartCylinderMoveAnimation(this, 0);
}
