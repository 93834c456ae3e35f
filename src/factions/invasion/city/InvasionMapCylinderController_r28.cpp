#include "factions/invasion/city/InvasionMapCylinderController_r28.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "campaign/map/MapTheme.h"
#include "campaign/MapThemeData.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"
#include "factions/invasion/city/InvasionMapCylinderLoader.h"
#include "factions/invasion/city/InvasionMapCylinderNodeScript_r28.h"
#include "factions/invasion/city/InvasionMapNodeInfoTileScript_r28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/shared/InvasionEnergy_R34.h"
#include "ui/TemplateParts.h"

static constexpr const char* kScreen = "frontEnd_invasion_cylinder_r28";

DESCRIBE(InvasionMapCylinderController_r28)
{
    FIELDS(QuestNodePrefab, SlotTilePrefab, SlotTileParent, BaseLineMaterial, LineWidth, LineSegmentPerMeter)
    OPTIONAL_FIELDS(CornerNodePrefab, QuestSelectSound, QuestClickSound, QuetClickBossSound, invasionStateBar, invasionEnergyRoot)
}

Ref<InvasionMapCylinderController_r28> InvasionMapCylinderController_r28::Instance()
{
    const Ref<InvasionMapCylinderLoader> loader = InvasionMapCylinderLoader::Instance();
    return loader ? loader->GetController() : nullptr;
}

Ref<InvasionMapCylinderController_r28> InvasionMapCylinderController_r28::Existing()
{
    return InvasionMapCylinderLoader::HasInstance() && InvasionMapCylinderLoader::Instance()->HasMap() ? Instance() : nullptr;
}

void InvasionMapCylinderController_r28::ForceStart()
{
    if (!std::exchange(isStartFuncCalled, true)) MakeGrid();
}

// ---- Loading

// Where something is to do.
static Ptr<InvasionMapNodeStateData> FirstNodeOf(const InvasionElementData_R28& city)
{
    if (city.IsDuringSetDefenseMode()) return city.GetTheFirstPrepareNode();
    return city.IsDefenseTeam() ? nullptr : city.GetTheFirstAvaiableAttackNode();
}

void InvasionMapCylinderController_r28::Populate(const Ptr<InvasionElementData_R28>& city)
{
    m_load.Stop();
    m_select.Stop();
    m_return.Stop();
    mInvasionElementData_R28 = city;
    if (city) {
        if (city->IsDefenseTeam() && city->IsUnderContructor() && city->isEmptySlot() && city->GetTheFirstPrepareNode())
            InvasionR28Util::ShowWarningSetDefenseSlotOnConstruction();
        const Ptr<InvasionMapNodeStateData> first = FirstNodeOf(*city);
        SelectedNodeIndex = first ? TFUtils::GetIntValue(first->NodeID) : 0;
        m_load = StartRoutine(Load(city));
    }
    PopulateInvasionEnegryCurreny();
}

void InvasionMapCylinderController_r28::PopulateInvasionEnegryCurreny()
{
    Switch(invasionEnergyRoot, true);
    InvasionEnergy_R34::ShowBelow(invasionEnergyRoot);
}

// Ends when the city is left or another one is wanted.
Routine InvasionMapCylinderController_r28::Load(Ptr<InvasionElementData_R28> city)
{
    const ICWaitIndicator::Hold ring(/*locksInput=*/false);
    const Ptr<InvasionCityLayoutData_r28> layout = city->CityLayout();
    const Ptr<MapThemeData> theme = layout ? layout->BGTheme() : nullptr;
    if (theme && ZQXResourceManager::IsUsingAssetBundles() && !theme->mapAssetBundle())
        co_await MapThemeData::LoadMapAssetBundleCoroutine(theme, nullptr, {});
    co_await NextFrame();
    CleanMap();
    CurrentCityLayout = layout;
    if (theme) Guarded("the map of the city " + city->ElementID(), [&] { DoPopulate(*layout, theme); });
    if (const Ref<TopMenuTitleBarController> title = TopMenuTitleBarController::Instance()) title->ForceShowHomeButton();
    co_await NextFrame(); // the first picture of a theme takes its time
}

