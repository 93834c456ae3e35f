#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "net/TFServerOp.h"

ENUM(SBGCurrencyUsed, LimitedTimeCurrency, HardCurrency)

// Box gachas with a shared stock.
namespace Multiplayer {
UnsentRequest SBGGetActiveEvents(MessageCallback callback = nullptr);
UnsentRequest SBGGetBoxDetails(const std::string& eventId, MessageCallback callback = nullptr, bool forBadgeOnly = false);
UnsentRequest SBGGetBoxUpdate(const std::string& eventId, const std::string& lastUpdateTs, MessageCallback callback = nullptr);
UnsentRequest SBGPullBox(
    const std::string& eventId, int version, SBGCurrencyUsed currency, int pullCount, MessageCallback callback = nullptr);
UnsentRequest SBGPullBoxFree(const std::string& eventId, int sbgVersion, MessageCallback callback = nullptr);
UnsentRequest SBGClaimLevelUpBonuses(const std::string& eventId, int sbgVersion, MessageCallback callback = nullptr);
UnsentRequest SBGGetJoinBoxPubnub(MessageCallback callback = nullptr);
UnsentRequest SBGResetBox(const std::string& eventId, const std::string& isReset, MessageCallback callback = nullptr);

// For developers
UnsentRequest DebugSBGLevelUp(const std::string& eventId, int point, MessageCallback callback = nullptr);
}
