#pragma once
#include "engine/scene/Component.h"

// Presents a superstar that has just been recruited.
class WrestlerRecruitDisplayController : public Component {
    COMPONENT(WrestlerRecruitDisplayController, Component)
public:
    void AddDeeplinkEvent(const std::string& link); // followed once it is closed

    bool isShown = false;
    bool isStartFuncCalled = false;
};
