#include "campaign/map/NextQuest.h"

#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"

using Node = Ptr<MapNodeClass>;
using Nodes = MapNodeTemplateData::Nodes;

// The ways between the nodes are known only once the map's layout is loaded.
static Nodes NodesOf(const Ptr<ChapterData>& chapter)
{
    const Ref<ChapterManager>& maps = ChapterManager::Instance();
    const Ptr<MapNodeTemplateData> map = chapter && maps ? maps->GetChapterMapTemplateData(chapter->ID, 0) : nullptr;
    if (!map) return {};
    if (std::ranges::none_of(map->MapNodesAssignDict(), [](const auto& entry) { return !entry.value->NextQuestNode1.empty(); }))
        map->LoadLayout();
    return map->MapNodesAssignDict();
}

// A boss leads to the first quest of the chapter that it opens.
static Ptr<QuestData> BehindBoss(const QuestData& boss)
{
    const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(boss.UnlockLeagueID());
    const Node first = NodesOf(chapter).Get("Q1");
    if (!first) return nullptr;
    return chapter->QuestsWithDifficulty(boss.Difficulty()).Find([&](const Ptr<QuestData>& quest) { return quest->ID == first->qid; });
}

// From a path that ends back to where it has left the main one; there the other way leads on.
static Ptr<QuestData> BehindSidePath(const Nodes& nodes, std::string key)
{
    for (int steps = 0; steps < nodes.Count(); ++steps) { // a loop in the data must not hold the game
        const auto before = std::ranges::find_if(
            nodes, [&](const auto& entry) { return entry.value->NextQuestNode1 == key || entry.value->NextQuestNode2 == key; });
        if (before == nodes.end()) return nullptr;
        const MapNodeClass& node = *before->value;
        const std::string& other = node.NextQuestNode1 == key ? node.NextQuestNode2 : node.NextQuestNode1;
        if (node.PathType == MapPathType::Main) {
            const Node next = nodes.Get(other);
            return next ? next->Quest : node.Quest;
        }
        key = before->key;
    }
    return nullptr;
}

Ptr<QuestData> GetNextQuest(const Ptr<QuestData>& quest)
{
    if (!quest || !quest->Chapter()) return nullptr;
    const Nodes nodes = NodesOf(quest->Chapter());
    const auto present = std::ranges::find_if(
        nodes, [&](const auto& entry) { return entry.value->NodeType == CylinderMapNodeType::Quest && entry.value->qid == quest->ID; });
    const bool isOnMap = present != nodes.end();
    if (isOnMap)
        for (const std::string& key : {present->value->NextQuestNode1, present->value->NextQuestNode2}) {
            const Node next = key.empty() ? nullptr : nodes.Get(key);
            if (!next || next->PathType != present->value->PathType) continue;
            if (next->Quest) return next->Quest;
            break;
        }
    if (quest->IsBoss()) return BehindBoss(*quest);
    return isOnMap && present->value->PathType != MapPathType::Main ? BehindSidePath(nodes, present->key) : nullptr;
}
