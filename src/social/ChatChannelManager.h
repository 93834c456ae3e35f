#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"

#include <array>

class ChatChannel;

ENUM(ChatChannelType, GLOBAL = 0, FACTION, FACTION_FEUD, ACTIVITY_LOG, HELP_INFO, SBG_LOG, SBG_ACTIVITY_TRACKER, FACTION_INVASION_CHAT,
    FACTION_RECRUIMENT_LOG)

// The channels of chats and logs, one of each type. Others listen to them here and have them follow a name:
//
//     ChatChannelManager::Instance()->SubscribeToFactionChannels(faction->ID);
//     list->Follow(ChatChannelManager::Instance()->GetChannel(ChatChannelType::FACTION));
//
// They outlive battles, and with them what was said.
class ChatChannelManager : public Singleton<ChatChannelManager> {
    COMPONENT(ChatChannelManager, Singleton<ChatChannelManager>)
public:
    ChatChannelManager();

    Ptr<ChatChannel> GetChannel(ChatChannelType type) const { return m_channels[size_t(type)]; } // none of a type that is still to come
    bool IsSubscribedTo(ChatChannelType type) const;

    // ---- The chat of everybody; the game joins it by itself, once the player knows the game
    void SubscribeToGlobalChat(int shard); // from 1; any other number picks one

    // ---- The player's faction. Its feud's chat follows as soon as there is a feud.
    void SubscribeToFactionChannels(const std::string& factionId);
    void UnsubscribeToFactionChannels(); // but for who joins and leaves, which the next faction ends
    void SubscribeToFactionRecruimentLogChannel(const std::string& factionId);
    void UnsubscribeToFactionRecruimentLogChannel();
    bool IsSubscribedToFaction() const { return IsSubscribedTo(ChatChannelType::FACTION); }
    bool IsSubscribedToFactionFeud() const { return IsSubscribedTo(ChatChannelType::FACTION_FEUD); }
    bool IsSubscribedToFactionActivityLog() const { return IsSubscribedTo(ChatChannelType::ACTIVITY_LOG); }
    bool IsSubscribedToFactionHelpInfo() const { return IsSubscribedTo(ChatChannelType::HELP_INFO); }
    bool IsSubscribedToFactionRecruimentLogChannel() const { return IsSubscribedTo(ChatChannelType::FACTION_RECRUIMENT_LOG); }

    // ---- The player's team in an invasion
    void SubscribeToInvasionChatChannel(const std::string& teamId);
    void UnsubscribeToInvasionChatChannel();

    // ---- The open social box. Its log tells the manager of boxes about levels, except while it is followed here.
    void SubscribeToSBGLogChannels(const std::string& channel);
    void UnsubscribeToSBGLogChannels();
    bool IsSubscribedToSBGLog() const { return IsSubscribedTo(ChatChannelType::SBG_LOG); }
    void SubscribeToSBGActivityTrackerChannels(const std::string& channel);
    void UnsubscribeToSBGActivityTrackerChannels();
    bool IsSubscribedToSBGActivityTracker() const { return IsSubscribedTo(ChatChannelType::SBG_ACTIVITY_TRACKER); }

    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    void Subscribe(ChatChannelType type, const std::string& id);
    void Unsubscribe(ChatChannelType type);
    Routine JoinGlobalChat();
    Routine FollowFeud(std::string factionId);

    std::array<Ptr<ChatChannel>, 9> m_channels; // by type
    RoutineHandle m_waitingForFeud;
};
