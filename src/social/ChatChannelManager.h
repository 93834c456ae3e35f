#pragma once
#include "core/Singleton.h"

// The channels of the chat.
class ChatChannelManager : public Singleton<ChatChannelManager> {
    COMPONENT(ChatChannelManager, Singleton<ChatChannelManager>)
public:
    int GetActiveHelpEntryCount(); // requests for healing that wait in the faction
    // Tells the faction who trains a superstar: its long id, and "long id:talent," for each trainer.
    void ShareTrainers(const std::string& superstarId, const std::string& trainers);
};
