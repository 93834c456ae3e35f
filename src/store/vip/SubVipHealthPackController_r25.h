#pragma once
#include "engine/scene/Component.h"

// What subscribers and VIPs get out of health packs.
class SubVipHealthPackController_r25 : public Component {
    COMPONENT(SubVipHealthPackController_r25, Component)
public:
    void PopulateUI();
};
