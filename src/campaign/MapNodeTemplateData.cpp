#include "campaign/MapNodeTemplateData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "campaign/QuestData.h"
#include "campaign/TextColumn.h"
#include "core/TFUtils.h"
#include "data/FlatTable.h"
#include "data/tables/MapNodeTemplates_generated.h"
#include "engine/core/Guard.h"
#include "engine/core/Text.h"

FLAT_TABLE(30, MapNodeTemplateDataManager, "db_MapNodeTemplates.bin", MapNodeTemplatesFlatBuffer, MapNodeTemplateID)

template <class Kind>
static Kind ReadKind(const Value& entry, std::string_view key)
{
    const std::string name = TFUtils::LoadString(entry, key);
    if (const std::optional<Kind> kind = Parse<Kind>(name, EnumText::OrDigits)) return *kind;
    throw FormatError("a node of a map has the unknown " + std::string(key) + " " + name);
}

void MapNodeClass::LoadMapCoordFromDict(const Value& entry)
{
    NodeIndex = TFUtils::LoadString(entry, "nid", "");
    NodeType = ReadKind<CylinderMapNodeType>(entry, "nt");
    Col = TFUtils::LoadInt(entry, "c", -1);
    Row = TFUtils::LoadInt(entry, "r", -1);
    NextNode1 = TFUtils::LoadString(entry, "n1", "");
    NextNode2 = TFUtils::LoadString(entry, "n2", "");
    NextQuestNode1 = TFUtils::LoadString(entry, "nq1", "");
    NextQuestNode2 = TFUtils::LoadString(entry, "nq2", "");
    PathType = ReadKind<MapPathType>(entry, "pt");
    IsBoss = TFUtils::LoadBool(entry, "b", false);
    IsShownPortrait = false;
    if (!qid.empty()) Quest = QuestDataManager::GetDataWithDifficulty(qid, PlayerInfoScript::Player().GameDifficulty);
}

void MapNodeTemplateData::Populate(const MapNodeTemplatesFlatBufferDataRaw& row)
{
    MapNodeJson = View(row.MapNodeJson());
    BGTheme = View(row.BGTheme());
}

int MapNodeTemplateData::VipReq() const { return raw->VipReq(); }
bool MapNodeTemplateData::IsHellModeLocked() const { return !raw || !EqualIgnoringCase(Trim(View(raw->L2())), "false"); }

const MapNodeTemplateData::Nodes& MapNodeTemplateData::MapNodesAssignDict()
{
    constexpr int kQuestNodes = 30;
    if (std::exchange(m_hasQuests, true)) return m_nodes;
    for (int index = 0; index < kQuestNodes; ++index)
        if (const std::string_view quest = TextColumn(*raw, MapNodeTemplatesFlatBufferDataRaw::VT_Q0, index); !quest.empty())
            AssignToMapNodeDict(index, quest);
    return m_nodes;
}

void MapNodeTemplateData::AssignToMapNodeDict(int index, std::string_view questId)
{
    MapNodesAssignDict(); // those of the row come first
    m_nodes.Set("Q" + std::to_string(index), New<MapNodeClass>())->qid = questId;
}

void MapNodeTemplateData::LoadLayout()
{
    MapNodesAssignDict();
    for (const Value& entry : MapNodeTemplateDataManager::GetMapNodeTemplateFromBlueprintsZip(MapNodeJson)) {
        Guarded(MapNodeJson, [&] {
            Ptr<MapNodeClass>& node = m_nodes.Make(TFUtils::LoadString(entry, "nid"));
            if (!node) node = New<MapNodeClass>();
            node->LoadMapCoordFromDict(entry);
        });
    }
}

ValueList MapNodeTemplateDataManager::GetMapNodeTemplateFromBlueprintsZip(const std::string& name)
{
    if (name.empty()) return {};
    return SpindleLoadingUtils::GetJsonAssetFromZip("Blueprints/" + name + ".json", false);
}
