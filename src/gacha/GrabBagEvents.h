#pragma once
#include "net/HubEvent.h"

class GrabBagOpenData;
class GrabBagPurchasableData;
class LKAnalyticsTransaction;

namespace ICMultiplayerEvent {

inline HubEvent<const List<Ptr<GrabBagOpenData>>&, const Ptr<LKAnalyticsTransaction>&> onProcessGrabBagOpen,
    onProcessMissionRewardGrabBagOpen;
inline HubEvent<const List<Ptr<GrabBagPurchasableData>>&> onProcessGrabBagPurchasable;

} // namespace ICMultiplayerEvent
