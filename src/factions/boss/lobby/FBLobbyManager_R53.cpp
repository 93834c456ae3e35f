/*
 * Keeps the lobby's rooms as the client knows them and answers who is in them, which boss they
 * face and what the player may do. The server's listeners change the list, then call SortRoomCard,
 * whose order later loops follow. Two ids, startedRoomID and readyRoomId, point into the list by
 * name, so a single room should leave through DeleteRoom, which clears them too. While the player
 * waits in a room, his superstar is lent to the line-up and marked, until ReleaseSuperstars.
 * Beaten levels and the count of chat lines are kept beside the rooms.
 */
#include "factions/boss/lobby/FBLobbyManager_R53.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/LineUp.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"
#include "factions/boss/BossData.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

#include <algorithm>

DESCRIBE(FBLobbyManager_R53) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// ---- Rooms

FBLobbyManager_R53::Room FBLobbyManager_R53::GetRoomData(std::string_view roomId) const { return rooms.Get(roomId); }
// Gives the first joined room with this match state, or null. A bare string literal would choose
// this overload and not the one by id, since a pointer turns into bool more readily than into a
// string_view.
FBLobbyManager_R53::Room FBLobbyManager_R53::GetRoomData(bool inMatch) const
{
    for (const auto& [id, room] : rooms)
        if (room->isInMatch == inMatch && IsPlayerJoinedRoom(room)) return room;
    return nullptr;
}

// A started room goes before the one where the player is merely ready.
FBLobbyManager_R53::Room FBLobbyManager_R53::GetStartedRoomData() const
{
    return rooms.Get(startedRoomID.empty() ? readyRoomId : startedRoomID);
}

template <class P>
static Ptr<FBRoomSlotData_R53> FindSlot(const FBRoomData_R53& room, P matches)
{
    for (const auto& [id, slot] : room.slotsData)
        if (slot && matches(*slot)) return slot;
    return nullptr;
}
FBLobbyManager_R53::Slot FBLobbyManager_R53::GetPlayerSlot(const FBRoomData_R53& room) const
{
    // The player's id is fetched once for the whole search and kept in the lambda, not asked for
    // again at each slot.
    return FindSlot(room, [own = userID()](const FBRoomSlotData_R53& slot) { return slot.ID == own; });
}
FBLobbyManager_R53::Slot FBLobbyManager_R53::GetLeaderSlot(const FBRoomData_R53& room) const
{
    return FindSlot(room, [](const FBRoomSlotData_R53& slot) { return slot.isLeader; });
}

// Global rooms don't count towards the faction's limit, so one that goes global makes way for
// another.
int FBLobbyManager_R53::GetRoomCount() const
{
    return int(std::ranges::count_if(rooms, [](const auto& entry) { return !entry.value->isGlobal; }));
}
bool FBLobbyManager_R53::IsFactionRoomReachLimitation() const { return GetRoomCount() >= MiscParams::Instance().MaxFBLobbyPerFaction; }

// Where the player is comes first, then where he is wanted, then where there is room for him.
void FBLobbyManager_R53::SortRoomCard()
{
    std::vector<Room> sorted;
    for (const auto& [id, room] : rooms) sorted.push_back(room);
    // Keys are compared from left to right, and false goes before true, so rooms not in a match
    // lead. Negated numbers put the larger first: invitedTime 200 becomes -200 and precedes 100,
    // while 0, no invitation, comes last. Equal rooms keep their earlier order.
    std::ranges::stable_sort(sorted, {}, [&](const Room& room) {
        return std::tuple(room->isInMatch, !IsPlayerJoinedRoom(room), -room->invitedTime, room->isGlobal,
            room->status() == FBLobbyStatus::Full, -room->slotsData.Count());
    });
    // The sorted pointers keep the rooms alive while the map is emptied. It is filled again in the
    // new order, which is the order that loops over it are meant to see.
    rooms.clear();
    for (const Room& room : sorted) rooms.Set(room->Id, room);
}

void FBLobbyManager_R53::DeleteRoom(const std::string& roomId)
{
    const std::string id = roomId; // it may belong to the room
    // An id that isn't listed ends here, so the started and ready ids stay untouched.
    if (!rooms.Remove(id)) return;
    if (startedRoomID == id) startedRoomID.clear();
    if (readyRoomId == id) readyRoomId.clear();
}

