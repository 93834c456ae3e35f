#include "social/ChatChannelManager.h"

#include "engine/core/NotBuilt.h"
#include "gacha/boxes/SBGActivityChannels.h"
#include "gacha/boxes/SBGManager.h"
#include "social/ChatChannel.h"
#include "social/PubNubManager.h"

DESCRIBE(ChatChannelManager) { SCENE("FrontEndScene"); }

Ptr<ChatChannel> ChatChannelManager::GetChannel(ChatChannelType type)
{
    if (!m_boxLog) {
        m_boxLog = New<SBGActivityLogChannel>();
        m_boxTracker = New<SBGActivityTrackerChannel>();
    }
    if (type == ChatChannelType::SBG_LOG) return m_boxLog;
    if (type == ChatChannelType::SBG_ACTIVITY_TRACKER) return m_boxTracker;
    NOT_BUILT();
    return nullptr;
}

bool ChatChannelManager::IsSubscribedTo(ChatChannelType type)
{
    const Ptr<ChatChannel> channel = GetChannel(type);
    return channel && !channel->channelName().empty();
}

// ---- The open social box

void ChatChannelManager::SubscribeToSBGLogChannels(const std::string& channel)
{
    if (const Ref<PubNubManager>& service = PubNubManager::Instance()) service->Unsubscribe(channel);
    GetChannel(ChatChannelType::SBG_LOG)->Subscribe(channel);
}

void ChatChannelManager::UnsubscribeToSBGLogChannels()
{
    const Ptr<ChatChannel> log = GetChannel(ChatChannelType::SBG_LOG);
    const std::string channel = log->channelName();
    log->Unsubscribe();
    const Ref<PubNubManager>& service = PubNubManager::Instance();
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (service && boxes && !channel.empty()) service->Subscribe(channel, Bind(boxes.get(), &SBGManager::ProcessSBGLevelUp));
}

void ChatChannelManager::SubscribeToSBGActivityTrackerChannels(const std::string& channel)
{
    GetChannel(ChatChannelType::SBG_ACTIVITY_TRACKER)->Subscribe(channel);
}
void ChatChannelManager::UnsubscribeToSBGActivityTrackerChannels() { GetChannel(ChatChannelType::SBG_ACTIVITY_TRACKER)->Unsubscribe(); }

// ---- The faction

int ChatChannelManager::GetActiveHelpEntryCount()
{
    NOT_BUILT();
    return 0;
}
void ChatChannelManager::ShareTrainers(const std::string& superstarId, const std::string& trainers) { NOT_BUILT(); }
