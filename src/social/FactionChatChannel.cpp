#include "social/FactionChatChannel.h"
#include "engine/core/NotBuilt.h"

bool FactionChatChannel::IsSubscribed()
{
    NOT_BUILT();
    return false;
}
bool FactionChatChannel::HasPendingHelpRequest(const std::string& superstarId)
{
    NOT_BUILT();
    return false;
}
