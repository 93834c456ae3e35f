// What the server says about defences and attacks in an invasion.
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "factions/invasion/InvasionAppliers.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionReports.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"

using namespace ICMultiplayerEvent;
using Type = ICMPMessageType;
using Code = LarkspurErrorCode;

static const struct {
    Type type;
    Code code;
    HubEvent<>& event;
} kRefusals[] = {
    {Type::SET_INVASION_DEFENSE_SLOT, Code::INVASIONSEASONDATANOTFOUND, onInvasionSeasonDataNotFound},
    {Type::SET_INVASION_DEFENSE_SLOT, Code::INVASIONUSERDATANOTFOUND, onInvasionUserDataNotFound},
    {Type::SET_INVASION_DEFENSE_SLOT, Code::WRESTLERISINANOTHERSLOT, onWrestlerIsInAnotherSlot},
    {Type::SET_INVASION_DEFENSE_SLOT, Code::DEFENSIVESLOTISNOTEMPTY, onDefensiveSlotIsNotEmpty},
    {Type::SET_INVASION_DEFENSE_SLOT, Code::INVASIONTEAMDATANOTFOUND, onInvasionTeamDataNotFound},
    {Type::SET_INVASION_DEFENSE_SLOT, Code::CANNOTACQUIRELOCK, onCannotAcquireLock},
    {Type::SET_INVASION_DEFENSE_SLOT, Code::WRESTLERINJURED, onWrestlerInjured},
    {Type::SET_INVASION_DEFENSE_SLOT, Code::NOTENOUGHPRIVILEGES, onPlayerNotPrivileges},
    {Type::REMOVE_INVASION_DEFENSE_SLOT, Code::INVASION_FINAL_NODE_CANNOT_BE_EMPTY, onFinalNodeCannotBeEmpty},
    {Type::REMOVE_INVASION_DEFENSE_SLOT, Code::INVASIONSEASONDATANOTFOUND, onInvasionSeasonDataNotFound},
    {Type::REMOVE_INVASION_DEFENSE_SLOT, Code::INVASIONUSERDATANOTFOUND, onInvasionUserDataNotFound},
    {Type::REMOVE_INVASION_DEFENSE_SLOT, Code::INVASIONTEAMDATANOTFOUND, onInvasionTeamDataNotFound},
    {Type::REMOVE_INVASION_DEFENSE_SLOT, Code::NOTENOUGHPRIVILEGES, onPlayerNotPrivileges},
    {Type::INVASION_TAKE_OVER_EMPTY, Code::INVASIONCITYTAKENBYANOTHER, onCityTakenByAnotherTeamError},
};

static bool HasFailed(Type type)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code >= 0) return false;
    for (const auto& refusal : kRefusals)
        if (refusal.type == type && int(refusal.code) == code) {
            refusal.event();
            return true;
        }
    if (type == Type::SET_INVASION_DEFENSE_SLOT) onSetDefenseGeneralError();
    return true;
}

// ---- Defences

static void SetDefence(Type type, MessageCursor data)
{
    if (HasFailed(type)) return;
    const std::optional<InvasionSlotCoordinates> place = InvasionAppliers::HandleSetDefenseSlotData(data.Current());
    if (!place) return;
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    const Ptr<InvasionElementData_R28> city = map->GetInvasionElementData(place->TeamPosition, place->ElementIndex);
    if (city && city->IsDefenseTeam() && city->IsUnderContructor())
        if (const Ptr<InvasionMapNodeSlotStateData> slot = map->GetInvasionSlotData(*place))
            LKAnalyticsManager::TrackFactionInvasionActive(slot->NodeStateData, {"set_defense"});
    onInvasionDoneSetDefenseSlot(*place);
}

static void RemoveDefence(Type type, MessageCursor data)
{
    if (!HasFailed(type)) onInvasionDoneRemoveDefenseSlot(InvasionAppliers::HandleRemoveDefenseSlotData(data.Current()));
}

static void TakeOverEmptyCity(Type type, MessageCursor data)
{
    if (HasFailed(type) || !data.Current().IsMap()) return;
    InvasionAppliers::HandleTakeOverEmptyCity(data.Current());
    onTakeOverEmptyCitySuccess(data.Current());
}

