// MapCylinderNodeScript: the ways from one quest to the next.
#include "campaign/map/MapCylinderNodeScript.h"

#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/map/MapPortraitTileScript.h"
#include "campaign/map/MapStarTileScript.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/MapThemeData.h"
#include "campaign/QuestData.h"
#include "data/MiscParams.h"
#include "engine/render/LineRenderer.h"
#include "engine/scene/Instantiate.h"
#include "ui/effects/UVScrollScript.h"

static const Color kGrey(0.5f, 0.5f, 0.5f, 1);

const std::string& MapCylinderNodeScript::NextNodeOf(int path) const { return path == 0 ? MapNodeData->NextNode1 : MapNodeData->NextNode2; }
static const std::string& WayOn(const MapNodeClass& node) { return node.NextNode1.empty() ? node.NextNode2 : node.NextNode1; }

// ---- Lines. They turn with the ground, so their points are set once.

List<Ref<SceneObject>> MapCylinderNodeScript::GetAllGridNodesUntilNextQuest(int path) const
{
    constexpr int kMostNodes = 6;
    const Ref<ChapterManager>& maps = ChapterManager::Instance();
    const Ptr<ChapterData> chapter = MapNodeData->Quest ? MapNodeData->Quest->Chapter() : nullptr;
    const Ptr<MapNodeTemplateData> map = maps && chapter ? maps->GetChapterMapTemplateData(chapter->ID, 0) : nullptr;
    if (!map) return {};
    List<Ref<SceneObject>> cells{m_map->GetGridObject(MapNodeData->Col, MapNodeData->Row)};
    std::string id = NextNodeOf(path);
    for (int i = 0; i < kMostNodes; ++i) {
        const Ptr<MapNodeClass> node = map->MapNodesAssignDict().Get(id);
        if (!node) break;
        if (const Ref<SceneObject> cell = m_map->GetGridObject(node->Col, node->Row)) cells.Add(cell);
        if (node->NodeType == CylinderMapNodeType::Quest) break;
        id = WayOn(*node);
    }
    return cells;
}

void MapCylinderNodeScript::DrawLine()
{
    constexpr float kPointsPerSegmentUnit = 10;
    for (int n = 0; n < int(kPaths) && !NextNodeOf(n).empty(); ++n) {
        MapPath& path = m_paths[size_t(n)];
        path.Lay(GetAllGridNodesUntilNextQuest(n), kPointsPerSegmentUnit * m_map->LineSegmentPerMeter);
        if (path.cells.empty()) continue;
        path.line =
            path.MakeLine("Line " + MapNodeData->NodeIndex + "_" + std::to_string(n), *this, m_map->BaseLineMaterial, m_map->LineWidth);
        path.line->SetPoints(path.PointsOf(*this, path.PointCount()));
    }
}

void MapCylinderNodeScript::SetLineColors(const Color& color)
{
    for (const MapPath& path : m_paths)
        if (path.line) path.line->SetColors(color, color);
}

Color MapCylinderNodeScript::ColorOfWayTo(const MapCylinderNodeScript& next, const Ptr<MapThemeData>& theme, const Color& otherwise)
{
    const MapNodeClass& data = *next.MapNodeData;
    if (data.Quest && data.Quest->ListSubMatchType().Contains(SpecialSubMatchType::Survival))
        return MiscParams::Instance().SurvivalPathColor;
    return theme ? theme->GetPathColor(data.PathType) : otherwise;
}

void MapCylinderNodeScript::RefreshLineStatus()
{
    if (!IsQuestNode() || !MapNodeData->Quest) return;
    const Ptr<MapThemeData> theme = Theme();
    for (int n = 0; n < int(kPaths) && !NextNodeOf(n).empty(); ++n) {
        const Ref<MapCylinderNodeScript> next = GetNextQuest(n);
        if (!next || !next->MapNodeData->Quest) return;
        const bool isOpen = next->ProgressionStatus() != MapProgression::Locked;
        if (const Ref<LineRenderer> line = m_paths[size_t(n)].line) {
            const Color color = isOpen ? ColorOfWayTo(*next, theme, kGrey) : kGrey;
            line->SetColors(color, color);
            // The picture runs along an open way.
            if (isOpen) line->GetObject().GetOrAddComponent<UVScrollScript>().uvAnimationRate = {-3, 0};
            else if (const Ref<UVScrollScript> scroll = line->GetComponent<UVScrollScript>()) scroll->uvAnimationRate = {};
        }
        if (!NextQuests.Contains(next->MapNodeData->Quest)) NextQuests.Add(next->MapNodeData->Quest);
    }
}

// ---- Neighbours. A layout may lead in a circle, so no search takes more steps than there are nodes.

