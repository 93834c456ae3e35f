#include "factions/invasion/InvasionChannels.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/invasion/InvasionAppliers.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionReports.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "pvp/LKOpponentData.h"
#include "social/PubNubManager.h"
#include "ui/popups/Tell.h"

DESCRIBE(InvasionPubnubChanel) {}
DESCRIBE(InvasionTeamChannelController) {}
DESCRIBE(InvasionFactionChannelController) {}
DESCRIBE(InvasionBattleChannelController) {}

using namespace ICMultiplayerEvent;
using enum InvasionPubnubCode;

static Ptr<InvasionMapData_R28> OwnMap() { return PlayerInfoScript::Instance()->invasionMapData_R28; }
static std::string Text(const Value& data, const char* key) { return TFUtils::LoadString(data, key, ""); }

// ---- All of them

InvasionPubnubData InvasionPubnubData::Read(const std::string& message)
{
    InvasionPubnubData record;
    Guarded("news of an invasion", [&] {
        const Value json = Json::Parse(message);
        if (!json.IsMap()) return;
        record.timetoken = TFUtils::LoadLong(json, "timetoken");
        const auto code = InvasionPubnubCode(TFUtils::LoadInt(json, "code", 0));
        if (IsDefined(code)) record.code = code;
        if (const Value* data = json.Find("data"); data && data->IsMap()) record.data = *data;
    });
    return record;
}

void InvasionPubnubChanel::Subscribe(const std::string& name)
{
    const std::string channel = Prefix() + name;
    if (channel == m_channel || name.empty() || !PubNubManager::HasInstance()) return;
    Unsubscribe();
    m_name = name;
    m_channel = channel;
    PubNubManager::Instance()->Subscribe(m_channel, Bind(this, &InvasionPubnubChanel::MessageHandler));
}

void InvasionPubnubChanel::Unsubscribe()
{
    m_name.clear();
    if (!m_channel.empty() && PubNubManager::HasInstance()) PubNubManager::Instance()->Unsubscribe(m_channel);
    m_channel.clear();
}

void InvasionPubnubChanel::OnEnabled() { Subscribe(m_name); }
void InvasionPubnubChanel::OnDisabled()
{
    const std::string name = m_name;
    Unsubscribe();
    m_name = name;
}

bool InvasionPubnubChanel::MessageHandler(const std::string& message, const DateTime&)
{
    InvasionPubnubData record = InvasionPubnubData::Read(message);
    if (record.code == NONE) return false;
    Guarded("news of an invasion", [&] { ProcessMessageHandler(std::move(record)); });
    return true;
}

// ---- The player's team

void InvasionTeamChannelController::ProcessMessageHandler(InvasionPubnubData record)
{
    const Ref<FactionInvasionTeamManager_R28>& teams = FactionInvasionTeamManager_R28::Instance();
    if (!teams) return;
    const std::string player = Text(record.data, "player_id"), team = Text(record.data, "team_id");
    const std::string target = Text(record.data, "target_player_name"), source = Text(record.data, "source_player_name");
    const int index = InvasionTeamId(team).index, members = TFUtils::LoadInt(record.data, "member_count", 0);
    switch (record.code) {
    case PLAYER_JOINED_TEAM: return teams->PlayerJoinedTeamProcess(team, index, player, members);
    case PLAYER_LEFT_TEAM: return teams->PlayerLeftTeamProcess(team, index, player, members);
    case PLAYER_PROMOTED_LEADER: return teams->PlayerPromotedLeaderProcess(index, player, source);
    case LEADER_DEMOTED_PLAYER: return teams->PlayerDemotedProcess(index, player, target, source);
    case LEADER_KICKED_PLAYER: return teams->PlayerKickedFromTeamProcess(index, player);
    case PREPARE_SET_DEFENSE:
        if (const auto place = InvasionAppliers::HandleSetDefenseSlotData(record.data)) onInvasionDoneSetDefenseSlot(*place);
        return;
    case PREPARE_REMOVE_DEFENSE: return onInvasionDoneRemoveDefenseSlot(InvasionAppliers::HandleRemoveDefenseSlotData(record.data));
    default: return;
    }
}

// ---- The battle

void InvasionBattleChannelController::Begin(const std::string& battle)
{
    if (!m_history.empty()) m_mapTime = m_history.back().timetoken;
    m_history.clear();
    Subscribe(battle);
}

void InvasionBattleChannelController::ProcessMessageHandler(InvasionPubnubData record)
{
    constexpr size_t kMostKept = 5000;
    const auto isSame = [&](const InvasionPubnubData& known) {
        return known.timetoken == record.timetoken && known.code == record.code && known.data == record.data;
    };
    if (!OwnMap() || (record.timetoken > 0 && record.timetoken <= m_mapTime) || std::ranges::any_of(m_history, isSame)) return;
    const auto later = std::ranges::find_if(m_history, [&](const InvasionPubnubData& known) { return known.timetoken > record.timetoken; });
    const size_t place = size_t(later - m_history.begin());
    const bool isLate = place < m_history.size();
    m_history.insert(later, std::move(record));
    if (isLate) Replay(int64_t(place));
    else Dispatch(m_history.back(), /*tells=*/true);
    if (m_history.size() > kMostKept) m_history.erase(m_history.begin());
}

