#pragma once
#include "data/DataManager.h"

class QuestData;
struct MapNodeTemplatesFlatBufferDataRaw;

ENUM(CylinderMapNodeType, Quest = 0, Corner, Building8x8, Building8x4)
ENUM(MapPathType, Main = 0, Sub1, Sub2, Sub3, Sub4, Sub5)
ENUM(MapProgression, Locked = 0, Unlocked, UnlockedCantPlay, Completed)

// A place on a campaign map.
class MapNodeClass {
public:
    void LoadMapCoordFromDict(const Value& entry); // throws for a kind or a path that there is not

    CylinderMapNodeType NodeType = CylinderMapNodeType::Quest;
    std::string NodeIndex; // its id
    int Col = -1, Row = -1;
    std::string NextNode1, NextNode2, NextQuestNode1, NextQuestNode2;
    MapPathType PathType = MapPathType::Main;
    bool IsBoss = false;
    std::string qid;
    Ptr<QuestData> Quest; // at the player's difficulty; may be none
    MapProgression ProgressionStatus = MapProgression::Locked;
    bool IsShownPortrait = false;
};

// A campaign map: the row says which quest stands on which node, a file of its own where the nodes lie.
class MapNodeTemplateData : public FlatRow<MapNodeTemplatesFlatBufferDataRaw> {
public:
    using Nodes = Map<std::string, Ptr<MapNodeClass>>; // by id; those of quests are "Q0" to "Q29"

    void Populate(const MapNodeTemplatesFlatBufferDataRaw& row);

    int VipReq() const;
    bool IsHellModeLocked() const;
    const Nodes& MapNodesAssignDict(); // until the layout is loaded, only those with quests
    void AssignToMapNodeDict(int index, std::string_view questId);
    void LoadLayout(); // reads the file anew

    std::string MapNodeJson, BGTheme;

private:
    Nodes m_nodes;
    bool m_hasQuests = false;
};

class MapNodeTemplateDataManager : public DataManager<MapNodeTemplateData> {
    BINARY_TABLE_MANAGER(MapNodeTemplateDataManager)
public:
    static ValueList GetMapNodeTemplateFromBlueprintsZip(const std::string& name); // empty without such a file
};
