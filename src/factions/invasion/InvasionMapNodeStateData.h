#pragma once
#include "engine/core/Map.h"
#include "factions/invasion/InvasionMapLayoutData_R28.h"
#include "factions/invasion/InvasionUserSlotData.h"

class InvasionElementData_R28;
class InvasionMapNodeStateData;

// Where a place of the map is, as the server counts. -1 stands for none.
class InvasionSlotCoordinates {
public:
    int TeamPosition = 0, ElementIndex = 0, NodeIndex = 0, SlotIndex = 0;
    bool operator==(const InvasionSlotCoordinates&) const = default;
};

// A place to fight for. Each team has an entry in it at most: the owner of the city defends it, the others attack.
// It belongs to its city, which a Ptr to it keeps alive; a new map brings new places.
class InvasionMapNodeSlotStateData {
public:
    InvasionMapNodeSlotStateData(std::string id, InvasionMapNodeStateData& node) : SlotID(std::move(id)), NodeStateData(node) {}
    void ParseData(const Value& record, const List<std::string>& teams);
    void ResetData() { TeamSlotsData.clear(); }

    InvasionSlotCoordinates Coordinates() const;
    Ptr<InvasionUserSlotData> GetSlotByTeamID(const std::string& teamId) const; // may be none, as the next
    Ptr<InvasionUserSlotData> DefenseSlot() const;
    Ptr<InvasionUserSlotData> CurrentOwnerSlot() const; // the one of the player's team
    // Whom an attacker meets: the city's owner, or whoever has just won it and could still lose it again.
    Ptr<InvasionUserSlotData> Defender() const;
    List<std::string> AttackTeamIDs() const;
    bool HasDefenders() const;
    InvasionSlotStatus SlotStatus() const; // as the player's team sees it
    std::string DisplaySlotStatus() const { return InvasionUserSlotData::GetDisplaySlotStatus(SlotStatus()); }
    // What the player's team has left of the defenders, by superstar; those it has not met are missing.
    Map<std::string, int> RemainDefenseWrestlerHP() const;

    const std::string SlotID; // "0", "1", ...
    InvasionMapNodeStateData& NodeStateData;
    Map<std::string, Ptr<InvasionUserSlotData>> TeamSlotsData; // by team
};

// A node of a city, with its places.
class InvasionMapNodeStateData {
public:
    // `layout`: none for a node that only the server knows.
    InvasionMapNodeStateData(std::string id, const InvasionMapNodeData_r28* layout, InvasionElementData_R28& element);
    void ParseData(const Value& record);

    int FilledDefenseSlots() const;
    bool IsDefenseEmpty() const;
    bool IsTakenOver() const; // somebody has beaten all that defend it
    bool IsFinal() const { return MapNodeLayout && MapNodeLayout->IsBoss; }
    // The city has just been won by another team, and the player's may still snatch it.
    bool IsMatchTakenOverRuleOfFinalNode() const;
    Map<std::string, Ptr<InvasionUserSlotData>> GetSlotsByTeamId(const std::string& teamId) const; // by place
    List<std::string> GetAllPrevNodeIds() const;
    List<std::string> GetNextNodeIds() const;

    const std::string NodeID;
    InvasionElementData_R28& ElementData;
    const InvasionMapNodeData_r28* const MapNodeLayout;
    Map<std::string, Ptr<InvasionMapNodeSlotStateData>> Slots;
    bool CanBeAttacked = false;
};
