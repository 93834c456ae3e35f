#include "social/GlobalChatChannel.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "core/Language.h"
#include "data/MiscParams.h"
#include "engine/core/Random.h"
#include "social/ChatChannelData.h"
#include "social/PubNubManager.h"

std::string GlobalChatChannel::PickChannelName(int shard)
{
    const Ptr<ChatChannelData> row = ChatChannelDataManager::Instance().GetDataByLanguageCode(NameOf(Language::CurrentLanguage()));
    if (!row) return CHANNEL_PREFIX;
    if (shard < 1 || shard > row->SubChannelCount) shard = 1 + Random::Below(std::max(row->SubChannelCount, 1));
    return std::string(CHANNEL_PREFIX) + "_" + row->ID + std::to_string(shard);
}

int GlobalChatChannel::initialMessageCount() const { return MiscParams::Instance().PubnubGlobalChannelInitialPull; }
int GlobalChatChannel::loadMoreMessageCount() const { return MiscParams::Instance().PubnubGlobalChannelSubsequentPull; }

// The newest line tells the badge whether anything was said meanwhile.
void GlobalChatChannel::ConnectHandler(const std::string&)
{
    loadMoreDirection = 1;
    if (const Ref<PubNubManager>& service = PubNubManager::Instance()) service->History(channelName(), 1);
}

void GlobalChatChannel::UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType, bool isBlocked)
{
    const Ref<StackCountManager>& counts = StackCountManager::Instance();
    if (IsNews(PlayerInfoScript::Player().ChatLastReceivedAt, time, isUser, isBlocked) && counts)
        counts->Increment(StackCountType::stack_GlobalChat, 1);
}
