#include "social/FactionChatChannel.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Reset.h"

static const OnReload s_reset([] { FactionChatChannel::requestingHelp = false; });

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