Ref<MapCylinderNodeScript> MapCylinderNodeScript::GetNextQuest(int path) const
{
    const List<Ref<MapCylinderNodeScript>>& nodes = m_map->MapNodeScripts;
    std::string id = NextNodeOf(path);
    for (int steps = 0; steps <= nodes.Count() && !id.empty(); ++steps) {
        const Ref<MapCylinderNodeScript> node = nodes.Find([&](const auto& other) { return other && other->MapNodeData->NodeIndex == id; });
        if (!node || node->IsQuestNode()) return node;
        id = WayOn(*node->MapNodeData);
    }
    return nullptr;
}

Ref<MapCylinderNodeScript> MapCylinderNodeScript::GetPrevQuest() const
{
    const List<Ref<MapCylinderNodeScript>>& nodes = m_map->MapNodeScripts;
    std::string id = MapNodeData->NodeIndex;
    for (int steps = 0; steps <= nodes.Count(); ++steps) {
        const Ref<MapCylinderNodeScript> node = nodes.Find(
            [&](const auto& other) { return other && (other->MapNodeData->NextNode1 == id || other->MapNodeData->NextNode2 == id); });
        if (!node || node->IsQuestNode()) return node;
        id = node->MapNodeData->NodeIndex;
    }
    return nullptr;
}

Ref<MapCylinderNodeScript> MapCylinderNodeScript::GetNextPrimalyQuest() const
{
    const auto isOpen = [](const Ref<MapCylinderNodeScript>& node) { return node->ProgressionStatus() == MapProgression::Unlocked; };
    const auto pathOf = [](const Ref<MapCylinderNodeScript>& node) { return node->MapNodeData->PathType; };
    Ref<MapCylinderNodeScript> node = const_cast<MapCylinderNodeScript*>(this);
    for (int steps = 0; steps <= m_map->MapNodeScripts.Count(); ++steps) {
        const List<Ref<MapCylinderNodeScript>> next = m_map->GetNextNodes(*node);
        if (next.size() >= 2) {
            if (pathOf(next[0]) <= pathOf(next[1]) && isOpen(next[0])) return next[0];
            if (isOpen(next[1])) return next[1];
        } else if (next.size() == 1) {
            if (isOpen(next[0])) return next[0];
        } else if (node->IsBoss()) return nullptr;

        Ref<MapCylinderNodeScript> from = node;
        if (pathOf(node) != MapPathType::Main) from = GetPrevQuest();
        else
            for (const Ref<MapCylinderNodeScript>& other : next)
                if (pathOf(other) == MapPathType::Main) from = other;
        if (!from || from == node) return nullptr;
        node = from;
    }
    return nullptr;
}

// ---- A way opens

Routine MapCylinderNodeScript::UnlockWalkLine()
{
    const Ptr<MapThemeData> theme = Theme();
    for (int n = 0; n < int(kPaths); ++n) {
        const Ref<MapCylinderNodeScript> next = GetNextQuest(n);
        const MapPath& path = m_paths[size_t(n)];
        if (!next || path.cells.empty()) continue;
        const Ref<LineRenderer> line = path.MakeLine("Obj_Unlock_Walkline", *this, m_map->WalkLineMaterial, m_map->LineWidth);
        const Color color = ColorOfWayTo(*next, theme, Color(0, 1, 0, 1));
        line->SetColors(color, color);
        m_map->PlayLineLoopSound(true);
        StartRoutine(TriggerWalkLine(n, line, next));
    }
    co_await Seconds(m_map->TravelSpeed);
    m_map->RefreshMapVisualForAll(true);
}

Routine MapCylinderNodeScript::TriggerWalkLine(int path, Ref<LineRenderer> line, Ref<MapCylinderNodeScript> end)
{
    const MapPath& way = m_paths[size_t(path)];
    const int count = way.PointCount();
    for (int i = 1; i < count && line; ++i) {
        line->SetPoints(way.PointsOf(*this, i));
        if (line->GetMaterial()) line->GetMaterial()->SetTextureScale("_MainTex", {float(i), 1});
        co_await Seconds(m_map->TravelSpeed / float(count));
    }
    if (line) DestroySoon(&line->GetObject());
    m_map->PlayLineLoopSound(false);
    if (end) end->ShowOpened();
}

void MapCylinderNodeScript::ShowOpened()
{
    constexpr float kScaleOfBossEffect = 0.01f;
    if (const Ref<SceneObject> look = IsBoss() ? m_map->BossQuestUnlockVFX : m_map->QuestUnlockVFX) {
        const Ref<SceneObject> effect = Instantiate(look, &GetObject());
        if (IsBoss()) effect->GetTransform().SetLocalScale(Vector3(1, 1, 1) * kScaleOfBossEffect);
        effect->SetLayer(GetObject().GetLayer());
    }
    if (!PortraitScript) PopulateMapPortrait();
    if (PortraitScript) PortraitScript->Show();
    if (StarScript) StarScript->Show();
}
