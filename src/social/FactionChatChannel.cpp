#include "social/FactionChatChannel.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "core/TFUtils.h"
#include "engine/core/Reset.h"
#include "factions/members/AllianceManager.h"
#include "social/ChatChannelManager.h"
#include "social/ChatWriter.h"
#include "social/MileStoneChatEntry.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/ToastController.h"

using EType = ChatEntryInfo::EType;

static const OnReload s_reset([] { FactionChatChannel::requestingHelp = false; });

Ptr<FactionChatChannel> FactionChatChannel::Find()
{
    const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance();
    return channels ? As<FactionChatChannel>(channels->GetChannel(ChatChannelType::FACTION)) : nullptr;
}

bool FactionChatChannel::IsSubscribed()
{
    const Ptr<FactionChatChannel> chat = Find();
    return chat && !chat->channelName().empty();
}

bool FactionChatChannel::IsHelpRequested(const std::string& superstarId)
{
    const Ptr<FactionChatChannel> chat = Find();
    return chat && chat->HasPendingHelpRequest(superstarId);
}

void FactionChatChannel::Subscribe(const std::string& factionId) { ChatChannel::Subscribe("Chat" + factionId); }

void FactionChatChannel::Unsubscribe()
{
    ChatChannel::Unsubscribe();
    const Ref<StackCountManager>& counts = StackCountManager::Instance();
    if (!counts) return;
    counts->Set(StackCountType::Stack_AllianceChat, 0);
    counts->Set(StackCountType::Stack_AllianceHelp, 0);
}

// ---- Messages

Ptr<ChatEntryInfo> FactionChatChannel::ReadEntry(const Value& message)
{
    if (!message.IsMap()) return nullptr;
    Ptr<ChatEntryInfo> entry;
    switch (Parse(TFUtils::LoadString(message, "Type", ""), EType::Chat)) {
    case EType::MileStone_RosterSize:
    case EType::MileStone_PVE:
    case EType::MileStone_FC: entry = New<MileStoneChatEntry>(); break;
    case EType::TrainerBuilds:
    case EType::TrainerBuilds_v2: entry = New<TrainerBuildsChatEntry>(); break;
    default: entry = New<ChatEntryInfo>();
    }
    entry->Deserialize(message);
    // Such lines tell of changes in the faction.
    if (entry->Type != EType::Chat && AllianceManager::Instance()) AllianceManager::Instance()->ForceNextUpdate();
    return entry;
}

bool FactionChatChannel::AddChatEntry(const Ptr<ChatEntryInfo>& entry)
{
    if (entry->isUser) requestingHelp = false;
    return FactionChannel::AddChatEntry(entry);
}

bool FactionChatChannel::IsOwnJoining(const ChatEntryInfo& entry) const
{
    if (!entry.isUser) return false;
    return entry.Type == EType::RequestAccepted ||
           (entry.Type == EType::Management && entry.Message == ChatEntryInfo::GetJoinedMessage(entry.UserName, entry.TargetAlliance));
}

void FactionChatChannel::UpdateStackCount(uint32_t time, bool isUser, EType type, bool isBlocked)
{
    const Ref<StackCountManager>& counts = StackCountManager::Instance();
    if (!IsNews(PlayerInfoScript::Player().AllianceChatLastReceivedAt, time, isUser, isBlocked) || !counts) return;
    if (type == EType::Chat) counts->Increment(StackCountType::Stack_AllianceChat, 1);
    else ShowHelpCount();
}

void FactionChatChannel::ShareTrainers(const std::string& superstarId, const std::string& trainers)
{
    const auto entry = ChatWriter::MakeEntry<TrainerBuildsChatEntry>(trainers);
    entry->Type = EType::TrainerBuilds_v2;
    entry->SSID = superstarId;
    Publish(entry->Serialize());
}

// ---- Calls for help

Ptr<AllianceHelpChat> FactionChatChannel::FindHelp(const AllianceHelpEntry& about) const
{
    for (size_t i = chatEntries().size(); i > 0; i--)
        if (const auto call = As<AllianceHelpChat>(chatEntries()[i - 1]); call && call->IsAbout(about)) return call;
    return nullptr;
}

