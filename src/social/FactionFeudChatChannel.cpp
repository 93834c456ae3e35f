#include "social/FactionFeudChatChannel.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "data/MiscParams.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"

int FactionFeudChatChannel::initialMessageCount() const { return MiscParams::Instance().PubnubFactionFeudChannelInitialPull; }
int FactionFeudChatChannel::loadMoreMessageCount() const { return MiscParams::Instance().PubnubFactionFeudChannelSubsequentPull; }

void FactionFeudChatChannel::Subscribe(const std::string& factionId)
{
    ChatChannel::Subscribe("Chat" + factionId + FACTION_FEUD_CHANNEL_SUFFIX);
}

void FactionFeudChatChannel::Unsubscribe()
{
    if (channelName().empty()) return;
    ChatChannel::Unsubscribe();
    PlayerInfoScript::Player().ResetFactionFeudChatStackCounter();
}

void FactionFeudChatChannel::Clear()
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    const std::string last = feud && feud->prevAllianceMatchup ? feud->prevAllianceMatchup->teamID : "";
    if (!last.empty()) RemoveEntries([&](const Ptr<ChatEntryInfo>& entry) { return entry->TeamID == last; });
    InvokeOnMessagesClear();
}

void FactionFeudChatChannel::UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType, bool isBlocked)
{
    const Ref<StackCountManager>& counts = StackCountManager::Instance();
    if (IsNews(PlayerInfoScript::Player().FactionFeudChatLastReceivedAt, time, isUser, isBlocked) && counts)
        counts->Increment(StackCountType::stack_FactionFeudChat, 1);
}
