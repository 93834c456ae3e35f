#include "events/contests/RBEBroadcastingController_R44.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RBEBroadcastingController_R44) {}

void RBEBroadcastingController_R44::ShowRBEBroadcasting(const Ptr<RBEUser>&, const Ptr<RBEEventData>&) { NOT_BUILT(); }
void RBEBroadcastingController_R44::ShowAllEndedRBEBroadcasting(const List<Ptr<RBEUser>>&) { NOT_BUILT(); }
