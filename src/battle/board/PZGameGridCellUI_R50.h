#pragma once
#include "engine/scene/Component.h"

// One cell of the board; it receives the touches on it.
class PZGameGridCellUI_R50 : public Component {
    COMPONENT(PZGameGridCellUI_R50, Component)
public:
};
