#pragma once
#include "ui/stack/UIScreen.h"

class RBEEventData;
class RBEUser;

// Tells that a contest has begun, or how some have ended, with all that is left to be claimed there.
class RBEBroadcastingController_R44 : public UIScreen {
    COMPONENT(RBEBroadcastingController_R44, UIScreen)
public:
    static void ShowRBEBroadcasting(const Ptr<RBEUser>& rbeUser, const Ptr<RBEEventData>& rbeEvent); // the record may be none
    static void ShowAllEndedRBEBroadcasting(const List<Ptr<RBEUser>>& rbeUsers);

    void Setup() override {}
};
