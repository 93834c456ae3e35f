#include "factions/invasion/InvasionElementData_R28.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionMapData_R28.h"

static Ptr<InvasionMapData_R28> OwnMap()
{
    return PlayerInfoScript::HasInstance() ? PlayerInfoScript::Instance()->invasionMapData_R28 : nullptr;
}
static const std::string& OwnId() { return PlayerInfoScript::Player().ID; }

InvasionElementData_R28::InvasionElementData_R28(int teamPosition, int elementIndex)
    : team_position(teamPosition), element_index(elementIndex)
{
    MakeNodes({});
}

void InvasionElementData_R28::UpdateData(const Value& record)
{
    team_id = TFUtils::LoadString(record, "team_id", "");
    if (const int position = TFUtils::LoadInt(record, "team_position", 0)) team_position = position;
    element_index = TFUtils::LoadInt(record, "element_index", 0);
    taken_time = TFUtils::LoadLong(record, "taken_time");
    frozen_expire = TFUtils::LoadLong(record, "frozen_expire");
    taken_count = TFUtils::LoadInt(record, "taken_count", 0);
    owner_team_id = TFUtils::LoadString(record, "owner_team_id", team_id);
    total_talent = TFUtils::LoadInt(record, "total_talent", 0);
}

void InvasionElementData_R28::ParseData(const Value& record)
{
    UpdateData(record);
    filled_slot = TFUtils::LoadInt(record, "filled_slot", 0);
    tmp_taken_time = TFUtils::LoadLong(record, "tmp_taken_time");
    frozen_count = TFUtils::LoadInt(record, "frozen_count", 0);
    owner_team_id_tmp = TFUtils::LoadString(record, "owner_team_id_tmp", "");
    remain_slot = TFUtils::LoadInt(record, "remain_slot", 0);
    ping_time = TFUtils::LoadInt(record, "ping_time", 0);
    const Value* nodes = record.Find("nodes");
    MakeNodes(nodes && nodes->IsMap() ? *nodes : Value());
}

void InvasionElementData_R28::MakeNodes(const Value& nodes)
{
    const Ptr<InvasionMapLayoutData_R28> layout = InvasionMapLayoutData();
    m_city = layout ? layout->InvasionCityLayoutData() : nullptr;
    Nodes.clear();
    if (m_city)
        for (const auto& [id, node] : m_city->MapNodes) {
            if (node.NodeType != InvasionCylinderMapNodeType::Node) continue; // only to look at
            const auto state = New<InvasionMapNodeStateData>(id, &node, *this);
            if (const Value* data = nodes.IsMap() ? nodes.Find(id) : nullptr; data && data->IsMap()) state->ParseData(*data);
            Nodes.Set(id, state);
        }
    UpdateAttackStatusForAllNodes();
}

// ---- Which one it is

std::string InvasionElementData_R28::ElementID() const { return std::to_string(team_position) + ":" + std::to_string(element_index); }
int InvasionElementData_R28::team_position_rotate() const
{
    return InvasionMapData_R28::ConvertRealPositionToRotatePosition(team_position);
}
int InvasionElementData_R28::element_index_rotate() const
{
    return InvasionMapData_R28::ConvertRealIndexToRotateIndex(team_position, element_index);
}
std::string InvasionElementData_R28::OriginElementID() const
{
    return InvasionMapData_R28::LayoutId(team_position_rotate(), element_index_rotate());
}

Ptr<InvasionMapLayoutData_R28> InvasionElementData_R28::InvasionMapLayoutData() const
{
    return InvasionMapLayoutDataManager_R28::Instance().GetData(OriginElementID());
}

std::string InvasionElementData_R28::CityName() const
{
    const Ptr<InvasionMapLayoutData_R28> layout = InvasionMapLayoutData();
    return layout ? ZQXLocalization::Get(layout->CityName) : "";
}

bool InvasionElementData_R28::IsHQ() const
{
    const Ptr<InvasionMapLayoutData_R28> layout = InvasionMapLayoutData();
    return layout && layout->Type == InvasionMapCityType::HQ;
}

// ---- Whose it is

