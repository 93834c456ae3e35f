#include "factions/invasion/InvasionAppliers.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "net/LarkspurErrorCode.h"
#include "ui/popups/Tell.h"

static Ptr<InvasionElementData_R28> FindCity(const InvasionSlotCoordinates& place)
{
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    return map ? map->GetInvasionElementData(place.TeamPosition, place.ElementIndex) : nullptr;
}

// Numbers that the server may write as texts.
static int Number(const Value& payload, const char* key)
{
    const Value* value = payload.Find(key);
    return value ? TFUtils::GetIntValue(value->To<std::string>()) : 0;
}
static InvasionSlotCoordinates ReadPlace(const Value& payload)
{
    return {
        Number(payload, "team_position"), Number(payload, "element_index"), Number(payload, "node_index"), Number(payload, "slot_index")};
}

void InvasionAppliers::ReadTeamPoints(const Value& payload)
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    if (payload.Contains("team_point") && invasions && invasions->userInvasion)
        invasions->userInvasion->userTeam->point = Number(payload, "team_point");
}

std::optional<InvasionSlotCoordinates> InvasionAppliers::HandleSetDefenseSlotData(const Value& payload)
{
    ReadTeamPoints(payload);
    const InvasionSlotCoordinates place = ReadPlace(payload);
    const Ptr<InvasionElementData_R28> city = FindCity(place);
    if (!city) return std::nullopt;
    const std::string node = std::to_string(place.NodeIndex), slot = std::to_string(place.SlotIndex);
    const int64_t time = TFUtils::LoadLong(payload, "time");
    const Value* data = payload.Find("slot_data");
    const Value* loadout = data && data->IsMap() ? data->Find("loadout") : nullptr;
    const bool hasLoadout = place.NodeIndex >= 0 && loadout && loadout->IsList() && loadout->size() > 0;

    const auto defence = [&] {
        const Ptr<InvasionMapNodeSlotStateData> state = city->GetDefenseSlotData(node, slot);
        return state ? state->DefenseSlot() : nullptr;
    };
    const Ptr<InvasionUserSlotData> before = defence();
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    if (hasLoadout && (!before || before->Time < time)) { // messages overtake each other
        if (before && before->IsOwner() && invasions) invasions->RemoveUsedWrestlersFromGlobalList(before->WrestlerIds());
        city->SetDefenseSlotData(node, slot, *data, time);
        const Ptr<InvasionUserSlotData> now = defence();
        if (now && now->IsOwner() && invasions) invasions->AddUsedWrestlersFromGlobalList(now->WrestlerIds());
        city->CalculateCityHealthBaseOnSlot();
    }
    return hasLoadout && place.TeamPosition >= 0 && place.ElementIndex >= 0 ? std::optional(place) : std::nullopt;
}

InvasionSlotCoordinates InvasionAppliers::HandleRemoveDefenseSlotData(const Value& payload)
{
    const InvasionSlotCoordinates place = ReadPlace(payload);
    const Ptr<InvasionElementData_R28> city = FindCity(place);
    if (!city) return place;
    const std::string node = std::to_string(place.NodeIndex), slot = std::to_string(place.SlotIndex);
    const Ptr<InvasionMapNodeSlotStateData> state = city->GetDefenseSlotData(node, slot);
    const Ptr<InvasionUserSlotData> defence = state ? state->DefenseSlot() : nullptr;
    if (defence && defence->IsOwner()) {
        if (const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance())
            invasions->RemoveUsedWrestlersFromGlobalList(defence->WrestlerIds());
        Toast("!!INVASION_TOAST_PLAYERS_SS_IN_CITY_ARE_REMOVED", city->CityName());
    }
    city->RemoveDefenseSlotData(node, slot);
    city->CalculateCityHealthBaseOnSlot();
    return place;
}

void InvasionAppliers::HandleTakeOverEmptyCity(const Value& payload)
{
    if (!payload.Contains("team_position") || !payload.Contains("element_index")) return;
    const Ptr<InvasionElementData_R28> city = FindCity(ReadPlace(payload));
    if (!city) return;
    const std::pair<const char*, std::string InvasionElementData_R28::*> texts[] = {{"team_id", &InvasionElementData_R28::team_id},
        {"owner_team_id", &InvasionElementData_R28::owner_team_id}, {"owner_team_id_tmp", &InvasionElementData_R28::owner_team_id_tmp}};
    const std::pair<const char*, int64_t InvasionElementData_R28::*> times[] = {
        {"taken_time", &InvasionElementData_R28::taken_time}, {"frozen_expire", &InvasionElementData_R28::frozen_expire}};
    const std::pair<const char*, int InvasionElementData_R28::*> counts[] = {
        {"taken_count", &InvasionElementData_R28::taken_count}, {"frozen_count", &InvasionElementData_R28::frozen_count}};
    for (const auto& [key, field] : texts) (*city).*field = TFUtils::LoadString(payload, key, (*city).*field);
    for (const auto& [key, field] : times)
        if (payload.Contains(key)) (*city).*field = TFUtils::LoadLong(payload, key);
    for (const auto& [key, field] : counts) (*city).*field = TFUtils::LoadInt(payload, key, (*city).*field);
}

std::string InvasionAppliers::GetBattleErrorMessage(int errorCode)
{
    using enum LarkspurErrorCode;
    static constexpr std::pair<LarkspurErrorCode, const char*> kTexts[] = {
        {INVALIDINPUT, "!!INVASION_POPUP_INVALID_INPUT"},
        {WRESTLERNOTFOUND, "!!INVASION_POPUP_WRESTLER_NOT_FOUND"},
        {DATACOUNTMISMATCH, "!!INVASION_POPUP_DATA_COUNT_MISMATCH"},
        {MATCHNOTSTARTED, "!!INVASION_POPUP_BATTLE_MATCH_NOT_STARTED"},
        {SUBSCRIPTIONJQVSCANNOTUSE, "!!SUBSCRIPTION_JQVS_CANNOTUSE"},
        {CANNOTACQUIRELOCK, "!!INVASION_POPUP_CAN_NOT_ACQUIRE_LOCK"},
        {WRESTLERISINANOTHERSLOT, "!!INVASION_POPUP_WRESTLER_IN_ANOTHER_SLOT"},
        {INVASIONELEMENTDATANOTFOUND, "!!INVASION_POPUP_USER_NOT_JOINED_INVASION"}, // the server's habit
        {INVASIONINVALIDPHASE, "!!INVASION_POPUP_BATTLE_INVALID_PHASE"},
        {INVASION_BATTLE_MATCH_BLOCK, "!!INVASION_POPUP_BATTLE_MATCH_BLOCKED"},
        {INVASION_BATTLE_DEFEATED, "!!INVASION_POPUP_BATTLE_DEFEATED"},
        {INVASION_BATTLE_ATTACKING, "!!INVASION_POPUP_BATTLE_ATTACKING"},
        {INVASION_BATTLE_TARGET_FROZEN, "!!INVASION_POPUP_TARGET_FROZEN"},
    };
    for (const auto& [code, text] : kTexts)
        if (int(code) == errorCode) return text;
    return "!!ERROR_INVASION_CANNOTACQUIRELOCK_CONTENT";
}
