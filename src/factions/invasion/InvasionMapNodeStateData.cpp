#include "factions/invasion/InvasionMapNodeStateData.h"

#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "pvp/LKOpponentData.h"

// ---- A place

void InvasionMapNodeSlotStateData::ParseData(const Value& record, const List<std::string>& teams)
{
    TeamSlotsData.clear();
    for (const std::string& team : teams) {
        const Value* text = record.Find(team);
        if (!text) continue;
        Guarded("a defence in an invasion", [&] {
            const Value data = text->IsMap() ? *text : Json::Parse(text->To<std::string>());
            const auto entry = New<InvasionUserSlotData>();
            if (data.IsMap()) entry->ParseData(data);
            TeamSlotsData.Set(team, entry);
        });
    }
}

InvasionSlotCoordinates InvasionMapNodeSlotStateData::Coordinates() const
{
    const InvasionElementData_R28& city = NodeStateData.ElementData;
    return {city.team_position, city.element_index, TFUtils::GetIntValue(NodeStateData.NodeID), TFUtils::GetIntValue(SlotID)};
}

Ptr<InvasionUserSlotData> InvasionMapNodeSlotStateData::GetSlotByTeamID(const std::string& teamId) const
{
    return teamId.empty() ? nullptr : TeamSlotsData.Get(teamId);
}
Ptr<InvasionUserSlotData> InvasionMapNodeSlotStateData::DefenseSlot() const
{
    return GetSlotByTeamID(NodeStateData.ElementData.owner_team_id);
}
Ptr<InvasionUserSlotData> InvasionMapNodeSlotStateData::CurrentOwnerSlot() const
{
    return GetSlotByTeamID(FactionInvasionManager_R28::TeamId());
}

Ptr<InvasionUserSlotData> InvasionMapNodeSlotStateData::Defender() const
{
    const bool snatches = NodeStateData.IsMatchTakenOverRuleOfFinalNode();
    const Ptr<InvasionUserSlotData> winner = snatches ? GetSlotByTeamID(NodeStateData.ElementData.owner_team_id_tmp) : nullptr;
    return winner ? winner : DefenseSlot();
}

bool InvasionMapNodeSlotStateData::HasDefenders() const
{
    const Ptr<InvasionUserSlotData> defence = DefenseSlot();
    return defence && defence->Opponent && !defence->Opponent->wrestlerData.empty();
}

List<std::string> InvasionMapNodeSlotStateData::AttackTeamIDs() const
{
    List<std::string> teams;
    for (const auto& [team, entry] : TeamSlotsData)
        if (team != NodeStateData.ElementData.owner_team_id && team != InvasionElementData_R28::kNeutral) teams.Add(team);
    return teams;
}

InvasionSlotStatus InvasionMapNodeSlotStateData::SlotStatus() const
{
    if (!NodeStateData.ElementData.IsDefenseTeam()) {
        const Ptr<InvasionUserSlotData> own = CurrentOwnerSlot();
        return own ? own->Status : InvasionSlotStatus::NA;
    }
    const bool isLost =
        AttackTeamIDs().Any([this](const std::string& team) { return TeamSlotsData.Get(team)->Status == InvasionSlotStatus::Defeated; });
    return isLost ? InvasionSlotStatus::Defeated : InvasionSlotStatus::NA;
}

Map<std::string, int> InvasionMapNodeSlotStateData::RemainDefenseWrestlerHP() const
{
    Map<std::string, int> left;
    const Ptr<InvasionUserSlotData> own = CurrentOwnerSlot();
    const Ptr<InvasionUserSlotData> defence = Defender();
    if (!own || !defence || !defence->Opponent) return left;
    const List<Ptr<LKOpponentWrestlerData>>& defenders = defence->Opponent->wrestlerData;
    for (size_t i = 0; i < std::min(own->mRemainWrestlerHP.size(), defenders.size()); ++i)
        if (defenders[i] && !left.Contains(defenders[i]->ID)) left.Set(defenders[i]->ID, own->mRemainWrestlerHP[i]);
    return left;
}

// ---- A node

InvasionMapNodeStateData::InvasionMapNodeStateData(std::string id, const InvasionMapNodeData_r28* layout, InvasionElementData_R28& element)
    : NodeID(std::move(id)), ElementData(element), MapNodeLayout(layout)
{
    for (int i = 0; layout && i < layout->SlotCount; ++i)
        Slots.Set(std::to_string(i), New<InvasionMapNodeSlotStateData>(std::to_string(i), *this));
}

void InvasionMapNodeStateData::ParseData(const Value& record)
{
    const List<std::string> teams = ElementData.teams();
    for (const auto& [id, slot] : Slots)
        if (const Value* data = record.Find(id); data && data->IsMap()) slot->ParseData(*data, teams);
}

int InvasionMapNodeStateData::FilledDefenseSlots() const
{
    int filled = 0;
    for (const auto& [id, slot] : Slots) filled += slot->HasDefenders();
    return filled;
}

bool InvasionMapNodeStateData::IsDefenseEmpty() const
{
    for (const auto& [id, slot] : Slots)
        if (slot->DefenseSlot()) return false;
    return true;
}

// The player's team conquers for itself. His own cities, and the last node of any, fall to the first team that has beaten everybody there.
bool InvasionMapNodeStateData::IsTakenOver() const
{
    Map<std::string, int> beaten;
    const std::string own = FactionInvasionManager_R28::TeamId();
    const bool countsAll = ElementData.IsDefenseTeam() || IsFinal();
    for (const auto& [id, slot] : Slots)
        for (const std::string& team : countsAll ? slot->AttackTeamIDs() : List<std::string>{own})
            if (const Ptr<InvasionUserSlotData> attack = slot->GetSlotByTeamID(team))
                beaten.Make(team) += attack->Status == InvasionSlotStatus::Defeated;
    int most = 0;
    for (const auto& [team, count] : beaten) most = std::max(most, count);
    return most == FilledDefenseSlots();
}

bool InvasionMapNodeStateData::IsMatchTakenOverRuleOfFinalNode() const
{
    return ElementData.IsDuringDispute() && IsFinal() &&
           ElementData.AvaiableTakenOverTeamIds().Contains(FactionInvasionManager_R28::TeamId());
}

Map<std::string, Ptr<InvasionUserSlotData>> InvasionMapNodeStateData::GetSlotsByTeamId(const std::string& teamId) const
{
    Map<std::string, Ptr<InvasionUserSlotData>> entries;
    for (const auto& [id, slot] : Slots)
        if (const Ptr<InvasionUserSlotData> entry = slot->GetSlotByTeamID(teamId)) entries.Set(id, entry);
    return entries;
}

List<std::string> InvasionMapNodeStateData::GetAllPrevNodeIds() const
{
    List<std::string> before;
    if (const Ptr<InvasionCityLayoutData_r28> city = ElementData.CityLayout())
        for (const auto& [id, node] : city->MapNodes)
            if (node.NextNode1 == NodeID || node.NextNode2 == NodeID) before.Add(id);
    return before;
}

List<std::string> InvasionMapNodeStateData::GetNextNodeIds() const
{
    List<std::string> next;
    if (!MapNodeLayout) return next;
    for (const std::string& id : {MapNodeLayout->NextNode1, MapNodeLayout->NextNode2})
        if (!id.empty()) next.Add(id);
    return next;
}
