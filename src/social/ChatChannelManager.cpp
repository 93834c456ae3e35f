#include "social/ChatChannelManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(ChatChannelManager) {}

int ChatChannelManager::GetActiveHelpEntryCount()
{
    NOT_BUILT();
    return 0;
}
void ChatChannelManager::ShareTrainers(const std::string& superstarId, const std::string& trainers) { NOT_BUILT(); }