static std::string NameOfTeam(const std::string& teamId)
{
    const Ptr<InvasionMapData_R28> map = OwnMap();
    const Ptr<InvasionTeamData_R28> team = map ? map->GetTeamByTeamId(teamId) : nullptr;
    return team ? team->factionName : "";
}
std::string InvasionElementData_R28::TeamName() const { return NameOfTeam(team_id); }
std::string InvasionElementData_R28::OwnerTeamName() const { return NameOfTeam(owner_team_id); }
std::string InvasionElementData_R28::OwnerTeamNameTmp() const { return NameOfTeam(owner_team_id_tmp); }

List<std::string> InvasionElementData_R28::teams() const
{
    List<std::string> ids;
    if (const Ptr<InvasionMapData_R28> map = OwnMap())
        for (const auto& [position, id] : map->ListTeamID) ids.Add(id);
    if (ids.empty()) ids.Add(owner_team_id);
    if (!ids.Contains(kNeutral)) ids.Add(kNeutral);
    return ids;
}

List<std::string> InvasionElementData_R28::AttackTeamIds() const
{
    List<std::string> ids = teams();
    ids.RemoveIf([this](const std::string& id) { return id == kNeutral || id == owner_team_id; });
    if (const std::string own = FactionInvasionManager_R28::TeamId(); ids.Remove(own)) ids.insert(ids.begin(), own);
    return ids;
}

List<std::string> InvasionElementData_R28::AvaiableTakenOverTeamIds() const
{
    List<std::string> ids = AttackTeamIds();
    ids.Remove(owner_team_id_tmp);
    return ids;
}

bool InvasionElementData_R28::IsDefenseTeam() const { return owner_team_id == FactionInvasionManager_R28::TeamId(); }

bool InvasionElementData_R28::IsAdjacentPlayerCity() const
{
    const Ptr<InvasionMapLayoutData_R28> layout = InvasionMapLayoutData();
    const Ptr<InvasionMapData_R28> map = OwnMap();
    if (!layout || !map) return false;
    for (const auto& [position, indexes] : layout->LinkTeam)
        for (const int index : indexes)
            if (const Ptr<InvasionElementData_R28> city = map->FindOnMap(position, index); city && city->IsDefenseTeam()) return true;
    return false;
}

// ---- How the fight stands

int64_t InvasionElementData_R28::ClientTakenTime() const { return taken_time + MiscParams::Instance().InvasionTakenOverTimeout; }

bool InvasionElementData_R28::IsUnderContructor() const
{
    const int64_t now = TFUtils::ServerTimeUtc().ToUnix();
    return ClientTakenTime() < now && now <= frozen_expire;
}

bool InvasionElementData_R28::IsDuringSetDefenseMode() const
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    if (!invasions || !invasions->curFactionInvasion) return false;
    const InvasionPhase phase = invasions->curFactionInvasion->currentPhase();
    return phase == InvasionPhase::Preparation || (phase == InvasionPhase::Battling && IsUnderContructor());
}

bool InvasionElementData_R28::isPing() const { return TFUtils::ServerTimeUtc().ToUnix() < ping_time; }

bool InvasionElementData_R28::IsTakenOver() const
{
    if (taken_time <= 0) return false;
    for (const auto& [id, node] : Nodes)
        if (node->IsFinal() && node->IsTakenOver()) return true;
    return false;
}

Ptr<InvasionMapNodeStateData> InvasionElementData_R28::FinalNodeStateData() const
{
    for (const auto& [id, node] : Nodes)
        if (node->IsFinal()) return GetNode(id);
    return nullptr;
}

int InvasionElementData_R28::TotalTalent() const
{
    int talent = 0;
    ForEachSlot([&](const InvasionMapNodeSlotStateData& slot) {
        if (const Ptr<InvasionUserSlotData> defence = slot.DefenseSlot()) talent += defence->TotalSlotTalent();
    });
    return talent;
}

List<Ptr<WrestlerItem>> InvasionElementData_R28::MyAttackedWrestlers() const
{
    List<Ptr<WrestlerItem>> sent;
    ForEachSlot([&](const InvasionMapNodeSlotStateData& slot) {
        for (const std::string& team : slot.AttackTeamIDs())
            if (const Ptr<InvasionUserSlotData> attack = slot.GetSlotByTeamID(team); attack && attack->UserID == OwnId())
                for (const Ptr<WrestlerItem>& superstar : attack->Wrestlers()) sent.Add(superstar);
    });
    return sent;
}