// Screens that hold a room see that nobody is in there any more.
void FBLobbyManager_R53::ClearRooms()
{
    // Has to come before the map is emptied, as the rooms can't be reached from here afterwards.
    // The started and ready ids are left for GetLobbyData_SuccessCallback to check against the new
    // list.
    for (const auto& [id, room] : rooms) room->slotsData.clear();
    rooms.clear();
    ReleaseSuperstars();
}

// ---- The player

std::string FBLobbyManager_R53::userID() { return PlayerInfoScript::HasInstance() ? PlayerInfoScript::Player().ID : ""; }
std::string FBLobbyManager_R53::factionID()
{
    const Ptr<AllianceData> faction = AllianceManager::HasInstance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    return faction ? faction->ID : "";
}

bool FBLobbyManager_R53::CanAccessBattleFeature()
{
    const Ptr<AllianceData> faction = AllianceManager::HasInstance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    return faction && faction->hasRealAllianceName() && events && events->BossEventUnlocked && events->InBattleBossPhase() &&
           !events->currentBossEvent->IsBattlePhaseLocked;
}

// Takes the first boss of the current event with this difficulty, passing over ids without a row.
// Each call makes a new item. Null means that the event has no such boss, and listeners then don't
// list the room.
Ptr<BossItem> FBLobbyManager_R53::GetBossItem(int difficulty)
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (!events || !events->currentBossEvent) return nullptr;
    for (const std::string& id : events->currentBossEvent->BossIDList)
        if (const Ptr<BossData> row = BossDataManager::Instance().GetData(id, /*allowNull=*/true); row && row->Diff == difficulty)
            return New<BossItem>(row);
    return nullptr;
}

// Searches by the group of the superstar, not by the exact id, so the player's own item is found
// even if the room names another row of the same group.
Ptr<WrestlerItem> FBLobbyManager_R53::GetPlayerWrestler(const std::string& superstarId)
{
    const Ptr<WrestlerData> row = superstarId.empty() ? nullptr : WrestlerDataManager::Instance().GetData(superstarId, /*allowNull=*/true);
    return row ? PlayerInfoScript::Resources().GetWrestlerBySSGroupID(row->GroupID()) : nullptr;
}

List<std::string> FBLobbyManager_R53::GetSelectedConsumablesID()
{
    List<std::string> ids = PlayerInfoScript::Player().SelectedConsumableIDs;
    ids.RemoveIf([](const std::string& id) { return id.empty(); });
    return ids;
}

// Looks only at the reason and the rooms, not at the time. A room stays marked after the ban has
// run out, until new block info arrives.
bool FBLobbyManager_R53::IsRoomKicked(const FBRoomData_R53& room) const
{
    return userBlockedInfo.reasonType == UserBlockedInfo::ReasonType::Kick && userBlockedInfo.RoomIds.Contains(room.Id);
}
bool FBLobbyManager_R53::IsBlockByKicked() const
{
    return userBlockedInfo.reasonType == UserBlockedInfo::ReasonType::Kick && TFUtils::EpochTime() < userBlockedInfo.UnlockTime;
}
// Gives 0 when the player isn't banned for quitting, a time long past, so that IsAbandoned is then
// false. A ban for a kick is answered by IsBlockByKicked instead.
int64_t FBLobbyManager_R53::GetAbandonedUnlockTime() const
{
    return userBlockedInfo.reasonType == UserBlockedInfo::ReasonType::Quit ? userBlockedInfo.UnlockTime : 0;
}
bool FBLobbyManager_R53::IsAbandoned() const { return TFUtils::EpochTime() < GetAbandonedUnlockTime(); }

// The superstar who waits in the room fights in it, alone.
void FBLobbyManager_R53::SetCurrentPlayerWrestler(const Room& room)
{
    const Ptr<WrestlerItem> superstar = GetJoinedWrestler(room);
    // Without a superstar in the room everything stays as it was, the opponent included.
    if (!superstar) return;
    LineUp::Lend({superstar}, {});
    // One pass both sets the mark and clears it from those marked before. It goes by group, so all
    // owned items of the same group are marked together.
    for (const Ptr<WrestlerItem>& owned : PlayerInfoScript::Resources().Wrestlers)
        owned->InFactionBossLobby = owned->Form && owned->Form->GroupID() == superstar->Form->GroupID();
    SetCurrentOppWrestler(room);
}

