#include "factions/boss/lobby/FBRoomData_R53.h"

#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"

#include <algorithm>

// ---- Fields of the wire. A list that is missing, or none at all, is empty.

static List<std::string> ReadTexts(const Value& record, std::string_view key)
{
    List<std::string> texts;
    if (const Value* list = record.Find(key); list && list->IsList())
        for (const Value& text : list->List()) texts.Add(text.To<std::string>());
    return texts;
}
static Value WriteTexts(const List<std::string>& texts)
{
    ValueList list;
    for (const std::string& text : texts) list.Add(text);
    return list;
}

// Servers spell keys in any case.
static Value Respelled(const Value& record, const Value& known)
{
    const Value same = ValueMap{};
    for (const auto& [key, value] : record.Map()) {
        std::string_view spelled = key;
        for (const auto& [field, unused] : known.Map())
            if (EqualIgnoringCase(field, key)) spelled = field;
        same.Set(spelled, value);
    }
    return same;
}

// ---- Slots

Ptr<FBRoomSlotData_R53> FBRoomSlotData_R53::Read(const Value& given)
{
    static const Value s_fields = FBRoomSlotData_R53().Write();
    const Value slot = Respelled(given, s_fields);
    return New<FBRoomSlotData_R53>(FBRoomSlotData_R53{.ID = TFUtils::LoadString(slot, "ID", ""),
        .playerName = TFUtils::LoadString(slot, "playerName", ""),
        .isLeader = TFUtils::LoadBool(slot, "isLeader", false),
        .isReady = TFUtils::LoadBool(slot, "isReady", false),
        .ssID = TFUtils::LoadString(slot, "ssID", ""),
        .talent = TFUtils::LoadInt(slot, "talent", 0),
        .equippedSkinVisualID = TFUtils::LoadString(slot, "equippedSkinVisualID", ""),
        .bossbreakerID = TFUtils::LoadString(slot, "bossbreakerID", ""),
        .bossbreakerLevel = TFUtils::LoadInt(slot, "bossbreakerLevel", 0),
        .joinTime = TFUtils::LoadLong(slot, "joinTime"),
        .battleInfo = TFUtils::LoadString(slot, "battleInfo", ""),
        .factionId = TFUtils::LoadString(slot, "factionId", ""),
        .highestBossDifficulty = TFUtils::LoadInt(slot, "highestBossDifficulty", 0),
        .region = TFUtils::LoadString(slot, "region", ""),
        .consumables = ReadTexts(slot, "consumables"),
        .trainersId = ReadTexts(slot, "trainersId"),
        .abilitiesId = ReadTexts(slot, "abilitiesId"),
        .isOnline = TFUtils::LoadBool(slot, "isOnline", true)});
}

Value FBRoomSlotData_R53::Write() const
{
    return ValueMap{{"ID", ID}, {"playerName", playerName}, {"isLeader", isLeader}, {"ssID", ssID}, {"talent", talent},
        {"equippedSkinVisualID", equippedSkinVisualID}, {"bossbreakerID", bossbreakerID}, {"bossbreakerLevel", bossbreakerLevel},
        {"joinTime", joinTime}, {"isReady", isReady}, {"battleInfo", battleInfo}, {"factionId", factionId},
        {"highestBossDifficulty", highestBossDifficulty}, {"region", region}, {"consumables", WriteTexts(consumables)},
        {"trainersId", WriteTexts(trainersId)}, {"abilitiesId", WriteTexts(abilitiesId)}, {"isOnline", isOnline}};
}

void FBRoomSlotData_R53::Clone(const FBRoomSlotData_R53& other)
{
    const bool wasOnline = isOnline;
    *this = other;
    isOnline = wasOnline;
}

// ---- Rooms

Ptr<FBRoomData_R53> FBRoomData_R53::Read(const Value& given)
{
    static const Value s_fields = FBRoomData_R53().Write();
    const Value room = Respelled(given, s_fields);
    auto data = New<FBRoomData_R53>(FBRoomData_R53{.Id = TFUtils::LoadString(room, "Id", ""),
        .bossDifficulty = TFUtils::LoadInt(room, "bossDifficulty", 0),
        .isInMatch = TFUtils::LoadBool(room, "isInMatch", false),
        .isGlobal = TFUtils::LoadBool(room, "isGlobal", false),
        .serverRegion = TFUtils::LoadString(room, "serverRegion", ""),
        .createdTime = TFUtils::LoadLong(room, "createdTime"),
        .bossInfo = TFUtils::LoadString(room, "bossInfo", ""),
        .eventId = TFUtils::LoadString(room, "eventId", ""),
        .leaderLastInviteTime = TFUtils::LoadLong(room, "leaderLastInviteTime"),
        .invitedUserIds = ReadTexts(room, "invitedUserIds"),
        .startFindAt = TFUtils::LoadLong(room, "startFindAt"),
        .connectUri = TFUtils::LoadString(room, "connectUri", "")});
    if (const Value* slots = room.Find("slotsData"); slots && slots->IsMap())
        for (const auto& [id, slot] : slots->Map())
            if (slot.IsMap()) data->slotsData.Set(id, FBRoomSlotData_R53::Read(slot));
    if (const Value* invited = room.Find("InviteUserInfos"); invited && invited->IsList())
        for (const Value& info : invited->List())
            data->InviteUserInfos.Add({TFUtils::LoadString(info, "UserId", ""), TFUtils::LoadLong(info, "InvitedTime")});
    data->FindOwnInvitation();
    return data;
}