// The hub hands over what a page has brought a frame later, when the page has ended: it goes to its place all the same.
bool FactionChatChannel::AddRecord(const Ptr<AllianceHelpEntry>& record)
{
    if (record->timeToken == 0) return AddChatEntry(record);
    const auto oldest = std::ranges::find_if(chatEntries(), [](const Ptr<ChatEntryInfo>& entry) { return entry->timeToken != 0; });
    const bool isOlder = oldest != chatEntries().end() && record->timeToken < (*oldest)->timeToken;
    const int direction = std::exchange(loadMoreDirection, -1);
    const bool isAtStart = std::exchange(isStartReached, isStartReached && isOlder);
    const bool isAdded = AddChatEntry(record);
    loadMoreDirection = direction;
    isStartReached |= isAtStart;
    return isAdded;
}

bool FactionChatChannel::AddAllianceHelp(const Ptr<AllianceHelpChat>& call)
{
    if (call->isUser) requestingHelp = false;
    if (FindHelp(*call)) return false;
    for (const Ptr<ChatEntryInfo>& entry : chatEntries()) {
        const auto record = As<AllianceHelpEntry>(entry);
        if (!record || !record->IsAbout(*call)) continue;
        if (record->Type == EType::AllianceHelpRemove) call->TimeExpire = DateTime();
        const auto update = As<AllianceHelpUpdate>(record);
        if (!update) continue;
        call->SelfClicked |= update->helperPlayerId == PlayerInfoScript::Player().ID;
        call->ProgressCurrent = std::max(call->ProgressCurrent, update->ProgressCurrent);
        call->ProgressMax = std::max(call->ProgressMax, update->ProgressMax);
    }
    return AddRecord(call);
}

bool FactionChatChannel::AddAllianceUpdate(const Ptr<AllianceHelpUpdate>& update)
{
    if (const Ptr<AllianceHelpChat> call = FindHelp(*update)) {
        call->SelfClicked |= update->helperPlayerId == PlayerInfoScript::Player().ID;
        call->ProgressCurrent = std::max(call->ProgressCurrent, update->ProgressCurrent); // an old page may tell of less
        call->ProgressMax = std::max(call->ProgressMax, update->ProgressMax);
        const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestler(call->WrestlerId);
        if (call->isUser && call->IsComplete() && !call->IsExpired() && superstar) {
            const bool isSameInjury = call->TimeExpire.ToUnix() == int64_t(superstar->GetTimeOfRecovery());
            if (isSameInjury && superstar->IsInjured()) ToastController::ShowAllianceHelpReceived();
            if (isSameInjury) PlayerInfoScript::Instance()->SaveLK();
        }
        ShowHelpCount();
        OnAllianceHelpUpdate(call);
    }
    return AddRecord(update);
}

bool FactionChatChannel::AddAllianceHelpRemove(const Ptr<AllianceHelpRemove>& removal)
{
    if (const Ptr<AllianceHelpChat> call = FindHelp(*removal)) {
        call->TimeExpire = DateTime();
        ShowHelpCount();
        OnAllianceHelpUpdate(call);
    }
    return AddRecord(removal);
}

bool FactionChatChannel::HasPendingHelpRequest(const std::string& superstarId) const
{
    return chatEntries().Any([&](const Ptr<ChatEntryInfo>& entry) {
        const auto call = As<AllianceHelpChat>(entry);
        return call && call->isUser && call->WrestlerId == superstarId && call->IsActive();
    });
}

int FactionChatChannel::GetActiveHelpEntryCount() const
{
    if (!GetOwnMember()) return 0;
    int count = CountOpenJoinRequests();
    for (const Ptr<ChatEntryInfo>& entry : chatEntries()) {
        const auto call = As<AllianceHelpChat>(entry);
        count += call && call->CanClick() && !PlayerInfoScript::Player().IsUserBlocked(call->UDID);
    }
    return count;
}

void FactionChatChannel::ShowHelpCount() const
{
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance())
        counts->Set(StackCountType::Stack_AllianceHelp, GetActiveHelpEntryCount());
}