void FBLobbyManager_R53::SetCurrentOppWrestler(const Room& room)
{
    const Ptr<WrestlerItem> body = room && room->bossItem ? room->bossItem->BaseWrestlerItem() : nullptr;
    if (!body) return;
    List<Ptr<WrestlerItem>>& lineUp = PlayerInfoScript::State().OpponentWrestlers;
    // Keeps the length but empties the places, with at least one for the boss: three old opponents
    // become the boss and two empty places, and an empty list becomes the boss alone.
    lineUp = List<Ptr<WrestlerItem>>(std::max<size_t>(lineUp.size(), 1));
    lineUp[0] = body;
    PlayerInfoScript::Instance()->SetBossMoveList(room->bossItem->UniqueBossAbilityItems);
}

// ---- The levels that the player has beaten, by the style of the superstar who did it

static void TakeLevels(const List<int>& levels, std::array<int, 4>& target)
{
    // A list with fewer than four levels is ignored and the old ones stay. From a longer one the
    // first four are taken, one for each style.
    if (levels.size() >= target.size()) std::copy_n(levels.begin(), target.size(), target.begin());
}
void FBLobbyManager_R53::ParseHighestBossDiff(const List<int>& levels) { TakeLevels(levels, HighestBossDiff); }
void FBLobbyManager_R53::ParseClaimedOTR(const List<int>& levels) { TakeLevels(levels, claimedOTR); }

int FBLobbyManager_R53::GetHighestBossDiffDefeated() const { return *std::ranges::max_element(HighestBossDiff); }
bool FBLobbyManager_R53::IsClaimedOTR(SuperstarStyleType style, int level) const
{
    // The bounds test keeps a style without a place in the array from being read. A claimed level
    // covers the lower ones: with 3 stored, levels 1 to 3 count as claimed and 4 doesn't.
    return size_t(style) < claimedOTR.size() && claimedOTR[size_t(style)] >= level;
}

// Raises both records for the style of the superstar who fought, and never lowers them: with 5
// stored, a win at 3 leaves 5. Without a superstar or a known style nothing is recorded.
void FBLobbyManager_R53::SetHighestBossDiffDefeated(const FBRoomData_R53& room)
{
    const Ptr<WrestlerItem> superstar = GetJoinedWrestler(GetPlayerSlot(room));
    const auto style = superstar ? Parse<SuperstarStyleType>(superstar->Form->SSGroup()->SuperstarStyle()) : std::nullopt;
    if (!style || size_t(*style) >= HighestBossDiff.size()) return;
    for (std::array<int, 4>* levels : {&HighestBossDiff, &claimedOTR})
        (*levels)[size_t(*style)] = std::max((*levels)[size_t(*style)], room.bossDifficulty);
}

// ---- How much the player has said in his room, for the reports

static const std::string kTotalChat = "fb_total_chat_msg"; // {room: lines}

void FBLobbyManager_R53::LoadTotalChatMessageFromCache()
{
    const std::string text = Preferences::GetText(kTotalChat);
    if (text.empty()) return;
    const Value kept = ValueMap{};
    if (const Value counts = Json::Parse(text); counts.IsMap())
        for (const auto& [id, count] : counts.Map())
            if (count.IsNumber() && IsPlayerJoinedRoom(GetRoomData(id))) {
                // Rooms that the player has left are not copied to kept, so the rewrite below
                // drops them from the preferences. If several remain, the last one sets the
                // counter.
                totalChatMessage = ToLimited(count);
                kept.Set(id, count);
            }
    Preferences::SetText(kTotalChat, Json::Write(kept));
}

// Counts only the player's own lines, and only while his room isn't in a match. The stored map is
// replaced by this one room: after 4 lines, the next one writes 5 under its id.
void FBLobbyManager_R53::SaveTotalChatMessage(const std::string& userId)
{
    const Room room = userId == userID() ? GetRoomData(false) : nullptr;
    if (!room) return;
    Preferences::SetText(kTotalChat, Json::Write(ValueMap{{room->Id, ++totalChatMessage}}));
}
