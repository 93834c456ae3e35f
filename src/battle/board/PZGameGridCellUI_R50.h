#pragma once
#include "engine/scene/Component.h"

class PZGameBlockUI_R50;

// One cell of the board; it receives the touches on it.
class PZGameGridCellUI_R50 : public Component {
    COMPONENT(PZGameGridCellUI_R50, Component)
public:
    int gridColumn = 0, gridRow = 0;
    Ref<PZGameBlockUI_R50> block; // its gem, or none
};