bool InvasionElementData_R28::IsDefenseTeamEmpty() const
{
    return !AnySlot([](const InvasionMapNodeSlotStateData& slot) { return bool(slot.DefenseSlot()); });
}
bool InvasionElementData_R28::IsUnderAttack() const
{
    return AnySlot([](const InvasionMapNodeSlotStateData& slot) { return slot.SlotStatus() == InvasionSlotStatus::Defeated; });
}
bool InvasionElementData_R28::isEmptySlot() const
{
    return AnySlot([](const InvasionMapNodeSlotStateData& slot) { return !slot.DefenseSlot(); });
}
bool InvasionElementData_R28::isThisPlayerSetDefenseHere() const
{
    return AnySlot([](const InvasionMapNodeSlotStateData& slot) {
        const Ptr<InvasionUserSlotData> defence = slot.DefenseSlot();
        return defence && defence->UserID == OwnId();
    });
}

int InvasionElementData_R28::remainNode() const
{
    int count = 0;
    for (const auto& [id, node] : Nodes) count += !node->IsDefenseEmpty() && !node->IsTakenOver();
    return count;
}

// ---- Its places

// Parts of the city, which they keep alive.
Ptr<InvasionMapNodeStateData> InvasionElementData_R28::GetNode(const std::string& nodeId) const
{
    const Ptr<InvasionMapNodeStateData> node = Nodes.Get(nodeId);
    return node ? Ptr<InvasionMapNodeStateData>(Self(const_cast<InvasionElementData_R28*>(this)), node.get()) : nullptr;
}

Ptr<InvasionMapNodeSlotStateData> InvasionElementData_R28::GetDefenseSlotData(const std::string& nodeId, const std::string& slotId) const
{
    const Ptr<InvasionMapNodeStateData> node = GetNode(nodeId);
    const Ptr<InvasionMapNodeSlotStateData> slot = node ? node->Slots.Get(slotId) : nullptr;
    return slot ? Ptr<InvasionMapNodeSlotStateData>(node, slot.get()) : nullptr;
}

void InvasionElementData_R28::SetDefenseSlotData(const std::string& nodeId, const std::string& slotId, const Value& slotData, int64_t time)
{
    if (!Nodes.Contains(nodeId)) {
        if (!m_city) return;
        Nodes.Set(nodeId, New<InvasionMapNodeStateData>(nodeId, m_city->FindNode(nodeId), *this));
    }
    const Ptr<InvasionMapNodeStateData> node = Nodes.Get(nodeId);
    if (!node->Slots.Contains(slotId)) node->Slots.Set(slotId, New<InvasionMapNodeSlotStateData>(slotId, *node));
    const Value* loadout = slotData.Find("loadout");
    node->Slots.Get(slotId)->TeamSlotsData.Set(
        owner_team_id, New<InvasionUserSlotData>(TFUtils::LoadString(slotData, "user_id", ""),
                           TFUtils::LoadString(slotData, "user_name", ""), InvasionSlotStatus::NA, loadout ? *loadout : Value(), time));
}

void InvasionElementData_R28::RemoveDefenseSlotData(const std::string& nodeId, const std::string& slotId)
{
    if (const Ptr<InvasionMapNodeSlotStateData> slot = GetDefenseSlotData(nodeId, slotId)) slot->ResetData();
}

// From the first node along the paths, the second path of a fork first; each node once. The last one that is accepted.
template <class A, class G>
Ptr<InvasionMapNodeStateData> InvasionElementData_R28::WalkNodes(A accepts, G goesOn) const
{
    List<std::string> pending{"0"}, seen;
    std::string last;
    while (!pending.empty()) {
        const std::string id = pending.back();
        pending.pop_back();
        const Ptr<InvasionMapNodeStateData> node = Nodes.Get(id);
        if (!node || seen.Contains(id)) continue;
        seen.Add(id);
        if (accepts(*node)) last = id;
        if (!goesOn(*node)) continue;
        for (const std::string& next : node->GetNextNodeIds())
            if (!pending.Contains(next)) pending.Add(next);
    }
    return last.empty() ? nullptr : GetNode(last);
}