// The screens draw everything once, at the end.
void InvasionBattleChannelController::Replay(int64_t from)
{
    const InputLock::Hold lock;
    for (size_t i = size_t(from); i < m_history.size(); ++i)
        Guarded("news of an invasion", [&] { Dispatch(m_history[i], /*tells=*/false); });
    OwnMap()->RecalculateAllData();
    onUpdateAllBattleMapData();
}

void InvasionBattleChannelController::Dispatch(InvasionPubnubData& record, bool tells)
{
    const Value& data = record.data;
    switch (record.code) {
    case PREPARE_SET_DEFENSE:
        if (const auto place = InvasionAppliers::HandleSetDefenseSlotData(data); place && tells) onInvasionDoneSetDefenseSlot(*place);
        return;
    case PREPARE_REMOVE_DEFENSE: {
        const InvasionSlotCoordinates place = InvasionAppliers::HandleRemoveDefenseSlotData(data);
        if (tells) onInvasionDoneRemoveDefenseSlot(place);
        return;
    }
    case BATTLE_PING:
    case BATTLE_REMOVE_PING: {
        const std::string team = Text(data, "team_id");
        if (team.empty() || team != FactionInvasionManager_R28::TeamId()) return;
        const int until = record.code == BATTLE_PING ? TFUtils::LoadInt(data, "ping_time", 0) : 0;
        OwnMap()->SetPing(TFUtils::LoadInt(data, "team_position", 0), TFUtils::LoadInt(data, "element_index", 0), until);
        if (tells && record.code == BATTLE_PING) onUpdatePingStatus(until);
        if (tells && record.code == BATTLE_REMOVE_PING) onRemovePingStatus();
        return;
    }
    case START_INVASION_BATTLE:
    case END_INVASION_BATTLE: return ApplyBattle(record, tells);
    case BATTLE_CITY_TAKEN: return CityTakenProcess(record, tells);
    default: return;
    }
}

static InvasionSlotStatus StatusAfter(InvasionMapBattleSlotEnum result)
{
    if (result == InvasionMapBattleSlotEnum::Win) return InvasionSlotStatus::Defeated;
    return result == InvasionMapBattleSlotEnum::NA ? InvasionSlotStatus::Battle : InvasionSlotStatus::NA;
}

// The player's own attack.
static void ReportOwn(const InvasionMapBattleSlotData_R28& battle, const InvasionMapNodeStateData& node)
{
    if (battle.result == InvasionMapBattleSlotEnum::Defeat) return LKAnalyticsManager::TrackFactionInvasionActive(node, {"lose_node"});
    if (battle.result != InvasionMapBattleSlotEnum::Win || !node.IsTakenOver()) return;
    LKAnalyticsManager::TrackFactionInvasionActive(
        node, node.IsFinal() ? List<std::string>{"win_node", "acquire_city"} : List<std::string>{"win_node"});
}

static void ApplyToSlot(
    const InvasionMapBattleSlotData_R28& battle, InvasionElementData_R28& city, const Ptr<InvasionMapNodeSlotStateData>& slot)
{
    const InvasionMapBattleSlotData_R28::Member &attack = battle.attack, &defend = battle.defend;
    const bool isOwn = !attack.user_id.empty() && attack.user_id == PlayerInfoScript::Player().ID;
    const auto entry = New<InvasionUserSlotData>(attack.user_id, attack.user_name, StatusAfter(battle.result), attack.loadout, 0);
    if (const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
        invasions && isOwn && battle.result == InvasionMapBattleSlotEnum::Win)
        invasions->AddUsedWrestlersFromGlobalList(entry->WrestlerIds());
    if (const Ptr<InvasionUserSlotData> before = slot->GetSlotByTeamID(attack.team_id)) {
        before->Status = entry->Status;
        if (before->Opponent) before->Opponent->wrestlerData = entry->Opponent->wrestlerData;
    } else if (!attack.team_id.empty()) {
        slot->TeamSlotsData.Set(attack.team_id, entry);
    }
    const Ptr<InvasionUserSlotData> defence = slot->GetSlotByTeamID(defend.team_id);
    for (const Ptr<LKOpponentWrestlerData>& superstar :
        defence && defence->Opponent ? defence->Opponent->wrestlerData : List<Ptr<LKOpponentWrestlerData>>())
        if (superstar) superstar->hp = attack.hp.Get(superstar->ID, superstar->hp);
    city.UpdateAttackStatusForAllNodes();

    GameStateData& state = PlayerInfoScript::State();
    if (!isOwn || !state.InvasionSlot || state.InvasionSlot->NodeStateData.ElementData.ElementID() != battle.element_id ||
        state.InvasionSlot->NodeStateData.NodeID != battle.node_id || state.InvasionSlot->SlotID != battle.slot_id)
        return;
    state.InvasionSlot = slot; // of the present map
    ReportOwn(battle, slot->NodeStateData);
}

