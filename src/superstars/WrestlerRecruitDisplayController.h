#pragma once
#include "engine/scene/Component.h"

// Presents a superstar that has just been recruited.
class WrestlerRecruitDisplayController : public Component {
    COMPONENT(WrestlerRecruitDisplayController, Component)
public:
    bool isStartFuncCalled = false;
};
