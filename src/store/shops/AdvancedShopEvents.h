#pragma once
#include "net/HubEvent.h"

enum class AdvancedShopFamily;

// All shops share these events, and several can be open at once: each reply says whose it is. An int of a failure is its error code.
namespace ICMultiplayerEvent {

// Seconds until the server fills the shelf again, the whole reply, and what it costs to do so now.
inline HubEvent<AdvancedShopFamily, int, const Value&, int> onGetAdvancedShopDataSuccess, onRefreshAdvancedShopSuccess;
inline HubEvent<AdvancedShopFamily, int> onGetAdvancedShopDataFailure, onRefreshAdvancedShopFailure, onBuyItemAdvancedShopFailure;
inline HubEvent<AdvancedShopFamily, const std::string&, const std::string&> onBuyItemAdvancedShopSuccess; // the item, and its pool

} // namespace ICMultiplayerEvent
