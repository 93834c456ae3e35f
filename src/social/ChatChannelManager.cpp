#include "social/ChatChannelManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "factions/chat/FactionActivityLogChannel.h"
#include "factions/chat/FactionHelpInfoChannel.h"
#include "factions/chat/FactionRecruitmentLogChannel_R47.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/invasion/FactionInvasionChatChannel.h"
#include "gacha/boxes/SBGActivityChannels.h"
#include "gacha/boxes/SBGManager.h"
#include "net/SQServer.h"
#include "social/FactionChatChannel.h"
#include "social/FactionFeudChatChannel.h"
#include "social/GlobalChatChannel.h"
#include "social/PubNubManager.h"
#include "tutorial/TutorialController.h"

DESCRIBE(ChatChannelManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

using enum ChatChannelType;

// In the order of their types.
ChatChannelManager::ChatChannelManager()
    : m_channels{New<GlobalChatChannel>(), New<FactionChatChannel>(), New<FactionFeudChatChannel>(), New<FactionActivityLogChannel>(),
          New<FactionHelpInfoChannel>(), New<SBGActivityLogChannel>(), New<SBGActivityTrackerChannel>(), New<FactionInvasionChatChannel>(),
          New<FactionRecruitmentLogChannel_R47>()}
{
}

void ChatChannelManager::OnFirstFrame() { StartRoutine(JoinGlobalChat()); }

void ChatChannelManager::OnDestroyed()
{
    Singleton<ChatChannelManager>::OnDestroyed();
    for (Ptr<ChatChannel>& channel : m_channels) channel = nullptr;
}

bool ChatChannelManager::IsSubscribedTo(ChatChannelType type) const { return GetChannel(type) && !GetChannel(type)->channelName().empty(); }

void ChatChannelManager::Subscribe(ChatChannelType type, const std::string& id)
{
    if (const Ptr<ChatChannel> channel = GetChannel(type)) channel->Subscribe(id);
}
void ChatChannelManager::Unsubscribe(ChatChannelType type)
{
    if (const Ptr<ChatChannel> channel = GetChannel(type)) channel->Unsubscribe();
}

// ---- Everybody

Routine ChatChannelManager::JoinGlobalChat()
{
    const auto isReady = [] {
        const Ref<PubNubManager>& service = PubNubManager::Instance();
        const Ref<PlayerInfoScript>& profile = PlayerInfoScript::Instance();
        if (!service || !service->Initialized || !profile || !profile->SaveData || !profile->SaveData->PlayerData) return false;
        const LKPlayerData& player = PlayerInfoScript::Player();
        return player.PlayerDataLoaded && service->IsSubscribed("user_" + player.ID) && TutorialController::IsFTUEComplete();
    };
    while (!isReady()) co_await Seconds(0.3);
    if (!IsSubscribedTo(GLOBAL)) SubscribeToGlobalChat(-1);
}

// Servers keep who reads what; whether they have heard it or not, the chat begins.
void ChatChannelManager::SubscribeToGlobalChat(int shard)
{
    const std::string name = GlobalChatChannel::PickChannelName(shard);
    New<SQServer>()->UpdateChat(
        name.substr(name.find('_') + 1), Bind(this, [name](ChatChannelManager& self, const Value&, int) { self.Subscribe(GLOBAL, name); }));
}

// ---- The faction

void ChatChannelManager::SubscribeToFactionChannels(const std::string& factionId)
{
    Subscribe(FACTION, factionId);
    Subscribe(ACTIVITY_LOG, factionId);
    Subscribe(FACTION_RECRUIMENT_LOG, factionId);
    Subscribe(HELP_INFO, PlayerInfoScript::Player().ID);
    m_waitingForFeud.Stop();
    m_waitingForFeud = StartRoutine(FollowFeud(factionId));
}

Routine ChatChannelManager::FollowFeud(std::string factionId)
{
    const auto isKnown = [] { return SpindleStartUpScene::Instance() && SpindleStartUpScene::Instance()->IsGetFFDone; };
    while (!isKnown()) co_await Seconds(0.3);
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    if (feud && feud->curFactionFeud) Subscribe(FACTION_FEUD, factionId);
}

void ChatChannelManager::UnsubscribeToFactionChannels()
{
    m_waitingForFeud.Stop();
    for (const ChatChannelType type : {FACTION, FACTION_FEUD, ACTIVITY_LOG, HELP_INFO}) Unsubscribe(type);
}

void ChatChannelManager::SubscribeToFactionRecruimentLogChannel(const std::string& factionId)
{
    Subscribe(FACTION_RECRUIMENT_LOG, factionId);
}
void ChatChannelManager::UnsubscribeToFactionRecruimentLogChannel() { Unsubscribe(FACTION_RECRUIMENT_LOG); }

// ---- The invasion

void ChatChannelManager::SubscribeToInvasionChatChannel(const std::string& teamId) { Subscribe(FACTION_INVASION_CHAT, teamId); }
void ChatChannelManager::UnsubscribeToInvasionChatChannel() { Unsubscribe(FACTION_INVASION_CHAT); }

// ---- The open social box

void ChatChannelManager::SubscribeToSBGLogChannels(const std::string& channel)
{
    if (const Ref<PubNubManager>& service = PubNubManager::Instance()) service->Unsubscribe(channel);
    Subscribe(SBG_LOG, channel);
}

void ChatChannelManager::UnsubscribeToSBGLogChannels()
{
    const std::string channel = GetChannel(SBG_LOG)->channelName();
    Unsubscribe(SBG_LOG);
    const Ref<PubNubManager>& service = PubNubManager::Instance();
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (service && boxes && !channel.empty()) service->Subscribe(channel, Bind(boxes.get(), &SBGManager::ProcessSBGLevelUp));
}

void ChatChannelManager::SubscribeToSBGActivityTrackerChannels(const std::string& channel) { Subscribe(SBG_ACTIVITY_TRACKER, channel); }
void ChatChannelManager::UnsubscribeToSBGActivityTrackerChannels() { Unsubscribe(SBG_ACTIVITY_TRACKER); }
