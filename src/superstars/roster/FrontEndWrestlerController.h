#pragma once
#include "engine/scene/Component.h"

// Shows superstars in the front end.
class FrontEndWrestlerController : public Component {
    COMPONENT(FrontEndWrestlerController, Component)
public:
    bool isStartFuncCalled = false;
};
