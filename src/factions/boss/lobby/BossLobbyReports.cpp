#include "factions/boss/lobby/BossLobbyReports.h"

#include "battle/BattleReports.h"
#include "data/MiscParams.h"
#include "factions/boss/BossData.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/BossReports.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionManager.h"
#include "superstars/model/WrestlerMaps.h"

static int PlaceOf(const FBRoomData_R53& room, const FBRoomSlotData_R53& slot)
{
    int place = 0;
    for (const auto& [id, member] : room.slotsData) {
        ++place;
        if (member->ID == slot.ID) return slot.isLeader ? 1 : place;
    }
    return room.slotsData.Count(); // he has left
}

// What the faction's scouts have brought
static void AddScoutBoosts(LKAnalyticsManager::ReportFields& fields)
{
    static constexpr const char* kKeys[][2] = {{"boost_1_id", "boost_1_percentage"}, {"boost_2_id", "boost_2_percentage"},
        {"boost_3_id", "boost_3_percentage"}, {"boost_4_id", "boost_4_percentage"}, {"boost_5_id", "boost_5_percentage"}};
    const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance();
    const List<ScoutBoostInfo> boosts = scouts ? scouts->GetScoutBoostInfo() : List<ScoutBoostInfo>();
    for (size_t i = 0; i < std::size(kKeys); ++i) {
        const ScoutBoostItem* boost = i < boosts.size() && !boosts[i].isMissing ? boosts[i].scoutBoostItem.get() : nullptr;
        const bool isOn = boost && boost->Form;
        fields.push_back({kKeys[i][0], isOn ? Value(boost->Form->ID) : Value()});
        fields.push_back({kKeys[i][1], isOn ? boost->GetNumber() : 0});
    }
}

void LKAnalyticsManager::TrackFactionBossEvent(
    const std::string& action, const FBRoomData_R53& room, const FBRoomSlotData_R53& player, const FBRoomData_R53* before)
{
    Guarded("faction_boss", [&] {
        const FBLobbyManager_R53& lobby = *FBLobbyManager_R53::Instance();
        ReportFields fields = {{"action", action}, {"sys_user_id", FBLobbyManager_R53::userID()}, {"faction_boss_event_id", room.eventId},
            {"lobby_id", room.Id}, {"lobby_slot", PlaceOf(room, player)}, {"lobby_region", room.serverRegion},
            {"lobby_members_needed", MiscParams::Instance().FBMemberReadyRequirement},
            {"is_full_lobby", room.status() == FBLobbyStatus::Full}, {"is_empty_lobby", room.slotsData.empty() || action == "battle_end"},
            {"is_global_lobby", room.isGlobal}, {"boss_id", room.bossItem ? Value(room.bossItem->Form->ID) : Value()},
            {"boss_level", room.bossDifficulty}, {"character_id", WrestlerMappingSTLDataManager::Instance().GetLongKey(player.ssID)},
            {"is_host", player.isLeader}, {"total_chat_messages", lobby.totalChatMessage}, {"user_region", player.region}};
        const bool isBattle = action == "battle_start" || action == "battle_end";
        const std::string battle = GetStoredBattleID(); // practice has no lobby
        if (isBattle) fields.push_back({"battle_id", battle.empty() ? lobby.battleId : battle});
        if (action == "lobby_turned_global") {
            fields.push_back({"previous_lobby_id", before ? Value(before->Id) : Value()});
            fields.push_back({"previous_lobby_region", before ? Value(before->serverRegion) : Value()});
            fields.push_back({"previous_boss_id", before && before->bossItem ? Value(before->bossItem->Form->ID) : Value()});
            fields.push_back({"previous_boss_level", before ? before->bossDifficulty : -1});
        }
        AddScoutBoosts(fields);
        ReportAndLog("faction_boss", "TrackFactionBossEvent", fields);
    });
}