void InvasionMapCylinderController_r28::DoPopulate(const InvasionCityLayoutData_r28& layout, const Ptr<MapThemeData>& theme)
{
    Switch(invasionStateBar, true);
    if (MapCam) MapCam->SetComponentEnabled(true);
    Switch(CylinderRootNode, m_isShown);
    SetActiveFor2DCanvas(true);
    for (const auto& [id, row] : layout.MapNodes) MakeNode(row, *theme);
    MakeScenery(theme, /*isInvasionMap=*/true);
    for (const auto& [id, node] : MapNodeScriptsDict) node->Populate(mInvasionElementData_R28->GetNode(id));
    if (theme->mapAssetBundle()) MapThemeData::UnloadMapAssetBundle(theme);
    RefreshMapVisualForAll();
    MoveToSelectNode(SelectedNodeIndex);
}

void InvasionMapCylinderController_r28::MakeNode(const InvasionMapNodeData_r28& row, const MapThemeData& theme)
{
    using enum InvasionCylinderMapNodeType;
    const Ref<SceneObject> cell = GetGridObject(row.Col, row.Row);
    if (!cell) return;
    Ref<SceneObject> look = row.NodeType == Corner ? CornerNodePrefab : QuestNodePrefab;
    if (row.NodeType != Node && row.NodeType != Corner) {
        const List<std::string>& buildings = row.NodeType == Building8x8 ? theme.BuildingPrefab8x8 : theme.BuildingPrefab8x4;
        if (!ZQXLODManager::IsHDDevice() || buildings.empty()) return;
        look = LoadThemeTemplate(theme, buildings[size_t(Random::Below(buildings.Count()))]);
    } else if (row.IsBoss) {
        // The theme's arena, which answers as a node of this map.
        const std::string folder = theme.BossNodePrefab.substr(0, theme.BossNodePrefab.rfind('/') + 1);
        if (const Ref<SceneObject> arena = LoadThemeTemplate(theme, folder + "InvasionBoss")) look = arena;
    }
    if (!look) return;
    const Ref<SceneObject> object = PutOnGround(look, cell, row.IsBoss);
    if (const Ref<InvasionMapCylinderNodeScript_r28> node = object->GetComponent<InvasionMapCylinderNodeScript_r28>()) {
        node->InvasionCityMapData = CurrentCityLayout;
        node->InvasionMapNodeData = CurrentCityLayout->FindNode(row.ID);
        MapNodeScriptsDict.Set(row.ID, node);
    }
}

void InvasionMapCylinderController_r28::CleanMap()
{
    for (const auto& [id, node] : std::exchange(MapNodeScriptsDict, {}))
        if (node) node->RemoveDependencies();
    ClearGround();
    InvasionMapCylinderNodeScript_r28::ClickedTile = nullptr;
    NodeSelected = false;
}

// ---- On the screen

void InvasionMapCylinderController_r28::ShowInvasionCylinder()
{
    m_isShown = true;
    Switch(CanvasRootNode, true);
    Switch(CylinderRootNode, true);
    Switch(MapCam, true);
}

void InvasionMapCylinderController_r28::HideInvasionCylinder()
{
    m_isShown = false;
    Switch(CanvasRootNode, false);
    Switch(CylinderRootNode, false); // with the camera of the ground
    Switch(MapCam, false);
}

void InvasionMapCylinderController_r28::CloseInvasionMap()
{
    m_load.Stop();
    m_select.Stop();
    m_return.Stop();
    CleanMap();
    HideInvasionCylinder();
    if (MapCam) MapCam->SetComponentEnabled(false);
    Switch(invasionStateBar, false);
    Switch(invasionEnergyRoot, false);
    mInvasionElementData_R28 = nullptr;
}

// ---- Nodes

void InvasionMapCylinderController_r28::MoveToSelectNode(int nodeIndex)
{
    m_select.Stop();
    m_select = StartRoutine(IESelectTheNode(nodeIndex));
}

