#pragma once
#include "engine/scene/Component.h"

// Holds one reward among the results of a pull.
class GachaContainerTileScript : public Component {
    COMPONENT(GachaContainerTileScript, Component)
public:
    bool IsSold = false;
    bool IsRecruited = false;
};
