#include "factions/chat/FactionChatListController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/system/Clock.h"
#include "factions/chat/FactionMessageTile.h"
#include "social/ChannelList.h"
#include "social/ChatChannelManager.h"
#include "social/FactionChatChannel.h"

DESCRIBE(FactionChatListController) {}

using EType = ChatEntryInfo::EType;

static bool IsSettled(const ChatEntryInfo& entry)
{
    const auto* call = dynamic_cast<const AllianceHelpChat*>(&entry);
    return call && (call->IsComplete() || call->IsExpired());
}

ChatChannelType FactionChatListController::GetChannelType() const { return ChatChannelType::FACTION; }

void FactionChatListController::OnCreated()
{
    FactionMessageListController::OnCreated();
    m_list->isStop = [](const ChatEntryInfo& entry) { return entry.Type == EType::AllianceHelp || entry.Type == EType::Request; };
    m_list->onRefreshed = Bind(this, [](FactionChatListController& self) { self.onRefreshed(); });
}

void FactionChatListController::OnEnabled()
{
    FactionMessageListController::OnEnabled();
    if (const Ptr<FactionChatChannel> chat = FactionChatChannel::Find())
        chat->OnAllianceHelpUpdate += Bind(this, &FactionChatListController::OnHelpUpdated);
}
void FactionChatListController::OnDisabled()
{
    FactionMessageListController::OnDisabled();
    if (const Ptr<FactionChatChannel> chat = FactionChatChannel::Find())
        chat->OnAllianceHelpUpdate -= Bind(this, &FactionChatListController::OnHelpUpdated);
}

// What another line has settled is not shown.
Ptr<ScrollerDataBase> FactionChatListController::MakeRow(const Ptr<ChatEntryInfo>& entry)
{
    if (PlayerInfoScript::Player().IsUserBlocked(entry->UDID) || IsSettled(*entry)) return nullptr;
    if (entry->Type == EType::AllianceHelpRemove || entry->Type == EType::AllianceHelpUpdate) return nullptr;
    const Ptr<FactionChatChannel> chat = FactionChatChannel::Find();
    if (entry->Type == EType::Request && chat && chat->ContainsRequestAcceptedOrRejectedOrRevoked(*entry)) return nullptr;
    if (EndsJoinRequest(entry->Type) && !m_list->isReloading()) RemoveFactionMessageTile(EType::Request, entry->UDID);
    return entry->Type == EType::RequestRevoked ? nullptr : FactionMessageListController::MakeRow(entry);
}

// ---- Calls for help

List<Ptr<AllianceHelpChat>> FactionChatListController::GetOpenCalls() const
{
    List<Ptr<AllianceHelpChat>> calls;
    for (const ChannelList::Row& row : m_list->rows())
        if (const auto call = As<AllianceHelpChat>(row.entry); call && call->CanClick()) calls.Add(call);
    return calls;
}

void FactionChatListController::OnHelpUpdated(const Ptr<AllianceHelpChat>& call)
{
    const auto isIt = [call](const ChatEntryInfo& entry) { return &entry == call.get(); };
    if (const Ref<FactionMessageTileControllerBase> tile = FindTile(isIt)) tile->Populate(tile->Row());
    if (IsSettled(*call)) RemoveLine(isIt);
    onRefreshed();
}

// Nobody tells of those for whom it is too late.
void FactionChatListController::OnFrame()
{
    constexpr float kLookEvery = 5;
    if ((m_waited += Clock::UnscaledDelta()) < kLookEvery) return;
    m_waited = 0;
    m_list->RemoveRows([](const ChatEntryInfo& entry) { return IsSettled(entry); });
}
