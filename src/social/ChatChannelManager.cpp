#include "social/ChatChannelManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(ChatChannelManager) {}

int ChatChannelManager::GetActiveHelpEntryCount()
{
    NOT_BUILT();
    return 0;
}
