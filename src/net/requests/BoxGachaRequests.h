#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "net/TFServerOp.h"

ENUM(SBGCurrencyUsed, LimitedTimeCurrency, HardCurrency)

// Box gachas with a shared stock.
namespace Multiplayer {
Ptr<TFServerOp> SBGGetActiveEvents(MessageCallback callback = nullptr);
// answered by SBG_GET_BOX_DETAILS
Ptr<TFServerOp> SBGGetBoxDetails(const std::string& eventId, MessageCallback callback = nullptr, bool forBadgeOnly = false);
Ptr<TFServerOp> SBGGetBoxUpdate(const std::string& eventId, const std::string& lastUpdateTs, MessageCallback callback = nullptr);
Ptr<TFServerOp> SBGPullBox(
    const std::string& eventId, int version, SBGCurrencyUsed currency, int pullCount, MessageCallback callback = nullptr);
Ptr<TFServerOp> SBGPullBoxFree(const std::string& eventId, int sbgVersion, MessageCallback callback = nullptr);
// answered by SBG_CLAIM_LEVELUP_BONUSES
Ptr<TFServerOp> SBGClaimLevelUpBonuses(const std::string& eventId, int sbgVersion, MessageCallback callback = nullptr);
Ptr<TFServerOp> SBGGetJoinBoxPubnub(MessageCallback callback = nullptr);
Ptr<TFServerOp> SBGResetBox(const std::string& eventId, const std::string& isReset, MessageCallback callback = nullptr);

// For developers
Ptr<TFServerOp> DebugSBGLevelUp(const std::string& eventId, int point, MessageCallback callback = nullptr);
}
