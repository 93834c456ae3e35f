#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The player's segment, and advertisements.
namespace Multiplayer {
UnsentRequest GetSCSData(MessageCallback callback = nullptr, bool isRealTime = false);
UnsentRequest SetSCSAttributes(const Value& paramDict, MessageCallback callback = nullptr);
UnsentRequest GetAdsLimitData(MessageCallback callback = nullptr);
}