void InvasionBattleChannelController::ApplyBattle(InvasionPubnubData& record, bool tells)
{
    const auto battle = New<InvasionMapBattleSlotData_R28>(record.data);
    if (!std::exchange(record.hasCounted, true)) battle->ApplyToMap(*OwnMap());
    const Ptr<InvasionElementData_R28> city = OwnMap()->GetInvasionElementData(battle->element_id);
    if (const Ptr<InvasionMapNodeSlotStateData> slot = city ? city->GetDefenseSlotData(battle->node_id, battle->slot_id) : nullptr)
        ApplyToSlot(*battle, *city, slot);
    if (tells) (record.code == START_INVASION_BATTLE ? onStartInvasionBattle : onEndInvasionBattle)(battle);
    onInvasionUpdateSlotData(battle->Place());
}

// ---- A city changes hands

static std::string NameOf(const std::string& teamId)
{
    const Ptr<InvasionTeamData_R28> team = OwnMap()->GetTeamByTeamId(teamId);
    return team ? Text::Literal(team->factionName) : "";
}

static void TellOwner(const InvasionElementData_R28& before, const InvasionElementData_R28& now)
{
    const std::string own = FactionInvasionManager_R28::TeamId();
    if (own.empty()) return;
    const bool isDisputed = now.taken_time > 0, isBuilding = now.IsUnderContructor();
    if (now.owner_team_id == own && isDisputed)
        Toast("!!INVASION_TOAST_OTHER_TEAM_HAS_SUCCESSFULLY_TAKEN_OVER_YOUR_TEAM_CITY", now.CityName(), NameOf(now.owner_team_id_tmp));
    if (before.owner_team_id_tmp != own && now.owner_team_id_tmp == own && isDisputed)
        Toast("!!INVASION_TOAST_YOUR_TEAM_HAS_SUCCESSFULLY_TAKEN_OVER_CITY", now.CityName());
    if (before.owner_team_id != own && now.owner_team_id == own && isBuilding)
        Toast("!!INVASION_TOAST_YOUR_TEAM_HAS_WON_OVER_OTHER_TEAM", now.CityName());
    if (before.owner_team_id == own && now.owner_team_id != own && isBuilding)
        Toast("!!INVASION_TOAST_OTHER_TEAM_HAS_WON_OVER_YOUR_TEAM_CITY", now.CityName(), NameOf(now.owner_team_id));
    if (before.owner_team_id_tmp == own && now.owner_team_id_tmp != own && isDisputed)
        Toast("!!INVASION_TOAST_SNATCH_CITY", NameOf(now.owner_team_id_tmp));
}

void InvasionBattleChannelController::CityTakenProcess(InvasionPubnubData& record, bool tells)
{
    const Value& data = record.data;
    const Value *points = data.Find("points"), *updates = data.Find("updates");
    if (!std::exchange(record.hasCounted, true) && points && points->IsMap())
        for (const auto& [team, value] : points->Map()) OwnMap()->AddPoints(team, TFUtils::GetIntValue(value.To<std::string>()));
    if (!updates || !updates->IsList()) return;
    List<std::string> changed;
    for (const Value& update : updates->List()) {
        const int position = TFUtils::LoadInt(update, "team_position", 0), index = TFUtils::LoadInt(update, "element_index", -1);
        if (position == 0 || index == -1) return; // nothing behind it can be trusted
        const Ptr<InvasionElementData_R28> city = OwnMap()->GetInvasionElementData(position, index);
        if (!city) continue;
        const Ptr<InvasionElementData_R28> before = city->CloneOverView();
        city->owner_team_id = TFUtils::LoadString(update, "owner_team_id", city->owner_team_id);
        city->owner_team_id_tmp = TFUtils::LoadString(update, "owner_team_id_tmp", city->owner_team_id_tmp);
        city->taken_time = TFUtils::LoadLong(update, "taken_time", city->taken_time);
        city->taken_count = TFUtils::LoadInt(update, "taken_count", city->taken_count);
        city->frozen_expire = TFUtils::LoadLong(update, "frozen_expire", city->frozen_expire);
        if (city->IsUnderContructor()) city->KeepOnlyDefensiveSlots();
        if (city->taken_time > 0) city->KickOutCurrentFinalWinnerFromFinalNode();
        city->UpdateAttackStatusForAllNodes();
        changed.Add(city->ElementID());
        TellOwner(*before, *city);
    }
    OwnMap()->RecalculateAllData();
    if (!tells) return;
    onUpdateAllBattleMapData();
    for (const std::string& id : changed) onUpdateSingleBattleMapData(id);
}
