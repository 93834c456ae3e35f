/*
 * Declares the requests for the player's segment data and ad limits; setting isRealTime means
 * passing a callback or nullptr first.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The player's segment, and advertisements.
namespace Multiplayer {
Ptr<TFServerOp> GetSCSData(MessageCallback callback = nullptr, bool isRealTime = false);
Ptr<TFServerOp> SetSCSAttributes(const Value& paramDict, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetAdsLimitData(MessageCallback callback = nullptr);
}