// ---- Battles

static bool HasBattleFailed(Type type)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code < 0) onInvasionBattleError(code, InvasionAppliers::GetBattleErrorMessage(code));
    return code < 0;
}

static void StartBattle(Type type, MessageCursor data)
{
    const Value& payload = data.Current();
    if (HasBattleFailed(type) || !payload.IsMap()) return;
    GameStateData& state = PlayerInfoScript::State();
    InvasionAppliers::ReadTeamPoints(payload);
    if (payload.Contains("expected_end")) state.invasionExpectedEndTime = TFUtils::LoadLong(payload, "expected_end");
    state.currentInvasionBattleId = TFUtils::LoadString(payload, "match", state.currentInvasionBattleId);
    const Value* health = payload.Find("opponents"); // foes keep the wounds of earlier attacks
    if (!health || !health->IsList()) return;
    for (size_t i = 0; i < std::min(health->size(), state.OpponentWrestlers.size()); ++i)
        if (state.OpponentWrestlers[i]) state.OpponentWrestlers[i]->SetCurrentHP((*health)[int(i)].To<int>());
}

// How the battle has left the player's own superstars.
static void UpdateWrestlers(const Value& payload)
{
    const Value* results = payload.IsMap() ? payload.Find("wrestler_results") : nullptr;
    if (!results || !results->IsList()) return;
    for (const Value& record : results->List())
        Guarded("a superstar after an attack", [&] {
            const std::string id = WrestlerMappingLTSDataManager::Instance().GetShortKey(TFUtils::LoadString(record, "ID", ""));
            if (const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestler(id))
                PlayerInfoScript::Resources().ProcessUpdateWrestler(record, superstar);
        });
    PlayerInfoScript::Instance()->SaveLK();
}

static void ApplyResult(GameStateData& state, const Value& result)
{
    InvasionAppliers::ReadTeamPoints(result);
    if (const Value* points = result.Find("points"); points && points->IsList()) {
        state.InvasionRewardPoints.clear();
        for (const Value& point : points->List()) state.InvasionRewardPoints.Add(point.To<int>());
        const InvasionMapNodeData_r28* node = state.InvasionSlot ? state.InvasionSlot->NodeStateData.MapNodeLayout : nullptr;
        const InvasionMapSlotType kind = node && points->size() > 0 ? node->SlotType : InvasionMapSlotType::None;
        if (kind == InvasionMapSlotType::TagTeam) state.InvasionTagTeamWrestlerData.clear(); // they are hurt now
        if (kind == InvasionMapSlotType::Single) state.InvasionSingleTeamWrestlerData.clear();
    }
    UpdateWrestlers(result);
    state.InvasionLootBoxRewardEntries.clear();
    if (const Value* items = result.Find("rewards"); items && items->IsList())
        for (const Value& item : items->List())
            if (item.Contains("id") && item.Contains("amount"))
                state.InvasionLootBoxRewardEntries.Add(New<RewardEntry>(item["id"].To<std::string>(), item["amount"].To<int>()));
}

static void EndBattle(Type type, MessageCursor data)
{
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (hud) hud->SetMatchResultReceived();
    GameStateData& state = PlayerInfoScript::State();
    state.isPopulatedEndMatchData = true;
    if (!HasBattleFailed(type) && data.Current().IsMap()) Guarded("the result of an attack", [&] { ApplyResult(state, data.Current()); });
    // Also after a refusal, or the panel would wait for ever.
    if (const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController()) panel->MatchResultReceived();
}

static void DisruptBattle(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) UpdateWrestlers(data.Current());
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::SET_INVASION_DEFENSE_SLOT, SetDefence);
    hub.On(Type::REMOVE_INVASION_DEFENSE_SLOT, RemoveDefence);
    hub.On(Type::INVASION_TAKE_OVER_EMPTY, TakeOverEmptyCity);
    hub.On(Type::INVASION_START_MATCH, StartBattle);
    hub.On(Type::INVASION_END_MATCH, EndBattle);
    hub.On(Type::INVASION_DISRUPT_MATCH, DisruptBattle);
});
