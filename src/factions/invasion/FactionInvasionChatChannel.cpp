#include "factions/invasion/FactionInvasionChatChannel.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "social/FactionChatChannel.h"
#include "superstars/rows/WrestlerData.h"

void FactionInvasionChatChannel::Subscribe(const std::string& invasionTeamId) { ChatChannel::Subscribe("InvasionChat" + invasionTeamId); }

void FactionInvasionChatChannel::Unsubscribe()
{
    ChatChannel::Unsubscribe();
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance()) counts->Set(StackCountType::Stack_AllianceInvasionChat, 0);
}

void FactionInvasionChatChannel::AddNote(const char* key)
{
    const auto note = New<ChatEntryInfo>();
    note->Type = ChatEntryInfo::EType::System;
    note->Message = ZQXLocalization::Get(key);
    AddChatEntry(note);
}

Ptr<ChatEntryInfo> FactionInvasionChatChannel::ProcessDeserializedMessage(const Value& message)
{
    return FactionChatChannel::ReadEntry(message);
}

// The team's screen publishes who comes and goes as the key of a text.
bool FactionInvasionChatChannel::AddChatEntry(const Ptr<ChatEntryInfo>& entry)
{
    for (const char* key : {"!!R36_FACTION_INVASION_CHAT_JOINED", "!!R36_FACTION_INVASION_CHAT_LEFT"})
        if (entry->Message == key) entry->Message = ZQXLocalization::Fill(key, entry->UserName);
    return FactionChannel::AddChatEntry(entry);
}

// Known by its words, whoever wrote them.
bool FactionInvasionChatChannel::IsOwnJoining(const ChatEntryInfo& entry) const
{
    return AllianceManager::IsInFaction() && entry.Message == ChatEntryInfo::GetJoinedMessage(PlayerInfoScript::Player().Name,
                                                                  AllianceManager::Instance()->PlayerAlliance->Name);
}

void FactionInvasionChatChannel::UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType type, bool isBlocked)
{
    const Ref<StackCountManager>& counts = StackCountManager::Instance();
    const bool isNews = IsNews(PlayerInfoScript::Player().AllianceChatLastReceivedAt, time, isUser, isBlocked);
    if (isNews && counts && type == ChatEntryInfo::EType::Chat) counts->Increment(StackCountType::Stack_AllianceInvasionChat, 1);
}

std::string FactionInvasionChatChannel::OpponentWrestlersNameStrings(const List<std::string>& ids)
{
    List<std::string> names;
    for (const std::string& id : ids)
        if (const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id)) names.Add(ZQXLocalization::Get(row->Name()));
    return JoinTexts(names, " and ");
}
