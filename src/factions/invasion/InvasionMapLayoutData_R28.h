#pragma once
#include "data/DataManager.h"
#include "engine/core/Math.h"
#include "factions/invasion/InvasionEnums.h"

class InvasionCityLayoutData_r28;
class MapThemeData;

// Where the cities of an invasion lie, and what is in them. All positions are those of the map as the player sees it, where his own
// team is the first: see InvasionMapData_R28.

// A city on the overview, or a headquarters. Its id counts 15 for each team.
class InvasionMapLayoutData_R28 {
public:
    Ptr<InvasionCityLayoutData_r28> InvasionCityLayoutData() const; // may be none

    std::string ID, CityName; // the name is a text key
    int TeamPosition = 0, ElementIndex = 0;
    InvasionMapCityType Type = InvasionMapCityType::None;
    int ImageID = 0, MultiplierImageID = 0; // 0: no badge
    Map<int, List<int>> LinkTeam;           // its neighbours: by team, their indexes
    int InvasionCityLayoutID = 0;           // the place of the row
    int CityPoint = 0;
    void Populate(const Record& record);
};
class InvasionMapLayoutDataManager_R28 : public DataManager<InvasionMapLayoutData_R28> {
    TABLE_MANAGER(InvasionMapLayoutDataManager_R28)
};

// A place to defend, or something to look at.
class InvasionMapNodeData_r28 {
public:
    std::string ID, Title;
    InvasionCylinderMapNodeType NodeType = InvasionCylinderMapNodeType::Node;
    int Col = 0, Row = 0; // on the turning map
    std::string NextNode1, NextNode2;
    InvasionMapPathType PathType = InvasionMapPathType::None;
    InvasionMapSlotType SlotType = InvasionMapSlotType::None;
    int SlotCount = 0;
    bool IsBoss = false; // the last one: whoever holds it has the city
    float NodeStrength = 0;
    std::string NextPoint1, NextPoint2; // of the paths
};

// The turning map of a city.
class InvasionCityLayoutData_r28 {
public:
    static constexpr int MAP_NODE_PROPERTIES_AMOUNT = 13;
    Ptr<MapThemeData> BGTheme() const;
    float TotalMapStrength() const;
    const InvasionMapNodeData_r28* FindNode(std::string_view id) const { return MapNodes.Find(std::string(id)); } // may be none

    std::string ID, BGThemeID;
    Map<std::string, InvasionMapNodeData_r28> MapNodes; // "0", "1", ...
    void Populate(const Record& record);
};
class InvasionCityLayoutDataManager_r28 : public DataManager<InvasionCityLayoutData_r28> {
    TABLE_MANAGER(InvasionCityLayoutDataManager_r28)
};

// Whoever holds all cities of a zone scores more.
class InvasionZoneData_R28 {
public:
    std::string ID;
    Map<int, List<int>> ElementIndex; // by team, the indexes of its cities
    int Multiple = 0;
    bool GroupZone = false;
    std::string ActiveBGODL, ActiveButtonODL, InactiveBGODL, InactiveButtonODL; // pictures
    Vector3 ZonePosition;
    void Populate(const Record& record);

    // On the present map.
    bool IsActive = false;
    int ActiveTeamPositionRotate = -1; // who holds it
};
class InvasionZoneDataManager_R28 : public DataManager<InvasionZoneData_R28> {
    TABLE_MANAGER(InvasionZoneDataManager_R28)
};
