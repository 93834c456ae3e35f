#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class BeltItem_R39;

// Tells all about one belt.
class StrapInfoController_R48 : public UIScreen {
    COMPONENT(StrapInfoController_R48, UIScreen)
public:
    void Setup() override {}
    void PopulateData(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wearer);
};
