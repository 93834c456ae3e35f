#pragma once
#include "net/HubEvent.h"

namespace ICMultiplayerEvent {

inline HubEvent<> CheckIAPOfferEvent;
inline HubEvent<int, int, int> onClaimAutoClearTicket; // tickets of the three kinds
inline HubEvent<int> onVIPDataChanged;                 // the level
inline HubEvent<bool> onUpdateSubscriptionData;        // VIP or a subscription has changed
inline HubEvent<bool> onSubscriptionVerify;            // the server has looked at the subscriptions: whether one runs
inline HubEvent<> didFinishSubVipAnimation;            // the rewards of a subscription have been shown
inline HubEvent<int> onGetPriceInUsd;                  // cents
// The server has credited a purchase: its package, its offer (empty without one), its transaction in the reports.
inline HubEvent<const std::string&, const std::string&, const std::string&> onPurchaseCredited;

} // namespace ICMultiplayerEvent
