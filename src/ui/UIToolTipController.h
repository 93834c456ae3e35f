#pragma once
#include "engine/scene/Component.h"

// The bubble that explains what the player points at.
class UIToolTipController : public Component {
    COMPONENT(UIToolTipController, Component)
public:
    static Ref<UIToolTipController> Instance();
    static bool HasInstance();
    void ForceStart();

    bool isStartFuncCalled = false;
};
