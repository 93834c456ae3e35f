#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Map.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

ENUM(CylinderMapNodeType, Quest = 0, Corner, Building8x8, Building8x4)
ENUM(MapPathType, Main = 0, Sub1, Sub2, Sub3, Sub4, Sub5)

// A place on a campaign map.
class MapNodeClass {
public:
    void LoadMapCoordFromDict(const Value& entry) { NOT_BUILT(); }

    CylinderMapNodeType NodeType = CylinderMapNodeType::Quest;
    MapPathType PathType = MapPathType::Main;
    std::string NodeIndex, qid; // its id, and that of its quest
};

// The layout of a campaign map.
class MapNodeTemplateData {
public:
    bool IsHellModeLocked() const { return hellModeLocked; }

    std::string BGTheme, MapNodeJson;
    Map<std::string, Ptr<MapNodeClass>> MapNodesAssignDict; // by node
    bool hellModeLocked = true;
};

class MapNodeTemplateDataManager {
public:
    static ValueList GetMapNodeTemplateFromBlueprintsZip(const std::string& file)
    {
        NOT_BUILT();
        return {};
    }
};
