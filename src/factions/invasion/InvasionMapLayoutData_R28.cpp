#include "factions/invasion/InvasionMapLayoutData_R28.h"

#include "campaign/MapThemeData.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

TABLE(InvasionMapLayoutDataManager_R28, "db_InvasionMapLayout.json", TableFormat::Csv)
TABLE(InvasionCityLayoutDataManager_r28, "db_InvasionCityLayout.json", TableFormat::Csv)
TABLE(InvasionZoneDataManager_R28, "db_InvasionZone.json", TableFormat::Csv)

template <class T>
static T NumberOr0(std::string_view text)
{
    T number = 0;
    TryParseNumber(text, number);
    return number;
}

COLUMNS(InvasionMapLayoutData_R28)
{
    COLUMN("ID", ID)
    COLUMN("CityName", CityName)
    COLUMN("TeamPosition", TeamPosition)
    COLUMN("ElementIndex", ElementIndex)
    COLUMN("Type", Type)
    COLUMN("ImageID", ImageID)
    COLUMN("MultiplierImageID", MultiplierImageID)
    COLUMN("InvasionCityLayoutID", InvasionCityLayoutID)
    COLUMN("Point", CityPoint)
    for (int team = 1; team <= 4; ++team) {
        List<int> linked;
        COLUMN("LinkTeam" + std::to_string(team), linked)
        if (!linked.empty()) LinkTeam.Set(team, linked);
    }
}

Ptr<InvasionCityLayoutData_r28> InvasionMapLayoutData_R28::InvasionCityLayoutData() const
{
    return InvasionCityLayoutDataManager_r28::Instance().GetData(InvasionCityLayoutID);
}

// ---- Cities

static std::optional<InvasionMapNodeData_r28> ReadNode(const std::string& id, std::string_view cell)
{
    const List<std::string> parts = Split(cell, ',');
    if (parts.size() != InvasionCityLayoutData_r28::MAP_NODE_PROPERTIES_AMOUNT) return std::nullopt;
    return InvasionMapNodeData_r28{.ID = id,
        .Title = parts[0],
        .NodeType = Parse(parts[1], InvasionCylinderMapNodeType::Node),
        .Col = NumberOr0<int>(parts[2]),
        .Row = NumberOr0<int>(parts[3]),
        .NextNode1 = parts[4],
        .NextNode2 = parts[5],
        .PathType = Parse(parts[6], InvasionMapPathType::None),
        .SlotType = Parse(parts[7], InvasionMapSlotType::None),
        .SlotCount = std::clamp(NumberOr0<int>(parts[8]), 0, 1000),
        .IsBoss = parts[9] == "1",
        .NodeStrength = NumberOr0<float>(parts[10]),
        .NextPoint1 = parts[11],
        .NextPoint2 = parts[12]};
}

// The columns "0", "1" and so on are its nodes, up to the first that is missing.
COLUMNS(InvasionCityLayoutData_r28)
{
    COLUMN("ID", ID)
    COLUMN("BGTheme", BGThemeID)
    for (int i = 0;; ++i) {
        const std::string id = std::to_string(i), cell = record.Text(id);
        if (cell.empty()) break;
        if (const std::optional<InvasionMapNodeData_r28> node = ReadNode(id, cell)) MapNodes.Set(id, *node);
    }
}

Ptr<MapThemeData> InvasionCityLayoutData_r28::BGTheme() const { return MapThemeDataManager::Instance().GetData(BGThemeID); }

float InvasionCityLayoutData_r28::TotalMapStrength() const
{
    float sum = 0;
    for (const auto& [id, node] : MapNodes) sum += node.NodeStrength;
    return sum;
}

// ---- Zones

COLUMNS(InvasionZoneData_R28)
{
    COLUMN("ID", ID)
    COLUMN("Multiple", Multiple)
    GroupZone = EqualIgnoringCase(record.Text("GroupZone"), "true");
    COLUMN("ActiveBGODL", ActiveBGODL)
    COLUMN("ActiveButtonODL", ActiveButtonODL)
    COLUMN("InactiveBGODL", InactiveBGODL)
    COLUMN("InactiveButtonODL", InactiveButtonODL)
    for (const std::string& piece : Split(record.Text("ElementIndex"), ':')) // "1,3:1,4"
        if (const List<std::string> parts = Split(piece, ','); parts.size() == 2)
            ElementIndex.Make(NumberOr0<int>(parts[0])).Add(NumberOr0<int>(parts[1]));
    if (const List<std::string> place = Split(record.Text("ZonePosition"), ','); place.size() == 2)
        ZonePosition = {NumberOr0<float>(place[0]), NumberOr0<float>(place[1]), 0};
}