Ptr<InvasionMapNodeStateData> InvasionElementData_R28::GetTheFirstPrepareNode() const
{
    const auto hasRoom = [](const InvasionMapNodeStateData& node) {
        return node.MapNodeLayout && node.FilledDefenseSlots() < node.MapNodeLayout->SlotCount;
    };
    return WalkNodes(hasRoom, hasRoom);
}

Ptr<InvasionMapNodeStateData> InvasionElementData_R28::GetTheFirstAvaiableAttackNode() const
{
    return WalkNodes(
        [](const InvasionMapNodeStateData& node) { return !node.IsDefenseEmpty() && node.CanBeAttacked && !node.IsTakenOver(); },
        [](const InvasionMapNodeStateData&) { return true; });
}

// ---- After a change

// A node is open when it is the first of a path, or when one before it has fallen that the attackers could reach.
void InvasionElementData_R28::UpdateAttackStatusForAllNodes()
{
    canAttackNodeIds = {"0"};
    const auto falls = [](const InvasionMapNodeStateData& node) { return node.IsTakenOver(); };
    WalkNodes(
        [&](const InvasionMapNodeStateData& node) {
            if (falls(node) && !canAttackNodeIds.Contains(node.NodeID)) canAttackNodeIds.Add(node.NodeID);
            return false;
        },
        falls);
    for (const auto& [id, node] : Nodes) {
        const List<std::string> before = node->GetAllPrevNodeIds();
        node->CanBeAttacked = before.empty() || before.Any([&](const std::string& previous) {
            const Ptr<InvasionMapNodeStateData> fallen = Nodes.Get(previous);
            return fallen && canAttackNodeIds.Contains(previous) && falls(*fallen);
        });
    }
    CalculateCityHealthBaseOnSlot();
}

void InvasionElementData_R28::CalculateCityHealthBaseOnSlot()
{
    totalSlotCount = remainSlotCount = 0;
    for (const auto& [id, node] : Nodes) {
        totalSlotCount += node->MapNodeLayout ? node->MapNodeLayout->SlotCount : 0;
        remainSlotCount += node->FilledDefenseSlots();
        for (const auto& [slotId, slot] : node->Slots) remainSlotCount -= slot->SlotStatus() == InvasionSlotStatus::Defeated;
    }
    remainSlotCount = std::max(remainSlotCount, 0); // a city without guards can be taken, too
}

void InvasionElementData_R28::RemoveOthers(const List<std::string>& teams, bool onlyFinal)
{
    for (const auto& [id, node] : Nodes) {
        if (onlyFinal && !node->IsFinal()) continue;
        for (const auto& [slotId, slot] : node->Slots) {
            Map<std::string, Ptr<InvasionUserSlotData>> kept;
            for (const auto& [team, entry] : slot->TeamSlotsData)
                if (teams.Contains(team)) kept.Set(team, entry);
            slot->TeamSlotsData = kept;
        }
    }
}
void InvasionElementData_R28::KeepOnlyDefensiveSlots() { RemoveOthers({owner_team_id}, false); }
void InvasionElementData_R28::KickOutCurrentFinalWinnerFromFinalNode() { RemoveOthers({owner_team_id, owner_team_id_tmp}, true); }

Ptr<InvasionElementData_R28> InvasionElementData_R28::CloneOverView() const
{
    const auto copy = New<InvasionElementData_R28>(team_position, element_index);
    copy->team_id = team_id;
    copy->owner_team_id = owner_team_id;
    copy->owner_team_id_tmp = owner_team_id_tmp;
    copy->taken_time = taken_time;
    copy->frozen_expire = frozen_expire;
    copy->tmp_taken_time = tmp_taken_time;
    copy->filled_slot = filled_slot;
    copy->taken_count = taken_count;
    copy->frozen_count = frozen_count;
    copy->remain_slot = remain_slot;
    copy->ping_time = ping_time;
    copy->total_talent = total_talent;
    copy->isTransparent = isTransparent;
    copy->isCanAttack = isCanAttack;
    return copy;
}