Value FBRoomData_R53::Write() const
{
    const Value slots = ValueMap{};
    for (const auto& [id, slot] : slotsData) slots.Set(id, slot->Write());
    ValueList invited;
    for (const InviteUserInfo& info : InviteUserInfos) invited.Add(ValueMap{{"UserId", info.UserId}, {"InvitedTime", info.InvitedTime}});
    return ValueMap{{"Id", Id}, {"bossDifficulty", bossDifficulty}, {"slotsData", slots}, {"isInMatch", isInMatch}, {"isGlobal", isGlobal},
        {"serverRegion", serverRegion}, {"createdTime", createdTime}, {"bossInfo", bossInfo}, {"eventId", eventId},
        {"leaderLastInviteTime", leaderLastInviteTime}, {"invitedUserIds", WriteTexts(invitedUserIds)}, {"startFindAt", startFindAt},
        {"connectUri", connectUri}, {"InviteUserInfos", invited}};
}

void FBRoomData_R53::Clone(const FBRoomData_R53& other)
{
    FBRoomData_R53 news = other;
    news.bossItem = bossItem;
    news.slotsData = std::move(slotsData);
    news.CloneSlotData(other);
    *this = std::move(news);
    FindOwnInvitation();
}

void FBRoomData_R53::CloneSlotData(const FBRoomData_R53& other)
{
    slotsData.RemoveIf([&](const std::string& id, const Ptr<FBRoomSlotData_R53>&) { return !other.slotsData.Contains(id); });
    for (const auto& [id, slot] : other.slotsData) {
        if (const Ptr<FBRoomSlotData_R53>* own = slotsData.Find(id)) (*own)->Clone(*slot);
        else slotsData.Set(id, slot);
    }
}

bool FBRoomData_R53::IsInvited(std::string_view userId) const
{
    return std::ranges::any_of(InviteUserInfos, [&](const InviteUserInfo& info) { return info.UserId == userId; });
}

void FBRoomData_R53::UpdateInviteUser(const std::string& userId, int64_t time)
{
    invitedTime = time;
    for (InviteUserInfo& info : InviteUserInfos)
        if (info.UserId == userId) {
            info.InvitedTime = time;
            return;
        }
    InviteUserInfos.Add({userId, time});
}

void FBRoomData_R53::OnPlayerJoinRoom()
{
    if (status() != FBLobbyStatus::Full) return;
    invitedUserIds.clear();
    InviteUserInfos.clear();
    invitedTime = 0;
}

void FBRoomData_R53::SortSlots()
{
    std::vector<std::pair<std::string, Ptr<FBRoomSlotData_R53>>> entries;
    for (const auto& [id, slot] : slotsData) entries.emplace_back(id, slot);
    std::ranges::stable_sort(entries, {}, [](const auto& entry) { return std::pair(!entry.second->isLeader, entry.second->joinTime); });
    slotsData.clear();
    for (auto& [id, slot] : entries) slotsData.Set(id, slot);
}

void FBRoomData_R53::FindOwnInvitation()
{
    invitedTime = 0;
    const std::string own = FBLobbyManager_R53::userID();
    for (const InviteUserInfo& info : InviteUserInfos)
        if (info.UserId == own) invitedTime = info.InvitedTime;
}

// ---- Answers

FBLobbyResultModel FBLobbyResultModel::Read(const Value& result)
{
    return {.Success = TFUtils::LoadBool(result, "Success", false),
        .Code = TFUtils::LoadInt(result, "Code", 0),
        .Result = TFUtils::LoadString(result, "Result", "")};
}

UserBlockedInfo UserBlockedInfo::Read(const Value& info)
{
    return {.UnlockTime = TFUtils::LoadLong(info, "UnlockTime"),
        .RoomIds = ReadTexts(info, "RoomIds"),
        .reasonType = Parse<ReasonType>(TFUtils::LoadString(info, "Reason", ""), ReasonType::None)};
}
