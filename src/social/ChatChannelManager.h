#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"

class ChatChannel;

ENUM(ChatChannelType, GLOBAL = 0, FACTION, FACTION_FEUD, ACTIVITY_LOG, HELP_INFO, SBG_LOG, SBG_ACTIVITY_TRACKER, FACTION_INVASION_CHAT,
    FACTION_RECRUIMENT_LOG)

// The channels of the chat, one of each type. Others listen to them here and have them follow a name.
class ChatChannelManager : public Singleton<ChatChannelManager> {
    COMPONENT(ChatChannelManager, Singleton<ChatChannelManager>)
public:
    Ptr<ChatChannel> GetChannel(ChatChannelType type); // none of a type that is still to come

    // ---- The open social box. Its log tells the manager of boxes about levels, except while it is followed here.
    void SubscribeToSBGLogChannels(const std::string& channel);
    void UnsubscribeToSBGLogChannels();
    bool IsSubscribedToSBGLog() { return IsSubscribedTo(ChatChannelType::SBG_LOG); }
    void SubscribeToSBGActivityTrackerChannels(const std::string& channel);
    void UnsubscribeToSBGActivityTrackerChannels();
    bool IsSubscribedToSBGActivityTracker() { return IsSubscribedTo(ChatChannelType::SBG_ACTIVITY_TRACKER); }

    int GetActiveHelpEntryCount(); // requests for healing that wait in the faction
    // Tells the faction who trains a superstar: its long id, and "long id:talent," for each trainer.
    void ShareTrainers(const std::string& superstarId, const std::string& trainers);

private:
    bool IsSubscribedTo(ChatChannelType type);

    Ptr<ChatChannel> m_boxLog, m_boxTracker;
};