Routine InvasionMapCylinderController_r28::IESelectTheNode(int nodeIndex)
{
    constexpr double kLongestWait = 5; // s, for a screen that is still on its way
    const std::string id = std::to_string(nodeIndex);
    if (!GetNode(id)) co_return;
    {
        const InputLock::Hold lock;
        co_await Seconds(0.5);
    }
    const double end = Clock::Real() + kLongestWait;
    while (!UIManager::Instance()->IsIdle() && Clock::Real() < end) co_await NextFrame();
    if (const Ref<InvasionMapCylinderNodeScript_r28> node = GetNode(id))
        node->OnClickQuestNode(/*isAutoSelecting=*/true, /*shouldRotateCylinder=*/true);
}

void InvasionMapCylinderController_r28::RefreshMapVisualForAll()
{
    for (const auto& [id, node] : MapNodeScriptsDict) {
        node->RefreshLineStatus();
        node->RefreshQuestSelectedStatus();
    }
}

void InvasionMapCylinderController_r28::RefreshAllNodesData()
{
    for (const auto& [id, node] : MapNodeScriptsDict) node->DidChangeMapNodeState(nullptr);
}

void InvasionMapCylinderController_r28::RefreshNodeData(const std::string& nodeId)
{
    if (const Ref<InvasionMapCylinderNodeScript_r28> node = GetNode(nodeId)) node->DidChangeMapNodeState(nullptr);
}

void InvasionMapCylinderController_r28::TakeNewState(const Ptr<InvasionElementData_R28>& city)
{
    mInvasionElementData_R28 = city;
    for (const auto& [id, node] : MapNodeScriptsDict) node->DidChangeMapNodeState(city->GetNode(id));
    RefreshMapVisualForAll();
}

RoutineHandle InvasionMapCylinderController_r28::StartCylinderMoveAnimation(
    const Ref<InvasionMapCylinderNodeScript_r28>& node, float seconds)
{
    return TurnToNode(Ref<Component>(node), AngleOf(node->GetTransform().GetPosition()), node->InvasionMapNodeData->IsBoss, seconds);
}

PortraitShowStatus InvasionMapCylinderController_r28::IsInvasionNodeVisible(const InvasionMapCylinderNodeScript_r28& node) const
{
    return VisibilityOf(node.GetTransform().GetPosition());
}

// ---- Back from a battle

void InvasionMapCylinderController_r28::OpenDefenseDetailInfoPopup(int nodeIndex, bool retry)
{
    m_return.Stop();
    m_return = StartRoutine(ReturnToPlaces(nodeIndex, retry));
}

// It ends where the way does: the invasion may be over, or the player has gone elsewhere.
Routine InvasionMapCylinderController_r28::ReturnToPlaces(int nodeIndex, bool retry)
{
    constexpr double kLongestWait = 10; // s for each screen
    double end = Clock::Real() + kLongestWait;
    while (MapNodeScriptsDict.empty() && Clock::Real() < end) co_await NextFrame();
    m_select.Stop(); // where the city would have begun
    co_await IESelectTheNode(nodeIndex);
    const auto info = [] { return FindOnStack<InvasionMapNodeInfoTileScript_r28>(); };
    for (end = Clock::Real() + kLongestWait; !(info() && info()->IsActive && UIManager::Instance()->IsIdle()); co_await NextFrame())
        if (Clock::Real() > end || !IsOnStack(kScreen)) co_return;
    info()->OnClickSetDefensive();
    const auto places = [] { return FindOnStack<InvasionMapSetDefensiveTeam_r28>(); };
    for (end = Clock::Real() + kLongestWait; !(places() && places()->IsActive); co_await NextFrame())
        if (Clock::Real() > end || !IsOnStack(kScreen)) co_return;
    const Ptr<InvasionMapNodeSlotStateData>& last = PlayerInfoScript::State().InvasionSlot;
    places()->UpdateDefenseSlotBySlotIndex(retry && last ? TFUtils::GetIntValue(last->SlotID) : places()->CurrentAttackableSlotIndex());
}
