#pragma once
#include "core/Singleton.h"

// The channels of the chat.
class ChatChannelManager : public Singleton<ChatChannelManager> {
    COMPONENT(ChatChannelManager, Singleton<ChatChannelManager>)
public:
    int GetActiveHelpEntryCount(); // requests for healing that wait in the faction
};
