#pragma once
#include "net/HubEvent.h"

namespace ICMultiplayerEvent {
// The answer to a request will never come, although the server may have acted on it: whoever shows what that may have changed asks anew.
inline HubEvent<> onAnswerLost;
}
