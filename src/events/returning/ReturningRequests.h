#pragma once
#include "net/TFServerOp.h"

// Challenges for players who return.
namespace Multiplayer {
UnsentRequest GetRcProgress(MessageCallback callback = nullptr);
UnsentRequest OpenWelcomeLetter(); // the same question, which also brings its presents
UnsentRequest ClaimRcReward(const std::string& challengeId, MessageCallback callback = nullptr);
UnsentRequest DebugUnlockNextRcTask(const std::string& challengeId, MessageCallback callback = nullptr);
UnsentRequest DebugCompleteRcTask(const std::string& challengeId, MessageCallback callback = nullptr);
}
