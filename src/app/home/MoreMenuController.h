#pragma once
#include "engine/scene/Component.h"

// The menu behind "more": settings, accounts, help.
class MoreMenuController : public Component {
    COMPONENT(MoreMenuController, Component)
public:
    bool isStartFuncCalled = false;
};
