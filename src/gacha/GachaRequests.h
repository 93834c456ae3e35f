/*
 * Declares the requests that ask for gacha details, open gachas and bags, and list the bags on
 * offer. The callback comes last and may be left out.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Loot and grab bags.
namespace Multiplayer {
UnsentRequest GetGachaDetails(MessageCallback callback = nullptr);
UnsentRequest OpenGacha(
    const std::string& gachaEventId, bool useToken, int64_t amount, int amountGuaranteed, MessageCallback callback = nullptr);
UnsentRequest AllGrabBagPurchasable(MessageCallback callback = nullptr);
// The flags travel as 0 or 1, tokenBagsOnly under the name use_token.
UnsentRequest GrabBagPurchasable(bool tokenBagsOnly, bool isStore, MessageCallback callback = nullptr);
UnsentRequest GrabBagOpen(const std::string& bagId, bool useToken, int64_t amount, bool isBuy, MessageCallback callback = nullptr);

// For developers
UnsentRequest Cheat_AddGrabBag(const List<std::string>& grabbags, int quantity, MessageCallback callback = nullptr);
}
