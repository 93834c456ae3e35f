#pragma once
#include "engine/core/Ptr.h"

class ScreenInfo;

// What a tooltip with a template of its own has on its root.
class UIToolTipScreen {
public:
    virtual ~UIToolTipScreen() = default;
    virtual void Populate(Ptr<ScreenInfo> info) = 0;
};
